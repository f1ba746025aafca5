#pragma once

namespace platform {

void returnUnusedMemory();  ///< to the system; takes a moment, so after something large has gone

}  // namespace platform
