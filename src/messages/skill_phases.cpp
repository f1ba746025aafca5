/*
 * Takes the single command that carries the phases of skills. onSkillPhase reads the fields shared
 * by all phases, finds the row for the phase and lets its handler read the rest. The handlers
 * change the state of characters and monsters: poses, charges, stances, timed holds and blindness.
 * Several of them treat the player's own character differently from others, for whom the whole
 * phase must be shown, so the test with isOwnCharacter matters when a handler is changed.
 */
#include <algorithm>
#include <iterator>
#include <memory>
#include <string>
#include <vector>

#include "base/byte_reader.h"
#include "base/game_sound.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "world/data/game_data.h"
#include "world/map/map_tiles.h"
#include "world/map/sky_events.h"
#include "world/monsters/monster.h"
#include "world/people/character.h"
#include "world/scene.h"
#include "world/skills/skill_object.h"

namespace {

/// What every phase of a skill begins with.
struct SkillPhaseStart {
    int phase = 0;
    int charId = 0;
    int skillId = 0;  ///< entry of the table of skill poses
};

/// Its handler gets what all phases begin with.
struct SkillPhaseRow {
    int phase;
    const char* name;
    // The reader stands just behind the shared fields when the handler is called.
    void (*handler)(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
};

/// The skills that blind whom they hit.
constexpr bool isBlindingSkill(int skillId) {
    // Both ends belong to the range: 42 and 48 blind, 41 and 49 do not.
    return skillId >= 42 && skillId <= 48;
}

// The id means a monster's place in one list of onSkillUse and a character's id in the other, so
// each list must go to its own function.
struct Blinded {
    int id = 0;
    int seconds = 0;
};

void blindMonster(ClientInstance& client, const Blinded& blinded) {
    const MonsterPtr monster = client.scene->getMonsterAt(blinded.id);
    if (!monster) return;
    monster->timedHold = true;
    monster->holdSeconds = blinded.seconds;
    // Both times start from the same moment, so the hold's seconds are counted from now.
    monster->holdStart = monster->holdTick = client.now();
}

void blindCharacter(ClientInstance& client, const Blinded& blinded) {
    const CharacterPtr who = findCharacter(client, blinded.id);
    // Whoever is charging or holding a beam is not blinded, and keeps any earlier blindness
    // unchanged.
    if (!who || who->charge.beamOn || who->charge.beamHold) return;
    // The whole state is replaced, so a second blinding starts its time anew instead of adding to
    // the first.
    who->blinding = {
        .eyesClosed = true, .eyesClosedTime = blinded.seconds, .eyesClosedTickTime = client.now()};
    // The flash over the screen and the lock on moving are for the player's own character; others
    // only close their eyes.
    if (!isOwnCharacter(client, blinded.id)) return;
    client.sky->blindFlash = true;
    who->moveLocked = true;
}

void startTimer(Character& who, int duration) {
    // The time left is reckoned from specialStartTime, so the two must be set together.
    who.charge.specialTimeLeft = duration;
    who.specialStartTime = who.client.now();
}

/// Characters of the first race charge a beam, those of the second gather power, the third needs neither.
void startChargeOf(Character& who) {
    constexpr int beam = 0, gathering = 1;
    // Race 0 calls startCharge with false and race 1 with true; for any other race nothing is
    // started.
    if (who.race == beam || who.race == gathering) who.startCharge(who.race == gathering);
}

void takePose(ClientInstance& client, const SkillPhaseStart& start) {
    const CharacterPtr who = findCharacter(client, start.charId);
    const auto pose = client.gameData->skillAnimations.get(start.skillId);
    if (who && pose) who->startSkillPose(pose, 0);
}

SkillObjectPtr readTarget(ClientInstance& client, ByteReader& in) {
    constexpr int monster = 0;
    const auto target = std::make_shared<SkillObject>(client);
    target->targetKind = in.readByte();
    // The kind decides how the id is read: a monster's place for 0, an int for anything else. The
    // smallest target is therefore 2 bytes, as onBigSkillPhase assumes.
    target->targetId = target->targetKind == monster ? in.readPlace() : in.readInt();
    return target;
}

void onSkillUse(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start) {
    // A blinded monster takes a place of 1 byte and a byte of seconds, a character an int id and a
    // byte of seconds.
    constexpr int monsterBytes = 2, characterBytes = 5, hoverTicks = 20;
    client.logger->debugLog("id use= " + std::to_string(start.charId));
    const auto monsters = readList(in, in.readCountOrNone(), monsterBytes, [&](int) {
        return Blinded{in.readPlace(), in.readByte()};
    });
    const auto characters = readList(in, in.readCountOrNone(), characterBytes, [&](int) {
        return Blinded{in.readInt(), in.readByte()};
    });

    const CharacterPtr user = findCharacter(client, start.charId);
    // The player's own skill is not played again here, but the blinding below still applies to
    // whomever it hit.
    if (user && !isOwnCharacter(client, start.charId)) {
        // A user over a tile without ground is kept from moving for 20 ticks.
        if (!client.map->tileHasAllFlags(user->x, user->y, TileFlag::Ground)) user->noMoveTicks = hoverTicks;
        playSkill(client, *user, start.skillId);
    }
    // The lists are read for every skill but used only for those that blind; for others their
    // entries have no effect.
    if (!isBlindingSkill(start.skillId)) return;
    for (const Blinded& monster : monsters) blindMonster(client, monster);
    for (const Blinded& character : characters) blindCharacter(client, character);
}

void onStanceOn(ClientInstance& client, ByteReader&, const SkillPhaseStart& start) {
    const CharacterPtr who = findCharacter(client, start.charId);
    // The player's own stance is not switched on from here, whereas onStanceOff ends it for
    // everyone.
    if (who && !isOwnCharacter(client, start.charId)) who->recovering = true;
}

void onStanceOff(ClientInstance& client, ByteReader&, const SkillPhaseStart& start) {
    if (const CharacterPtr who = findCharacter(client, start.charId)) who->recovering = false;
}

void onChargeStart(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start) {
    constexpr int headStartMs = 1000;  // the player began when it asked the server
    const int duration = in.readShort();
    const CharacterPtr who = findCharacter(client, start.charId);
    if (!who) return;
    // For the player's own character only the timer is set, with the head start taken off: a
    // duration of 3000 leaves 2000. Others get the charge, the pose and the full 3000.
    if (isOwnCharacter(client, start.charId)) return startTimer(*who, duration - headStartMs);
    startChargeOf(*who);
    who->skillPoseIndex = start.skillId;
    who->charge.chargeOn = true;
    startTimer(*who, duration);
}

void onChargeCancel(ClientInstance& client, ByteReader&, const SkillPhaseStart& start) {
    if (const CharacterPtr who = findCharacter(client, start.charId)) who->cancelChargeStates();
}

void onSkillPose(ClientInstance& client, ByteReader&, const SkillPhaseStart& start) {
    takePose(client, start);
    // The sound is played even if the character or the pose was not found.
    client.sound->playSound23();
}

// Others always get startCharge with true, whatever their race, unlike in onChargeStart. The timer
// is set for the player's own character too, here with the full duration.
void onChargeUpStart(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start) {
    const int duration = in.readShort();
    const CharacterPtr who = findCharacter(client, start.charId);
    if (!who) return;
    if (!isOwnCharacter(client, start.charId)) {
        who->startCharge(true);
        client.sound->playSound23();
    }
    startTimer(*who, duration);
}

void onOtherSkillPose(ClientInstance& client, ByteReader&, const SkillPhaseStart& start) {
    // Like onSkillPose, but without a sound and not for the player's own character.
    if (!isOwnCharacter(client, start.charId)) takePose(client, start);
}

void onBigSkillStart(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start) {
    const int bigKind = in.readByte();
    const int facing = in.readByte();
    const int duration = in.readShort();
    const bool variant = in.readByte() != 0;
    const int paramA = in.readByte();
    const int paramB = in.readByte();
    const int extra = in.readByte();
    // The call takes the values in another order than the message brings them, so each is read
    // into a variable first and only then passed on.
    if (const CharacterPtr who = findCharacter(client, start.charId))
        who->startBigSkill(start.skillId, variant, bigKind, paramA, facing, duration, paramB, extra);
}

void onBigSkillPhase(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start) {
    constexpr int runningPhase = 1, leastTargetBytes = 2;
    // This object only carries the x and y of the point; no target kind or id is read for it.
    const auto point = std::make_shared<SkillObject>(client);
    point->x = in.readShort();
    point->y = in.readShort();
    const int duration = in.readShort();
    const int value = in.readShort();
    const int paramA = in.readByte();
    const std::vector<SkillObjectPtr> targets =
        readList(in, in.readCount(), leastTargetBytes, [&](int) { return readTarget(client, in); });
    // These two bytes stand behind the targets, so the whole list has to be read before they can
    // be reached.
    const int paramB = in.readByte();
    const int extra = in.readByte();
    if (const CharacterPtr who = findCharacter(client, start.charId))
        who->startBigSkillPhase(runningPhase, start.skillId, point, duration, value, paramA, targets, paramB,
                                extra);
}

// The numbers have gaps, with no row for 2 or for 9 to 19, so a phase is searched for and not used
// as an index.
constexpr SkillPhaseRow skillPhases[] = {
    {0, "SKILL_USE", onSkillUse},
    {1, "STANCE_ON", onStanceOn},
    {3, "STANCE_OFF", onStanceOff},
    {4, "CHARGE_START", onChargeStart},
    {5, "CHARGE_CANCEL", onChargeCancel},
    {6, "SKILL_POSE", onSkillPose},
    {7, "CHARGE_UP_START", onChargeUpStart},
    {8, "OTHER_SKILL_POSE", onOtherSkillPose},
    {20, "BIG_SKILL_START", onBigSkillStart},
    {21, "BIG_SKILL_PHASE", onBigSkillPhase},
};

void onSkillPhase(ClientInstance& client, ByteReader& in) {
    SkillPhaseStart start;
    start.phase = in.readByte();
    start.charId = in.readInt();
    start.skillId = in.readShort();
    const auto* const row = std::ranges::find(skillPhases, start.phase, &SkillPhaseRow::phase);
    // A phase without a row is ignored, and the rest of its message stays unread.
    if (row != std::end(skillPhases)) row->handler(client, in, start);
}

constexpr MessageRow skillPhaseTable[] = {
    {Cmd::skillPhase, "SKILL_PHASE", onSkillPhase},
};

}  // namespace

const TopicRows skillPhaseRows = skillPhaseTable;
