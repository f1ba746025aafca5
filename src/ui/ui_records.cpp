#include "ui/ui_records.h"

#include "base/not_built.h"

int IntPair::stepToward() {
    NOT_BUILT();
}

void NamedSound::play() {
    NOT_BUILT();
}
