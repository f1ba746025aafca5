/*
 * Takes the server messages that bring pictures, effect frames, icon records and downloadable
 * resources, and puts what they carry into the client's caches and stores. The table at the end
 * ties each command to its handler; the resource command is split once more by a number in its
 * first byte. A download passes through those sub-messages as version, begin, parts and end, with
 * client.download keeping the state between them. Usable pictures lead through useResources to the
 * menu, while a missing or different version goes to offerDownload. Handlers must read fields in
 * the order sent, since each read moves the reader on.
 */
#include <algorithm>
#include <cctype>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "base/among.h"
#include "base/byte_reader.h"
#include "base/music_folder.h"
#include "base/read_list.h"
#include "base/record_store.h"
#include "base/text_util.h"
#include "gfx/image.h"
#include "gfx/image_source.h"
#include "gfx/small_image_source.h"
#include "gfx/stored_image_cache.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "messages/handler_tools.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/splash_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/resource_download.h"
#include "ui/dialogs.h"
#include "world/data/icon_records.h"
#include "world/effects/effect_template_cache.h"
#include "world/effects/frame_image.h"
#include "world/map/bg_image_layer.h"
#include "world/map/map_tiles.h"
#include "world/people/notice_controller.h"

namespace {

/// Pictures are kept under their names: only plain ones come so far.
bool isPlainName(const std::string& name) {
    constexpr std::size_t longest = 64;
    // The parameter is unsigned char because isalnum is undefined for negative values, which a
    // plain char could hold for bytes above 127. Spaces, slashes and colons fail the test, and so
    // does a name of 65 bytes.
    return name.size() <= longest && std::ranges::all_of(name, [](unsigned char c) {
               return std::isalnum(c) || c == '_' || c == '-' || c == '.';
           });
}

// A nullptr in the list matches the time when no screen is current, so callers can name that case
// like any screen.
bool isShown(const ClientInstance& client, std::initializer_list<const Screen*> screens) {
    return isAmong(screens, client.dialogs->currentScreen);
}

/// Who waits for the pictures on one of these screens is led on to the menu.
void useResources(ClientInstance& client, std::initializer_list<const Screen*> waiting) {
    // The pictures are loaded and the download is ended whatever screen is shown; only the switch
    // to the menu depends on the list, so a player who is elsewhere is not pulled away.
    client.smallImages->loadAtlases();
    client.download->end();
    if (isShown(client, waiting)) client.startMenuScreen->switchToMe();
}

/// From other screens the player comes back to the menu, which offers it then.
void offerDownload(ClientInstance& client) {
    // Set before the screen test, so that it also holds for a player on another screen, whom this
    // call leaves where he is.
    client.download->picturesMissing = true;
    if (isShown(client,
                {nullptr, client.splashScreen.get(), client.startMenuScreen.get(), client.loginScreen.get()}))
        client.startMenuScreen->enterStartMenuState();
}

/// A number and its small images: those of a worn bag, or a clan's icon. Short ids that no longer count stand
/// before the real ones.
IdRecordPtr readFrames(ByteReader& in) {
    // One frame costs a short and an int, 6 bytes, though the two stand apart in the message. With
    // 3 frames there come 6 bytes of shorts, 2 of record id and 12 of ints.
    constexpr int bytesEach = 2 + 4;
    const int count = in.checkedCount(in.readCount(), bytesEach);
    // These reads only move the reader on; without them recordId would be taken from the first of
    // the short ids.
    for (int i = 0; i < count; ++i) in.readShort();
    const auto record = std::make_shared<IdRecord>();
    record->recordId = in.readShort();
    for (int i = 0; i < count; ++i) record->recordIcon.push_back(in.readInt());
    return record;
}

void handleNamedImage(ClientInstance& client, ByteReader& in) {
    const std::string name = in.readUTF();
    const int frames = in.readByte();
    std::optional<Bytes> bytes = readByteBlock(in);
    // Without a picture block, or with fewer than one frame, the name's present entry in the cache
    // stays as it is.
    if (!bytes || frames < 1) return;
    const ImagePtr image = Image::decodeServerImage(client, *bytes);
    if (!image) return;
    client.storedImages->putStoredImage(name, image, frames);
    // A name that is not plain still gets its picture in the cache above; only the saving is
    // skipped. What is saved are the received bytes with the frame count, not the decoded picture.
    if (isPlainName(name)) client.storedImages->saveStoredImage(name, frames, *bytes);
}

void onBgItemImage(ClientInstance& client, ByteReader& in) {
    const int pictureId = in.readShort();
    Bytes bytes = in.readBytes(in.readInt());
    client.guard("ERR background picture: ",
                 [&] { client.records->saveRecord(client.bgImages->recordName(pictureId), bytes); });
    const ImagePtr picture = Image::decodeServerImage(client, bytes);
    if (!picture) return;
    // The cache is keyed by the number as text, so picture 12 lies under "12". It is filled before
    // the blender is called, because the blender is handed only the number and not the picture.
    client.bgImages->pictureCache[std::to_string(pictureId)] = picture;
    client.bgImages->blender.storeBlendedPicture(pictureId);
}

void onBgItemTemplates(ClientInstance& client, ByteReader& in) {
    // The fixed fields take 2 + 1 + 2 + 2 = 7 bytes, and the count of map places takes at least
    // one more.
    constexpr int leastBytes = 8;
    // The new list replaces the old one whole, and a negative count is taken as 0, which leaves it
    // empty. A template's id is not sent: it is the entry's place in the list, so reordering
    // entries would renumber them.
    client.map->bgLayerTemplates = readList(in, std::max(0, in.readShort()), leastBytes, [&](int place) {
        auto layer = std::make_shared<BgImageLayer>(client);
        layer->templateId = place;
        layer->pictureId = in.readShort();
        layer->layer = in.readByte();
        layer->offsetX = in.readShort();
        layer->offsetY = in.readShort();
        // Each place takes 2 bytes, so a count of 3 passes over 6. Without this the next entry
        // would be read from the middle of this one.
        in.readBytes(2 * in.readCount());  // places on the map, which nothing uses
        return layer;
    });
}

void onBgImageCheckBytes(ClientInstance& client, ByteReader& in) {
    const Bytes bytes = in.readBytes(in.readShort());
    // The bytes replace the former ones entirely, so a shorter answer leaves no old tail behind.
    client.bgImages->pictureCheckBytes.assign(bytes.begin(), bytes.end());
}

void onSmallImageCheckBytes(ClientInstance& client, ByteReader& in) {
    client.smallImages->setCheckBytes(in.readBytes(in.readShort()));
}

void onResourceVersion(ClientInstance& client, ByteReader& in) {
    const int serverVersion = in.readInt();
    const int storedVersion = client.download->storedVersion();
    // A stored version of -1 means there are no pictures, and is tested by itself so that a server
    // version of -1 cannot match it. Stored 5 against 5 uses the pictures; stored 5 against 6
    // offers the download.
    if (storedVersion != -1 && storedVersion == serverVersion)
        useResources(client, {nullptr, client.splashScreen.get()});  // the menu may be in use by now
    else
        offerDownload(client);
}

void onResourceBegin(ClientInstance& client, ByteReader& in) {
    client.download->begin(in.readShort());
}

void onResourcePart(ClientInstance& client, ByteReader& in) {
    const std::string path = in.readUTF();
    const Bytes bytes = in.readBytes(in.readInt());
    client.dialogs->closeDialog();
    client.download->storePart(path, bytes);
}

void onResourceEnd(ClientInstance& client, ByteReader& in) {
    const int version = in.readInt();
    client.dialogs->closeDialog();
    // When finish returns false, the player goes back to the menu and is told, and the steps below
    // are skipped, so the atlases and their flag stay as they were.
    if (!client.download->finish(version)) {
        client.startMenuScreen->enterStartMenuState();
        return tellOfFullDisk(client);
    }
    // Must come before useResources, which calls loadAtlases.
    client.smallImages->atlasesLoaded = false;  // older pictures may be in use
    client.guard("special pictures: ", [&] { client.world->loadSpecialPictures(); });
    useResources(client, {client.startMenuScreen.get()});
}

void onMusicFile(ClientInstance& client, ByteReader& in) {
    const std::string fileName = in.readUTF();
    const std::optional<Bytes> bytes = readByteBlock(in);
    // Without the file's bytes nothing is saved and no hint appears.
    if (!bytes) return;
    client.records->saveMusicFile(fileName, *bytes);
    client.noticeMain->addChatHint("Download " + fileName + " success!");
}

void onMusicDone(ClientInstance& client, ByteReader&) {
    client.app.musicFolder->loadMusicList();
    // Clearing the flag afterwards closes the door in onResource: later music messages are dropped
    // until it is set again.
    client.app.musicFolder->requested = false;
    client.noticeMain->addChatHint("Download music success!");
}

// The first column is the byte that onResource reads. Its constants 0 and 4 split these rows into
// version, download and music, so renumbering a row means changing them too.
constexpr MessageRow resourceMessages[] = {
    {0, "RESOURCE_VERSION", onResourceVersion},
    {1, "RESOURCE_BEGIN", onResourceBegin},
    {2, "RESOURCE_PART", onResourcePart},
    {3, "RESOURCE_END", onResourceEnd},
    {4, "MUSIC_FILE", onMusicFile},
    {5, "MUSIC_DONE", onMusicDone},
};

// Lets a sub-message through only when it fits the state of the download. Number 0 passes only
// while no download has started, and 1 to 3 only once one has: a part, number 2, with no download
// gives true against false and is dropped. Music, from 4 on, skips that comparison but needs the
// primary client and a request still open. While an offer is pending everything is dropped, music
// included.
void onResource(ClientInstance& client, ByteReader& in) {
    constexpr int version = 0, musicFile = 4;
    if (client.download->offerPending()) return;
    const int sub = in.readUnsignedByte();
    const bool isOfDownload = sub > version && sub < musicFile;
    if (sub < musicFile && isOfDownload != client.download->downloadStarted())
        return;  // what comes after "Hủy" is too late
    const bool isMusicAwaited = client.isPrimary() && client.app.musicFolder->requested;
    if (sub < musicFile || isMusicAwaited) runRow(resourceMessages, sub, client, in);
}

void onSmallImage(ClientInstance& client, ByteReader& in) {
    const int imageId = in.readInt();
    // A missing block is passed on as empty bytes rather than dropped, so smallImages still hears
    // of the number.
    client.smallImages->onSmallImage(imageId, readByteBlock(in).value_or(Bytes()));
}

/// The animation that asked for the data has left an empty template to be filled.
void onEffectData(ClientInstance& client, ByteReader& in) {
    const int file = in.readShort();
    // A missing block becomes empty bytes instead of ending the handler, so the fields after it
    // are still read in their places.
    const Bytes frames = readByteBlock(in).value_or(Bytes());
    const int format = in.readByte();
    Bytes picture = readByteBlock(in).value_or(Bytes());
    const ImagePtr sheet = Image::decodeServerImage(client, picture);
    for (const FrameImagePtr& effect : client.effectTemplates->templatesOf(file)) {
        // Format 0 has its own loader, which needs no format; other values are handed on to the
        // second loader.
        if (format == 0)
            effect->loadFramesBFromBytes(frames);
        else
            effect->loadFramesCFromBytes(frames, format);
        // The picture is decoded once, and all templates of this file share the one sheet.
        effect->image = sheet;
    }
}

// The entry is filed under the byte read first, not under the id inside the record. An answer
// without icons leaves the known frames alone.
void onBagFrames(ClientInstance& client, ByteReader& in) {
    const int bagId = in.readUnsignedByte();
    const IdRecordPtr received = readFrames(in);
    if (!received->recordIcon.empty()) client.idRecords->bagFrames[bagId] = received;
}

void onRecordFrames(ClientInstance& client, ByteReader& in) {
    // Passed over to reach the count with which readFrames begins.
    in.readByte();
    const IdRecordPtr received = readFrames(in);
    // Changes the icons inside the known record instead of replacing it, so whoever holds that
    // record sees the new ones. An id that is not known is ignored.
    if (const IdRecordPtr icon = client.idRecords->findIdRecord(received->recordId))
        icon->recordIcon = received->recordIcon;
}

void onImageSource(ClientInstance& client, ByteReader& in) {
    // The version takes one byte, and even an empty text takes two for its length.
    constexpr int shortestEntry = 3;
    // The vector gets its full size before any entry is read, which is why the count has to pass
    // checkedCount first.
    std::vector<ImageSource> sources(
        static_cast<std::size_t>(in.checkedCount(in.readShort(), shortestEntry)));
    for (ImageSource& source : sources) {
        source.id = in.readUTF();
        source.version = in.readByte();
    }
    // The list must be in place before the two calls below, as they take no arguments and can only
    // find it there.
    client.imageSources->serverImageList = std::move(sources);
    client.imageSources->loadImageSourceList();
    client.imageSources->saveImageSourceList();
}

constexpr MessageRow pictureTable[] = {
    {Cmd::namedImage, "NAMED_IMAGE", handleNamedImage},
    {Cmd::bgItemImage, "BG_ITEM_IMAGE", onBgItemImage},
    {Cmd::bgItemTemplates, "BG_ITEM_TEMPLATES", onBgItemTemplates},
    {Cmd::bgImageCheckBytes, "BG_IMAGE_CHECK_BYTES", onBgImageCheckBytes},
    {Cmd::smallImageCheckBytes, "SMALL_IMAGE_CHECK_BYTES", onSmallImageCheckBytes},
    {Cmd::resource, "RESOURCE", onResource},
    {Cmd::smallImage, "SMALL_IMAGE", onSmallImage},
    {Cmd::effectData, "EFFECT_DATA", onEffectData},
    {Cmd::bagFrames, "BAG_FRAMES", onBagFrames},
    {Cmd::recordFrames, "RECORD_FRAMES", onRecordFrames},
    {Cmd::imageSource, "IMAGE_SOURCE", onImageSource, AnsweredBy::controller2},
};

}  // namespace

const TopicRows pictureRows = pictureTable;
