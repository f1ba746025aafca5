#pragma once

#include <optional>
#include <string>

class ClientInstance;

// Passwords in the record store. They are sealed with a random key that stands outside the records, in a file
// that only the user can read; so a copied record is worth nothing.

void saveSealedString(ClientInstance& client, const std::string& name, const std::string& secret);
/// None when the record is missing, or sealed with a key that is gone.
std::optional<std::string> loadSealedString(ClientInstance& client, const std::string& name);

/// The same for a secret that stands within the text of a larger record.
std::string sealText(ClientInstance& client, const std::string& secret);
std::optional<std::string> unsealText(ClientInstance& client, const std::string& sealed);
