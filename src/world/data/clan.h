#pragma once

#include <memory>
#include <string>

class ClientInstance;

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
