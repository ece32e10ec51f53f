#pragma once

#include "GameLogic/Cards/ICardConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/Monsters/MonsterCategory.h"

#include <optional>

namespace GameLogic {

enum class MonsterType { Pathing };
ENUM_NAMES(MonsterType, Pathing)

/// What a monster is like on one side: in levels or in another player's deck.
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

    static const JsonInfo& GetJsonInfo();
};

/// A monster card.
class MonsterConfiguration : public ICardConfiguration {
public:
    MonsterConfigId Id;
    Ref<MonsterDetailsConfiguration> PveDetails;
    /// Without them nobody can own the card.
    Ref<MonsterDetailsConfiguration> PvpDetails;
    /// Server time in seconds, from which on players can get the card.
    int64_t CanBeReceivedDate = 0;

    virtual ~MonsterConfiguration() = default;
    virtual MonsterType GetMonsterType() const = 0;

    static const JsonInfo& GetJsonInfo();
};

/// A monster that walks along a path.
class PathingMonsterConfiguration final : public MonsterConfiguration {
public:
    /// At card level 1.
    Fix PathingSpeed;

    MonsterType GetMonsterType() const override { return MonsterType::Pathing; }

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
