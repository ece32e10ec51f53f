#include "GameLogic/Battle/Simulation/TowerEntity.h"

#include "GameLogic/Weapons/ArrowLikeWeapon.h"
#include "MonsterFixture.h"

using namespace GameLogic;

using TowerEntities = MonsterFixture;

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
