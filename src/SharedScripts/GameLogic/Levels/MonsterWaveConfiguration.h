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
    /// The number of monsters in a row, as it is configured. Read MonstersPerRow.
    int Width = 0;
    /// Each monster stands a little off its place.
    bool Scattered = false;
    /// Between two rows, in ticks and parts of ticks.
    Fix SpawnIntervalSubTicks;
    bool NavigateTowardsCenter = false;

    /// At least 1, else no monster would ever come.
    int MonstersPerRow() const { return Width < 1 ? 1 : Width; }

    /// The waypoint offset of a monster in its row. They stand two steps apart: -2, 0, 2.
    int GetMonsterWaypointOffset(int formationIndex, int center) const
    {
        return 2 * formationIndex + center - MonstersPerRow() + 1;
    }

    /// How far a monster stands off its place. Draws twice when the formation is scattered, else never.
    FixVector2 GetMonsterPositionOffset(IRandom& random) const;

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
    using WaveList = List<Ref<MonsterWaveConfiguration>>;

    List<List<MonsterGroupConfiguration>> GroupsByPath;
    /// 0 counts as 1.
    Fix MonsterEnergyMultiplier;
    Fix MonsterHealthMultiplier;
    Fix MonsterAmountMultiplier;

    // What follows from the groups.

    bool IsPvp = false;
    int MonstersCount = 0;
    /// The shares of all monsters in the wave's energy.
    Fix EnergyShares;

    void Init(const LogicConfiguration& logicConfiguration, Fix monsterAmountMultiplier, bool isPvp);

    static int GetWavesMonstersCount(const WaveList& waves);
    /// The kinds of monsters that come.
    static IndexedSet<MonsterConfigId> GetWavesMonsterIds(const WaveList& waves);

    static const JsonInfo& GetJsonInfo();
};

} // namespace GameLogic
