#pragma once

class ClientInstance;

struct WhiteFlash {
    bool on = false;
    int pos = 0;  ///< grows while the screen is white, then runs from -1 down to -20
    int speed = 0;
    int reach = 0;  ///< screen x of the flash point
};

/// A great figure that the server lets appear over the map.
struct Summon {
    bool pending = false;   ///< the flashes that lead to it run
    bool appear = false;    ///< they end with the figure appearing, not vanishing
    bool viewHeld = false;  ///< the camera stays above the point, the menu takes no keys
    int frame = 0;          ///< steps of the running flashes, whoever started them
    bool altKind = false;
    int map = -1;  ///< nowhere yet
    int zone = 0;
    int x = 0;
    int y = 0;
};

/// What happens to the whole view: flashes, the dark sky, the summoned figure, the great machine's blast.
class SkyEvents {
public:
    static constexpr int blastMap = 120;
    static constexpr int blinkingSteps = 50;  ///< of the flashes that end in a white screen

    explicit SkyEvents(ClientInstance& instance) : client(instance) {}

    void startWhiteFlash(int worldX, int worldY);
    void startDarkSky();
    void beginSummon(bool withEffect);
    void beginDismiss();
    void showSummonAt(int worldX, int worldY);
    void endSummon();
    void settleSummon();
    void updateFlashes();
    void updateWhiteFlash();
    void updateEventBlast();
    bool isFlashing() const;    ///< a skill's flashes, or those before a summoned figure
    bool isSummonHere() const;  ///< a great figure stands, or is about to appear, in this zone of this map
    bool isSummonViewHeld() const { return summon.viewHeld; }
    void forget();  ///< with the character

    ClientInstance& client;
    WhiteFlash flash;
    Summon summon;
    bool blindFlash = false;   ///< flashes that end in a white screen, until the player's blindness ends
    bool screenFlash = false;  ///< the same flashes for a skill of the player; end by themselves
    bool darkSky = false;
    int darkSkyColour = 0;
    bool tickerDark = false;  ///< an alarm runs along the bottom edge
    bool eventBlast = false;
    int eventBlastTicks = 0;
};
