#include "automation/mod_action_listener.h"

#include "base/not_built.h"

bool ModActionListener::onHotKey(int) {
    NOT_BUILT();
}
