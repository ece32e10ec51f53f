/*
 * Starts the game services once when the component starts, and sets the ready flag only if that
 * succeeds. A failure is logged and goes no further.
 */
#include "Support/GameServicesManager.h"

#include "Core/BuildInfo.h"
#include "Engine/Data/Describe.h"
#include "Engine/Services/Services.h"
#include "Support/QorLog.h"

namespace Client {

using Support::QorLog;

DESCRIBE_CLASS(GameServicesManager) { }

void GameServicesManager::OnStart()
{
    StartRoutine(StartServices());
}

Engine::Routine GameServicesManager::StartServices()
{
    auto& service = *Engine::Services::Current().GamesService;
    const auto start = service.Start(std::string(BuildInfo::ReleaseStage()));
    co_yield start;
    try {
        // Thrown again so that the handlers below can tell missing services, which are merely
        // noted, from other failures, which are logged as exceptions.
        if (start->HasFailed())
            std::rethrow_exception(start->Failure());
        _isReady = true;
        QorLog::Info("Game services initialized");
    } catch (const Engine::ServiceMissingException& missing) {
        QorLog::Info("Game services are not available: " + missing.Message());
    } catch (...) {
        QorLog::Exception("Game services initialization failed", std::current_exception());
    }
}

} // namespace Client
