/*
 * Resolves a card, its level and its category into the plain values of a definition. The
 * constructor first sets the values of the card and category, then lets the properties change
 * those in MonsterTemplate, so that order must stay. Minions and enlarged copies are new
 * definitions; existing ones aren't changed.
 */
#include "GameLogic/Monsters/MonsterDefinition.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "Support/GLH.h"

namespace GameLogic {

MonsterDefinition::MonsterDefinition(const MonsterConfiguration& monsterConfig, int level, int amount,
    Fix healthMultiplier, Fix speedMultiplier, Fix sizeMultiplier, bool isPvp, const LogicConfiguration& logicConfig,
    const Ref<MonsterGroupFormation>& formation)
    : Id(monsterConfig.Id),
      Type(monsterConfig.GetMonsterType()),
      Rarity(monsterConfig.Rarity),
      DamageType(monsterConfig.MonsterDamageType),
      IsPvp(isPvp),
      Level(level),
      Amount(amount),
      HealthMultiplier(healthMultiplier),
      SpeedMultiplier(speedMultiplier),
      SizeMultiplier(sizeMultiplier)
{
    const BattleConfiguration& battle = *logicConfig.Battle;
    const MonsterDetailsConfiguration& details = monsterConfig.RequireDetails(isPvp);
    const MonsterCategoryConfiguration& category
        = *GLH::Resolve(details.Category, battle.MonsterCategoryConfigurations);
    const CardLevelUpConfiguration& levels = *logicConfig.Progression->CardLevelUp;
    // The increase is added to the level 1 value before multiplying: health 100 with an increase
    // of 20 and a multiplier of 1.5 gives 180.
    const auto levelIncrease
        = [&](StatType stat) { return levels.GetFixStatLevelIncrease(details.LevelStatIncreases, stat, level); };

    Category = details.Category;
    _ownFormation = details.Formation;
    Formation = formation ? formation : _ownFormation;
    // A monster without health could neither be killed nor reach the castle, and the battle would never end.
    Health = std::max(1, Fix::RoundToInt((details.Health + levelIncrease(StatType::Health)) * healthMultiplier));
    Size = category.Size * sizeMultiplier;
    EnergyShares = category.EnergyShares;
    HealthEnergyFractions = category.HealthEnergyFractions;
    CastleDamage = category.CastleDamage;
    StunLockPreventionDurationTicks = category.StunLockPreventionDurationTicks;

    // These values belong to MonsterTemplate, so they must be set before the loop below; set
    // later, they would overwrite what the properties did.
    MovementSpeed = speedMultiplier * (monsterConfig.MovementSpeed() + levelIncrease(StatType::MovementSpeed));
    PushbackMultiplier = category.PushbackMultiplier;
    CollisionDrag = category.CollisionDrag;
    Mass = category.Mass;

    if (!details.Properties)
        return;
    // The order of the list counts where properties replace a value instead of multiplying it: the
    // last one wins.
    for (const MonsterPropertyConfigId& id : *details.Properties) {
        const Ref<MonsterPropertyConfiguration>& property = GLH::Resolve(id, battle.MonsterProperties);
        Properties.Add(property);
        property->ApplyToTemplate(*this);
    }
}

bool MonsterDefinition::IsMaxLevel(const LogicConfiguration& logicConfig) const
{
    // A level above the maximum counts as the maximum too.
    return Level >= logicConfig.Progression->CardLevelUp->GetMaxLevel(Rarity);
}

Ref<MonsterDefinition> MonsterDefinition::DefineMinion(const MonsterConfigId& id, int amount, Fix healthMultiplier,
    const Ref<MonsterGroupFormation>& formation, const LogicConfiguration& logicConfig) const
{
    // The given multiplier comes on top of the parent's: 1.5 times 0.5 gives 0.75. The amount is
    // taken as it is. The minion needs details for the same side as its parent.
    return New<MonsterDefinition>(*logicConfig.Battle->GetMonsterConfiguration(id), Level, amount,
        HealthMultiplier * healthMultiplier, SpeedMultiplier, SizeMultiplier, IsPvp, logicConfig, formation);
}

Ref<MonsterDefinition> MonsterDefinition::WithAddedAmount(int addedAmount) const
{
    // The copy shares the properties but has its own amount: 5 with 3 added is 8. A formation
    // passed to the constructor is dropped in favour of the one from the details.
    const Ref<MonsterDefinition> definition = New<MonsterDefinition>(*this);
    definition->Amount += addedAmount;
    definition->Formation = _ownFormation;
    return definition;
}

} // namespace GameLogic
