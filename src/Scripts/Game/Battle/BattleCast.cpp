/*
 * Collects what a battle can show by following the rules from its waves, deck and jokers down to
 * what these spawn in turn. Groups lead to monsters, and monsters to those they split into or
 * spawn; towers and spells lead to weapons, and bottles to further weapons. Each id is stored
 * before its successors are followed, so chains that lead back to themselves come to an end.
 */
#include "Game/Battle/BattleCast.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/Simulation/HandSimulation.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Weapons/BottleLikeWeapon.h"
#include "Support/GLH.h"

namespace Client {

using namespace GameLogic;

BattleCast::BattleCast(const BattleData& battle, const LogicConfiguration& rules)
    : _rules(rules), _isPvp(battle.GetBattleType() == BattleType::Pvp)
{
    const auto* const level = dynamic_cast<const LevelBattleData*>(&battle);
    // Only level battles have a multiplier of their own. It is combined with the wave's: 2 for the
    // level and 1.5 for the wave make 3 for each group.
    const Fix ofLevel = level ? level->GetLevelConfig(rules)->MonsterAmountMultiplier : Fix::One;
    for (const auto& wave : battle.GetWaves(rules)) {
        for (const auto& path : wave->GroupsByPath) {
            for (const MonsterGroupConfiguration& group : path)
                AddGroup(group, ofLevel * wave->MonsterAmountMultiplier);
        }
    }
    for (const CardDefinition& card : battle.Deck.Cards) {
        if (const TowerConfigId& tower = card.ConfigId.AsTowerConfigId()) {
            AddTower(tower);
        } else if (const SpellConfigId& spell = card.ConfigId.AsSpellConfigId()) {
            // Spells that don't drop a weapon add nothing.
            if (const auto dropping = GLH::Resolve(spell, rules.Battle->Spells->Cards).As<WeaponSpellConfiguration>())
                AddWeapon(dropping->WeaponId);
        }
    }
    // Jokers may be towers that are not in the deck, so their weapons are added separately.
    if (battle.JokerData.JokersEnabled) {
        for (const TowerConfigId& tower : HandSimulation::FindJokers(battle, rules))
            AddTower(tower);
    }
}

void BattleCast::AddGroup(const MonsterGroupConfiguration& group, Fix multiplier)
{
    const auto& monster = _rules.Battle->GetMonsterConfiguration(group.MonsterId);
    AddMonster(group.MonsterId, monster->GetAmount(group.MonsterAmountMultiplier * multiplier, _isPvp));
}

void BattleCast::AddMonster(const MonsterConfigId& id, int amount)
{
    // The largest amount is kept, not the sum: 5 and then 8 give 8. The successors needn't be
    // visited again, because their amounts don't depend on this one.
    if (int* const known = Monsters.TryGetValue(id)) {
        *known = std::max(*known, amount);
        return;
    }
    // Must come before the properties are followed, or a monster that spawns its own kind would
    // recurse without end.
    Monsters.Add(id, amount);
    const auto& properties = _rules.Battle->GetMonsterConfiguration(id)->RequireDetails(_isPvp).Properties;
    for (const MonsterPropertyConfigId& propertyId : properties.value_or(List<MonsterPropertyConfigId>())) {
        const auto& property = GLH::Resolve(propertyId, _rules.Battle->MonsterProperties);
        if (const auto splitting = property.As<SplittingMonsterPropertyConfiguration>())
            AddMonster(splitting->SpawningMonster, splitting->Amount);
        if (const auto spawning = property.As<SpawningMonsterPropertyConfiguration>()) {
            for (const SpawningPhaseConfiguration& phase : spawning->Phases) {
                // Spawned groups use only their own multiplier; those of the level and the wave
                // are not passed on.
                for (const MonsterGroupConfiguration& group : phase.Groups)
                    AddGroup(group, Fix::One);
            }
        }
    }
}

void BattleCast::AddTower(const TowerConfigId& id)
{
    // Towers of other kinds have no weapon to load.
    if (const auto shooting = _rules.Battle->GetTowerConfiguration(id).As<WeaponSpawningTowerConfiguration>())
        AddWeapon(shooting->WeaponId);
}

void BattleCast::AddWeapon(const WeaponConfigId& id)
{
    if (Weapons.Contains(id))
        return;
    // Added before the bottle's weapon is followed, so the check above also stops a circle of
    // bottles.
    Weapons.Add(id);
    if (const auto bottle = GLH::Resolve(id, _rules.Battle->Weapons).As<BottleLikeWeaponConfiguration>())
        AddWeapon(bottle->SpawnedWeaponConfigId);
}

} // namespace Client
