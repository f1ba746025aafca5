/*
 * Drives a whole Platform without a screen or sound device, with its data in a temporary folder
 * and its time from a manual clock, and tests some pieces alone, such as Audio, LinkOpener and
 * pointInPicture(). Tests that need other settings change a copy of what options() gives. Signal
 * handlers, environment variables and descriptor 0 belong to the whole process, so they are
 * prepared before the Platform is built, and SDL_VIDEODRIVER is unset again for the tests that
 * follow.
 */
#include "platform/platform.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <fstream>
#include <thread>

#include "platform/audio.h"
#include "platform/clock.h"
#include "platform/end_request.h"
#include "platform/fixed_step_loop.h"
#include "platform/folder.h"
#include "platform/input.h"
#include "platform/link_opener.h"
#include "platform/screen_device.h"
#include "platform/start_failure.h"
#include "temporary_folder.h"

using namespace platform;

namespace {

/// A second of a tone as a WAV file.
Bytes toneFile() {
    constexpr std::uint32_t rate = 8000;
    Bytes file;
    const auto put = [&](std::string_view text) { file.insert(file.end(), text.begin(), text.end()); };
    // Lowest byte first, as WAV wants it: 8000 in four bytes is 64, 31, 0, 0.
    const auto putNumber = [&](std::uint32_t value, int bytes) {
        for (int i = 0; i < bytes; ++i) file.push_back(static_cast<std::uint8_t>(value >> (8 * i)));
    };
    // The 36 counts what stands between the size field and the samples: 4 bytes for WAVE, 24 for
    // the format chunk and 8 for the head of the data chunk. With one channel and one byte a
    // sample, a second of data is exactly rate bytes long.
    put("RIFF"), putNumber(36 + rate, 4), put("WAVEfmt "), putNumber(16, 4), putNumber(1, 2), putNumber(1, 2);
    putNumber(rate, 4), putNumber(rate, 4), putNumber(1, 2), putNumber(8, 2), put("data"), putNumber(rate, 4);
    // Ten samples low and ten high make a square wave of 400 Hz, 12 to either side of 128, which
    // is silence in 8-bit WAV.
    for (std::uint32_t i = 0; i < rate; ++i) file.push_back(i / 10 % 2 ? 140 : 116);
    return file;
}

}  // namespace

class HeadlessPlatform : public testing::Test {
protected:
    PlatformOptions options() const {
        return {.display = Display::headless, .sound = Sound::off, .dataFolder = folder.path, .clock = clock};
    }

    const TemporaryFolder folder;
    const std::shared_ptr<ManualClock> clock = std::make_shared<ManualClock>();
};

TEST_F(HeadlessPlatform, RunsMinutesAtOnceOnAManualClock) {
    Platform machine(options());
    machine.steps->setTimeScale(1.5);
    int steps = 0;
    // The loop neither sleeps nor sets the clock, so a frame's time has to pass within these two
    // calls. The 3600 frames shall give 4500 steps, 1.25 a frame at the scale of 1.5.
    for (int frame = 0; frame < 60 * 60; ++frame) {
        steps += machine.steps->takeDueSteps();
        machine.endFrame();
    }
    EXPECT_NEAR(steps, 60 * 75, 2);
}

TEST_F(HeadlessPlatform, ASignalEndsTheProgram) {
    std::signal(SIGINT, SIG_DFL);  // a shell lets its background jobs ignore it
    const Platform machine(options());
    for (const int signal : {SIGINT, SIGTERM}) {
        struct sigaction answer {};
        ::sigaction(signal, nullptr, &answer);
        // With a null new action sigaction() only reads. Without a window the default has to be
        // still in place, so that the system itself ends the process.
        EXPECT_EQ(answer.sa_handler, SIG_DFL) << signal;
    }
}

TEST(EndRequest, ALogThatNobodyReadsEndsNothing) {
    std::thread([] {
        // It has to be alive when the signal comes. The default action of SIGPIPE would end the
        // whole test process, so getting past join() is the check.
        const EndRequest end;
        ::raise(SIGPIPE);
    }).join();
}

TEST_F(HeadlessPlatform, NoConnectionTakesThePlaceOfAMissingInputOrLog) {
    ::close(STDIN_FILENO);  // as some menus start a program
    // The next descriptor to be opened gets the lowest free number, here 0, so the constructor has
    // to fill that place before a connection or file lands there and passes for the standard
    // input.
    const Platform machine(options());
    EXPECT_EQ(std::filesystem::read_symlink("/proc/self/fd/0"), "/dev/null");
}

TEST_F(HeadlessPlatform, ASignalEndsAWindowInOrder) {
    ::signal(SIGHUP, SIG_DFL);  // "nohup" starts it with this one ignored
    PlatformOptions windowed = options();
    windowed.display = Display::window;
    ::setenv("SDL_VIDEODRIVER", "dummy", 1);
    // SDL's dummy driver gives a window without a screen; the variable has to be set before the
    // constructor chooses a driver.
    const Platform machine(windowed);
    ::unsetenv("SDL_VIDEODRIVER");
    ::raise(SIGPIPE);  // a log that nobody reads any more ends nothing
    for (const int signal : {SIGTERM, SIGHUP}) {
        // Empties the queue, so that a quit found below comes from this round's signal and not
        // from the one before.
        machine.input->poll();
        ::raise(signal);
        const std::vector<InputEvent> events = machine.input->poll();
        EXPECT_TRUE(std::ranges::any_of(events, [](const InputEvent& event) {
            return event.kind == InputKind::quit;
        })) << signal;
    }
}

TEST_F(HeadlessPlatform, InputComesInOrderAndMovesThePointer) {
    Platform machine(options());
    machine.input->inject({.kind = InputKind::pointerDown, .x = 3, .y = 4});
    machine.input->inject({.kind = InputKind::pointerMoved, .x = 5, .y = 6});
    EXPECT_EQ(machine.input->poll().size(), 2u);
    EXPECT_TRUE(machine.input->pointer().down);
    EXPECT_EQ(machine.input->pointer().x, 5);
    EXPECT_TRUE(machine.input->poll().empty());
}

TEST_F(HeadlessPlatform, APressCountsHoweverShortItWas) {
    Platform machine(options());
    // Writes a poll as letters: D and U for the pointer, d and u for keys, t for text. Other kinds
    // leave no trace.
    const auto poll = [&](StepDue step) {
        std::string kinds;
        for (const InputEvent& event : machine.input->poll(step)) {
            kinds += event.kind == InputKind::pointerDown ? "D"
                     : event.kind == InputKind::pointerUp ? "U"
                                                          : "";
            kinds += event.kind == InputKind::text ? "t" : "";
            kinds += event.kind == InputKind::keyDown ? "d" : event.kind == InputKind::keyUp ? "u" : "";
        }
        return kinds;
    };
    // A field is tapped, typed into and left while the machine is busy.
    for (const InputKind kind : {InputKind::pointerDown, InputKind::pointerUp, InputKind::text,
                                 InputKind::pointerDown, InputKind::pointerUp})
        machine.input->inject({.kind = kind});
    // The release waits for the next poll with a step due, so that a step sees the pointer down.
    // The text waits in the same way until a step has seen the release, and may then share its
    // poll with the next press, which gives "tD".
    EXPECT_EQ(poll(StepDue::yes), "D");
    EXPECT_EQ(poll(StepDue::no), "") << "no step has seen it yet";
    EXPECT_EQ(poll(StepDue::yes), "U");
    EXPECT_EQ(poll(StepDue::no), "") << "the tap has not reached the field yet";
    EXPECT_EQ(poll(StepDue::yes), "tD");
    EXPECT_EQ(poll(StepDue::yes), "U");

    // Two letters typed so quickly that they overlap.
    for (const auto& [kind, key] : {std::pair{InputKind::keyDown, Key::a},
                                    {InputKind::keyDown, Key::b},
                                    {InputKind::keyUp, Key::a},
                                    {InputKind::keyUp, Key::b}})
        machine.input->inject({.kind = kind, .key = key});
    // The first key goes down alone, then the second goes down as the first comes up, then the
    // second comes up. Each is thus down for at least one step.
    for (const char* seen : {"d", "du", "u"}) EXPECT_EQ(poll(StepDue::yes), seen);

    // The release of a button that is held while the focus goes never comes.
    machine.input->inject({.kind = InputKind::pointerDown});
    // This event has to lift the pointer in place of the missing pointerUp.
    machine.input->inject({.kind = InputKind::focusLost});
    poll(StepDue::yes);
    EXPECT_FALSE(machine.input->pointer().down);
}

TEST(PictureInWindow, ATapMeetsWhatIsShownThereAlsoBesideBars) {
    // Each case shows a picture of 1000 x 600. In 1200 x 600 the bars are 100 wide, so 110 becomes
    // 10. In 2000 x 1300 the scale is 2 with 50 left above, so 90 becomes (90 - 50) / 2 = 20. A
    // tap on a bar is not clamped: 99 gives -1.
    const struct {
        int windowWidth, windowHeight, tapX, tapY;
        std::pair<int, int> point;
    } cases[] = {{1000, 600, 10, 20, {10, 20}},
                 {1200, 600, 110, 20, {10, 20}},    // bars at the sides
                 {1000, 900, 10, 170, {10, 20}},    // above and below
                 {2000, 1300, 20, 90, {10, 20}},    // twice as large
                 {1200, 600, 99, 599, {-1, 599}}};  // on a bar
    for (const auto& one : cases)
        EXPECT_EQ(pointInPicture(fitInto(1000, 600, one.windowWidth, one.windowHeight), one.tapX, one.tapY),
                  one.point)
            << one.windowWidth << " x " << one.windowHeight;
}

TEST_F(HeadlessPlatform, TheDeviceIdentifierOutlivesAWipeOfTheRecords) {
    // This Platform is a temporary and is gone before the next one opens the same folder, so the
    // identifier has to outlive a restart as well as the removal of the listed records.
    const std::string identifier = Platform(options()).deviceIdentifier();
    EXPECT_EQ(identifier.size(), 32u);
    Platform machine(options());
    for (const FolderEntry& entry : machine.data->list()) machine.data->remove(entry.name);
    EXPECT_EQ(machine.deviceIdentifier(), identifier);
}

TEST_F(HeadlessPlatform, SoundWithoutADeviceIsSilentAndElseTheSame) {
    SoundClipPtr tone;
    {
        Audio audio(Audio::Device::silent);
        EXPECT_FALSE(audio.hasDevice());
        EXPECT_EQ(audio.load({1, 2, 3}), nullptr);
        EXPECT_EQ(audio.openFile(folder.path + "/missing.mp3"), nullptr);
        const Bytes file = toneFile();
        // The unnamed stream closes at the end of the statement, so the file is complete before
        // openFile() reads it.
        std::ofstream(folder.path + "/tone.mp3", std::ios::binary)
            .write(reinterpret_cast<const char*>(file.data()), std::ssize(file));
        EXPECT_EQ(audio.openFile(folder.path + "/tone.mp3"), nullptr) << "it is something else";
        tone = audio.load(file);
        ASSERT_TRUE(tone);
        for (int i = 0; i < 100; ++i) audio.play(tone, 0.5f);
        audio.playBackground(tone, 0.01f, Loop::yes);
        EXPECT_TRUE(audio.isBackgroundPlaying());
        audio.pauseBackground();
        EXPECT_FALSE(audio.isBackgroundPlaying());
        audio.resumeBackground();
        audio.stopAll();
        // Holds only if resumeBackground() took effect and stopAll() left the background alone.
        EXPECT_TRUE(audio.isBackgroundPlaying());
        audio.stopBackground();
        EXPECT_FALSE(audio.isBackgroundPlaying());
    }
    tone.reset();  // after the audio that made it
}

TEST_F(HeadlessPlatform, OpensWebAddressesAndNothingElse) {
    // A program of that name first in the path writes down what it is given.
    const std::string note = folder.path + "/note";
    // The script writes the number of its arguments and the first of them, each followed by a bar.
    // It fills another file and renames it, so the note is never there half written.
    std::ofstream(folder.path + "/xdg-open")
        << "#!/bin/sh\nprintf '%s|' \"$#\" \"$1\" > " << note << ".new; mv " << note << ".new " << note;
    std::filesystem::permissions(folder.path + "/xdg-open", std::filesystem::perms::owner_all);
    // Copied into a string, because setenv() may make the pointer from getenv() stale.
    const std::string path = std::getenv("PATH");
    ::setenv("PATH", (folder.path + ":" + path).c_str(), 1);

    LinkOpener links(LinkOpener::Mode::browser);
    for (const std::string link :
         {"file:///etc/passwd", "javascript:alert(1)", "https://", "http://a b", "-v", "http://a\n"}) {
        EXPECT_FALSE(links.open(link)) << link;
    }
    // A scheme in capitals counts too, and characters that a shell would act on have to arrive
    // unchanged in a single argument. The loop after it waits for the child, so that the note is
    // written before it is read.
    EXPECT_TRUE(links.open("HTTPS://example.org/?a=1&b=$(id);'"));
    while (links.isWaiting()) links.reapChildren();
    ::setenv("PATH", path.c_str(), 1);

    std::string given;
    std::getline(std::ifstream(note), given);
    EXPECT_EQ(given, "1|HTTPS://example.org/?a=1&b=$(id);'|");
}

TEST_F(HeadlessPlatform, AFailedStartSaysWhatToDo) {
    // Turns a failed start into its text. "it started" contains none of the texts looked for, so a
    // start that succeeds fails the check as well.
    const auto failureOf = [](const auto& start) -> std::string {
        try {
            start();
        } catch (const StartFailure& failure) {
            return failure.what();
        }
        return "it started";
    };
    Platform machine(options());
    // The text says that the font is missing, and it has to name the font.
    EXPECT_NE(failureOf([&] { machine.loadFont("FontSys/title"); }).find("Thiếu phông chữ FontSys/title"),
              std::string::npos);

    PlatformOptions unwritable = options();
    // Not even root can create a folder in /proc, so this fails whoever runs the test. The text
    // asks for another folder to be chosen.
    unwritable.dataFolder = "/proc/nowhere";
    EXPECT_NE(failureOf([&] { Platform other(unwritable); }).find("chọn thư mục khác"), std::string::npos);

    PlatformOptions windowed = options();
    windowed.display = Display::window;
    // A driver that SDL does not know and one that draws without a screen both have to end in the
    // message that no screen was found.
    for (const char* const driver : {"none-such", "offscreen"}) {
        ::setenv("SDL_VIDEODRIVER", driver, 1);
        EXPECT_NE(failureOf([&] { Platform other(windowed); }).find("Không tìm thấy màn hình"),
                  std::string::npos)
            << driver;
    }
    ::unsetenv("SDL_VIDEODRIVER");
}
