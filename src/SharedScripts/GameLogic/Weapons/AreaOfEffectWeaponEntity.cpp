/*
 * Implements the entity of the area weapon and the factory method that creates it. The entity
 * starts in the attacking state and leaves the hitting to its area component, while a ticker
 * removes it when its lifetime is over.
 */
#include "GameLogic/Battle/Simulation/AreaOfEffectEntityComponent.h"
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/AreaOfEffectWeapon.h"

namespace GameLogic {

namespace {

/// Hits the monsters on the ground around it for some time.
class AreaOfEffectWeaponEntity final : public WeaponEntityOf<AreaOfEffectWeaponDefinition> {
public:
    AreaOfEffectWeaponEntity(const WeaponSpawn& spawn, AreaOfEffectWeaponDefinition& definition)
        : WeaponEntityOf(spawn, definition, WeaponStateType::Attacking),
          _area(*this, *this, CollisionTracker(), definition.Collider, definition.DamageData, CollisionLayers::Ground),
          _lifetimeTicker(definition.LifetimeTicks, [this] { Remove(); })
    {
    }

    // The target is ignored, because the area stays where it was spawned and is not aimed.
    void Init(MonsterEntity*) override { }

    void Tick() override
    {
        // The area ticks before the lifetime does, so it still acts in the tick in which the
        // lifetime ends.
        _area.Tick();
        _lifetimeTicker.Tick();
        WeaponEntityOf::Tick();
    }

    void Dispose() override
    {
        _area.RemovePreviousEffects();
        WeaponEntityOf::Dispose();
    }

private:
    AreaOfEffectEntityComponent _area;
    Ticker _lifetimeTicker;
};

} // namespace

std::unique_ptr<WeaponEntity> AreaOfEffectWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<AreaOfEffectWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
