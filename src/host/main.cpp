/*
 * Runs one client instance through start-up, fixed steps, frames, pauses and quitting. Fixed steps
 * first only count and serve the records; the step that ends the warm-up calls initOnce(), and
 * from then on each step updates the canvas. Until that has happened frame() does nothing;
 * afterwards it takes input, then messages, and paints only an active instance in a visible
 * window. The counters updatesDone and paintsDone tie the two rhythms together, so that painting
 * doesn't run ahead of the updates.
 */
#include "host/main.h"

#include <algorithm>
#include <string>

#include "automation/mod_settings.h"
#include "base/game_sound.h"
#include "base/logger.h"
#include "base/mod_config.h"
#include "base/music_folder.h"
#include "base/record_names.h"
#include "base/record_store.h"
#include "base/resource_opener.h"
#include "base/step_clock.h"
#include "base/text.h"
#include "base/text_util.h"
#include "gfx/draw_surface.h"
#include "gfx/game_display.h"
#include "gfx/image_requests.h"
#include "gfx/picture_unpacker.h"
#include "host/app.h"
#include "host/canvas_controller.h"
#include "host/client_instance.h"
#include "messages/message_dispatcher.h"
#include "net/server_connection.h"
#include "panels/panel_shared.h"
#include "platform/clock.h"
#include "platform/input.h"
#include "platform/platform.h"
#include "platform/renderer.h"
#include "platform/window.h"
#include "screens/front/splash_screen.h"
#include "screens/radar_screen.h"
#include "screens/world/world_screen.h"
#include "session/session_settings.h"
#include "session/waiting.h"
#include "ui/controls.h"
#include "ui/dialogs.h"
#include "ui/key_map.h"
#include "ui/layers.h"
#include "ui/menu.h"
#include "ui/paint_helper.h"
#include "ui/text_field.h"
#include "world/map/map_tiles.h"
#include "world/monsters/monster_template.h"
#include "world/people/players.h"

namespace {

constexpr int smallWindowChoice = 1;  // of the record
constexpr int loadingFrames = 9;

/// On one line, and no longer than a field takes at once.
std::string pastableText(std::string text) {
    constexpr int longestPaste = 200;
    for (char& character : text)
        if (character == '\n' || character == '\r' || character == '\t') character = ' ';
    // Line breaks have become spaces by now, so a break beside a space, as in "a\n b", also forms
    // a pair that is shortened. The cut comes last and so measures the final text.
    return textStart(composed(replace(text, "  ", " ")), longestPaste);
}

}  // namespace

void Main::start() {
    if (started) return;
    started = true;
    client.display->isPC = !client.display->isIPhone;
    // Both instances live in one app and share its window, so the secondary one leaves the size
    // alone.
    if (client.display->isPC && client.isPrimary()) {
        screenSizeChoice = client.records->loadInt(recordName::smallWindow);
        // Any stored value other than 1 gives the larger window.
        if (screenSizeChoice == smallWindowChoice)
            client.platform().window->setSize(720, 320);
        else
            client.platform().window->setSize(1024, 600);
    } else if (client.display->isIPhone) {
        client.platform().window->setFullScreen(true);
        client.display->isTouch = true;
    }
    client.guard("ERR start: ", [this] { client.modSettings->init(); });
    // Guarded apart from init(), so it is tried even when init() has failed.
    client.guard("ERR start: ", [this] { client.modSettings->applyStartup(); });
}

void Main::fixedStep() {
    client.guard("ERR records: ", [this] { client.records->serviceMainThread(); });
    // With warmUpSteps at 10, steps 1 to 9 end here. Step 10 initialises and goes straight on to
    // the first update. The records are served from step 1, since their call stands above this
    // line.
    if (++fixedSteps < warmUpSteps) return;
    initOnce();
    ++updatesDone;
    client.unpacker->handOver();
    client.canvas->updateCanvas();
    client.guard("ERR image request: ", [this] { client.imageRequests->serviceImageRequests(); });
    client.guard("ERR resource request: ", [this] { client.resources->serviceOpenRequests(); });
    // Runs through 0 to 8 and starts again.
    client.stepClock->loadingFrame = (client.stepClock->loadingFrame + 1) % loadingFrames;
}

void Main::initOnce() {
    if (initialised) return;
    // Set before the work rather than after it, so a failed load is not repeated on every later
    // step.
    initialised = true;
    client.stepClock->tick780Time = client.stepClock->tick7800Time = client.now();
    platform::Window& window = *client.platform().window;
    window.keepAwake();
    window.setFullScreen(client.display->isIPhone);
    client.display->isPC = true;

    // Each of these may fail without taking the others with it: what it loads is then missing.
    const auto load = [this](auto&& step) { client.guard("ERR start: ", step); };
    load([this] { client.guiScale->initGuiScale(); });
    load([this] { initClient(); });
    load([this] { client.map->loadMapCommonImages(); });
    load([this] { client.monsterTemplates->loadImages(); });
    load([this] { client.paintHelper->loadFrameImages(); });
    load([this] { client.players->loadImages(); });
    load([this] { client.world->loadHudImages(); });
    load([this] { client.world->makeScreen(); });
    load([this] { client.panelShared->loadPanelImages(); });
    load([this] { client.menu->loadMenuImages(); });
    load([this] { client.textFieldShared->loadFrame(); });
    load([this] { client.radarScreen->makeScreen(); });
    client.keyMap->applyDesktopKeys();
    load([this] { client.sound->loadSounds(); });
}

void Main::frame(const std::vector<platform::InputEvent>& events) {
    if (!initialised) return;
    takeInput(events);
    takeMessages();
    client.layers->frameDone();  // a hidden game plays on as if it were seen
    // Painting may be one ahead of the updates and no more. With both counters at 5 a frame paints
    // and makes it 6; further frames then skip until an update brings updatesDone to 6. After a
    // hidden stretch paintsDone lags behind, and each visible frame paints until it has caught up.
    if (paintsDone > updatesDone || !client.isActive() || !client.platform().window->isSeen()) return;
    shiftBesideNotch();
    client.platform().renderer->clear();  // a backdrop may leave parts of the screen free
    client.guard("ERR paint: ", [this] { client.canvas->paintCanvas(); });
    ++paintsDone;
}

/// As long as all the rest of a frame takes: a slow machine would else take in a fraction of what comes.
void Main::takeMessages() {
    constexpr std::int64_t longestShareMs = 250;
    const platform::Clock& clock = *client.platform().clock;
    // Counted from the end of the last draining, so it covers painting, updates and waiting but
    // not the draining itself. A rest of 400 ms is cut to 250, and a very short one is raised to
    // leastDrainMs. On the first call messagesTakenAt is still 0, so the share comes from the
    // clock's whole reading.
    const std::int64_t restOfFrame = clock.steadyMs() - messagesTakenAt;
    const std::int64_t share =
        std::clamp<std::int64_t>(restOfFrame, ServerConnection::leastDrainMs, longestShareMs);
    client.guard("ERR message: ", [&] { client.mainSession->drainReceived(share); });
    // The second session gets the full share as well, not what the first has left over.
    client.guard("ERR message: ", [&] { client.secondSession->drainReceived(share); });
    // Read again after both sessions. With the earlier reading, a long draining would lengthen the
    // next share, and that one the next again.
    messagesTakenAt = clock.steadyMs();
}

void Main::takeInput(const std::vector<platform::InputEvent>& events) {
    if (!initialised) return;
    // Events for a hidden instance are dropped here, not kept for later, while its text field is
    // still followed below.
    if (client.isActive()) routeInput(events);
    client.textFieldShared->followField();
}

void Main::shiftBesideNotch() {
    ModConfig& config = *client.app.modConfig;
    const platform::Window& window = *client.platform().window;
    config.notchShiftActive =
        config.hideNotch && window.orientation() == platform::Orientation::landscapeLeft;
    // The shift is in pixels, and touchPoint() takes it off again. As frame() calls this after the
    // input, touches are measured against the shift of the picture that was on the screen when
    // they were made.
    client.surface->notchShift = config.notchShiftActive ? window.safeArea().left : 0;
}

void Main::routeInput(const std::vector<platform::InputEvent>& events) {
    for (const platform::InputEvent& event : events) client.guard("ERR input: ", [&] { takeInput(event); });
    const platform::Pointer pointer = client.platform().input->pointer();
    const auto isPress = [](const platform::InputEvent& event) {
        return event.kind == platform::InputKind::pointerDown;
    };
    // A press has already sent a drag at its own point through takeInput(), so in such a frame the
    // pointer's present position is left for the next one.
    if (pointer.down && std::ranges::none_of(events, isPress)) {
        const auto [x, y] = touchPoint(pointer.x, pointer.y);
        client.controls->onPointerDragged(x, y);
    }
    // The cast cuts towards zero and the remainder stays for later frames: three events of 0.4
    // give one step and leave 0.2, while -1.5 gives -1 and leaves -0.5.
    const int wheelSteps = static_cast<int>(wheelNotches);
    wheelNotches -= static_cast<float>(wheelSteps);  // a touchpad sends parts of a notch
    client.guard("ERR input: ", [&] { client.controls->onMouseWheel(wheelSteps); });
    const int zoom = client.surface->zoom;
    client.controls->onPointerMoved(pointer.x / zoom, pointer.y / zoom);
}

void Main::takeInput(const platform::InputEvent& event) {
    const auto [x, y] = touchPoint(event.x, event.y);
    switch (event.kind) {
        case platform::InputKind::pointerDown:
            client.textFieldShared->endLine();
            client.controls->onPointerPressed(x, y);
            client.controls->onPointerDragged(x, y);
            break;
        case platform::InputKind::pointerUp: client.controls->onPointerReleased(x, y); break;
        // Only gathered here; routeInput() passes on whole steps once all events of the frame are
        // through.
        case platform::InputKind::wheel: wheelNotches += event.wheel; break;
        case platform::InputKind::keyDown: pressKey(event); break;
        case platform::InputKind::keyUp:
            // A key that maps to 0 has no meaning for the controls and is dropped, as in
            // pressKey().
            if (const int key = KeyMap::map(event.key)) client.controls->onKeyReleased(key);
            break;
        case platform::InputKind::text: client.textFieldShared->typeText(event.text); break;
        case platform::InputKind::composing: client.textFieldShared->compose(event.text); break;
        case platform::InputKind::paste: client.textFieldShared->pasteText(pastableText(event.text)); break;
        case platform::InputKind::focusLost: client.controls->clearPointerState(); break;
        // Moves need nothing here, because routeInput() reads the pointer's position itself once a
        // frame.
        case platform::InputKind::pointerMoved:
        case platform::InputKind::focusGained:
        case platform::InputKind::paused:
        case platform::InputKind::resumed:
        case platform::InputKind::quit: break;
    }
}

std::pair<int, int> Main::touchPoint(int x, int y) const {
    const DrawSurface& g = *client.surface;
    // notchShift is in pixels and comes off before the division, while yOffset is in game units
    // and is added after it. With zoom 2, notchShift 40 and yOffset 10, the pixel (240, 100)
    // becomes (100, 60).
    return {(x - g.notchShift) / g.zoom, y / g.zoom + g.yOffset};
}

void Main::pressKey(const platform::InputEvent& event) {
    const int key = event.modifiers.shift ? KeyMap::mapWithShift(event.key) : KeyMap::map(event.key);
    // The text field is asked first, and a key it takes goes no further. It also sees repeats, so
    // holding a key works while typing; the controls get only the first press. It is given the
    // event too, since a key without a mapping arrives as 0.
    if (client.textFieldShared->takesKey(key, event) || event.repeated) return;
    if (event.key == platform::Key::escape) client.waiting->leave();
    if (client.display->isIPhone && event.key == platform::Key::escape) client.canvas->onBackKey();
    if (key != 0) client.controls->onKeyPressed(key);
}

void Main::initClient() {
    const auto make = [this](auto&& step) { client.guard("ERR start: ", step); };
    make([this] {
        client.display->chooseZoom(client.display->guiWidthInt(), client.display->guiHeightInt());
    });
    // Both connections report to the same dispatcher, so it has to tell their messages apart where
    // that matters.
    client.mainSession->setListener(client.dispatcher.get());
    client.secondSession->setListener(client.dispatcher.get());
    make([this] { client.canvas->start(); });
    make([this] { client.splashScreen->runModStartHooks(); });
    client.splashScreen->resetSplashFrame();
    // Set outside the guarded steps, so the splash screen comes up even when the zoom, the canvas
    // or a start hook has failed.
    client.dialogs->currentScreen = client.splashScreen.get();
}

void Main::setPaused(bool paused) {
    isResume = !paused;
    // Decided before the quit request below, so the pause that sets the flag also ends the app.
    // Nothing here clears it again.
    if (paused && client.canvas->mustQuitOnPause()) isQuitApp = true;
    client.controls->hideKeyboard();
    if (isQuitApp) client.platform().window->requestQuit();
}

void Main::requestQuit() {
    if (client.display->isPC) quit();
}

void Main::quit() {
    // A quit can be asked for more than once; the sessions are closed and the window is told on
    // the first call only.
    if (hasQuit) return;
    hasQuit = true;
    client.logger->platformInfo(">> QUIT <<");
    client.guard("ERR exit: ", [this] { client.mainSession->closeSession(); });
    client.guard("ERR exit: ", [this] { client.secondSession->closeSession(); });
    // A secondary instance that quits closes its own sessions and leaves the shared window open.
    if (client.display->isPC && client.isPrimary()) client.platform().window->requestQuit();
}

void Main::checkStoredVersion(bool force) {
    RecordStore& records = *client.records;
    const int zoom = client.surface->zoom;
    // Without force there is work only on a PC whose stored zoom differs. If 1 is stored and the
    // zoom is now 2, the pictures are deleted and 2 is saved below, so the next check ends here.
    if (!force && (!client.display->isPC || records.loadInt(recordName::zoom) == zoom)) return;
    if (force)
        records.deleteServerData();
    else
        records.deleteZoomPictures();

    const std::string& version = client.settings->versionText;
    // Saved after the deletion: if the app ends in between, the old zoom is still on record and
    // the next check deletes again.
    records.saveString(recordName::clientVersion, version);
    records.saveInt(recordName::zoom, zoom);
    // The music folder and the second set of records are left to the primary instance, so two
    // instances don't both write them.
    if (!client.isPrimary()) return;
    client.guard("ERR start: ", [this] { client.app.musicFolder->ensureMusicFolder(); });
    records.saveStringSecond(recordName::clientVersion, version);
    records.saveIntSecond(recordName::zoom, zoom);
    records.saveIntSecond(recordName::smallWindow, screenSizeChoice);
}
