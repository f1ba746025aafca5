/*
 * Moves players along the tasks of their race and keeps other rewards beside them: a side goal of
 * hunting, achievements and monster cards. noteDeed takes what a player has just done, compares it
 * with the current step, and raises the count, moves to the next step, or pays and starts the next
 * task. showTheWay sends the place that placeToGo finds and notes it in the visitor, so that
 * keepShowingTheWay sends only when it changes. The player's hunted counts feed the side goal,
 * cards and achievements alike.
 */
#include "practice/server/story.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <string>

#include "base/byte_reader.h"
#include "base/text_util.h"
#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/people.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/server.h"
#include "practice/server/session.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

/// After the last task there is nothing to do.
Task taskOf(const Player& player) {
    // A number missing from the list gives the last task, so the list must not be empty. The task
    // is returned as a copy, because the list ends with this call.
    const std::vector<Task> all = tasks(player.race);
    const auto own = std::ranges::find(all, player.progress.task, &Task::number);
    return own == all.end() ? all.back() : *own;
}

// With 3 steps, a progress of 5 reads steps[2]. A task needs at least one step, or the upper bound
// of clamp would fall below the lower.
TaskStep currentStep(const Player& player) {
    const Task task = taskOf(player);
    const int last = static_cast<int>(task.steps.size()) - 1;
    return task.steps[static_cast<std::size_t>(std::clamp(player.progress.step, 0, last))];
}

// Numbers may have gaps but must rise along the list, since the first higher one is taken: in 1,
// 4, 7, task 4 is followed by 7. The last task gives its own number again.
int numberAfter(const Player& player, const Task& done) {
    for (const Task& task : tasks(player.race))
        if (task.number > done.number) return task.number;
    return done.number;
}

void rewardFor(Session& session, const Task& task) {
    Player& player = *session.visitor->player;
    player.gold += task.gold;
    player.potential += task.potential;
    sendMoney(session);
    sendStats(session, player);
    hint(session, "Xong nhiệm vụ \"" + task.name + "\": nhận " + formatThousands(task.gold) + " vàng");
}

// The tests stand in the order of achievements(), whose index the client sends back, so a new
// achievement needs its test at the same position. An index outside the table counts as not done.
// Gold is judged as it is now, so spending it can undo the last one.
bool isDone(const Player& player, int achievement) {
    constexpr int clothes = 5, prey = 3, savings = 10000;
    const auto isWorn = [](const BagSlot& slot) { return slot.itemId != BagSlot::empty; };
    int hunted = 0;
    for (const auto& [kind, count] : player.hunted) hunted += count;
    const std::array reached = {true, std::ranges::count_if(player.worn, isWorn) >= clothes, hunted >= prey,
                                player.gold >= savings};
    return achievement >= 0 && achievement < std::ssize(reached) &&
           reached[static_cast<std::size_t>(achievement)];
}

/// The first exit on the shortest way, or none.
const MapExit* exitToward(const std::vector<MapPlan>& plans, const MapPlan& from, int goal) {
    struct Way {
        int map;
        const MapExit* first;
    };
    // A breadth-first search in which ways is both the queue and the list of maps already seen.
    // Each entry carries the exit taken from the start: if the start leads to A and A to B, the
    // entry of B holds the exit to A.
    std::vector<Way> ways = {{from.id, nullptr}};
    for (std::size_t i = 0; i < ways.size(); ++i) {
        // A copy, since push_back below may move the entries.
        const Way way = ways[i];
        // When the start is the goal, this gives none at once.
        if (way.map == goal) return way.first;
        const MapPlan* plan = findMap(plans, way.map);
        if (!plan) continue;
        for (const MapExit& exit : plan->exits)
            if (std::ranges::find(ways, exit.map, &Way::map) == ways.end())
                ways.push_back({exit.map, way.first ? way.first : &exit});
    }
    return nullptr;
}

// 0 until the first one is hunted, then a level more for every three: 1 or 2 hunted give 1, 3 to 5
// give 2, and 6 or more give 3.
int cardLevel(const Player& player, int monster) {
    constexpr int huntedForALevel = 3, highest = 3;
    const auto hunted = player.hunted.find(monster);
    return hunted == player.hunted.end() ? 0 : std::min(highest, 1 + hunted->second / huntedForALevel);
}

/// Whoever likes may hunt more than the tasks ask for.
namespace sideGoal {
constexpr int kill = 0, wanted = 10, gems = 5;

// Held at wanted, as the hunted count goes on rising after the goal is reached.
int reached(const Player& player) {
    const auto hunted = player.hunted.find(preyOf(player.race));
    return hunted == player.hunted.end() ? 0 : std::min(wanted, hunted->second);
}
}  // namespace sideGoal

void sendSideGoal(Session& session) {
    ByteWriter out;
    out.writeByte(sideGoal::kill);
    writeShorts(out, {sideGoal::reached(*session.visitor->player), sideGoal::wanted});
    out.writeUTF("Thợ săn làng");
    out.writeUTF("Càng săn nhiều, xóm làng càng yên.");
    writeBytes(out, {preyOf(session.visitor->player->race), 0});
    session.send(Cmd::objectiveAdd, out);
}

// Counts each kind of monster, but only the prey of the player's race moves the side goal. Counts
// above 10 leave early and those below 10 stop before the gems, so the reward comes at exactly 10.
void noteHunted(Session& session, int monster) {
    Player& player = *session.visitor->player;
    const int count = ++player.hunted[monster];
    if (monster != preyOf(player.race) || count > sideGoal::wanted) return;
    ByteWriter out;
    out.writeByte(sideGoal::kill);
    out.writeShort(count);
    session.send(Cmd::objectiveProgress, out);
    if (count < sideGoal::wanted) return;
    player.gems += sideGoal::gems;
    sendMoney(session);
    hint(session, "Thợ săn làng: nhận " + std::to_string(sideGoal::gems) + " ngọc");
}

void sendCards(Session& session) {
    constexpr int cards = 9, prize = 6;
    const Player& player = *session.visitor->player;
    const std::vector<Monster> kinds = monsters();
    ByteWriter out;
    out.writeByte(0);
    out.writeShort(cards);
    // The kind is also the index into monsters(), so that table must reach to 9, or at throws.
    for (int kind = 1; kind <= cards; ++kind) {
        const auto hunted = player.hunted.find(kind);
        const int count = hunted == player.hunted.end() ? 0 : hunted->second;
        writeShorts(out, {kind, 0});
        writeBytes(out, {kind % 7, count % 3, 3, 0});
        out.writeShort(kind);
        const Monster& monster = kinds.at(static_cast<std::size_t>(kind));
        out.writeUTF(monster.name);
        out.writeUTF("Ở ngoài làng. HP " + std::to_string(monster.hp));
        constexpr int levels = 2;  // what the card gives as it is, and from the first level on
        writeBytes(out, {cardLevel(player, kind), player.shownCards.contains(kind), levels});
        for (int level = 0; level < levels; ++level) {
            out.writeByte(prize);
            // Doubled from the first level on: kind 4 gives 20, then 40.
            out.writeShort(5 * kind * (level + 1));
            out.writeByte(level);
        }
    }
    session.send(Cmd::radar, out);
}

}  // namespace

void sendTask(Session& session, const Player& player) {
    const Task task = taskOf(player);
    ByteWriter out;
    out.writeShort(task.number);
    out.writeByte(player.progress.step);
    out.writeUTF(task.name);
    out.writeUTF(task.description);
    out.writeByte(static_cast<int>(task.steps.size()));
    for (const TaskStep& step : task.steps) {
        out.writeUTF(step.text);
        out.writeByte(step.npc);
        out.writeShort(step.map);
        out.writeUTF(step.hint);
    }
    out.writeShort(player.progress.count);
    // The wanted counts follow in a second pass, after the player's own count, and not beside each
    // step's text.
    for (const TaskStep& step : task.steps) out.writeShort(step.count);
    session.send(Cmd::taskGet, out);
}

void sayWhatToDo(Session& session) {
    const TaskStep step = currentStep(*session.visitor->player);
    hint(session, step.text + ": " + step.hint);
}

namespace {

/// No place when that can be done anywhere, or the client itself finds it: people, and what the first lessons
/// hunt.
Spot placeToGo(const Session& session) {
    // An empty Spot, with x 0, stands for no place. On another map the goal is the middle of the
    // first exit on the way, so one from 100 to 160 gives 130. On the right map it is the home of
    // the nearest living prey, and only for hunting from firstFreeTask on.
    const Visitor& who = *session.visitor;
    const TaskStep step = currentStep(*who.player);
    const MapPlan& here = *who.place->plan;
    if (step.deed == Deed::dressing || step.deed == Deed::resting) return {};
    constexpr int strawMen = 1;  // the hand of that lesson goes to and fro between house and village
    // For race 1 these are maps 7 and 22.
    const bool isAtHome = here.id == 7 * who.race || here.id == 21 + who.race;
    if (who.player->progress.task == strawMen && isAtHome) return {};
    if (here.id != step.map) {
        const MapExit* exit = exitToward(session.server.world->plans, here, step.map);
        return exit ? Spot{0, (exit->x1 + exit->x2) / 2, exit->y2} : Spot{};
    }
    Spot nearest;
    // While nearest.x is 0 none has been found, so the first fitting beast is taken; later ones
    // must be strictly nearer.
    if (step.deed == Deed::hunting && who.player->progress.task >= firstFreeTask)
        for (const Beast& beast : who.place->beasts)
            if (beast.kind == step.target && beast.hp > 0 &&
                (nearest.x == 0 || std::abs(beast.home.x - who.x) < std::abs(nearest.x - who.x)))
                nearest = beast.home;
    return nearest;
}

}  // namespace

void showTheWay(Session& session) {
    Visitor& who = *session.visitor;
    who.shownPlace = placeToGo(session);
    ByteWriter out;
    writeShorts(out, {who.player->progress.count, who.shownPlace.x, who.shownPlace.y});
    session.send(Cmd::taskUpdate, out);
}

void keepShowingTheWay(Session& session) {
    const Spot goal = placeToGo(session), &shown = session.visitor->shownPlace;
    if (goal.x != shown.x || goal.y != shown.y) showTheWay(session);
}

void sendWhatIsNew(Session& session) {
    constexpr std::array notices = {
        std::pair{"Chào mừng", "Ba cõi tre, gió và lửa mừng bạn đến chơi. Cứ thử mọi thứ ở đây nhé!"},
        std::pair{"Chợ Trời Ba Cõi",
                  "Thợ Kim Hoàn nhận nâng cấp trang bị, Trưởng Hội Chợ có vòng quay may mắn. Chị Gánh Hàng "
                  "giữ chợ kí gửi: mua bán bằng thỏi vàng và ngọc."},
        std::pair{"Tự động VQMM",
                  "Dùng được ở Đỉnh Tháp Mây, khi có trên 200 triệu vàng. Một thỏi vàng đổi được 500 triệu."},
        std::pair{"Tự động Pha lê",
                  "Dùng được ở Ghềnh Lau Trắng, khi có trên 1 tỉ vàng. Chọn \"Ép sao pha lê\" ở Bà Hạt Tiêu, "
                  "rồi chọn một món."}};
    ByteWriter out;
    out.writeByte(static_cast<int>(notices.size()));
    for (std::size_t i = 0; i < notices.size(); ++i) {
        out.writeShort(static_cast<int>(i));
        out.writeUTF(notices[i].first);
        out.writeUTF(notices[i].second);
    }
    session.send(Cmd::noticeList, out);
    session.send(Cmd::discipleInfo, Bytes{1});
    session.send(Cmd::secondDiscipleInfo, Bytes{1});
    sendSideGoal(session);
}

int wantedItem(const Player& player) {
    const TaskStep step = currentStep(player);
    return step.deed == Deed::finding ? step.target : 0;
}

std::string replyOf(const Player& player, int npc) {
    const TaskStep step = currentStep(player);
    return step.deed == Deed::greeting && step.target == npc ? step.reply : "";
}

bool isKeptAtHome(Session& session) {
    // Not a silent test, as each call that returns true also sends the hint. Steps of nearing and
    // arriving let the player go even during that lesson.
    const Player& player = *session.visitor->player;
    const bool isKept = player.progress.task == lessonAtHome && currentStep(player).deed != Deed::nearing &&
                        currentStep(player).deed != Deed::arriving;
    if (isKept) hint(session, "Xong việc ở nhà rồi hãy đi: " + currentStep(player).text);
    return isKept;
}

void noteDeed(Session& session, Deed deed, int target) {
    Player& player = *session.visitor->player;
    // Comes before any return, since cards, achievements and the side goal also count hunts the
    // task does not ask for.
    if (deed == Deed::hunting) noteHunted(session, target);
    // Taken before progress moves; afterwards taskOf would give the next task, and rewardFor would
    // pay for the wrong one.
    const Task task = taskOf(player);
    Progress& progress = player.progress;
    const TaskStep step = currentStep(player);
    if (step.deed != deed || (step.target != anything && step.target != target)) return;
    // With a step.count of 3, the first two deeds end here with counts 1 and 2; the third goes on,
    // clears the count and moves the step.
    if (++progress.count < step.count) return showTheWay(session);
    progress.count = 0;
    if (++progress.step < std::ssize(task.steps)) {
        session.send(Cmd::taskNext);
    } else {
        progress = {numberAfter(player, task), 0, 0};
        rewardFor(session, task);
        if (progress.task == firstFreeTask)
            hint(session, std::string(discipleName) +
                              " đã là đệ tử của bạn, sẽ đi cùng từ bản đồ sau. Muốn đệ tử đánh: \"Chức "
                              "năng\", \"Đệ tử\", \"Trạng thái\", \"Tấn công\".");
        sendTask(session, player);
        sayWhatToDo(session);
    }
    // Comes last, since placeToGo reads the step just reached.
    showTheWay(session);
}

void sendAchievements(Session& session) {
    const Player& player = *session.visitor->player;
    const std::vector<Achievement> all = achievements();
    ByteWriter out;
    writeBytes(out, {0, static_cast<int>(all.size())});
    // The position in the list is the index that a claim sends back.
    for (int i = 0; i < std::ssize(all); ++i) {
        const Achievement& one = all[static_cast<std::size_t>(i)];
        out.writeUTF(one.title);
        out.writeUTF(one.description);
        out.writeShort(one.gems);
        writeBytes(out, {isDone(player, i), player.claimed.contains(i)});
    }
    session.send(Cmd::achievements, out);
}

void onAchievementClaim(Session& session, ByteReader& in) {
    const int index = in.readUnsignedByte();
    Player& player = *session.visitor->player;
    // insert reports false for a repeated claim, so the prize is paid once. isDone is asked first,
    // or an unfinished one would be marked as claimed.
    if (!isDone(player, index) || !player.claimed.insert(index).second) return;
    player.rubies += achievements().at(static_cast<std::size_t>(index)).gems;
    ByteWriter out;
    writeBytes(out, {1, index});
    session.send(Cmd::achievements, out);
    sendMoney(session);
}

void onCollection(Session& session, ByteReader& in) {
    constexpr int list = 0, use = 1;
    const int action = in.readByte();
    if (action == list) return sendCards(session);
    const int card = in.readShort();
    Player& player = *session.visitor->player;
    if (action != use || cardLevel(player, card) == 0) return;
    // Switches the card over: erase returns 0 if it was not shown, and then it is put in.
    const bool isShown = player.shownCards.erase(card) == 0;
    if (isShown) player.shownCards.insert(card);
    ByteWriter out;
    out.writeByte(1);
    out.writeShort(card);
    out.writeByte(isShown);
    session.send(Cmd::radar, out);
}

}  // namespace practice
