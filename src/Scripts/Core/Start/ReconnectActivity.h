#pragma once

#include "Core/Screens/Activity.h"

namespace Client {

class Conductor;
class GameProgressManager;
class OnboardingTracker;
class ServerConnector;
class SocialLoginHelper;
class TrackingManager;

/// The screen of the start and of each restart. It waits for the connection and the player's progress, runs the
/// start-up sequence and opens the first screen.
class ReconnectActivity final : public Activity {
    DESCRIBED_CLASS(ReconnectActivity, Activity);

public:
    std::string ActivityName() const override { return "Reconnect"; }
    bool IsRootActivity() const override { return true; }
    bool PauseGameTime() const override { return true; }
    bool HandlesServerWait() const override { return true; }

    /// Starts the start-up sequence, again if it is running. Called when the progress has arrived.
    void MarkReady();
    const std::string& GetDeviceId() const;

    /// Whether the game was just started, or resumed after a long time.
    bool IsNewSession = false;

protected:
    void PrepareActivity() override;
    void ResumeActivity() override;
    void LeaveActivity() override;

private:
    static Engine::Routine StartUpSequence(Engine::Handle<ReconnectActivity> self);
    void StartInitialActivity();
    static bool IsDiskFull();
    bool CanGoOn() const;
    void Track(const std::string& step) const;

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ServerConnector> _serverConnector;
    Engine::Handle<OnboardingTracker> _onboardingTracker;
    Engine::Handle<TrackingManager> _trackingManager;
    Engine::Handle<SocialLoginHelper> _socialLoginHelper;
    Engine::Handle<Conductor> _conductor;

    bool _outOfStorageDialogShown = false;
};

} // namespace Client
