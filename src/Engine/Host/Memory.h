#pragma once

#include <cstdint>

namespace Engine {

/// How many bytes of the machine's memory the program takes now; 0 when the system doesn't tell.
int64_t MemoryInUse();

} // namespace Engine
