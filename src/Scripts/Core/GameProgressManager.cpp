/*
 * Answers for a progress that isn't there: CurrentProgress throws, and both CanModifyProgress and
 * IsConfigAndProgressReady return false. The actions have empty bodies, so they change nothing and
 * fire no event. Only CurrentTutorialStep hands out a value, which it reads from the injected
 * tracker.
 */
#include "GameProgressManager.h"

#include "ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "TutorialTracker.h"

namespace Client {

DESCRIBE_CLASS(GameProgressManager)
{
    describe.InjectOptional("activityManager", &GameProgressManager::_activityManager)
        .InjectOptional("tutorialTracker", &GameProgressManager::_tutorialTracker);
}

const GameLogic::GameProgress& GameProgressManager::CurrentProgress() const
{
    // The method returns a reference, so it has no empty value to give back. Callers that can't be
    // sure ask IsConfigAndProgressReady first.
    throw Support::Exception("There is no progress yet.");
}

bool GameProgressManager::CanModifyProgress() const
{
    return false;
}

bool GameProgressManager::IsConfigAndProgressReady() const
{
    return false;
}

TutorialStepId GameProgressManager::CurrentTutorialStep() const
{
    return _tutorialTracker->CurrentTutorialStep;
}

void GameProgressManager::LevelUpCard(const GameLogic::CardInstanceId&) { }

void GameProgressManager::UpdateTowerDeck(CardInstanceIds) { }

void GameProgressManager::UpdateMonsterDeck(CardInstanceIds) { }

void GameProgressManager::UpdateProfileName(const std::string&) { }

void GameProgressManager::UpdateProfileAvatar(const GameLogic::AvatarConfigId&) { }

void GameProgressManager::ReadMail(const std::string&) { }

void GameProgressManager::ApplyMail(const std::string&) { }

void GameProgressManager::DeleteMail(const std::string&) { }

void GameProgressManager::RefreshQuests() { }

void GameProgressManager::CollectPendingMilestoneReward() { }

void GameProgressManager::AcceptTermsOfService(int) { }

void GameProgressManager::PurchaseProduct(const GameLogic::ProductDefinitionId&) { }

void GameProgressManager::StartTutorialIfNeeded(GameLogic::TutorialId) { }

void GameProgressManager::AbortCurrentTutorialIfNeeded() { }

void GameProgressManager::AdvanceOrCompleteCurrentTutorial() { }

// Neither battle start calls its callback, so nothing may wait for it here.
void GameProgressManager::StartTutorialBattle(Callback<GameLogic::StartBattleOperation>) { }

void GameProgressManager::StartMainLevelBattle(Callback<GameLogic::StartBattleOperation>) { }

} // namespace Client
