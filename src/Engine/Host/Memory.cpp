#include "Memory.h"

#include <cstdio>
#include <memory>
#include <unistd.h>

namespace Engine {

int64_t MemoryInUse()
{
    const std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen("/proc/self/statm", "r"), std::fclose);
    long all = 0;
    long resident = 0;
    if (!file || std::fscanf(file.get(), "%ld %ld", &all, &resident) != 2)
        return 0;
    return int64_t(resident) * sysconf(_SC_PAGESIZE);
}

} // namespace Engine
