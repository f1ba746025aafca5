/*
 * Handles trading with another player and combining items at an NPC. Both messages begin with a
 * sub-command byte: onTrade looks it up in tradeMessages, while onCombine opens the panel, fills
 * its list or shows how the combination ended. The state is kept in the client's panels: the
 * offers in trade, the chosen items in combineList and the animation in combineEffect. Each
 * combine message ends with a place, which is read after its other fields.
 */
#include <algorithm>
#include <iterator>
#include <string>
#include <utility>
#include <vector>

#include "automation/auto_features.h"
#include "base/byte_reader.h"
#include "base/read_list.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"
#include "messages/item_records.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "screens/world/world_screen.h"
#include "ui/dialogs.h"
#include "ui/top_hint.h"
#include "world/data/item.h"
#include "world/people/character.h"
#include "world/people/npc_character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

/// How a combination ended: the sub-command decides the motion and which pictures come with it.
struct CombineEnd {
    int sub;
    CombineResult result;
    int effectKind;
    // Tells what to read as well: result has one short, inputAndResult two, the others none. With
    // ofTheItems the result icon is left alone; with none it is set to -1.
    enum class Pictures { ofTheItems, result, inputAndResult, none } pictures;
};

// Sub-commands 0 and 1 aren't here, as onCombine deals with them before it searches this table.
constexpr CombineEnd combineEnds[] = {
    {2, CombineResult::success, 0, CombineEnd::Pictures::ofTheItems},
    {3, CombineResult::failure, 0, CombineEnd::Pictures::ofTheItems},
    {4, CombineResult::success, 1, CombineEnd::Pictures::result},
    {5, CombineResult::success, 2, CombineEnd::Pictures::result},
    {6, CombineResult::success, 3, CombineEnd::Pictures::inputAndResult},
    {7, CombineResult::success, 4, CombineEnd::Pictures::result},
    {8, CombineResult::failure, 4, CombineEnd::Pictures::none},
};

/// Where a combination is done; each of its messages ends with it.
struct CombinePlace {
    int npcTemplateId = 0;
    int x = 0;
    int y = 0;
};

CombinePlace readCombinePlace(ByteReader& in) {
    CombinePlace place;
    place.npcTemplateId = in.readShort();
    place.x = in.readShort();
    place.y = in.readShort();
    return place;
}

// An NPC in the scene gives its present position; else the one from the message counts. Taking off
// the camera turns map into screen coordinates: x 500 with the camera at 420 gives 80.
void placeCombination(ClientInstance& client, const CombinePlace& place) {
    CombineEffect& effect = client.panel->combineEffect;
    const NpcPtr npc = client.scene->findNpcByTemplate(place.npcTemplateId);
    // If the NPC isn't found, the effect keeps the template id it had.
    if (npc) effect.npcTemplateId = place.npcTemplateId;
    effect.centreX = (npc ? npc->x : place.x) - client.scene->camera.x;
    effect.centreY = (npc ? npc->y : place.y) - client.scene->camera.y;
}

void openCombination(ClientInstance& client, ByteReader& in) {
    constexpr int listFont = 2, border = 8;
    const std::string listHint = in.readUTF();
    const std::string instruction = in.readUTF();
    // The whole message is read before the panel is touched, so a broken one doesn't open it.
    const CombinePlace place = readCombinePlace(in);
    GamePanel& panel = *client.panel;
    panel.openCombine();
    panel.combineListHint =
        client.fonts->font(listFont).splitToLines(listHint, client.display->panelWidth - border);
    panel.show();
    panel.setCombineInstruction(instruction);
    placeCombination(client, place);
}

// Replaces the combine list with the bag items the server names. The list follows the order of the
// message, and an index that is in no bag item is passed over.
void chooseForCombination(ClientInstance& client, ByteReader& in) {
    const std::vector<int> chosen = readList(in, in.readCount(), 1, [&](int) { return in.readPlace(); });
    const CombinePlace place = readCombinePlace(in);
    GamePanel& panel = *client.panel;
    panel.clearCombineList();
    for (const int index : chosen) {
        for (const ItemPtr& item : client.players->getMyCharacter()->bag) {
            // The bag has empty slots, and an item is found by its own index, not by its place in
            // the vector.
            if (!item || item->index != index) continue;
            item->highlighted = true;
            panel.combineList.push_back(item);
        }
    }
    // On another tab, or with the panel hidden, the list is changed but not laid out.
    if (panel.isShown && panel.tab == 0) panel.layoutCombine();
    placeCombination(client, place);
}

void endCombination(ClientInstance& client, ByteReader& in, const CombineEnd& end) {
    using Pictures = CombineEnd::Pictures;
    constexpr int noPicture = -1;
    // The order of the reads is fixed: input, result, then the place. For sub-command 6 that is
    // two shorts before the place, for 4 one, for 2 none.
    const int input = end.pictures == Pictures::inputAndResult ? in.readShort() : noPicture;
    const bool hasResult = end.pictures == Pictures::result || end.pictures == Pictures::inputAndResult;
    const int result = hasResult ? in.readShort() : noPicture;
    placeCombination(client, readCombinePlace(in));
    const AutoFeatures& features = *client.autoFeatures;
    // The next attempt follows at once: the animation would keep the player from stopping it.
    const bool isAutomatic = features.autoCrystallise && features.canCrystallise();
    // The message was read in full and the effect placed by now; what is skipped is the animation
    // with its state and icons.
    if (!client.panel->isShown || isAutomatic) return;
    CombineEffect& effect = client.panel->combineEffect;
    effect.state = end.result;
    client.panel->startCombineEffect(end.effectKind);
    // The icons are set after startCombineEffect, so those the server sent are the ones that
    // remain.
    if (end.pictures == Pictures::inputAndResult) effect.iconA = input;
    if (end.pictures != Pictures::ofTheItems) effect.resultIcon = result;
}

void onTradeInvite(ClientInstance& client, ByteReader& in) {
    client.world->showTradeQuestion(in.readInt());
}

void onTradeOpen(ClientInstance& client, ByteReader& in) {
    const int partnerId = in.readInt();
    const CharacterPtr partner = client.scene->findCharById(partnerId);
    // A partner who isn't in the scene can't be traded with: no panel opens and no information is
    // requested.
    if (!partner) return;
    client.dialogs->forgetQuestionOf(partner);  // both have asked
    client.panel->openTrade(partner);
    client.panel->show();
    client.requests->requestPlayerInfo(partnerId);
}

void onTradeItemWithdrawn(ClientInstance& client, ByteReader& in) {
    std::vector<ItemPtr>& offer = client.panel->trade.tradeOffer;
    // The place is read once, when the lambda is made. A read inside its body would take a new
    // byte for each item compared.
    const auto withdrawn = std::ranges::find_if(
        offer, [place = in.readPlace()](const ItemPtr& item) { return item && item->index == place; });
    if (withdrawn == offer.end()) return;
    offer.erase(withdrawn);
    constexpr int ownOfferTab = 1;
    // The list is laid out again only while the tab of the player's own offer is in view; the
    // offer itself has changed in any case.
    if (client.panel->tab == ownOfferTab) client.panel->layoutTradeList(OfferSide::own);
}

void onTradePartnerOffer(ClientInstance& client, ByteReader& in) {
    constexpr int leastItemBytes = 7;
    constexpr int partnersTab = 2;
    const int money = in.readInt();
    std::vector<ItemPtr> items =
        readList(in, in.readCount(), leastItemBytes, [&](int) { return readTradeItem(client, in); });
    // readTradeItem may give null. Such entries are removed after the list is read, so that their
    // bytes are still consumed.
    std::erase(items, nullptr);

    GamePanel& panel = *client.panel;
    // The partner's offer belongs to the second panel if there is one, else to the main panel.
    GamePanel& shownIn = client.panel2 ? *client.panel2 : panel;
    panel.trade.tradePartnerLocked = shownIn.trade.tradePartnerLocked = true;
    // Clear first, then fill: without a second panel both names mean the same object, and the
    // reverse order would wipe the new offer.
    panel.trade.tradePartnerOffer.clear();
    shownIn.trade.tradePartnerOffer = std::move(items);
    shownIn.trade.tradePartnerMoney = money;
    if (client.panel2 || panel.tab == partnersTab) shownIn.layoutTradeList(OfferSide::partner);
}

void onTradeEnd(ClientInstance& client, ByteReader&) {
    // The hint goes even if no trade panel is open; the panel goes back only when it is shown and
    // of the trade kind.
    client.topHint->clearTopHint();
    GamePanel& panel = *client.panel;
    if (!panel.isShown || panel.kind != PanelKind::trade) return;
    panel.showGuard = 0;  // that is for taps
    panel.back();
}

constexpr MessageRow tradeMessages[] = {
    {0, "TRADE_INVITE", onTradeInvite},
    {1, "TRADE_OPEN", onTradeOpen},
    {2, "TRADE_ITEM_WITHDRAWN", onTradeItemWithdrawn},
    {6, "TRADE_PARTNER_OFFER", onTradePartnerOffer},
    {7, "TRADE_END", onTradeEnd},
};

void onTrade(ClientInstance& client, ByteReader& in) {
    runRow(tradeMessages, in.readByte(), client, in);
}

void onCombine(ClientInstance& client, ByteReader& in) {
    constexpr int open = 0, choose = 1;
    const int sub = in.readByte();
    if (sub == open) return openCombination(client, in);
    if (sub == choose) return chooseForCombination(client, in);
    const auto end = std::ranges::find(combineEnds, sub, &CombineEnd::sub);
    if (end != std::end(combineEnds)) return endCombination(client, in, *end);
    // A sub-command that isn't in the table still moves the effect to the place in the message.
    placeCombination(client, readCombinePlace(in));
}

constexpr MessageRow tradeAndCombineTable[] = {
    {Cmd::trade, "TRADE", onTrade},
    {Cmd::combine, "COMBINE", onCombine},
};

}  // namespace

const TopicRows tradeAndCombineRows = tradeAndCombineTable;
