#pragma once

#include <string>
#include <vector>

class ClientInstance;
class DrawSurface;

inline constexpr int boxLineHeight = 20;

enum class BoxStyle {
    flat,    ///< filled with the given colour, small curved corners
    framed,  ///< built of strip pieces; colour 1 takes the selected look, any other the plain one
};

/// The framed box behind nearly every text box.
void paintPopupBox(ClientInstance& client, DrawSurface& g, int x, int y, int w, int h, int colour,
                   BoxStyle style);
/// A dialog's framed box in the middle of the screen, with lines of text from its top on.
void paintLinedBox(ClientInstance& client, DrawSurface& g, int x, int y, int w, int h,
                   const std::vector<std::string>& lines);
/// Translucent, white while pressed, else black.
void paintRoundBox(DrawSurface& g, int x, int y, int w, int h, bool pressed);
