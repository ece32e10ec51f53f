/*
 * Passes the game's achievement calls on to an implementation of IAchievements and is itself the
 * listener to which that implementation reports. Initialize creates the implementation, so it must
 * run before any of the forwarding methods.
 */
#pragma once

#include "Engine/Core/Handle.h"
#include "IAchievements.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class GameProgressManager;

/// The player's achievements on their platform.
class AchievementsHelper final : public QorCore::QorBehaviour, public IAchievementListener {
    DESCRIBED_CLASS(AchievementsHelper, QorCore::QorBehaviour);

public:
    void Initialize() override;

    bool IsSignedIn() const { return _implementation->IsPlatformSignedIn(); }
    void CompletePendingAchievements() { _implementation->CompletePendingAchievements(); }
    void IncrementAchievement(IncrementalAchievementType type, int amount)
    {
        _implementation->IncrementAchievement(type, amount);
    }
    /// The same, if the player has signed in.
    void TryIncrementAchievement(IncrementalAchievementType type, int amount)
    {
        // The forwarding target is asked at each call, so a sign-in or sign-out in the meantime
        // counts at once.
        if (IsSignedIn())
            IncrementAchievement(type, amount);
    }
    void ShowAchievements() { _implementation->ShowAchievements(); }

    /// Nothing follows from it yet.
    void OnTutorialCompleted() override { IsSignedIn(); }

private:
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<IAchievements> _implementation;
};

} // namespace Client
