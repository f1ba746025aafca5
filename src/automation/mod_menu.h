#pragma once

class ClientInstance;

/// Builds the menus of the automation. Each is made anew when it opens, so that it shows what is in force.
class ModMenu {
public:
    explicit ModMenu(ClientInstance& instance) : client(instance) {}

    // mod_menu.cpp: the two ways in, and the tabs
    void showModMenu();
    void showGraphicsMenu();
    void showKillTab();
    void showPickTab();
    void showBeanTab();
    void showBossTab();
    void showFunctionsTab();
    void showOthersTab();

    // mod_button_menu.cpp: the user's own buttons
    void showButtonsMenu();
    void showButtonMenu(int slot);  ///< the slot count stands for a new one

    ClientInstance& client;
};
