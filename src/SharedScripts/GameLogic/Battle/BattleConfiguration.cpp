#include "GameLogic/Battle/BattleConfiguration.h"

#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/DamageTypeConfiguration.h"
#include "GameLogic/Battle/DangerAreaConfiguration.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/Battle/TargetingConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Towers/TowerPropertyConfiguration.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

const JsonInfo& BattleConfiguration::GetJsonInfo()
{
    using Battle = BattleConfiguration;
    static const JsonInfo info
        = Describe<Battle>("BattleConfiguration")
              .Member("towerDeckSize", &Battle::TowerDeckSize)
              .Member("monsterDeckSize", &Battle::MonsterDeckSize)
              .Member("handSize", &Battle::HandSize)
              .Member("startingEnergy", &Battle::StartingEnergy)
              .Member("maxEnergy", &Battle::MaxEnergy)
              .Member("energyPerTick", &Battle::EnergyPerTick)
              .Member("startingLives", &Battle::StartingLives)
              .Member("maxLevelBattleDurationSeconds", &Battle::MaxLevelBattleDurationSeconds)
              .Member("maxPvpBattleDurationSeconds", &Battle::MaxPvpBattleDurationSeconds)
              .Member("outOfTimeReaperDurationSeconds", &Battle::OutOfTimeReaperDurationSeconds)
              .Member("castleRadius", &Battle::CastleRadius)
              .Member("castlePushShieldRadius", &Battle::CastlePushShieldRadius)
              .Member("defaultPushSpeedDecay", &Battle::DefaultPushSpeedDecay)
              .Member("waypointAlmostReachedRadius", &Battle::WaypointAlmostReachedRadius)
              .Member("waypointReachedRadius", &Battle::WaypointReachedRadius)
              .Member("battleBoundariesPosition", &Battle::BattleBoundariesPosition)
              .Member("battleBoundariesWidth", &Battle::BattleBoundariesWidth)
              .Member("battleBoundariesHeight", &Battle::BattleBoundariesHeight)
              .Member("discardHandEnabled", &Battle::DiscardHandEnabled)
              .Member("discardHandLevelUnlocked", &Battle::DiscardHandLevelUnlocked)
              .Member("energyRetainedOnDiscard", &Battle::EnergyRetainedOnDiscard)
              .Member("minionInvulnerabilityTicks", &Battle::MinionInvulnerabilityTicks)
              .Member(
                  "minMinionSpawningWaypointDistanceFromCastle", &Battle::MinMinionSpawningWaypointDistanceFromCastle)
              .Member("maxTowerMergeRank", &Battle::MaxTowerMergeRank)
              .Member("monsterColliderSizeMultiplier", &Battle::MonsterColliderSizeMultiplier)
              .Member("monsterEnergyByWave", &Battle::MonsterEnergyByWave)
              .Member("damageTypeConfiguration", &Battle::DamageTypeConfiguration)
              .Member("spells", &Battle::Spells)
              .Member("towerSkillConfiguration", &Battle::TowerSkillConfiguration)
              .Member("jokers", &Battle::Jokers)
              .Member("monsters", &Battle::Monsters, MappedBy("id"))
              .Member("towers", &Battle::Towers, MappedBy("id"))
              .Member("towerProperties", &Battle::TowerProperties, MappedBy("id"))
              .Member("weapons", &Battle::Weapons, MappedBy("id"))
              .Member("dangerAreas", &Battle::DangerAreas, MappedBy("id"))
              .Member("statusEffects", &Battle::StatusEffects, MappedBy("id"))
              .Member("targetingConfigurations", &Battle::TargetingConfigurations, MappedBy("id"))
              .Member("monsterProperties", &Battle::MonsterProperties, MappedBy("id"))
              .Member("monsterCategoryConfigurations", &Battle::MonsterCategoryConfigurations, MappedBy("category"))
              .Member("battlefields", &Battle::Battlefields, MappedBy("id"));
    return info;
}

} // namespace GameLogic
