/*
 * Simulates a weapon that rolls towards the place where its target stood and hits the monsters it
 * touches. Collisions only collect contacts, which the next tick turns into hits and then clears.
 * Two tickers run side by side from the start: one ends the damage and the other removes the
 * entity.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/BoulderLikeWeapon.h"

namespace GameLogic {

namespace {

/// Rolls on with falling speed and hits the monsters that it touches. Later it is only an obstacle.
class BoulderLikeWeaponEntity final : public TouchingWeaponEntityOf<BoulderLikeWeaponDefinition> {
public:
    BoulderLikeWeaponEntity(const WeaponSpawn& spawn, BoulderLikeWeaponDefinition& definition)
        : TouchingWeaponEntityOf(spawn, definition, WeaponStateType::Flying),
          _lifetimeTicker(definition.LifetimeTicks, [this] { Disappear(); }),
          _damageTicker(definition.Config.DamageTicks, [this] { StopDamage(); })
    {
        // Mass and drag count from the launch on, not only after the damage has ended.
        Mass = definition.Config.ObstacleMass;
        CollisionDrag = definition.Config.ObstacleDrag;
    }

    void Init(MonsterEntity* target) override
    {
        TouchingWeaponEntityOf::Init(target);
        // The direction is fixed here. Later moves of the target are not followed.
        Velocity = FixVector2::NormalizeExpensive(target->Position - Position) * Definition.Config.LaunchSpeed;
        View().UpdateTargetPosition(Position + Velocity);
    }

    void OnCollision(ICollidable& other, FixVector2 displacement) override
    {
        Position += displacement;
        if (other.EntityType == EntityType::Monster)
            _contacts.Add(static_cast<MonsterEntity*>(&other));
    }

    void Tick() override
    {
        // Contacts are handled before the tickers, so those already collected still do damage in
        // the tick that ends it.
        for (MonsterEntity* monster : _contacts)
            Bump(*monster);
        _contacts.Clear();
        _lifetimeTicker.Tick();
        _damageTicker.Tick();
        // With a launch speed of 10 and a multiplier of 0.9 the speed falls to 9, then to 8.1.
        Velocity *= Definition.Config.DecelerationMultiplierPerTick;
        TouchingWeaponEntityOf::Tick();
    }

private:
    void Bump(MonsterEntity& monster)
    {
        // Some boulders apply their status effect only to monsters that can't push them.
        const bool isPushed = Definition.Config.ApplyStatusEffectOnlyToSmallerEnemies
            && monster.CouldMoveObstacleOnCollision(Definition.Config.ObstacleDrag);
        // A monster that can push the boulder still takes the damage, just without the status
        // effect. Once the damage has ended it gets nothing, while the others still get the status
        // effect.
        if (_allowDamage) {
            const HitData hit = GetCurrentHitData();
            monster.TryHit(*this, isPushed ? hit.CopyWithoutStatusEffect() : hit, &Random());
        } else if (!isPushed) {
            monster.TryHit(*this, Definition.OnlyStatusEffectHitData, &Random());
        }
    }

    HitData GetCurrentHitData() const
    {
        const int maxDamageTicks = Definition.Config.MaxDamageTicks;
        const int damageTicks = Definition.Config.DamageTicks;
        // Full damage applies if no reduction is set or the weakening has not begun. The last
        // condition keeps the divisor below above zero.
        if (!Definition.MinimumHitData || _lifetimeTicker.Ticks() <= maxDamageTicks || maxDamageTicks >= damageTicks)
            return Definition.DamageData;
        // With 20 full ticks and 60 damage ticks, tick 40 gives 20 / 40 = 0.5, a hit halfway
        // between the full and the minimum one.
        const Fix weakness = Fix::Ratio(_lifetimeTicker.Ticks() - maxDamageTicks, damageTicks - maxDamageTicks);
        return HitData::Lerp(Definition.DamageData, *Definition.MinimumHitData, weakness);
    }

    void StopDamage()
    {
        _allowDamage = false;
        // It changes the layer but stays in the battle until the lifetime ticker ends.
        Layers = CollisionLayers::Ground;
        RemoveMainTarget();
    }

    void Disappear()
    {
        View().Ground();
        Done = true;
    }

    Ticker _lifetimeTicker;
    Ticker _damageTicker;
    bool _allowDamage = true;
    /// The monsters touched in the last tick, once per contact.
    FoundMonsters _contacts;
};

} // namespace

std::unique_ptr<WeaponEntity> BoulderLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<BoulderLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
