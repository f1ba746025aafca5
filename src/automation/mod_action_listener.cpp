#include "automation/mod_action_listener.h"

#include "base/not_built.h"

void ModActionListener::perform(int, const CommandParam&) {
    NOT_BUILT();
}
