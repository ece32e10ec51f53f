#include "Game/Common/Badges/HighlightTracker.h"

#include "Game/Common/Badges/HighlightEvaluations.h"
#include "GameLogic/GameProgress.h"
#include "Support/IntSharedUtils.h"

namespace Client {

using Support::Describe;
using Support::JsonInfo;

Support::Ref<HighlightTracker> HighlightTracker::Create(HighlightType type)
{
    const JsonInfo& base = GetJsonInfo();
    Support::Ref<HighlightTracker> tracker;
    Support::ValueTypeOf<Support::Ref<HighlightTracker>>.Assign(&tracker, base.GetTypeByTag(&type).CreateFor(base));
    return tracker;
}

const JsonInfo& HighlightTracker::GetJsonInfo()
{
    using enum GameLogic::HighlightType;
    static const JsonInfo info
        = Describe<HighlightTracker>("HighlightTracker")
              .TypeTag<&HighlightTracker::GetHighlightType>("highlightType",
                  {{NewTower, NewTowerTracker::GetJsonInfo}, {NewMonster, NewMonsterTracker::GetJsonInfo},
                      {LevelUpAvailable, LevelUpAvailableEvaluation::GetJsonInfo},
                      {FuseAvailable, FuseAvailableEvaluation::GetJsonInfo},
                      {MonsterLootFull, MonsterLootFullEvaluation::GetJsonInfo},
                      {NewOffer, NewOfferTracker::GetJsonInfo}, {NewQuest, NewQuestEvaluation::GetJsonInfo},
                      {NewHorde, NewHordeEvaluation::GetJsonInfo},
                      {UnreadAllianceMessages, UnreadAllianceMessagesEvaluation::GetJsonInfo},
                      {NewShopItem, NewShopItemEvaluation::GetJsonInfo},
                      {TokenCardPack, CardPackTokenTracker::GetJsonInfo}, {NewMail, NewMailEvaluation::GetJsonInfo},
                      {MilestoneRewardAvailable, MilestoneRewardAvailableEvaluation::GetJsonInfo}});
    return info;
}

void EntityHighlightTracker::Add(const std::string& entity, int)
{
    if (!entity.empty())
        Entities.Add(entity);
}

void EntityHighlightTracker::Remove(const std::string& entity, int)
{
    Entities.Remove(entity);
}

void EntityHighlightTracker::Clear(const Filter& filter)
{
    for (const std::string& entity : Support::IndexedSet(Entities)) {
        if (!filter || filter(entity))
            Remove(entity, 1);
    }
}

const JsonInfo& EntityHighlightTracker::GetJsonInfo()
{
    static const JsonInfo info = Describe<EntityHighlightTracker, HighlightTracker>("EntityHighlightTracker")
                                     .Member("entities", &EntityHighlightTracker::Entities);
    return info;
}

int ItemHighlightTracker::TotalCount() const
{
    int count = 0;
    for (const int amount : _items.Values())
        count = Support::IntSharedUtils::Add(count, amount);
    return count;
}

int ItemHighlightTracker::Contains(const std::string& entity) const
{
    const int* const amount = _items.TryGetValue(entity);
    return amount ? *amount : 0;
}

void ItemHighlightTracker::Add(const std::string& entity, int amount)
{
    if (!entity.empty())
        _items.Set(entity, Support::IntSharedUtils::Add(Contains(entity), amount));
}

void ItemHighlightTracker::Remove(const std::string& entity, int amount)
{
    int* const present = _items.TryGetValue(entity);
    if (present && amount < *present)
        *present -= amount;
    else
        _items.Remove(entity);
}

void ItemHighlightTracker::Clear(const Filter& filter)
{
    for (const std::string& entity : _items.Keys().ToList()) {
        if (!filter || filter(entity))
            _items.Remove(entity);
    }
}

const JsonInfo& ItemHighlightTracker::GetJsonInfo()
{
    static const JsonInfo info = Describe<ItemHighlightTracker, HighlightTracker>("ItemHighlightTracker")
                                     .Member("items", &ItemHighlightTracker::_items);
    return info;
}

const JsonInfo& SimpleHighlightTracker::GetJsonInfo()
{
    static const JsonInfo info = Describe<SimpleHighlightTracker, HighlightTracker>("SimpleHighlightTracker")
                                     .Member("count", &SimpleHighlightTracker::Count);
    return info;
}

} // namespace Client
