/*
 * Takes in one command that carries two kinds of message, told apart by a leading byte: a single
 * result, or tabs of icons with texts. A result goes to the shared panel state and then to the
 * automatic features; the tabs fill the lists of the option panel, which is then opened.
 */
#include <string>
#include <vector>

#include "automation/auto_features.h"
#include "base/byte_reader.h"
#include "base/read_list.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/message_topics.h"
#include "panels/game_panel.h"
#include "panels/panel_shared.h"
#include "requests/command_codes.h"

namespace {

// icons and texts run in parallel: entry i of both belongs to the same line.
struct IntrinsicTab {
    TabTitle title;
    std::vector<int> icons;
    std::vector<std::string> texts;
};

IntrinsicTab readIntrinsicTab(ByteReader& in) {
    IntrinsicTab tab;
    tab.title = readTabTitle(in);
    for (int left = in.checkedCount(in.readCount(), 4); left > 0; --left) {
        tab.icons.push_back(in.readShort());
        tab.texts.push_back(in.readUTF());
    }
    return tab;
}

void onIntrinsicText(ClientInstance& client, ByteReader& in) {
    const int icon = in.readShort();
    const std::string text = in.readUTF();
    client.panelShared->intrinsicIcon = icon;
    client.panelShared->intrinsicText = text;
    client.autoFeatures->onIntrinsicResult(text);
}

void onIntrinsicList(ClientInstance& client, ByteReader& in) {
    const auto tabs = readList(in, in.readCount(), 3, [&](int) { return readIntrinsicTab(in); });
    TabTitles& titles = client.panel->titlesOf(PanelKind::optionList);
    PanelShared& lists = *client.panelShared;
    // The three lists share the tab's index, so they are emptied and refilled together, and before
    // the panel opens on them.
    titles.clear();
    lists.shopTabNames.clear();
    lists.shopTabIcons.clear();
    for (const IntrinsicTab& tab : tabs) {
        titles.push_back(tab.title);
        lists.shopTabNames.push_back(tab.texts);
        lists.shopTabIcons.push_back(tab.icons);
    }
    client.panel->openOptionList();
    client.panel->show();
}

// Keyed by the byte that onIntrinsic reads, not by a command code.
constexpr MessageRow intrinsicMessages[] = {
    {0, "INTRINSIC_TEXT", onIntrinsicText},
    {1, "INTRINSIC_LIST", onIntrinsicList},
};

void onIntrinsic(ClientInstance& client, ByteReader& in) {
    runRow(intrinsicMessages, in.readByte(), client, in);
}

constexpr MessageRow intrinsicTable[] = {
    {Cmd::intrinsic, "INTRINSIC", onIntrinsic},
};

}  // namespace

const TopicRows intrinsicRows = intrinsicTable;
