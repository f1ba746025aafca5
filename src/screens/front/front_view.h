#pragma once

#include <string>

class ClientInstance;
class DrawSurface;

// What the screens before the world have in common: a backdrop that passes by, and two texts in the corner.

void startFrontView(ClientInstance& client);
/// A map that is entered without a background of its own gets one by chance.
void chooseMapBackground(ClientInstance& client);
void moveFrontView(ClientInstance& client);  ///< one step to the right; after some screens it starts again
void paintCornerTexts(ClientInstance& client, DrawSurface& g, const std::string& version);
