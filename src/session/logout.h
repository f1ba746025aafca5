#pragma once

class ClientInstance;
class Screen;

/// The end of a login, and the way back to the first screens.
class Logout {
public:
    explicit Logout(ClientInstance& instance) : client(instance) {}

    void resetToLoginScreen(Screen& screen);
    void endLogin();  ///< the one list of what ends with a login: every way back comes here
    void update();    ///< goes back when that is due

    ClientInstance& client;
    bool resetPending = false;  ///< the next step goes back to the start menu

private:
    void forgetTalks();
    void emptyWorld();
    void closePanels();
    void forgetUnanswered();
};
