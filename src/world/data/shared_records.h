#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

class ClientInstance;

struct AchievementEntry {
    std::string title;  ///< "1. ", "2. " ... stand before it
    std::string description;
    int reward = 0;  ///< red gems
    bool done = false;
    bool claimed = false;
};

/// A clan: the own one, or an entry of the clan list.
struct TextNumRecord {
    int clanId = 0;
    int clanImageId = 0;
    std::string clanName;
    std::string clanSlogan;
    int clanFounded = 0;  ///< seconds since 1970
    std::string clanPoints;
    int memberCount = 0;
    int memberMax = 50;
    std::string clanLeader;
    int clanLevel = 0;
    int clanCapsule = 0;
};
using ClanPtr = std::shared_ptr<TextNumRecord>;

struct ClanMember {
    /// Name of a role: 0 leader, 1 deputy, 2 member; empty for others.
    static std::string pickText(ClientInstance& client, int role);

    int memberId = 0;
    int memberHead = 0;
    int memberAvatar = -1;  ///< small image; -1: the head part's picture
    int memberBody = 0;
    int memberLeg = 0;
    std::string memberName;
    int memberRole = 0;
    std::string memberPower;
    int beansGiven = 0;
    int beansReceived = 0;
    int personalCapsule = 0;
    int clanCapsuleGiven = 0;
    std::string joinDate;
};

/// Small images that the client asks for by an id: a clan icon on offer, or the frames of a bag part.
struct IdRecord {
    int recordId = 0;
    std::string recordName;
    int recordGoldPrice = 0;
    int recordGemPrice = 0;
    std::vector<int> recordIcon;  ///< empty until the server answers
};
using IdRecordPtr = std::shared_ptr<IdRecord>;

class IdRecordTables {
public:
    explicit IdRecordTables(ClientInstance& instance) : client(instance) {}

    void addIdRecord(const IdRecordPtr& record);  ///< asks the server for its frames, too
    IdRecordPtr findIdRecord(int id) const;       ///< compared as 16-bit values
    bool idRecordExists(int id) const { return findIdRecord(id) != nullptr; }

    ClientInstance& client;
    std::vector<IdRecordPtr> clanIcons;
    std::unordered_map<int, IdRecordPtr> bagFrames;  ///< by bag id; empty frames while the server is asked
};

struct NpcTemplate {
    int id = 0;
    std::string name;
    int headPart = 0;
    int bodyPart = 0;
    int legPart = 0;
    std::vector<std::vector<std::string>> menuTexts;
};

/// A timed effect on a character.
struct Countdown {
    Countdown(int kind, int effectValue, int durationMs, int perTick)
        : effectType(kind), value(effectValue), seconds(durationMs / 1000), amount(perTick) {}

    int effectType;
    int value;
    int seconds;
    int amount;
};
using CountdownPtr = std::shared_ptr<Countdown>;

/// The picture that characters with a flag number carry.
struct FlagImage {
    int cflag = 0;
    int IDimageFlag = 0;
};

/// A point, or a step of a character's path.
struct PointRect {
    int x = 0;
    int y = 0;
    int kind = 0;
    int side = 0;  ///< -1, 0, 1
};

/// What a yes/no question carries back to the server.
struct QuestionPair {
    int first = 0;
    int second = 0;
};
