#pragma once

#include "GameLogic/Battle/Simulation/IEntitySimulation.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Monsters/MonsterDefinition.h"
#include "GameLogic/StatusEffects/StatusEffectRegistry.h"

#include <array>
#include <memory>

namespace GameLogic {

class ActiveMonsterPropertyInstance;
class BattleConfiguration;
class EntityCollider;
class IMonsterDataRecorder;

DEFINE_ENUM(MonsterStateType, Pathing, BeingPushed, Halted);

DEFINE_ENUM(CauseOfDeath, None, Castle, Tower, DangerArea, Property);

/// Counters that other entities keep on a monster.
enum class HittableMarking {
    Teleporting,
    WithinPushShield,
    /// The damage that is on its way.
    TargetedByWeapon,
    CrosshairTarget,
    Untargetable,
};

/// A monster in a battle: its health and the effect of hits, its energy, pushes, status effects and properties. The
/// subclass moves it.
class MonsterEntity : public IMoving {
public:
    const Ref<MonsterDefinition> BaseDefinition;
    /// Spawned by another monster. It gives no energy.
    const bool IsMinion;
    const int MaxHealth;
    const Fix ColliderRadius;
    GameLogic::EntityCollider& EntityCollider;

    ~MonsterEntity() override;

    /// Applies the properties of the monster. Must be called directly after its creation.
    void Init();

    // Health.

    int Health() const { return _health; }
    bool IsAlive() const { return _health > 0; }
    /// Health less the damage that is on its way.
    int EstimatedFutureHealth() const { return _health - GetMarkingCount(HittableMarking::TargetedByWeapon); }
    bool CanBeTargeted() const
    {
        return IsAlive() && !IsInvulnerableMinion() && !HasMarking(HittableMarking::Untargetable);
    }

    // Hits. A source can hit again after the interval of its hit; false when the monster can't be hit now.

    /// Without a generator the hit is never critical.
    bool TryHit(IHitSource& source, const HitData& hit, IRandom* random);
    bool TryHit(IHitSource& source, const HitData& hit, bool isCritical);
    int CalculateDamage(
        HitSourceType hitSourceType, const HitData& hit, bool isCritical, HitModifiers& modifiers) const;

    // Status effects and properties.

    GameLogic::StatusEffectRegistry StatusEffectRegistry;

    bool HasStatusEffect(StatusEffectAttributeType type) const
    {
        return StatusEffectRegistry.GetAttributeValue(type) != Fix::Zero;
    }
    bool HasAnyStatusEffect(const List<StatusEffectAttributeType>& types) const;
    /// Ends the status effects of the source's hits.
    void RemoveEffects(const IHitSource& source, const HitData& hit)
    {
        StatusEffectRegistry.RemoveStatusEffect(source.GetHitSourceSuid(), hit);
    }
    void AddActiveProperty(std::unique_ptr<ActiveMonsterPropertyInstance> property);

    // Markings.

    int GetMarkingCount(HittableMarking marking) const { return _activeMarkings[size_t(marking)]; }
    bool HasMarking(HittableMarking marking) const { return GetMarkingCount(marking) > 0; }
    void AddMarking(HittableMarking marking) { AddMarkingCount(marking, 1); }
    void RemoveMarking(HittableMarking marking) { AddMarkingCount(marking, -1); }
    void AddMarkingCount(HittableMarking marking, int count);

    // Pushes and halts.

    MonsterStateType State() const { return _state; }
    bool IsBeingPushed() const { return _state == MonsterStateType::BeingPushed; }
    Fix PushSpeed() const { return _pushSpeed; }
    void InvertPush() { _pushDirection = -_pushDirection; }
    void Halt();
    /// Continues on the path.
    virtual void Recover();
    bool CouldMoveObstacleOnCollision(Fix obstacleDrag) const
    {
        return BaseDefinition->Mass - obstacleDrag > Fix::Zero;
    }

    // Death.

    void Die(CauseOfDeath cause);
    /// Dies at the castle and returns the lives that it takes.
    int HitCastle();
    /// Called by a property during the death: the monster stays in the battle until Resurrect.
    void Undie();
    void Resurrect(Fix healthMultiplier);

    // The path.

    /// The number of waypoints that are still to pass.
    virtual int WaypointDistanceFromCastle() const = 0;
    virtual Fix DistanceToNextWaypointSquared() const = 0;
    virtual int PathIndex() const = 0;
    virtual int WaypointOffset() const = 0;
    virtual bool NavigatesTowardsCenter() const = 0;
    /// The expected position after that many ticks.
    virtual FixVector2 EstimatedFuturePosition(int ticks) const = 0;
    virtual void MoveBack(Fix distance) = 0;
    virtual void MoveForward(Fix distance) = 0;

    void Tick() override;
    void MoveTick() override;
    void OnCollision(ICollidable&, FixVector2 displacement) override { Position += displacement; }
    IMonsterView& MovingView() final { return _view; }
    IMonsterView& View() { return _view; }

protected:
    MonsterEntity(GameLogic::Suid suid, IEntitySimulation& entitySimulation, Ref<MonsterDefinition> definition,
        IMonsterView& view, IMonsterDataRecorder& recorder, FixVector2 position, bool isMinion, Fix energyPerShare);

    const BattleConfiguration& BattleConfig() const { return _battleConfig; }
    FixVector2 PushDirection() const { return _pushDirection; }

private:
    GameLogic::EntityCollider& CreateBody(ICollisionTracker& collisionTracker);
    bool IsInvulnerableMinion() const;
    bool CanBeHitBy(const IHitSource& source, int baseAmount) const;
    void DoHit(IHitSource& source, const HitData& hit, bool isCritical);
    void RememberHit(GameLogic::Suid source, int hitIntervalTicks);
    bool CanBePushed() const;
    void Push(FixVector2 velocity);
    void TickPush();
    void RewardEnergyFromHealthIfNeeded();
    void RewardEnergy(Fix energy, BattleEnergySource source);

    IEntitySimulation& _entitySimulation;
    const BattleConfiguration& _battleConfig;
    IMonsterView& _view;
    IMonsterDataRecorder& _recorder;

    MonsterStateType _state = MonsterStateType::Pathing;
    int _health;
    int _currentTick = 0;
    bool _willResurrect = false;
    CauseOfDeath _causeOfDeath {};
    Fix _pushSpeed;
    FixVector2 _pushDirection;

    /// The monster gives equal parts of its energy while it loses health, and the rest at its death.
    const int _healthEnergyFractionAmount;
    int _nextEnergyRewardedHealth;
    const Fix _totalEnergy;
    Fix _remainingEnergy;

    std::array<int, 5> _activeMarkings {};
    List<std::unique_ptr<ActiveMonsterPropertyInstance>> _activeProperties;

    /// The tick of the monster from which on a source may hit it again.
    struct HitInterval {
        GameLogic::Suid Source;
        /// Below 1, it never hits again. Very long intervals wrap to that.
        int NextAllowedTick;

        bool IsOver(int tick) const { return NextAllowedTick >= 1 && tick >= NextAllowedTick; }
    };
    static constexpr int Never = -1;
    List<HitInterval> _hitIntervals;
};

} // namespace GameLogic
