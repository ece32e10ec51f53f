#pragma once

#include "GameLogic/Enums.h"
#include "Generated/OneOfN/CardConfigId.h"
#include "Generated/OneOfN/ItemConfigId.h"

namespace GameLogic {

/// Anything that a cost or a reward can name: a currency, an item, a card or an energy, or none.
class EntityConfigId {
public:
    EntityConfigId() = default;
    EntityConfigId(CurrencyType currency);
    EntityConfigId(ItemConfigId item);
    EntityConfigId(CardConfigId card);
    EntityConfigId(EnergyType energy);

    bool IsNone() const { return _held.index() == 0; }
    explicit operator bool() const { return !IsNone(); }

    // False for None and for an empty id.

    bool Is(CurrencyType currency) const { return currency != CurrencyType::None && AsCurrencyType() == currency; }
    bool Is(const ItemConfigId& item) const { return item && AsItemConfigId() == item; }
    bool Is(const CardConfigId& card) const { return card && AsCardConfigId() == card; }
    bool Is(EnergyType energy) const { return energy != EnergyType::None && AsEnergyType() == energy; }

    /// Whether the id is of a kind: Holds<EnergyType>()
    template <typename Kind> bool Holds() const { return std::holds_alternative<Kind>(_held); }

    /// The held value, or none when another kind is held.
    CurrencyType AsCurrencyType() const { return As<CurrencyType>(); }
    const ItemConfigId& AsItemConfigId() const { return As<ItemConfigId>(); }
    const CardConfigId& AsCardConfigId() const { return As<CardConfigId>(); }
    EnergyType AsEnergyType() const { return As<EnergyType>(); }

    /// Calls the function for the held kind and returns its result.
    template <typename Currency, typename Item, typename Card, typename Energy>
    decltype(auto) Match(Currency currency, Item item, Card card, Energy energy) const
    {
        if (AsCurrencyType() != CurrencyType::None)
            return currency(AsCurrencyType());
        if (AsItemConfigId())
            return item(AsItemConfigId());
        if (AsCardConfigId())
            return card(AsCardConfigId());
        return energy(AsEnergyType());
    }

    /// The enumerator's name or the id's text, empty for none.
    std::string ToString() const;

    friend bool operator==(const EntityConfigId&, const EntityConfigId&) = default;

    static JsonInfo GetJsonInfo();

private:
    template <typename Value> const Value& As() const
    {
        static const Value None {};
        const Value* const value = std::get_if<Value>(&_held);
        return value ? *value : None;
    }
    template <typename Value> void Read(Value value);
    void Validate();

    std::variant<std::monostate, CurrencyType, ItemConfigId, CardConfigId, EnergyType> _held;
};

} // namespace GameLogic

template <> struct std::hash<GameLogic::EntityConfigId> {
    size_t operator()(const GameLogic::EntityConfigId& id) const { return std::hash<std::string>()(id.ToString()); }
};
