/*
 * Types, pastes and taps into the single text field of the fixture's form and reads back the text,
 * the focus and the scroll position. Input goes through the simulated platform, so the field
 * receives it as it would from a keyboard or an input method. Letters are treated as whole
 * characters, accents included, both when counting and when deleting.
 */
#include "gfx/game_font.h"
#include "tests/ui/widget_fixture.h"

using platform::Key;

TEST_F(WidgetTest, AFieldTakesWhatItsModeAllows) {
    struct Case {
        InputMode mode;
        const char* typed;
        const char* taken;
    };
    const Case cases[] = {
        {InputMode::text, "Đậu thần 7!", "Đậu thần 7!"},
        {InputMode::number, "12a,ê3", "123"},
        {InputMode::password, "Mật-Khẩu 9", "MtKhu9"},
        {InputMode::alnum, "a_b@C", "abC"},
    };
    // Text and mode are set again for each row, so no letters are left over from the row before.
    // Passwords lose accented letters, the hyphen and the space: "Mật-Khẩu 9" becomes "MtKhu9".
    for (const Case& c : cases) {
        screen->field.clearText();
        screen->field.setInputMode(c.mode);
        app.type(c.typed);
        EXPECT_EQ(screen->field.text, c.taken);
    }
}

TEST_F(WidgetTest, AnInputMethodMayTakeBackAndReplaceLettersWithinOneFrame) {
    app.type("tieng vie");
    // Injected without a step in between, so both deletions and the new letters wait together.
    // Applied in order they give "tieng v" and then "tieng việt".
    for (int i = 0; i < 2; ++i)
        app.machine.input->inject({.kind = platform::InputKind::keyDown, .key = Key::backspace});
    app.type("iệt");
    EXPECT_EQ(screen->field.text, "tieng việt");
}

TEST_F(WidgetTest, AMarkBelongsToTheVowelBeforeIt) {
    TextField& field = screen->field;
    // "việt" has exactly four letters; if a mark counted as a letter of its own, the final "t"
    // would find no room.
    field.maxLength = 4;
    app.type("vie");
    app.type("\u0323");
    app.type("\u0302");
    app.type("t");
    EXPECT_EQ(field.text, "việt");
    field.clearText();
    // The two marks come in the opposite order here and must give the same letter.
    app.paste("vie\u0302\u0323t");
    EXPECT_EQ(field.text, "việt");
    field.clearText();
    app.type("tuye");
    app.type("\u0302");
    EXPECT_EQ(field.text, "tuyê") << "takes no further place";
}

TEST_F(WidgetTest, APasteIsInsertedOnceAndNeverComesBack) {
    screen->field.setInputMode(InputMode::number);
    screen->field.maxLength = 6;
    app.type("12");
    // After "12" four places are free. The paste holds the digits 345678, of which 3456 fit;
    // letters and spaces take up no place.
    app.paste("mã số 34 56 78");
    EXPECT_EQ(screen->field.text, "123456");

    screen->field.setInputMode(InputMode::text);
    screen->field.clearText();
    app.paste("xin chào");
    app.type("v");
    EXPECT_EQ(screen->field.text, "xin chàov");
}

TEST_F(WidgetTest, TheEndOfALongTextStaysInsideTheField) {
    TextField& field = screen->field;
    // The scroll position is zero or negative, so adding it to the text's width gives the end of
    // the text as seen from the field's left edge.
    const auto endOfText = [&] { return field.scrollX + client.fonts->font(19).measureWidth(field.text); };
    for (int i = 0; i < 20; ++i) app.type("đường xa");
    EXPECT_LT(field.scrollX, 0);
    EXPECT_GT(endOfText(), field.width / 2);
    EXPECT_LT(endOfText(), field.width);
    // Twenty times the eight letters of "đường xa" are 160, one backspace for each.
    for (int i = 0; i < 160; ++i)
        app.machine.input->inject({.kind = platform::InputKind::keyDown, .key = Key::backspace});
    app.step(2);
    EXPECT_EQ(field.text, "");
    EXPECT_EQ(field.scrollX, 0);
}

TEST_F(WidgetTest, TapsMoveTheFocusAndTheClearIconEmpties) {
    TextField& field = screen->field;
    app.type("abc");
    app.tap(field.x + 20, field.y + 5);
    EXPECT_TRUE(field.focused);
    EXPECT_EQ(field.text, "abc");
    app.tap(field.x + 20, field.y + 100);
    EXPECT_FALSE(field.focused);
    // The field has no focus at this moment, so the first tap only brings that back; the second,
    // at the same place, empties the field.
    app.tap(field.x + field.width - 10, field.y + 5);  // no icon was there
    EXPECT_TRUE(field.focused);
    EXPECT_EQ(field.text, "abc");
    app.tap(field.x + field.width - 10, field.y + 5);
    EXPECT_EQ(field.text, "");
    app.type("mới");
    EXPECT_EQ(field.text, "mới") << "the tap has done its work";
}
