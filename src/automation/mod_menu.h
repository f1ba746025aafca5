#pragma once

class ClientInstance;

/// Builds the two menus that lead to the automation.
class ModMenu {
public:
    explicit ModMenu(ClientInstance& instance) : client(instance) {}

    void showModMenu();
    void showGraphicsMenu();

    ClientInstance& client;
};
