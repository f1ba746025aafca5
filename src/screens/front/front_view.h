#pragma once

#include <string>

class ActionListener;
class ClientInstance;
class DrawSurface;

// What the screens before the world have in common: a backdrop that passes by, two texts in the corner, and
// the automatic login, which walks from one to the next.

void startFrontView(ClientInstance& client);
/// A map that is entered without a background of its own gets one by chance.
void chooseMapBackground(ClientInstance& client);
void moveFrontView(ClientInstance& client);  ///< one step to the right; after some screens it starts again
void paintCornerTexts(ClientInstance& client, DrawSurface& g, const std::string& version);

/// Who leaves as a guest doesn't come back.
namespace guestAnswer {
inline constexpr int leave = 10019;
inline constexpr int stay = 10020;
}  // namespace guestAnswer
void askGuestToLeave(ClientInstance& client, ActionListener& listener);

/// Any server may put another address behind a name that the player knows. True when he is asked first; "Có"
/// is the action with that address.
bool askBeforeNewServer(ClientInstance& client, ActionListener& listener, int action);

bool isBeforeLogin(const ClientInstance& client);  ///< on a screen where nobody has logged in yet
void autoLoginStep(ClientInstance& client);        ///< back into the game after a lost connection
