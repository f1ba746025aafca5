#pragma once

class ClientInstance;

/// What the settings list switches, and the texts of the lists that depend on it.
class SettingsActions {
public:
    explicit SettingsActions(ClientInstance& instance) : client(instance) {}

    void toggleSound();
    void toggleServerNotices();
    void toggleAnalog();
    void toggleInputMode();
    void toggleLowGraphic();
    void buildMainMenuList();
    void buildSettingsList();
    void buildModToggleList();
    void logoutToLogin();

    ClientInstance& client;
    bool deleteAccountAllowed = false;  ///< the server's word
};
