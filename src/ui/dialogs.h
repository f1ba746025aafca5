#pragma once

#include <memory>
#include <string>

#include "ui/listeners.h"
#include "world/entities.h"

class ClientInstance;
class DialogBase;
class InfoPanel;
class PanelBase;
class Screen;
class WorldBase;

/// What the canvas does for the commands of dialogs and of the server's menus.
namespace canvasAction {
enum Id {
    openLink = 8881,
    closeDialog = 8882,
    exit = 8885,
    npcEntry = 88817,  ///< the menu's entry is asked of the NPC in focus
    inputAnswer = 88818,
    listEntry = 88819,
    npcOptions = 88820,  ///< offers what stands behind an NPC's entry
    npcOption = 88821,
    promptAnswer = 88829,
    fixedNpcEntry = 888392,
    dismiss = 888396,
};
ActionListener* receiver(ClientInstance& client, Id);
}  // namespace canvasAction

/// What is shown, and the questions over it. The screens and panels themselves belong to the client instance.
class Dialogs {
public:
    explicit Dialogs(ClientInstance& instance) : client(instance) {}

    void showOkDialog(const std::string& text);
    void showCommandDialog(const std::string& text, canvasAction::Id action, const CommandParam& param = {});
    void showTwoCommandDialog(const std::string& text, const CommandPtr& left, const CommandPtr& right);
    void showWaitDialog(const std::string& text);
    void askToRestart(int reasonKey);  ///< the only answer ends the game
    void closeDialog();
    void closeWaitDialog();  ///< what was awaited has come; a question or an input stays
    void resetViewForDialog();
    /// Another player asks for something, at the side.
    void showInfoPanel(const std::string& text, const CommandPtr& accept, const CommandPtr& decline);
    void forgetQuestionOf(const CharacterPtr& who);  ///< he has gone, or it has begun
    bool takeQuestionTap();  ///< true when the pointer was let go on what another player asks
    CommandPtr makeCommand(int captionKey, canvasAction::Id action, const CommandParam& param = {});

    bool isWorldShown() const;
    bool isPlaying() const;  ///< he has come through the login, whatever he looks at
    bool isLoginShown() const;

    ClientInstance& client;
    Screen* currentScreen = nullptr;
    DialogBase* currentDialog = nullptr;
    std::shared_ptr<InfoPanel> infoPanel;  ///< what another player asks
    WorldBase* world = nullptr;
    ActionListener* canvas = nullptr;  ///< carries out what canvasAction names
    PanelBase* panel = nullptr;        ///< the main one
    PanelBase* panel2 = nullptr;       ///< none while only one panel is open
    bool panel2HasFocus = false;
};
