#pragma once

#include <cstdint>
#include <memory>
#include <string>

class ClientInstance;
class DrawSurface;

/// The server's announcement that a boss has appeared.
struct BossNotice {
    /// None when the text has not the shape of an announcement.
    static std::shared_ptr<BossNotice> parseBossNotice(ClientInstance& client, const std::string& text);
    void paintBossNotice(ClientInstance& client, DrawSurface& g, int x, int y);  ///< right-aligned

    std::string bossName;
    std::string mapName;
    int mapId = -1;  ///< -1 when no map has that name
    std::int64_t seenAt = 0;
    int paintedWidth = 0;  ///< of the last painted line; taps are tested against it
};

using BossNoticePtr = std::shared_ptr<BossNotice>;
