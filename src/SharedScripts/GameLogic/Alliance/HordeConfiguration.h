#pragma once

#include "GameLogic/Ids.h"
#include "Support/Fix.h"
#include "Support/List.h"
#include "Support/Ref.h"

namespace GameLogic {

class LevelConfiguration;
class RewardConfiguration;

/// A boss that the members of an alliance fight together.
class HordeConfiguration {
public:
    HordeConfigId Id;
    int MinStars = 0;
    int MaxStars = 0;
    int BaseHealth = 0;
    Ref<LevelConfiguration> LevelConfig;
    bool VersionUnsafe = false;

    static JsonInfo GetJsonInfo();
};

class HordeLootConfiguration {
public:
    int LootTier = 0;
    Ref<RewardConfiguration> Rewards;

    static JsonInfo GetJsonInfo();
};

/// Settings of all hordes.
class HordeSettingsConfiguration {
public:
    int CooldownHours = 0;
    int EscapeHours = 0;
    Fix HealthMultiplierPerLevel;
    Fix MonsterHealthMultiplierPerLevel;
    int LootLimitHours = 0;
    int MaxBattleDurationSeconds = 0;
    int BattleWaveTimerSeconds = 0;
    int TimeLeftWarningLimitSeconds = 0;
    Fix MonsterSpeedMultiplier;
    Fix WaveTimerMultiplierPerComboLevel;
    Fix MinimumWaveTimer;
    Fix CumulativeMonsterHealthMultiplierIncreasePerWave;
    Fix MonsterSizeMultiplier;
    int ComboTimeFrameTicks = 0;
    /// The kills that the next combo needs, by the number of combos so far.
    List<int> ComboKillRequirementSequence;
    List<int> MonsterEnergyByWave;

    Fix GetMonsterHealthMultiplier(int levelsToAccountFor) const;
    int GetHordeMaxHealth(int baseHealth, int levelsToAccountFor) const;
    /// However the last one ended. Both are seconds of server time.
    int64_t GetNextHordeTime(int64_t lastEscapeTime) const;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
