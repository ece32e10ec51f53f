#pragma once

#include "Analytics.h"
#include "Attribution.h"
#include "CrashReports.h"
#include "GamesService.h"
#include "Notifications.h"
#include "RatingPrompt.h"
#include "Store.h"
#include "TrackingPermission.h"

namespace Engine {

/// The outside services that the game stands on, put here by the program before it starts. Every answer comes on the
/// main thread, and never inside the call that asked for it. As they stand, the services answer that they aren't there.
struct Services {
    /// Those of the running world.
    static Services& Current();

    std::shared_ptr<Engine::CrashReports> CrashReports = std::make_shared<Engine::CrashReports>();
    std::shared_ptr<Engine::Analytics> Analytics = std::make_shared<Engine::Analytics>();
    std::shared_ptr<Engine::Attribution> Attribution = std::make_shared<Engine::Attribution>();
    std::shared_ptr<Engine::TrackingPermission> TrackingPermission = std::make_shared<Engine::TrackingPermission>();
    std::shared_ptr<Engine::Notifications> Notifications = std::make_shared<Engine::Notifications>();
    std::shared_ptr<Engine::PushMessages> PushMessages = std::make_shared<Engine::PushMessages>();
    std::shared_ptr<Engine::RatingPrompt> RatingPrompt = std::make_shared<Engine::RatingPrompt>();
    std::shared_ptr<Engine::GamesService> GamesService = std::make_shared<Engine::GamesService>();
    std::shared_ptr<Engine::Store> Store = std::make_shared<Engine::Store>();
};

} // namespace Engine
