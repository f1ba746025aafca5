#pragma once

#include <functional>
#include <string>

class ModConfig;

/// Takes over what the settings file says; what it leaves out stays as it is. Each entry that can't be used
/// is told with its line, and the others count all the same.
void readSettings(const std::string& toml, ModConfig& config,
                  const std::function<void(const std::string& complaint)>& complain);
