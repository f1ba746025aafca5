#pragma once

#include <string>

#include "ui/listeners.h"

class DrawSurface;
class Focusable;

/// The automation as the screens below it see it: what plays along with the player.
class AutomationBase : public ActionListener {
public:
    // the world screen, at its places for it
    virtual void step() = 0;                    ///< before the world's own
    virtual void paintHud(DrawSurface& g) = 0;  ///< over the world, below the controls
    virtual int rightRowsEnd() const = 0;       ///< of its list at the right edge
    virtual void paintButtons(DrawSurface& g, int anchorX, int anchorY) = 0;
    virtual bool takeTap() = 0;
    /// Its menu opens by a tap at the top centre, where the other instance's button lies.
    virtual bool openModMenuByTap() = 0;
    virtual void takeKey(int keyCode) = 0;
    virtual bool takeCommand(const std::string& text) = 0;  ///< false when it goes on as chat
    /// Takes what was typed into a prompt of its own.
    virtual bool takeAnswer(const std::string& title, const std::string& text) = 0;
    virtual void onTarget(const Focusable& target) = 0;  ///< the player has aimed at it
    virtual void onTickerText(const std::string& text) = 0;
    virtual void leaveWheel() = 0;               ///< the player has closed its screen
    virtual void onPickListChoice(int row) = 0;  ///< where to travel

    virtual bool isOn(int action) const = 0;  ///< the feature that this action of modAction switches

    virtual void endLogin() = 0;  ///< nobody plays any more

    // the start menu
    virtual void paintMenuButton(DrawSurface& g) = 0;
    virtual void takeMenuTap() = 0;

    /// Every text that the player is told. Returns what stands there in its place.
    virtual std::string onNotice(const std::string& text) = 0;
};
