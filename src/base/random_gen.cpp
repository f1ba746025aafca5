#include "base/random_gen.h"

#include "base/not_built.h"

int RandomGen::nextInt(int) {
    NOT_BUILT();
}

int RandomGen::nextIntAny() {
    NOT_BUILT();
}

int RandomGen::nextIntRange(int, int) {
    NOT_BUILT();
}
