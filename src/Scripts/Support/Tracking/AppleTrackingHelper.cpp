/*
 * Finds out whether the player may be tracked and tells the tracking manager before calling back.
 * A routine first reads the status the platform already holds and asks for permission only if that
 * is undecided. Both ways end in the same callback, so the caller has just one thing to wait for.
 */
#include "Support/Tracking/AppleTrackingHelper.h"

#include "Engine/Core/Routine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Data/Describe.h"
#include "Engine/Services/Services.h"
#include "Support/QorLog.h"
#include "Support/Tracking/TrackingManager.h"

namespace Client {

using Networking::AppTrackingStatus;
using Support::QorLog;

DESCRIBE_CLASS(AppleTrackingHelper) { }

/// Unknown codes may come from newer versions of the platform.
static AppTrackingStatus StatusOf(int code)
{
    // A code outside the range of the enum becomes NotDetermined, so an unknown current status
    // makes Ask put the question to the player.
    if (code >= int(AppTrackingStatus::NotDetermined) && code <= int(AppTrackingStatus::NotAvailable))
        return AppTrackingStatus(code);
    QorLog::Error("TM: Unknown result for app tracking status " + std::to_string(code));
    return AppTrackingStatus::NotDetermined;
}

static Engine::Routine Ask(Engine::Handle<TrackingManager> manager, Engine::RoutineFunction<void()> onComplete)
{
    auto& service = *Engine::Services::Current().TrackingPermission;
    const AppTrackingStatus known = StatusOf(service.Current());
    if (known != AppTrackingStatus::NotDetermined) {
        manager->AppleTrackingStatusUpdated(known);
        QorLog::Info("TM: AppTrackingTransparencyPopup not shown, status is already known: " + Support::ToText(known));
    } else {
        const auto answer = service.Request();
        co_yield answer;
        const AppTrackingStatus status = StatusOf(answer->Result());
        manager->AppleTrackingStatusUpdated(status);
        QorLog::Info("TM: Tracking authorization result " + Support::ToText(status));
    }
    // Runs after the manager's update on either path, so the callback can rely on the new status
    // being there.
    onComplete();
}

void AppleTrackingHelper::RequestTrackingAuthorization(std::function<void()> onComplete)
{
    StartRoutine(Ask(Object().Get<TrackingManager>(), std::move(onComplete)));
}

} // namespace Client
