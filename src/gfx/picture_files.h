#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>

#include "gfx/image_ptr.h"

class ClientInstance;
class DrawSurface;
namespace platform {
struct Pixels;
}

/// The three pictures of a framed button.
struct ButtonPictures {
    ImagePtr leftCap;
    ImagePtr middle;
    ImagePtr rightCap;
};

/// The game's own picture files, and those that many painters share.
class PictureFiles {
public:
    explicit PictureFiles(ClientInstance& instance) : client(instance) {}

    void loadSharedImages();
    /// Drawn for zoom 4 and fitted; none when missing. Nothing is painted until it is unpacked, a few steps
    /// later.
    ImagePtr loadScaledImage(const std::string& path);
    ImagePtr loadZoomImage(const std::string& path);  ///< drawn for the zoom in force, or from its record
    /// The same without its texture: what comes back unpacks it, on any thread.
    std::function<std::optional<platform::Pixels>()> zoomPicture(const std::string& path);
    ImagePtr loadResImage(const std::string& path);  ///< as it is
    ImagePtr loadImage(const std::string& path) { return loadScaledImage(path); }
    /// A picture of the stored-image cache as a strip of its frames; none while it is missing.
    ImageRegionPtr loadTiledImage(const std::string& name);
    static std::string stripPng(const std::string& path);
    void paintLoadingIcon(int x, int y, DrawSurface& g);

    ClientInstance& client;
    ImagePtr loadingIconImage;
    ImagePtr keyboardImage;
    ImagePtr background;  ///< of the start menu
    std::array<ImagePtr, 3> borderImages;
    ImagePtr flare;  ///< the glow behind what is chosen or new
    ButtonPictures buttonPictures;
    ButtonPictures pressedButtonPictures;

    // popup boxes
    ImagePtr cornerPicture;      ///< 7 x 6
    ImagePtr plainStripPicture;  ///< eight pieces 10 x 10, one above the other
    ImagePtr selectedStripPicture;
    ImagePtr bubbleTailPicture;  ///< 9 x 8, under speech bubbles
};
