/*
 * Gives the panel tests a started client with an empty screen and short makers for items and
 * options. A test fills the player, drives the panel member and reads the menu through takeMenu.
 */
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "gfx/game_display.h"
#include "gfx/text_table.h"
#include "panels/game_panel.h"
#include "panels/panel_shared.h"
#include "tests/support/started_client.h"
#include "ui/command.h"
#include "ui/dialogs.h"
#include "ui/menu.h"
#include "ui/screen.h"
#include "world/data/item.h"

/// The whole client on an empty screen, with a player who wears and carries nothing yet.
class PanelTest : public StartedClient {
protected:
    // 12 worn places and 20 bag places exist from the start, all empty, so tests can assign by
    // index.
    PanelTest() {
        client.texts->setLanguage(0);
        client.dialogs->currentScreen = &screen;
        player.equipment.resize(12);
        player.bag.resize(20);
        player.hp = player.hpMax = 100;
    }
    // The screen is destroyed before the base class with its client, so the client must let go of
    // it here.
    ~PanelTest() override { client.dialogs->currentScreen = nullptr; }

    // The # in the text stands for the value: option(0, 12) reads "+12 HP".
    static ItemOption option(int id, int value, const std::string& text = "+# HP") {
        ItemOption made;
        made.optionTemplate = std::make_shared<ItemOptionTemplate>(ItemOptionTemplate{id, text, 0});
        made.value = value;
        return made;
    }
    // Each call makes a separate item and template, even for equal ids.
    static ItemPtr item(int id, int type, const std::string& name, std::vector<ItemOption> options = {},
                        int quantity = 1) {
        ItemTemplate kind;
        kind.id = id;
        kind.type = type;
        kind.name = name;
        kind.gender = 3;  // for everyone
        kind.iconId = id;
        const auto made = std::make_shared<Item>();
        made->itemTemplate = std::make_shared<ItemTemplate>(kind);
        made->options = std::move(options);
        made->quantity = quantity;
        return made;
    }

    /// What the open menu offers; closes it.
    std::vector<int> takeMenu() {
        std::vector<int> actions;
        if (client.menu->showing)
            for (const CommandPtr& command : client.menu->commands) actions.push_back(command->actionId);
        client.menu->showing = false;
        return actions;
    }
    // Two panel widths leave no second panel beside the chest; its bag becomes a tab.
    void makeNarrow() { client.display->screenWidth = 2 * client.display->panelWidth; }

    // A reference to the client's main panel.
    Screen screen{client};
    GamePanel& panel = *client.panel;
};
