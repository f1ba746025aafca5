/*
 * Handles server messages that carry notices, hints and advert data, along with a few small visual
 * changes. noticeTable pairs a command code with its handler and is exported as noticeRows; one of
 * its rows leads to handleExtraMessage, which reads a further byte and looks that up in
 * extraMessages. Handlers take their fields from the ByteReader in wire order and pass them on to
 * the panels, queues and tables reached through ClientInstance. They keep no state of their own.
 */
#include <string>
#include <vector>

#include "automation/mod_hud.h"
#include "automation/mod_settings.h"
#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "base/record_store.h"
#include "base/server_limits.h"
#include "base/system_util.h"
#include "gfx/small_image_source.h"
#include "gfx/stored_image_cache.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "net/server_connection.h"
#include "panels/panel_shared.h"
#include "panels/settings_actions.h"
#include "requests/command_codes.h"
#include "screens/world/world_screen.h"
#include "ui/running_notice.h"
#include "world/map/map_ambient_effect.h"
#include "world/people/character.h"
#include "world/people/notice_controller.h"
#include "world/people/players.h"

namespace {

void onHatId(ClientInstance& client, ByteReader& in) {
    client.players->getMyCharacter()->hatId = in.readShort();
    client.settingsActions->buildSettingsList();
}

void onPlayerBanner(ClientInstance& client, ByteReader& in) {
    const int charId = in.readInt();
    const std::string seconds = std::to_string(in.readByte());
    const std::string banner = std::to_string(in.readShort());
    client.storedImages->getStoredImage("banner_" + banner);
    // The table keeps one text for a character, the banner number before the seconds: banner 7
    // with 30 seconds is stored as "7,30". It goes in under the character's id before the search
    // below, so a banner for someone who is not found is still kept.
    client.players->bannerTable.put(std::to_string(charId), banner + "," + seconds);
    if (const CharacterPtr who = findCharacter(client, charId))
        who->holdEffectB = nullptr;  // takes the new one
}

void onAmbientPicture(ClientInstance& client, ByteReader& in) {
    const int picture = in.readShort();
    client.smallImages->requestSmallImage(picture);
    client.ambience->shimmerPictureId = picture;
}

void onRunningNotice(ClientInstance& client, ByteReader& in) {
    serverLimits::add(client.runningNotice->noticeQueue.items, in.readUTF(), serverLimits::runningTexts);
}

constexpr MessageRow extraMessages[] = {
    {0, "HAT_ID", onHatId},
    {2, "PLAYER_BANNER", onPlayerBanner},
    {3, "AMBIENT_PICTURE", onAmbientPicture},
    {4, "RUNNING_NOTICE", onRunningNotice},
};

void handleExtraMessage(ClientInstance& client, ByteReader& in) {
    runRow(extraMessages, in.readUnsignedByte(), client, in);
}

void onServerNoticeLine(ClientInstance& client, ByteReader& in) {
    client.noticeMain->addChatHint(in.readUTF());
}

void onStepMark(ClientInstance&, ByteReader&) {}

void onResetCommands(ClientInstance& client, ByteReader&) {
    client.world->resetCommands();
}

/// Each server numbers its own.
void onNoticeList(ClientInstance& client, ByteReader& in) {
    // A notice takes at least six bytes: two for its number and two for the length of each of its
    // texts, both of which may be empty.
    constexpr int leastNoticeBytes = 6, unread = -1;
    const std::string server = client.mainSession->sender();
    std::vector<HelpEntry> received = readList(in, in.readCount(), leastNoticeBytes, [&](int) {
        HelpEntry entry;
        // Notice 12 from a server named s1 gets the mark "notice12@s1", so equal numbers from two
        // servers keep separate read states.
        entry.mark = "notice" + std::to_string(in.readShort()) + "@" + server;
        entry.title = in.readUTF();
        entry.text = in.readUTF();
        return entry;
    });
    client.modSettings->addHelpEntries();
    std::vector<HelpEntry>& notices = client.panelShared->notices;
    // The whole message has been read before this loop touches the shared list. The mark has to be
    // complete by now, because it is the key under which the read state is looked up; a loaded
    // value of -1 counts as unread.
    for (HelpEntry& entry : received) {
        entry.read = client.records->loadInt(entry.mark) != unread;
        serverLimits::add(notices, entry, serverLimits::listedTexts);
    }
}

void onServerHint(ClientInstance& client, ByteReader& in) {
    client.noticeMain->addChatHint(in.readUTF());
}

void onNoticeText(ClientInstance& client, ByteReader& in) {
    client.world->addTickerText(in.readUTF());
}

void onTickerText(ClientInstance& client, ByteReader& in) {
    client.modHud->queueTickerText(in.readUTF());
}

void onAdvertCounts(ClientInstance& client, ByteReader& in) {
    // The leading text is not used, but it has to be read so that the two bytes after it are taken
    // from the right place.
    in.readUTF();
    client.system->adFlag = in.readByte();
    client.system->adLimit = in.readByte();
}

void onAdvertId(ClientInstance& client, ByteReader& in) {
    client.system->adPublicId = in.readUTF();
    client.system->adText = in.readUTF();
    client.logger->debugLog("SHOW AD public ID= " + client.system->adPublicId);
}

constexpr MessageRow noticeTable[] = {
    {Cmd::banner, "BANNER", handleExtraMessage},
    {Cmd::stepMark, "STEP_MARK", onStepMark},
    {Cmd::resetCommands, "RESET_COMMANDS", onResetCommands},
    {Cmd::noticeList, "NOTICE_LIST", onNoticeList},
    {Cmd::serverHint, "SERVER_HINT", onServerHint},
    {Cmd::serverNoticeLine, "SERVER_NOTICE_LINE", onServerNoticeLine},
    {Cmd::noticeText, "NOTICE_TEXT", onNoticeText, AnsweredBy::controller2},
    {Cmd::tickerText, "TICKER_TEXT", onTickerText, AnsweredBy::controller2},
    {Cmd::advertCounts, "ADVERT_COUNTS", onAdvertCounts, AnsweredBy::controller2},
    {Cmd::advertId, "ADVERT_ID", onAdvertId, AnsweredBy::controller2},
};

}  // namespace

const TopicRows noticeRows = noticeTable;
