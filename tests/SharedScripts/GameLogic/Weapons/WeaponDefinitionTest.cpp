/*
 * Tests what weapon definitions work out before any weapon flies: damage, jump chances, whether a
 * target may be shot at, and where a weapon grows. Most tests register a weapon, wrap it in a
 * tower of its own and question the definition that tower holds. Monsters are spawned and moved by
 * hand to serve as targets. The last two tests turn to the shared helpers for pushing and for
 * splash damage, which need no definition.
 */
#include "../Battle/Simulation/MonsterFixture.h"
#include "GameLogic/Weapons/CactusLikeWeapon.h"
#include "GameLogic/Weapons/DirectionalArrowLikeWeapon.h"
#include "GameLogic/Weapons/LightningLikeWeapon.h"
#include "GameLogic/Weapons/RockLikeWeapon.h"
#include "GameLogic/Weapons/TeleportWeapon.h"
#include "GameLogic/Weapons/TomatoLikeWeapon.h"
#include "GameLogic/Weapons/WeaponHelper.h"

using namespace GameLogic;

namespace {

class Weapons : public MonsterFixture {
protected:
    /// The weapon of a tower of range 3.
    template <typename Definition, typename Configuration> Definition& DefineWeapon(const Configuration& weapon)
    {
        // Each call makes a new tower, so a test can change the weapon and define it again beside
        // the earlier one.
        const auto tower = AddTower("tower" + std::to_string(_towers.Count()), weapon);
        tower->MaxActiveWeapons = Stat({MaxWeapons});
        // The tower owns the weapon's definition, so it is kept here for as long as the returned
        // reference may be used. The cast below is unchecked: the caller has to name the type that
        // belongs to the configuration.
        _towers.Add(Define(*tower));
        return static_cast<Definition&>(*_towers.Last()->SpawningWeaponDefinition);
    }

    // Read when a weapon is defined, so it must be set before that. Zero sets no limit.
    int MaxWeapons = 0;

private:
    List<Ref<WeaponSpawningTowerDefinition>> _towers;
};

} // namespace

TEST_F(Weapons, HitLessAtTheEdge)
{
    const auto config = AddWeapon<TomatoLikeWeaponConfiguration>("tomato");
    config->Damage = Stat({10});
    config->CriticalHitDamage = Stat({15});
    EXPECT_FALSE(DefineWeapon<TomatoLikeWeaponDefinition>(*config).MinimumDamageData);
    config->MinimumDamageReduction = Fix::Ratio100(25);
    const auto& tomato = DefineWeapon<TomatoLikeWeaponDefinition>(*config);
    // A quarter less: 10 becomes 7.5 and is rounded to 8, 15 becomes 11.25 and is rounded to 11.
    EXPECT_EQ(tomato.MinimumDamageData->BaseAmount, 8);
    EXPECT_EQ(tomato.MinimumDamageData->CriticalHitAmount, 11);
}

TEST_F(Weapons, OfSpellsKnowNoTower)
{
    const auto config = AddWeapon<TomatoLikeWeaponConfiguration>("tomato");
    config->Damage = Stat({10, 20});
    // The null stands in the tower's place. Without one there is no range, and the first damage
    // value counts. The factor of 7 leaves the base damage at 10 and comes in when the hit is
    // calculated: 70.
    const auto tomato = config->CreateDefinition({nullptr, *Config, Fix::FromInt(7)});
    EXPECT_EQ(tomato->BaseDamage(), 10);
    EXPECT_EQ(tomato->ParentRange(), Fix::Zero);
    HitModifiers modifiers;
    const HitData& hit = static_cast<const TomatoLikeWeaponDefinition&>(*tomato).DamageData;
    EXPECT_EQ(Spawn(*AddMonster("ogre")).CalculateDamage(HitSourceType::Direct, hit, false, modifiers), 70);
}

TEST_F(Weapons, JumpLessAndLess)
{
    const auto config = AddWeapon<LightningLikeWeaponConfiguration>("lightning");
    EXPECT_THROW(DefineWeapon<LightningLikeWeaponDefinition>(*config).GetJumpChance(0), IndexOutOfRangeException);
    config->JumpChances = {Fix::Ratio10(8), Fix::Half};
    const auto& lightning = DefineWeapon<LightningLikeWeaponDefinition>(*config);
    EXPECT_EQ(lightning.JumpCount, 2);
    EXPECT_EQ(lightning.GetJumpChance(0), Fix::Ratio10(8));
    // Jumps past the end of the list take its last chance. With an empty list there is no last
    // one, hence the exception above.
    EXPECT_EQ(lightning.GetJumpChance(5), Fix::Half);
}

TEST_F(Weapons, FlyOnlyAtTargetsThatWillBeInReach)
{
    const auto config = AddWeapon<RockLikeWeaponConfiguration>("rock");
    config->Collider = New<CircleColliderConfiguration>();
    config->TicksToTargetPosition = 10;
    const auto& rock = DefineWeapon<RockLikeWeaponDefinition>(*config);
    PathingMonsterEntity& monster = Spawn(*AddMonster("ogre"));
    Tick(monster, 2);
    const auto canReach = [&](int y, int delay) { return rock.CanSpawn(FixVector2::FromInt(0, y), monster, delay); };
    EXPECT_TRUE(canReach(13, 0)) << "In ten ticks it will be 2.8 units away";
    // From 12 the monster will be 3.8 away, beyond the range of 3. Five more ticks of walking
    // bring it within reach.
    EXPECT_FALSE(canReach(12, 0));
    EXPECT_TRUE(canReach(12, 5));
    // A negative delay must not be taken off the flight time, or the monster would be expected
    // farther up its path and out of reach.
    EXPECT_TRUE(canReach(13, -5)) << "Nobody walks back";
}

TEST_F(Weapons, OfOneDirectionHitNobodyElse)
{
    PathingMonsterEntity& monster = Spawn(*AddMonster("ogre"));
    using enum Direction;
    for (const Direction direction : {Up, Down, Left, Right}) {
        const auto config = AddWeapon<DirectionalArrowLikeWeaponConfiguration>(ToText(direction));
        config->Direction = direction;
        // The angle is the full width, 40 degrees to either side. The diagonal at 45 degrees thus
        // falls between all four directions. Targets 50 units away still count despite the tower's
        // range of 3, so only the angle decides here.
        config->AngleDegrees = 80;
        const auto& arrow = DefineWeapon<DirectionalArrowLikeWeaponDefinition>(*config);
        const auto canHit = [&](int x, int y) {
            monster.Position = FixVector2::FromInt(x, y);
            return arrow.CanSpawn(FixVector2::Zero, monster, 0);
        };
        EXPECT_EQ(canHit(2, 50), direction == Up);
        EXPECT_EQ(canHit(2, -50), direction == Down);
        EXPECT_EQ(canHit(-50, 2), direction == Left);
        EXPECT_EQ(canHit(-50, -2), direction == Left);
        EXPECT_EQ(canHit(50, 2), direction == Right);
        EXPECT_FALSE(canHit(50, 50));
    }
}

TEST_F(Weapons, TeleportOnlyWhomTheyMay)
{
    const auto config = AddWeapon<TeleportWeaponConfiguration>("teleport");
    config->AllowedCategories = {MonsterCategory::Regular};
    const auto& teleport = DefineWeapon<TeleportWeaponDefinition>(*config);
    PathingMonsterEntity& monster = Spawn(*AddMonster("ogre"));
    const auto canTeleport
        = [&](const MonsterEntity& target) { return teleport.CanSpawn(FixVector2::FromInt(0, 16), target, 0); };
    EXPECT_TRUE(canTeleport(monster));
    // Marks the monster as already being teleported, so that a second weapon leaves it alone.
    monster.AddMarking(HittableMarking::Teleporting);
    EXPECT_FALSE(canTeleport(monster));
    // A new monster without the marking, so its category alone rules it out.
    EXPECT_FALSE(canTeleport(Spawn(*AddMonster("boss", MonsterCategory::Boss))));
}

TEST_F(Weapons, GrowOnTheNearestFreePlace)
{
    const auto config = AddWeapon<CactusLikeWeaponConfiguration>("cactus");
    // Waypoints lie at 18, 16 and so on. From 17.5 the range of 3 holds those at 18 and 16.
    const FixVector2 place {Fix::Zero, Fix::Ratio10(175)};
    struct Case {
        int MaxWeapons;
        int Places;
    };
    for (const Case& c : {Case {20, 14}, Case {3, 3}}) {
        MaxWeapons = c.MaxWeapons;
        // Places are tied to the definition, so each case needs a fresh one. There are 14 within
        // reach, and a lower weapon limit cuts that down to 3.
        auto& cactus = DefineWeapon<CactusLikeWeaponDefinition>(*config);
        IndexedSet<std::string> places;
        int i = 0;
        // The check has to come before GetPosition, which is told neither the tower's place nor
        // the battlefield and relies on what was found here.
        for (; cactus.CanSpawnSibling(place, *BattlefieldConfig); ++i) {
            const FixVector2 position = cactus.GetPosition(Suid(i), Random);
            // Places alternate between the two waypoints so that the last one is at 16. With 14
            // they start at 18, with 3 at 16. Rounding removes the small offset from the waypoint.
            EXPECT_EQ(Fix::RoundToInt(position.GetY()), i % 2 == c.Places % 2 ? 18 : 16) << i;
            places.Add(position.ToString());
        }
        EXPECT_EQ(i, c.Places);
        EXPECT_EQ(places.Count(), c.Places) << "Each has its own";
        EXPECT_THROW(cactus.GetPosition(Suid(99), Random), GameLogicException);
        // Places are held by the weapon's id, so removing weapon 1 frees its place for another.
        cactus.OnDespawn(Suid(1));
        EXPECT_TRUE(cactus.CanSpawnSibling(place, *BattlefieldConfig));
    }
    EXPECT_FALSE(DefineWeapon<CactusLikeWeaponDefinition>(*config).CanSpawnSibling(
        FixVector2::FromInt(20, 0), *BattlefieldConfig));
}

TEST_F(Weapons, PushByTheirType)
{
    const auto at = [](int x, int y) { return FixVector2::FromInt(x, y); };
    // Fixed-point square roots are not exact, so diagonal and scaled vectors are compared with a
    // tolerance.
    const auto isNear = [](FixVector2 a, double x, double y) {
        return std::abs(a.GetX().Double() - x) < 1e-3 && std::abs(a.GetY().Double() - y) < 1e-3;
    };
    EXPECT_TRUE(isNear(WeaponHelper::CalculateAwayPushVelocityExpensive(at(0, 0), at(0, 3), Fix::Half), 0, 0.5));
    EXPECT_TRUE(isNear(WeaponHelper::CalculateTowardsPushVelocityExpensive(at(0, 0), at(0, 3), Fix::Half), 0, -0.5));
    // The speed is cut to the distance of 3, as a pull of 4 would carry the target past the
    // source.
    EXPECT_EQ(WeaponHelper::CalculateTowardsPushVelocityExpensive(at(0, 0), at(0, 3), Fix::FromInt(4)), at(0, -3));
    EXPECT_TRUE(isNear(
        WeaponHelper::CalculatePerpendicularPushVelocityExpensive(at(0, 0), at(0, 3), Fix::One), 0.7071, -0.7071));
    EXPECT_EQ(
        WeaponHelper::CalculatePerpendicularPushVelocityExpensive(at(0, 0), at(0, 3), Fix::Zero), FixVector2::Zero);
}

TEST_F(Weapons, SplashWeakerTowardsTheEdge)
{
    const auto ogre = AddMonster("ogre");
    PathingMonsterEntity& main = Spawn(*ogre, {}, FixVector2::FromInt(1, 18));
    PathingMonsterEntity& other = Spawn(*ogre, {}, FixVector2::FromInt(-1, 18));
    HittablesTracker tracker;
    const CircleColliderConfiguration area(true, Fix::Two);
    tracker.TryAddHittables(
        CollisionTracker, area, FixVector2::FromInt(0, 18), EntityType::Weapon, CollisionLayers::Ground);
    TestHitSource source;
    const HitData full {.BaseAmount = 40, .HitIntervalTicks = 1};
    const HitData minimum {.BaseAmount = 20, .HitIntervalTicks = 1};
    EXPECT_TRUE(WeaponHelper::DoSplashHitWithFalloff(
        source, FixVector2::FromInt(0, 18), tracker, &main, full, minimum, Fix::Two, Random));
    EXPECT_EQ(main.Health(), 60);
    // The loss grows with the square of the distance: at 1 of 2 units a quarter of the difference
    // is lost, leaving 20 + 0.75 * 20 = 35. The main target is just as far out, but takes the full
    // 40.
    EXPECT_EQ(other.Health(), 65) << "Half way to the edge, three quarters of the difference";
    // The hit uses up the tracked monsters, so they have to be collected again before another one.
    EXPECT_TRUE(tracker.IsEmpty());
}
