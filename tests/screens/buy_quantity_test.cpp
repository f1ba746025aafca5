/*
 * Opens the quantity dialog through a server message, types answers into it and checks which are
 * refused on the spot and which leave as a request. ask() sets the limits, answer() fills both
 * fields, presses the centre command and returns the refusal text. An accepted answer leads back
 * to the world, so ask() has to run again before the next try.
 */
#include <gtest/gtest.h>

#include "gfx/text_table.h"
#include "requests/command_codes.h"
#include "screens/buy_quantity_dialog.h"
#include "screens/world/world_screen.h"
#include "tests/support/headless_client.h"
#include "tests/support/receive.h"
#include "tests/support/sent_requests.h"
#include "ui/command.h"
#include "ui/dialog.h"
#include "ui/dialogs.h"
#include "ui/text_field.h"

namespace {

class BuyQuantity : public testing::Test {
protected:
    BuyQuantity() { client.texts->setLanguage(0); }

    /// A number and, after it, a free text.
    void ask(int least, int most) {
        receive(client, Cmd::clientInput, [&](ByteWriter& out) {
            out.writeUTF("Mua mấy món?");
            out.writeByte(2);
            out.writeUTF("Số lượng");
            out.writeByte(0);
            out.writeUTF("Lời nhắn");
            out.writeByte(1);
            out.writeByte(1);
            out.writeInt(least);
            out.writeInt(most);
            out.writeUTF("");
        });
    }
    /// What was refused; empty when the answer was sent.
    std::string answer(const std::string& quantity, const std::string& note = "cảm ơn") {
        // Removes the message of an earlier refusal, so that a dialog found after perform()
        // belongs to this answer.
        client.dialogs->closeDialog();
        dialog.fields[0]->setText(quantity);
        dialog.fields[1]->setText(note);
        dialog.centre->perform();
        std::string reason;
        if (client.dialogs->currentDialog)
            for (const std::string& line : client.messageDialog->lines) reason += line + " ";
        return reason;
    }

    HeadlessApp host;
    ClientInstance& client = host.start();
    SentRequests& sent = SentRequests::of(client);
    BuyQuantityDialog& dialog = *client.buyQuantityDialog;
};

TEST_F(BuyQuantity, RefusesWhatIsOutsideTheLimitAndSendsTheRest) {
    ask(2, 50);
    ASSERT_EQ(client.dialogs->currentScreen, &dialog);
    // The limits are 2 to 50: "1" lies just below, and the last number is too large even for 64
    // bits.
    for (const char* bad : {"", " ", "-5", "5x", "1", "99999999999999999999"})
        EXPECT_NE(answer(bad), "") << bad;
    EXPECT_NE(answer("7", ""), "");
    EXPECT_NE(answer("60").find("50"), std::string::npos);
    EXPECT_EQ(dialog.fields[0]->text, "50") << "the most is filled in";
    EXPECT_EQ(sent.count(Cmd::clientInput), 0);

    // 50 itself is allowed, and the text is sent as typed, with its leading zeros.
    EXPECT_EQ(answer("0050"), "");
    const auto sentAnswer = std::ranges::find(sent.messages, Cmd::clientInput, &Message::command);
    ASSERT_NE(sentAnswer, sent.messages.end());
    ByteReader out((*sentAnswer)->getData());
    EXPECT_EQ(out.readByte(), 2);
    EXPECT_EQ(out.readUTF(), "0050");
    EXPECT_EQ(client.dialogs->currentScreen, client.world.get());

    // With a most of 0 below the least of 1 no number fits, so the dialog can just be left.
    ask(1, 0);
    EXPECT_EQ(dialog.fields[0]->text, "") << "nothing is left of the last time";
    EXPECT_NE(answer("1"), "");
    dialog.left->perform();
    EXPECT_EQ(client.dialogs->currentScreen, client.world.get());
    EXPECT_EQ(sent.count(Cmd::clientInput), 1);
}

}  // namespace
