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

/// How the monsters of a group appear: in rows, one after the other.
class MonsterGroupFormation {
public:
    /// The configured number of monsters in a row. Use MonstersPerRow instead.
    int Width = 0;
    /// Monsters are moved off their positions at random.
    bool Scattered = false;
    /// Between two rows, in ticks and parts of ticks.
    Fix SpawnIntervalSubTicks;
    bool NavigateTowardsCenter = false;

    /// At least 1; otherwise no monster would ever appear.
    int MonstersPerRow() const { return Width < 1 ? 1 : Width; }

    /// The waypoint offset of a monster in its row. They stand two steps apart: -2, 0, 2.
    int GetMonsterWaypointOffset(int formationIndex, int center) const
    {
        return 2 * formationIndex + center - MonstersPerRow() + 1;
    }

    /// The distance of a monster from its position. Draws twice for a scattered formation, else never.
    FixVector2 GetMonsterPositionOffset(IRandom& random) const;

    static JsonInfo GetJsonInfo();
};

/// Monsters of one kind and level that appear one after the other on one path.
class MonsterGroupConfiguration {
public:
    GameLogic::MonsterConfigId MonsterId;
    Fix MonsterHealthMultiplier;
    Fix MonsterAmountMultiplier;
    int Level = 0;
    /// None for the formation of the monster itself.
    Ref<MonsterGroupFormation> Formation;
    /// Ticks and parts of ticks, from the start of the wave or from the previous group's last monster.
    Fix DelaySubTicks;

    static JsonInfo GetJsonInfo();
};

/// Monsters that come together: groups one after the other on each path.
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
    /// The sum of all monsters' shares in the wave's energy.
    Fix EnergyShares;

    void Init(const LogicConfiguration& logicConfiguration, Fix monsterAmountMultiplier, bool isPvp);

    static int GetWavesMonstersCount(const WaveList& waves);
    /// The ids of all monsters in the waves.
    static IndexedSet<MonsterConfigId> GetWavesMonsterIds(const WaveList& waves);

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
