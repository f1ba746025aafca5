/*
 * Applies what the server reports about the player's own character, such as health, KI, gold,
 * power, stats, stamina, cooldowns and death. Handlers read their fields from the ByteReader,
 * write them to the character from getMyCharacter, then refresh what depends on them, such as the
 * level, the money texts or the shown bars. Several gains and losses go on to showVitalChange or
 * showGain, which turn them into flying texts. Two tables are exported: ownChangeRows is keyed by
 * command code, ownChangeSubRows by the sub number inside a character message.
 */
#include <cstdint>
#include <string>
#include <utility>

#include "automation/mod_settings.h"
#include "base/byte_reader.h"
#include "base/game_sound.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "ui/dialogs.h"
#include "world/effects/drawable_effect.h"
#include "world/effects/flying_texts.h"
#include "world/people/character.h"
#include "world/people/companion_picture.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

/// How a change of the own HP or KI shows.
struct VitalKind {
    int nameText;
    int colour;
    int lift;  ///< of the text above the head
    int direction;
    int companionPicture;  ///< that sends a ray for a gain
};
// For a player at y 100 with height 32, an HP text starts at 100 - 32 - 20 = 48 and a KI text at
// 45. The two also get different directions, so they do not cover each other for long when both
// change at once.
constexpr VitalKind hpKind = {textKey::hp, FlyingColour::hp, 20, -1, 5003};
constexpr VitalKind kiKind = {textKey::ki, FlyingColour::ki, 23, -2, 5001};

// Callers leave out a change of 0, which would get past the test for a loss below and be sounded
// as a gain. to_string brings its own minus sign, so only a gain needs a sign added.
void showVitalChange(ClientInstance& client, std::int64_t change, const VitalKind& kind) {
    constexpr int rayKind = 29;
    const CharacterPtr& player = client.players->getMyCharacter();
    const std::string amount = change > 0 ? "+" + std::to_string(change) : std::to_string(change);
    client.flyingTexts->addFlyingText(amount + " " + client.texts->text(kind.nameText), player->x,
                                      player->y - player->height - kind.lift, 0, kind.direction, kind.colour);
    if (change < 0) return;
    client.sound->playSound20();
    const EffectState* companion = player->attachedEffect.get();
    // The ray needs a companion whose picture fits the kind: 5003 for HP, 5001 for KI. Without one
    // the gain still has its text and sound.
    if (!companion || companion->imageId != kind.companionPicture) return;
    client.drawableEffects->spawnFlyingEffect(companion->x + (companion->facing == 1 ? 10 : -10),
                                              companion->y + 10, nullptr, player, rayKind);
}

enum class GainKind { gold, power };

void showGain(ClientInstance& client, const std::string& amount, GainKind kind) {
    const Character& player = *client.players->getMyCharacter();
    const int top = player.y - player.height;
    if (kind == GainKind::gold)
        client.flyingTexts->addFlyingText(amount, player.x, top - 10, 0, -2, FlyingColour::gold);
    if (kind == GainKind::power)
        client.flyingTexts->addFlyingText(amount, player.x, top, 0, -4, FlyingColour::power);
}

// 5 becomes "+5", while 0 stays "0" and -5 stays "-5".
std::string gainText(std::int64_t amount) {
    return (amount >= 1 ? "+" : "") + std::to_string(amount);
}

void onMoneyAndHealth(ClientInstance& client, ByteReader& in) {
    const std::int64_t gold = readAmount(in);
    const int gems = in.readInt();
    const std::int64_t hp = readAmount(in);
    const std::int64_t mp = readAmount(in);
    const int bonusGems = in.readInt();
    // The five fields are in locals by now, so a read that throws leaves the character with its
    // former values instead of a mixture.
    Character& player = *client.players->getMyCharacter();
    player.gold = gold;
    player.gems = gems;
    player.takeToldHp(hp);
    player.mp = mp;
    player.bonusGems = bonusGems;
    refreshMoneyTexts(player);
}

void onOwnHp(ClientInstance& client, ByteReader& in) {
    Character& player = *client.players->getMyCharacter();
    const std::int64_t hp = readAmount(in);
    player.landBlows();
    // Measured after landBlows, so whatever that call does to hp is already part of the old value.
    // exchange stores the new hp and hands back the old one: going from 900 to a told 850 gives
    // 850 - 900 = -50.
    const std::int64_t change = hp - std::exchange(player.hp, hp);
    if (change < 0 || (change > 0 && player.pkType != PkType::practice))
        showVitalChange(client, change, hpKind);
    client.players->bars.shownHp = player.hp;
}

void onOwnMp(ClientInstance& client, ByteReader& in) {
    Character& player = *client.players->getMyCharacter();
    // Leaves before the amount is read, so a character who is down keeps the mp it has and the bar
    // is not touched.
    if (player.isDown()) return;
    const std::int64_t mp = readAmount(in);
    player.landBlows();
    const std::int64_t change = mp - std::exchange(player.mp, mp);
    if (change != 0) showVitalChange(client, change, kiKind);
    client.players->bars.shownMp = player.mp;
}

void onHeldGoldKept(ClientInstance& client, ByteReader& in) {
    const int amount = in.readInt();
    Character& player = *client.players->getMyCharacter();
    // Moves gold from the pending sum to the owned one, so their total stays the same.
    // onPendingGoldToGold makes the same move but also shows a flying text.
    player.pendingGold -= amount;
    player.gold += amount;
    refreshMoneyTexts(player);
}

void onMeDie(ClientInstance& client, ByteReader& in) {
    const int deathKind = in.readByte();
    const int x = in.readShort();
    const int y = in.readShort();
    Character& player = *client.players->getMyCharacter();
    player.serverDead = true;
    player.deathKind = deathKind;
    player.die(x, y);
    // The power after the position is optional. When it is absent the death above still counts, a
    // line is logged, and the power is not replaced.
    if (in.available() == 0) return client.logger->logInfo("Loi tai ME_DIE " + std::to_string(Cmd::meDie));
    player.power = readAmount(in);
    player.updateLevelFromPower();
}

void onMeRevive(ClientInstance& client, ByteReader&) {
    Character& player = *client.players->getMyCharacter();
    if (player.pendingDeath) player.placeAt(player.pendingDeath->x, player.pendingDeath->y);
    player.reviveFull();
}

void onMePowerGain(ClientInstance& client, ByteReader& in) {
    constexpr int power = 0, potential = 1, both = 2;
    constexpr int celebratingPicture = 5002;
    const int kind = in.readByte();
    const std::int64_t amount = readShortAmount(in);
    Character& player = *client.players->getMyCharacter();
    if (kind == power || kind == both) player.power += amount;
    if (kind == potential || kind == both) player.potential += amount;
    player.updateLevelFromPower();
    // In a duel the sums change silently: the text and the celebration are left out, but power,
    // potential and level have already been brought up to date.
    if (player.pkType == PkType::duel) return;
    showGain(client, gainText(amount), GainKind::power);
    if (amount >= 1) celebrateGain(client, celebratingPicture);
}

void onPendingGoldGain(ClientInstance& client, ByteReader& in) {
    const int amount = in.readInt();
    // Counts as pending until onPendingGoldToGold or onHeldGoldKept moves it, so the owned gold
    // and its texts stay untouched here.
    client.players->getMyCharacter()->pendingGold += amount;
    showGain(client, gainText(amount), GainKind::gold);
}

void onPendingGoldToGold(ClientInstance& client, ByteReader& in) {
    const int amount = in.readInt();
    Character& player = *client.players->getMyCharacter();
    player.gold += amount;
    player.pendingGold -= amount;
    refreshMoneyTexts(player);
    showGain(client, "+" + std::to_string(amount), GainKind::gold);
}

void onMeCounters(ClientInstance& client, ByteReader& in) {
    const int first = in.readUnsignedShort();
    const int second = in.readUnsignedShort();
    Character& player = *client.players->getMyCharacter();
    player.counterH = first;
    player.counterI = second;
}

void onMeGoldGain(ClientInstance& client, ByteReader& in) {
    const int amount = in.readInt();
    Character& player = *client.players->getMyCharacter();
    player.gold += amount;
    refreshMoneyTexts(player);
    showGain(client, gainText(amount), GainKind::gold);
}

void onMyStats(ClientInstance& client, ByteReader& in) {
    // The 104 bytes are seven amounts of 8, nine ints, one short and ten single bytes: 56 + 36 + 2
    // + 10. The two damage values come on top, as their width depends on longAsInt, which makes
    // 112 or 120 in all. A field added to the fixed part has to be added to this sum as well.
    constexpr int fixedBytes = 104, bonusBytes = 8;
    in.checkedCount(1, fixedBytes + 2 * (in.longAsInt ? 4 : 8));  // a cut message changes nothing
    Character& player = *client.players->getMyCharacter();
    player.baseHp = readAmount(in);
    player.baseMp = readAmount(in);
    player.baseDamage = readShortAmount(in);
    player.hpMax = readAmount(in);
    player.mpMax = readAmount(in);
    player.takeToldHp(readAmount(in));
    player.mp = readAmount(in);
    client.modSettings->onOwnSpeed(in.readByte());
    player.hpPerPoint = in.readByte();
    player.mpPerPoint = in.readByte();
    player.damagePerPoint = in.readByte();
    player.damage = readShortAmount(in);
    player.armor = in.readInt();
    player.critPercent = in.readByte();
    player.potential = readAmount(in);
    player.damageCostFactor = in.readShort();
    player.baseArmor = in.readInt();
    player.baseCrit = in.readByte();
    player.damageReduction = in.readInt();
    player.damageReflect = in.readInt();
    player.dodge = in.readInt();
    player.hpDrain = in.readInt();
    player.kiDrain = in.readInt();
    player.reviveTimeCutPercent = in.readInt();
    player.reviveTimeCutSeconds = in.readInt();
    player.reviveResist = in.readBoolean();
    player.freezeResist = in.readBoolean();
    player.invisible = in.readBoolean();
    player.teleport = in.readBoolean();
    player.extraStatsKnown = true;
    // The two bonus ints are optional and come as a pair. When they are absent both are set to 0,
    // so values from an earlier message do not linger.
    const bool hasBonuses = in.available() >= bonusBytes;
    player.critDamage = hasBonuses ? in.readInt() : 0;
    player.finalDamage = hasBonuses ? in.readInt() : 0;
}

void onLevelCaptions(ClientInstance& client, ByteReader& in) {
    constexpr int emptyTextBytes = 2;
    client.players->getMyCharacter()->levelNames =
        readList(in, in.readCount(), emptyTextBytes, [&](int) { return in.readUTF(); });
    client.logger->debugLog("---   xong  level caption cmd : " + std::to_string(Cmd::levelCaptions));
}

void onActivityPoints(ClientInstance& client, ByteReader& in) {
    client.players->getMyCharacter()->activity = in.readInt();
}

void onSkillCooldowns(ClientInstance& client, ByteReader& in) {
    while (in.available() > 0) {
        const int skillId = in.readShort();
        const std::int64_t msLeft = in.readInt();
        // The remaining time is turned into a moment of last use. With a cooldown of 10000 ms and
        // 3000 left, the last use is set 7000 ms back, so 3000 are still to wait. A remaining time
        // equal to or above the cooldown is ignored, as it would put the last use at the present
        // or later.
        for (const SkillPtr& skill : client.players->getMyCharacter()->skills)
            if (skill->skillId == skillId && msLeft < skill->cooldownMs)
                skill->lastUseTime = client.now() - (skill->cooldownMs - msLeft);
    }
}

void onMaxStamina(ClientInstance& client, ByteReader& in) {
    client.players->getMyCharacter()->staminaMax = in.readShort();
}

void onStamina(ClientInstance& client, ByteReader& in) {
    client.players->getMyCharacter()->stamina = in.readShort();
}

void onMoneyUpdate(ClientInstance& client, ByteReader& in) {
    Character& player = *client.players->getMyCharacter();
    const std::int64_t gold = readAmount(in);
    const int gems = in.readInt();
    const int bonusGems = in.readInt();
    player.gold = gold;
    player.gems = gems;
    player.bonusGems = bonusGems;
    refreshMoneyTexts(player);
    client.dialogs->closeWaitDialog();
}

void onSkillBar(ClientInstance& client, ByteReader& in) {
    const Bytes skills = in.readBytes(WorldScreen::skillSlotCount);
    for (const std::uint8_t skill : skills)
        client.logger->debugLog("vlue i= " + std::to_string(toSignedByte(skill)));
    client.world->loadKeySkills(skills);
    client.world->loadScreenSkills(skills);
    client.world->loadCurrentSkill(skills);
}

void onAutoPlay(ClientInstance& client, ByteReader& in) {
    client.players->autoFight.allowed = in.readByte() == 1;
}

void onNoticePopup(ClientInstance& client, ByteReader& in) {
    // The fields are read in separate statements because C++ leaves the order of evaluating
    // arguments open. The last one may stay in the call, being the only read there.
    const std::string text = in.readUTF();
    const int kind = in.readShort();
    const int value = in.readShort();
    client.players->getMyCharacter()->setHeadMessage(text, kind, value, in.readShort());
}

void onRank(ClientInstance& client, ByteReader& in) {
    client.players->getMyCharacter()->topRank = in.readInt();
}

// These sub numbers share one number space with ownCharacterSubTable and the people rows, since
// handleCharacterMessage tries the three tables in turn. A number used in two of them would offer
// the same message to two handlers.
constexpr MessageRow ownChangeSubTable[] = {
    {4, "MONEY_AND_HEALTH", onMoneyAndHealth},
    {5, "OWN_HP", onOwnHp},
    {6, "OWN_MP", onOwnMp},
    {21, "HELD_GOLD_KEPT", onHeldGoldKept},
};

constexpr MessageRow ownChangeTable[] = {
    {Cmd::meDie, "ME_DIE", onMeDie},
    {Cmd::meRevive, "ME_REVIVE", onMeRevive},
    {Cmd::mePowerGain, "ME_POWER_GAIN", onMePowerGain},
    {Cmd::pendingGoldGain, "PENDING_GOLD_GAIN", onPendingGoldGain},
    {Cmd::pendingGoldToGold, "PENDING_GOLD_TO_GOLD", onPendingGoldToGold},
    {Cmd::meCounters, "ME_COUNTERS", onMeCounters},
    {Cmd::meGoldGain, "ME_GOLD_GAIN", onMeGoldGain},
    {Cmd::myStats, "MY_STATS", onMyStats},
    {Cmd::levelCaptions, "LEVEL_CAPTIONS", onLevelCaptions},
    {Cmd::activityPoints, "ACTIVITY_POINTS", onActivityPoints},
    {Cmd::skillCooldowns, "SKILL_COOLDOWNS", onSkillCooldowns},
    {Cmd::maxStamina, "MAX_STAMINA", onMaxStamina},
    {Cmd::stamina, "STAMINA", onStamina},
    {Cmd::moneyUpdate, "MONEY_UPDATE", onMoneyUpdate},
    {Cmd::skillBar, "SKILL_BAR", onSkillBar, AnsweredBy::controller2},
    {Cmd::autoPlay, "AUTO_PLAY", onAutoPlay, AnsweredBy::controller2},
    {Cmd::noticePopup, "NOTICE_POPUP", onNoticePopup, AnsweredBy::controller2},
    {Cmd::rank, "RANK", onRank, AnsweredBy::controller2},
};

}  // namespace

const TopicRows ownChangeRows = ownChangeTable;
const TopicRows ownChangeSubRows = ownChangeSubTable;
