/*
 * Runs a strike that flies towards its target, or waits at its point when it is instantaneous, and
 * then chains from monster to monster. Until the first strike, Tick searches with the weapon's own
 * collider. After it, MoveTick holds the position and the delay ticker's callback either strikes
 * again or removes the weapon. Both searches leave out the monsters already struck.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/LightningLikeWeapon.h"

#include <algorithm>

namespace GameLogic {

namespace {

/// Strikes its target, then jumps to others from the point of its first strike. It never hits a monster twice.
class LightningLikeWeaponEntity final : public WeaponEntityOf<LightningLikeWeaponDefinition> {
public:
    LightningLikeWeaponEntity(const WeaponSpawn& spawn, LightningLikeWeaponDefinition& definition)
        : WeaponEntityOf(spawn, definition, WeaponStateType::Flying),
          _jumpDelayTicker(definition.Config.JumpDelayTicks, [this] { TryJumpToNextTarget(); })
    {
    }

    void Init(MonsterEntity* target) override
    {
        WeaponEntityOf::Init(target);
        if (Definition.IsInstantaneous()) {
            // The lightning of a spell has no target. It stays at its point and strikes the first monster that comes
            // near.
            if (target)
                Strike(*target);
            return;
        }
        // Only an instantaneous lightning may come without a target; from here on the pointer must
        // not be null.
        FlyToMeet(*target, Definition.Config.TicksToTargetPosition);
        // Stretches the velocity to the length of the range: a velocity of (3, 4) has length 5, so
        // a range of 10 ends at the start plus (6, 8).
        _maxPosition = StartingPosition + Velocity * (Definition.ParentRange() / FixVector2::LengthExpensive(Velocity));
    }

    void MoveTick() override
    {
        if (Definition.IsInstantaneous() || _anyTargetHit)
            return;
        WeaponEntityOf::MoveTick();
        if (!IsBeyond(Position, Definition.ParentRange()))
            return;
        // Tick searches before it looks at this flag, so the lightning can still strike from the
        // end of its range before it is removed.
        _maxDistanceReached = true;
        Position = _maxPosition;
    }

    void Tick() override
    {
        if (_anyTargetHit) {
            // A finished ticker is restarted on the tick after its callback, so that the next jump
            // waits for the full delay again.
            if (_jumpDelayTicker.Done())
                _jumpDelayTicker.Reset();
            _jumpDelayTicker.Tick();
        } else if (MonsterEntity* const target = FindClosestNewTarget(Definition.Collider)) {
            Strike(*target);
        } else if (_maxDistanceReached) {
            Remove();
        }
        WeaponEntityOf::Tick();
    }

private:
    void Strike(MonsterEntity& target)
    {
        // Set even if the hit fails: the flight ends at the first monster reached, and the failed
        // hit then stops the chain when the next jump is due.
        _anyTargetHit = true;
        _lastHitSuccessful = target.TryHit(*this, Definition.DamageData, &Random());
        View().UpdateTarget(target.Suid);
        View().UpdateTargetPosition(target.Position);
        View().Attack();
        _alreadyHitTargets.Add(&target);
        RemoveMainTarget();
    }

    void TryJumpToNextTarget()
    {
        MonsterEntity* const target = FindClosestNewTarget(Definition.RangeTriggerCollider);
        // With a JumpCount of 2 the counts 0 and 1 pass, so at most three monsters are struck, the
        // first included. The random draw comes last and is made only if nothing else ends the
        // chain.
        if (!_lastHitSuccessful || !target || _jumpCount >= Definition.JumpCount
            || !Random().NextBool(Definition.GetJumpChance(_jumpCount)))
            return Remove();
        // Raised after the chance was looked up, so the first jump uses entry 0.
        ++_jumpCount;
        Strike(*target);
    }

    bool WasHit(const MonsterEntity& monster) const
    {
        return std::find(_alreadyHitTargets.begin(), _alreadyHitTargets.end(), &monster) != _alreadyHitTargets.end();
    }

    MonsterEntity* FindClosestNewTarget(const ColliderConfiguration& collider) const
    {
        // The simulation's tracker is shared with other weapons, so it is cleared before use and
        // its content must not be relied on after this call.
        HittablesTracker& found = EntitySimulation().FoundHittables;
        found.Clear();
        found.TryAddHittables(CollisionTracker(), collider, Position, EntityType::Weapon, Layers);
        found.Filter([&](const MonsterEntity& monster) { return !WasHit(monster); });
        return found.GetClosestHittable(Position);
    }

    Ticker _jumpDelayTicker;
    // Set only for a lightning that flies; an instantaneous one returns from Init before that.
    FixVector2 _maxPosition;
    bool _maxDistanceReached = false;
    bool _anyTargetHit = false;
    bool _lastHitSuccessful = false;
    int _jumpCount = 0;
    FoundMonsters _alreadyHitTargets;
};

} // namespace

std::unique_ptr<WeaponEntity> LightningLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<LightningLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
