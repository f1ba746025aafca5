#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/listeners.h"
#include "ui/screen.h"

class TextField;

/// A form over the running world: a box with a title and fields one below the other, two buttons under it.
class FormDialog : public Screen, public ActionListener {
public:
    explicit FormDialog(ClientInstance& instance) : Screen(instance) {}

    bool isInGame() const override { return true; }
    void keyPress(int key) override;  ///< goes to the field that has the focus
    void update() override;
    void paint(DrawSurface& g) override;

    std::vector<std::shared_ptr<TextField>> fields;  ///< from top to bottom
    std::vector<std::string> lines;                  ///< the title
    int boxX = 0;
    int boxY = 0;
    int boxWidth = 0;
    int boxHeight = 0;

protected:
    static constexpr int fieldPitch = 35;

    int layTitle(const std::string& title, int font);  ///< the height of its lines
    void layFields(int count, int top);                ///< new ones
    void layButtons(const std::string& leave, int leaveId, const std::string& confirm, int confirmId);
    void focusOnly(int index);  ///< -1: none until the next step gives the last one the focus back

    int focusIndex = 0;  ///< the field that is typed into
};
