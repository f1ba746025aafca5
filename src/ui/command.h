#pragma once

#include <string>
#include <type_traits>
#include <vector>

#include "gfx/image_ptr.h"
#include "ui/command_ptr.h"
#include "ui/listeners.h"

class ClientInstance;
class GameFont;
class DrawSurface;
struct ButtonPictures;

enum class ButtonType {
    normal,    ///< frame 76 wide
    wide,      ///< frame 160 wide
    smallOwn,  ///< frame of the command's own width
};

/// An enumeration of actions. Its type says who carries them out: `receiver` beside it names him.
template <class Action>
concept ActionId = std::is_enum_v<Action>;

/// The one kind of button: soft key, menu entry, popup button, picture button of the world screen.
class Command {
public:
    static constexpr int normalWidth = 76;  ///< of a normal button's frame

    explicit Command(ClientInstance& instance, const std::string& text = "");
    Command(ClientInstance& instance, const std::string& text, ActionListener* receiver, int action,
            const CommandParam& param = {}, int left = 0, int top = 0);
    template <ActionId Action>
    Command(ClientInstance& instance, const std::string& text, Action action, const CommandParam& param = {},
            int left = 0, int top = 0)
        : Command(instance, text, receiver(instance, action), static_cast<int>(action), param, left, top) {}
    template <ActionId Action>
    Command(ClientInstance&, const std::string&, ActionListener*, Action, const CommandParam& = {}, int = 0,
            int = 0) = delete;  ///< nobody else is asked

    void perform();
    void run();                                             ///< the same, without a tap that asked for it
    bool isPointerIn() { return isPointerInOffset(0, 0); }  ///< true when it was tapped
    /// For a command inside a container that is translated by -dx, -dy.
    bool isPointerInOffset(int dx, int dy);
    void runTextAction(const std::string& text) {
        if (textAction) textAction(text);
    }

    void setType() {
        buttonType = ButtonType::wide;
        width = 160;
    }
    void setSmallType() {
        buttonType = ButtonType::smallOwn;
        width = 50;
    }
    bool hasOwnPosition() const { return x >= 0 && y != 0; }

    void paint(DrawSurface& g);
    static void paintButton(const ButtonPictures& frame, int x, int y, int width, DrawSurface& g);

    ClientInstance& client;
    bool marked = false;  ///< the menu draws the caption in font 1 instead of font 5
    ActionChat textAction;
    std::string caption;
    std::vector<std::string> captionLines;  ///< filled by the popup menu
    const GameFont* captionFont = nullptr;  ///< of these lines
    ActionListener* listener = nullptr;
    int actionId = 0;  ///< only ids above 0 are delivered
    bool clickSound = true;
    ImagePtr picture;
    ImagePtr pressedPicture;
    int x = 0;
    int y = 0;
    int width = 68;
    int height = 26;
    bool pressed = false;
    CommandParam parameter;
    ButtonType buttonType = ButtonType::normal;
    std::string subCaption;  ///< second line in list panels
    bool centredFocus = false;

private:
    void paintPicture(DrawSurface& g);
    int frameWidth() const;
};

class CommandHolder {
public:
    static void setCurrent(const std::string& text, Command& command) { command.runTextAction(text); }
};
