#pragma once

#include <string>
#include <vector>

#include "ui/listeners.h"
#include "ui/screen.h"
#include "ui/text_field.h"

/// The form for prepaid phone cards, over the running world.
class CardTopUpScreen : public Screen, public ActionListener {
public:
    explicit CardTopUpScreen(ClientInstance& instance)
        : Screen(instance), serialField(instance), codeField(instance) {}

    void reset();  ///< lays the form out anew, with empty fields; before each opening
    void switchToMe() override;
    void keyPress(int key) override;
    void update() override;
    void updateKey() override;
    void paint(DrawSurface& g) override;
    void perform(int actionId, const CommandParam& param) override;

    TextField serialField;
    TextField codeField;
    int boxX = 0;
    int boxY = 0;
    int boxWidth = 0;
    int boxHeight = 0;
    std::vector<std::string> lines;
    void focusField(int index);
    int focusIndex = 0;  ///< 0 serial number, 1 code
};
