/*
 * Answers questions about a card from its id and describes cards for JSON. The type held in
 * ConfigId tells monster, tower and spell apart, and Match picks the function for it, so a new
 * kind of card needs a branch in both GetEntityType and GetDamageType.
 */
#include "GameLogic/Cards/CardInstance.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "Support/GLH.h"

namespace GameLogic {

RarityType CardDefinition::GetRarity(const LogicConfiguration& config) const
{
    return config.Battle->GetCardRarity(ConfigId);
}

// Needs no configuration, as the kind follows from the type of the id alone.
EntityType CardDefinition::GetEntityType() const
{
    return ConfigId.Match([](const MonsterConfigId&) { return EntityType::Monster; },
        [](const TowerConfigId&) { return EntityType::Tower; }, [](const SpellConfigId&) { return EntityType::Spell; });
}

DamageType CardDefinition::GetDamageType(const LogicConfiguration& config) const
{
    const BattleConfiguration& battle = *config.Battle;
    return ConfigId.Match(
        [&](const MonsterConfigId& id) { return battle.GetMonsterConfiguration(id)->MonsterDamageType; },
        [&](const TowerConfigId& id) { return battle.GetTowerConfiguration(id)->MonsterDamageType; },
        [&](const SpellConfigId& id) { return GLH::Resolve(id, battle.Spells->Cards)->MonsterDamageType; });
}

JsonInfo CardDefinition::GetJsonInfo()
{
    // The keys belong to the stored format, so renaming one breaks data that uses it.
    return Describe<CardDefinition>("CardDefinition")
        .Member("configId", &CardDefinition::ConfigId)
        .Member("level", &CardDefinition::Level, Optional);
}

JsonInfo CardInstance::GetJsonInfo()
{
    return Describe<CardInstance>("CardInstance")
        .Member("id", &CardInstance::Id)
        .Member("definition", &CardInstance::Definition);
}

} // namespace GameLogic
