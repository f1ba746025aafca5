#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/vector.h"

class ClientInstance;
class DrawSurface;

int clanRoleFont(int role);

inline constexpr int messageButtonWidth = 40;

enum class ClanMessageKind { chat = 0, beanRequest = 1, joinRequest = 2 };

/// A line of the clan's message list.
class PanelListEntry {
public:
    explicit PanelListEntry(ClientInstance& instance) : client(instance) {}

    void updateAge();
    void paintEntry(DrawSurface& g, int x, int y);

    ClientInstance& client;
    int id = 0;
    ClanMessageKind kind = ClanMessageKind::chat;
    int senderId = 0;
    std::string senderName;
    int senderRole = 0;
    std::int64_t time = 0;  ///< seconds since 1970
    std::vector<std::string> lines;
    int highlight = 0;
    int age = 0;  ///< seconds
    int given = 0;
    int wanted = 0;
    std::vector<std::string> actions;  ///< captions of the row's buttons
};
using PanelListEntryPtr = std::shared_ptr<PanelListEntry>;

/// The clan's messages in display order.
class PanelEntryList {
public:
    static constexpr int maxEntries = 20;

    explicit PanelEntryList(ClientInstance& instance) : client(instance) {}

    /// Position -1 appends (an entry of a full list), any other inserts at the top.
    void addEntry(const PanelListEntryPtr& entry, int position, bool moveToTop);

    ClientInstance& client;
    Vector<PanelListEntryPtr> entryList;
};
