#pragma once

#include <string>

#include "ui/listeners.h"
#include "ui/screen.h"
#include "ui/text_field.h"

/// Account name and password, and the wait for the answer to the login.
class LoginFormScreen : public Screen, public ActionListener {
public:
    static constexpr int okAction = 2008;
    static constexpr int loginAction = 2009;  ///< at the address that it carries
    static constexpr int registerAction = 2010;

    explicit LoginFormScreen(ClientInstance& instance)
        : Screen(instance), accountField(instance), passwordField(instance) {}

    // login_form_screen.cpp: login, records, keys
    void reset();  ///< builds the form anew from the records
    void ensureMade() {
        if (!made) reset();
    }
    bool isLogin() const override { return true; }
    void switchToMe() override;
    void onHide() override;
    void keyPress(int key) override;
    void update() override;
    void updateKey() override;
    void perform(int actionId, const CommandParam& param) override;
    void loginWithStoredAccount();  ///< the player asks for it
    /// Only where the player has sent his login before; anywhere else the start menu waits for his tap.
    void loginUnasked();
    void refillFromRecords();
    bool waiting() const;        ///< a login answer is awaited: no input
    bool isBeingFilled() const;  ///< something else is typed than the login that is remembered
    void focusField(int index);
    void openRegistration();
    void logout();
    void leaveGuestAccount();  ///< for good

    // login_form_paint.cpp: box, fields, remembered accounts
    void paint(DrawSurface& g) override;

    bool made = false;  ///< the start menu clears it, so that the next use builds the form anew
    TextField accountField;
    TextField passwordField;
    int focusIndex = 0;  ///< 0 account, 1 password
    int fieldWidth = 160;
    CommandPtr okCommand;
    CommandPtr registerCommand;
    int boxX = 0;
    int boxTop = 0;

private:
    void loginAt(const std::string& address);
    void sendLogin();
    void takeTyped();
    void updateFields();
    void updateAccountList();
    void placeSoftKeys();

    void paintAccountList(DrawSurface& g);
    void paintForm(DrawSurface& g);

    std::string boxTitle;  ///< kept, so that a frame asks for no memory
};
