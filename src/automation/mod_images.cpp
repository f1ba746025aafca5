/*
 * Defines two image loading methods whose whole body is the NOT_BUILT macro.
 */
#include "automation/mod_images.h"

#include "base/not_built.h"

void ModImages::loadModImages() {
    NOT_BUILT();
}

void ModImages::loadTickImages() {
    NOT_BUILT();
}
