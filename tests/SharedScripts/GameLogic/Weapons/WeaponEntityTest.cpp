/*
 * Runs real weapon entities against two motionless monsters and records in which tick each of them
 * loses health. The fixture takes the part of the battle simulation: weapons ask it for colliders,
 * casts and further weapons, and it passes the first two on to a real collision simulation. Begin
 * sets up a fresh scene, after which each tick updates weapons and monsters, moves the weapons and
 * then resolves contacts. Most tests compare the whole record as text; the others step through the
 * ticks themselves to look at or change the scene in between.
 */
#include "GameLogic/Battle/Simulation/WeaponEntity.h"

#include "../Battle/Simulation/MonsterFixture.h"
#include "GameLogic/Battle/Simulation/CollisionSimulation.h"
#include "GameLogic/Weapons/AreaOfEffectWeapon.h"
#include "GameLogic/Weapons/ArrowLikeWeapon.h"
#include "GameLogic/Weapons/BeamLikeWeapon.h"
#include "GameLogic/Weapons/BeeWeapon.h"
#include "GameLogic/Weapons/BoomerangLikeWeapon.h"
#include "GameLogic/Weapons/BottleLikeWeapon.h"
#include "GameLogic/Weapons/BoulderLikeWeapon.h"
#include "GameLogic/Weapons/CactusLikeWeapon.h"
#include "GameLogic/Weapons/DirectionalArrowLikeWeapon.h"
#include "GameLogic/Weapons/HailstormLikeWeapon.h"
#include "GameLogic/Weapons/LightningLikeWeapon.h"
#include "GameLogic/Weapons/RockLikeWeapon.h"
#include "GameLogic/Weapons/RockPillarLikeWeapon.h"
#include "GameLogic/Weapons/SawbladeLikeWeapon.h"
#include "GameLogic/Weapons/TeleportWeapon.h"
#include "GameLogic/Weapons/TomatoLikeWeapon.h"

using namespace GameLogic;

namespace {

/// A tower with a range of 3, and two monsters that stand still: a two units to the right of it, b a little above a.
class WeaponEntities : public MonsterFixture {
protected:
    WeaponEntities() { _ogre->PathingSpeed = Fix::Zero; }

    /// A weapon that hits with 10 and is 1 wide.
    template <typename Weapon> Ref<Weapon> Add()
    {
        // Numbered by the weapons already registered, so several can stand side by side in one
        // test.
        const auto weapon = AddWeapon<Weapon>("weapon" + std::to_string(Battle().Weapons.Count()));
        weapon->Size = {List<Fix> {Fix::One}};
        // Not every weapon type has these fields. The check happens at compile time, so one helper
        // serves them all.
        if constexpr (requires { weapon->Damage; })
            weapon->Damage = Stat({10});
        if constexpr (requires { weapon->TicksToTargetPosition; })
            weapon->TicksToTargetPosition = 4;
        return weapon;
    }

    /// Fires one weapon at a in tick 0 and returns the ticks in which the monsters lose health: "4a10 4b5".
    std::string Fire(const WeaponConfiguration& weapon)
    {
        Begin(weapon);
        std::string hits;
        std::array health {100, 100};
        for (int tick = 0; tick < 12; ++tick) {
            // Tick 0 is the one in which the weapon appears: it moves and collides, but is not
            // updated yet. Damage dealt at once is therefore recorded as tick 0.
            if (tick > 0)
                TickEntities();
            MoveAndCollide();
            for (int i = 0; i < 2; ++i) {
                const int damage = health[i] - Monster(i).Health();
                health[i] -= damage;
                if (damage != 0)
                    hits += std::to_string(tick) + char('a' + i) + std::to_string(damage) + " ";
            }
        }
        return hits;
    }

    // Earlier pairs stay in the list, so the last two are the current ones, with full health.
    PathingMonsterEntity& Monster(int i) { return *Spawned[Spawned.size() - 2 + i]; }

    void Begin(const WeaponConfiguration& config, bool hasTarget = true)
    {
        // Comes first because colliders are created in this simulation, and spawning needs it. A
        // new one also keeps the monsters of an earlier scene out of the way.
        _contacts.emplace();
        _weapons.clear();
        Spawn(*_ogre, {}, FixVector2::FromInt(2, 10));
        Spawn(*_ogre, {}, {Fix::Two, Fix::Ratio10(112)});
        _tower = Define(*AddTower("tower" + std::to_string(Battle().Towers.Count()), config));
        WeaponDefinition& definition = *_tower->SpawningWeaponDefinition;
        // Called for its effect, not its answer: a cactus finds the places it can grow on here and
        // needs them to get its position.
        definition.CanSpawnSibling(_place, *BattlefieldConfig);
        WeaponEntity& weapon = CreateWeaponEntity(definition, NoSuid, _place, hasTarget ? &Monster(0) : nullptr);
        weapon.SetupAsShotSibling(0, 1);
        weapon.SetupAsActiveSibling(0, 1);
        weapon.NotifyTargetsInRange({&Monster(0)});
    }

    void TickEntities()
    {
        // A weapon may create others while it ticks, which appends to the list. Going backwards by
        // index stays valid when that happens, and newcomers wait until the next tick.
        for (int i = int(_weapons.size()) - 1; i >= 0; --i) {
            if (!_weapons[i]->Done)
                _weapons[i]->Tick();
        }
        for (int i = 0; i < 2; ++i)
            Monster(i).Tick();
    }

    void MoveAndCollide()
    {
        for (const auto& weapon : _weapons) {
            if (!weapon->Done)
                weapon->MoveTick();
        }
        // Contacts are resolved after all weapons have moved, so they are judged by this tick's
        // positions.
        _contacts->Tick();
    }

    WeaponEntity& Weapon() { return *_weapons.front(); }
    WeaponSpawningTowerDefinition& Tower() { return *_tower; }

private:
    EntityCollider& CreateCollider(ICollidable& parent, const ColliderConfiguration& config) override
    {
        return _contacts->CreateCollider(parent, config);
    }
    void Cast(const ColliderConfiguration& collider, FixVector2 position, EntityType type, CollisionLayers layers,
        List<MonsterEntity*>& found) const override
    {
        _contacts->Cast(collider, position, type, layers, found);
    }
    WeaponEntity& CreateWeaponEntity(
        WeaponDefinition& definition, Suid, FixVector2 position, MonsterEntity* target) override
    {
        // The id passed in is ignored. Since the list only grows within a scene, its size gives
        // each weapon a number of its own.
        const Suid suid(1000 + int(_weapons.size()));
        _weapons.push_back(definition.CreateWeapon({suid, *this, _view, _recorder, position}));
        WeaponEntity& weapon = *_weapons.back();
        weapon.Init(target);
        return weapon;
    }

    const FixVector2 _place = FixVector2::FromInt(0, 10);
    const Ref<PathingMonsterConfiguration> _ogre = AddMonster("ogre");
    std::optional<CollisionSimulation> _contacts;
    Ref<WeaponSpawningTowerDefinition> _tower;
    // Held by pointer, so references to a weapon survive when the list grows.
    std::vector<std::unique_ptr<WeaponEntity>> _weapons;
    IWeaponView _view;
    IWeaponDataRecorder _recorder;
};

} // namespace

TEST_F(WeaponEntities, FlyToTheirTarget)
{
    const auto arrow = Add<ArrowLikeWeaponConfiguration>();
    EXPECT_EQ(Fire(*arrow), "1a10 ") << "It meets the target as early as its speed allows";
    arrow->SplashRadius = Fix::One;
    EXPECT_EQ(Fire(*arrow), "1a10 1b10 ");

    const auto directional = Add<DirectionalArrowLikeWeaponConfiguration>();
    directional->Direction = Direction::Right;
    // The range of 3 in 6 ticks makes half a unit per tick.
    directional->TicksToMaxRange = 6;
    EXPECT_EQ(Fire(*directional), "3a10 ") << "One tick after it touched";

    const auto lightning = Add<LightningLikeWeaponConfiguration>();
    lightning->JumpChances = {Fix::One};
    lightning->JumpRange = Fix::Two;
    lightning->JumpDelayTicks = 3;
    // The jump to b comes 3 ticks after the strike at a, here and without flight time below. A
    // chance of one takes luck out of it, and a single entry allows a single jump.
    EXPECT_EQ(Fire(*lightning), "3a10 6b10 ");
    lightning->TicksToTargetPosition = 0;
    EXPECT_EQ(Fire(*lightning), "0a10 3b10 ");
}

TEST_F(WeaponEntities, AnnounceTheirNewDamageWhenTheirTowerIsMerged)
{
    const auto arrow = Add<ArrowLikeWeaponConfiguration>();
    arrow->Damage = Stat({10, 25});
    Begin(*arrow);
    EXPECT_EQ(Monster(0).EstimatedFutureHealth(), 100 - 10);
    Tower().Merge(1);
    Weapon().Merge();
    // The 10 announced before is withdrawn, or 65 would be left. The tower is merged first, as the
    // weapon takes its new damage from there.
    EXPECT_EQ(Monster(0).EstimatedFutureHealth(), 100 - 25);
}

TEST_F(WeaponEntities, WaitForATargetWhenASpellDropsThem)
{
    const auto lightning = Add<LightningLikeWeaponConfiguration>();
    lightning->JumpChances = {Fix::One};
    lightning->TicksToTargetPosition = 0;
    Begin(*lightning, false);
    for (int tick = 1; tick <= 100; ++tick) {
        TickEntities();
        MoveAndCollide();
    }
    // Half a unit to either side of the weapon, so distance can't decide between the two.
    const FixVector2 aside = {Fix::Half, Fix::Zero};
    Monster(0).Position = Weapon().Position + aside;
    Monster(1).Position = Weapon().Position - aside;
    TickEntities();
    EXPECT_EQ(Monster(0).Health(), 100 - 10);
    EXPECT_EQ(Monster(1).Health(), 100) << "Of two that are equally near the first one counts";
}

TEST_F(WeaponEntities, ActWhereTheyComeDown)
{
    const auto tomato = Add<TomatoLikeWeaponConfiguration>();
    tomato->Size = {List<Fix> {Fix::Two}};
    tomato->MinimumDamageReduction = Fix::One;
    // The tomato comes down on a, and b is 1.2 away. With a full reduction at the edge, b takes
    // 0.64 of 10, rounded to 6.
    EXPECT_EQ(Fire(*tomato), "4a10 4b6 ") << "1.2 squared is 0.36 of 2 squared";

    const auto puddle = Add<AreaOfEffectWeaponConfiguration>();
    puddle->Collider = New<CircleColliderConfiguration>(true);
    puddle->DamageIntervalTicks = 2;
    puddle->LifetimeTicks = Stat({3});
    const auto bottle = Add<BottleLikeWeaponConfiguration>();
    bottle->SpawnedWeaponConfigId = puddle->Id;
    bottle->TotalWeapons = 1;
    bottle->SpawnInterval = 2;
    // The puddle appears in tick 6 and lasts 3 ticks, which leaves room for hits in 7 and 9 only.
    EXPECT_EQ(Fire(*bottle), "7a10 9a10 ") << "It lands in tick 4 and breaks in tick 6";

    const auto rock = Add<RockLikeWeaponConfiguration>();
    rock->Collider = New<CircleColliderConfiguration>();
    rock->ObstacleMass = Fix::One;
    EXPECT_EQ(Fire(*rock), "4a10 ");
}

TEST_F(WeaponEntities, HitAgainOnTheirWay)
{
    const auto boulder = Add<BoulderLikeWeaponConfiguration>();
    boulder->Collider = New<CircleColliderConfiguration>();
    boulder->LaunchSpeed = Fix::Ratio10(4);
    boulder->DecelerationMultiplierPerTick = Fix::One;
    // Longer than the 12 ticks watched, so a is hit once, however long the boulder rolls over it.
    boulder->DamageIntervalTicks = 20;
    boulder->DamageTicks = boulder->LifetimeTicks = 20;
    EXPECT_EQ(Fire(*boulder), "3a10 ");

    const auto boomerang = Add<BoomerangLikeWeaponConfiguration>();
    boomerang->Size = {List<Fix> {Fix::Half}};
    boomerang->DamageIntervalTicks = 2;
    // It flies to the right, so its left is up, where b is.
    EXPECT_EQ(Fire(*boomerang), "4a10 5b10 ") << "It turns to the left";

    const auto saw = Add<SawbladeLikeWeaponConfiguration>();
    saw->Collider = New<CircleColliderConfiguration>(true);
    saw->AngularPeriod = Stat({8});
    saw->DamageIntervalTicks = 2;
    // A turn takes 8 ticks: b is met in tick 1 and again in tick 9.
    EXPECT_EQ(Fire(*saw), "1b10 8a10 9b10 ");

    const auto bee = Add<BeeWeaponConfiguration>();
    bee->AttackingSpeed = Fix::Ratio10(4);
    EXPECT_EQ(Fire(*bee), "3a10 ") << "It stings as soon as it touches";
}

TEST_F(WeaponEntities, StayForAWhile)
{
    const auto beam = Add<BeamLikeWeaponConfiguration>();
    beam->Collider = New<RayColliderConfiguration>(true);
    beam->MaxShootingTicks = 5;
    beam->DamageIntervalTicks = 2;
    // The first hit comes in tick 1 and then every second tick, up to the fifth and last.
    EXPECT_EQ(Fire(*beam), "1a10 3a10 5a10 ");

    const auto hail = Add<HailstormLikeWeaponConfiguration>();
    hail->Size = {List<Fix> {Fix::FromInt(4)}};
    hail->Collider = New<CircleColliderConfiguration>(true);
    hail->AttackingTicks = Stat({3});
    hail->DamageIntervalTicks = 2;
    EXPECT_EQ(Fire(*hail), "1a10 1b10 3a10 3b10 ");

    const auto pillar = Add<RockPillarLikeWeaponConfiguration>();
    pillar->Size = hail->Size;
    pillar->Collider = hail->Collider;
    pillar->AttackingTicks = Stat({2});
    pillar->DamageIntervalTicks = 2;
    pillar->MinimumDamageReduction = Fix::One;
    // The falloff is measured from the pillar: b is 2 across and 1.2 up, 4 + 1.44 = 5.44, and
    // takes 0.66 of 10, rounded to 7. The target a takes the full 10 although it isn't at the
    // centre either.
    EXPECT_EQ(Fire(*pillar), "1a10 1b7 ") << "5.44 is 0.34 of 4 squared";
}

TEST_F(WeaponEntities, BurstHarderTheLongerTheyGrew)
{
    const auto cactus = Add<CactusLikeWeaponConfiguration>();
    cactus->MinDamage = Stat({10});
    cactus->Damage = Stat({30});
    cactus->MinDamageRange = cactus->MaxDamageRange = Fix::One;
    cactus->SpawningTimeTicks = 2;
    cactus->GrowingTimeTicks = 10;
    Begin(*cactus);
    // Without the collision step nothing can set the cactus off while it grows. The first 2 of the
    // 7 ticks go to spawning, and half of the growth puts the damage midway between 10 and 30.
    for (int tick = 1; tick <= 7; ++tick)
        TickEntities();
    // The cactus chose its own place near the path, so the monster is moved to where it really is.
    Monster(0).Position = Weapon().Position;
    MoveAndCollide();
    EXPECT_EQ(Monster(0).Health(), 100 - 20) << "It grew for 5 ticks of 10";
    EXPECT_TRUE(Weapon().Done);
}

TEST_F(WeaponEntities, TakeTheirTargetBack)
{
    const auto teleport = Add<TeleportWeaponConfiguration>();
    teleport->TimeToTeleportTicks = 3;
    teleport->TeleportDistance = {List<Fix> {Fix::FromInt(4)}};
    Begin(*teleport);
    const FixVector2 place = Monster(0).Position;
    TickEntities();
    TickEntities();
    EXPECT_EQ(Monster(0).Position, place);
    // The third tick completes the time to teleport; up to then the target has not moved.
    TickEntities();
    EXPECT_NE(Monster(0).Position, place);
    // Disposing of the weapon has to take its marking off the monster, since a marked one is
    // refused as a target by other teleports.
    Weapon().Dispose();
    EXPECT_FALSE(Monster(0).HasMarking(HittableMarking::Teleporting));
}
