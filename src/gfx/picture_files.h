#pragma once

#include <array>
#include <string>

#include "gfx/image_ptr.h"

class ClientInstance;
class DrawSurface;

/// The game's own picture files, and those that many painters share.
class PictureFiles {
public:
    explicit PictureFiles(ClientInstance& instance) : client(instance) {}

    void loadSharedImages();
    ImagePtr loadScaledImage(const std::string& path);  ///< drawn for zoom 4 and fitted; none when missing
    ImagePtr loadZoomImage(const std::string& path);    ///< drawn for the zoom in force, or from its record
    ImagePtr loadResImage(const std::string& path);     ///< as it is
    static std::string stripPng(const std::string& path);
    void paintLoadingIcon(int x, int y, DrawSurface& g);

    ClientInstance& client;
    ImagePtr loadingIconImage;
    ImagePtr keyboardImage;
    std::array<ImagePtr, 3> borderImages;
};
