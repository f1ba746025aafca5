#include "base/resource_opener.h"

#include "base/not_built.h"

std::optional<DataReader> ResourceOpener::openResourceStream(const std::string&) {
    NOT_BUILT();
}

std::optional<DataReader> ResourceOpener::openReader(const std::string&) {
    NOT_BUILT();
}

void ResourceOpener::serviceOpenRequests() {
    NOT_BUILT();
}
