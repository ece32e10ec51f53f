#pragma once

#include "GameLogic/Cards/ICardConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/Monsters/MonsterCategory.h"

#include <optional>

namespace GameLogic {

class MonsterDefinition;

DEFINE_ENUM(MonsterType, Pathing);

/// The settings of a monster on one side: in levels or in another player's deck.
class MonsterDetailsConfiguration {
public:
    /// At card level 1.
    int Health = 0;
    /// The number of monsters in a group, before any multiplier.
    int Amount = 0;
    Ref<MonsterGroupFormation> Formation;
    MonsterCategory Category {};
    std::optional<List<MonsterPropertyConfigId>> Properties;
    std::optional<List<LevelStatIncreaseConfigId>> LevelStatIncreases;

    static JsonInfo GetJsonInfo();
};

/// A monster card.
class MonsterConfiguration : public ICardConfiguration {
public:
    MonsterConfigId Id;
    Ref<MonsterDetailsConfiguration> PveDetails;
    /// Cards without them can't be owned.
    Ref<MonsterDetailsConfiguration> PvpDetails;
    /// The server time in seconds from which on players can get the card.
    int64_t CanBeReceivedDate = 0;

    virtual ~MonsterConfiguration() = default;
    virtual MonsterType GetMonsterType() const = 0;
    /// At card level 1.
    virtual Fix MovementSpeed() const = 0;

    bool CanBeReceived(int64_t atTime) const { return atTime >= CanBeReceivedDate; }

    /// Null for a monster that doesn't come in such battles.
    const Ref<MonsterDetailsConfiguration>& GetDetails(bool isPvp) const { return isPvp ? PvpDetails : PveDetails; }
    const MonsterDetailsConfiguration& RequireDetails(bool isPvp) const;

    int GetAmount(Fix amountMultiplier, bool isPvp) const;

    /// Without a formation, the one of its details is used.
    Ref<MonsterDefinition> ToDefinition(int level, Fix amountMultiplier, Fix healthMultiplier, Fix speedMultiplier,
        Fix sizeMultiplier, bool isPvp, const LogicConfiguration& logicConfig,
        const Ref<MonsterGroupFormation>& formation) const;
    /// For the preview of a level, which shows card level 1.
    Ref<MonsterDefinition> ToPveDefinition(Fix amountMultiplier, Fix healthMultiplier,
        const LogicConfiguration& logicConfig, const Ref<MonsterGroupFormation>& formation) const;
    Ref<MonsterDefinition> ToPvpDefinition(
        int level, Fix amountMultiplier, Fix healthMultiplier, const LogicConfiguration& logicConfig) const;

    static JsonInfo GetJsonInfo();
};

/// A monster that walks along a path.
class PathingMonsterConfiguration final : public MonsterConfiguration {
public:
    /// At card level 1.
    Fix PathingSpeed;

    MonsterType GetMonsterType() const override { return MonsterType::Pathing; }
    Fix MovementSpeed() const override { return PathingSpeed; }

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
