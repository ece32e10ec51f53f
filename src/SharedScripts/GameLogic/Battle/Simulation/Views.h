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

// What a battle tells whoever shows it. The rules never ask a view for anything, so a battle goes alike with any. Views
// live as long as their entities.
//
// By themselves the classes show nothing, which is what a replay needs. A presentation overrides what it shows.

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

/// The view of one property of one monster. Each kind of property calls its own.
class IActivePropertyView {
public:
    virtual ~IActivePropertyView() = default;

    /// The bomber's clock goes on.
    virtual void Tick() { }
    /// The ghost can be seen and hit, or not.
    virtual void Vulnerable() { }
    virtual void Immune() { }
    virtual void Resurrect() { }
    /// The monster calls others for so many ticks.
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
    /// A monster that is not done comes back to life.
    virtual void Die(CauseOfDeath, bool /*isDone*/) { }
    /// The part of its speed that a slow leaves.
    virtual void UpdateSlowMultiplier(Fix) { }
    /// So many towers and weapons aim at it.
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
    /// No target has the id NoSuid.
    virtual void UpdateTarget(Suid /*targetSuid*/, int /*loadingTicks*/) { }
};

/// The view of a weapon of any kind. Each kind calls only some of it.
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

/// The view of the whole battle, which makes those of the entities.
class IBattleSimulationView {
public:
    virtual ~IBattleSimulationView() = default;

    virtual ICastleView& PrepareCastle();
    virtual IMonsterView& CreateMonster(Suid, const MonsterDefinition&, FixVector2 position);
    /// The definition changes when the tower is merged.
    virtual ITowerView& CreateTower(Suid, int towerSlotIndex, const Ref<const TowerDefinition>&, FixVector2 position);
    virtual IWeaponView& CreateWeapon(Suid, const WeaponDefinition&, FixVector2 position, FixVector2 targetPosition);
    virtual ISpellView& CreateSpell(Suid, FixVector2 position, const SpellConfiguration&);

    /// The joker's place in the hand is -1 when there is none.
    virtual void NewHand(const List<CardDefinition>& /*cardsInHand*/, int /*jokerIndex*/, int /*jokerRank*/) { }
    /// The very card of the hand that was told last; none, when the hand was discarded.
    virtual void CardPlayed(const CardDefinition*) { }
    virtual void EnergyFull() { }
    virtual void EnergyRewarded(FixVector2 /*position*/, Fix /*energy*/) { }
    virtual void NewWave() { }
    virtual void MonsterGroupSpawned(int /*pathIndex*/) { }
    virtual void MonsterKilled() { }
    virtual void GameOver() { }
};

} // namespace GameLogic
