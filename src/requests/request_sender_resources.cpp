/*
 * Asks for game data and pictures. Bulk data, icons and backgrounds go through dataConnection,
 * which prefers the second connection once it has answered; templates, frames and named images
 * stay on the main one. Downloads of resources and image sources also record which connection they
 * took. No request here is marked as awaited.
 */
#include "base/logger.h"
#include "host/client_instance.h"
#include "requests/command_codes.h"
#include "requests/request_sender.h"
#include "session/server_link.h"

void RequestSender::requestResourceData() {
    sendForData(Cmd::resourceData);
}

// Writes by hand the command and sub-command that newNotMapMessage would write, because that
// helper is bound to the main connection.
void RequestSender::requestMapData() {
    sendForData(Cmd::dataMessage).putByte(6);
}

void RequestSender::requestSkillData() {
    sendForData(Cmd::dataMessage).putByte(7);
}

void RequestSender::requestItemData() {
    sendForData(Cmd::dataMessage).putByte(8);
}

void RequestSender::requestMapTemplateData() {
    newNotMapMessage(13);
}

void RequestSender::requestMapTemplate(int mapId) {
    newNotMapMessage(10).putByte(mapId);
}

void RequestSender::requestResource(ResourceStep step, const std::vector<int>* parts) {
    const int action = static_cast<int>(step);
    client.logger->debugLog("request resource action= " + std::to_string(action));
    Request request = sendForDownload(Cmd::resource);
    request.putByte(action);
    // Other steps send the action alone, and so does sendParts without a list. An empty list is
    // different: it still writes a count of 0.
    if (step != ResourceStep::sendParts || !parts) return;
    request.putShort(static_cast<int>(parts->size()));
    for (const int part : *parts) request.putShort(part);
}

void RequestSender::requestImageSource(const std::vector<std::string>& imageIds) {
    client.logger->debugLog("IMAGE SOURCE size= " + std::to_string(imageIds.size()));
    Request request = sendForDownload(Cmd::imageSource);
    // The count comes first because the ids are texts of varying length.
    request.putShort(static_cast<int>(imageIds.size()));
    for (const std::string& id : imageIds) {
        client.logger->debugLog("gui len str " + id);
        request.putText(id);
    }
}

void RequestSender::requestIcon(int imageId) {
    // Has to come before sendForData, which chooses the connection from the state it finds at that
    // moment.
    client.serverLink->connectMainServer();
    sendForData(Cmd::smallImage).putInt(imageId);
}

void RequestSender::requestBackgroundImage(int pictureId) {
    sendForData(Cmd::bgItemImage).putShort(pictureId);
}

void RequestSender::requestMonsterTemplate(int templateId) {
    send(Cmd::monsterTemplate).putByte(templateId);
}

void RequestSender::requestEffectTemplate(int effectId) {
    send(Cmd::effectData).putShort(effectId);
}

void RequestSender::requestPartData(int bagId) {
    send(Cmd::bagFrames).putByte(bagId);
}

void RequestSender::requestIdRecord(int recordId) {
    send(Cmd::recordFrames).putByte(recordId);
}

void RequestSender::requestImageByName(const std::string& name) {
    send(Cmd::namedImage).putText(name);
}
