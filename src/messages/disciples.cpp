/*
 * Fills in the player's two disciples from server messages and opens a disciple's panel if the
 * player has asked for it. The first disciple is kept as the second character and the second as
 * the third. Both info messages share a leading news byte and the record read by readDisciple, but
 * differ in the width of the vitals. Base stats have a message of their own for the first disciple
 * and stand in front of the record for the second.
 */
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "base/byte_reader.h"
#include "base/read_list.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/item_records.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/skills/skill.h"
#include "world/skills/skill_registry.h"

namespace {

/// What the first byte of both messages says.
namespace DiscipleNews {
// The first two values only switch the flag that tells whether there is a disciple; a record
// follows only the third, which leaves that flag alone.
constexpr int none = 0;
constexpr int present = 1;
constexpr int record = 2;
}  // namespace DiscipleNews

struct BaseStats {
    std::int64_t hp = 0, mp = 0, damage = 0;
    int armor = 0, crit = 0;
};

struct Vitals {
    std::int64_t hp = 0, hpMax = 0, mp = 0, mpMax = 0;
};

BaseStats readBaseStats(ByteReader& in) {
    BaseStats stats;
    // The fields are read in the order of the message; each statement moves the reader on, so they
    // cannot be rearranged.
    stats.hp = readShortAmount(in);
    stats.mp = readShortAmount(in);
    stats.damage = readShortAmount(in);
    stats.armor = in.readInt();
    stats.crit = in.readInt();
    return stats;
}

void setBaseStats(Character& disciple, const BaseStats& stats) {
    disciple.baseHp = stats.hp;
    disciple.baseMp = stats.mp;
    disciple.baseDamage = stats.damage;
    disciple.baseArmor = stats.armor;
    disciple.baseCrit = stats.crit;
}

/// The first disciple's vitals always come in 8 bytes each.
Vitals readVitals(ByteReader& in, std::int64_t (*readNumber)(ByteReader&)) {
    Vitals vitals;
    // The order of this list is the order in the message: current and greatest hp, then current
    // and greatest mp.
    for (std::int64_t* value : {&vitals.hp, &vitals.hpMax, &vitals.mp, &vitals.mpMax})
        *value = readNumber(in);
    return vitals;
}

/// A slot that is still locked tells how to open it.
SkillPtr readSkillSlot(ClientInstance& client, ByteReader& in) {
    constexpr int locked = -1;
    const int id = in.readShort();
    // An id other than -1 has no text behind it, so reading one would shift all later fields.
    if (id != locked) return client.skillRegistry->getSkill(id);
    // A new object, not one from the registry, so the text on how to open the slot does not end up
    // on a shared skill.
    const auto skill = std::make_shared<Skill>();
    skill->infoText = in.readUTF();
    return skill;
}

void readDisciple(ClientInstance& client, ByteReader& in, Character& disciple,
                  std::int64_t (*readNumber)(ByteReader&)) {
    // Everything is read into locals before the disciple is touched, so an exception in the middle
    // leaves the old values whole.
    const int headId = in.readShort();
    std::vector<ItemPtr> worn = readInventory(client, in);
    const Vitals vitals = readVitals(in, readNumber);
    const std::int64_t damage = readShortAmount(in);
    const std::string name = in.readUTF();
    const std::string levelText = in.readUTF();
    const std::int64_t power = readAmount(in);
    const std::int64_t potential = readAmount(in);
    const int status = in.readByte();
    const int stamina = in.readShort();
    const int staminaMax = in.readShort();
    const int crit = in.readByte();
    const int armor = in.readShort();
    // A slot takes at least 2 bytes, those of its id; a locked one also brings its text.
    std::vector<SkillPtr> skills =
        readList(in, in.readCount(), 2, [&](int) { return readSkillSlot(client, in); });

    // Comes before the numbers below, so that the server's values stand whatever putting on the
    // items changes.
    wearItems(disciple, headId, std::move(worn));
    disciple.hp = vitals.hp;
    disciple.hpMax = vitals.hpMax;
    disciple.mp = vitals.mp;
    disciple.mpMax = vitals.mpMax;
    disciple.damage = damage;
    disciple.name = name;
    disciple.levelTextFromServer = levelText;
    disciple.power = power;
    disciple.potential = potential;
    disciple.petStatus = status;
    disciple.stamina = stamina;
    disciple.staminaMax = staminaMax;
    disciple.critPercent = crit;
    disciple.armor = armor;
    disciple.petSkills = std::move(skills);
}

/// Only an answer that the player waits for opens the panel; others come when something changed.
void showDiscipleIfAsked(ClientInstance& client, WhichPet which) {
    std::optional<WhichPet>& requested = client.panel->petPanelRequested;
    // An empty optional differs from either value, so an update nobody asked for ends here, as
    // does a record of the other disciple.
    if (requested != which) return;
    // Cleared at once, so that the next update does not open the panel again.
    requested.reset();
    which == WhichPet::first ? client.panel->openPetPanel() : client.panel->openPet2Panel();
    client.panel->openSecondBag();
    client.panel->show();
}

void onDiscipleBaseStats(ClientInstance& client, ByteReader& in) {
    // Serves the first disciple only; no panel is opened.
    setBaseStats(*client.players->getSecondCharacter(), readBaseStats(in));
}

void onDiscipleInfo(ClientInstance& client, ByteReader& in) {
    const int news = in.readByte();
    // Other news leaves the flag as it was, instead of clearing it.
    if (news == DiscipleNews::none || news == DiscipleNews::present)
        client.players->getMyCharacter()->hasDisciple = news == DiscipleNews::present;
    if (news != DiscipleNews::record) return;
    readDisciple(client, in, *client.players->getSecondCharacter(), readAmount);
    showDiscipleIfAsked(client, WhichPet::first);
}

void onSecondDiscipleInfo(ClientInstance& client, ByteReader& in) {
    const int news = in.readByte();
    if (news == DiscipleNews::none || news == DiscipleNews::present)
        client.players->getMyCharacter()->hasSecondDisciple = news == DiscipleNews::present;
    if (news != DiscipleNews::record) return;
    Character& disciple = *client.players->getThirdCharacter();
    const BaseStats stats = readBaseStats(in);
    // These vitals use the shorter number format, unlike the 8 bytes of the first disciple; the
    // wrong reader would misplace everything after them.
    readDisciple(client, in, disciple, readShortAmount);
    // Held back until the record has been read too, so base stats and record change together.
    setBaseStats(disciple, stats);
    showDiscipleIfAsked(client, WhichPet::second);
}

constexpr MessageRow discipleTable[] = {
    {Cmd::discipleBaseStats, "DISCIPLE_BASE_STATS", onDiscipleBaseStats},
    {Cmd::discipleInfo, "DISCIPLE_INFO", onDiscipleInfo},
    {Cmd::secondDiscipleInfo, "SECOND_DISCIPLE_INFO", onSecondDiscipleInfo},
};

}  // namespace

const TopicRows discipleRows = discipleTable;
