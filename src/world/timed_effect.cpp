/*
 * Binds a TimedEffect to the client instance it is built for, then runs NOT_BUILT(), which is also
 * the whole body of the other methods and the two free functions.
 */
#include "world/timed_effect.h"

#include "base/not_built.h"

TimedEffect::TimedEffect(ClientInstance& instance, int, int) : client(instance) {
    NOT_BUILT();
}

void TimedEffect::setMapText(int, const std::string&, int) {
    NOT_BUILT();
}

void TimedEffect::restart(int) {
    NOT_BUILT();
}

void TimedEffect::update() {
    NOT_BUILT();
}

void TimedEffect::paintIcon(DrawSurface&, int, int) {
    NOT_BUILT();
}

void TimedEffect::paintLine(DrawSurface&, int, int) {
    NOT_BUILT();
}

std::shared_ptr<TimedEffect> findPlayerEffect(ClientInstance&, int) {
    NOT_BUILT();
}

std::shared_ptr<TimedEffect> findMapEffect(ClientInstance&, int) {
    NOT_BUILT();
}
