#include "Support/Tracking/FirebaseEvents.h"

#include "Core/BuildInfo.h"
#include "Engine/Core/World.h"
#include "Engine/Services/Services.h"

namespace Client {

void FirebaseEvents::RegisterUser(const std::string& userId)
{
    Engine::Analytics& service = *Engine::World::Current().Part<Engine::Services>().Analytics;
    service.SetUser(userId);
    service.SetUserProperty("version", std::string(BuildInfo::Build));
}

} // namespace Client
