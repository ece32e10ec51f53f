#pragma once

#include <cstdint>

namespace Engine {

/// The program's memory use in bytes; 0 when it is unknown.
int64_t MemoryInUse();

} // namespace Engine
