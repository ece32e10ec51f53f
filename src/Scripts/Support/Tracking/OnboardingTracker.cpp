/*
 * Sends named onboarding steps to the server, each with a running total of play seconds, as long
 * as tracking is active. The total is the sum kept from earlier runs plus the time since startup,
 * and a pause stores it for the next run.
 */
#include "Support/Tracking/OnboardingTracker.h"

#include "Core/Connection/ServerConnector.h"
#include "Engine/Data/Describe.h"
#include "Networking/Messages/TrackingMessages.h"
#include "QorCore/Time/TimeProvider.h"
#include "Support/QorLog.h"

namespace Client {

DESCRIBE_CLASS(OnboardingTracker)
{
    describe.InjectOptional("serverConnector", &OnboardingTracker::_serverConnector);
}

void OnboardingTracker::PostAwake()
{
    // Read only once, because OnPause overwrites the stored value with a total that includes this
    // run. With 100 stored, a pause at second 20 stores 120; at second 30 the total is 130, not
    // 150.
    _previousSeconds = _persistedSeconds.Value();
}

int OnboardingTracker::Seconds() const
{
    return _previousSeconds + int(QorCore::TimeProvider::Instance().SecondsSinceStartup());
}

void OnboardingTracker::TrackStep(const std::string& step)
{
    if (!_active.Value())
        return;
    Support::QorLog::Info("Onboarding: " + step);
    Networking::OnboardingStepRequest request;
    request.Step = step;
    request.Seconds = Seconds();
    _serverConnector->SendMainServiceMessage(request, true);
}

void OnboardingTracker::OnPause(bool isPaused)
{
    if (isPaused && _active.Value())
        _persistedSeconds.SetValue(Seconds());
    TrackStep(isPaused ? "lifecycle.paused" : "lifecycle.unpaused");
}

void OnboardingTracker::OnFocus(bool hasFocus)
{
    TrackStep(hasFocus ? "lifecycle.focus_gained" : "lifecycle.focus_lost");
}

} // namespace Client
