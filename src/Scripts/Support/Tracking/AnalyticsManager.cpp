#include "Support/Tracking/AnalyticsManager.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Services/Services.h"
#include "Support/QorLog.h"

namespace Client {

DESCRIBE_CLASS(AnalyticsManager) { }

static Engine::Attribution& Service()
{
    return *Engine::World::Current().Part<Engine::Services>().Attribution;
}

void AnalyticsManager::TrackRegistration(const std::string& playerId, const std::string& deviceId)
{
    if (playerId.empty()) {
        Support::QorLog::Error("Empty player id for device " + deviceId + "!");
        return;
    }
    Engine::Attribution::Parameters parameters;
    parameters.Add("af_registration_method", "game");
    Service().SendEvent("af_complete_registration", parameters);
    TrackLogin(playerId);
}

void AnalyticsManager::TrackLogin(const std::string& playerId)
{
    Service().SetUser(playerId);
    Service().SendEvent("af_login", std::nullopt);
}

} // namespace Client
