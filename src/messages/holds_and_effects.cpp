#include <algorithm>
#include <iterator>
#include <memory>

#include "base/byte_reader.h"
#include "base/server_limits.h"
#include "gfx/game_display.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "world/effects/effect_animation.h"
#include "world/effects/timed_effect.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// Holds, by the skill that makes them.
constexpr int lockOnSkill = 32, bindSkill = 33, freezingSkill = 40, sleepingSkill = 41, fifthFlagSkill = 42;

void holdCharacter(ClientInstance& client, ByteReader& in, bool isOn) {
    struct HoldFlag {
        int skill;
        bool Character::Holds::*flag;
    };
    constexpr HoldFlag flags[] = {{39, &Character::Holds::holdFlagM},
                                  {40, &Character::Holds::holdFlagN},
                                  {41, &Character::Holds::holdFlagP}};
    const int skill = in.readUnsignedByte();
    const CharacterPtr who = findCharacter(client, in.readInt());
    const CharacterPtr holder = skill == lockOnSkill && isOn ? findCharacter(client, in.readInt()) : nullptr;
    if (!who) return;
    if (skill == lockOnSkill) {
        if (!isOn) return who->clearLockOn();
        who->holds.lockOnSkillKind = lockOnSkill;
        if (holder) holder->lockOnCharacter(who);
    }
    if (skill == bindSkill) {
        if (!isOn) return who->clearHoldEffect();
        who->holds.holdByEffect = true;
    }
    if (skill == fifthFlagSkill && who->isLocalPlayer) who->holds.holdFlagQ = isOn;
    const auto* const flag = std::ranges::find(flags, skill, &HoldFlag::skill);
    if (flag != std::end(flags)) who->holds.*flag->flag = isOn;
}

void releaseMonster(Monster& monster, int skill) {
    if (skill == lockOnSkill) monster.releaseSkillHold();
    if (skill == freezingSkill) monster.releaseSkill40Hold();
    if (skill == sleepingSkill) monster.releaseSkill41Hold();
}

void holdMonster(ClientInstance& client, ByteReader& in, bool isOn) {
    const int skill = in.readUnsignedByte();
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    const CharacterPtr holder = skill == lockOnSkill && isOn ? findCharacter(client, in.readInt()) : nullptr;
    if (!monster) return;
    if (!isOn) return releaseMonster(*monster, skill);
    if (holder) {
        monster->holdSkillId = lockOnSkill;
        holder->lockOnMonsterTarget(monster);
    }
    if (skill == freezingSkill) monster->skill40Hold = true;
    if (skill == sleepingSkill) monster->skill41Hold = true;
}

void attachEffect(ClientInstance& client, ByteReader& in, const CharacterPtr& who) {
    const int effect = in.readShort();
    const int layer = in.readByte();
    const int loops = in.readByte();
    const int playsPerLoop = in.readShort();
    const int showAlways = in.readByte();
    const int offsetX = in.available() > 0 ? in.readByte() : 0;
    const int offsetY = in.available() > 0 ? in.readByte() : 0;
    if (who && !client.display->lowGraphics)
        who->addCharEffect(std::make_shared<EffectAnimation>(client, effect, who, layer, loops, playsPerLoop,
                                                             showAlways, offsetX, offsetY));
}

void onFusion(ClientInstance& client, ByteReader& in) {
    const int kind = in.readByte();
    if (const CharacterPtr who = findCharacter(client, in.readInt())) who->startBindState(kind);
}

void onTimedIcon(ClientInstance& client, ByteReader& in) {
    const int effect = in.readShort();
    const int seconds = in.readShort();
    if (const auto running = findPlayerEffect(client, effect)) return running->restart(seconds);
    serverLimits::add(client.players->playerEffects, std::make_shared<TimedEffect>(client, effect, seconds));
}

void onHoldEffect(ClientInstance& client, ByteReader& in) {
    constexpr int on = 1, clearFirst = 2;
    constexpr int characters = 0, monsters = 1;
    const int mode = in.readByte();
    const int target = in.readByte();
    if (target == characters) {
        if (mode == clearFirst)
            if (const CharacterPtr freed = findCharacter(client, in.readInt())) freed->clearAllHolds();
        holdCharacter(client, in, mode == on);
    } else if (target == monsters) {
        holdMonster(client, in, mode == on);
    }
}

void onCharacterEffect(ClientInstance& client, ByteReader& in) {
    constexpr int add = 0, remove = 1, removeAll = 2;
    const int sub = in.readByte();
    const CharacterPtr who = findCharacter(client, in.readInt());
    if (sub == add) return attachEffect(client, in, who);
    if (!who) return;
    if (sub == remove) who->removeCharEffect(0, in.readShort());
    if (sub == removeAll) who->removeCharEffect(-1, 0);
}

constexpr MessageRow holdAndEffectTable[] = {
    {Cmd::fusion, "FUSION", onFusion, AnsweredBy::controller2},
    {Cmd::timedIcon, "TIMED_ICON", onTimedIcon, AnsweredBy::controller2},
    {Cmd::holdEffect, "HOLD_EFFECT", onHoldEffect, AnsweredBy::controller2},
    {Cmd::characterEffect, "CHARACTER_EFFECT", onCharacterEffect, AnsweredBy::controller2},
};

}  // namespace

const TopicRows holdAndEffectRows = holdAndEffectTable;
