#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Routine.h"
#include "IAchievements.h"
#include "QorCore/Components/QorBehaviour.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// The ids of the game's achievements on the platform.
struct AchievementSettings {
    /// For the lessons. Empty without such an achievement.
    std::string CompleteTutorialId;
};

/// Achievements by way of the phone's games service.
class GooglePlayAchievementsHelper final : public QorCore::QorBehaviour, public IAchievements {
    DESCRIBED_CLASS(GooglePlayAchievementsHelper, QorCore::QorBehaviour);

public:
    void Init(IAchievementListener& listener) override { _listener = listener; }
    bool IsPlatformSignedIn() const override;

    void CompletePendingAchievements() override;
    void CompletePlatformAchievementTutorial() override;
    void IncrementAchievement(IncrementalAchievementType type, int amount) override;
    void ShowAchievements() override;

private:
    Engine::Routine LookForMissingOnes();

    Engine::Handle<IAchievementListener> _listener;
    Support::IndexedDictionary<IncrementalAchievementType, std::string> _incrementalAchievementTypeToId;
};

} // namespace Client
