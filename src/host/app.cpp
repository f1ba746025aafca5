/*
 * Drives the client instances from one loop. run starts the first instance, makes the warm-up
 * steps and then calls frame until the window closes or the step limit is reached. Each frame
 * reads the input, makes the fixed steps that are due, runs the shared tasks and lets every
 * instance finish its frame. Quit and pause are handled here as soon as input is read, for all
 * instances together.
 */
#include "host/app.h"

#include "base/frame_tasks.h"
#include "base/mod_config.h"
#include "base/mod_texts.h"
#include "base/music_folder.h"
#include "base/sound_func.h"
#include "host/client_instance.h"
#include "host/instance_switcher.h"
#include "host/main.h"
#include "platform/clock.h"
#include "platform/fixed_step_loop.h"
#include "platform/input.h"
#include "platform/platform.h"
#include "platform/window.h"

namespace {

void makeStep(App& app) {
    app.instances->forEach([](ClientInstance& instance) { instance.main->fixedStep(); });
    // Counts once for each step, however many instances took part in it.
    ++app.stepsDone;
}

}  // namespace

App::App(platform::Platform& machine)
    : platform(machine),
      steadyStart(machine.clock->wallMs() - machine.clock->steadyMs()),
      modConfig(std::make_unique<ModConfig>(*this)),
      modTexts(std::make_unique<ModTexts>(*this)),
      soundPlayer(std::make_unique<SoundFunc>(*this)),
      musicFolder(std::make_unique<MusicFolder>(*this)),
      tasks(std::make_unique<CoroutineRunner>(*this)),
      instances(std::make_unique<InstanceSwitcher>(*this)) {}

// Defined here, where the classes behind the unique pointers are complete; the header only
// declares them.
App::~App() = default;

ClientInstance* App::otherGame(const ClientInstance& than) const {
    return than.isPrimary() ? instances->second.get() : instances->first.get();
}

std::int64_t App::now() const {
    return steadyStart + platform.clock->steadyMs();
}

std::int64_t App::awakeMs() const {
    return now() - platform.steps->leftOutMs();
}

void App::start() {
    if (!instances->first) instances->startFirst();
    instances->first->main->start();
}

void App::run(int stepLimit) {
    start();
    // Warm-up steps count towards stepLimit, yet all of them are made even if the limit is lower.
    // They read no input and paint no picture.
    while (stepsDone < Main::warmUpSteps)
        makeStep(*this);  // nothing happens in them that a player could wait for
    while (!platform.window->quitRequested() && (stepLimit == 0 || stepsDone < stepLimit)) frame();
    instances->forEach([](ClientInstance& instance) { instance.main->quit(); });
}

void App::frame() {
    int due = platform.steps->takeDueSteps();
    const std::vector<platform::InputEvent>& events =
        lookAtInput(due > 0 ? platform::StepDue::yes : platform::StepDue::no);
    // With 3 steps due, the first two are each followed by takeInput and a new poll, and the
    // events of the last poll go to the instances' frame below. With none due, the loop is skipped
    // and frame still gets the events.
    for (; due > 0; --due) {
        makeStep(*this);
        if (due == 1) break;  // the rest of the frame hands on what is left
        // A slow frame has many steps: each sees what was pressed meanwhile, in its order.
        instances->forEach([&events](ClientInstance& instance) { instance.main->takeInput(events); });
        // The result is not needed, as events is a reference: this counts on poll refilling the
        // list that it refers to.
        lookAtInput(platform::StepDue::yes);
    }
    tasks->runFrame();
    instances->forEach([&events](ClientInstance& instance) { instance.main->frame(events); });
    // Comes after the loop over the instances, since the second one can ask for its own unloading
    // from a command it performs.
    instances->dropUnloaded();
    platform.endFrame();
}

const std::vector<platform::InputEvent>& App::lookAtInput(platform::StepDue step) {
    // The system events are acted on here but stay in the list, so the instances see them as well.
    const std::vector<platform::InputEvent>& events = platform.input->poll(step);
    for (const platform::InputEvent& event : events) handleSystemEvent(event);
    return events;
}

void App::handleSystemEvent(const platform::InputEvent& event) {
    switch (event.kind) {
        case platform::InputKind::quit: platform.window->requestQuit(); break;
        case platform::InputKind::paused:
        case platform::InputKind::resumed:
            instances->forEach([paused = event.kind == platform::InputKind::paused](
                                   ClientInstance& instance) { instance.main->setPaused(paused); });
            break;
        default: break;
    }
}
