#pragma once

#include <string>
#include <vector>

#include "screens/form_dialog.h"

/// The server asks the player to type something in, most often how many pieces to buy.
class BuyQuantityDialog : public FormDialog {
public:
    explicit BuyQuantityDialog(ClientInstance& instance) : FormDialog(instance) {}

    void showBuyQuantity(int count, const std::string& title);
    void setBuyLimit(int min, int max, const std::string& message);
    void layOut(const std::string& title);
    void submitFields();
    bool isFieldValid(int index);  ///< says why not

    void keyPress(int key) override;
    void updateKey() override;
    void perform(int actionId, const CommandParam& param) override;

    int fieldCount = 0;
    bool limitSet = false;  ///< the first field takes minQuantity to maxQuantity
    int minQuantity = 0;
    int maxQuantity = 0;
    std::string limitMessage;  ///< shown when nothing may be bought; empty for the built-in text
};
