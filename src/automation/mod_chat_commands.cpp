#include "automation/mod_action_listener.h"

#include "base/not_built.h"

bool ModActionListener::chat(const std::string&) {
    NOT_BUILT();
}
