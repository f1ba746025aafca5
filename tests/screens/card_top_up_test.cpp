/*
 * Types a card's two numbers into the top-up form key by key and checks that one request leaves
 * once both are there. The form moves the focus itself, so the typed parts depend on their order.
 */
#include <gtest/gtest.h>

#include "gfx/text_table.h"
#include "requests/command_codes.h"
#include "screens/card_top_up_screen.h"
#include "screens/world/world_screen.h"
#include "tests/support/headless_client.h"
#include "tests/support/sent_requests.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/text_field.h"

TEST(CardTopUp, AsksForBothNumbersAndStartsEmptyTheNextTime) {
    HeadlessApp host;
    ClientInstance& client = host.start();
    client.texts->setLanguage(0);
    SentRequests& sent = SentRequests::of(client);
    CardTopUpScreen& form = *client.cardTopUpScreen;
    form.switchToMe();
    ASSERT_EQ(form.lines, std::vector<std::string>{"Nạp thẻ điện thoại, thẻ game"});

    // Tells whether the form accepted the input, and closes the refusal so that the next call
    // starts without a dialog.
    const auto typeAndSend = [&](const std::string& digits) {
        for (const char digit : digits) form.keyPress(digit);
        form.centre->perform();
        const bool isRefused = client.dialogs->currentDialog != nullptr;
        client.dialogs->closeDialog();
        return !isRefused;
    };
    sent.messages.clear();
    // The first refusal leaves the focus on the serial, so "12" lands there; the second moves it
    // on, so "34" becomes the code.
    EXPECT_FALSE(typeAndSend(""));
    EXPECT_FALSE(typeAndSend("12"));  // the focus is now on the code
    EXPECT_TRUE(sent.messages.empty());
    EXPECT_TRUE(typeAndSend("34"));
    EXPECT_EQ(form.serialField->text + "/" + form.codeField->text, "12/34");
    EXPECT_EQ(sent.count(Cmd::dataMessage), 1);
    EXPECT_EQ(client.dialogs->currentScreen, client.world.get());

    form.switchToMe();
    EXPECT_EQ(form.serialField->text + form.codeField->text, "");
}
