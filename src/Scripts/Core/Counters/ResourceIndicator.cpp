#include "Core/Counters/ResourceIndicator.h"

#include "CommonUI/Pictures/RarityStars.h"
#include "CommonUI/Texts/Language.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Items/TimedResourceState.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(ResourceIndicator)
{
    describe.Field("stars", &ResourceIndicator::_rarityStars);
}

void ResourceIndicator::Prepare(const EntityConfigId& entity)
{
    Count(entity, Icon().GetRectangle());
    ShowRarityStars(_rarityStars.Get(), entity, *ProgressManager->CurrentProgress().GetConfig());
}

void ResourceIndicator::OnEnable()
{
    ResourceCounter::OnEnable();
    Heard.Add(ProgressManager, &GameProgressManager::OnCurrencyBalanceChanged, [this](const auto&) { Refresh(); });
}

void ResourceIndicator::ShowAmount()
{
    if (Entity().Holds<CardConfigId>())
        throw ArgumentOutOfRangeException("_entity");
    const GameProgress& progress = ProgressManager->CurrentProgress();
    const int amount = Entity().Holds<CurrencyType>()
        ? progress.GetBalance(Entity().AsCurrencyType())
        : progress.InventoryState->GetItemAmount(Entity().AsItemConfigId());
    Amount().SetLiteralText(Language::ShortenedNumber(amount));
}

void ResourceIndicator::ShowEnergy(const TimedResourceState& energy)
{
    Amount().SetNumber(energy.GetCurrentAmount());
}

} // namespace Client
