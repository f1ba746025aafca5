#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "panels/panel_kind.h"
#include "ui/command_ptr.h"
#include "ui/dialogs.h"
#include "world/entities.h"

class ByteReader;
class ClientInstance;

// Fields that many messages have.

/// HP, money, power: kept to what the game can count with, so that no sum or percentage of them overflows.
std::int64_t readAmount(ByteReader& in);
std::int64_t readShortAmount(ByteReader& in);  ///< as wide as the settings say

/// 0 to 2; tables go by it, so another number is taken for 0.
int readRace(ByteReader& in);

/// The rest of a message: menu entries that all do the same. The tag logs where it breaks off.
std::vector<CommandPtr> readCaptions(ClientInstance& client, ByteReader& in, const char* tag,
                                     canvasAction::Id action);

/// Somebody who needn't be on the map.
CharacterPtr readPerson(ClientInstance& client, ByteReader& in);

/// Some servers leave out what stands at the end.
int readShortOr(ByteReader& in, int absent);

/// The title of a panel's tab: one or two lines.
TabTitle readTabTitle(ByteReader& in);
