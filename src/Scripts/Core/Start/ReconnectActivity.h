#pragma once

#include "Core/Screens/Activity.h"

namespace Client {

class Conductor;
class GameProgressManager;
class OnboardingTracker;
class ServerConnector;
class SocialLoginHelper;
class TrackingManager;

/// Stands at the start of the game and of each restart, until the game is connected and agrees with the server about
/// the player's progress. Then it settles what has to be settled first, and goes on to where the player belongs.
class ReconnectActivity final : public Activity {
    DESCRIBED_CLASS(ReconnectActivity, Activity);

public:
    std::string ActivityName() const override { return "Reconnect"; }
    bool IsRootActivity() const override { return true; }
    bool PauseGameTime() const override { return true; }
    bool HandlesServerWait() const override { return true; }

    /// The progress is there. Begins anew when it is called again.
    void MarkReady();
    const std::string& GetDeviceId() const;

    /// Whether the player starts the game, or comes back after a long time.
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
