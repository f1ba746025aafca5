#pragma once

#include "screens/form_dialog.h"

/// The form for prepaid phone cards.
class CardTopUpScreen : public FormDialog {
public:
    explicit CardTopUpScreen(ClientInstance& instance) : FormDialog(instance) {}

    void reset();  ///< lays the form out anew, with empty fields; before each opening
    void switchToMe() override;
    void updateKey() override;
    void perform(int actionId, const CommandParam& param) override;

    std::shared_ptr<TextField> serialField, codeField;  ///< the two of the form
};
