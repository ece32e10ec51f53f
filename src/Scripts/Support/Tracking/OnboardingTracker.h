#pragma once

#include "Engine/Core/Handle.h"
#include "QorCore/Components/QorSingletonBehavior.h"
#include "QorCore/Preferences/CachedPref.h"

namespace Client {

class ServerConnector;

/// Tells the server how far new players get, and after how many seconds of play. As a rule it is switched off.
class OnboardingTracker final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(OnboardingTracker, QorCore::QorSingletonBehavior);

public:
    // The next runs remember it.
    void Activate() { _active.SetValue(true); }
    void Deactivate() { _active.SetValue(false); }

    /// "registration.started", "lifecycle.paused" ... It is lost without a connection.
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
