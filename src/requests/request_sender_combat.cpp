#include <optional>

#include "base/logger.h"
#include "base/require.h"
#include "host/client_instance.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

constexpr int noneOrPet = -1;  ///< in place of an id, or before that of a character's own monster

std::optional<int> attackCommand(bool onMonsters, bool onCharacters, int kind) {
    if (kind == 0 || (!onMonsters && !onCharacters)) return std::nullopt;
    if (!onMonsters) return Cmd::playerAttackPlayer;
    if (!onCharacters) return Cmd::playerAttackMonster;
    if (kind == 1) return Cmd::playerAttackNP;
    if (kind == 2) return Cmd::attackMonsterAndPlayer;
    return std::nullopt;
}

}  // namespace

void RequestSender::sendAttack(const std::vector<MonsterPtr>& monsters,
                               const std::vector<CharacterPtr>& characters, int kind) {
    const std::optional<int> command = attackCommand(!monsters.empty(), !characters.empty(), kind);
    if (!command) return;
    const bool isMixed = !monsters.empty() && !characters.empty();
    client.guard("attack: ", [&] {
        Request request = send(*command);
        if (isMixed) request.putByte(static_cast<int>(monsters.size()));
        for (const MonsterPtr& target : monsters) {
            const Monster& monster = require(target);
            if (monster.isPet && !isMixed)
                request.putByte(noneOrPet).putInt(monster.monsterId);
            else
                request.putByte(monster.monsterId);
        }
        for (const CharacterPtr& target : characters) request.putInt(target ? target->charId : noneOrPet);
        request.putByte(client.players->getMyCharacter()->dir);
    });
}

void RequestSender::sendSkillPhase(int phase) {
    send(Cmd::skillPhase).putByte(phase);
}

void RequestSender::sendSkillAtPoint(int bigKind, int facing, int targetX, int targetY) {
    const Character& me = *client.players->getMyCharacter();
    send(Cmd::skillPhase)
        .putByte(20)
        .putByte(bigKind)
        .putShort(me.x)
        .putShort(me.y)
        .putByte(facing)
        .putShort(targetX)
        .putShort(targetY);
}

void RequestSender::selectSkill(int templateId) {
    Character& player = *client.players->getMyCharacter();
    player.selectedSkillId = templateId;
    client.logger->logInfo(player.name + " SELECT SKILL " + std::to_string(templateId));
    send(Cmd::selectSkill).putShort(templateId);
}

void RequestSender::sendSkillBar(std::span<const SkillPtr> slots) {
    constexpr int emptySlot = -1;
    Request request = send(Cmd::skillBar);
    for (const SkillPtr& skill : slots)
        request.putByte(skill && skill->skillTemplate ? skill->skillTemplate->templateId : emptySlot);
}

void RequestSender::addPotentialPoints(int sub, int stat, int amount) {
    newSubCommandMessage(sub).putByte(stat).putShort(amount);
}

void RequestSender::pvpAction(int action, int kind, int charId) {
    send(Cmd::pvpInvite).putByte(action).putByte(kind).putInt(charId);
}

void RequestSender::sendChallenge(int charId) {
    client.logger->debugLog("GUI THACH DAU");
    send(Cmd::challenge).putInt(charId);
}

void RequestSender::enemyAction(int action, int charId) {
    client.logger->debugLog("add enemy");
    send(Cmd::enemyList).putByte(action).putInt(charId);
}

void RequestSender::fusion(int kind) {
    client.logger->debugLog("FUNSION");
    send(Cmd::fusion).putByte(kind);
}

void RequestSender::flagAction(int action, int value) {
    client.logger->debugLog("------------service--  " + std::to_string(action) + "   ");
    Request request = send(Cmd::flag);
    request.putByte(action);
    if (action != 0) request.putByte(value);
}

void RequestSender::requestLevelCaptions(int race) {
    send(Cmd::levelCaptions).putByte(race);
}
