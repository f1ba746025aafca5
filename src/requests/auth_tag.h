#pragma once

#include "base/byte_conv.h"

class ClientInstance;

/// The HMAC-SHA256 of a fixed label and the challenge, under a secret that client and server share.
Bytes authTag(const Bytes& secret, const Bytes& challenge);

/// Proves to the server that this client has the secret of the packaged text "AuthSecret". Empty when there
/// is none.
Bytes makeAuthTag(ClientInstance& client, const Bytes& challenge);
