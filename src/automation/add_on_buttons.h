#pragma once

#include <array>
#include <memory>
#include <string>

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

    void initButtonLists();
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
    int lastItemId = -1;  ///< the item that every item button uses: that of the newest one
    bool addOnsLoaded = false;
    ButtonPtr mainButton;
    ButtonPtr tab2Button;
    ButtonPtr capsuleButton;
    ButtonPtr earringButton;
    ButtonPtr zoneButton;
    ButtonPtr nextMapButton;
    ButtonPtr midMapButton;
    ButtonPtr preMapButton;
};
