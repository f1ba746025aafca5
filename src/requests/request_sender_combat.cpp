/*
 * Writes the requests for attacks, skills, duels and points, all on the main connection. An attack
 * first derives its command from the kinds of target it has, and the layout of its message depends
 * on that choice. The other methods write a fixed row of fields, apart from the skill bar and the
 * flag, whose length varies.
 */
#include <optional>

#include "base/logger.h"
#include "host/client_instance.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"

namespace {

// The kind chooses only when both lists are filled: kind 2 on monsters alone gives
// playerAttackMonster, kind 2 on both gives attackMonsterAndPlayer, and kind 3 on both gives
// nothing. Kind 0 never attacks.
std::optional<int> attackCommand(bool onMonsters, bool onCharacters, int kind) {
    if (kind == 0 || (!onMonsters && !onCharacters)) return std::nullopt;
    if (!onMonsters) return Cmd::playerAttackPlayer;
    if (!onCharacters) return Cmd::playerAttackMonster;
    if (kind == 1) return Cmd::playerAttackNP;
    if (kind == 2) return Cmd::attackMonsterAndPlayer;
    return std::nullopt;
}

}  // namespace

void RequestSender::sendAttack(const std::vector<MonsterTarget>& monsters, const std::vector<int>& charIds,
                               int kind, int facing) {
    const std::optional<int> command = attackCommand(!monsters.empty(), !charIds.empty(), kind);
    // Must come before the request is opened, because an opened request is sent even when nothing
    // is written to it.
    if (!command) return;
    const bool isMixed = !monsters.empty() && !charIds.empty();
    constexpr int petFollows = -1;
    Request request = send(*command);
    // Monsters and characters are written with different widths, so a mixed attack needs the
    // number of monsters to show where the characters begin. A single list goes without a count.
    if (isMixed) request.putByte(static_cast<int>(monsters.size()));
    for (const MonsterTarget& monster : monsters) {
        // Outside a mixed attack, a pet with id 5000 is written as the byte -1 and then 5000 as an
        // int, while an ordinary monster takes one byte.
        if (monster.isPet && !isMixed)
            request.putByte(petFollows).putInt(monster.id);
        else
            request.putByte(monster.id);
    }
    for (const int id : charIds) request.putInt(id);
    request.putByte(facing);
}

void RequestSender::sendSkillPhase(int phase) {
    send(Cmd::skillPhase).putByte(phase);
}

// Shares its command with sendSkillPhase; the 20 stands where that method puts its phase, and the
// point follows.
void RequestSender::sendSkillAtPoint(int bigKind, int x, int y, int facing, int targetX, int targetY) {
    send(Cmd::skillPhase)
        .putByte(20)
        .putByte(bigKind)
        .putShort(x)
        .putShort(y)
        .putByte(facing)
        .putShort(targetX)
        .putShort(targetY);
}

void RequestSender::selectSkill(int templateId) {
    send(Cmd::selectSkill).putShort(templateId);
}

// No count is written, so the ids are simply the rest of the message, in the order of the list.
void RequestSender::sendSkillBar(const std::vector<int>& templateIds) {
    Request request = send(Cmd::skillBar);
    for (const int id : templateIds) request.putByte(id);
}

// The owner goes out as the sub-command: raising a disciple's stat 2 by 100 writes 18, 2 and 100.
// A repeat is refused while the first is waiting.
void RequestSender::addPotentialPoints(int owner, int stat, int amount) {
    newSubCommandMessage(owner).once().putByte(stat).putShort(amount);
}

void RequestSender::pvpAction(int action, int kind, int charId) {
    send(Cmd::pvpInvite).awaited().putByte(action).putByte(kind).putInt(charId);
}

void RequestSender::sendChallenge(int charId) {
    client.logger->debugLog("GUI THACH DAU");
    send(Cmd::challenge).awaited().putInt(charId);
}

void RequestSender::enemyAction(int action, int charId) {
    client.logger->debugLog("add enemy");
    send(Cmd::enemyList).awaited().putByte(action).putInt(charId);
}

void RequestSender::fusion(int kind) {
    client.logger->debugLog("FUNSION");
    send(Cmd::fusion).putByte(kind);
}

void RequestSender::flagAction(int action, int value) {
    client.logger->debugLog("------------service--  " + std::to_string(action) + "   ");
    Request request = send(Cmd::flag);
    request.putByte(action);
    // Action 0 ends here and its value is ignored.
    if (action != 0) request.putByte(value);
}

void RequestSender::requestLevelCaptions(int race) {
    send(Cmd::levelCaptions).putByte(race);
}
