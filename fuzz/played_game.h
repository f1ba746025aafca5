/*
 * Runs the client and the practice server in one process and keeps their time together. Each frame
 * of the host is followed by goOn(), which counts the new steps, gives the server its beats, lets
 * the connections hear and now and then notes what is painted. The server's players are read and
 * changed within server.run. start() may come again: the host is then new, while the server, the
 * records and stepsDone go on.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <limits>
#include <memory>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "base/mod_config.h"
#include "base/text_scrambler.h"
#include "host/canvas_controller.h"
#include "platform/window.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/server.h"
#include "practice/world/tables.h"
#include "tests/support/headless_client.h"
#include "tests/support/painted_boxes.h"
#include "tests/support/practice_connection.h"
#include "world/people/character.h"
#include "world/people/players.h"

/// What the practice server knows of the player.
struct KnownPlayer {
    // Stays false when the server has no visitor with the player's id; the other fields then keep
    // their starting values and say nothing.
    bool isThere = false;
    int map = -1, zone = -1, x = 0, y = 0;
    std::int64_t hp = 0, hpMax = 0, power = 0, potential = 0;
    std::int64_t gold = 0, gems = 0, rubies = 0;
    std::vector<std::pair<int, int>> bag = {}, worn = {};  ///< item and count
    std::string captcha = {};
};

/// The program and the practice server, in step with each other. Nothing but the seed and what is pressed
/// decides how it goes on.
class PlayedGame {
public:
    static constexpr const char* password = "MotHai3";

    PlayedGame(unsigned runSeed, int answersLateMs, int messagesApartMs)
        : seed(runSeed), latenessMs(answersLateMs), apartMs(messagesApartMs) {
        // The players must be there before the first start, and in this order: with an odd seed
        // the first founds the clan that the second may join.
        server.run([this] {
            for (const char* account : accounts) addPlayer(account);
        });
        start();
    }

    /// What is kept lasts from one start to the next.
    void start() {
        // The old program must be gone before the new one gets the same folder; the assignment
        // alone would build the new one first.
        host = nullptr;
        host = std::make_unique<HeadlessApp>(records.path);
        const std::string servers = "Sen:127.0.0.1:" + std::to_string(server.port()) + ":0,0,0";
        host->app.modConfig->defaultServerList = TextScrambler::scramble(servers);
        // Done before begin(), so that the seed and the delays are already set when the client
        // begins.
        connect(host->client());
        host->begin();
        if (seed % 3 == 0) host->machine.window->setFrameRate(framesOnSlowMachine);
        // Without this the first difference in goOn() after a restart would be negative, and
        // stepsDone would fall back.
        stepsOfHost = 0;
        host->afterFrame = [this] { goOn(); };
        host->step(Main::warmUpSteps);
    }

    // A new start throws the old host away, so references from client() or player() must not be
    // kept across this call.
    void startAgainAfterEnd() {
        if (host->machine.window->quitRequested()) start();
    }

    ClientInstance& client() const { return *host->app.instances->active; }
    Character& player() const { return *client().players->getMyCharacter(); }
    const char* account() const { return accounts[client().isPrimary() ? 0 : 1]; }

    KnownPlayer known() {
        KnownPlayer result;
        asVisitor([&](practice::Session& session) {
            const practice::Visitor& who = *session.visitor;
            const practice::Player& kept = *who.player;
            result = {.isThere = true,
                      .map = who.place->plan->id,
                      .zone = who.place->zone,
                      .x = who.x,
                      .y = who.y,
                      .hp = who.hp,
                      .hpMax = who.hpMax,
                      .power = kept.power,
                      .potential = kept.potential,
                      .gold = kept.gold,
                      .gems = kept.gems,
                      .rubies = kept.rubies,
                      .captcha = who.dealings.captcha};
            // Empty slots drop out, so a place in the list is not a place in the bag: (5, 2), (-1,
            // 0), (7, 1) become (5, 2), (7, 1).
            const auto list = [](const auto& slots) {
                std::vector<std::pair<int, int>> things;
                for (const practice::BagSlot& slot : slots)
                    if (slot.itemId >= 0 && slot.count > 0) things.emplace_back(slot.itemId, slot.count);
                return things;
            };
            result.bag = list(kept.bag);
            result.worn = list(kept.worn);
        });
        return result;
    }

    /// On the server's thread, while the shown player is in its world, whatever account he has typed.
    template <class Deed>
    void asVisitor(Deed deed) {
        const int id = player().charId;
        server.run([&] {
            // A session may be without a visitor. The first match ends the search; if there is
            // none, the deed is not done.
            for (const auto& session : server.sessions)
                if (session->visitor && session->visitor->id == id) return deed(*session);
        });
    }

    // connect() holds painting back with a huge count; 0 lets it happen again in the next step.
    // That step is also one of the game, which moves on by it.
    void savePicture(const std::string& file) const {
        client().main->paintsDone = 0;
        host->step();
        host->savePicture(file);
    }

    const unsigned seed;
    const int latenessMs;  ///< of the server's answers
    const int apartMs;     ///< between two of its messages
    int stepsDone = 0;
    std::vector<PaintedBox> seen = {};  ///< what was painted last lies on top
    // Without time of its own it goes on by the beats from goOn(), not by the clock. Its log is
    // filled and taken under a lock, as the server has its own thread.
    practice::Server server{
        {.resources = RESOURCE_FOLDER, .hasOwnTime = false, .log = [this](const std::string& line) {
             const std::lock_guard guard(logLock);
             serverLog.push_back(line);
         }}};
    std::unique_ptr<HeadlessApp> host;

    // Empties both logs, so each line is given once. The host's lines come first, whatever the
    // order in time, and those not taken before start() are lost with the old host.
    std::vector<std::string> takeLog() {
        std::vector<std::string> lines = std::exchange(host->log, {});
        const std::lock_guard guard(logLock);
        for (std::string& line : std::exchange(serverLog, {})) lines.push_back("server: " + line);
        return lines;
    }

private:
    static constexpr int framesOnSlowMachine = 6;                ///< a second
    static constexpr std::array accounts = {"binhan", "haian"};  ///< of the first and the second game

    void addPlayer(const std::string& account) {
        practice::Account& owner = *server.accounts.enter(account, password);
        if (account == accounts[1] && seed % 5 == 0) return;  // he creates his first character
        constexpr std::array heads = {64, 9, 6};              // by race
        // Halving first gives each race an even and an odd seed: 0 and 1 are race 0, 2 and 3 race
        // 1, 4 and 5 race 2. The even one leaves the player as he was created, the odd one makes
        // him rich.
        const int race = static_cast<int>(seed / 2 % heads.size());
        practice::Player& player = server.accounts.addPlayer(owner, account == accounts[0] ? "Sương" : "Mây",
                                                             race, heads.at(static_cast<std::size_t>(race)));
        if (seed % 2 == 0) return;
        player.power = 5'000'000'000;
        player.potential = 900'000;
        player.gold = 80'000'000;
        player.gems = player.rubies = 5000;
        for (const practice::SkillKind& kind : practice::skillKinds())
            if (kind.race == race) player.skills[kind.id] = 1;
        if (account == accounts[0])
            server.clans.found("Trăng Rằm", 1, player.id);
        else
            server.clans.all.back().members.push_back(player.id);
    }
    void connect(ClientInstance& client) {
        client.random->engine.seed(seed);
        client.main->paintsDone = std::numeric_limits<int>::max();  // pixels take most of the time
        PracticeConnection& connection = PracticeConnection::of(client, server);
        connection.latenessMs = latenessMs;
        connection.apartMs = apartMs;
    }

    /// After each frame: the server's time goes on with the game's.
    void goOn() {
        constexpr int stepsPerBeat = 10, stepsPerLook = 4;
        const int before = stepsDone;
        stepsDone += host->app.stepsDone - std::exchange(stepsOfHost, host->app.stepsDone);
        // Counts the tens that were passed, as one frame may hold many steps: from 18 to 41 it is
        // 4 - 1 = 3 beats.
        for (int beats = stepsDone / stepsPerBeat - before / stepsPerBeat; beats > 0; --beats)
            server.run([this] { server.beat(); });
        // Both games hear, not just the active one, and after the beats, so that what a beat sends
        // can arrive in the same frame.
        host->app.instances->forEach([&](ClientInstance& each) {
            auto* link = dynamic_cast<PracticeConnection*>(each.mainSession.get());
            if (link) return link->hear();
            connect(each);  // the second game has just begun
        });
        // From 5 to 7 no multiple of 4 is reached and the old boxes stay; from 7 to 9 one is, and
        // they are taken anew.
        if (stepsDone / stepsPerLook == before / stepsPerLook) return;
        seen = paintedBoxes(*client().surface, [this](DrawSurface&) { client().canvas->paintCanvas(); });
    }

    int stepsOfHost = 0;  ///< since its start
    const ScratchFolder records;
    std::mutex logLock;
    std::vector<std::string> serverLog;
};
