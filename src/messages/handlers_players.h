/*
 * Declares the handlers for messages about other characters and for the phases of a skill. Most
 * take just the client and the reader. The handlers of single phases also take a SkillPhaseStart,
 * so the opening values common to them are passed in and need not be read by each one.
 */
#pragma once

class ByteReader;
class ClientInstance;

// Messages about other characters.

// who comes, moves, speaks and goes
void onNpcVisibility(ClientInstance& client, ByteReader& in);
void onPlayerDie(ClientInstance& client, ByteReader& in);
void onPlayerMove(ClientInstance& client, ByteReader& in);
void onPlayerRemove(ClientInstance& client, ByteReader& in);
void onPlayerAdd(ClientInstance& client, ByteReader& in);
void onPlayersPosition(ClientInstance& client, ByteReader& in);
void onCharChat(ClientInstance& client, ByteReader& in);

// fights between players, arrivals
void onVehicle(ClientInstance& client, ByteReader& in);
void onPlayerAttackPlayer(ClientInstance& client, ByteReader& in);
void onPvpInvite(ClientInstance& client, ByteReader& in);

// attacks, fast moves and hunts
void onPlayerAttackNP(ClientInstance& client, ByteReader& in);
void onResetPoint(ClientInstance& client, ByteReader& in);
void onPlayerAttackMonster(ClientInstance& client, ByteReader& in);
void onPlayerDamaged(ClientInstance& client, ByteReader& in);
void onMoveFast(ClientInstance& client, ByteReader& in);
void onHuntMe(ClientInstance& client, ByteReader& in);
void onHuntTarget(ClientInstance& client, ByteReader& in);
void onClearHunt(ClientInstance& client, ByteReader& in);
void onCompanionAttackMonster(ClientInstance& client, ByteReader& in);
void onPlayerRevive(ClientInstance& client, ByteReader& in);

// the phases of a skill
void onSkillPhase(ClientInstance& client, ByteReader& in);

/// What every phase of a skill begins with.
struct SkillPhaseStart {
    // The zeros are only defaults for a start that is not filled in yet; they let a handler be
    // given a value without undefined contents.
    int phase = 0;
    int charId = 0;
    int skillId = 0;  ///< entry of the table of skill poses
};

// The start comes by const reference: a phase handler can use the values but not change them for
// its caller. The reader is passed beside it for fields that belong to one phase alone.
void onSkillUse(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onStanceOn(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onStanceOff(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onChargeStart(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onChargeCancel(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onSkillPose(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onChargeUpStart(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onOtherSkillPose(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onBigSkillStart(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
void onBigSkillPhase(ClientInstance& client, ByteReader& in, const SkillPhaseStart& start);
