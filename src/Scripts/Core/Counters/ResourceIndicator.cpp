/*
 * Shows the amount as a short plain number, for an energy without its maximum. Prepare only
 * chooses the resource and its stars; the number follows with Refresh, when the indicator is
 * enabled or an event has come.
 */
#include "Core/Counters/ResourceIndicator.h"

#include "CommonUI/Pictures/RarityStars.h"
#include "CommonUI/Texts/Language.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/TimedResourceState.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(ResourceIndicator)
{
    describe.Field("stars", &ResourceIndicator::_rarityStars);
}

void ResourceIndicator::Prepare(const EntityConfigId& entity)
{
    // Has to come first, as it makes sure that ProgressManager is injected for the next line.
    Count(entity, Icon().GetRectangle());
    ShowRarityStars(_rarityStars.Get(), entity, *ProgressManager->CurrentProgress().GetConfig());
}

void ResourceIndicator::ShowAmount(int amount)
{
    Amount().SetLiteralText(Language::ShortenedNumber(amount));
}

void ResourceIndicator::ShowEnergy(const TimedResourceState& energy)
{
    Amount().SetNumber(energy.GetCurrentAmount());
}

} // namespace Client
