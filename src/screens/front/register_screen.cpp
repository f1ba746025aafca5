/*
 * Makes a new account: it fetches a captcha, checks what was typed, sends it and hands the result
 * to the login form. One waitDeadline serves both waits, for the picture and for the result; while
 * it isn't 0, no other request goes out. A captcha is first only marked as pending, and update
 * sends the request when the connection is ready. Each submission uses up its captcha, so a
 * refusal leads straight to a new one. Answers that arrive when another screen is showing are
 * dropped.
 */
#include "screens/front/register_screen.h"

#include <algorithm>
#include <utility>

#include "base/byte_reader.h"
#include "base/text.h"
#include "gfx/draw_anchors.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "gfx/image.h"
#include "host/client_instance.h"
#include "net/server_connection.h"
#include "requests/request_sender.h"
#include "screens/front/front_view.h"
#include "screens/front/login_form_screen.h"
#include "screens/front/start_menu_screen.h"
#include "session/login.h"
#include "session/server_link.h"
#include "ui/command.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/popup_box.h"
#include "ui/text_field.h"

namespace {

constexpr int backAction = 1;
constexpr int registerAction = 2;
constexpr int newCodeAction = 3;
constexpr int agreeAction = 4;  ///< to a new server's address

constexpr std::int64_t answerMs = 15000;
constexpr int codeLength = 6;

struct InputRow {
    const char* placeholder;
    InputMode mode;
    int maxLength;
};
// Row i describes inputs[i], so the order must match the Input values: account, password,
// confirmation, code.
constexpr InputRow inputRows[] = {
    {"Tài khoản", InputMode::text, 20},
    {"Mật khẩu", InputMode::password, 20},
    {"Xác nhận mật khẩu", InputMode::password, 20},
    {"CAPTCHA", InputMode::text, codeLength},
};

// Used for the password as well as the name. Only plain ASCII passes: "hoa_12" is good, "hoa12" is
// too short, and an accented letter fails.
bool isGoodName(const std::string& text) {
    const auto isGood = [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
    };
    return text.size() >= 6 && text.size() <= 20 && std::ranges::all_of(text, isGood);
}

}  // namespace

/// Who makes another account isn't brought back with the old one.
void RegisterScreen::showRegister() {
    client.login->leaveByHand();
    // The inputs are made once and kept. They must exist before switchToMe, which clears each of
    // them.
    if (!inputs[account]) makeInputs();
    switchToMe();
}

void RegisterScreen::makeInputs() {
    for (std::size_t i = 0; i < inputs.size(); ++i) {
        inputs[i] = std::make_shared<TextField>(client);
        inputs[i]->height = client.screenShared->fieldHeight + 2;
        inputs[i]->placeholder = inputRows[i].placeholder;
        inputs[i]->setInputMode(inputRows[i].mode);
        inputs[i]->maxLength = inputRows[i].maxLength;
    }
    left = std::make_shared<Command>(client, "Quay lại", this, backAction);
    centre = std::make_shared<Command>(client, "Đăng ký", this, registerAction);
    right = std::make_shared<Command>(client, "Đổi mã", this, newCodeAction);
}

void RegisterScreen::switchToMe() {
    Screen::switchToMe();
    for (const auto& input : inputs) input->clearText();
    // With -1 no input has the focus, and keyPress then passes keys to the base screen alone.
    focusField(client.display->isIPhone ? -1 : account);
    requestNewCaptcha();
}

// Ends any wait as well, so that the next switchToMe can ask for a captcha at once instead of
// being turned away by an old deadline.
void RegisterScreen::onHide() {
    for (const Input secret : {password, confirmation, code}) inputs[secret]->clearText();
    clearCaptcha();
    captchaPending = false;
    waitDeadline = 0;
    pendingPassword.clear();
}

void RegisterScreen::focusField(int index) {
    focusIndex = index;
    for (int i = 0; i < inputCount; ++i) inputs[static_cast<std::size_t>(i)]->focused = i == index;
}

void RegisterScreen::startWaiting(const std::string& status) {
    // The old picture and its code go at once, so that they can't be submitted a second time.
    clearCaptcha();
    inputs[code]->clearText();
    // Waits run on awakeMs, while the captcha's expiry runs on now(); the two must not be
    // compared. Started at 40000, a wait ends at 55000.
    waitDeadline = client.awakeMs() + answerMs;
    client.serverLink->interruptions = {};
    statusText = status;
}

void RegisterScreen::requestNewCaptcha() {
    // Repeated taps during a wait change nothing and don't prolong it.
    if (waitDeadline != 0) return;
    startWaiting("Đang tải CAPTCHA...");
    captchaPending = true;
    client.serverLink->callForWaitingPlayer();
}

void RegisterScreen::giveUpWaiting() {
    // Moves the deadline to the present, so that the next update ends the wait with its usual
    // message. With no wait running it must stay 0, or one would seem to have begun.
    if (waitDeadline != 0) waitDeadline = client.awakeMs();
}

void RegisterScreen::clearCaptcha() {
    captchaImage = nullptr;
    captchaToken.clear();
    captchaExpiry = 0;
}

void RegisterScreen::keyPress(int key) {
    if (focusIndex >= 0) inputs[static_cast<std::size_t>(focusIndex)]->keyPressed(key);
    Screen::keyPress(key);
}

void RegisterScreen::update() {
    for (const auto& input : inputs) input->update();
    if (waitDeadline != 0 && client.awakeMs() >= waitDeadline) {
        waitDeadline = 0;
        captchaPending = false;
        statusText = "Chưa có phản hồi. Hãy đổi mã.";
    }
    // The picture has the client's zoom, of which the server is told when the connection is up.
    if (captchaPending && client.mainSession->hasAnswered() && !client.mainSession->connectedFlag) {
        captchaPending = false;
        client.requests->requestRegisterCaptcha();
    }
    if (captchaImage && client.now() >= captchaExpiry) {
        clearCaptcha();
        statusText = "Mã hết hạn. Hãy đổi mã.";
    }
}

void RegisterScreen::updateKey() {
    // Going up adds one less than the count, which avoids a negative remainder. With four inputs,
    // 0 goes to 3 and 2 goes to (2 + 3) % 4 = 1. Going down from -1 lands on the first.
    for (const auto& [key, step] :
         {std::pair(keyState::up, inputCount - 1), std::pair(keyState::down, 1), std::pair(keyState::tab, 1)})
        if (client.controls->keysPressed[static_cast<std::size_t>(key)])
            focusField((focusIndex + step) % inputCount);
    const auto isTapped = [&](const auto& input) {
        return client.controls->isPointerInRect(input->x, input->y, input->width, input->height);
    };
    if (client.controls->pointerReleased()) {
        const auto tapped = std::ranges::find_if(inputs, isTapped);
        // A tap beside the inputs keeps the focus where it was.
        focusField(tapped == inputs.end() ? focusIndex : static_cast<int>(tapped - inputs.begin()));
    }
    Screen::updateKey();
    client.controls->clearKeyPressed();  // else the fields would see the same tap again
}

void RegisterScreen::perform(int actionId, const CommandParam& param) {
    if (actionId == backAction) client.startMenuScreen->switchToMe();
    if (actionId == registerAction) submit();
    if (actionId == newCodeAction) requestNewCaptcha();
    if (actionId == agreeAction) submitTo(std::get<std::string>(param));
}

bool RegisterScreen::checkTyped() {
    // The name is trimmed but the password isn't, so a blank around the password is refused
    // instead of silently dropped.
    if (!isGoodName(trimmed(inputs[account]->text)) || !isGoodName(inputs[password]->text)) {
        client.dialogs->showOkDialog("Tài khoản và mật khẩu cần 6–20 ký tự gồm chữ, số hoặc dấu gạch dưới.");
        return false;
    }
    if (inputs[password]->text != inputs[confirmation]->text) {
        client.dialogs->showOkDialog("Mật khẩu xác nhận không khớp.");
        return false;
    }
    return true;
}

void RegisterScreen::submit() {
    if (waitDeadline != 0 || !checkTyped()) return;
    const std::string typedCode = trimmed(inputs[code]->text);
    // The expiry is checked here too, since time may have run out after the last update.
    if (!captchaImage || client.now() >= captchaExpiry || textLength(typedCode) != codeLength)
        return client.dialogs->showOkDialog("Vui lòng nhập đúng 6 ký tự CAPTCHA hoặc đổi mã.");
    // Without a connection the typed code is given up: the new request calls for the connection
    // and brings another picture.
    if (!client.mainSession->isConnected()) return requestNewCaptcha();
    // Asked last, when all else is in order. A "yes" leads through submitTo back into submit,
    // which repeats the checks, because the captcha may have expired meanwhile.
    if (askBeforeNewServer(client, *this, agreeAction)) return;

    const std::string name = trimmed(inputs[account]->text);
    // Kept for the login form in lower case, while the server gets the name as it was typed.
    pendingAccount = lowerCase(name);
    pendingPassword = inputs[password]->text;
    client.requests->registerAccount(captchaToken, name, inputs[password]->text, inputs[confirmation]->text,
                                     typedCode);
    // Must follow the sending, because it clears captchaToken and the code field.
    startWaiting("Đang tạo tài khoản...");
}

void RegisterScreen::submitTo(const std::string& address) {
    client.dialogs->closeDialog();
    if (address != client.login->serverAddress()) return;  // another list has come while he thought
    client.login->trustServer(address);
    submit();
}

bool RegisterScreen::isAnswerWanted() const {
    return client.dialogs->currentScreen == this;
}

void RegisterScreen::onCaptchaImage(ByteReader& in) {
    constexpr int mostBytes = 24000;
    if (!isAnswerWanted()) return;
    // The wait is over whatever the answer holds, so after a refusal or a bad picture the player
    // can ask again.
    waitDeadline = 0;
    const std::string token = in.readUTFAsItCame();
    // An empty token means a refusal, and the text that follows is the reason. Otherwise come the
    // lifetime in seconds, the length and the picture's bytes.
    if (token.empty()) {
        statusText = "Hãy thử đổi mã sau.";
        return client.dialogs->showOkDialog(in.readUTF());
    }
    const std::int64_t seconds = in.readUnsignedShort();
    const int length = in.readUnsignedShort();
    // The length is checked against the limit and against what has really arrived before a single
    // byte is read.
    const bool isWhole = length > 0 && length <= mostBytes && length <= in.available();
    const ImagePtr picture = isWhole ? Image::decodeImage(client, in.readBytes(length)) : nullptr;
    if (!picture) {
        statusText = "Ảnh CAPTCHA không hợp lệ.";
        return;
    }
    // Picture, token and expiry are set together, and only after the decoding worked. A lifetime
    // of 120 seconds gives now() + 120000.
    captchaImage = picture;
    captchaToken = token;
    captchaExpiry = client.now() + seconds * 1000;
}

void RegisterScreen::onRegisterResult(ByteReader& in) {
    if (!isAnswerWanted()) return;
    waitDeadline = 0;
    const bool isAccepted = in.readBoolean();
    const std::string text = in.readUTF();
    if (isAccepted) {
        // Copied first, because onHide clears pendingPassword when the login form takes over.
        const std::string chosenPassword = pendingPassword;
        LoginFormScreen& login = *client.loginScreen;
        // The form must be built before the texts are set, since building it refills the fields
        // from the remembered login.
        login.ensureMade();
        login.switchToMe();
        login.accountField.setText(pendingAccount);
        login.passwordField.setText(chosenPassword);  // all that is left is "OK"
    } else {
        // Goes through only because waitDeadline was set to 0 above.
        requestNewCaptcha();  // each one is good for one try
        focusField(code);
    }
    client.dialogs->showOkDialog(text);
}

void RegisterScreen::paint(DrawSurface& g) {
    constexpr int titleHeight = 19, answerHeight = 30, keysHeight = 26;
    const GameFont& font = client.fonts->font(5);
    const int middle = client.display->screenWidth / 2;
    // On 240 x 320 the box is 228 wide and 19 + 120 + 30 = 169 high, at x 6 and y 62. Low screens
    // get rows of 20 instead of 30, and where box and keys still don't fit, the box starts at 0.
    const int boxWidth = std::min(236, client.display->screenWidth - 12);
    const int rowHeight = client.display->screenHeight < 220 ? 20 : 30;
    const int rows = rowHeight * inputCount;
    const int boxHeight = titleHeight + rows + answerHeight;
    const int x = (client.display->screenWidth - boxWidth) / 2;
    const int top = std::max(0, (client.display->screenHeight - boxHeight - keysHeight) / 2);

    g.setColor(0xF0E0BA);
    g.fillRect(0, 0, client.display->screenWidth, client.display->screenHeight);
    paintPopupBox(client, g, x, top, boxWidth, boxHeight, -1, BoxStyle::framed);
    static const std::string title = "Tạo tài khoản";
    font.drawString(g, title, middle, top + 5, alignCentre);
    for (int i = 0; i < inputCount; ++i) {
        TextField& input = *inputs[static_cast<std::size_t>(i)];
        // updateKey checks taps against these numbers, so they are set on each paint.
        input.x = x + 8;
        input.y = top + titleHeight + rowHeight * i;
        input.width = boxWidth - 16;
        input.paintField(g);
    }
    g.resetOrigin();  // a field leaves its clip behind
    const int answerY = top + titleHeight + rows;
    // Picture and status share one strip, so statusText shows only while there is no picture.
    if (captchaImage)
        g.drawImage(captchaImage, middle, answerY + answerHeight / 2 - 2, DrawAnchors::CENTER);
    else
        font.drawString(g, statusText, middle, answerY + 6, alignCentre);
    Screen::paint(g);
}
