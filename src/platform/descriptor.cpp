#include "platform/descriptor.h"

#include <unistd.h>

#include <cerrno>

namespace platform {

Descriptor::~Descriptor() {
    if (fd < 0) return;
    const int errorBefore = errno;  // that of the step that failed, not of tidying up after it
    ::close(fd);
    errno = errorBefore;
}

}  // namespace platform
