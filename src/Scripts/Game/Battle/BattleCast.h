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

/// Who and what can come on in a battle, so that it can be ready before.
class BattleCast {
public:
    BattleCast(const GameLogic::BattleData& battle, const GameLogic::LogicConfiguration& rules);

    /// With the largest number that comes together.
    Support::IndexedDictionary<GameLogic::MonsterConfigId, int> Monsters;
    Support::IndexedSet<GameLogic::WeaponConfigId> Weapons;

private:
    /// And whoever it calls or leaves behind.
    void AddMonster(const GameLogic::MonsterConfigId& id, int amount);
    void AddGroup(const GameLogic::MonsterGroupConfiguration& group, Support::Fix multiplier);
    void AddTower(const GameLogic::TowerConfigId& id);
    /// And what it leaves behind.
    void AddWeapon(const GameLogic::WeaponConfigId& id);

    const GameLogic::LogicConfiguration& _rules;
    bool _isPvp;
};

} // namespace Client
