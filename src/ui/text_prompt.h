#pragma once

#include <cstdint>
#include <string>

#include "ui/command_ptr.h"
#include "ui/listeners.h"
#include "ui/text_field.h"

class ClientInstance;
class DrawSurface;

/// The framed box in which one line is typed for someone else: chat, or what the automation asks for.
/// One is shared by the whole instance; the game panel has its own.
class TextPrompt : public ActionListener {
public:
    explicit TextPrompt(ClientInstance& instance) : client(instance), field(instance) {}

    void setUp();          ///< sizes the field for the canvas
    void setupCommands();  ///< makes the commands, and places field and box above them
    void open(TextListener* receiver, const std::string& newTag);
    void keyInput(int code);
    void update();
    void close();
    void returnToChat();  ///< closes it, whatever it was asking for
    void paint(DrawSurface& g);
    void perform(int actionId, const CommandParam& param) override;

    ClientInstance& client;
    TextField field;
    bool showing = false;
    TextListener* listener = nullptr;
    std::string title = "Chat ";
    std::string tag;
    CommandPtr okCommand;
    CommandPtr rightCommand;
    CommandPtr centreCommand;  ///< always none
    std::int64_t lastSubmitTime = 0;
    int boxX = 0;
    int boxY = 0;
    int boxWidth = 0;
    int boxHeight = 0;

private:
    void submit();
    void nameRightCommand();  ///< it closes an empty prompt, else it erases
};
