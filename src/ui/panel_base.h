#pragma once

#include <memory>
#include <vector>

#include "ui/command_ptr.h"
#include "world/entities.h"

class InfoPopup;
class TextPrompt;

/// The game panel as the screens, popups and characters below it see it.
class PanelBase {
public:
    virtual ~PanelBase() = default;
    virtual void show() = 0;  ///< slides in with the kind that was opened
    virtual void hide() = 0;
    virtual void back() = 0;          ///< to the parent kind; slides out where there is none
    virtual void closeNow() = 0;      ///< at once, without a way back
    virtual void forgetChoice() = 0;  ///< of a row that has not acted yet
    virtual void openMainPanel() = 0;
    virtual void openMessages() = 0;
    virtual void openZoneList() = 0;
    virtual void openPlayerCommands(const CharacterPtr& character) = 0;
    virtual void layoutPlayerCommands() = 0;
    virtual void addMessage(const std::shared_ptr<ChatEntry>& entry) = 0;
    virtual void nameMainTabs(int titles) = 0;  ///< by the number of their texts
    virtual bool isShop() const = 0;
    virtual int coveredWidth() const = 0;   ///< of the screen, from its edge
    virtual void keyScroll(int steps) = 0;  ///< mouse wheel

    bool isShown = false;
    std::shared_ptr<TextPrompt> textPrompt;
    std::shared_ptr<InfoPopup> itemPopup;
    CommandPtr closeButton;
    std::vector<CommandPtr> commandList;  ///< what can be done with another player
    CharacterPtr targetCharacter;         ///< of playerCommands and trade
    bool openZonePanelOnList = false;     ///< the user waits for the zone list
    bool viewChat = true;                 ///< world chat goes to the chat popup
};
