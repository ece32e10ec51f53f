/*
 * Holds the counting rules behind highlights in three forms: a set of entities, an amount per
 * entity and a bare number. Create picks the concrete tracker through the same JSON description
 * that stores it, so creation and loading share one list of classes. The descriptions chain from
 * the concrete kinds to the base, each adding just its own data.
 */
#include "Game/Common/Badges/HighlightTracker.h"

#include "Game/Common/Badges/HighlightEvaluations.h"
#include "GameLogic/GameProgress.h"
#include "Support/IntSharedUtils.h"

namespace Client {

using Support::Describe;
using Support::JsonInfo;

// The type serves as the tag value: the base description looks up the class registered for it,
// makes an instance and assigns it to the reference.
Support::Ref<HighlightTracker> HighlightTracker::Create(HighlightType type)
{
    const JsonInfo& base = Support::JsonInfoOf<HighlightTracker>();
    Support::Ref<HighlightTracker> tracker;
    Support::ValueTypeOf<Support::Ref<HighlightTracker>>.Assign(&tracker, base.GetTypeByTag(&type).CreateFor(base));
    return tracker;
}

// A new tracker class has to be listed here, or Create finds no class for its type. The dirty and
// seen flags and the evaluation time are not described here.
JsonInfo HighlightTracker::GetJsonInfo()
{
    return Describe<HighlightTracker>("HighlightTracker")
        .TypeTag<&HighlightTracker::GetHighlightType, NewTowerTracker, NewMonsterTracker, LevelUpAvailableEvaluation,
            FuseAvailableEvaluation, MonsterLootFullEvaluation, NewOfferTracker, NewQuestEvaluation, NewHordeEvaluation,
            UnreadAllianceMessagesEvaluation, NewShopItemEvaluation, CardPackTokenTracker, NewMailEvaluation,
            MilestoneRewardAvailableEvaluation>("highlightType");
}

void EntityHighlightTracker::Add(const std::string& entity, int)
{
    if (!entity.empty())
        Entities.Add(entity);
}

// The amount is ignored, as an entity is either in the set or not.
void EntityHighlightTracker::Remove(const std::string& entity, int)
{
    Entities.Remove(entity);
}

void EntityHighlightTracker::Clear(const Filter& filter)
{
    // Walks a copy, because Remove changes the set during the loop.
    for (const std::string& entity : Support::IndexedSet(Entities)) {
        if (!filter || filter(entity))
            Remove(entity, 1);
    }
}

JsonInfo EntityHighlightTracker::GetJsonInfo()
{
    return Describe<EntityHighlightTracker, HighlightTracker>("EntityHighlightTracker")
        .Member("entities", &EntityHighlightTracker::Entities);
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
    // Contains gives 0 for an unknown entity, so the first Add starts from there: adding 2 and
    // then 3 stores 5.
    if (!entity.empty())
        _items.Set(entity, Support::IntSharedUtils::Add(Contains(entity), amount));
}

void ItemHighlightTracker::Remove(const std::string& entity, int amount)
{
    int* const present = _items.TryGetValue(entity);
    // Taking 2 from 5 leaves 3. Taking 5 or more drops the key, so no entry with zero stays
    // behind.
    if (present && amount < *present)
        *present -= amount;
    else
        _items.Remove(entity);
}

void ItemHighlightTracker::Clear(const Filter& filter)
{
    // The keys are copied to a list first, since entries are removed on the way.
    for (const std::string& entity : _items.Keys().ToList()) {
        if (!filter || filter(entity))
            _items.Remove(entity);
    }
}

JsonInfo ItemHighlightTracker::GetJsonInfo()
{
    return Describe<ItemHighlightTracker, HighlightTracker>("ItemHighlightTracker")
        .Member("items", &ItemHighlightTracker::_items);
}

JsonInfo SimpleHighlightTracker::GetJsonInfo()
{
    return Describe<SimpleHighlightTracker, HighlightTracker>("SimpleHighlightTracker")
        .Member("count", &SimpleHighlightTracker::Count);
}

} // namespace Client
