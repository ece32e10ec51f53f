#pragma once

#include "GameLogic/Ids.h"
#include "Support/FixVector2.h"
#include "Support/IndexedSet.h"

namespace Support {
class IRandom;
class JsonInfo;
} // namespace Support

namespace GameLogic {

class LogicConfiguration;

/// How the monsters of a group come: in rows, one after the other.
class MonsterGroupFormation {
public:
    /// The number of monsters in a row.
    int Width = 0;
    /// Each monster stands a little off its place.
    bool Scattered = false;
    /// Between two rows, in ticks and parts of ticks.
    Fix SpawnIntervalSubTicks;
    bool NavigateTowardsCenter = false;

    static const JsonInfo& GetJsonInfo();
};

/// Monsters of one kind and level that come one after the other on one path.
class MonsterGroupConfiguration {
public:
    GameLogic::MonsterConfigId MonsterId;
    Fix MonsterHealthMultiplier;
    Fix MonsterAmountMultiplier;
    int Level = 0;
    /// None: the monster's own.
    Ref<MonsterGroupFormation> Formation;
    /// Ticks and parts of ticks, from the start of the wave or from the previous group's last monster.
    Fix DelaySubTicks;

    static const JsonInfo& GetJsonInfo();
};

/// Monsters that come together, in groups one after the other on each path.
class MonsterWaveConfiguration {
public:
    List<List<MonsterGroupConfiguration>> GroupsByPath;
    /// 0 counts as 1.
    Fix MonsterEnergyMultiplier;
    Fix MonsterHealthMultiplier;
    Fix MonsterAmountMultiplier;

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
