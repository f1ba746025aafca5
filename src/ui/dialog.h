#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "ui/command_ptr.h"
#include "ui/drag_scroller.h"
#include "ui/text_field.h"

class ClientInstance;
class DrawSurface;

/// Modal box at the bottom of the screen with up to three soft keys. Open exactly while it is the canvas's
/// current dialog; it then takes keys and taps instead of the screen.
class DialogBase {
public:
    explicit DialogBase(ClientInstance& instance) : client(instance) {}
    virtual ~DialogBase() = default;
    DialogBase(const DialogBase&) = delete;
    DialogBase& operator=(const DialogBase&) = delete;

    virtual void paint(DrawSurface& g);
    virtual void keyPress(int key);
    virtual void update();
    virtual void show() {}

    ClientInstance& client;
    CommandPtr left;
    CommandPtr centre;
    CommandPtr right;

protected:
    void becomeCurrent();  ///< what was pressed before was not meant for it
};

/// The message dialog: wrapped text, perhaps a wait icon, perhaps closing by itself.
class Dialog : public DialogBase {
public:
    explicit Dialog(ClientInstance& instance) : DialogBase(instance), scroller(instance) {}

    void setUp();  ///< takes its margin from the canvas's width; called once when the canvas starts
    void setContent(const std::string& text, const CommandPtr& leftKey, const CommandPtr& centreKey,
                    const CommandPtr& rightKey);  ///< does not show it
    void setText(const std::string& text);        ///< commands and wait icon stay
    void show() override;
    void showWait();
    bool isWait() const { return waitIcon || closeAt != -1; }  ///< it only tells that something is awaited
    void paint(DrawSurface& g) override;
    void update() override;

    std::vector<std::string> lines;
    bool waitIcon = false;
    int boxHeight = 0;
    int margin = 35;
    std::int64_t closeAt = -1;  ///< ms; -1 never
    DragScroller scroller;      ///< of a text that is higher than the screen

private:
    void scroll();
};

/// The text-entry dialog. Whoever owns its centre command reads `field` when the action arrives.
class InputDialog : public DialogBase {
public:
    explicit InputDialog(ClientInstance& instance) : DialogBase(instance), field(instance) {}

    void setUp();  ///< places the field; called once when the canvas starts
    void open(const std::string& text, const CommandPtr& centreKey, InputMode mode);
    void show() override;
    void keyPress(int key) override;
    void update() override;
    void paint(DrawSurface& g) override;

    std::vector<std::string> lines;
    TextField field;
    int margin = 40;
};
