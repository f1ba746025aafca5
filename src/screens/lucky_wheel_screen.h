#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "gfx/image_ptr.h"
#include "ui/screen.h"

/// One capsule of the wheel, in world pixels.
struct WheelSlot {
    static constexpr int notPicked = -999;

    bool isPicked() const { return targetY != notPicked; }

    int x = 0;
    int y = 0;
    int targetX = 0;
    int targetY = notPicked;
    int ringPoint = 0;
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
    enum class Step { pick, spin, judge };

    bool on = false;
    bool running = false;  ///< a cycle that has begun is played to its end
    Step step = Step::pick;
    std::int64_t wakeTime = 0;
    int slot = 0;
};

/// A game of chance that the server opens over the world: pick capsules, spin, see the prizes.
class LuckyWheelScreen : public Screen {
public:
    /// Body frames of the player during the spin: twenty of one pose, then the last.
    static constexpr std::array<int, 21> poseFrames = {19, 19, 19, 19, 19, 19, 19, 19, 19, 19, 19,
                                                       19, 19, 19, 19, 19, 19, 19, 19, 19, 20};
    static constexpr std::array<int, 12> glowFrames = {0, 0, 0, 1, 1, 1, 2, 2, 2, 3, 3, 3};

    explicit LuckyWheelScreen(ClientInstance& instance) : Screen(instance) {}

    void startWheel(const std::vector<int>& capsuleIcons, int currency, int price, int ticketTemplateId);
    void setPrizes(const std::vector<int>& icons);

    void switchToMe() override;
    bool isInGame() const override { return true; }
    bool takesDigits() const override { return true; }
    void onHide() override;
    void update() override;
    void updateKey() override;
    void keyPress(int key) override;

    void pickCapsule(int index);
    void pressWheelButton(WheelButton button);
    void pressSpin();
    void countTickets();
    int ticketsUsed() const;
    int paidCount() const;
    void stopAutoSpin();  ///< at once; its button lets the round be played to its end

    // lucky_wheel_paint.cpp: capsules, money, buttons, prizes
    void paint(DrawSurface& g) override;
    bool showsNotices() const override { return true; }

    std::vector<WheelSlot> slots;
    WheelState state = WheelState::circling;
    int currencyKind = 0;  ///< 0 gold, else gems
    int radius = 0;
    int centreY = 0;
    int landingY = 0;
    WheelButton highlightedButton = WheelButton::none;
    int tickets = 0;
    int pricePerCapsule = 0;
    std::int64_t cost = 0;
    int ticketItemId = 0;
    int poseIndex = 0;
    int glowIndex = 0;
    int panelY = 0;
    int panelSpeed = 0;
    std::vector<int> prizeIcons;
    std::int64_t circleEndTime = 0;
    std::int64_t requestTime = 0;
    bool glowOn = false;
    bool requestSent = false;
    AutoSpin autoSpin;

private:
    struct Pictures {
        ImageRegionPtr beam;
        ImageRegionPtr burst;
        ImagePtr closeIcon;
        ImagePtr againIcon;
    };

    void prepare();  ///< pictures and buttons, at the first use
    int landedCount() const;
    int panelRestY() const;
    void circle();
    void dropPicked();
    void spin();
    void showPrizes();
    void collectPrizes();
    void handleWheelTouch();
    void close();
    void toggleAutoSpin();
    void stepAutoSpin();

    void paintCapsules(DrawSurface& g);
    void paintGlow(DrawSurface& g);
    void paintMoney(DrawSurface& g);
    void paintCost(DrawSurface& g);
    void paintPrizes(DrawSurface& g);
    void paintButtons(DrawSurface& g);

    bool prepared = false;
    Pictures pictures;
    int buttonY = 0;
    std::array<int, 3> buttonX{};
};
