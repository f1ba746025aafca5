/*
 * Runs the practice server on three kinds of threads: one accepts connections, one for each client
 * reads its frames, and one does the work. The others hand their work over as steps in a queue,
 * which the working thread takes in order, so sessions, accounts and the world are touched by it
 * alone while it runs. Between steps it lets the world go on in regular beats.
 */
#include "practice/server/server.h"

#include <algorithm>
#include <chrono>
#include <future>
#include <utility>

#include "base/crypto.h"
#include "base/text.h"
#include "platform/tcp_socket.h"
#include "practice/server/living_world.h"
#include "practice/server/memory.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

constexpr std::chrono::milliseconds beatPause(LivingWorld::beatMs);
constexpr int beatsBetweenPings = 75;
constexpr int beatsBetweenSaves = 5;

// A missing file and text that isn't Base64 both give an empty secret.
Bytes readSecret(const platform::Folder& resources) {
    const Bytes text = resources.read("AuthSecret").value_or(Bytes());
    return decodeBase64(trimmed(std::string(text.begin(), text.end()))).value_or(Bytes());
}

}  // namespace

// Members are built in the order of their declaration, so the world gets a server whose clans,
// listener and queue don't exist yet: its constructor must not use them. The threads start last,
// when all that they use is there.
Server::Server(ServerOptions serverOptions)
    : options(std::move(serverOptions)),
      resources(options.resources, platform::Links::followed),
      authSecret(readSecret(resources)),
      world(std::make_unique<LivingWorld>(*this)),
      listener(std::make_unique<platform::TcpListener>(options.port)) {
    if (!options.data.empty())
        memory = std::make_unique<Memory>(
            options.data, [this](const std::string& line) { log(line); }, accounts, clans);
    working.start([this] { workLoop(); });
    accepting.start([this] { acceptLoop(); });
}

// The order matters. Once accepting has ended no session can be added, so `closeAll` reaches them
// all and every reader wakes and posts its farewell. `isEnding` is queued behind these farewells,
// so they are still carried out before the last save.
Server::~Server() {
    listener->shutdown();
    accepting.wait();
    closeAll();
    readers.wait();
    post([this] { isEnding = true; });
    working.wait();
    save();
}

int Server::port() const {
    return listener->port();
}

void Server::log(const std::string& line) const {
    if (options.log) options.log(line);
}

void Server::post(std::function<void()> step) {
    const std::lock_guard guard(lock);
    steps.push_back(std::move(step));
    changed.notify_one();
}

// Never call this on the server's thread: it would wait for a step that only it can take. What the
// step throws comes out here, at the caller, and not in the log.
void Server::run(const std::function<void()>& step) {
    std::packaged_task<void()> task(step);
    std::future<void> done = task.get_future();
    post([&task] { task(); });
    done.get();
}

void Server::misbehave(int command, Fault fault, int stillGood) {
    run([=, this] { faults[command] = {fault, stillGood}; });
}

void Server::behave() {
    run([this] { faults.clear(); });
}

void Server::sendToAll(int command, const Bytes& payload) {
    run([&] {
        for (const auto& session : sessions) session->send(command, payload);
    });
}

void Server::closeAll() {
    run([this] {
        for (const auto& session : sessions) session->close();
    });
}

void Server::save() {
    if (memory) memory->save();
}

void Server::beat() {
    world->beat();
    if (++beats % beatsBetweenSaves == 0) save();
    if (beats % beatsBetweenPings != 0) return;
    for (const auto& session : sessions)
        if (session->account) session->send(Cmd::ping);
}

void Server::workLoop() {
    auto nextBeat = std::chrono::steady_clock::now() + beatPause;
    while (!isEnding) {
        std::function<void()> step = [this] {
            if (options.hasOwnTime) beat();
        };
        {
            std::unique_lock guard(lock);
            // Waiting steps go before a beat, even when the beat is already due.
            if (changed.wait_until(guard, nextBeat, [this] { return !steps.empty(); })) {
                step = std::move(steps.front());
                steps.pop_front();
            } else {
                // After a stall the world goes on and does not race.
                nextBeat = std::max(nextBeat + beatPause, std::chrono::steady_clock::now());
            }
        }
        // The lock is free again here, so a step may post others.
        try {
            step();
        } catch (const std::exception& failure) {
            log(std::string("a request failed: ") + failure.what());
        }
    }
}

void Server::acceptLoop() {
    constexpr std::size_t mostClients = 100;  // each takes a thread and open files
    while (auto socket = listener->accept()) {
        if (readers.running() >= mostClients) continue;
        const auto session = std::make_shared<Session>(*this, std::move(socket));
        post([=, this] { sessions.push_back(session); });
        readers.start([=, this] { readLoop(session); });
    }
}

void Server::readLoop(const std::shared_ptr<Session>& session) {
    try {
        for (;;) {
            // The frame is read on this thread, before the step is posted.
            post([session, frame = session->read()] { session->handle(frame); });
            // Who asks quickly waits for his own answers; the others don't wait for him.
            run([&] { ++session->handled; });  // even if it has failed
        }
    } catch (const platform::SocketError&) {
        // The step holds the session by a shared pointer, so it outlives its removal from the list
        // until the world has let it go.
        post([=, this] {
            std::erase(sessions, session);
            world->leave(*session);
            save();
        });
    }
}

}  // namespace practice
