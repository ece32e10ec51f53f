#pragma once

#include "Engine/Core/Handle.h"
#include "QorCore/Components/QorSingletonBehavior.h"

#include <optional>

namespace Client {

class OnboardingTracker;

/// Notices at the start that the last run ended without going to the background first. A marker file records it.
class CrashDetection final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(CrashDetection, QorCore::QorSingletonBehavior);

public:
    void Initialize() override;

    /// Reset after the server was told. Not known yet when components that wait for this one are initialised.
    bool CrashedLastSession() const { return _crashedLastSession; }
    void ResetCrashedLastSession() { _crashedLastSession = false; }

    /// Whether the game may end from now on without having crashed.
    static void SetPauseSuccessful(bool isSuccessful);

    /// The game ends itself on purpose, as if it had crashed.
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
