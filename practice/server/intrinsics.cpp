/*
 * Leads a player through the intrinsic menu and offers questions with choices to other code. A
 * reply brings just the number of the choice, so the session's dealings remember what was asked
 * last: intrinsicMenu for the menu here, answers for actions handed in. The intrinsic itself isn't
 * stored; sendIntrinsic works it out from how many the player has opened.
 */
#include <array>
#include <string>
#include <utility>
#include <vector>

#include "practice/server/belongings.h"
#include "practice/server/living_world.h"
#include "practice/server/place_messages.h"
#include "practice/server/requests.h"
#include "practice/server/session.h"
#include "practice/world/looks.h"
#include "requests/command_codes.h"

namespace practice {

namespace {

struct Intrinsic {
    int item;  ///< whose picture it has
    const char* name;
    int least, most;  ///< percent
};
// The position counts: sendIntrinsic picks by it, so adding, removing or moving entries changes
// what players already have.
constexpr std::array intrinsics = {
    Intrinsic{100, "Giáp cứng như tre", 1, 12}, Intrinsic{0, "Hồi sức sau mỗi trận", 2, 20},
    Intrinsic{80, "Sức đánh khi đi một mình", 1, 15}, Intrinsic{66, "Tiềm năng mỗi lần săn", 3, 30}};
constexpr int intrinsicPrice = 200;
using IntrinsicMenu = Dealings::IntrinsicMenu;

int pictureOf(const Intrinsic& one) {
    return pictures::itemIcons + one.item;
}

std::string valueText(const Intrinsic& one, int percent) {
    return std::string(one.name) + " +" + std::to_string(percent) + "%";
}

void listAll(Session& session) {
    ByteWriter out;
    writeBytes(out, {1, 1});
    out.writeUTF("Nội\ntại");
    out.writeByte(static_cast<int>(intrinsics.size()));
    for (const Intrinsic& one : intrinsics) {
        out.writeShort(pictureOf(one));
        out.writeUTF(std::string(one.name) + " +" + std::to_string(one.least) + "% đến " +
                     std::to_string(one.most) + "%");
    }
    session.send(Cmd::intrinsic, out);
}

void openAnother(Session& session) {
    Player& player = *session.visitor->player;
    if (!pay(player, intrinsicPrice, 0)) return session.tell("Không đủ vàng.");
    // Raising the count is the whole exchange, hence only after paying.
    ++player.intrinsicsOpened;
    sendMoney(session);
    sendIntrinsic(session);
}

}  // namespace

/// The small companion asks.
void ask(Session& session, const std::string& question, const std::vector<std::string>& choices) {
    constexpr int guide = 5;
    // Actions of an earlier question must not answer this one.
    session.visitor->dealings.answers.clear();
    ByteWriter out;
    out.writeShort(guide);
    out.writeUTF(question);
    out.writeByte(static_cast<int>(choices.size()));
    for (const std::string& choice : choices) out.writeUTF(choice);
    out.writeShort(pictures::guides + session.visitor->player->race * 3 + 2);
    session.send(Cmd::npcMenuDialog, out);
}

void askFirst(Session& session, const std::string& question, std::function<void(Session&)> agreement) {
    // ask empties the answers, so the agreement is stored after it. Refusing, the second choice,
    // has no action.
    ask(session, question, {"Đồng ý", "Từ chối"});
    session.visitor->dealings.intrinsicMenu = IntrinsicMenu::closed;
    session.visitor->dealings.answers = {std::move(agreement)};
}

void letChoose(Session& session, int npc, const std::string& question, const std::vector<Choice>& choices) {
    Dealings& dealings = session.visitor->dealings;
    dealings.intrinsicMenu = IntrinsicMenu::closed;
    dealings.answers.clear();
    ByteWriter out;
    out.writeShort(npc);
    out.writeUTF(question);
    out.writeByte(static_cast<int>(choices.size()));
    for (const Choice& choice : choices) {
        out.writeUTF(choice.caption);
        // Same order as the captions, so the number chosen finds its action.
        dealings.answers.push_back(choice.action);
    }
    session.send(Cmd::npcMenuDialog, out);
}

void onIntrinsic(Session& session, ByteReader&) {
    session.visitor->dealings.intrinsicMenu = IntrinsicMenu::choices;
    ask(session, "Nội tại là món quà bẩm sinh của mỗi người.",
        {"Xem\ntất cả", "Nội tại\nlà gì?", "Mở\nnội tại", "Đóng"});
}

void onIntrinsicChoice(Session& session, int chosen) {
    enum { all, explanation, another };
    IntrinsicMenu& menu = session.visitor->dealings.intrinsicMenu;
    // The menu is closed at once, so a price is agreed to at most once for each time it was asked;
    // the branch for another opens it again.
    if (std::exchange(menu, IntrinsicMenu::closed) == IntrinsicMenu::price) {
        if (chosen == 0) openAnother(session);
        return;
    }
    if (chosen == all) listAll(session);
    if (chosen == explanation) session.tell("Mỗi lần mở sẽ nhận một nội tại khác, thay cho cái đang có.");
    if (chosen == another) {
        menu = IntrinsicMenu::price;
        ask(session, "Mở nội tại khác với giá " + std::to_string(intrinsicPrice) + " vàng?",
            {"Đồng ý", "Từ chối"});
    }
}

void sendIntrinsic(Session& session) {
    const int turn = session.visitor->player->intrinsicsOpened;
    const Intrinsic& one = intrinsics.at(static_cast<std::size_t>(turn) % intrinsics.size());
    ByteWriter out;
    out.writeByte(0);
    out.writeShort(pictureOf(one));
    // Stays within least and most, both included. With 5 opened, 5 % 4 gives the second entry, 2
    // to 20: 2 + 35 % 19 = 18 percent.
    out.writeUTF(valueText(one, one.least + turn * 7 % (one.most - one.least + 1)));
    session.send(Cmd::intrinsic, out);
}

}  // namespace practice
