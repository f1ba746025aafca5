// Lets a client in the world live through whatever a server might send, while it is played. A folder among
// the arguments is filled with the practice server's real messages first. All that happened since the last
// fresh client stands in "fuzz-history", which can be run like a finding.

#include <dlfcn.h>
#include <netdb.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <memory>
#include <random>
#include <span>
#include <string>
#include <vector>

#include "automation/mod_switches.h"
#include "base/music_folder.h"
#include "fuzz/message_shapes.h"
#include "fuzz/play.h"
#include "fuzz/png_sums.h"
#include "fuzz/practice_play.h"
#include "gfx/game_display.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "practice/server/music_tracks.h"
#include "screens/world/world_screen.h"
#include "ui/dialogs.h"
#include "world/people/character.h"
#include "world/people/players.h"
#include "world/scene.h"

namespace {
// Plays inputs from libFuzzer, read as lists of PlayEvents, on a client that lives on from one
// input to the next. LLVMFuzzerInitialize writes the seeds, the custom mutator changes whole
// events instead of loose bytes, and LLVMFuzzerTestOneInput hands them to a static Subject that is
// replaced once worn. Because state carries over, arrival events bring the client back into the
// world now and then. An error line that ends a whole step, or a player who stays held after
// arriving, aborts the process.
bool isNetworkOpen = true;  ///< until the practice server's messages are here
}

// A message may tell the client to connect elsewhere. It gets no address.
extern "C" int getaddrinfo(const char* host, const char* port, const addrinfo* hints, addrinfo** found) {
    if (!isNetworkOpen) return EAI_FAIL;
    // This definition takes the place of the C library's, so the real one is looked up as the next
    // in the search order, once, at the first call that gets through.
    static const auto real = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return real(host, port, hints, found);
}

// Comes from libFuzzer. It changes the bytes in place and returns their new size, which is at most
// mostSize.
extern "C" std::size_t LLVMFuzzerMutate(std::uint8_t* data, std::size_t size, std::size_t mostSize);

namespace {

constexpr int eventsPerClient = 4000;
constexpr int inputsPerArrival = 20;  ///< it takes longer than most inputs
constexpr std::size_t mostEvents = 60;

const PracticePlay& practicePlay() {
    // Played once, at the first call, while addresses can still be looked up. Afterwards the
    // network stays closed for the rest of the process.
    static const PracticePlay play = PracticePlayer().play();
    isNetworkOpen = false;
    return play;
}

/// From the own character to the map: what brings a client into the world that is in another state.
std::span<const WireFrame> arrivalMessages() {
    const std::vector<WireFrame>& road = practicePlay().road;
    // The span leads into the static play and so stays valid. Without such a message it would be
    // empty.
    const auto own = std::ranges::find(road, Cmd::ownCharacter, &WireFrame::command);
    return {own, road.end()};
}

class Subject {
public:
    // Truncating means that the file holds only what this client has lived through.
    Subject() : history("fuzz-history", std::ios::binary | std::ios::trunc) {
        host.start();
        SentRequests::of(client);
        for (const WireFrame& message : practicePlay().road)
            receive(client, message.command, message.payload);
        client.modSettings->setAddOnButtonsEnabled(true);
        stopPainting(client);
        host.machine.window->setSize(16, 10);  // the game has its size already; only few pixels are painted
    }

    void live(std::span<const PlayEvent> events) {
        for (const PlayEvent& event : events) {
            // Written and flushed before it is lived, so that an event that ends the process is
            // already in the file.
            const Bytes written = writeEvents({&event, 1});
            history.write(reinterpret_cast<const char*>(written.data()), std::ssize(written));
            history.flush();
            live(event);
            ++lived;
            failIfStepEnded();
        }
    }
    // Looked at between inputs only, so a client finishes the input in which it reaches the limit.
    bool isWorn() const { return lived >= eventsPerClient; }
    bool hasLeftWorld() const {
        // A map without monsters counts as having left, too.
        return client.dialogs->currentScreen != client.world.get() || client.scene->monsters.empty();
    }

private:
    void live(const PlayEvent& event) {
        // Scales a byte to the screen: 128 on a width of 480 gives 240. The result always stays
        // below the width.
        const int x = event.detail * client.display->screenWidth / 256;
        const int y = event.more * client.display->screenHeight / 256;
        // Both bytes together, detail being the lower one: 5 and 1 give 261.
        const int number = event.detail | event.more << 8;
        switch (event.kind) {
            case Event::arrival: return arrive();
            case Event::message:
                client.app.musicFolder->requested = true;  // only then music is read
                return receive(client, toSignedByte(event.detail), withLongTexts(event.payload));
            case Event::steps: return step(event.detail % 16 + 1);
            case Event::tap: return host.tap(x, y);
            case Event::drag: return host.drag(x, y);
            case Event::key: return host.key(static_cast<platform::Key>(number % 296));
            // The 75 characters from '0' to 'z', which take in digits, letters of both cases and
            // some signs.
            case Event::text: return host.type(std::string(1, static_cast<char>('0' + event.detail % 75)));
            case Event::panel: return openPanel(static_cast<PanelKind>(event.detail % panelKindCount));
            case Event::feature: return flip(findModSwitch(event.detail % 70));
            case Event::action:
                // The tag "action: " is not among those that failIfStepEnded() looks for.
                client.guard("action: ", [&] { client.modActions->perform(number % 1100); });
                return;
        }
    }

    /// What goes wrong may end the message, the entity or the layer that it belongs to, and no more.
    void failIfStepEnded() {
        // Takes the log and leaves it empty, so that each line is judged only once.
        for (const std::string& line : std::exchange(host.log, {}))
            for (const char* tag : {"ERR update: ", "ERR paint: ", "ERR paint screen: ", "ERR message: "})
                if (line.find(tag) != std::string::npos) {
                    std::cerr << "A whole step ended: " << line << '\n';
                    std::abort();
                }
    }
    void step(int steps) {
        // All steps but the last run without painting. Resetting paintsDone lets the last one
        // paint, and stopPainting() ends that again.
        host.step(steps - 1);
        client.main->paintsDone = 0;
        host.step();
        stopPainting(client);
    }
    void arrive() {
        SentRequests::of(client);
        // An open dialog or panel could outlast the messages of the arrival, so both are put away
        // first.
        client.dialogs->closeDialog();
        client.panel->isShown = false;
        for (const WireFrame& message : arrivalMessages()) receive(client, message.command, message.payload);
        failIfHeld();
    }
    /// Whatever has happened before, who arrives on a map can move there.
    void failIfHeld() {
        constexpr int stepsToLand = 100;
        // Fetches the player anew at each call, since the steps in between may change who that is.
        const auto isHeld = [this] {
            const Character& player = *client.players->getMyCharacter();
            return client.players->nextMap.tiesHands() || player.bound || player.risingUp ||
                   client.players->mapLoading || player.moveLocked || player.vanished() ||
                   player.inTransport() || player.swallowed();
        };
        // Looks every ten steps. The last wait begins at 100, so a player still held after 110
        // steps aborts the run.
        for (int waited = 0; isHeld(); waited += 10) {
            if (waited > stepsToLand) {
                std::cerr << "The player has arrived and can't move.\n";
                std::abort();
            }
            step(10);
        }
    }
    void openPanel(PanelKind kind) {
        client.guard("panel: ", [&] {
            client.panel->openKind(kind);
            client.panel->show();
        });
    }
    void flip(const ModSwitch* feature) {
        // Numbers without a switch give null and change nothing.
        if (feature) feature->flag(client) = !feature->flag(client);
    }

    HeadlessApp host;
    // Refers into host, which therefore has to be declared before it.
    ClientInstance& client = host.client();
    std::ofstream history;
    int lived = 0;
};

void writeSeed(const std::filesystem::path& folder, const std::string& name, std::vector<PlayEvent> events) {
    // Ends each seed with 3 % 16 + 1 = 4 steps, so that the client also runs on with what it has
    // received.
    events.push_back({Event::steps, 3});
    const Bytes bytes = writeEvents(events);
    std::ofstream(folder / name, std::ios::binary)
        .write(reinterpret_cast<const char*>(bytes.data()), std::ssize(bytes));
}

/// The game data with the beginning of each of its blocks, so that all are read.
WireFrame shortGameData() {
    constexpr std::size_t blockSize = 600;
    ByteWriter out;
    out.writeByte(practice::worldVersions.data);
    for (Bytes block : {practice::dartData(), practice::arrowData(), practice::effectData(),
                        practice::imageData(), practice::partData(), practice::skillPoseData()}) {
        // Shortens this copy of the block but never lengthens it. The length written next is the
        // shortened one, so the reader finds the following block.
        block.resize(std::min(block.size(), blockSize));
        out.writeInt(static_cast<int>(block.size()));
        out.writeBytes(block);
    }
    return {Cmd::resourceData, out.toByteArray()};
}

/// A track that has come goes through the reader of music files at once.
std::vector<PlayEvent> shortMusic() {
    constexpr int file = 4, end = 5, noteBytes = 1456;
    ByteWriter track;
    track.writeByte(file);
    track.writeUTF("mot-not.mp3");
    Bytes music = practice::makeMusicTracks().front().file;
    // The cut must match the length written before the bytes, so both use the same constant.
    music.resize(noteBytes);
    track.writeInt(noteBytes);
    track.writeBytes(music);
    return {messageEvent({Cmd::resource, track.toByteArray()}), messageEvent({Cmd::resource, Bytes{end}})};
}

void writeSeeds(const std::filesystem::path& folder) {
    constexpr std::size_t largestSeed = 8192;
    int number = 0;
    for (const WireFrame& message : practicePlay().messages)
        if (message.payload.size() <= largestSeed)
            writeSeed(folder, "play-" + std::to_string(number++), {messageEvent(message)});
    writeSeed(folder, "game-data", {messageEvent(shortGameData())});
    writeSeed(folder, "music", shortMusic());
    constexpr std::size_t rowsPerSeed = 8;
    for (const auto rows : messageTopics())
        for (std::size_t first = 0; first < rows.size(); first += rowsPerSeed) {
            // Each row's message gets 40 zero bytes as its payload. A topic of 20 rows gives seeds
            // of 8, 8 and 4 messages, each named after its first row.
            std::vector<PlayEvent> events;
            for (const MessageRow& row : rows.subspan(first, std::min(rowsPerSeed, rows.size() - first)))
                events.push_back(messageEvent({row.command, Bytes(40)}));
            writeSeed(folder, std::string("zeros-") + rows[first].name, std::move(events));
        }
    for (int kind = 0; kind < panelKindCount; ++kind)
        writeSeed(
            folder, "panel-" + std::to_string(kind),
            {{Event::panel, static_cast<std::uint8_t>(kind)}, {Event::steps, 15}, {Event::tap, 40, 120}});
}

/// Changes events as wholes or the payload of one.
class Mutator {
public:
    // The writer draws from the same generator, which must therefore be declared before it.
    explicit Mutator(unsigned seed) : random(seed), writer(random, practicePlay().people()) {}

    void change(std::vector<PlayEvent>& events) {
        // An empty list can only grow. Otherwise one change in three inserts something new; of the
        // rest, a sixth each removes, doubles or swaps, and half alter one event.
        if (events.empty() || below(3) == 0) return insert(events, made());
        const std::size_t at = below(events.size());
        switch (below(6)) {
            case 0: events.erase(events.begin() + static_cast<std::ptrdiff_t>(at)); break;
            case 1: insert(events, PlayEvent(events[at])); break;
            case 2: std::swap(events[at], events[below(events.size())]); break;
            default: changeOne(events[at]);
        }
    }
    // The limit must not be 0.
    std::size_t below(std::size_t limit) { return random() % limit; }

private:
    void insert(std::vector<PlayEvent>& events, PlayEvent event) {
        // A full list loses its last event first, so inserting never makes it longer than it was.
        // The new place may also be the very end.
        if (events.size() >= mostEvents) events.pop_back();
        events.insert(events.begin() + static_cast<std::ptrdiff_t>(below(events.size() + 1)),
                      std::move(event));
    }

    PlayEvent made() {
        const std::vector<WireFrame>& real = practicePlay().messages;
        const auto any = [this] { return static_cast<std::uint8_t>(below(256)); };
        // A third are real messages and a third are written from the known shapes. Of the
        // remaining third, one in three is steps, and the others are of any kind but the one with
        // the value 0.
        if (below(3) == 0) return messageEvent(real[below(real.size())]);
        if (below(2) == 0) return messageEvent(writer.write(messageShapes[below(std::size(messageShapes))]));
        if (below(3) == 0) return {Event::steps, any()};
        auto kind = static_cast<Event>(1 + below(eventCount - 1));
        return {kind, any(), any()};
    }

    void changeOne(PlayEvent& event) {
        if (event.kind != Event::message) {
            event.detail = static_cast<std::uint8_t>(below(256));
            event.more = static_cast<std::uint8_t>(below(256));
            return;
        }
        constexpr std::size_t room = 64;
        const std::size_t size = event.payload.size();
        // Gives the mutation room to grow by up to 64 bytes, then cuts to the size it returns: 10
        // bytes become 74, and if 12 are used, 12 remain.
        event.payload.resize(size + room);
        event.payload.resize(LLVMFuzzerMutate(event.payload.data(), size, size + room));
        // Has to come after the mutation, because changed bytes no longer match the checksums in a
        // PNG.
        rightPngSums(event.payload);
    }

    std::minstd_rand random;
    MessageWriter writer;
};

}  // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** values) {
    // Skips the program's name. Only the first folder among the arguments is filled, and this
    // happens before libFuzzer reads its inputs.
    for (char* argument : std::span(*values, static_cast<std::size_t>(*count)).subspan(1))
        if (std::filesystem::is_directory(argument)) return writeSeeds(argument), 0;
    return 0;
}

extern "C" std::size_t LLVMFuzzerCustomMutator(std::uint8_t* data, std::size_t size, std::size_t mostSize,
                                               unsigned seed) {
    std::vector<PlayEvent> events = readEvents({data, size});
    Mutator mutator(seed);
    // Makes one to four changes. The same input and seed give the same result, as the mutator
    // keeps nothing between calls.
    for (std::size_t changes = 1 + mutator.below(4); changes > 0; --changes) mutator.change(events);
    Bytes bytes = writeEvents(events);
    // The buffer holds no more than mostSize bytes, so events are dropped from the end until the
    // rest fits. Cutting the bytes instead could split an event.
    while (bytes.size() > mostSize) {
        events.pop_back();
        bytes = writeEvents(events);
    }
    std::ranges::copy(bytes, data);
    return bytes.size();
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static std::unique_ptr<Subject> subject;
    if (!subject || subject->isWorn()) {
        // The old client goes before the new one is made, so that two never exist at once and the
        // history file is closed before it is opened afresh.
        subject.reset();
        subject = std::make_unique<Subject>();
    }
    std::vector<PlayEvent> events = readEvents({data, size});
    static int inputs = 0;
    // One input in four leaves a client that is outside the world where it is. The regular arrival
    // at every twentieth input happens all the same.
    const bool staysOutside = inputs % 4 == 0;  // messages come there, too
    if (++inputs % inputsPerArrival == 0 || (subject->hasLeftWorld() && !staysOutside))
        events.insert(events.begin(), PlayEvent{Event::arrival});
    subject->live(events);
    return 0;
}
