#pragma once

#include "GameLogic/Battle/Simulation/WeaponEntity.h"

namespace GameLogic {

/// Base of a kind that first attacks the monsters that it touches, then stays idle for some time, and ends.
template <typename TDefinition> class AttackThenIdleWeaponEntityOf : public TouchingWeaponEntityOf<TDefinition> {
public:
    AttackThenIdleWeaponEntityOf(const WeaponSpawn& spawn, TDefinition& definition)
        : TouchingWeaponEntityOf<TDefinition>(spawn, definition, WeaponStateType::Attacking),
          _attackingTicker(definition.AttackingTicks, [this] { Idle(); }),
          _idleTicker(definition.Config.PostAttackIdleTicks, [this] { this->Remove(); })
    {
    }

    void OnCollision(ICollidable& other, FixVector2) override
    {
        if (this->State == WeaponStateType::Attacking)
            _touching.TryAddHittable(other);
    }

    void Tick() override
    {
        if (this->State == WeaponStateType::Attacking) {
            Attack(_touching);
            _attackingTicker.Tick();
        } else {
            _idleTicker.Tick();
        }
        TouchingWeaponEntityOf<TDefinition>::Tick();
    }

protected:
    /// Hits the monsters in the tracker and clears it.
    virtual void Attack(HittablesTracker& touching) = 0;
    virtual void Idle() { this->State = WeaponStateType::Idle; }

private:
    Ticker _attackingTicker;
    Ticker _idleTicker;
    HittablesTracker _touching;
};

} // namespace GameLogic
