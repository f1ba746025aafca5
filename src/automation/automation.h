/*
 * Declares the one object through which the screens reach the automation, as an implementation of
 * AutomationBase. It keeps no state of its own besides the instance, so the calls depend on what
 * the instance's parts hold.
 */
#pragma once

#include "ui/automation_base.h"

class ClientInstance;

/// Hands on to the parts of the automation what the screens ask of it.
class Automation : public AutomationBase {
public:
    explicit Automation(ClientInstance& instance) : client(instance) {}

    void perform(int actionId, const CommandParam& param) override;
    void step() override;
    void paintHud(DrawSurface& g) override;
    int rightRowsEnd() const override;
    void paintButtons(DrawSurface& g, int anchorX, int anchorY) override;
    bool takeTap() override;
    bool openModMenuByTap() override;
    void takeKey(int keyCode) override;
    bool takeCommand(const std::string& text) override;
    bool takeAnswer(const std::string& title, const std::string& text) override;
    void onTarget(const Focusable& target) override;
    void onTickerText(const std::string& text) override;
    void endLogin() override;
    void paintMenuButton(DrawSurface& g) override;
    void takeMenuTap() override;
    void leaveWheel() override;
    void onPickListChoice(int row) override;
    bool isOn(int action) const override;
    // The returned text takes the place of the one passed in.
    std::string onNotice(const std::string& text) override;

    // Held by reference: the instance must outlive this object.
    ClientInstance& client;
};
