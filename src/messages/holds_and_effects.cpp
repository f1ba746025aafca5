/*
 * Applies holds, timed icons and visual effects that messages put on characters and monsters, or
 * take off again. The handlers are local to this source and reached through the table at its end,
 * which pairs a command code with a function. Those that name a character or monster read its id
 * or place, look it up in the client's world and change nothing on it if it isn't found.
 */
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

constexpr int bindSkill = 33, strikingSkill = 39;

// The skill number itself is the index into holds.by and heldBy, so this test also keeps other
// byte values from being used as an index.
bool isHold(int skill) {
    return skill == holdSkill::lockOn || skill == holdSkill::freezing || skill == holdSkill::sleeping;
}

// The holder's id follows only when a lock-on begins. It is read before the test of who, so an
// unknown character doesn't change how far the reader moves.
void holdCharacter(ClientInstance& client, ByteReader& in, bool isOn) {
    const int skill = in.readUnsignedByte();
    const CharacterPtr who = findCharacter(client, in.readInt());
    const CharacterPtr holder =
        skill == holdSkill::lockOn && isOn ? findCharacter(client, in.readInt()) : nullptr;
    if (!who) return;
    // Ending a lock-on or skill 33 leaves here through the character's own clean-up, so the line
    // that sets holdByEffect needn't look at isOn.
    if (skill == holdSkill::lockOn && !isOn) return who->clearLockOn();
    if (skill == bindSkill && !isOn) return who->clearHoldEffect();
    if (holder) holder->lockOnCharacter(who);
    if (skill == bindSkill) who->holds.holdByEffect = true;
    if (skill == strikingSkill && isOn) who->playEffect(strikingSkill, who->x, who->y, 3, 3, 1);
    if (isHold(skill) || (skill == holdSkill::dazing && who->isLocalPlayer))
        who->holds.by[static_cast<std::size_t>(skill)] = isOn;
}

/// Who is dazed stays so until he is told.
void clearHolds(Character& who) {
    const bool isDazed = who.holds.by[holdSkill::dazing];
    who.holds = {};
    who.holds.by[holdSkill::dazing] = isDazed;
}

void holdMonster(ClientInstance& client, ByteReader& in, bool isOn) {
    const int skill = in.readUnsignedByte();
    const MonsterPtr monster = client.scene->getMonsterAt(in.readPlace());
    const CharacterPtr holder =
        skill == holdSkill::lockOn && isOn ? findCharacter(client, in.readInt()) : nullptr;
    if (!monster) return;
    if (holder) holder->lockOnMonsterTarget(monster);
    if (isHold(skill)) monster->heldBy[static_cast<std::size_t>(skill)] = isOn;
}

void attachEffect(ClientInstance& client, ByteReader& in, const CharacterPtr& who) {
    const int effect = in.readShort();
    const int layer = in.readByte();
    const int loops = in.readByte();
    const int playsPerLoop = in.readShort();
    const int showAlways = in.readByte();
    // Both offsets may be missing at the end of a message: with one byte left, it becomes offsetX
    // and offsetY stays 0.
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
    // An effect that already runs gets the new time instead of a second entry.
    if (const auto running = findPlayerEffect(client, effect)) return running->restart(seconds);
    serverLimits::add(client.players->playerEffects, std::make_shared<TimedEffect>(client, effect, seconds));
}

void onHoldEffect(ClientInstance& client, ByteReader& in) {
    constexpr int on = 1, clearFirst = 2;
    constexpr int characters = 0, monsters = 1;
    const int mode = in.readByte();
    const int target = in.readByte();
    if (target == characters) {
        // Mode 2 carries an extra character id in front. After that, holdCharacter reads skill and
        // id as usual, with isOn false because the mode isn't 1.
        if (mode == clearFirst)
            if (const CharacterPtr freed = findCharacter(client, in.readInt())) clearHolds(*freed);
        holdCharacter(client, in, mode == on);
    } else if (target == monsters) {
        holdMonster(client, in, mode == on);
    }
}

void onCharacterEffect(ClientInstance& client, ByteReader& in) {
    constexpr int add = 0, remove = 1, removeAll = 2;
    const int sub = in.readByte();
    const CharacterPtr who = findCharacter(client, in.readInt());
    // Adding comes before the null test because attachEffect reads its fields in any case and
    // tests who itself.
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
