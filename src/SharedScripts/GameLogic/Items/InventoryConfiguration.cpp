/*
 * Looks up emblems by id or by element and rarity, and finds the rarity of whatever an
 * EntityConfigId holds. Emblems is the source, and Init derives the second index from it. Init
 * must therefore run after Emblems is filled and before GetEmblemByRarityAndElement is used.
 */
#include "GameLogic/Items/InventoryConfiguration.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "Support/GLH.h"

namespace GameLogic {

JsonInfo EmblemConfiguration::GetJsonInfo()
{
    return Describe<EmblemConfiguration>("EmblemConfiguration")
        .Member("id", &EmblemConfiguration::Id)
        .Member("element", &EmblemConfiguration::Element)
        .Member("rarity", &EmblemConfiguration::Rarity)
        .Member("gemValue", &EmblemConfiguration::GemValue, Optional);
}

void InventoryConfiguration::Init()
{
    // Lets Init run again without leftovers from an earlier call.
    _emblemsByElement.Clear();
    // Gives every element an entry, even one without emblems, before the emblems are sorted into
    // them.
    for (const EnumInfo::Member& element : EnumInfoOf(DamageType()).Members())
        _emblemsByElement.Add(DamageType(element.Value), {});
    for (const Ref<EmblemConfiguration>& emblem : Emblems.Values())
        _emblemsByElement[emblem->Element].Add(emblem->Rarity, emblem);
}

const Ref<EmblemConfiguration>& InventoryConfiguration::GetEmblemByRarityAndElement(
    RarityType rarity, DamageType element) const
{
    return _emblemsByElement[element][rarity];
}

const Ref<EmblemConfiguration>& InventoryConfiguration::GetEmblemConfiguration(
    const EmblemConfigId& emblemConfigId) const
{
    return GLH::Resolve(emblemConfigId, Emblems);
}

RarityType InventoryConfiguration::GetRarity(
    const EntityConfigId& entity, const LogicConfiguration& logicConfiguration) const
{
    // An item is resolved as an emblem here. Cards take their rarity from the battle
    // configuration, which is why the caller passes the whole configuration.
    return entity.Match([](CurrencyType) { return RarityType::Common; },
        [&](const ItemConfigId& item) { return GetEmblemConfiguration(item.AsEmblemConfigId())->Rarity; },
        [&](const CardConfigId& card) { return logicConfiguration.Battle->GetCardRarity(card); },
        [](EnergyType) { return RarityType::Common; });
}

bool InventoryConfiguration::ShouldShowRarityStars(const EntityConfigId& entity) const
{
    // True for items alone: a card has a rarity of its own but still gives false.
    return bool(entity.AsItemConfigId());
}

JsonInfo InventoryConfiguration::GetJsonInfo()
{
    return Describe<InventoryConfiguration>("InventoryConfiguration")
        .Member("emblems", &InventoryConfiguration::Emblems, MappedBy("id"));
}

} // namespace GameLogic
