/*
 * The one body here is `NOT_BUILT()` alone; neither parameter is read.
 */
#include "protocol/auth_tag.h"

#include "base/not_built.h"

Bytes makeAuthTag(ClientInstance&, const Bytes&) {
    NOT_BUILT();
}
