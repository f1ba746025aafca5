#pragma once

#include <string>

namespace platform {

void sleepMs(int ms);                            ///< the calling thread, in real time whatever the clock
void nameThisThread(const std::string& name);    ///< at most 15 bytes are kept
std::string thisThreadName();

}  // namespace platform
