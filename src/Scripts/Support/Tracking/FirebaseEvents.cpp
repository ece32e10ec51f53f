/*
 * Passes the user and the events on to the analytics service, but only while FirebaseManager has
 * it initialized.
 */
#include "Support/Tracking/FirebaseEvents.h"

#include "Core/BuildInfo.h"
#include "Engine/Services/Services.h"
#include "Support/Tracking/FirebaseManager.h"

namespace Client {

// An id given too early is not kept, so it has to be registered again once the service is ready.
void FirebaseEvents::RegisterUser(const std::string& userId)
{
    if (!FirebaseManager::Initialized())
        return;
    Engine::Services::Current().Analytics->SetUser(userId);
    Engine::Services::Current().Analytics->SetUserProperty("version", std::string(BuildInfo::Build));
}

void FirebaseEvents::LogEvent(const std::string& name, const Support::List<Engine::AnalyticsParameter>& parameters)
{
    if (FirebaseManager::Initialized())
        Engine::Services::Current().Analytics->LogEvent(name, parameters);
}

} // namespace Client
