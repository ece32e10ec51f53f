/*
 * Builds, reads and checks ids that hold one of several kinds. The constructors and the JSON
 * reader end in Validate, which demands a non-empty value; only the default constructor gives an
 * id of none. While reading, each key goes through Read, which lets at most one case be set.
 * EntityConfigId nests the other two ids, so an item or a card is validated at its own level
 * first.
 */
#include "Generated/OneOfN/EntityConfigId.h"
#include "Support/GLH.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

// Passing an empty id fails in Validate, although the variant then holds this kind. Use the
// default constructor for none.
CardConfigId::CardConfigId(MonsterConfigId id) : _held(std::move(id))
{
    Validate();
}

CardConfigId::CardConfigId(TowerConfigId id) : _held(std::move(id))
{
    Validate();
}

CardConfigId::CardConfigId(SpellConfigId id) : _held(std::move(id))
{
    Validate();
}

const std::string& CardConfigId::ToString() const
{
    // With none held, Match falls through to the last function, and As supplies a static empty id,
    // so the reference stays valid. The explicit return types matter: without them the lambdas
    // would return copies, and the reference would dangle.
    return Match([](const auto& id) -> const std::string& { return id.ToString(); },
        [](const auto& id) -> const std::string& { return id.ToString(); },
        [](const auto& id) -> const std::string& { return id.ToString(); });
}

/// An empty case counts as one that was not sent.
template <typename Id> void CardConfigId::Read(Id id)
{
    if (!id)
        return;
    // A second non-empty case fails here. Together with Validate, which requires at least one,
    // exactly one remains.
    GLH::Assert(IsNone());
    _held = std::move(id);
}

void CardConfigId::Validate()
{
    GLH::Assert(AsMonsterConfigId() || AsTowerConfigId() || AsSpellConfigId());
}

JsonInfo CardConfigId::GetJsonInfo()
{
    return Describe<CardConfigId>("CardConfigId")
        .Accessor<&CardConfigId::AsMonsterConfigId, &CardConfigId::Read<MonsterConfigId>>("mid", Optional)
        .Accessor<&CardConfigId::AsTowerConfigId, &CardConfigId::Read<TowerConfigId>>("tid", Optional)
        .Accessor<&CardConfigId::AsSpellConfigId, &CardConfigId::Read<SpellConfigId>>("sid", Optional)
        .AfterRead<&CardConfigId::Validate>();
}

ItemConfigId::ItemConfigId(EmblemConfigId id) : _emblem(std::move(id))
{
    Validate();
}

void ItemConfigId::Validate()
{
    // Also runs after reading, so an object without an id is rejected.
    GLH::Assert(!IsNone());
}

JsonInfo ItemConfigId::GetJsonInfo()
{
    return Describe<ItemConfigId>("ItemConfigId")
        .Member("eid", &ItemConfigId::_emblem, Optional)
        .AfterRead<&ItemConfigId::Validate>();
}

EntityConfigId::EntityConfigId(CurrencyType currency) : _held(currency)
{
    Validate();
}

EntityConfigId::EntityConfigId(ItemConfigId item) : _held(std::move(item))
{
    Validate();
}

EntityConfigId::EntityConfigId(CardConfigId card) : _held(std::move(card))
{
    Validate();
}

EntityConfigId::EntityConfigId(EnergyType energy) : _held(energy)
{
    Validate();
}

std::string EntityConfigId::ToString() const
{
    // Without this, Match would fall through to the energy and give the text of EnergyType::None.
    if (IsNone())
        return "";
    const auto text = [](const auto& value) { return ToText(value); };
    return Match(text, text, text, text);
}

template <typename Value> void EntityConfigId::Read(Value value)
{
    // Works for ids and enums alike. An enum converts to false only for the number 0, so None must
    // keep that number.
    if (!bool(value))
        return;
    GLH::Assert(IsNone());
    _held = std::move(value);
}

void EntityConfigId::Validate()
{
    // Looks at the values and not at the variant's index, so a held card or item that is itself
    // none is refused too.
    GLH::Assert(AsCurrencyType() != CurrencyType::None || AsItemConfigId() || AsCardConfigId()
        || AsEnergyType() != EnergyType::None);
}

JsonInfo EntityConfigId::GetJsonInfo()
{
    return Describe<EntityConfigId>("EntityConfigId")
        .Accessor<&EntityConfigId::AsCurrencyType, &EntityConfigId::Read<CurrencyType>>("cur", Optional)
        .Accessor<&EntityConfigId::AsItemConfigId, &EntityConfigId::Read<ItemConfigId>>("iid", Optional)
        .Accessor<&EntityConfigId::AsCardConfigId, &EntityConfigId::Read<CardConfigId>>("cid", Optional)
        .Accessor<&EntityConfigId::AsEnergyType, &EntityConfigId::Read<EnergyType>>("eng", Optional)
        .AfterRead<&EntityConfigId::Validate>();
}

} // namespace GameLogic
