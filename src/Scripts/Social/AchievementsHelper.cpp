#include "AchievementsHelper.h"

#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "GooglePlayAchievementsHelper.h"

namespace Client {

DESCRIBE_CLASS(AchievementsHelper)
{
    describe.Inject("progressManager", &AchievementsHelper::_progressManager);
}

void AchievementsHelper::Initialize()
{
    _implementation = static_cast<IAchievements&>(Object().Add<GooglePlayAchievementsHelper>());
    _implementation->Init(*this);
    _progressManager->OnProgressSet.Subscribe([this](const auto&, auto) { CompletePendingAchievements(); });
    QorBehaviour::Initialize();
}

void AchievementsHelper::IncrementAchievement(IncrementalAchievementType type, int amount)
{
    _implementation->IncrementAchievement(type, amount);
}

void AchievementsHelper::OnTutorialCompleted()
{
    using GameLogic::TutorialId;
    if (_progressManager->HasValidGameProgress()
        && _progressManager->CurrentProgress().TutorialsState->IsTutorialCompleted(TutorialId::Onboarding))
        _implementation->CompletePlatformAchievementTutorial();
}

} // namespace Client
