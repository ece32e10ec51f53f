/*
 * Carries out achievement operations through the games service, each only if the player is signed
 * in at that moment. CompletePendingAchievements unlocks nothing itself: it loads the player's
 * list in a routine and tells the listener if the tutorial's achievement is still open. Unlocking
 * is left to CompletePlatformAchievementTutorial.
 */
#include "GooglePlayAchievementsHelper.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Services/Services.h"

namespace Client {

DESCRIBE_CLASS(GooglePlayAchievementsHelper) { }

static const std::string& CompleteTutorialId()
{
    return Engine::World::Current().Part<AchievementSettings>().CompleteTutorialId;
}

bool GooglePlayAchievementsHelper::IsPlatformSignedIn() const
{
    return Engine::Services::Current().GamesService->IsSignedIn();
}

void GooglePlayAchievementsHelper::CompletePendingAchievements()
{
    if (IsPlatformSignedIn() && !CompleteTutorialId().empty())
        StartRoutine(LookForMissingOnes());
}

Engine::Routine GooglePlayAchievementsHelper::LookForMissingOnes()
{
    const auto load = Engine::Services::Current().GamesService->LoadAchievements();
    co_yield load;
    // A failed load ends quietly, and the listener hears nothing.
    if (load->HasFailed())
        co_return;
    for (const Engine::Achievement& achievement : load->Result()) {
        // An id that is absent from the loaded list is not reported either.
        if (!achievement.IsCompleted && achievement.Id == CompleteTutorialId())
            _listener->OnTutorialCompleted();
    }
}

void GooglePlayAchievementsHelper::CompletePlatformAchievementTutorial()
{
    if (IsPlatformSignedIn() && !CompleteTutorialId().empty())
        Engine::Services::Current().GamesService->Unlock(CompleteTutorialId());
}

void GooglePlayAchievementsHelper::IncrementAchievement(IncrementalAchievementType type, int amount)
{
    // A type without an entry gives null, and the increment is skipped.
    const std::string* const id = _incrementalAchievementTypeToId.TryGetValue(type);
    if (IsPlatformSignedIn() && id)
        Engine::Services::Current().GamesService->Increment(*id, amount);
}

void GooglePlayAchievementsHelper::ShowAchievements()
{
    if (IsPlatformSignedIn())
        Engine::Services::Current().GamesService->ShowAchievements();
}

} // namespace Client
