/*
 * Hands the heap's free memory back to the system through glibc.
 */
#include "platform/memory.h"

#include <malloc.h>

namespace platform {

void returnUnusedMemory() {
    ::malloc_trim(0);
}

}  // namespace platform
