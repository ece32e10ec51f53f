/*
 * Simulates an arrow that flies straight until it hits one monster or its range ends. Its course
 * depends on the configured direction and its place among the arrows of the same shot, not on a
 * target. Collisions gather the monsters it touches, and the tick hits the closest of them.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/DirectionalArrowLikeWeapon.h"

namespace GameLogic {

namespace {

/// Flies in a fixed direction and hits the first monster in its way.
class DirectionalArrowLikeWeaponWeaponEntity final
    : public TouchingWeaponEntityOf<DirectionalArrowLikeWeaponDefinition> {
public:
    DirectionalArrowLikeWeaponWeaponEntity(const WeaponSpawn& spawn, DirectionalArrowLikeWeaponDefinition& definition)
        : TouchingWeaponEntityOf(spawn, definition, WeaponStateType::Flying), _range(definition.ParentRange())
    {
    }

    // The target is not needed. The velocity is set in SetupAsShotSibling, which has to run before
    // the arrow can fly.
    void Init(MonsterEntity*) override { }

    /// The arrows of one shot fan out.
    void SetupAsShotSibling(int index, int count) override
    {
        const Fix spread = Fix::DegToRad(Definition.Config.AngleDegrees);
        // Three arrows with a spread of 60 degrees get offsets of 0, 30 and 60, which is -30, 0
        // and 30 around the base angle. A single arrow gets half the spread and flies along the
        // base angle; it also must not reach the division by count - 1.
        const Fix offset = count >= 2 ? spread / (count - 1) * index : spread / 2;
        const Fix angle = BaseAngle() - spread / 2 + offset;
        // The sine of an angle plus a quarter turn is its cosine, so this is a vector of length
        // one.
        const FixVector2 direction {Fix::Sin(angle + Fix::PiHalf), Fix::Sin(angle)};
        const FixVector2 end = StartingPosition + direction * _range;
        View().UpdateTargetPosition(end);
        Velocity = WeaponHelper::CalculateVelocity(StartingPosition, end, Definition.Config.TicksToMaxRange);
    }

    void OnCollision(ICollidable& other, FixVector2) override { _hittables.TryAddHittable(other); }

    void Tick() override
    {
        // Contacts made beyond the range do not count.
        MonsterEntity* const closest = IsBeyond(Position, _range) ? nullptr : _hittables.GetClosestHittable(Position);
        _hittables.Clear();
        if (closest) {
            // The arrow ends here whatever comes of the hit.
            closest->TryHit(*this, Definition.DamageData, &Random());
            View().Hit();
            Done = true;
        } else if (IsBeyond(Position + Velocity, _range)) {
            View().Ground();
            Done = true;
        }
        TouchingWeaponEntityOf::Tick();
    }

private:
    Fix BaseAngle() const
    {
        // These angles point along the flight, while those in CanSpawn are opposite: Up is 90
        // degrees here and 270 there.
        switch (Definition.Config.Direction) {
        case Direction::Up:
            return Fix::PiHalf;
        case Direction::Down:
            return -Fix::PiHalf;
        case Direction::Left:
            return Fix::Pi;
        case Direction::Right:
            return Fix::Zero;
        }
        throw GameLogicException("Unhandled direction " + ToText(Definition.Config.Direction));
    }

    HittablesTracker _hittables;
    const Fix _range;
};

} // namespace

std::unique_ptr<WeaponEntity> DirectionalArrowLikeWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<DirectionalArrowLikeWeaponWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
