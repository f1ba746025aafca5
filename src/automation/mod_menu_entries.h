/*
 * Collects the rows of one menu as commands bound to a client instance, then shows them in the
 * order they were added. Switch rows come from the shared switch table, which supplies caption and
 * current state.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "automation/mod_switches.h"
#include "host/client_instance.h"
#include "ui/command.h"
#include "ui/menu.h"
#include "ui/mod_actions.h"

/// The rows of one menu of the automation.
struct ModMenuEntries {
    ClientInstance& client;
    std::vector<CommandPtr> commands = {};

    void add(const std::string& caption, modAction::Id action, const CommandParam& param = {}) {
        commands.push_back(std::make_shared<Command>(client, caption, action, param));
    }
    // An action without a row in the switch table adds nothing. The notice serves as caption where
    // no menu caption is given.
    void addSwitch(modAction::Id action) {
        if (const ModSwitch* row = findModSwitch(action))
            add((row->menuCaption ? row->menuCaption : row->notice) + onOffMark(row->flag(client)), action);
    }
    void addSwitches(ModTab tab) {
        for (const ModSwitch& row : allModSwitches())
            if (row.tab == tab && (row.game == Game::any || client.isPrimary())) addSwitch(row.action);
    }
    void show() const { client.menu->showMenu(commands); }
};
