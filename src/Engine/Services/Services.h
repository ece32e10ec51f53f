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

/// The outside services that the game uses, set by the program before it starts. Every answer comes on the main thread,
/// and never within the call that requested it. By default each service answers that it isn't available.
struct Services {
    /// The running world's services.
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
