/*
 * Turns server messages about items, radar cards, consigned goods, the lucky wheel and flag
 * choices into client state, then refreshes the screen or panel that shows it. Handlers take the
 * fields in the order sent and hold them in locals; a target that cannot be found or indexed is
 * then left alone. The radar handlers share radarScreen->entries: the list message hands the cards
 * to the screen, and the later ones find a card by id and change it in place.
 */
#include <algorithm>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/logger.h"
#include "base/read_list.h"
#include "gfx/text_table.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/item_records.h"
#include "messages/message_controller2.h"
#include "panels/game_panel.h"
#include "panels/panel_shared.h"
#include "screens/lucky_wheel_screen.h"
#include "screens/radar_card.h"
#include "screens/radar_screen.h"
#include "ui/top_hint.h"
#include "world/data/item.h"
#include "world/data/item_templates.h"
#include "world/people/character.h"
#include "world/people/players.h"

namespace {

// A flag choice may be nothing but its two-byte id of -1, so this is the least size named to
// readList.
constexpr int emptyRecordBytes = 2;

/// A choice of the flag list; its place there is the flag's number, so that an unknown item keeps it.
ItemPtr readFlagChoice(ClientInstance& client, ByteReader& in) {
    constexpr int noItem = -1;
    const auto choice = std::make_shared<Item>();
    const int templateId = in.readShort();
    // An empty choice ends after its id. It still comes back as an Item, not null, so later ones
    // keep their numbers: ids 7, -1, 9 stand at places 0, 1, 2.
    if (templateId == noItem) return choice;
    choice->itemTemplate = client.itemTemplates->get(templateId);
    // Read even when the template is unknown, because the next record begins right behind these
    // options.
    choice->options = readItemOptions(client, in, in.readByte());
    return choice;
}

/// A card shows a character's look or a monster.
RadarCardPtr readRadarCard(ClientInstance& client, ByteReader& in, int number) {
    // An option takes 4 bytes: one for the id, two for the unsigned short, one for the level.
    constexpr int noMonster = -1, optionBytes = 4;
    const int id = in.readShort();
    const int icon = in.readShort();
    const int frame = in.readByte();
    const int progress = in.readByte();
    const int maxProgress = in.readByte();
    const bool isLook = in.readByte() != 0;
    CharacterPtr look;
    int monsterTemplateId = noMonster;
    if (isLook) {
        const int head = in.readShort();
        const int body = in.readShort();
        const int leg = in.readShort();
        // The first three parts are read beforehand because C++ does not fix the order in which
        // arguments are evaluated; only one read may stand in the call.
        look = RadarCard::newLookCharacter(client, head, body, leg, in.readShort());
    } else {
        monsterTemplateId = in.readShort();
    }
    const std::string name = in.readUTF();
    const std::string description = in.readUTF();
    const int level = in.readByte();
    const bool isInUse = in.readByte() != 0;
    std::vector<ItemOption> options = readList(in, in.readByte(), optionBytes, [&](int) {
        const int optionId = in.readUnsignedByte();
        ItemOption option(client, optionId, in.readUnsignedShort());
        option.optionLevel = in.readByte();
        return option;
    });

    const auto card = std::make_shared<RadarCard>(client);
    card->setCard(id, number, icon, frame, isLook, monsterTemplateId, name, description, look,
                  std::move(options));
    card->setLevel(level);
    card->setInUse(isInUse);
    card->setProgress(progress, maxProgress);
    return card;
}

// A card counts once its level is above 0: levels 0, 2, 1 give 2. The pointers must not be null.
int countCollected(const std::vector<RadarCardPtr>& cards) {
    return static_cast<int>(
        std::ranges::count_if(cards, [](const RadarCardPtr& card) { return card->level > 0; }));
}

}  // namespace

void onItemUpdate(ClientInstance& client, ByteReader& in) {
    constexpr int worn = 0, inBag = 1, unchanged = -1;
    const int place = in.readByte();
    const int index = in.readByte();
    const int templateId = in.readShort();
    // With -1 the slot stays as it is, and nothing behind the id is read.
    if (templateId == unchanged) return;
    const int quantity = in.readInt();
    const std::string info = in.readUTF();
    const std::string content = in.readUTF();
    std::vector<ItemOption> options = readItemOptions(client, in, in.readByte());

    Character& player = *client.players->getMyCharacter();
    const ItemTemplatePtr itemTemplate = client.itemTemplates->get(templateId);
    // Places other than 1 choose the equipment for the moment; the next line turns away what is
    // neither 0 nor 1 before a slot is touched.
    std::vector<ItemPtr>& slots = place == inBag ? player.bag : player.equipment;
    if ((place != worn && place != inBag) || index < 0 || index >= std::ssize(slots) || !itemTemplate) return;
    ItemPtr& item = slots[static_cast<std::size_t>(index)];
    // With the same template the Item object stays, so whoever shares its pointer sees the new
    // values. Another template gets a fresh object, and the old one is not altered.
    if (!item || item->itemTemplate != itemTemplate) {
        item = std::make_shared<Item>();
        item->index = index;
        item->itemTemplate = itemTemplate;
    }
    item->quantity = quantity;
    item->infoText = info;
    item->contentText = content;
    // An empty list keeps the options the item already has.
    if (!options.empty()) item->options = std::move(options);
    // The bag count and the comparison with worn items are refreshed for bag slots only.
    if (place != inBag) return;
    countBag(client);
    compareWithWorn(client, {item});
}

void onRadar(ClientInstance& client, ByteReader& in) {
    // The byte picks the row in radarRows: 3 leads to onRadarCardProgress, whose reader then
    // stands at the card's id.
    runRow(radarMessages, in.readByte(), client, in);
}

void onRadarCards(ClientInstance& client, ByteReader& in) {
    // The shortest card: 8 bytes up to the look flag, 2 for the monster, 2 for each of two empty
    // texts, then level, use and option count: 8 + 2 + 4 + 3 = 17.
    constexpr int leastCardBytes = 17;
    // Places count from 0 and card numbers from 1, so the first card gets number 1.
    const std::vector<RadarCardPtr> cards = readList(
        in, in.readShort(), leastCardBytes, [&](int place) { return readRadarCard(client, in, place + 1); });
    client.radarScreen->openRadar(cards, countCollected(cards), static_cast<int>(cards.size()));
    client.radarScreen->switchToMe();
}

void onRadarCardInUse(ClientInstance& client, ByteReader& in) {
    const RadarCardPtr card = findRadarCard(client.radarScreen->entries, in.readShort());
    const bool isInUse = in.readByte() != 0;
    if (card) card->setInUse(isInUse);
    // The filter runs again even when no card has that id.
    client.radarScreen->filterActiveEntries();
}

void onRadarCardLevel(ClientInstance& client, ByteReader& in) {
    const std::vector<RadarCardPtr>& cards = client.radarScreen->entries;
    const RadarCardPtr card = findRadarCard(cards, in.readShort());
    const int level = in.readByte();
    if (card) card->setLevel(level);
    // Counted after the level is set, so a card going from 0 to 1 raises the collected number by
    // one at once.
    client.radarScreen->setRadarArgs(countCollected(cards), static_cast<int>(cards.size()));
}

void onRadarCardProgress(ClientInstance& client, ByteReader& in) {
    const RadarCardPtr card = findRadarCard(client.radarScreen->entries, in.readShort());
    const int progress = in.readByte();
    const int maxProgress = in.readByte();
    if (card) card->setProgress(progress, maxProgress);
}

void onAuraCard(ClientInstance& client, ByteReader& in) {
    const CharacterPtr who = findCharacter(client, in.readInt());
    const int cardId = in.readShort();
    // Both fields are read first; an unknown character is then passed over.
    if (who) who->setAuraCards(cardId);
}

void onConsign(ClientInstance& client, ByteReader& in) {
    constexpr int greeting = 345;
    client.topHint->clearTopHint();
    const int tab = in.readByte();
    client.logger->debugLog("t Indxe= " + std::to_string(tab));
    const int pageCount = in.readUnsignedByte();
    const int page = in.readUnsignedByte();
    client.logger->debugLog("max page= " + std::to_string(pageCount) + " curr page= " + std::to_string(page));
    std::vector<ItemPtr> items = readList(in, in.readUnsignedByte(), emptyRecordBytes,
                                          [&](int) { return readConsignItem(client, in); });

    GamePanel& panel = *client.panel;
    auto& tabs = client.players->getMyCharacter()->shopItems;
    // A negative tab becomes a huge value here, which is well defined; nothing is indexed before
    // the check below.
    const auto place = static_cast<std::size_t>(tab);
    if (tab < 0 || place >= tabs.size() || place >= panel.consignPage.size()) return;
    panel.consignPageCount[place] = pageCount;
    panel.consignPage[place] = page;
    tabs[place] = std::move(items);
    compareWithWorn(client, tabs[place]);
    client.panelShared->shopGreeting = client.texts->text(greeting);
    // The second panel is laid out before the return below, so it is refreshed even when the main
    // panel is not a shop.
    if (client.panel2 && client.panel2->kind == PanelKind::ownConsignment) client.panel2->layoutSpecialShop();
    if (!panel.isShop()) return;
    panel.layoutShop();
    // Position and target go to 0 together, so the new page begins at its top with no scrolling
    // left to do.
    panel.scrollY = panel.scrollTargetY = 0;
}

void onLuckyWheel(ClientInstance& client, ByteReader& in) {
    constexpr int opens = 0, showsPrizes = 1;
    const int sub = in.readByte();
    // An unknown kind is left before its bytes are read as icons.
    if (sub != opens && sub != showsPrizes) return;
    const std::vector<int> icons = readList(in, in.readByte(), 2, [&](int) { return in.readShort(); });
    if (sub == showsPrizes) return client.luckyWheelScreen->setPrizes(icons);
    const int currency = in.readByte();
    const int price = in.readInt();
    // Currency and price are read in statements of their own, so only the last short is read
    // inside the call.
    client.luckyWheelScreen->startWheel(icons, currency, price, in.readShort());
}

void onFlagChoices(ClientInstance& client, ByteReader& in) {
    // The list has to be in place before openFlagList works on the panel; show comes last.
    client.panel->flagList =
        readList(in, in.readByte(), emptyRecordBytes, [&](int) { return readFlagChoice(client, in); });
    client.panel->openFlagList();
    client.panel->show();
}
