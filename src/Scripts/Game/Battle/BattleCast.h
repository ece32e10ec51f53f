#pragma once

#include "GameLogic/Ids.h"
#include "Support/Fix.h"
#include "Support/IndexedSet.h"

namespace GameLogic {

class BattleData;
class BattleSimulation;
class LogicConfiguration;
class MonsterGroupConfiguration;

} // namespace GameLogic

namespace Client {

/// The monsters and weapons that a battle may show, so that they can be loaded before it starts.
class BattleCast {
public:
    BattleCast(const GameLogic::BattleData& battle, const GameLogic::LogicConfiguration& rules);

    /// With the largest number that comes at once.
    Support::IndexedDictionary<GameLogic::MonsterConfigId, int> Monsters;
    Support::IndexedSet<GameLogic::WeaponConfigId> Weapons;

private:
    /// Also adds the monsters that it spawns or splits into.
    void AddMonster(const GameLogic::MonsterConfigId& id, int amount);
    void AddGroup(const GameLogic::MonsterGroupConfiguration& group, Support::Fix multiplier);
    void AddTower(const GameLogic::TowerConfigId& id);
    /// Also adds the weapon that it spawns.
    void AddWeapon(const GameLogic::WeaponConfigId& id);

    const GameLogic::LogicConfiguration& _rules;
    bool _isPvp;
};

} // namespace Client
