#include "host/instance_switcher.h"

#include "base/not_built.h"
#include "host/client_instance.h"

void InstanceSwitcher::startFirst() {
    first = std::make_shared<ClientInstance>(app, InstanceRole::primary);
    active = first.get();
}

std::vector<std::shared_ptr<ClientInstance>> InstanceSwitcher::all() const {
    if (!first) return {};
    if (!second) return {first};
    return {first, second};
}

void InstanceSwitcher::loadSecondInstance() {
    NOT_BUILT();
}

void InstanceSwitcher::switchToSecond() {
    NOT_BUILT();
}

void InstanceSwitcher::switchToFirst() {
    NOT_BUILT();
}

void InstanceSwitcher::unloadSecond() {
    NOT_BUILT();
}

void InstanceSwitcher::dropUnloaded() {
    NOT_BUILT();
}
