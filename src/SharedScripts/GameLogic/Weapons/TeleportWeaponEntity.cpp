/*
 * Keeps a weapon on a monster while a ticker runs, then moves the monster back and ends. The
 * target is checked again on every tick, and the weapon is removed early if the target has become
 * invalid. The marking on the target lasts from Init to Dispose.
 */
#include "GameLogic/Battle/Simulation/CollisionSolver.h"
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Weapons/TeleportWeapon.h"

namespace GameLogic {

namespace {

/// Stays on its target for some time and then moves it back on its path.
class TeleportWeaponEntity final : public WeaponEntityOf<TeleportWeaponDefinition> {
public:
    TeleportWeaponEntity(const WeaponSpawn& spawn, TeleportWeaponDefinition& definition)
        : WeaponEntityOf(spawn, definition, WeaponStateType::Attacking),
          _loadingTicker(definition.TimeToTeleportTicks, [this] { Teleport(); })
    {
    }

    void Init(MonsterEntity* target) override
    {
        WeaponEntityOf::Init(target);
        // There is no flight: the weapon starts on its target, which must not be null.
        Position = target->Position;
        target->AddMarking(HittableMarking::Teleporting);
    }

    void MoveTick() override
    {
        if (IsTargetValid())
            Position = MainTarget()->Position;
    }

    void Tick() override
    {
        // Checked before the ticker runs, so a target that was lost on the last tick is not
        // teleported.
        if (!IsTargetValid())
            return Remove();
        _loadingTicker.Tick();
        WeaponEntityOf::Tick();
    }

    void Dispose() override
    {
        // Tests only for null, not for IsTargetValid: a monster that has left the range must lose
        // its marking too, or CanSpawn would go on refusing it.
        if (MainTarget())
            MainTarget()->RemoveMarking(HittableMarking::Teleporting);
        WeaponEntityOf::Dispose();
    }

private:
    /// Whether the target can still be targeted and is in the tower's range.
    bool IsTargetValid() const
    {
        const MonsterEntity* const target = MainTarget();
        // The null test must come first. An overlap of the monster's collider with the range is
        // enough here, while CanSpawn is stricter.
        return target && target->CanBeTargeted()
            && CollisionSolver::DetermineCollision(CircleColliderConfiguration(true, Definition.ParentRange()),
                StartingPosition, target->EntityCollider.Config(), target->Position);
    }

    void Teleport()
    {
        if (IsTargetValid())
            MainTarget()->MoveBack(Definition.TeleportDistance);
        View().Hit();
        // Ends the weapon after a single teleport.
        Done = true;
    }

    Ticker _loadingTicker;
};

} // namespace

std::unique_ptr<WeaponEntity> TeleportWeaponDefinition::CreateWeapon(const WeaponSpawn& spawn)
{
    return std::make_unique<TeleportWeaponEntity>(spawn, *this);
}

} // namespace GameLogic
