/*
 * Links the client's events to the automatic travel: server texts, capsule lists, pick-list
 * choices and chat commands are sorted here and passed to the travel controller, the map graph or
 * the panel. The flag `travelling` decides whether the travel ticks and whether a command starts
 * or cancels it. `capsuleListToPlayer` and `pickListIsMapList` tell what an arriving list or a
 * chosen row means, so they must be set before that list or choice comes.
 */
#include "automation/travel_hooks.h"

#include <utility>

#include "automation/map_graph.h"
#include "automation/travel_controller.h"
#include "base/text.h"
#include "base/text_util.h"
#include "host/client_instance.h"
#include "panels/game_panel.h"
#include "requests/request_sender.h"
#include "ui/top_hint.h"
#include "world/people/notice_controller.h"

void XmapHooks::updateTravel() {
    // A pending refresh runs with or without a travel, and before the tick, so that a tick in the
    // same call already comes after it.
    if (client.mapGraph->refreshPending) client.mapGraph->refresh();
    if (travelling) client.travel->tick();
}

void XmapHooks::onServerText(const std::string& text) {
    // This text must match whole and in its exact case, whereas the signs below are found anywhere
    // in the lowered text.
    if (text == "Bạn chưa thể đến khu vực này") client.travel->giveUp();
    if (!travelling) return;
    const std::string lower = lowerCase(text);
    for (const char* sign : {"chức năng bảo vệ", "đã hủy xmap"})
        if (lower.find(sign) != std::string::npos) return client.travel->stopTravel();
}

void XmapHooks::onCapsuleList(const std::vector<std::string>& lines,
                              const std::vector<std::string>& details) {
    // The flag returns to true as it is read, so one request of the map graph diverts one list and
    // the next goes to the player.
    if (!std::exchange(capsuleListToPlayer, true))
        return client.mapGraph->addCapsuleLinks(lines);  // the player may have a list of his own open
    GamePanel& panel = *client.panel;
    if (panel.isTrading()) return;  // which has begun since he opened the capsule
    // From here on a choice sends the row's index as a capsule destination and reads no map id
    // from its text.
    pickListIsMapList = false;
    panel.pickListLines = lines;
    panel.pickListDetails = details;
    panel.openPickList();
    panel.show();
}

void XmapHooks::onPickListChoice(int row) {
    if (!pickListIsMapList) {
        // Stored before the request goes out, while the character is still on the map that he
        // leaves.
        client.travel->rememberPreviousMap();
        return client.requests->requestMapTransport(row);
    }
    client.topHint->clearTopHint();
    const std::vector<std::string>& rows = client.panel->pickListLines;
    // A row outside the list, such as -1, starts nothing. The id comes from the brackets that
    // showMapList put at the end of the row.
    if (row >= 0 && row < std::ssize(rows))
        client.travel->travelTo(MapGraph::mapIdInBrackets(rows[static_cast<std::size_t>(row)]));
}

bool XmapHooks::chat(const std::string& text) {
    const std::string travelCommand = "xmp";
    // "xmp27" gives the target 27, while a bare "xmp" is caught by the comparison below. During a
    // travel either form cancels it, and the number is then ignored.
    const std::optional<int> target = numberAfterPrefix(text, travelCommand);
    if (text == travelCommand || target) {
        if (travelling) {
            client.travel->stopTravel();
            client.noticeMain->answer("Đã hủy Xmap");
        } else if (target) {
            client.travel->travelTo(*target);
        } else {
            client.travel->openGroupMenu();
        }
        return true;
    }
    // Returns true so that the caller can pass the result straight on as "this was a command".
    const auto flip = [this](bool& isOn, const std::string& caption) {
        isOn = !isOn;
        client.noticeMain->answer(caption + (isOn ? "Bật" : "Tắt"));
        return true;
    };
    if (text == "csb") return flip(normalCapsuleOn, "Sử dụng capsule thường Xmap: ");
    if (text == "csdb") return flip(specialCapsuleOn, "Sử dụng capsule đặc biệt Xmap: ");
    return false;
}

std::optional<int> XmapHooks::numberAfterPrefix(const std::string& text, const std::string& prefix) {
    return text.starts_with(prefix) ? parseInteger(text.substr(prefix.size())) : std::nullopt;
}
