#pragma once

#include "GameLogic/Battle/Simulation/IHitSource.h"
#include "GameLogic/Ids.h"
#include "Support/List.h"
#include "Support/Ref.h"

namespace GameLogic {

class CardDefinition;
class MonsterDefinition;
class MonsterPropertyConfiguration;
class SpellConfiguration;
class TowerDefinition;
class WeaponDefinition;
enum class CauseOfDeath;

// What a battle reports to its presentation. The rules never read from a view, so the result does not depend on it.
// Views live as long as their entities.
//
// These base classes do nothing, which is what a replay needs. A presentation overrides what it shows.

class ICastleView {
public:
    virtual ~ICastleView() = default;

    virtual void LifeLost() { }
    virtual void ShieldHit() { }
};

class IMovingView {
public:
    virtual ~IMovingView() = default;

    /// At the end of every tick.
    virtual void UpdatePosition(FixVector2) { }
};

/// The view of one property of one monster. Each kind of property calls only its own functions.
class IActivePropertyView {
public:
    virtual ~IActivePropertyView() = default;

    /// The bomber's countdown goes on.
    virtual void Tick() { }
    /// The ghost can be hit from now on, or no more.
    virtual void Vulnerable() { }
    virtual void Immune() { }
    virtual void Resurrect() { }
    /// The monster spawns others during that many ticks.
    virtual void Spawn(int /*duration*/) { }
    virtual void Split() { }
    virtual void Teleport() { }
};

class IMonsterView : public IMovingView {
public:
    virtual void Hit(int /*receivedHit*/, DamageType /*hittingDamageType*/, HitSourceType, FixVector2 /*position*/,
        int /*health*/, int /*maxHealth*/, const HitModifiers&)
    {
    }
    virtual void Push() { }
    virtual void Recover() { }
    virtual void Halt() { }
    /// A monster that is not done will be resurrected.
    virtual void Die(CauseOfDeath, bool /*isDone*/) { }
    /// The part of its speed that a slow leaves.
    virtual void UpdateSlowMultiplier(Fix) { }
    /// The number of towers and weapons that aim at it.
    virtual void UpdateCrosshairMarks(int) { }
    virtual void StatusEffectAttributeAdded(const StatusEffectConfigId& /*parentStatusEffectId*/) { }
    virtual void StatusEffectAttributeRemoved(const StatusEffectConfigId& /*parentStatusEffectId*/) { }

    virtual IActivePropertyView& CreateActiveProperty(const MonsterPropertyConfiguration&);
};

class ITowerView {
public:
    virtual ~ITowerView() = default;

    virtual void Idle() { }
    virtual void Load() { }
    virtual void Shoot() { }
    virtual void Cooldown() { }
    virtual void Merge() { }
    virtual void ActivateTowerSkill() { }
    virtual void Remove() { }
    /// The id is NoSuid when there is no target.
    virtual void UpdateTarget(Suid /*targetSuid*/, int /*loadingTicks*/) { }
};

/// The view of any kind of weapon. Each kind calls only some of it.
class IWeaponView : public IMovingView {
public:
    virtual void Idle() { }
    virtual void Attack() { }
    virtual void Hit() { }
    virtual void Ground() { }
    virtual void Merge() { }
    virtual void Remove() { }
    virtual void UpdateTarget(Suid /*targetSuid*/) { }
    virtual void UpdateTargetPosition(FixVector2) { }
};

class ISpellView {
public:
    virtual ~ISpellView() = default;

    virtual void Warmup() { }
    virtual void Cast() { }
    virtual void Remove() { }
};

/// The view of the whole battle, which creates those of the entities.
class IBattleSimulationView {
public:
    virtual ~IBattleSimulationView() = default;

    virtual ICastleView& PrepareCastle();
    virtual IMonsterView& CreateMonster(Suid, const MonsterDefinition&, FixVector2 position);
    /// The definition changes when the tower is merged.
    virtual ITowerView& CreateTower(Suid, int towerSlotIndex, const Ref<const TowerDefinition>&, FixVector2 position);
    virtual IWeaponView& CreateWeapon(Suid, const WeaponDefinition&, FixVector2 position, FixVector2 targetPosition);
    virtual ISpellView& CreateSpell(Suid, FixVector2 position, const SpellConfiguration&);

    /// The joker's position is -1 when there is none.
    virtual void NewHand(const List<CardDefinition>& /*cardsInHand*/, int /*jokerIndex*/, int /*jokerRank*/) { }
    /// One of the cards that NewHand passed last; null when the hand was discarded.
    virtual void CardPlayed(const CardDefinition*) { }
    virtual void EnergyFull() { }
    virtual void EnergyRewarded(FixVector2 /*position*/, Fix /*energy*/) { }
    virtual void NewWave() { }
    virtual void MonsterGroupSpawned(int /*pathIndex*/) { }
    virtual void MonsterKilled() { }
    virtual void GameOver() { }
};

} // namespace GameLogic
