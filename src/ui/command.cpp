#include "ui/command.h"

#include "base/not_built.h"
#include "host/client_instance.h"
#include "ui/screen.h"

Command::Command(ClientInstance& instance)
    : client(instance),
      width(instance.screenShared->softKeyWidth),
      height(instance.screenShared->softKeyHeight) {}

Command::Command(ClientInstance& instance, const std::string& text, int action, const CommandParam& param)
    : Command(instance, text, nullptr, action, param) {}

Command::Command(ClientInstance& instance, const std::string& text, int action, int left, int top)
    : Command(instance, text, nullptr, action, {}, left, top) {}

Command::Command(ClientInstance& instance, const std::string& text, ActionListener* receiver, int action,
                 const CommandParam& param)
    : Command(instance, text, receiver, action, param, 0, 0) {}

Command::Command(ClientInstance& instance, const std::string& text, ActionListener* receiver, int action,
                 const CommandParam& param, int left, int top)
    : Command(instance) {
    caption = text;
    listener = receiver;
    actionId = action;
    parameter = param;
    x = left;
    y = top;
}

void Command::perform() {
    NOT_BUILT();
}

bool Command::isPointerIn() {
    NOT_BUILT();
}

bool Command::isPointerInOffset(int, int) {
    NOT_BUILT();
}

void Command::paint(DrawSurface&) {
    NOT_BUILT();
}

void Command::paintButton(const ImagePtr&, const ImagePtr&, const ImagePtr&, int, int, int, DrawSurface&) {
    NOT_BUILT();
}
