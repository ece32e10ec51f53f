/*
 * Checks how a tower marks its target and when it may still change it. The towers are created
 * directly with the fixture as their simulation and are ticked by hand, while the monsters are not
 * ticked and stay where they are.
 */
#include "GameLogic/Battle/Simulation/TowerEntity.h"

#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Weapons/ArrowLikeWeapon.h"
#include "MonsterFixture.h"

using namespace GameLogic;

using TowerEntities = MonsterFixture;

// The second tick must not mark the same target again, hence the exact count of 1.
TEST_F(TowerEntities, MarkTheirTargetUntilTheyLeave)
{
    const auto arrow = AddWeapon<ArrowLikeWeaponConfiguration>("arrow");
    arrow->ShowCrosshairOnTarget = true;
    const MonsterEntity& monster = Spawn(*AddMonster("ogre"));
    ITowerView view;
    ITowerDataRecorder recorder;
    const auto tower = TowerEntity::CreateTower(
        Suid(99), *this, Define(*AddTower("archer", *arrow)), view, recorder, monster.Position, false);
    tower->Tick();
    tower->Tick();
    EXPECT_EQ(monster.GetMarkingCount(HittableMarking::CrosshairTarget), 1);
    tower->Remove();
    tower->Dispose();
    EXPECT_FALSE(monster.HasMarking(HittableMarking::CrosshairTarget));
}

TEST_F(TowerEntities, AimAnewWhileThereIsTime)
{
    TargetingConfiguration& targeting = *Battle().TargetingConfigurations.GetAt(0).Value;
    targeting.UseEstimatedHealthForAliveCheck = true;
    targeting.TicksBeforeShootingWhenTargetBecomesLocked = 3;
    const auto archer = AddTower("archer", *AddWeapon<ArrowLikeWeaponConfiguration>("arrow"));
    MonsterEntity& first = Spawn(*AddMonster("ogre"));
    const MonsterEntity& second = Spawn(*AddMonster("troll"));
    struct : ITowerView {
        void UpdateTarget(Suid suid, int) override { Target = suid; }
        Suid Target;
    } view;
    ITowerDataRecorder recorder;
    constexpr int LoadingTicks = 5;
    // The target locks 3 ticks before the shot. After 2 of 5 ticks there are 3 left and the tower
    // still turns to the second monster; after 3 ticks it keeps the first.
    for (const int ticksLeft : {3, 2}) {
        const auto tower
            = TowerEntity::CreateTower(Suid(99), *this, Define(*archer), view, recorder, first.Position, false);
        for (int tick = 0; tick < LoadingTicks - ticksLeft; ++tick)
            tower->Tick();
        EXPECT_EQ(view.Target, first.Suid);
        // So many announced hits make the first monster count as dead by its estimated health.
        first.AddMarkingCount(HittableMarking::TargetedByWeapon, 1000);
        tower->Tick();
        EXPECT_EQ(view.Target, ticksLeft == 3 ? second.Suid : first.Suid);
        // Both rounds share the monsters, so the marks must go again.
        first.AddMarkingCount(HittableMarking::TargetedByWeapon, -1000);
    }
}
