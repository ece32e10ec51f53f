/*
 * Finds the services as a part of the world that is current at the call.
 */
#include "Services.h"

#include "Engine/Core/World.h"

namespace Engine {

Services& Services::Current()
{
    return World::Current().Part<Services>();
}

} // namespace Engine
