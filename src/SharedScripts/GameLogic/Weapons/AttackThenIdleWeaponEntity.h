#pragma once

#include "GameLogic/Battle/Simulation/WeaponEntity.h"

namespace GameLogic {

/// The base of a kind that hits whoever touches it for a while, then stands idle for another one, and is gone.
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
    /// Hits who is in there, and empties it.
    virtual void Attack(HittablesTracker& touching) = 0;
    virtual void Idle() { this->State = WeaponStateType::Idle; }

private:
    Ticker _attackingTicker;
    Ticker _idleTicker;
    HittablesTracker _touching;
};

} // namespace GameLogic
