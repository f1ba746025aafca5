#pragma once

#include <array>
#include <string>
#include <utility>
#include <vector>

#include "gfx/image_ptr.h"

class ClientInstance;
class DrawSurface;

/// The pictures behind the world and the front-end screens: layers that move with the camera, the nearest
/// first.
class Backdrop {
public:
    struct Sun {
        ImagePtr image;
        int x = 0;
        int y = 0;
    };

    explicit Backdrop(ClientInstance& instance) : client(instance) {}

    void loadBackground(int kind);
    void loadEntranceBackground();  ///< of the screens before the game
    void layoutBackdropLayers(int kind);

    // backdrop_paint.cpp: layers, bands, suns
    void paintMapBackdrop(DrawSurface& g);
    void paintBackdropLayer(DrawSurface& g, int layer, int shift, int colourAbove = -1, int colourBelow = -1);
    void fillBackdropBand(DrawSurface& g, int colour, int x, int y, int w, int h, int shift);
    void paintSun(DrawSurface& g);
    void paintSecondSun(DrawSurface& g);

    ClientInstance& client;
    int backdropKind = -1;
    int layerCount = 0;
    std::vector<ImagePtr> layerImages;
    std::vector<int> layerWidths;
    std::vector<int> layerHeights;
    std::vector<int> layerTopColours;
    std::vector<int> layerBottomColours;
    std::array<int, 5> layerY = {};
    std::array<int, 5> layerShiftX = {1, 2, 3, 7, 8};  ///< the camera's x is shifted right by this many bits
    std::array<int, 5> layerScroll = {};               ///< a layer that drifts on its own
    std::array<int, 5> layerScrollStep = {};
    int groundOffset = 0;  ///< how far characters and map objects stand below their map position
    Sun sun;
    Sun sun2;
    ImagePtr treeImage;
    std::array<Sun, 7> extraImages;
    ImagePtr lowGraphicsStrip;
    bool backdropReady = false;
    bool fullBackdrop = false;  ///< layers are loaded, not only the strip
    bool flashEnabled = false;
    bool flashing = false;
    int flashCount = 0;

private:
    // backdrop.cpp
    void startKind(int kind);
    void loadLayers();
    void unpackLayers();
    std::string layerPath(std::size_t layer) const;
    ImagePtr loadPicture(const std::string& path);
    void loadSuns();
    std::string withVariant(const std::string& path) const;

    using RecentPicture = std::pair<std::string, ImagePtr>;
    std::vector<RecentPicture> recentPictures;  ///< the latest last

    // backdrop_paint.cpp
    bool paintLayers(DrawSurface& g);
    bool paintStrip(DrawSurface& g);
    void paintSky(DrawSurface& g, int layer, int shift, int horizon);
    void paintDarkSky(DrawSurface& g);
    void paintMapExtras(DrawSurface& g, int layer);
    void fillScreen(DrawSurface& g, int colour);
    int bandColour(int colour, int layer, const std::vector<int>& edgeColours) const;
    int lift(int shift) const;
    bool isWorldShown() const;
    bool isSkyDark() const;
};
