#pragma once

#include "world/entities.h"

class ClientInstance;

/// Looks items up in the local player's bag and uses them. A bag index is the number that the server expects.
class BagItemHelper {
public:
    explicit BagItemHelper(ClientInstance& instance) : client(instance) {}

    int bagIndexOfItem(int templateId) const;  ///< -1 when the bag has none
    ItemPtr bagItemAt(int bagIndex) const;
    int bagIconOfItem(int templateId) const;  ///< -1 when the bag has none
    void useItemById(int templateId);
    void useEarrings();
    bool isAutoItemCandidate(const Item& item) const;
    /// One step of turning gold bars into gold. False when there is enough gold or no bar is left.
    bool sellGoldStep();

    ClientInstance& client;
};
