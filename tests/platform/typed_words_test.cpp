#include "platform/typed_words.h"

#include <gtest/gtest.h>

using namespace platform;

/// What comes from an input method, in its order, as ibus and fcitx5 send it.
class TypedWordsTest : public testing::Test {
protected:
    void press(Key key, Modifiers modifiers = {}) {
        words.endByKey();
        if (modifiers.control && key == Key::v) events.push_back({.kind = InputKind::paste, .text = "dán"});
        events.push_back({.kind = InputKind::keyDown, .key = key, .modifiers = modifiers});
    }
    /// The frame's texts and keys; a word under way is left out.
    std::string frame() {
        std::string order;
        for (const InputEvent& event : events) {
            if (event.kind == InputKind::text || event.kind == InputKind::paste) order += event.text + " ";
            if (event.kind == InputKind::keyDown) order += "key ";
        }
        events.clear();
        words.startFrame();
        return order;
    }

    std::vector<InputEvent> events;
    TypedWords words{events};
};

TEST_F(TypedWordsTest, AWordComesBeforeTheKeyThatEndedIt) {
    for (const Key key : {Key::enter, Key::tab, Key::left, Key::escape}) {
        words.compose("áo");
        frame();
        press(key);
        words.add("áo");
        words.compose("");
        EXPECT_EQ(frame(), "áo key ");
    }
    words.compose("ao");
    press(Key::keypad1);
    words.add("1");
    words.add("ao");
    words.compose("");
    press(Key::keypad2);
    words.add("2");
    words.add(" ");  // the method types what it is asked for itself
    EXPECT_EQ(frame(), "ao key 1 key 2   ");

    words.compose("ấos");
    press(Key::leftControl, {.control = true});
    press(Key::v, {.control = true});
    words.add("aoaos");  // no word of the language: the keys' own letters come back
    EXPECT_EQ(frame(), "key aoaos dán key ");
}

TEST_F(TypedWordsTest, ATapTakesTheWordOnce) {
    EXPECT_FALSE(words.take());
    words.compose("người");
    EXPECT_TRUE(words.take());
    EXPECT_EQ(frame(), "người ");
    words.compose("");
    words.add("người");  // ibus hands it over all the same
    words.add("người");
    EXPECT_EQ(frame(), "người ") << "the second one was typed";

    words.compose("ba");
    words.take();
    words.add(".");  // fcitx5 has forgotten the word
    words.add("ba");
    EXPECT_EQ(frame(), "ba . ba ");

    words.compose("mất");
    words.drop();
    words.add("mất");
    EXPECT_EQ(frame(), "") << "its field is gone";
}
