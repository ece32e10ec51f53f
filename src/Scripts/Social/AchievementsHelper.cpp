/*
 * Adds the Google Play implementation to its own object and registers itself as the listener,
 * before the base class is initialized and any call is forwarded.
 */
#include "AchievementsHelper.h"

#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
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
    QorBehaviour::Initialize();
}

} // namespace Client
