/*
 * Loads the player's own character and keeps its skills up to date. A character message enters
 * through handleCharacterMessage, which reads a sub number and offers it to the sub table here and
 * to two others. The full load runs in two stages: readOwnCharacter parses the fields into an
 * OwnCharacterLoad, then onOwnCharacterLoad clears the former world and applies them. Skill
 * messages meet in addLearnedSkill and levelUpSkill, which have to keep the learned skills, the
 * hotkey skills and the selected skill in agreement.
 */
#include <algorithm>
#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "automation/automation_loop.h"
#include "base/among.h"
#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "base/require.h"
#include "gfx/stored_image_cache.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/handler_tools.h"
#include "messages/item_records.h"
#include "messages/message_topics.h"
#include "requests/awaited.h"
#include "requests/command_codes.h"
#include "screens/radar_screen.h"
#include "screens/world/world_screen.h"
#include "world/data/game_data.h"
#include "world/map/aircraft_animation.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"
#include "world/scene.h"
#include "world/skills/skill.h"
#include "world/skills/skill_registry.h"

namespace {

constexpr int skillIdBytes = 2;

// Holds the parsed message until it is applied, so the running world stays unchanged while these
// reads can still fail. The members have to stay in wire order, because designated initialisers
// must follow the order of declaration.
struct OwnCharacterLoad {
    int charId, masterHintStage, race, head;
    std::string name;
    int deathKind, pkType;
    std::int64_t power;
    int hpRegen, mpRegen, classId;
    std::vector<int> skillIds;
    std::int64_t gold;
    int bonusGems, gems;
    std::vector<ItemPtr> equipment, bag, box;
    std::vector<std::pair<int, int>> headAvatars;
    std::array<int, 3> noticeIcons;
    bool hasPeriodicEffect;
    int secondsSinceStart;
    bool hasDisciple;
};

std::vector<int> readSkillIds(ByteReader& in) {
    return readList(in, in.readCountOrNone(), skillIdBytes, [&](int) { return in.readShort(); });
}

std::pair<int, int> readHeadAvatar(ByteReader& in) {
    const int head = in.readShort();
    return {head, in.readShort()};
}

OwnCharacterLoad readOwnCharacter(ClientInstance& client, ByteReader& in) {
    constexpr int headAvatarBytes = 4;
    // A braced list is evaluated from left to right, so each read takes the next field of the
    // message. Moving one line would shift the fields after it.
    return {
        .charId = in.readInt(),
        .masterHintStage = in.readByte(),
        .race = readRace(in),
        .head = in.readShort(),
        .name = in.readUTF(),
        .deathKind = in.readByte(),
        .pkType = in.readByte(),
        .power = readAmount(in),
        .hpRegen = in.readShort(),
        .mpRegen = in.readShort(),
        .classId = in.readByte(),
        .skillIds = readSkillIds(in),
        .gold = readAmount(in),
        .bonusGems = in.readInt(),
        .gems = in.readInt(),
        .equipment = readInventory(client, in),
        .bag = readInventory(client, in),
        .box = readInventory(client, in),
        .headAvatars = readList(in, in.readShort(), headAvatarBytes, [&](int) { return readHeadAvatar(in); }),
        .noticeIcons = {in.readShort(), in.readShort(), in.readShort()},
        .hasPeriodicEffect = in.readByte() == 1,
        .secondsSinceStart = in.readInt(),
        .hasDisciple = in.readByte() == 1};
}

void forgetFormerWorld(ClientInstance& client) {
    client.radarScreen->entries.clear();
    client.radarScreen->filterActiveEntries();
    client.aircraft->aircraftList.clear();
    // Links are released while the characters are still in the list; after clear() this loop could
    // no longer reach them.
    for (const CharacterPtr& who : client.scene->characters) who->releaseLinks();
    client.scene->characters.clear();
    client.scene->mapItems.clear();
    client.players->playerEffects.clear();
}

void addLearnedSkill(ClientInstance& client, const SkillPtr& skill) {
    if (!skill || !skill->skillTemplate) return;
    const SkillTemplate& kind = *skill->skillTemplate;
    Character& player = *client.players->getMyCharacter();
    // With nothing selected, the first skill becomes the selected one, and a later skill of the
    // same template replaces it. An old selection thus gives way to the fresh object when the list
    // is learned anew.
    if (!player.selectedSkill || player.selectedSkill->skillTemplate == skill->skillTemplate)
        player.selectedSkill = skill;
    player.skills.push_back(skill);

    // A maxLevel of 0 counts as learned at any level, while a maxLevel of 7 needs level 1 or more.
    // Skills that fail this or have a kind outside 1 to 4 stay in skills but get no hotkey.
    const bool isUsableKind = kind.kind >= 1 && kind.kind <= 4;
    const bool isLearned = kind.maxLevel == 0 || (kind.maxLevel > 0 && skill->level >= 1);
    if (!isUsableKind || !isLearned) return;
    if (kind.templateId == player.selectedSkillId) client.players->selectSkill(kind.templateId);
    player.hotkeySkills.push_back(skill);
}

// Both lists are emptied first, as addLearnedSkill appends without looking for duplicates. Ids for
// which getSkill gives null are passed over there. Sorting waits until the end, when the list is
// whole.
void learnAnew(ClientInstance& client, const std::vector<int>& skillIds) {
    Character& player = *client.players->getMyCharacter();
    player.skills.clear();
    player.hotkeySkills.clear();
    for (const int id : skillIds) addLearnedSkill(client, client.skillRegistry->getSkill(id));
    client.world->sortSkillsById();
}

void setHeadAvatars(Players& shared, const std::vector<std::pair<int, int>>& pairs) {
    // The two lists are parallel: the avatar for a head sits at the same index, so they are
    // cleared and filled together.
    shared.avatarHeadIds.clear();
    shared.avatarIds.clear();
    for (const auto& [head, avatar] : pairs) {
        shared.avatarHeadIds.push_back(head);
        shared.avatarIds.push_back(avatar);
    }
}

/// Older servers leave the end out.
void readLooksAtEnd(Character& player, ByteReader& in) {
    // Two shorts and the byte between them, which is read past without use. Fewer bytes leave the
    // looks as they were, and one more byte may follow.
    constexpr int looksBytes = 5;
    if (in.available() < looksBytes) return;
    player.setAuraCards(in.readShort());
    in.readByte();
    player.hatId = in.readShort();
    if (in.available() > 0) player.hasSecondDisciple = in.readByte() == 1;
}

// Compares the template and not the level, so level 3 and level 4 of a skill count as the same. An
// empty slot never matches; the second skill must have a template, which levelUpSkill checks
// beforehand.
bool isSameSkill(const SkillPtr& one, const SkillPtr& other) {
    return one && one->skillTemplate && one->skillTemplate->templateId == other->skillTemplate->templateId;
}

void replaceFirst(std::span<SkillPtr> skills, const SkillPtr& newLevel) {
    const auto place =
        std::ranges::find_if(skills, [&](const SkillPtr& skill) { return isSameSkill(skill, newLevel); });
    if (place != skills.end()) *place = newLevel;
}

void levelUpSkill(ClientInstance& client, const SkillPtr& newLevel) {
    if (!newLevel || !newLevel->skillTemplate) return;
    Character& player = *client.players->getMyCharacter();
    // A skill object stands for one level and is held in several places. Each of them has to get
    // the new object, or that place would go on using the old level.
    replaceFirst(player.skills, newLevel);
    replaceFirst(player.hotkeySkills, newLevel);
    replaceFirst(client.world->skills.screenSkills, newLevel);
    replaceFirst(client.world->skills.keySkills, newLevel);
    for (SkillPtr* chosen : {&player.selectedSkill, &client.world->skills.lastChosenSkill})
        if (isSameSkill(*chosen, newLevel)) *chosen = newLevel;
    client.noticeMain->addChatHint(client.texts->text(textKey::youRaised) + newLevel->skillTemplate->name +
                                   client.texts->text(textKey::toLevel) + std::to_string(newLevel->level));
}

void loadSkillPictures(ClientInstance& client, const Skill& skill, int form) {
    constexpr int pictureCount = 20;
    // Template 5 with form 2 asks for Skills_5_2_0 up to Skills_5_2_19.
    const std::string name =
        "Skills_" + std::to_string(skill.skillTemplate->templateId) + "_" + std::to_string(form) + "_";
    for (int i = 0; i < pictureCount; ++i) client.storedImages->getStoredImage(name + std::to_string(i));
}

void handleCharacterMessage(ClientInstance& client, ByteReader& in) {
    client.guard("Loi tai Sub : ", [&] {
        const int sub = in.readByte();
        for (const auto rows : {ownCharacterSubRows, ownChangeSubRows, peopleSubRows})
            runRow(rows, sub, client, in);
    });
}

void onOwnCharacterLoad(ClientInstance& client, ByteReader& in) {
    OwnCharacterLoad load = readOwnCharacter(client, in);
    const auto skillTree = client.gameData->classTemplates.get(load.classId);
    // Checked before the world is touched: with an unknown class the former world and character
    // stay as they were.
    require(skillTree, "a player of an unknown class");

    client.automationLoop->onOwnCharacter(load.charId, load.name);
    forgetFormerWorld(client);
    client.world->refreshWaterImages();
    Character& player = *client.players->getMyCharacter();
    client.world->mapEntryPlayer = client.players->getMyCharacter();
    player.charId = load.charId;
    player.masterHintStage = load.masterHintStage;
    player.race = load.race;
    player.name = std::move(load.name);
    player.deathKind = load.deathKind;
    player.pkType = load.pkType;
    player.power = load.power;
    player.updateLevelFromPower();
    player.hpRegen = load.hpRegen;
    player.mpRegen = load.mpRegen;
    player.skillTree = skillTree;
    // The load carries no current hp or mp, so the bars take what the character already holds.
    client.players->bars.shownHp = player.hp;
    client.players->bars.shownMp = player.mp;
    // The registry is told its owner before learnAnew looks up skills in it.
    client.skillRegistry->belongTo(load.charId);
    learnAnew(client, load.skillIds);
    player.gold = load.gold;
    player.bonusGems = load.bonusGems;
    player.gems = load.gems;
    refreshMoneyTexts(player);
    wearItems(player, load.head, std::move(load.equipment));
    fillBag(client, std::move(load.bag));
    fillChest(client, std::move(load.box));
    player.status = CharStatus::Fall;
    setHeadAvatars(*client.players, load.headAvatars);
    client.noticeMain->initNoticeSlots();
    client.noticeMain->iconSlots[static_cast<std::size_t>(load.race)] = load.noticeIcons;
    player.periodicEffectFlag = load.hasPeriodicEffect;
    // Gives the local time at which the server's count began: with now at 100000 ms and 60 seconds
    // passed, that is 40000. The 64-bit factor is needed because a 32-bit product would overflow
    // after 2147483 seconds, about 25 days.
    client.players->serverTimeOffset = client.now() - std::int64_t{1000} * load.secondsSinceStart;
    player.hasDisciple = load.hasDisciple;
    client.awaited->echo.begin(player.race);
    readLooksAtEnd(player, in);
}

void onOwnClass(ClientInstance& client, ByteReader& in) {
    const auto skillTree = client.gameData->classTemplates.get(in.readByte());
    const std::int64_t potential = readAmount(in);
    require(skillTree, "an unknown class");
    Character& player = *client.players->getMyCharacter();
    player.skillTree = skillTree;
    player.potential = potential;
    // These skills belong to the former class. With selectedSkill empty, the first usable entry
    // that addLearnedSkill gets afterwards becomes the selected one.
    player.skills.clear();
    player.hotkeySkills.clear();
    player.selectedSkill = nullptr;
    player.selectedSkillId = 0;
}

void onSkillList(ClientInstance& client, ByteReader& in) {
    const std::vector<int> skillIds = readSkillIds(in);
    Character& player = *client.players->getMyCharacter();
    // A new skill list also refills hp and mp to their maxima. A character who is down is left
    // out, so that the list does not give health back to the dead.
    if (!player.isDown()) {
        player.takeToldHp(player.hpMax);
        player.mp = player.mpMax;
    }
    learnAnew(client, skillIds);
}

void onBoxSorted(ClientInstance& client, ByteReader&) {
    client.players->getMyCharacter()->sortBox();
}

void onSkillLearned(ClientInstance& client, ByteReader& in) {
    constexpr int firstSkills[] = {0, 14, 28};  // everyone begins with the one of the own class
    const int skillId = in.readShort();
    const SkillPtr skill = client.skillRegistry->getSkill(skillId);
    if (!skill) return;
    addLearnedSkill(client, skill);
    if (isAmong(firstSkills, skillId)) return;
    client.noticeMain->addChatHint(client.texts->text(textKey::learned) + skill->skillTemplate->name);
}

void onStoredSkillBar(ClientInstance& client, ByteReader& in) {
    const std::string key = in.readUTF();
    const Bytes templateIds = in.readBytes(in.readInt());
    if (key == "KSkill") client.world->loadKeySkills(templateIds);
    if (key == "OSkill") client.world->loadScreenSkills(templateIds);
    if (key == "CSkill") client.world->loadCurrentSkill(templateIds);
}

void updateLearnedSkill(ClientInstance& client, ByteReader& in) {
    constexpr int levelUp = -1, newMastery = 0, newForm = 1;
    client.logger->debugLog("ME UPDATE SKILL");
    const int skillId = in.readShort();
    // The kind is optional, and a message that ends after the id means a level up. For a level up
    // the id is looked up in the registry, which supplies the new skill object; the other two
    // kinds search for it among the skills already held and do nothing when it is not there.
    const int kind = in.available() > 0 ? in.readByte() : levelUp;
    if (kind == levelUp) return levelUpSkill(client, client.skillRegistry->getSkill(skillId));
    if (kind != newMastery && kind != newForm) return;

    const int value = kind == newMastery ? in.readShort() : in.readByte();
    const std::vector<SkillPtr>& skills = client.players->getMyCharacter()->skills;
    const auto skill = std::ranges::find(skills, skillId, [](const SkillPtr& one) { return one->skillId; });
    if (skill == skills.end()) return;
    if (kind == newMastery) (*skill)->mastery = value;
    if (kind == newForm) loadSkillPictures(client, **skill, value);
}

constexpr MessageRow ownCharacterSubTable[] = {
    {0, "OWN_CHARACTER_LOAD", onOwnCharacterLoad},
    {1, "OWN_CLASS", onOwnClass},
    {2, "SKILL_LIST", onSkillList},
    {19, "BOX_SORTED", onBoxSorted},
    {23, "SKILL_LEARNED", onSkillLearned},
    {61, "STORED_SKILL_BAR", onStoredSkillBar},
    {62, "SKILL_UPDATE", updateLearnedSkill},
};

constexpr MessageRow ownCharacterTable[] = {
    {Cmd::ownCharacter, "OWN_CHARACTER", handleCharacterMessage},
};

}  // namespace

const TopicRows ownCharacterRows = ownCharacterTable;
const TopicRows ownCharacterSubRows = ownCharacterSubTable;
