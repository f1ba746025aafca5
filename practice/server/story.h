#pragma once

#include <string>

#include "practice/world/tables.h"

/// Tasks, achievements and the collection of monster cards: what players get for what they do.
namespace practice {

class Session;
struct Player;

void sendTask(Session& session, const Player& player);
void sendWhatIsNew(Session& session);  ///< once the player is in the world
void sayWhatToDo(Session& session);
/// Leads to the prey, or through the exits to the map of the next step.
void showTheWay(Session& session);
void keepShowingTheWay(Session& session);  ///< other prey may be nearer by now
/// Whoever does something that the task asks for gets on with it.
void noteDeed(Session& session, Deed deed, int target);
std::string replyOf(const Player& player, int npc);  ///< to whom the task leads there; else empty
int wantedItem(const Player& player);                ///< what monsters drop for the task; 0 none
/// True, and a word to the player, while the client opens no door outside for him.
bool isKeptAtHome(Session& session);
void sendAchievements(Session& session);

}  // namespace practice
