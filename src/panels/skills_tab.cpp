/*
 * Lays out and paints the skills tab and reacts to the row the player selects. Rows 0 to 4 are
 * stats raised with potential, row 5 is the intrinsic and later rows are entries of the skill
 * tree, so layout, painting and selection must agree on this numbering. potentialCosts supplies
 * the prices for the row texts, dialogs, menu and popup. Selecting a stat compares those prices
 * with the player's potential and leads to a refusal, a question or a menu, while selecting a
 * skill opens a menu and an info popup. The commands built here carry a row, level or template on
 * to later handling.
 */
#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "base/mod_texts.h"
#include "base/text_util.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_font.h"
#include "gfx/hud_images.h"
#include "gfx/small_image_source.h"
#include "gfx/text_keys.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "panels/list_rows.h"
#include "panels/panel_actions.h"
#include "panels/panel_shared.h"
#include "requests/request_sender.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/mod_actions.h"
#include "ui/world_actions.h"
#include "world/data/potential_costs.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/skills/skill.h"

namespace {

constexpr int intrinsicRow = 5;
// Has to stay one past intrinsicRow, because rows below that one are treated as stats and rows
// above it as skills. Subtracting it gives the index in the tree: row 6 is entry 0, row 8 is entry
// 2.
constexpr int firstSkillRow = 6;
constexpr int skillTextX = 35;

// The values are row numbers and also indexes into potentialStats, and the first four index
// gainTexts in showPotentialInfo. Raise commands carry them too, so reordering them means
// reordering both tables.
enum PotentialRow { hpRow, kiRow, damageRow, armourRow, criticalRow };

/// How a stat is shown and asked about.
struct PotentialStat {
    int icon;
    int name;
    int question;        ///< end of "do you want to raise it?"
    const char* suffix;  ///< of its base value
};
// Indexed directly by PotentialRow with no bounds check, so the order must match the enum and only
// rows below intrinsicRow may be looked up.
constexpr PotentialStat potentialStats[] = {
    {567, textKey::hp, textKey::askHp, ""},
    {569, textKey::ki, textKey::askKi, ""},
    {568, textKey::damage, textKey::askDamage, ""},
    {721, textKey::armour, textKey::askArmour, ""},
    {719, textKey::critical, textKey::askCritical, "%"},
};

/// A stat of a character, and what raising it costs.
struct PotentialCosts {
    std::int64_t base = 0;
    // What one step adds, as told to the player; showRaiseMenu multiplies it by 10 or 100 for the
    // longer raises.
    int gain = 0;
    std::int64_t once = 0;  ///< what one step costs
    // Total for ten steps in a row, including the rise in price from step to step. Zero for
    // critical chance, which is offered one step at a time.
    std::int64_t tenTimes = 0;
    std::int64_t hundredTimes = 0;
};

// Prices a stat from its present base value. The totals for 10 and 100 steps are closed sums of a
// price that climbs with each step, which is where the added constants come from: 0+1+...+9 is 45
// and 0+1+...+99 is 4950. Rows without a case of their own fall through to critical chance.
PotentialCosts potentialCosts(const Character& player, int row) {
    constexpr int otherGain = 1;  // of armour and critical chance
    const auto grown = [](std::int64_t base, int gain) {
        const std::int64_t cost = base + 1000;
        // The extras are 45 and 4950 times 20, the sums for a stat that grows by 20 a step. With a
        // base of 2000 one step costs 3000, ten cost 30,900 and a hundred cost 399,000.
        return PotentialCosts{base, gain, cost, 10 * cost + 900, 100 * cost + 99000};
    };
    switch (row) {
        case hpRow: return grown(player.baseHp, player.hpPerPoint);
        case kiRow: return grown(player.baseMp, player.mpPerPoint);
        case damageRow: {
            // Held in 64 bits before multiplying, since the hundredfold totals can outgrow an int.
            // The price climbs by one factor a step: base 100 and factor 100 give 10,000 for one
            // step and (1000 + 45) * 100 = 104,500 for ten.
            const std::int64_t base = player.baseDamage, factor = player.damageCostFactor;
            return {base, player.damagePerPoint, base * factor, (10 * base + 45) * factor,
                    (100 * base + 4950) * factor};
        }
        case armourRow: {
            // Each further step costs 100,000 more. Base 10 gives 1,500,000 for one step,
            // 19,500,000 for ten and 645,000,000 for a hundred.
            const std::int64_t base = player.baseArmor, cost = (base + 5) * 100'000;
            return {base, otherGain, cost, 1'000'000 * base + 9'500'000, 10'000'000 * base + 545'000'000};
        }
        default: {
            const int last = static_cast<int>(critCostTable.size()) - 1;
            // Critical chance has a price table instead of a formula. Clamping the index makes
            // values past the end reuse the last price and negative ones the first.
            const std::int64_t cost =
                critCostTable[static_cast<std::size_t>(std::clamp(player.baseCrit, 0, last))];
            // The zeros mean "not offered", not "free", so selectPotential must single out this
            // row before it compares tenTimes with what the player owns.
            return {player.baseCrit, otherGain, cost, 0, 0};
        }
    }
}

// Dereferences the result of getMyCharacter without a check, so the tab may only be laid out,
// painted or used while the player's character exists.
const Character& skillsPlayer(const GamePanel& panel) {
    return *panel.client.players->getMyCharacter();
}

// Null for a character without a skill tree; callers test the result before using it.
std::shared_ptr<SkillTemplate> skillOfRow(const GamePanel& panel, int row) {
    const Character& player = skillsPlayer(panel);
    return player.skillTree ? entryAt(player.skillTree->skillTemplates, row - firstSkillRow) : nullptr;
}

bool isAtTop(const SkillTemplate& skillTemplate, const Skill& skill) {
    return skill.level == skillTemplate.maxLevel;
}

// Painting

void paintSkillTexts(const GamePanel& panel, DrawSurface& g, const ListRow& row, const LineText& first,
                     const std::string& second, const std::string& level = "") {
    const int left = row.x + skillTextX, right = row.right() - 5;
    paintLine(panel, g, left, right, row.y + 3, first, {16, level});
    panel.client.fonts->drawLineWithin(g, {12, second}, left, row.y + 15, alignLeft, right - left);
}

void paintSkillPicture(const GamePanel& panel, DrawSurface& g, const ListRow& row, int imageId) {
    panel.client.smallImages->drawSmallImage(g, imageId, row.x + 4, row.y + 4, 0, DrawAnchors::TOP_LEFT);
}

// Shows the price of a single step only; the prices of longer raises appear in the menu. Critical
// chance uses the short number form, the other stats the long one.
void paintPotentialRow(const GamePanel& panel, DrawSurface& g, const ListRow& row) {
    const TextTable& texts = *panel.client.texts;
    const PotentialStat& stat = potentialStats[row.index];
    const PotentialCosts costs = potentialCosts(skillsPlayer(panel), row.index);
    const std::string cost = row.index == criticalRow ? panel.client.texts->formatShortNumber(costs.once)
                                                      : formatThousandsLong(costs.once);
    paintSkillPicture(panel, g, row, stat.icon);
    paintSkillTexts(panel, g, row,
                    {2, texts.text(stat.name) + " " + texts.text(textKey::base) + ": " +
                            formatThousandsLong(costs.base) + stat.suffix},
                    cost + " " + texts.text(textKey::potential) + ": " + texts.text(textKey::raises) + " " +
                        std::to_string(costs.gain));
}

void paintIntrinsicRow(const GamePanel& panel, DrawSurface& g, const ListRow& row) {
    const PanelShared& shared = *panel.client.panelShared;
    // Until there is an intrinsic text the row keeps just its background and slot picture, without
    // an icon.
    if (shared.intrinsicText.empty()) return;
    paintSkillPicture(panel, g, row, shared.intrinsicIcon);
    paintTwoLines(panel, g, {12, shared.intrinsicText}, row.x + skillTextX, row.y + 3,
                  row.width - skillTextX - 3);
}

// Completes the second line of a special skill. nextLevelText has already written the mastery
// caption there, so this measures the same caption in the same font to find where the bar begins.
// Changing the caption or font in one place would make bar and text overlap or drift apart.
void paintMastery(const GamePanel& panel, DrawSurface& g, const ListRow& row, const Skill& skill) {
    constexpr int barWidth = 50, fullMastery = 1000;
    const GameFont& font = panel.client.fonts->font(12);
    const std::string caption = panel.client.texts->text(textKey::mastery) + ": ";
    font.drawString(g, "(" + skill.percentText() + ")", row.right() - 5, row.y + 15, alignRight);
    const int x = row.x + skillTextX + font.measureWidth(caption);
    // Clamped first so that the bar can't leave its frame, and multiplied before dividing because
    // the integer division would otherwise give 0 for anything below full. A mastery of 500 fills
    // 500 * 50 / 1000 = 25 pixels.
    const int filled = std::clamp(skill.mastery, 0, fullMastery) * barWidth / fullMastery;
    fillCell(g, x, row.y + 19, barWidth, 5, 0x6D646E);
    fillCell(g, x, row.y + 19, filled, 5, 0xB6FD36);
}

// Picks the second line of a learned skill. The order matters: the top level is tested first, so a
// finished special skill shows that text and not a mastery caption without its bar.
std::string nextLevelText(const GamePanel& panel, const SkillTemplate& skillTemplate, const Skill& skill) {
    const TextTable& texts = *panel.client.texts;
    if (isAtTop(skillTemplate, skill)) return texts.text(textKey::topLevel);
    if (skillTemplate.isSpecial()) return texts.text(textKey::mastery) + ": ";
    // Levels are stored from index 0, so the present level number is also the index of the next
    // one: at level 3, skillAt(3) is level 4.
    const SkillPtr next = skillTemplate.skillAt(skill.level);
    if (!next) return "";
    return texts.text(textKey::level) + " " + std::to_string(skill.level + 1) + " " +
           texts.text(textKey::needs) + " " + panel.client.texts->formatShortNumber(next->potentialCost) +
           " " + texts.text(textKey::potential);
}

// Second line of a skill the player doesn't have yet: the potential its first level needs and whom
// to learn it from. Templates 24 to 26 name the ultimate master. Without a first level the line
// stays empty.
std::string learnText(const GamePanel& panel, const SkillTemplate& skillTemplate) {
    const TextTable& texts = *panel.client.texts;
    const SkillPtr first = skillTemplate.skillAt(0);
    if (!first) return "";
    const bool isUltimate = skillTemplate.templateId >= 24 && skillTemplate.templateId <= 26;
    return texts.text(textKey::enough) + " " + panel.client.texts->formatShortNumber(first->potentialCost) +
           " " + texts.text(isUltimate ? textKey::learnFromUltimateMaster : textKey::learnFromMaster);
}

void paintSkillRow(const GamePanel& panel, DrawSurface& g, const ListRow& row,
                   const SkillTemplate& skillTemplate) {
    paintSkillPicture(panel, g, row, skillTemplate.iconId);
    const SkillPtr skill = skillsPlayer(panel).findOwnSkill(skillTemplate.templateId);
    if (!skill) {
        paintSkillTexts(panel, g, row, {7, skillTemplate.name}, learnText(panel, skillTemplate));
        return;
    }
    paintSkillTexts(panel, g, row, {2, skillTemplate.name}, nextLevelText(panel, skillTemplate, *skill),
                    panel.client.texts->text(textKey::level) + ": " + std::to_string(skill->level));
    // Drawn after the texts because it adds to their second line. The condition mirrors
    // nextLevelText, which writes the mastery caption in just this case.
    if (skillTemplate.isSpecial() && !isAtTop(skillTemplate, *skill)) paintMastery(panel, g, row, *skill);
}

// Selecting

std::string tooLittleText(const GamePanel& panel, const std::string& owned, const std::string& needed) {
    const TextTable& texts = *panel.client.texts;
    return texts.text(textKey::youOnlyHave) + owned + texts.text(textKey::trainToHave) + needed;
}

// Tells the player how much potential is owned and how much one step needs. The branches differ in
// number format, and hp alone goes through showWaitDialog.
void refuseRaise(const GamePanel& panel, int row, const PotentialCosts& costs) {
    const TextTable& texts = *panel.client.texts;
    const std::int64_t owned = skillsPlayer(panel).potential;
    if (row == armourRow)
        panel.client.dialogs->showOkDialog(
            tooLittleText(panel, formatThousandsLong(owned), formatThousandsLong(costs.once)));
    else if (row == criticalRow)
        panel.client.dialogs->showOkDialog(
            tooLittleText(panel, texts.formatShortNumber(owned), texts.formatShortNumber(costs.once)));
    else if (row == hpRow)
        panel.client.dialogs->showWaitDialog(
            tooLittleText(panel, std::to_string(owned), std::to_string(costs.once)));
    else
        panel.client.dialogs->showOkDialog(
            tooLittleText(panel, std::to_string(owned), std::to_string(costs.once)));
}

// Asks before a single step. The command carries the row but not the price, so the amount in the
// question is there for the player to read.
void askToRaise(GamePanel& panel, int row, const PotentialCosts& costs) {
    const TextTable& texts = *panel.client.texts;
    const std::string cost =
        row == criticalRow ? panel.client.texts->formatMoneyShort(costs.once) : std::to_string(costs.once);
    panel.client.dialogs->showTwoCommandDialog(
        texts.text(textKey::askToUse) + cost + texts.text(textKey::toRaise) + std::to_string(costs.gain) +
            texts.text(potentialStats[row].question),
        panel.makeCommand(texts.text(textKey::raise), panelAction::raiseOnce, row),
        panel.makeCommand(texts.text(textKey::cancel), panelAction::closeDialogToo));
}

// Builds the menu caption, whose line breaks differ by stat. Hp and ki put the name right after
// the amount, damage puts it on a line of its own, and armour has a space between them and no
// minus before the price.
std::string raiseCaption(const GamePanel& panel, int row, int gain, std::int64_t cost) {
    const TextTable& texts = *panel.client.texts;
    const std::string amount = std::to_string(gain), name = texts.text(potentialStats[row].name);
    const std::string price = panel.client.texts->formatShortNumber(cost);
    const std::string start = texts.text(textKey::raise) + "\n" + amount;
    if (row == armourRow) return start + " " + name + "\n" + price;
    return start + (row == damageRow ? "\n" : "") + name + "\n-" + price;
}

// Offers one and ten steps, a hundred under the condition below, and a raise to a level the player
// names. selectPotential keeps critical chance away from here, as its longer raises have no price.
void showRaiseMenu(GamePanel& panel, int row, const PotentialCosts& costs) {
    ClientInstance& client = panel.client;
    const std::int64_t owned = skillsPlayer(panel).potential;
    const auto raise = [&](int steps, std::int64_t cost, panelAction::Id action) {
        return panel.makeCommand(raiseCaption(panel, row, costs.gain * steps, cost), action, row);
    };
    std::vector<CommandPtr> commands = {raise(1, costs.once, panelAction::raiseOnce),
                                        raise(10, costs.tenTimes, panelAction::raiseTenTimes)};
    // Armour lists the hundredfold raise whatever the player owns; the other stats list it only
    // when it can be paid for.
    if (row == armourRow || owned >= costs.hundredTimes)
        commands.push_back(raise(100, costs.hundredTimes, panelAction::raiseHundredTimes));
    // Row and target joined by a dash, so damage gives "2-" followed by the number of
    // potentialOf::self.
    const std::string ownStat = std::to_string(row) + "-" + std::to_string(potentialOf::self);
    commands.push_back(std::make_shared<Command>(client, client.app.modTexts->raiseToLevel,
                                                 modAction::askStatTarget, ownStat));
    panel.showRowMenu(commands, row);
    panel.showPotentialInfo(row, false);
}

// Three outcomes by what the player owns. With an hp base of 2000 the prices are 3000 and 30,900:
// 2999 is refused, 3000 to 30,899 leads to the question, and 30,900 or more opens the menu. Armour
// skips the question and opens the menu as soon as one step is affordable.
void selectPotential(GamePanel& panel, int row) {
    const PotentialCosts costs = potentialCosts(skillsPlayer(panel), row);
    const std::int64_t owned = skillsPlayer(panel).potential;
    if (owned < costs.once)
        refuseRaise(panel, row, costs);
    else if (row == criticalRow || (row != armourRow && owned < costs.tenTimes))
        askToRaise(panel, row, costs);
    else
        showRaiseMenu(panel, row, costs);
}

// Builds the menu from what the player has: learn or upgrade when there is a next level, a slot
// command for a learned skill, and close for one at its top level.
void selectSkill(GamePanel& panel, const std::shared_ptr<SkillTemplate>& skillTemplate) {
    const TextTable& texts = *panel.client.texts;
    const SkillPtr skill = skillsPlayer(panel).findOwnSkill(skillTemplate->templateId);
    const bool hasTopLevel = skill && isAtTop(*skillTemplate, *skill);
    // Index 0 is the first level, for a skill not yet learned; otherwise the present level indexes
    // the next one. Null at the top, which drops the upgrade command and the price in the popup.
    const SkillPtr next = hasTopLevel ? nullptr : skillTemplate->skillAt(skill ? skill->level : 0);

    std::vector<CommandPtr> commands;
    if (next)
        commands.push_back(panel.makeCommand(texts.text(skill ? textKey::upgrade : textKey::learn),
                                             skill ? panelAction::upgradeSkill : panelAction::learnSkill,
                                             next));
    if (skill)
        commands.push_back(
            panel.makeCommand(texts.text(textKey::putIntoSlot), panelAction::putIntoSlot, skillTemplate));
    if (hasTopLevel)
        commands.push_back(
            std::make_shared<Command>(panel.client, texts.text(textKey::close), worldAction::closeMenu));
    panel.showRowMenu(commands, panel.selectedRow);
    panel.showSkillInfo(*skillTemplate, skill, next);
}

// Popup

std::string effectLine(const char* colour, const SkillTemplate& skillTemplate, const Skill& skill) {
    return colour +
           TextTable::replacePlaceholder(skillTemplate.effectText, std::to_string(skill.effectValue));
}

// Two lines, ki cost and cooldown. The colour text passed in begins with a line break, so putting
// it before each part is what separates them.
std::string useLines(const TextTable& texts, const char* colour, const SkillTemplate& skillTemplate,
                     const Skill& skill) {
    return colour + texts.text(textKey::kiCost) + std::to_string(skill.kiCost) +
           (skillTemplate.kiCostType == KiCostType::percent ? "%" : "") + colour +
           texts.text(textKey::cooldown) + ": " + skill.cooldownSecondsText() + "s";
}

}  // namespace

// The six fixed rows are there even without a skill tree; a tree of 9 skills makes 15 rows.
void GamePanel::layoutSkills() {
    const Character& player = skillsPlayer(*this);
    const std::size_t skills = player.skillTree ? player.skillTree->skillTemplates.size() : 0;
    layoutRows(*this, firstSkillRow + skills, Selection::reset, 30);
}

// Paints each row in layers: background, slot picture, then contents. The background starts 30
// pixels in, leaving the left edge to the slot picture, and has to come first so that it doesn't
// cover icon or text.
void GamePanel::paintSkillsTab(DrawSurface& g) {
    paintRows(*this, g, [&](const ListRow& row) {
        const bool isIntrinsic = row.index == intrinsicRow;
        if (isIntrinsic)
            fillCell(g, row.x + 30, row.y, row.width - 30, row.height, row.selected ? 0xFFFB84 : 0xFFD084);
        else
            fillRow(g, row, 30);
        g.drawImage(client.hudImages->imgSkillSlot, row.x, row.y, DrawAnchors::TOP_LEFT);
        if (isIntrinsic)
            paintIntrinsicRow(*this, g, row);
        else if (row.index < intrinsicRow)
            paintPotentialRow(*this, g, row);
        else if (const auto skillTemplate = skillOfRow(*this, row.index))
            paintSkillRow(*this, g, row, *skillTemplate);
    });
}

void GamePanel::selectSkillsRow() {
    // A negative row means that nothing is selected. This must come before the comparisons below,
    // which would take it for a stat.
    if (selectedRow < 0) return;
    // Tested ahead of the row kinds, so a dead player gets this message on any selected row and
    // can't raise, learn or open the intrinsic menu.
    if (skillsPlayer(*this).status == CharStatus::DeadLying) {
        client.dialogs->showOkDialog(client.texts->text(textKey::exhausted));
    } else if (selectedRow < intrinsicRow) {
        selectPotential(*this, selectedRow);
    } else if (selectedRow == intrinsicRow) {
        constexpr int showIntrinsic = 0;
        client.requests->requestIntrinsicMenu(showIntrinsic);
    } else if (const auto skillTemplate = skillOfRow(*this, selectedRow)) {
        selectSkill(*this, skillTemplate);
    }
}

// ownSkill is null for a skill not learned, shownLevel is the level to be gained next and null
// when there is none. Both may be missing, which leaves the description and the "not learned"
// line.
void GamePanel::showSkillInfo(const SkillTemplate& skillTemplate, const SkillPtr& ownSkill,
                              const SkillPtr& shownLevel) {
    const TextTable& texts = *client.texts;
    std::string text = "|0|" + skillTemplate.name;
    for (const std::string& line : skillTemplate.descriptionLines) text += "\n|4|" + line;
    text += "\n--";
    // Dereferences shownLevel, so it may only be called after a null check, as both uses below do.
    const auto price = [&](int caption) {
        return "\n|1|" + texts.text(caption) + client.texts->formatMoneyShort(shownLevel->potentialCost) +
               " " + texts.text(textKey::potential);
    };
    if (ownSkill) {
        text += "\n|2|" + texts.text(textKey::skillLevel) + ": " + std::to_string(ownSkill->level) +
                effectLine("\n|5|", skillTemplate, *ownSkill) +
                useLines(texts, "\n|5|", skillTemplate, *ownSkill) + "\n--";
        if (isAtTop(skillTemplate, *ownSkill)) text += "\n|0|" + texts.text(textKey::topLevel);
        // Special skills get no price here, in line with their row, which shows mastery instead of
        // potential. The effect of the next level is still listed.
        if (shownLevel && !skillTemplate.isSpecial()) text += price(textKey::nextLevelNeeds);
        if (shownLevel) text += effectLine("\n|4|", skillTemplate, *shownLevel);
    } else {
        text += "\n|2|" + texts.text(textKey::notLearned);
        if (shownLevel)
            text += price(textKey::learningNeeds) + effectLine("\n|4|", skillTemplate, *shownLevel) +
                    useLines(texts, "\n|4|", skillTemplate, *shownLevel);
    }
    showTextPopup(*this, text);
    popupPicture.popupIconId = 0;
}

// Popup with the price of one step, for the player or, with secondCharacter, for the second
// character, whose own base values then set the price.
void GamePanel::showPotentialInfo(int row, bool secondCharacter) {
    constexpr int gainTexts[] = {textKey::gainsHp, textKey::gainsKi, textKey::gainsDamage,
                                 textKey::gainsDamage};
    const TextTable& texts = *client.texts;
    const Character& character =
        secondCharacter ? *client.players->getSecondCharacter() : *client.players->getMyCharacter();
    // Guards the lookup in gainTexts, which is shorter than the list of stats. A row outside it
    // shows a cost of 0 and no gain line.
    const bool isKnown = row >= 0 && row < std::ssize(gainTexts);
    const std::int64_t cost = isKnown ? potentialCosts(character, row).once : 0;
    std::string text = "|5|2|" + texts.text(textKey::use) + " " + std::to_string(cost) + " " +
                       texts.text(textKey::potential);
    if (isKnown) text += "\n|5|2|" + texts.text(gainTexts[row]);
    showTextPopup(*this, text);
}
