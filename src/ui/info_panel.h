#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "ui/command_ptr.h"
#include "ui/listeners.h"

class ClientInstance;
class DrawSurface;

/// Another player asks for something: a small box at the top right that closes by itself.
class InfoPanel : public ActionListener {
public:
    explicit InfoPanel(ClientInstance& instance) : client(instance) {}

    void setRequest(const std::string& text, const CommandPtr& accept, const CommandPtr& decline);
    void layout();
    void paint(DrawSurface& g);
    void perform(int /*actionId*/, const CommandParam& /*param*/) override {}

    ClientInstance& client;
    CommandPtr acceptCommand;
    CommandPtr declineCommand;
    std::vector<std::string> lines;
    int x = 0;
    int y = 0;
    int width = 120;
    int height = 0;
    int secondsLeft = 0;
    std::int64_t lastStepTime = 0;
    std::int64_t now = 0;
};
using InfoPanelPtr = std::shared_ptr<InfoPanel>;
