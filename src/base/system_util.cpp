#include "base/system_util.h"

#include "base/not_built.h"

std::int64_t SystemUtil::currentTimeMillis() const {
    NOT_BUILT();
}

int SystemUtil::currentHour() const {
    NOT_BUILT();
}

void SystemUtil::freeMemory() {
    NOT_BUILT();
}

void SystemUtil::openSupportLink() {
    NOT_BUILT();
}

void SystemUtil::logMessage(const std::string&) {
    NOT_BUILT();
}
