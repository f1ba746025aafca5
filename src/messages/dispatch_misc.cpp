/*
 * Applies a mixed group of server messages to the client: clan messages, options of a worn item,
 * named pictures, battle zone state and a few small extras. Battle zone and extra messages are
 * first sent through a table by a leading code. The battle zone handlers share scene->battleZone:
 * the start message creates it, scores, marks and timer change it while it exists, and the end
 * message drops it. Most other handlers read their fields and pass them straight to the object
 * that keeps them.
 */
#include "messages/dispatch_misc.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "base/byte_reader.h"
#include "base/game_sound.h"
#include "base/step_clock.h"
#include "base/text_util.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/image.h"
#include "gfx/small_image_source.h"
#include "gfx/stored_image_cache.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "messages/message_table.h"
#include "panels/game_panel.h"
#include "panels/panel_list_entry.h"
#include "panels/panel_shared.h"
#include "screens/world/world_screen.h"
#include "ui/dialogs.h"
#include "ui/running_notice.h"
#include "world/data/item.h"
#include "world/map/battle_zone_info.h"
#include "world/map/map_ambient_effect.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {

// Numbers of texts in the client's text table, used as button captions on clan messages.
constexpr int giveText = 240, refuseText = 151, acceptText = 241;

std::vector<std::string> chatLines(ClientInstance& client, const std::string& text) {
    constexpr int chatFont = 10;
    const GameFont& font = client.fonts->font(chatFont);
    const int width = client.panelShared->panelWidth;
    // The one-line test is stricter than the wrapping width. In a panel 180 wide, a text of 120
    // stays whole, while one of 121 is split to fit 170.
    if (font.measureWidth(text) <= width - 60) return {text};
    return font.splitToLines(text, width - 10);
}

/// Pictures are kept under their names: only plain ones come so far.
bool isPlainName(const std::string& name) {
    constexpr std::size_t longest = 64;
    // The parameter is unsigned char because isalnum is undefined for negative values, which bytes
    // above 127 would be as plain char.
    return name.size() <= longest && std::ranges::all_of(name, [](unsigned char c) {
               return std::isalnum(c) || c == '_' || c == '-' || c == '.';
           });
}

}  // namespace

/// Beginners have no clan: their last tab is the functions.
bool isClanTabOpen(const ClientInstance& client) {
    constexpr int clanTab = 3;
    constexpr std::size_t tabsWithClan = 5;
    const GamePanel& panel = *client.panel;
    // Index 3 is also the last tab of a panel with four titles, so the index alone doesn't tell
    // the clan tab; the number of titles has to be 5 as well.
    return panel.isShown && panel.kind == PanelKind::main && panel.tab == clanTab &&
           panel.tabTitles.size() == tabsWithClan;
}

// Reads the head that all kinds share, then the tail that belongs to the kind, and adds the entry
// last, when it is complete. A kind that the switch doesn't know is still added, but without lines
// or buttons, and raises no notice.
void handleClanMessage(ClientInstance& client, ByteReader& in, int position) {
    constexpr std::int64_t timeBase = 1'000'000'000;  // seconds since 1970
    const Character& player = *client.players->getMyCharacter();
    const auto entry = std::make_shared<PanelListEntry>(client);
    entry->kind = static_cast<ClanMessageKind>(in.readByte());
    entry->id = in.readInt();
    entry->senderId = in.readInt();
    entry->senderName = in.readUTF();
    entry->senderRole = in.readByte();
    // The sum is made in 64 bits because timeBase is. A received 700,000,000 stands for second
    // 1,700,000,000.
    entry->time = in.readInt() + timeBase;

    bool isNews = false;
    bool toFront = false;
    switch (entry->kind) {
        case ClanMessageKind::chat:
            entry->lines = chatLines(client, in.readUTF());
            entry->highlight = in.readByte();
            isNews = true;
            break;
        case ClanMessageKind::beanRequest:
            entry->given = in.readByte();
            entry->wanted = in.readByte();
            // One byte decides both: whether the request raises the notice and whether it asks for
            // the front of the list.
            isNews = toFront = in.readByte() == 1;
            // The give button appears on other people's unfilled requests: 3 of 5 gets it, 5 of 5
            // doesn't.
            if (entry->senderId != player.charId && entry->given < entry->wanted)
                entry->actions = {client.texts->text(giveText)};
            if (isClanTabOpen(client) && client.panel->itemPopup)
                client.panel->setPopupProgress(entry->given, entry->wanted);
            break;
        case ClanMessageKind::joinRequest:
            // For a player whose role isn't 0 the request is still listed, but has no buttons and
            // is no news.
            if (player.clanRole != 0) break;
            isNews = true;
            entry->actions = {client.texts->text(refuseText), client.texts->text(acceptText)};
            break;
    }
    bool& notice = client.world->clanNotice;
    // An earlier notice survives messages that are no news. It goes out when a message of any kind
    // arrives while the clan tab is open or the world isn't shown.
    notice = (notice || isNews) && client.dialogs->isWorldShown() && !isClanTabOpen(client);
    client.clanMessages->addEntry(entry, position, toFront);
}

void handleItemOptions(ClientInstance& client, ByteReader& in) {
    const auto slot = static_cast<std::size_t>(in.readUnsignedByte());
    // The int and the byte are not used, but must be consumed to reach the options.
    in.readInt();
    in.readByte();
    const std::vector<ItemPtr>& worn = client.players->getMyCharacter()->equipment;
    // Checked before anything is cleared, so a message for an empty or unknown slot leaves the
    // equipment as it is.
    if (slot >= worn.size() || !worn[slot]) return;
    constexpr int optionBytes = 3;
    std::vector<ItemOption>& options = worn[slot]->options;
    options.clear();
    // An option is one byte of id and two of value. With 7 bytes left, two options are read and
    // the odd byte is ignored.
    while (in.available() >= optionBytes) {
        // The id is read in its own statement, since C++ doesn't fix the order in which arguments
        // are evaluated.
        const int id = in.readUnsignedByte();
        options.emplace_back(client, id, in.readUnsignedShort());
    }
}

void handleNamedImage(ClientInstance& client, ByteReader& in) {
    const std::string name = in.readUTF();
    const int frames = in.readByte();
    std::optional<Bytes> bytes = readByteBlock(in);
    if (!bytes || frames < 1) return;
    const ImagePtr image = Image::decodeServerImage(client, *bytes);
    if (!image) return;
    // Any picture that decodes is put in the cache, but only one with a plain name is also saved.
    // The received bytes are saved, not the decoded image.
    client.storedImages->putStoredImage(name, image, frames);
    if (isPlainName(name)) client.storedImages->saveStoredImage(name, frames, *bytes);
}

void handleBattleZoneMessage(ClientInstance& client, ByteReader& in) {
    // A first byte other than 0 drops the message; after a 0 the next byte picks the row.
    if (in.readByte() == 0) runRow(battleZoneMessages, in.readUnsignedByte(), client, in);
}

void handleExtraMessage(ClientInstance& client, ByteReader& in) {
    runRow(extraMessages, in.readUnsignedByte(), client, in);
}

void onBattleZoneStart(ClientInstance& client, ByteReader& in) {
    // The fields are read into locals first, because reads placed among the constructor's
    // arguments could run in any order.
    const int map = in.readShort();
    const std::string left = in.readUTF();
    const std::string right = in.readUTF();
    const int maximum = in.readInt();
    const int seconds = in.readShort();
    const auto zone =
        std::make_shared<BattleZoneInfo>(map, left, right, maximum, seconds, client.stepClock->frameTime);
    zone->lifeCount = in.readByte();
    // Replaces the whole zone, so nothing of an earlier battle carries over. The new one is put in
    // place once its life count is set.
    client.scene->battleZone = zone;
}

void onBattleZoneScores(ClientInstance& client, ByteReader& in) {
    const int left = in.readInt();
    const int right = in.readInt();
    // Both scores are read in any case, but without a running battle they are dropped.
    if (BattleZoneInfo* zone = client.scene->battleZone.get()) zone->setZoneScores(0, left, right);
}

void onBattleZoneEnd(ClientInstance& client, ByteReader& in) {
    const int result = in.readByte();
    // Results 1 and 2 choose their own effect; anything else, such as 3, shows effect 0.
    const int effect = result == 1 || result == 2 ? result : 0;
    // From here on scores, marks and timer messages find no zone and do nothing until the next
    // start.
    client.scene->battleZone = nullptr;
    client.world->addServerEffect(effect, -1, 0, client.display->halfWidth, client.display->halfHeight, 0, 0,
                                  -1, {});
}

void onBattleZoneMarks(ClientInstance& client, ByteReader& in) {
    const int left = in.readByte();
    const int right = in.readByte();
    if (BattleZoneInfo* zone = client.scene->battleZone.get()) zone->setZoneMarks(0, left, right);
}

void onBattleZoneTimer(ClientInstance& client, ByteReader& in) {
    const int seconds = in.readShort();
    if (BattleZoneInfo* zone = client.scene->battleZone.get())
        zone->setZoneTimer(0, seconds, client.stepClock->frameTime);
}

void onHatId(ClientInstance& client, ByteReader& in) {
    client.players->getMyCharacter()->hatId = in.readShort();
    client.sound->buildSettingsList();
}

void onPlayerBanner(ClientInstance& client, ByteReader& in) {
    const std::string charId = std::to_string(in.readInt());
    const std::string seconds = std::to_string(in.readByte());
    const std::string banner = std::to_string(in.readShort());
    client.storedImages->getStoredImage("banner_" + banner);
    // Stored with the banner first, although the seconds come first in the message: character 12
    // with 30 seconds and banner 7 gets "7,30" under "12". The line above asks for banner_7
    // beforehand.
    client.players->bannerTable.put(charId, banner + "," + seconds);
}

void onAmbientPicture(ClientInstance& client, ByteReader& in) {
    const int picture = in.readShort();
    client.smallImages->requestSmallImage(picture);
    client.ambience->shimmerPictureId = picture;
}

void onRunningNotice(ClientInstance& client, ByteReader& in) {
    // The text is queued behind notices that are still waiting, not shown in place of them.
    client.runningNotice->noticeQueue.addElement(in.readUTF());
}
