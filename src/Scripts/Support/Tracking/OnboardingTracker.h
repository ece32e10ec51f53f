#pragma once

#include "Engine/Core/Handle.h"
#include "QorCore/Components/QorSingletonBehavior.h"
#include "QorCore/Preferences/CachedPref.h"

namespace Client {

class ServerConnector;

/// Reports the steps of new players to the server, with the seconds of play until then. Off by default.
class OnboardingTracker final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(OnboardingTracker, QorCore::QorSingletonBehavior);

public:
    // Stored for the next runs.
    void Activate() { _active.SetValue(true); }
    void Deactivate() { _active.SetValue(false); }

    /// Steps like "registration.started" or "lifecycle.paused". Lost without a connection.
    void TrackStep(const std::string& step);

    void PostAwake() override;

protected:
    void OnPause(bool isPaused) override;
    void OnFocus(bool hasFocus) override;

private:
    int Seconds() const;

    Engine::Handle<ServerConnector> _serverConnector;
    QorCore::CachedPrefBool _active {"OnboardingTrackingActive", false};
    QorCore::CachedPrefInt _persistedSeconds {"OnboardingSeconds", 0};
    /// Of all earlier runs.
    int _previousSeconds = 0;
};

} // namespace Client
