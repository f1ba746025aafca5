#pragma once

class ClientInstance;
class DrawSurface;

enum class BoxStyle {
    flat,    ///< filled with the given colour, small curved corners
    framed,  ///< built of strip pieces; colour 1 takes the selected look, any other the plain one
};

/// The framed box behind nearly every text box.
void paintPopupBox(ClientInstance& client, DrawSurface& g, int x, int y, int w, int h, int colour,
                   BoxStyle style);
/// Translucent, white while pressed, else black.
void paintRoundBox(DrawSurface& g, int x, int y, int w, int h, bool pressed);
