#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

class ClientInstance;
class DrawSurface;
class ModButton;

/// All touch buttons of the automation layer: the fixed ones, made at their first paint, and five of the
/// user's.
class AddOnButtons {
public:
    using ButtonPtr = std::shared_ptr<ModButton>;
    static constexpr int slotCount = 5;
    static constexpr int anySlot = -1;

    explicit AddOnButtons(ClientInstance& instance) : client(instance) {}

    void createAddOnButton(const std::string& text, int actionId, bool isText, int slot, bool save);
    void moveAddOnButton(const std::string& text, int slot);
    void removeAddOnButton(int slot);
    void saveAddOnButtons();
    void loadAddOnButtons();
    void clearAddOnButtons();
    void emptyAddOnSlots();
    void paintShortcutButtons(DrawSurface& g, int anchorX, int anchorY);
    void routeModButtonTouch();
    bool isMainButtonShown() const;

    ClientInstance& client;
    std::array<ButtonPtr, slotCount> addOnSlots;
    std::array<ButtonPtr, 3> musicButtons;  ///< back, play, next
    std::string chatButtonText;
    bool addOnsLoaded = false;
    ButtonPtr mainButton;
    ButtonPtr tab2Button;
    ButtonPtr capsuleButton;
    ButtonPtr earringButton;
    ButtonPtr zoneButton;
    ButtonPtr nextMapButton;
    ButtonPtr midMapButton;
    ButtonPtr preMapButton;

private:
    struct Shortcut;
    static const std::array<Shortcut, 3> assistShortcuts, travelShortcuts;

    int freeSlot(int slot) const;                             ///< -1 when there is none
    bool readSlots(const std::vector<std::string>& entries);  ///< false when one is damaged
    void paintShortcuts(DrawSurface& g, const std::array<Shortcut, 3>& row, int anchorX, int anchorY);
    void paintMusicButtons(DrawSurface& g);
    bool isPlainView() const;  ///< nothing but a panel lies over the world and wants the taps
    bool isInFirstTask() const;
    bool hasMusicButtons() const;
    bool openMenuByLogo();
};
