#pragma once

#include "Engine/Core/Handle.h"
#include "IAchievements.h"
#include "QorCore/Components/QorBehaviour.h"

namespace Client {

class GameProgressManager;

/// The player's achievements on his platform: one, for who knows the lessons.
class AchievementsHelper final : public QorCore::QorBehaviour, public IAchievementListener {
    DESCRIBED_CLASS(AchievementsHelper, QorCore::QorBehaviour);

public:
    void Initialize() override;

    bool IsSignedIn() const { return _implementation->IsPlatformSignedIn(); }
    void CompletePendingAchievements() { _implementation->CompletePendingAchievements(); }
    void IncrementAchievement(IncrementalAchievementType type, int amount);
    void ShowAchievements() { _implementation->ShowAchievements(); }

    void OnTutorialCompleted() override;

private:
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<IAchievements> _implementation;
};

} // namespace Client
