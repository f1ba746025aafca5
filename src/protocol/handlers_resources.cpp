/*
 * Takes in what the server sends about client type, data and image check bytes, and keeps part of
 * it in the record store. The client type decides whether old records are wiped and a restart is
 * asked for; the resource data goes through readDataBlocks, after which the login screen's pending
 * flag is cleared and readiness is checked. The check bytes go to the two image sources,
 * background and small. In these handlers the order of steps matters, as records are wiped before
 * new ones are written and flags change only after the data is read. The remaining handlers leave
 * their parameters unnamed.
 */
#include "protocol/handlers_resources.h"

#include "base/byte_reader.h"
#include "base/not_built.h"
#include "base/record_store.h"
#include "base/system_util.h"
#include "gfx/draw_surface.h"
#include "gfx/small_image_source.h"
#include "gfx/text_table.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "host/main.h"
#include "protocol/dispatch_data.h"
#include "screens/login_form_screen.h"
#include "world/bg_image_layer.h"
#include "world/game_data.h"

// A short gives the length, and that many bytes replace the whole earlier list rather than adding
// to it.
void onBgImageCheckBytes(ClientInstance& client, ByteReader& in) {
    const Bytes bytes = in.readBytes(in.readShort());
    client.bgImages->pictureCheckBytes.assign(bytes.begin(), bytes.end());
}

/// A client without downloaded resources drops what an older one may have left, and must start again.
void onClientType(ClientInstance& client, ByteReader& in) {
    // The only field this handler reads; the zoom saved below comes from the client's own surface.
    const int type = in.readByte();
    client.main->typeClient = client.system->clientType = type;
    // Decided before anything is deleted or saved, and used twice. Nothing here writes ResVersion,
    // so a further message of this kind wipes the records again as long as that record is absent.
    const bool isFresh = !client.records->loadString("ResVersion");
    // Must come before the two saves below, or it would delete the client type and zoom level just
    // written.
    if (isFresh) client.records->deleteAllRecords();
    client.records->saveInt("clienttype", type);
    client.records->saveInt("lastZoomlevel", client.surface->zoom);
    constexpr int restartText = 246;
    constexpr int exitAction = 8885;
    // Comes last, so the new records are already saved when the dialog offers to exit.
    if (isFresh) client.canvas->showCommandDialog(client.texts->text(restartText), exitAction);
}

// Reads the data with StoreCopy::yes, then records its version. If reading throws, the version
// record keeps its old value and the login screen still counts the data as pending.
void onResourceData(ClientInstance& client, ByteReader& in) {
    readDataBlocks(client, in, StoreCopy::yes);
    client.records->saveInt("VTdataVersion", client.gameData->versions.data);
    // Cleared before checkDataReady, so that the check finds this part no longer pending.
    client.loginScreen->pendingData = false;
    checkDataReady(client);
}

// The same layout as the background check bytes, a short length and then the bytes, but handed
// over without conversion.
void onSmallImageCheckBytes(ClientInstance& client, ByteReader& in) {
    client.smallImages->setCheckBytes(in.readBytes(in.readShort()));
}

void onResource(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onResourceVersion(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onResourceBegin(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onResourcePart(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onResourceEnd(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMusicFile(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onMusicDone(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onSmallImage(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onEffectData(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBag(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onBagFrames(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}

void onRecordFrames(ClientInstance&, ByteReader&) {
    NOT_BUILT();
}
