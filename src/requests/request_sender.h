#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/byte_conv.h"
#include "requests/request.h"

class ClientInstance;

enum class LoginKind { account = 0, guest = 1 };

/// A monster as an attack names it.
struct MonsterTarget {
    int id;
    bool isPet;  ///< a character's own
};

/// What the server is told of this client when a connection has opened.
struct ClientInfo {
    int zoom;
    int screenWidth;
    int screenHeight;
    bool fullKeyboard;
    bool isTouch;
    std::string version;
};

/// How far a download of picture resources, or of music, has come.
enum class ResourceStep { start = 1, sendParts = 2, finished = 3, music = 4 };

/// What is done with an item, and where it lies.
namespace useStep {
inline constexpr int use = 0, drop = 1, agreeToDrop = 2, agreeToUse = 3;
}
namespace itemPlace {
inline constexpr int worn = 0, bag = 1, chest = 2;
}

/// The steps of a trade. The server's messages name them alike.
namespace tradeStep {
inline constexpr int invite = 0, accept = 1, offer = 2, cancel = 3, takeBack = 4, lock = 5, confirm = 7;
inline constexpr int moneySlot = 255;  ///< an offer of money, in place of an item
}  // namespace tradeStep

/// Whose potential is raised.
namespace potentialOf {
inline constexpr int self = 16, disciple = 18;
}

/// Turns every intention of the player and of the automation into one message: one operation a request.
/// None waits for an answer. A byte keeps the low 8 bits of its value, so -1 and 255 travel alike.
class RequestSender {
public:
    explicit RequestSender(ClientInstance& instance) : client(instance) {}

    ClientInstance& client;
    bool resourceRequestOnMain = false;  ///< the last request for data had to take the main connection
    std::int64_t lastPingSent = 0;
    std::int64_t pingDelay = 0;
    std::int64_t lastPingAltSent = 0;
    std::int64_t pingAltDelay = 0;

    // request_sender_login.cpp: from a fresh connection to a character in the world
    void sendClientInfo(const ClientInfo& info);
    void sendClientInfoSecond(const ClientInfo& info);
    void login(const std::string& account, const std::string& password, const std::string& version,
               LoginKind kind);
    void loginWithoutAccount(const std::string& text);
    void requestRegisterCaptcha();
    void registerAccount(const std::string& token, const std::string& account, const std::string& password,
                         const std::string& confirmation, const std::string& captcha);
    void createCharacter(const std::string& name, int gender, int hair);
    void selectCharacterDefault();
    void selectCharacter(int charId);
    void sendClientText();
    void sendClientTextSecond();
    void answerPing();
    void answerPingAlt();
    void sendStoredRecord(int kind, int recordId, const Bytes* data);  ///< no data: the record is missing

    // request_sender_resources.cpp: templates, maps and pictures that are missing here
    void requestResourceData();
    void requestMapData();
    void requestSkillData();
    void requestItemData();
    void requestMapTemplateData();
    void requestMapTemplate(int mapId);
    void requestResource(ResourceStep step, const std::vector<int>* parts = nullptr);
    void requestImageSource(const std::vector<std::string>& imageIds);
    void requestIcon(int imageId);  ///< connects when there is no connection
    void requestBackgroundImage(int pictureId);
    void requestMonsterTemplate(int templateId);
    void requestEffectTemplate(int effectId);
    void requestPartData(int bagId);
    void requestIdRecord(int recordId);
    void requestImageByName(const std::string& name);

    // request_sender_movement.cpp: position, maps, zones, revival
    void charMove(bool isAirborne, int x, std::optional<int> y);  ///< y: when it has changed
    void requestChangeMap();
    void requestChangeMapAlt();
    void finishLoadMap();
    void changeZone(int zone);
    void requestZoneList();
    void requestMapTransport(int index);  ///< row of the last list of destinations
    void transportNow();
    void teleportToPlayer(int charId);
    void returnTownFromDead();
    void wakeUpFromDead();
    void reportNoType6Item();
    void sendElapsedSeconds(int seconds);

    // request_sender_combat.cpp: attacks, skills, duels, points
    void sendAttack(const std::vector<MonsterTarget>& monsters, const std::vector<int>& charIds, int kind,
                    int facing);
    void sendSkillPhase(int phase);
    void sendSkillAtPoint(int bigKind, int x, int y, int facing, int targetX, int targetY);
    void selectSkill(int templateId);
    void sendSkillBar(const std::vector<int>& templateIds);
    void addPotentialPoints(int owner, int stat, int amount);  ///< potentialOf
    void pvpAction(int action, int kind, int charId);
    void sendChallenge(int charId);
    void enemyAction(int action, int charId);
    void fusion(int kind);
    void flagAction(int action, int value);
    void requestLevelCaptions(int race);

    // request_sender_items.cpp: bag, shop, trade, consignment, disciples, wheel
    void useItem(int kind, int where, int index, int templateId);  ///< index -1 goes by the template
    void moveItem(int kind, int index);
    void buyItem(int kind, int itemId, int quantity);
    void takePresent(int kind, int place);  ///< of a list that closes its gaps: the next one is awaited
    void saleItem(int action, int kind, int value);
    void combine(int action, const std::vector<int>& itemIndexes);
    void tradeAction(int action, int charId = -1, int index = -1, int amount = -1);
    void consignAction(int action, int id, int kind, int value, int count);
    void setLockInventory(int code);
    void pickItem(int mapItemId);
    void sendItemIndexList(const std::vector<int>& itemIndexes);
    void petStatus(int status);
    void petStatusAlt(int status);
    void requestPetInfo();
    void requestPetInfoAlt();
    void luckyWheel(int action, int value);

    // request_sender_menus.cpp: answers to menus, prompts and dialogs, and what panels ask for
    void menu(int npcId, int menuId, int optionId);
    void openNpcMenu(int npcId);
    void confirmNpcMenu(int npcId, int option);
    void selectMenuEntry(int value);
    void submitMenuInput(int value, const std::string& text);
    void sendClientInput(const std::vector<std::string>& texts);
    void requestIntrinsicMenu(int value);
    void sendPromptText(const std::string& text);
    void sendPromptTextAlt(const std::string& text);
    void sendPromptValue(int value);
    void sendPromptValueAlt(int value);
    void sendDialogValue(int value);
    void sendDialogConfirm();
    void sendPromptTextWithValue(const std::string& text, int value);
    void submitTwoTexts(const std::string& first, const std::string& second);
    void submitCode(int code);
    void submitNumber(int number);
    void confirmCode(int code);
    void npcButtonAction(int value);
    void npcButtonRefresh(int value);
    void claimAchievementGems(int index);
    void requestTopList(const std::string& listName, int index);
    void radarAction(int action, int cardId);
    void requestDeleteAccount();
    void sendCaptchaKey(int key);

    // request_sender_social.cpp: chat, friends, other players, clans
    void chat(const std::string& text);
    void chatPlayer(const std::string& text, int charId);
    void chatWorld(const std::string& text);
    void friendAction(int action, int charId);
    void requestPlayerInfo(int charId);
    void requestPlayerDetails(int charId);
    void sendFocusAction(int charId, int value);
    void searchClan(const std::string& text);
    void clanCreateOrEdit(int action, int icon, const std::string& text);
    void requestClanMembers(int clanId);
    void sendClanMessage(int kind, const std::string& text, int messageId);
    void clanMessageReply(int messageId);
    void answerClanRequest(int messageId, int answer);
    void setClanMemberRole(int memberId, int role);
    void leaveClan();
    void clanInvite(int action, int charId, int first, int second);

private:
    // request_sender.cpp: where a request goes and how a family begins
    Request send(int command);
    Request sendForData(int command);                           ///< the second connection when it is usable
    Request sendForDownload(int command);                       ///< also sets resourceRequestOnMain
    Request newNotLoginMessage(int sub, ServerConnection& to);  ///< before the login
    Request newNotMapMessage(int sub);                          ///< data before the map
    Request newSubCommandMessage(int sub);                      ///< the own character
    void putPrefix(Request& request);
    ServerConnection& dataConnection();
    void writeClientInfo(ServerConnection& to, const ClientInfo& info);
};
