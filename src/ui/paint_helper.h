/*
 * Draws the command bar, frames and text boxes onto a surface that the caller passes to each paint
 * call. Between calls the painter keeps six pictures, the bar height and a reference to its client
 * instance, which must outlive it.
 */
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "gfx/image_ptr.h"

class ClientInstance;
class Command;
class DrawSurface;

/// Frames, boxes and the command bar at the bottom of the screen.
class PaintHelper {
public:
    static constexpr int frameFill = 0xF0E6C3;
    static constexpr int bubbleColour = 0x3C1400;

    explicit PaintHelper(ClientInstance& instance) : client(instance) {}

    void loadFrameImages();
    // Screen::paint passes its commands as they stand, so any of the three may be empty.
    void paintCommandBar(DrawSurface& g, const std::shared_ptr<Command>& left,
                         const std::shared_ptr<Command>& centre, const std::shared_ptr<Command>& right);
    void paintTabFrame(int x, int y, int w, int h, DrawSurface& g);
    void paintBorderBox(int x, int y, int w, int h, DrawSurface& g);
    void paintBoxFrame(int x, int y, int w, int h, DrawSurface& g);
    void paintTextBox(DrawSurface& g, int x, int y, int w, int h, const std::vector<std::string>& lines);

    ClientInstance& client;
    std::array<ImagePtr, 6> framePictures;
    int barHeight = 24;
};
