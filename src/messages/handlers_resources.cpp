/*
 * Takes in game data, pictures and music from the server, stores them and leads the start screens
 * on. A version message compares the server's number with the stored one and either shows the menu
 * or offers a download. The download then runs through begin, parts and end, with its counters
 * kept in the start menu. The new version is stored only at a complete end, so a broken download
 * is offered again. The remaining handlers pass pictures and frames to the caches that draw from
 * them.
 */
#include "messages/handlers_resources.h"

#include <initializer_list>
#include <optional>

#include "base/among.h"
#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/music_folder.h"
#include "base/record_store.h"
#include "base/system_util.h"
#include "base/text_util.h"
#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "gfx/small_image_source.h"
#include "gfx/text_table.h"
#include "host/app.h"
#include "host/client_instance.h"
#include "messages/dispatch_data.h"
#include "messages/handler_tools.h"
#include "messages/message_dispatcher.h"
#include "messages/message_table.h"
#include "requests/request_sender.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/splash_screen.h"
#include "screens/front/start_menu_screen.h"
#include "screens/world/world_screen.h"
#include "session/logout.h"
#include "session/waiting.h"
#include "ui/dialogs.h"
#include "ui/notice_controller.h"
#include "world/data/game_data.h"
#include "world/data/shared_records.h"
#include "world/effects/effect_template_cache.h"
#include "world/effects/frame_image.h"
#include "world/map/bg_image_layer.h"
#include "world/people/character.h"

namespace {

// A nullptr in the list stands for no screen at all, and so matches while no screen is set.
bool isShown(const ClientInstance& client, std::initializer_list<const Screen*> screens) {
    return isAmong(screens, client.dialogs->currentScreen);
}

/// Both servers tell their version, the second one whenever it is up: only who waits for it is led on.
void showMenuWithResources(ClientInstance& client) {
    // The atlases and flags are updated in any case; only the switch of screen depends on where
    // the player is.
    client.smallImages->loadAtlases();
    client.startMenuScreen->menuMode = true;
    client.startMenuScreen->picturesMissing = false;
    if (isShown(client, {nullptr, client.splashScreen.get(), client.startMenuScreen.get()}))
        client.startMenuScreen->switchToMe();
}

void tellOfFullDisk(ClientInstance& client) {
    client.dialogs->showOkDialog("Chưa lưu được đủ dữ liệu. Hãy xem ổ đĩa còn chỗ trống không, rồi thử lại.");
}

/// From other screens the player comes back to the menu, which offers it then.
void offerDownload(ClientInstance& client) {
    client.startMenuScreen->picturesMissing = true;
    // The login screen counts here too, unlike in showMenuWithResources: missing pictures take the
    // player back from there.
    if (isShown(client,
                {nullptr, client.splashScreen.get(), client.startMenuScreen.get(), client.loginScreen.get()}))
        client.startMenuScreen->enterStartMenuState();
}

/// A number and its small images: those of a worn bag, or a clan's icon. Short ids that no longer count stand
/// before the real ones.
IdRecordPtr readFrames(ByteReader& in) {
    // Each image takes a short in the first run and an int in the second, with the record's own id
    // between them. A count of 3 means 6 bytes to skip, 2 for the id and 12 for the images.
    constexpr int bytesEach = 2 + 4;
    const int count = in.checkedCount(in.readByte(), bytesEach);
    for (int i = 0; i < count; ++i) in.readShort();
    const auto record = std::make_shared<IdRecord>();
    record->recordId = in.readShort();
    for (int i = 0; i < count; ++i) record->recordIcon.push_back(in.readInt());
    return record;
}

}  // namespace

void onBgImageCheckBytes(ClientInstance& client, ByteReader& in) {
    // The block is preceded by its length as a short, and it replaces the former check bytes as a
    // whole.
    const Bytes bytes = in.readBytes(in.readShort());
    client.bgImages->pictureCheckBytes.assign(bytes.begin(), bytes.end());
}

/// A client without downloaded resources drops what an older one may have left, and must start again.
void onClientType(ClientInstance& client, ByteReader& in) {
    const int type = in.readByte();
    client.system->clientType = type;
    // Asked before the deletion. The two values below are saved after it, so that it cannot take
    // them away again.
    const bool isFresh = !client.records->loadString("ResVersion");
    if (isFresh) client.records->deleteServerData();
    client.records->saveInt("clienttype", type);
    client.records->saveInt("lastZoomlevel", client.surface->zoom);
    constexpr int restartText = 246;
    if (isFresh) client.dialogs->showCommandDialog(client.texts->text(restartText), canvasAction::exit);
}

void onResourceData(ClientInstance& client, ByteReader& in) {
    client.waiting->startWatchdog();    // the server is at work
    if (!readDataBlocks(client, in)) {  // the game reads them from there
        client.logout->resetToLoginScreen(*client.startMenuScreen);
        return tellOfFullDisk(client);
    }
    // Reached only when the blocks were stored. After a failure the old number stays, so the data
    // does not pass for current.
    client.records->saveInt("VTdataVersion", client.gameData->versions.data);
    client.loginScreen->pendingData = false;
    checkDataReady(client);
}

void onSmallImageCheckBytes(ClientInstance& client, ByteReader& in) {
    client.smallImages->setCheckBytes(in.readBytes(in.readShort()));
}

void onResource(ClientInstance& client, ByteReader& in) {
    constexpr int version = 0, musicFile = 4;  // from here on for the primary instance only
    const StartMenuScreen& menu = *client.startMenuScreen;
    if (menu.offerPending) return;
    const int sub = in.readUnsignedByte();
    // Numbers 1 to 3 belong to a download and 0 is the version. The check below drops 1 to 3 while
    // no download runs, and 0 while one does; numbers from 4 on skip that check.
    const bool isOfDownload = sub > version && sub < musicFile;
    if (sub < musicFile && isOfDownload != menu.downloadStarted)
        return;  // what comes after "Hủy" is too late
    if (client.isPrimary() || sub < musicFile) runRow(resourceMessages, sub, client, in);
}

// A record that is missing and one that is no number both end as -1.
int storedResourceVersion(ClientInstance& client) {
    constexpr int none = -1;
    return parseInteger(client.records->loadString("ResVersion").value_or("")).value_or(none);
}

void onResourceVersion(ClientInstance& client, ByteReader& in) {
    const int serverVersion = in.readInt();
    const int storedVersion = storedResourceVersion(client);
    // The test for -1 keeps an absent version from counting as equal if the server itself should
    // send -1.
    if (storedVersion != -1 && storedVersion == serverVersion)
        showMenuWithResources(client);
    else
        offerDownload(client);
}

void onResourceBegin(ClientInstance& client, ByteReader& in) {
    // The counters are reset before the parts are requested, so the first part already counts from
    // zero.
    client.startMenuScreen->partsExpected = in.readShort();
    client.startMenuScreen->partsReceived = 0;
    client.requests->requestResource(ResourceStep::sendParts);
}

/// Only what is stored counts as received, so that the end can tell whether a part is missing.
void onResourcePart(ClientInstance& client, ByteReader& in) {
    const std::string path = in.readUTF();
    const Bytes bytes = in.readBytes(in.readInt());
    client.dispatcher->resourceDownloadActive = true;
    client.dialogs->closeDialog();
    // The name is the zoom and the last piece of the path: at zoom 2, "a/b/tree.png" becomes
    // "x2tree.png". Without a slash rfind gives npos, and adding 1 wraps to 0, so the whole path
    // is kept.
    const std::string name = "x" + std::to_string(client.surface->zoom) + path.substr(path.rfind('/') + 1);
    client.records->saveRecord(name, bytes);
    if (client.isPrimary()) client.records->saveRecordSecond(name, bytes);

    StartMenuScreen& menu = *client.startMenuScreen;
    // Stands after the saving, so an exception there leaves the part uncounted.
    ++menu.partsReceived;
    // The product comes first because integer division would otherwise give 0 until the end: 7 of
    // 20 parts make 700 / 20 = 35. With nothing expected the percentage stays 0 instead of
    // dividing by zero.
    menu.downloadPercent = menu.partsExpected > 0 ? menu.partsReceived * 100 / menu.partsExpected : 0;
}

void onResourceEnd(ClientInstance& client, ByteReader& in) {
    client.dispatcher->resourceDownloadActive = false;
    const std::string version = std::to_string(in.readInt());
    StartMenuScreen& menu = *client.startMenuScreen;
    client.dialogs->closeDialog();
    // With 18 of 20 parts the handler stops here, before ResVersion is written, so the next
    // comparison of versions still sees the old state.
    if (menu.partsReceived < menu.partsExpected) {
        client.logger->platformWarning("the download lacks " +
                                       std::to_string(menu.partsExpected - menu.partsReceived) + " parts");
        menu.enterStartMenuState();
        return tellOfFullDisk(client);
    }
    menu.downloadStarted = false;
    client.records->saveString("ResVersion", version);
    if (client.isPrimary()) client.records->saveStringSecond("ResVersion", version);
    client.requests->requestResource(ResourceStep::finished);
    client.system->freeMemory();
    menu.downloadDone = true;
    // Has to be cleared before showMenuWithResources, which calls loadAtlases at the end of this
    // handler.
    client.smallImages->atlasesLoaded = false;  // older pictures may be in use
    client.guard("special pictures: ", [&] { client.world->loadSpecialPictures(); });
    showMenuWithResources(client);
}

void onMusicFile(ClientInstance& client, ByteReader& in) {
    const std::string fileName = in.readUTF();
    const std::optional<Bytes> bytes = readByteBlock(in);
    // Without data no file is written and no success is announced.
    if (!bytes) return;
    client.records->saveMusicFile(fileName, *bytes);
    client.noticeMain->addChatHint("Download " + fileName + " success!");
}

void onMusicDone(ClientInstance& client, ByteReader&) {
    client.app.musicFolder->loadMusicList();
    client.app.musicFolder->requested = false;
    client.noticeMain->addChatHint("Download music success!");
}

void onSmallImage(ClientInstance& client, ByteReader& in) {
    const int imageId = in.readInt();
    client.smallImages->onSmallImage(imageId, readByteBlock(in).value_or(Bytes()));
}

/// The animation that asked for the data has left an empty template to be filled.
void onEffectData(ClientInstance& client, ByteReader& in) {
    const int file = in.readShort();
    // The format comes after the frames, so the frames are kept as raw bytes until it is known how
    // to load them.
    const Bytes frames = readByteBlock(in).value_or(Bytes());
    const int format = in.readByte();
    Bytes picture = readByteBlock(in).value_or(Bytes());
    const ImagePtr sheet = Image::decodeServerImage(client, picture);
    // Several templates can wait for the same file; each gets the frames, and they share one
    // decoded picture.
    for (const FrameImagePtr& effect : client.effectTemplates->templatesOf(file)) {
        if (format == 0)
            effect->loadFramesBFromBytes(frames);
        else
            effect->loadFramesCFromBytes(frames, format);
        effect->image = sheet;
    }
}

void onBag(ClientInstance& client, ByteReader& in) {
    const CharacterPtr owner = findCharacter(client, in.readInt());
    const int bag = in.readUnsignedByte();
    if (!owner) return;
    owner->bagId = bag;
    if (owner->savedHead != -1)
        owner->savedBag = bag;  // put on in an open shop, it stays on when that closes
    showBagEffect(client, owner);
}

void onBagFrames(ClientInstance& client, ByteReader& in) {
    const int bagId = in.readUnsignedByte();
    const IdRecordPtr received = readFrames(in);
    // An empty list does not replace frames already known. The key is the leading byte, not the id
    // inside the record.
    if (!received->recordIcon.empty()) client.idRecords->bagFrames[bagId] = received;
}

void onRecordFrames(ClientInstance& client, ByteReader& in) {
    in.readByte();
    const IdRecordPtr received = readFrames(in);
    // Only the images are replaced, not the record, so whoever holds a pointer to it sees the new
    // ones. An id that is not known is ignored.
    if (const IdRecordPtr icon = client.idRecords->findIdRecord(received->recordId))
        icon->recordIcon = received->recordIcon;
}
