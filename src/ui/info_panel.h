#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "ui/command_ptr.h"
#include "ui/layers.h"
#include "ui/listeners.h"

class ClientInstance;
class DrawSurface;

/// Another player asks for something: a small box at the top right that closes by itself. The world screen
/// performs its commands.
class InfoPanel : public ActionListener {
public:
    explicit InfoPanel(ClientInstance& instance) : client(instance) {}

    void setRequest(const std::string& request, const CommandPtr& accept, const CommandPtr& decline);
    void place();
    void layout();  ///< once a step; at the end of its time the panel is gone
    void paint(DrawSurface& g);
    void perform(int /*actionId*/, const CommandParam& /*param*/) override {}

    ClientInstance& client;
    CommandPtr acceptCommand;
    std::string text;
    int x = 0;
    int y = 0;
    int width = 120;
    int height = 29;
    int secondsLeft = 0;
    std::int64_t lastStepTime = 0;
    Sight sight;
};
