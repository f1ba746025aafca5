#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "world/entities.h"

class ClientInstance;
class DrawSurface;
struct BossNotice;

/// The automation's information over the world screen.
class ModHud {
public:
    explicit ModHud(ClientInstance& instance) : client(instance) {}

    void paintHud(DrawSurface& g);
    void paintMainButton(DrawSurface& g);
    void paintCrystallise(DrawSurface& g, int y);
    void paintCurrencies(DrawSurface& g, int y);
    void paintDisciple(DrawSurface& g);
    int paintBossNotices(DrawSurface& g, int y);  ///< the y of the next row
    void paintPlayers(DrawSurface& g, int y);
    void paintBossLines(DrawSurface& g);
    void paintTicker(DrawSurface& g);

    int rightRowsEnd() const;
    bool takeTap();  ///< on a row at the right edge: a boss that appeared, a player on the map

    void paintTab2Button(DrawSurface& g);
    void forgetBosses();  ///< and whom the player follows
    /// Also travels to a boss that is followed.
    void addBossNotice(const std::shared_ptr<BossNotice>& notice);
    void queueTickerText(const std::string& text);
    void scrollTicker();
    void forgetTicker() { tickerQueue.clear(), tickerRunning = false; }

    ClientInstance& client;
    bool showPlayersInZone = true;
    bool showDiscipleInfo = false;
    bool showAssistButtons = true;
    bool showTravelButtons = true;
    bool showBossLines = false;
    bool showBossNotices = true;
    std::vector<std::shared_ptr<BossNotice>> bossNotices;  ///< oldest first, at most 5
    std::vector<CharacterPtr> playersShown;                ///< by the last paint, in row order
    std::int64_t lastPetInfoRequest = 0;                   ///< of the secondary instance's paint
    std::deque<std::string> tickerQueue;
    bool tickerRunning = false;
    int tickerX = 0;
    std::int64_t tickerLastStep = 0;

private:
    int aboveCompanion() const;
    int rightRowsHeight() const;
    int rightRowsTop() const;
    int endOfRightRow(int y) const;
    void choosePlayer(const CharacterPtr& chosen);
};
