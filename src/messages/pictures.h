#pragma once

class ClientInstance;

int storedResourceVersion(ClientInstance& client);  ///< of the downloaded pictures; -1: there are none
