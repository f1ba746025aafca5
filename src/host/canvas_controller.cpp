#include "host/canvas_controller.h"

#include <exception>
#include <optional>
#include <string>

#include "automation/mod_config.h"
#include "base/logger.h"
#include "base/not_built.h"
#include "base/record_store.h"
#include "base/text_scrambler.h"
#include "gfx/draw_surface.h"
#include "gfx/image.h"
#include "host/app.h"
#include "host/client_instance.h"

void CanvasController::start() {
    NOT_BUILT();
}

void CanvasController::initialise() {
    NOT_BUILT();
}

void CanvasController::resetViewForDialog() {
    NOT_BUILT();
}

void CanvasController::clearPointerState() {
    NOT_BUILT();
}

ImagePtr CanvasController::loadScaledImage(const std::string& path) {
    try {
        return Image::createScaledImage(client, stripPng("res/x4" + path));
    } catch (const std::exception&) {
        return nullptr;
    }
}

ImagePtr CanvasController::loadZoomImage(const std::string& path) {
    const std::string zoomFolder = "x" + std::to_string(client.surface->zoom);
    const std::string resource = stripPng("res/" + zoomFolder + path);
    try {
        return Image::createImage(client, resource);
    } catch (const std::exception& missing) {
        try {
            std::optional<Bytes> stored =
                client.records->loadRecord(zoomFolder + resource.substr(resource.rfind('/') + 1));
            if (!stored) return nullptr;
            TextScrambler::imageByteFlip(*stored, client.app.modConfig->imageFlip);
            return Image::createImageFromBytes(client, *stored, 0, static_cast<int>(stored->size()));
        } catch (const std::exception&) {
            client.logger->logError("Loi ham khong tim thay a: " + std::string(missing.what()));
            return nullptr;
        }
    }
}

ImagePtr CanvasController::loadResImage(const std::string&) {
    NOT_BUILT();
}

std::string CanvasController::stripPng(const std::string&) {
    NOT_BUILT();
}
