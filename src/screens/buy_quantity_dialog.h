#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/listeners.h"
#include "ui/screen.h"

class TextField;

/// The server asks the player to type something in, most often how many pieces to buy. The world stays behind
/// it.
class BuyQuantityDialog : public Screen, public ActionListener {
public:
    explicit BuyQuantityDialog(ClientInstance& instance) : Screen(instance) {}

    void showBuyQuantity(int count, const std::string& title);
    void setBuyLimit(int min, int max, const std::string& message);
    void layOut(const std::string& title);
    void selectField(int index);
    void submitFields();
    bool isFieldValid(int index);  ///< says why not

    void switchToMe() override;
    void keyPress(int key) override;
    void update() override;
    void updateKey() override;
    void paint(DrawSurface& g) override;
    void perform(int actionId, const CommandParam& param) override;

    std::vector<std::shared_ptr<TextField>> fields;
    int fieldCount = 0;
    std::vector<std::string> lines;
    int boxX = 0;
    int boxY = 0;
    int boxWidth = 0;
    int boxHeight = 0;
    int selectedIndex = 0;
    bool limitSet = false;  ///< the first field takes minQuantity to maxQuantity
    int minQuantity = 0;
    int maxQuantity = 0;
    std::string limitMessage;  ///< shown when nothing may be bought; empty for the built-in text
};
