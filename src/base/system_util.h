#pragma once

#include <cstdint>
#include <string>

#include "gfx/image_ptr.h"

class ClientInstance;
class DrawSurface;

/// Clock, client type and what the server says about advertising.
class SystemUtil {
public:
    explicit SystemUtil(ClientInstance& instance) : client(instance) {}

    std::int64_t currentTimeMillis() const;
    int currentHour() const;  ///< local
    void freeMemory();        ///< after a map, a panel or a download has gone
    void openSupportLink();
    void clearAdFlag() { adFlag = 0; }
    void logMessage(const std::string& text);

    // system_util_paint.cpp: pictures and the flying texts
    ImagePtr loadImage(const std::string& path);
    /// A picture of the stored-image cache as a strip of its frames; none while it is missing.
    ImageRegionPtr loadTiledImage(const std::string& name);
    void fillDimBox(DrawSurface& g, int x, int y, int w, int h);
    void paintFlyingTexts(DrawSurface& g);

    ClientInstance& client;
    int clientType = 4;  ///< 1..7
    std::string clientSessionText;
    int adFlag = 0;
    int adLimit = 5;
    std::string adPublicId;
    std::string adText;
};
