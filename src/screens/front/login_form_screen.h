#pragma once

#include <cstdint>
#include <string>

#include "ui/listeners.h"
#include "ui/screen.h"
#include "ui/text_field.h"

/// Account name and password, and the login itself, which takes what the account manager holds.
class LoginFormScreen : public Screen, public ActionListener {
public:
    static constexpr int okAction = 2008;
    static constexpr int removeAccountAction = 2009;
    static constexpr int keepAccountAction = 2010;

    explicit LoginFormScreen(ClientInstance& instance)
        : Screen(instance), accountField(instance), passwordField(instance) {}

    // login_form_screen.cpp: login, records, keys
    void reset();  ///< builds the form anew from the records
    void ensureMade() {
        if (!made) reset();
    }
    void switchToMe() override;
    void onHide() override;
    void keyPress(int key) override;
    void update() override;
    void updateKey() override;
    void perform(int actionId, const CommandParam& param) override;
    std::string storedPlayer() const;   ///< whom loginWithStoredAccount logs in; empty for nobody
    std::string serverAddress() const;  ///< "host:port" to which a login would go now
    void loginWithStoredAccount();      ///< the player asks for it
    /// Only where the player has sent his login before; anywhere else the start menu waits for his tap.
    void loginUnasked();
    void rememberTypedLogin();
    void refillFromRecords();
    bool isDataAwaited() const { return pendingData || pendingItems || pendingMapTemplates || pendingSkills; }
    void focusField(int index);
    void openRegistration();
    void logout();

    // login_form_paint.cpp: box, fields, remembered accounts
    void paint(DrawSurface& g) override;

    bool made = false;  ///< the start menu clears it, so that the next use builds the form anew
    TextField accountField;
    TextField passwordField;
    int focusIndex = 0;  ///< 0 account, 1 password
    int fieldWidth = 160;
    bool remember = true;
    bool guestLogin = false;
    CommandPtr okCommand;
    int boxX = 0;
    int boxTop = 0;

    // These outlive a rebuilt form.
    bool waiting = false;  ///< a login answer is awaited: no input
    std::string serverName;
    int retrySeconds = 0;
    std::int64_t retryStart = 0;
    std::int64_t retryNow = 0;
    bool dataUpdateRequested = false;
    bool pendingData = false;
    bool pendingMapTemplates = false;
    bool pendingSkills = false;
    bool pendingItems = false;

private:
    void sendLogin();
    void takeTyped();
    void updateFields();
    void countRetry();
    void chooseCharacterWhenReady();
    void updateAccountList();
    void placeSoftKeys();

    void paintAccountList(DrawSurface& g);
    void paintForm(DrawSurface& g);

    std::string boxTitle;  ///< kept, so that a frame asks for no memory
};
