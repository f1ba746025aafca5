/*
 * Finds the handler for a client's message in two tables and runs it. The first table is open to
 * every connection, the second only to a session that has a visitor, which means that it is in the
 * world. A row is chosen by the command and, where the command has sub-commands, by the first byte
 * of the payload. The handler then gets the same reader, standing at the first byte that it has to
 * read itself. Messages without a row and messages that turn out malformed end as a line in the
 * log, and the session goes on.
 */
#include "practice/server/requests.h"

#include <span>
#include <string>

#include "base/byte_reader.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

using Handler = void (*)(Session& session, ByteReader& in);

constexpr int whole = -1;  ///< the command has no sub-commands

// One kind of message. `sub` is the payload's first byte, or `whole` if that byte already belongs
// to the handler. `name` serves only the log line about a broken request.
struct RequestRow {
    int command;
    int sub;
    const char* name;
    Handler handler;
};

// For messages that are expected but need no reply. Without a row that leads here, each of them
// would be logged as an unknown request.
void needsNoAnswer(Session&, ByteReader&) {}

// Searched first, and also for players who are already in the world, so these handlers can't count
// on a visitor being there or being absent. A command that has sub-commands takes one row for
// each, and a sub-command without a row is logged as unknown.
constexpr RequestRow requests[] = {
    {Cmd::beforeLogin, 0, "login", onLogin},
    {Cmd::beforeLogin, 2, "client information", onClientInfo},
    {Cmd::beforeLogin, 4, "authentication tag", onAuthTag},
    {Cmd::beforeLogin, 5, "registration picture", onCaptchaRequest},
    {Cmd::beforeLogin, 6, "registration", onRegistration},
    {Cmd::guestAccount, whole, "guest account", onGuestRequest},
    {Cmd::ping, whole, "ping", needsNoAnswer},
    {Cmd::pingAlt, whole, "second ping", needsNoAnswer},

    {Cmd::resourceData, whole, "game data", onGameDataRequest},
    {Cmd::dataMessage, 6, "map templates", onMapTemplatesRequest},
    {Cmd::dataMessage, 7, "skill templates", onSkillTemplatesRequest},
    {Cmd::dataMessage, 8, "item templates", onItemTemplatesRequest},
    {Cmd::dataMessage, 10, "map tiles", onMapTilesRequest},
    {Cmd::monsterTemplate, whole, "pictures of a monster", onMonsterPicturesRequest},
    {Cmd::resource, 1, "start of a download", onDownloadStart},
    {Cmd::resource, 2, "parts of a download", onDownloadParts},
    {Cmd::resource, 3, "end of a download", needsNoAnswer},
    {Cmd::resource, 4, "music", onMusicRequest},
    {Cmd::effectData, whole, "frames and picture of an effect", onEffectRequest},
    {Cmd::smallImage, whole, "small picture", onSmallPictureRequest},
    {Cmd::imageSource, whole, "picture sources", needsNoAnswer},

    {Cmd::dataMessage, 13, "client is ready", onClientReady},
    {Cmd::selectCharacter, whole, "characters", onCharacterChoice},
    {Cmd::dataMessage, 2, "new character", onCharacterCreation},
    {Cmd::dataMessage, 16, "phone card", onPhoneCard},
};

// Searched only when the session has a visitor, so the handlers may use `session.visitor` without
// a check of their own. A row that is moved from here to the first table loses that guarantee. Two
// commands may share a handler, as both exits and both mixed attacks do.
constexpr RequestRow worldRequests[] = {
    {Cmd::finishLoadMap, whole, "map is shown", onMapShown},
    {Cmd::playerMove, whole, "move", onMove},
    {Cmd::changeMap, whole, "exit", onExit},
    {Cmd::changeMapAlt, whole, "exit of a first map", onExit},
    {Cmd::zoneList, whole, "zones", onZoneListRequest},
    {Cmd::changeZone, whole, "change of zone", onZoneChange},
    {Cmd::groundItemPickedByMe, whole, "item on the ground", onPickUp},
    {Cmd::charChat, whole, "chat", onChat},
    {Cmd::playerAttackMonster, whole, "attack on monsters", onBeastAttack},
    {Cmd::playerAttackPlayer, whole, "attack on people", onPersonAttack},
    {Cmd::playerAttackNP, whole, "attack on all", onMixedAttack},
    {Cmd::attackMonsterAndPlayer, whole, "attack on both", onMixedAttack},
    {Cmd::meRevive, whole, "revival", onWakeUp},
    {Cmd::returnTownFromDead, whole, "way home", onReturnHome},
    {Cmd::selectSkill, whole, "skill", onSkillChoice},
    {Cmd::levelCaptions, whole, "names of the levels", onLevelNamesRequest},
    {Cmd::openUiMenu, whole, "talk", onTalk},
    {Cmd::skillBar, whole, "skill bar", onSkillBar},
    {Cmd::skillPhase, whole, "phase of a skill", onSkillPhase},
    {Cmd::elapsedSeconds, whole, "time since the last move", needsNoAnswer},

    {Cmd::useItemQuestion, whole, "use of an item", onUseItem},
    {Cmd::moveItem, whole, "item to another place", onMoveItem},
    {Cmd::moneyUpdate, whole, "purchase", onBuy},
    {Cmd::clientInput, whole, "typed answer", onInput},
    {Cmd::sellConfirm, whole, "sale", onSell},
    {Cmd::combine, whole, "combination", onCombine},
    {Cmd::ownCharacter, 16, "potential", onRaise},
    {Cmd::intrinsic, whole, "born gift", onIntrinsic},
    {Cmd::flag, whole, "flag", onFlag},

    {Cmd::npcMenuDialog, whole, "choice in a menu", onNpcChoice},
    {Cmd::magicTree, whole, "bean tree", onTree},
    {Cmd::luckyWheel, whole, "lucky wheel", onWheel},
    {Cmd::pickList, whole, "destination of a capsule", onDestination},
    {Cmd::achievements, whole, "reward", onAchievementClaim},
    {Cmd::radar, whole, "collection", onCollection},

    {Cmd::topList, whole, "ranking", onRanking},
    {Cmd::friendList, whole, "friends", onFriends},
    {Cmd::enemyList, whole, "enemies", onEnemies},
    {Cmd::chatPlayer, whole, "private line", onWhisper},
    {Cmd::chatWorld, whole, "line to all", onWorldChat},
    {Cmd::viewedCharPower, whole, "somebody's power", onInformation},
    {Cmd::trade, whole, "exchange", onTrade},
    {Cmd::consign, whole, "market", onMarket},
    {Cmd::playersPosition, whole, "way to somebody", onVisit},
    {Cmd::pvpInvite, whole, "duel", onDuel},
    {Cmd::challenge, whole, "duel from afar", onChallenge},
    {Cmd::ownCharacter, 63, "more commands for somebody", onCommandsRequest},
    {Cmd::ownCharacter, 64, "one of these commands", onGesture},
    {Cmd::bagFrames, whole, "frames of a backpack", onBackpackFrames},
    {Cmd::namedImage, whole, "picture by name", onNamedPicture},
    {Cmd::captcha, whole, "digit of a captcha", onCaptchaKey},
    {Cmd::transport, whole, "end of a flight", onVoyageEnd},
    {Cmd::setLockInventory, whole, "protection code", onProtectionCode},
    {Cmd::discipleInfo, whole, "disciple", onDisciple},
    {Cmd::secondDiscipleInfo, whole, "second disciple", onSecondDisciple},
    {Cmd::petStatus, whole, "order to the disciple", onDiscipleOrder},
    {Cmd::fusion, whole, "end of a fusion", onFusion},

    {Cmd::clanSearch, whole, "clans", onClanSearch},
    {Cmd::clanCreateOrEdit, whole, "own clan", onClanEdit},
    {Cmd::clanMembers, whole, "members of a clan", onClanMembers},
    {Cmd::clanMessage, whole, "line to the clan", onClanNote},
    {Cmd::leaveClan, whole, "farewell to the clan", onClanLeave},
    {Cmd::recordFrames, whole, "emblem of a clan", onClanIcon},
    {Cmd::clanInvite, whole, "invitation to a clan", onClanInvitation},
    {Cmd::clanMessageReply, whole, "beans for a member", onClanBeans},
    {Cmd::answerClanRequest, whole, "answer to who would join", onClanJoinAnswer},
    {Cmd::setClanMemberRole, whole, "role of a member", onClanRole},
};

// Returns the first row that fits, or null. On a match with a sub-command its byte has been
// consumed; on a failure the reader stands where it stood before, so another table can be searched
// with it. For `Cmd::dataMessage` with the first byte 8, the rows for 6 and 7 each read the byte
// and put it back, then the row for 8 keeps it read.
const RequestRow* findRequest(std::span<const RequestRow> rows, int command, ByteReader& in) {
    for (const RequestRow& row : rows) {
        if (row.command != command) continue;
        // Nothing is read here, as the first byte is the handler's. Such a row also hides all
        // later rows of the same command in its table.
        if (row.sub == whole) return &row;
        in.mark();
        // An empty payload can't name a sub-command, so it fits no such row and nothing is read
        // past the end.
        if (in.available() > 0 && in.readByte() == row.sub) return &row;
        // Without this the next row would compare its sub-command with the second byte.
        in.reset();
    }
    return nullptr;
}

}  // namespace

void answerRequest(Session& session, int command, ByteReader& in) {
    const RequestRow* row = findRequest(requests, command, in);
    // A world command from somebody outside the world is not looked up at all and is logged like
    // an unknown one.
    if (!row && session.visitor) row = findRequest(worldRequests, command, in);
    if (!row) {
        return session.server.log("unknown request " + std::to_string(command) + " of " +
                                  std::to_string(in.available()) + " bytes");
    }
    // Only a malformed message is caught here, because the row's name can then be logged with it.
    // Other exceptions pass on to the server's work loop, which logs them too. What the handler
    // had done before it threw stays done.
    try {
        row->handler(session, in);
    } catch (const MalformedMessage& failure) {
        session.server.log(std::string("broken request (") + row->name + "): " + failure.what());
    }
}

}  // namespace practice
