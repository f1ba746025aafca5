/*
 * Keeps the bean tree of the current scene in step with the server. One command carries an action
 * byte that picks a row: the full state, the tree's menu or a harvest. State and harvest both
 * write to the tree object held by the scene and end in the same restart of its countdown, while
 * the menu goes to the menu object without touching the tree.
 */
#include <memory>
#include <string>
#include <utility>

#include "base/byte_reader.h"
#include "base/logger.h"
#include "base/read_list.h"
#include "host/client_instance.h"
#include "messages/field_readers.h"
#include "messages/message_topics.h"
#include "requests/command_codes.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "world/people/bean_tree.h"
#include "world/people/character.h"
#include "world/scene.h"

namespace {

void restartTreeClock(NpcWithButton& tree, int seconds) {
    tree.secondsLeft = seconds;
    // Both stamps come from a single clock reading, so no time has passed between them when the
    // countdown begins.
    tree.lastSecondTime = tree.nowTime = tree.client.now();
    tree.showButton = true;
}

void onTreeState(ClientInstance& client, ByteReader& in) {
    const std::shared_ptr<NpcWithButton> tree = client.scene->beanTree;
    if (!tree) return;
    client.logger->debugLog("toi duoc day");
    const int imageId = in.readShort();
    const std::string name = in.readUTF();
    const int spareA = in.readShort();
    const int spareB = in.readShort();
    const int level = in.readByte();
    const int beans = in.readShort();
    const int capacity = in.readShort();
    const std::string info = in.readUTF();
    const int seconds = in.readInt();
    const auto places = readList(in, in.readCount(), 2, [&](int) {
        // The braces matter: they evaluate from left to right, so the first byte is x and the
        // second y. Arguments of a plain call such as make_pair have no fixed order.
        return std::pair{in.readByte(), in.readByte()};
    });
    const bool isUpgrading = in.readBoolean();

    // The tree is written after the last read, so a read that throws leaves the old state whole.
    tree->treeImageId = imageId;
    tree->treeName = name;
    tree->spareA = spareA;
    tree->spareB = spareB;
    tree->treeLevel = level;
    tree->beanCount = beans;
    tree->beanCapacity = capacity;
    tree->treeInfoText = info;
    tree->growSecondsTotal = seconds;
    tree->upgrading = isUpgrading;
    // The two coordinate lists run in parallel: index i in both is one bean, so they are cleared
    // and filled together.
    tree->beanX.clear();
    tree->beanY.clear();
    for (const auto& [x, y] : places) {
        tree->beanX.push_back(x);
        tree->beanY.push_back(y);
    }
    client.logger->debugLog("curr Peas= " + std::to_string(beans));
    restartTreeClock(*tree, seconds);
}

void onTreeMenu(ClientInstance& client, ByteReader& in) {
    client.menu->showServerMenu(readCaptions(client, in, "Loi MAGIC_TREE ", canvasAction::fixedNpcEntry));
}

void onTreeHarvest(ClientInstance& client, ByteReader& in) {
    const int beansLeft = in.readShort();
    const int seconds = in.readInt();
    const std::shared_ptr<NpcWithButton> tree = client.scene->beanTree;
    if (!tree) return;
    // The remaining beans go to a field of their own; beanCount keeps its former value here.
    tree->beanCountAfterHarvest = beansLeft;
    restartTreeClock(*tree, seconds);
    tree->harvesting = true;
}

constexpr MessageRow treeMessages[] = {
    {0, "TREE_STATE", onTreeState},
    {1, "TREE_MENU", onTreeMenu},
    {2, "TREE_HARVEST", onTreeHarvest},
};

void onMagicTree(ClientInstance& client, ByteReader& in) {
    const int action = in.readByte();
    client.logger->debugLog("act= " + std::to_string(action));
    runRow(treeMessages, action, client, in);
}

constexpr MessageRow beanTreeTable[] = {
    {Cmd::magicTree, "MAGIC_TREE", onMagicTree},
};

}  // namespace

const TopicRows beanTreeRows = beanTreeTable;
