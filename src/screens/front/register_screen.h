#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>

#include "gfx/image_ptr.h"
#include "ui/listeners.h"
#include "ui/screen.h"

class ByteReader;
class TextField;

/// Creates a game account, guarded by a picture code from the server.
class RegisterScreen : public Screen, public ActionListener {
public:
    enum Input { account, password, confirmation, code, inputCount };

    explicit RegisterScreen(ClientInstance& instance) : Screen(instance) {}

    void showRegister();
    void makeInputs();  ///< once, at the first showing
    void switchToMe() override;
    void onHide() override;
    void keyPress(int key) override;
    void update() override;
    void updateKey() override;
    void paint(DrawSurface& g) override;
    void perform(int actionId, const CommandParam& param) override;

    void focusField(int index);
    void requestNewCaptcha();
    void giveUpWaiting();  ///< nobody is there who could answer
    void clearCaptcha();
    void submit();
    void onCaptchaImage(ByteReader& in);
    void onRegisterResult(ByteReader& in);

    std::array<std::shared_ptr<TextField>, inputCount> inputs;
    int focusIndex = -1;  ///< -1 none
    std::string captchaToken;
    ImagePtr captchaImage;
    std::int64_t captchaExpiry = 0;
    std::int64_t waitDeadline = 0;  ///< 0: no answer awaited
    bool captchaPending = false;    ///< to be asked for as soon as the main connection is up
    std::string statusText;
    std::string pendingAccount;
    std::string pendingPassword;  ///< until the answer comes or the screen goes

private:
    void startWaiting(const std::string& status);
    bool checkTyped();                          ///< tells the player what is wrong with account and password
    void submitTo(const std::string& address);  ///< to which he has agreed
    bool isAnswerWanted() const;
};
