/*
 * Implements an arrow that is aimed once and then flies in a straight line. Init searches for the
 * tick of the meeting and derives the velocity and the farthest point from it. After that the
 * arrow ends in one of two ways: OnCollision when it meets its target, or Tick after MoveTick has
 * found it beyond the range of its tower.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/ArrowLikeWeapon.h"

namespace GameLogic {

namespace {

/// Flies to the expected position of its target and hits no other monster, unless it splashes.
class ArrowLikeWeaponEntity final : public TouchingWeaponEntityOf<ArrowLikeWeaponDefinition> {
public:
    ArrowLikeWeaponEntity(const WeaponSpawn& spawn, ArrowLikeWeaponDefinition& definition)
        : TouchingWeaponEntityOf(spawn, definition, WeaponStateType::Flying)
    {
    }

    void Init(MonsterEntity* target) override
    {
        TouchingWeaponEntityOf::Init(target);
        FlyToMeet(*target, FindInterceptTicks(*target));
        // Needs the velocity set by FlyToMeet. Scaling it to the length of the range gives the
        // point where the flight path leaves the range: with velocity (3, 4) and range 10 the
        // factor is 2, so the offset is (6, 8).
        _maxPosition = StartingPosition + Velocity * (Definition.ParentRange() / FixVector2::LengthExpensive(Velocity));
    }

    void MoveTick() override
    {
        TouchingWeaponEntityOf::MoveTick();
        if (!IsBeyond(Position, Definition.ParentRange()))
            return;
        _maxDistanceReached = true;
        // Puts the arrow back on the edge of the range, so that a splash on the ground does not
        // happen farther out after a fast step.
        Position = _maxPosition;
    }

    void OnCollision(ICollidable& other, FixVector2) override
    {
        MonsterEntity* const target = MainTarget();
        // A missing target never equals the address of a collidable, so the second check does not
        // touch a null pointer.
        if (&other != target || !target->CanBeTargeted())
            return;
        if (!TrySplash())
            target->TryHit(*this, Definition.DamageData, &Random());
        View().Hit();
        Done = true;
    }

    void Tick() override
    {
        if (_maxDistanceReached) {
            TrySplash();
            View().Ground();
            Done = true;
        }
        TouchingWeaponEntityOf::Tick();
    }

private:
    /// The first tick in which the arrow can reach the target.
    int FindInterceptTicks(const MonsterEntity& target) const
    {
        const int maxTicks = Definition.Config.TicksToTargetPosition;
        const Fix speed = Definition.ParentRange() / maxTicks;
        const auto canIntercept = [&](int ticks) {
            return Fix::Square(speed * ticks + target.ColliderRadius)
                >= FixVector2::DistanceSquared(StartingPosition, target.EstimatedFuturePosition(ticks));
        };
        // The estimate is not monotonic, so the exact steps of the search are part of the result.
        int low = 0;
        // If the arrow can meet the target from tick 4 on and the maximum is 10, the search tries
        // 5, 2, 3 and 4 and returns 4. If no tried tick fits, the maximum stays the result.
        int high = maxTicks;
        int result = maxTicks;
        for (bool isSearching = maxTicks >= 0; isSearching;) {
            const int middle = (low + high) / 2;
            if (canIntercept(middle)) {
                result = middle;
                high = middle - 1;
                isSearching = low < middle;
            } else {
                low = middle + 1;
                isSearching = middle < high;
            }
        }
        return result;
    }

    // Hides the base method of the same name, so the call has to name the base class.
    bool TrySplash() { return WeaponEntity::TrySplash(Definition.SplashCollider, Definition.DamageData); }

    FixVector2 _maxPosition;
    bool _maxDistanceReached = false;
};

} // namespace

std::unique_ptr<WeaponEntity> ArrowLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<ArrowLikeWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
