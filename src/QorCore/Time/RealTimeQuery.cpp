/*
 * Both readings come from the clock source of the current world; the flag makes the monotonic one
 * return the boot one.
 */
#include "QorCore/Time/RealTimeQuery.h"

#include "Engine/Core/World.h"

namespace QorCore {

bool RealTimeQuery::UseJni = false;

int64_t RealTimeQuery::MonotonicClockMilliSeconds()
{
    return UseJni ? AndroidBootTimeClockMillis() : Engine::World::Current().Clock().Source().MonotonicMilliseconds();
}

int64_t RealTimeQuery::AndroidBootTimeClockMillis()
{
    return Engine::World::Current().Clock().Source().BootMilliseconds();
}

} // namespace QorCore
