#pragma once

#include "GameLogic/Battle/Simulation/EntityType.h"
#include "GameLogic/Enums.h"
#include "Generated/OneOfN/CardConfigId.h"

namespace GameLogic {

class LogicConfiguration;

/// A card and its level, as decks and battles use it. It is a value, so the definition of an owned card is never
/// shared.
class CardDefinition {
public:
    CardDefinition() = default;
    CardDefinition(CardConfigId configId, int level) : ConfigId(std::move(configId)), Level(level) { }

    CardConfigId ConfigId;
    /// New cards have level 1.
    int Level = 0;

    RarityType GetRarity(const LogicConfiguration& config) const;
    EntityType GetEntityType() const;
    DamageType GetDamageType(const LogicConfiguration& config) const;
    bool IsUpgradeable() const { return !ConfigId.AsSpellConfigId(); }
    bool IsLeveled() const { return Level > 1; }

    friend bool operator==(const CardDefinition&, const CardDefinition&) = default;

    static JsonInfo GetJsonInfo();
};

/// A card that the player owns.
class CardInstance {
public:
    CardInstance() = default;
    CardInstance(CardInstanceId id, CardDefinition definition) : Id(id), Definition(std::move(definition)) { }

    CardInstanceId Id;
    CardDefinition Definition;

    /// The oldest card comes first.
    friend bool operator<(const CardInstance& a, const CardInstance& b) { return a.Id < b.Id; }

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
