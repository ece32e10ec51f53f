/*
 * Reads the system clock and shifts its Unix epoch to the year 2000.
 */
#include "Support/RulesHost.h"

#include <ctime>

namespace Support {

int64_t RulesHost::MachineTimeSeconds()
{
    static constexpr int64_t StartOfYear2000 = 946684800;
    return int64_t(std::time(nullptr)) - StartOfYear2000;
}

} // namespace Support
