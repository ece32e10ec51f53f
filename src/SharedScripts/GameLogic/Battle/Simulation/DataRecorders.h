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

// What a battle tells whoever keeps statistics of it. By themselves the classes record nothing.

class IMonsterDataRecorder {
public:
    virtual ~IMonsterDataRecorder() = default;

    /// The applied amount is what the health really changed by.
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

/// The recorder of the whole battle, which makes those of the entities. It travels with the battle's result.
class IBattleDataRecorder {
public:
    virtual ~IBattleDataRecorder() = default;

    virtual void NewHand(const List<CardDefinition>& /*cardsInHand*/) { }
    virtual void WaveChanged() { }
    virtual void Ticked() { }
    virtual void EnergyGained(Fix /*actualEnergyGain*/, BattleEnergySource) { }

    virtual IMonsterDataRecorder& MonsterCreated(Suid, const MonsterDefinition&);
    virtual ITowerDataRecorder& TowerCreated(Suid, const TowerDefinition&, int towerSlotIndex);
    /// The parent is the tower, spell or weapon that it comes from.
    virtual IWeaponDataRecorder& WeaponCreated(Suid, Suid parentSuid, const WeaponDefinition&);
};

} // namespace GameLogic
