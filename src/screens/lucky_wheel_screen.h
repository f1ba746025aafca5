#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "gfx/image_ptr.h"
#include "ui/screen.h"

/// One capsule of the wheel.
struct WheelSlot {
    int x = 0;
    int y = 0;
    int targetX = -999;
    int targetY = -999;  ///< -999: not picked
    int pathIndex = 0;
    int vSpeed = 0;
    int hSpeed = 0;
    int hDir = 0;
    int icon = 0;  ///< the capsule, later the prize
    bool visible = true;
    bool landed = false;
    bool revealed = false;
};

enum class WheelState { circling, picking, spinning, prizesArriving, prizesShown, panelSliding };

enum class WheelButton { none = -1, spin = 0, close = 1, automatic = 2 };

/// The wheel that picks and spins by itself: what it does next, and when.
struct AutoSpin {
    enum class Step { begin, pick, press, judge, next };

    bool on = false;
    bool stopRequest = false;  ///< ends after the running cycle
    Step step = Step::begin;
    std::int64_t wakeTime = 0;
    int slot = 0;
    int nextStart = 0;        ///< slot with which the next cycle starts
    bool askedAgain = false;  ///< has pressed for a new wheel at a cycle's end once
};

/// A game of chance that the server opens over the world: pick capsules, spin, see the prizes.
class LuckyWheelScreen : public Screen {
public:
    static constexpr int pathPoints = 175;
    /// Body frames of the player during the spin: twenty of one pose, then the last.
    static constexpr std::array<int, 21> poseFrames = {19, 19, 19, 19, 19, 19, 19, 19, 19, 19, 19,
                                                       19, 19, 19, 19, 19, 19, 19, 19, 19, 20};
    static constexpr std::array<int, 12> glowFrames = {0, 0, 0, 1, 1, 1, 2, 2, 2, 3, 3, 3};

    explicit LuckyWheelScreen(ClientInstance& instance) : Screen(instance) {}

    void prepare();  ///< pictures and buttons, at the first use
    void startWheel(const std::vector<int>& capsuleIcons, int currency, int price, int ticketTemplateId);
    void setPrizes(const std::vector<int>& icons);

    void switchToMe() override;
    void update() override;
    void updateKey() override;
    void paint(DrawSurface& g) override;

    void initWheelPath();
    void computeWheelPath();
    void handleWheelTouch();
    bool pickCapsule(int index);  ///< false: the wheel has no such capsule
    void pressWheelButton(WheelButton button);
    void pressSpin();
    void countTickets();
    int ticketsUsed() const;
    int paidCount() const;
    void startAutoSpin();
    void stepAutoSpin();

    std::vector<WheelSlot> slots;
    WheelState state = WheelState::circling;
    int currencyKind = 0;  ///< 0 gold, else gems
    int radius = 0;
    int centreX = 0;
    int centreY = 0;
    std::array<int, pathPoints> pathX{};
    std::array<int, pathPoints> pathY{};
    int landingY = 0;
    WheelButton highlightedButton = WheelButton::none;
    int tickets = 0;
    int pricePerCapsule = 0;
    std::int64_t cost = 0;
    int ticketItemId = 0;
    int poseIndex = 0;
    int glowIndex = 0;
    int glowFrame = 0;
    int panelX = 0;
    int panelY = -40;
    int panelW = 230;
    int panelH = 40;
    int panelSpeed = 0;
    std::vector<int> prizeIcons;
    std::int64_t circleEndTime = 0;
    std::int64_t requestTime = 0;
    bool glowOn = false;
    bool requestSent = false;
    AutoSpin autoSpin;

    bool prepared = false;
    int buttonY = 0;
    std::array<int, 3> buttonX{};
    ImageRegionPtr glowStripSmall;
    ImageRegionPtr glowStripLarge;
    ImagePtr closeIcon;
    ImagePtr againIcon;
};
