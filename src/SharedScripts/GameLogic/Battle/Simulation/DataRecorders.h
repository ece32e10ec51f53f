#pragma once

#include "GameLogic/Battle/Simulation/IHitSource.h"
#include "Support/List.h"

namespace GameLogic {

class CardDefinition;
class MonsterDefinition;
class TowerDefinition;
class WeaponDefinition;
enum class BattleEnergySource;
enum class CauseOfDeath;
enum class MonsterStateType;
enum class WeaponStateType;

// Statistics of a battle. These base classes record nothing.

class IMonsterDataRecorder {
public:
    virtual ~IMonsterDataRecorder() = default;

    /// The applied amount is the change of the health.
    virtual void Hit(int /*totalAmount*/, int /*appliedAmount*/, HitSourceType) { }
    virtual void Pushed() { }
    virtual void Dead(CauseOfDeath) { }
    virtual void Ticked(MonsterStateType) { }
};

class ITowerDataRecorder {
public:
    virtual ~ITowerDataRecorder() = default;

    virtual void Shot() { }
    virtual void Merged() { }
    virtual void Ticked(bool /*active*/) { }
    virtual void Removed() { }
};

class IWeaponDataRecorder {
public:
    virtual ~IWeaponDataRecorder() = default;

    virtual void Hit(Suid /*hitEntitySuid*/, int /*totalAmount*/, int /*appliedAmount*/, HitSourceType) { }
    virtual void Ticked(WeaponStateType) { }
};

/// The recorder of the whole battle, which creates those of the entities. It becomes part of the battle's result.
class IBattleDataRecorder {
public:
    virtual ~IBattleDataRecorder() = default;

    virtual void NewHand(const List<CardDefinition>& /*cardsInHand*/) { }
    virtual void WaveChanged() { }
    virtual void Ticked() { }
    virtual void EnergyGained(Fix /*actualEnergyGain*/, BattleEnergySource) { }

    virtual IMonsterDataRecorder& MonsterCreated(Suid, const MonsterDefinition&);
    virtual ITowerDataRecorder& TowerCreated(Suid, const TowerDefinition&, int towerSlotIndex);
    /// The parent is the tower, spell or weapon that launched it.
    virtual IWeaponDataRecorder& WeaponCreated(Suid, Suid parentSuid, const WeaponDefinition&);
};

} // namespace GameLogic
