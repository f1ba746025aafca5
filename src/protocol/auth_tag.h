#pragma once

#include "base/byte_conv.h"

class ClientInstance;

/// Proves to the server that client and server share the key of the packaged text "AuthSecret": the
/// HMAC-SHA256 of a fixed label and the challenge. Empty when there is no usable key.
Bytes makeAuthTag(ClientInstance& client, const Bytes& challenge);
