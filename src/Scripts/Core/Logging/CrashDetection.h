#pragma once

#include "Engine/Core/Handle.h"
#include "QorCore/Components/QorSingletonBehavior.h"

#include <optional>

namespace Client {

class OnboardingTracker;

/// Notices at the start that the last run ended without having gone to the background first. A marker file says so.
class CrashDetection final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(CrashDetection, QorCore::QorSingletonBehavior);

public:
    void Initialize() override;

    /// Until the server knows it. Who waits for this component to be initialised starts before this is known, so ask at
    /// the login.
    bool CrashedLastSession() const { return _crashedLastSession; }
    void ResetCrashedLastSession() { _crashedLastSession = false; }

    /// Whether the game may end from now on without having crashed.
    static void SetPauseSuccessful(bool isSuccessful);

    /// The game ends itself as if it had crashed.
    inline static bool ClientIntentionallyCrashed = false;

protected:
    void OnPause(bool isPaused) override;
    void OnFocus(bool hasFocus) override;

private:
    static bool PauseSuccessful();
    void HandleApplicationPause(bool isPaused);

    Engine::Handle<OnboardingTracker> _onboardingTracker;
    std::optional<bool> _lastPaused;
    bool _crashedLastSession = false;
};

} // namespace Client
