/*
 * Applies incoming messages about the player's own character: death and revival, gains of gold and
 * power, side objectives, stats, cooldowns and looks. Handlers take their fields from the
 * ByteReader strictly in wire order, store them in the character behind
 * client.players->getMyCharacter(), which must already exist, and then refresh what depends on
 * them, such as the level or the money texts. Gains finish in showGain, which floats the amount
 * over the character. The last two handlers can change somebody else instead.
 */
#include "messages/handlers_self.h"

#include <algorithm>
#include <memory>
#include <string>
#include <utility>

#include "base/logger.h"
#include "base/read_list.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "ui/top_hint.h"
#include "world/data/task_record.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

enum class GainKind { gold, power };

// The text starts at the top of the character, found by subtracting the height from y. With y 200
// and height 40, power starts at 160 and gold ten higher, at 150.
void showGain(ClientInstance& client, const std::string& amount, GainKind kind) {
    const Character& player = *client.players->getMyCharacter();
    const int top = player.y - player.height;
    if (kind == GainKind::gold) client.world->addFlyingText(amount, player.x, top - 10, 0, -2, 1);
    if (kind == GainKind::power) client.world->addFlyingText(amount, player.x, top, 0, -4, 2);
}

// A minus sign comes from std::to_string itself, so just the plus is added here: 50 gives "+50", 0
// gives "0" and -50 gives "-50".
std::string gainText(std::int64_t amount) {
    return (amount >= 1 ? "+" : "") + std::to_string(amount);
}

// A part of -1 means "leave as it is", which lets a message replace the head alone, for instance.
void keepUnlessNone(int& part, int newPart) {
    if (newPart != -1) part = newPart;
}

}  // namespace

void onMeDie(ClientInstance& client, ByteReader& in) {
    const int deathKind = in.readByte();
    const int x = in.readShort();
    const int y = in.readShort();
    Character& player = *client.players->getMyCharacter();
    player.serverDead = true;
    player.deathKind = deathKind;
    player.die(x, y);
    // The death above stands even if the message ends here; power and level then keep their old
    // values.
    if (in.available() == 0) return client.logger->logInfo("Loi tai ME_DIE " + std::to_string(Cmd::meDie));
    player.power = readAmount(in);
    player.updateLevelFromPower();
}

void onMeRevive(ClientInstance& client, ByteReader&) {
    Character& player = *client.players->getMyCharacter();
    // A death still pending holds its own position, so the character is moved there before it is
    // revived.
    if (player.pendingDeath) player.placeAt(player.pendingDeath->x, player.pendingDeath->y);
    player.reviveFull();
}

// Kind 2 credits the same amount twice: 50 adds 50 to power and 50 to potential, but floats a
// single "+50". The level is worked out again afterwards because it follows from power.
void onMePowerGain(ClientInstance& client, ByteReader& in) {
    constexpr int power = 0, potential = 1, both = 2;
    constexpr int silentPkType = 3, celebratingPicture = 5002;
    const int kind = in.readByte();
    const std::int64_t amount = readShortAmount(in);
    Character& player = *client.players->getMyCharacter();
    if (kind == power || kind == both) player.power += amount;
    if (kind == potential || kind == both) player.potential += amount;
    player.updateLevelFromPower();
    // The numbers are already credited at this point; this pkType merely skips the floating text
    // and the celebration.
    if (player.pkType == silentPkType) return;
    showGain(client, gainText(amount), GainKind::power);
    if (amount >= 1) celebrateGain(client, celebratingPicture);
}

void onPendingGoldGain(ClientInstance& client, ByteReader& in) {
    const int amount = in.readInt();
    client.players->getMyCharacter()->pendingGold += amount;
    showGain(client, gainText(amount), GainKind::gold);
}

// Moves an amount from one purse to the other, leaving their sum unchanged: with 1000 gold and 300
// pending, 200 gives 1200 and 100.
void onPendingGoldToGold(ClientInstance& client, ByteReader& in) {
    const int amount = in.readInt();
    Character& player = *client.players->getMyCharacter();
    player.gold += amount;
    player.pendingGold -= amount;
    refreshMoneyTexts(player);
    showGain(client, "+" + std::to_string(amount), GainKind::gold);
}

// Both are read unsigned, so they range from 0 to 65535 and cannot turn negative.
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

void onObjectiveAdd(ClientInstance& client, ByteReader& in) {
    // Braced initialisers are evaluated from left to right, which makes the field order here the
    // wire order. Passing the same reads as ordinary function arguments would lose that guarantee.
    client.players->getMyCharacter()->taskItems.push_back(
        std::make_shared<InfoRecordSmall>(InfoRecordSmall{.goalKind = in.readByte(),
                                                          .goalCount = in.readShort(),
                                                          .goalTarget = in.readShort(),
                                                          .title = in.readUTF(),
                                                          .description = in.readUTF(),
                                                          .monsterTemplate = in.readByte(),
                                                          .spareByte = in.readByte()}));
}

void onObjectiveProgress(ClientInstance& client, ByteReader& in) {
    const int kind = in.readByte();
    const int count = in.readShort();
    const auto& goals = client.players->getMyCharacter()->taskItems;
    // Objectives are matched by kind, and the first match takes the new count, which replaces the
    // old one instead of adding to it. An unknown kind changes nothing.
    const auto goal = std::ranges::find(goals, kind, [](const auto& one) { return one->goalKind; });
    if (goal != goals.end()) (*goal)->goalCount = count;
}

void onMyStats(ClientInstance& client, ByteReader& in) {
    // Six single bytes, one short, nine ints and four booleans make 48 bytes, and seven readAmount
    // values of 8 bytes bring that to 104. The two readShortAmount values take 4 or 8 bytes each
    // depending on longAsInt, so the least size is 112 or 120.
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
    player.speed = in.readByte();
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
    // The two bonus ints are optional and come as a pair. Without them both are set to 0, so that
    // values from an earlier message don't linger.
    const bool hasBonuses = in.available() >= bonusBytes;
    player.critDamage = hasBonuses ? in.readInt() : 0;
    player.finalDamage = hasBonuses ? in.readInt() : 0;
    client.topHint->clearTopHint();
}

void onLevelCaptions(ClientInstance& client, ByteReader& in) {
    // A text with no characters still occupies two bytes for its length.
    constexpr int emptyTextBytes = 2;
    client.players->getMyCharacter()->levelNames =
        readList(in, in.readByte(), emptyTextBytes, [&](int) { return in.readUTF(); });
    client.logger->debugLog("---   xong  level caption cmd : " + std::to_string(Cmd::levelCaptions));
}

void onActivityPoints(ClientInstance& client, ByteReader& in) {
    client.players->getMyCharacter()->activity = in.readInt();
}

void onSkillCooldowns(ClientInstance& client, ByteReader& in) {
    // There is no count: pairs of a short and an int follow one another until the message is used
    // up.
    while (in.available() > 0) {
        const int skillId = in.readShort();
        const std::int64_t msLeft = in.readInt();
        // The last use is dated back so that the normal cooldown check ends on time. With a
        // cooldown of 10000, 3000 left and a clock at 50000, it becomes 43000, and the skill is
        // ready at 53000. A remainder as long as the cooldown or longer is ignored.
        for (const SkillPtr& skill : client.players->getMyCharacter()->skills)
            if (skill->skillId == skillId && msLeft < skill->cooldownMs)
                skill->lastUseTime = client.now() - (skill->cooldownMs - msLeft);
    }
}

void onAppearanceOverride(ClientInstance& client, ByteReader& in) {
    constexpr int ended = -1;
    const int mode = in.readByte();
    const CharacterPtr who = findCharacter(client, in.readInt());
    if (!who) return;
    // Ending the override clears the flag and the pose; the part ids are not touched here, and the
    // message has no further fields to read.
    if (mode == ended) {
        who->partsOverridden = false;
        who->poseState = 0;
        return;
    }
    const int head = in.readShort();
    const int body = in.readShort();
    const int leg = in.readShort();
    who->poseState = in.readByte();
    who->partsOverridden = true;
    who->transformed = false;
    who->moveLocked = false;
    keepUnlessNone(who->headId, head);
    keepUnlessNone(who->bodyId, body);
    keepUnlessNone(who->legId, leg);
    if (who->savedHead != -1) who->saveWornParts();  // given in an open shop, it stays when that closes
}

void onViewedCharPower(ClientInstance& client, ByteReader& in) {
    client.topHint->clearTopHint();
    // Read just to move on to the power that follows it.
    in.readInt();
    const std::int64_t power = readAmount(in);
    const std::string title = in.readUTF();
    // The values go to whoever the panel is showing when the message arrives, so they are dropped
    // if it shows nobody.
    const CharacterPtr viewed = client.panel->targetCharacter;
    if (!viewed) return;
    viewed->power = power;
    viewed->levelTextFromServer = title;
}
