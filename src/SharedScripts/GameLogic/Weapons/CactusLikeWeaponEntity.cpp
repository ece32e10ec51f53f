/*
 * Simulates a weapon that stands at a place given by its definition and bursts when touched. It is
 * idle until the spawning ticker fires, and contacts before that have no effect. From then on it
 * counts its age, which sets both the strength and the radius of the burst.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/CactusLikeWeapon.h"

namespace GameLogic {

namespace {

/// Bursts when a monster touches it. The damage grows with its age.
class CactusLikeWeaponEntity final : public TouchingWeaponEntityOf<CactusLikeWeaponDefinition> {
public:
    CactusLikeWeaponEntity(const WeaponSpawn& spawn, CactusLikeWeaponDefinition& definition)
        : TouchingWeaponEntityOf(spawn, definition, WeaponStateType::Idle),
          _spawningTicker(definition.Config.SpawningTimeTicks, [this] { Attack(); })
    {
    }

    void Init(MonsterEntity*) override { Position = Definition.GetPosition(Suid, Random()); }

    void Tick() override
    {
        // The tick in which the ticker fires does not yet count as growth.
        if (State == WeaponStateType::Attacking)
            ++_growingTicks;
        else
            _spawningTicker.Tick();
        TouchingWeaponEntityOf::Tick();
    }

    void OnCollision(ICollidable& other, FixVector2) override
    {
        if (State != WeaponStateType::Attacking || other.EntityType != EntityType::Monster)
            return;
        View().Hit();
        const int growingTime = Definition.GrowingTimeTicks;
        // Without a growing time it counts as fully grown, which also avoids a division by zero.
        // After 30 of 120 ticks the phase is 0.25, and beyond 120 it stays at 1.
        const Fix phase = growingTime <= 0 ? Fix::One : Fix::Clamp01(Fix::Ratio(_growingTicks, growingTime));
        TrySplash(Definition.GetDamageCollider(phase), Definition.GetDamageData(phase));
        Done = true;
    }

private:
    void Attack()
    {
        View().Attack();
        State = WeaponStateType::Attacking;
    }

    Ticker _spawningTicker;
    int _growingTicks = 0;
};

} // namespace

std::unique_ptr<WeaponEntity> CactusLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<CactusLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
