/*
 * Both methods consist of NOT_BUILT alone and ignore their argument.
 */
#include "host/backdrop.h"

#include "base/not_built.h"

void Backdrop::loadBackground(int) {
    NOT_BUILT();
}

void Backdrop::layoutBackdropLayers(int) {
    NOT_BUILT();
}
