// Plays the real client against the practice server with made-up hands, and looks now and then whether the
// player can go on and both sides agree on him.
//
//     player_fuzzer SECONDS [SEED]  one game after the other, from this seed on; what fails is shortened
//     player_fuzzer STORY           the same acts once more

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdint>
#include <cstdlib>
#include <fstream>
#include <functional>
#include <iostream>
#include <iterator>
#include <string>

#include "fuzz/hands.h"
#include "fuzz/played_game.h"
#include "fuzz/sense.h"

namespace {

using Time = std::chrono::steady_clock;

constexpr int stepsPerGame = 20'000;
constexpr const char* lastOutcome = "player-outcome";  ///< of the last game
constexpr int answersLateMs[] = {400, 0, 1500, 0};     ///< one game after the other
constexpr int messagesApartMs[] = {0, 60, 200};

struct Outcome {
    int steps = 0;
    std::string wrong = {};  ///< empty when all was well
};

struct Story {
    unsigned seed = 0;
    std::vector<Act> acts = {};
};

Story readStory(const std::string& file) {
    std::ifstream in(file);
    Story story;
    in >> story.seed;
    std::copy(std::istream_iterator<Act>(in), {}, std::back_inserter(story.acts));
    return story;
}

void writeStory(const std::string& file, const Story& story) {
    std::ofstream out(file);
    out << story.seed << '\n';
    std::ranges::copy(story.acts, std::ostream_iterator<Act>(out));
}

class Run {
public:
    explicit Run(unsigned seed)
        : game(seed, answersLateMs[seed % std::size(answersLateMs)],
               messagesApartMs[seed % std::size(messagesApartMs)]) {}

    /// Each act is written down before it is done: it may be the last one.
    Outcome play(const std::string& file, Time::time_point end) {
        std::ofstream out(file);
        out << game.seed << '\n';
        std::string wrong;
        for (int nextLook = 0; wrong.empty() && game.stepsDone < stepsPerGame && Time::now() < end;) {
            const bool isTimeToLook = game.stepsDone >= nextLook;
            const Act act = isTimeToLook ? Act{"look"} : hands.choose();
            out << act << std::flush;
            wrong = live(act);
            if (isTimeToLook) nextLook = game.stepsDone + 300 + hands.roll(3000);
        }
        return {game.stepsDone, wrong};
    }
    Outcome repeat(const Story& story) {
        std::string wrong;
        for (const Act& act : story.acts)
            if (wrong = live(act); !wrong.empty()) break;
        game.savePicture("player.png");
        return {game.stepsDone, wrong};
    }

private:
    std::string live(const Act& act) {
        std::string wrong;
        if (act.verb == "look")
            wrong = sense.look();
        else
            hands.perform(act);
        for (const std::string& line : game.takeLog())
            if (line.find("ERR") != std::string::npos || line.find("a request failed") != std::string::npos)
                wrong = line;
        return wrong;
    }

    PlayedGame game;
    Hands hands{game};
    Sense sense{game};
};

/// In a process of its own, which may crash.
Outcome apart(const std::function<Outcome()>& run) {
    std::ofstream(lastOutcome) << "0 a crash";
    const pid_t child = fork();
    if (child == 0) {
        const Outcome outcome = run();
        std::ofstream(lastOutcome) << outcome.steps << ' ' << outcome.wrong;
        _exit(0);
    }
    waitpid(child, nullptr, 0);
    Outcome outcome;
    std::ifstream in(lastOutcome);
    in >> outcome.steps;
    in.get();
    std::getline(in, outcome.wrong);
    return outcome;
}

/// Numbers and names may differ from one time to the next.
bool isSame(const std::string& one, const std::string& other) {
    return one.substr(0, one.find(':')) == other.substr(0, other.find(':'));
}

/// Leaves out what the failure does not need, as far as a minute goes.
void shorten(const std::string& file, const std::string& wrong) {
    Story story = readStory(file);
    const auto fails = [&](const Story& tried) {
        return isSame(apart([&] { return Run(tried.seed).repeat(tried); }).wrong, wrong);
    };
    if (!fails(story)) {
        std::cout << "It doesn't come again by the same acts." << std::endl;
        return;
    }
    const auto end = Time::now() + std::chrono::minutes(1);
    for (std::size_t part = story.acts.size() / 2; part > 0; part /= 2)
        for (std::size_t from = 0; from < story.acts.size() && Time::now() < end;) {
            Story less = story;
            const auto begin = less.acts.begin() + static_cast<std::ptrdiff_t>(from);
            less.acts.erase(begin,
                            begin + static_cast<std::ptrdiff_t>(std::min(part, less.acts.size() - from)));
            if (!fails(less)) {
                from += part;
                continue;
            }
            story = std::move(less);
            writeStory(file, story);
        }
}

}  // namespace

int main(int count, char** arguments) {
    const std::string first = count > 1 ? arguments[1] : "20";
    const int seconds = std::atoi(first.c_str());
    if (seconds == 0) {
        const Story story = readStory(first);
        const std::string wrong = Run(story.seed).repeat(story).wrong;
        std::cout << (wrong.empty() ? "All is well." : wrong) << std::endl;
        return wrong.empty() ? 0 : 1;
    }
    const auto end = Time::now() + std::chrono::seconds(seconds);
    unsigned seed = count > 2 ? static_cast<unsigned>(std::atoi(arguments[2])) : 1;
    std::int64_t steps = 0;
    for (; Time::now() < end; ++seed) {
        const std::string file = "player-" + std::to_string(seed);
        const auto [stepsOfGame, wrong] = apart([&] { return Run(seed).play(file, end); });
        steps += stepsOfGame;
        if (wrong.empty()) {
            unlink(file.c_str());
            continue;
        }
        std::cout << wrong << std::endl;
        shorten(file, wrong);
        std::cout << "To see it again: cd build/fuzz && ./player_fuzzer " << file << std::endl;
        return 1;
    }
    std::cout << "Nothing was found in " << steps << " steps." << std::endl;
}
