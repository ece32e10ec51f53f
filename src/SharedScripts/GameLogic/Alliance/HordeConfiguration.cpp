/*
 * Maps the horde records to JSON and works out health and times from the settings. Each
 * GetJsonInfo ties a JSON name to a field, so a field can be renamed without touching the data as
 * long as its string stays. The calculations change nothing and use only the settings and their
 * arguments; the caller decides how many levels count.
 */
#include "GameLogic/Alliance/HordeConfiguration.h"

#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo HordeConfiguration::GetJsonInfo()
{
    using Horde = HordeConfiguration;
    // Only versionUnsafe is marked Optional; its field starts as false.
    return Describe<Horde>("HordeConfiguration")
        .Member("id", &Horde::Id)
        .Member("minStars", &Horde::MinStars)
        .Member("maxStars", &Horde::MaxStars)
        .Member("baseHealth", &Horde::BaseHealth)
        .Member("levelConfig", &Horde::LevelConfig)
        .Member("versionUnsafe", &Horde::VersionUnsafe, Optional);
}

JsonInfo HordeLootConfiguration::GetJsonInfo()
{
    return Describe<HordeLootConfiguration>("HordeLootConfiguration")
        .Member("lootTier", &HordeLootConfiguration::LootTier)
        .Member("rewards", &HordeLootConfiguration::Rewards);
}

JsonInfo HordeSettingsConfiguration::GetJsonInfo()
{
    using Settings = HordeSettingsConfiguration;
    return Describe<Settings>("HordeSettingsConfiguration")
        .Member("cooldownHours", &Settings::CooldownHours)
        .Member("escapeHours", &Settings::EscapeHours)
        .Member("healthMultiplierPerLevel", &Settings::HealthMultiplierPerLevel)
        .Member("monsterHealthMultiplierPerLevel", &Settings::MonsterHealthMultiplierPerLevel)
        .Member("lootLimitHours", &Settings::LootLimitHours)
        .Member("maxBattleDurationSeconds", &Settings::MaxBattleDurationSeconds)
        .Member("battleWaveTimerSeconds", &Settings::BattleWaveTimerSeconds)
        .Member("timeLeftWarningLimitSeconds", &Settings::TimeLeftWarningLimitSeconds)
        .Member("monsterSpeedMultiplier", &Settings::MonsterSpeedMultiplier)
        .Member("waveTimerMultiplierPerComboLevel", &Settings::WaveTimerMultiplierPerComboLevel)
        .Member("minimumWaveTimer", &Settings::MinimumWaveTimer)
        .Member("cumulativeMonsterHealthMultiplierIncreasePerWave",
            &Settings::CumulativeMonsterHealthMultiplierIncreasePerWave)
        .Member("monsterSizeMultiplier", &Settings::MonsterSizeMultiplier)
        .Member("comboTimeFrameTicks", &Settings::ComboTimeFrameTicks)
        .Member("comboKillRequirementSequence", &Settings::ComboKillRequirementSequence)
        .Member("monsterEnergyByWave", &Settings::MonsterEnergyByWave);
}

// Grows by the same step for each level and doesn't compound: at 0.25 per level, 4 levels give 1 +
// 0.25 * 4 = 2. With 0 levels the multiplier is 1.
Fix HordeSettingsConfiguration::GetMonsterHealthMultiplier(int levelsToAccountFor) const
{
    return Fix::One + MonsterHealthMultiplierPerLevel * levelsToAccountFor;
}

int HordeSettingsConfiguration::GetHordeMaxHealth(int baseHealth, int levelsToAccountFor) const
{
    // Rounding down comes last, so no fraction is lost before the base health is multiplied in.
    // With 0.25 per level, 2 levels and a base of 1001, 1.5 * 1001 = 1501.5 becomes 1501.
    return Fix::FloorToInt((Fix::One + HealthMultiplierPerLevel * levelsToAccountFor) * baseHealth);
}

int64_t HordeSettingsConfiguration::GetNextHordeTime(int64_t lastEscapeTime) const
{
    // The 64-bit constant makes the whole product 64-bit. A cooldown of 12 hours adds 43200
    // seconds.
    constexpr int64_t SecondsPerHour = 3600;
    return lastEscapeTime + CooldownHours * SecondsPerHour;
}

} // namespace GameLogic
