#pragma once

#include "GameLogic/Ids.h"

#include <variant>

namespace GameLogic {

/// The configuration of any card, a monster, a tower or a spell, or none.
class CardConfigId {
public:
    CardConfigId() = default;
    CardConfigId(MonsterConfigId id);
    CardConfigId(TowerConfigId id);
    CardConfigId(SpellConfigId id);

    bool IsNone() const { return _held.index() == 0; }
    explicit operator bool() const { return !IsNone(); }

    // False for an empty id.

    bool Is(const MonsterConfigId& id) const { return id && AsMonsterConfigId() == id; }
    bool Is(const TowerConfigId& id) const { return id && AsTowerConfigId() == id; }
    bool Is(const SpellConfigId& id) const { return id && AsSpellConfigId() == id; }

    /// The held id, or none when another kind is held.
    const MonsterConfigId& AsMonsterConfigId() const { return As<MonsterConfigId>(); }
    const TowerConfigId& AsTowerConfigId() const { return As<TowerConfigId>(); }
    const SpellConfigId& AsSpellConfigId() const { return As<SpellConfigId>(); }

    /// Calls the function for the held kind and returns its result.
    template <typename Monster, typename Tower, typename Spell>
    decltype(auto) Match(Monster monster, Tower tower, Spell spell) const
    {
        if (AsMonsterConfigId())
            return monster(AsMonsterConfigId());
        if (AsTowerConfigId())
            return tower(AsTowerConfigId());
        return spell(AsSpellConfigId());
    }

    /// The id's text, empty for none.
    const std::string& ToString() const;

    friend bool operator==(const CardConfigId&, const CardConfigId&) = default;

    static JsonInfo GetJsonInfo();

private:
    template <typename Id> const Id& As() const
    {
        static const Id None;
        const Id* const id = std::get_if<Id>(&_held);
        return id ? *id : None;
    }
    template <typename Id> void Read(Id id);
    void Validate();

    std::variant<std::monostate, MonsterConfigId, TowerConfigId, SpellConfigId> _held;
};

} // namespace GameLogic

template <> struct std::hash<GameLogic::CardConfigId> {
    size_t operator()(const GameLogic::CardConfigId& id) const { return std::hash<std::string>()(id.ToString()); }
};
