/*
 * Checks the geometry under a battle: how a path is cut into waypoints, how far monsters may step
 * aside there, and when two colliders overlap and how far they are pushed apart. Battlefields are
 * built in code, prepared by Init and read back through WaypointsByPath, while the collision
 * solver is called directly with shapes and positions. Coordinates are mostly written in tenths
 * through At, so 39 stands for 3.9 units.
 */
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/Simulation/CollisionSolver.h"

#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

FixVector2 At(int tenthsX, int tenthsY)
{
    return {Fix::Ratio10(tenthsX), Fix::Ratio10(tenthsY)};
}

BattlefieldConfiguration MakeBattlefield(List<FixVector2> path)
{
    BattlefieldConfiguration battlefield;
    battlefield.Paths = {std::move(path)};
    return battlefield;
}

// Takes a copy, so the caller can change its battlefield and ask again. The second Init must
// replace the waypoints of the first: there is still one path.
List<Waypoint> WaypointsOf(BattlefieldConfiguration battlefield)
{
    battlefield.Init();
    battlefield.Init();
    EXPECT_EQ(battlefield.WaypointsByPath.Count(), 1);
    return battlefield.WaypointsByPath.First();
}

/// How many steps a monster can go to that side of the waypoint, up to 9.
int RoomOf(const Waypoint& waypoint, int side)
{
    int offset = 0;
    // GetPositionByOffset stops moving once the room is used up, so two equal positions mark the
    // end. With side -1 the loop may stop at -3, and -3 * -1 gives 3.
    while (offset != 9 * side && waypoint.GetPositionByOffset(offset + side) != waypoint.GetPositionByOffset(offset))
        offset += side;
    return offset * side;
}

} // namespace

TEST(Battlefield, CutsPathsIntoWaypointsTwoUnitsApart)
{
    struct Case {
        int TenthsLong;
        int Waypoints;
    };
    // 5 units give waypoints at 0, 2, 4 and 5: a rest of one unit still gets its own, while a path
    // of 0.9 has only one.
    for (const Case& c : {Case {40, 3}, Case {9, 1}, Case {10, 2}, Case {50, 4}})
        EXPECT_EQ(WaypointsOf(MakeBattlefield({At(0, 0), At(c.TenthsLong, 0)})).Count(), c.Waypoints) << c.TenthsLong;

    // The corner belongs to both parts but counts once: 3 + 3 - 1 = 5 waypoints.
    const List<Waypoint> waypoints = WaypointsOf(MakeBattlefield({At(40, 0), At(0, 0), At(0, -40)}));
    ASSERT_EQ(waypoints.Count(), 5);
    EXPECT_EQ(waypoints[1].Position, At(20, 0));
    EXPECT_EQ(waypoints[2].Position, At(0, 0));
    EXPECT_EQ(waypoints[4].Position, At(0, -40));
    // Monsters that walk to the left have their first step to the side below the path.
    EXPECT_LT(waypoints[0].GetPositionByOffset(1).GetY(), Fix::Zero);
    EXPECT_EQ(waypoints[0].GetPositionByOffset(1).GetX(), waypoints[0].Position.GetX());
    EXPECT_EQ(RoomOf(waypoints[1], 1), 9);
    EXPECT_EQ(RoomOf(waypoints[4], 1), 3) << "There is little room at the castle";
    EXPECT_EQ(RoomOf(waypoints[4], -1), 3);

    const List<Waypoint> point = WaypointsOf(MakeBattlefield({At(10, 20)}));
    ASSERT_EQ(point.Count(), 1);
    EXPECT_EQ(point[0].DistanceToNextPoint, FixVector2::LengthExpensive(FixVector2::Down));
}

TEST(Battlefield, WaypointsKeepClearOfObstacles)
{
    // Monsters walk down, so their offsets count to the right.
    BattlefieldConfiguration battlefield = MakeBattlefield({At(0, 40), At(0, 0)});
    // 3.9 - 2.4 leaves 1.5 units to the side, which is room for 3 steps.
    battlefield.TowerSlots = {{At(39, 40)}};
    EXPECT_EQ(RoomOf(WaypointsOf(battlefield)[0], 1), 3) << "A tower and a monster need 2.4 units between them";
    EXPECT_EQ(RoomOf(WaypointsOf(battlefield)[0], -1), 9);

    battlefield.TowerSlots = {{At(40, 40)}};
    EXPECT_EQ(RoomOf(WaypointsOf(battlefield)[0], 1), 9) << "Too far away to be looked at";

    battlefield.TowerSlots = {{At(5, 40)}};
    EXPECT_EQ(RoomOf(WaypointsOf(battlefield)[0], 1), 0) << "The middle of the path is always free";

    battlefield.TowerSlots.Clear();
    battlefield.DangerAreas = {{At(-70, 20), At(-20, 60)}};
    EXPECT_EQ(RoomOf(WaypointsOf(battlefield)[0], -1), 2) << "Only the part that hurts counts, from -2.5 on";
}

TEST(CollisionSolver, TellsWhichShapesOverlap)
{
    const auto circle = [](int tenths) { return CircleColliderConfiguration(true, Fix::Ratio10(tenths)); };
    const BoxColliderConfiguration box(true, Fix::FromInt(4), Fix::FromInt(2));
    const RayColliderConfiguration ray(true, FixVector2::Right, Fix::FromInt(10), Fix::One);
    struct Case {
        // Stored as the base type, so the solver tells a shape by the fields of the base alone.
        ColliderConfiguration First;
        ColliderConfiguration Second;
        FixVector2 Offset;
        bool Overlap;
    };
    // Circles of radius 1 and 2 only touch at 3.0, which is no overlap. At (2.8, 1.8) the circle
    // is about 1.13 away from the corner (2, 1) and misses it. The ray from -11.6 ends at -1.6,
    // short of the circle's edge at -1. Two rays that just touch, 0.5 + 0.5 = 1.0, do overlap.
    for (const Case& c : std::initializer_list<Case> {
             {circle(10), circle(20), At(30, 0), false},
             {circle(10), circle(20), At(29, 0), true},
             {circle(10), box, At(30, 0), false},
             {circle(10), box, At(29, 10), true},
             {circle(10), box, At(28, 18), false},
             {box, box, At(40, 0), false},
             {box, box, At(39, 19), true},
             {ray, circle(10), At(-50, 14), true},
             {ray, circle(10), At(-50, 15), false},
             {ray, circle(10), At(-116, 0), false},
             {ray, box, At(-50, 14), true},
             {ray, box, At(-50, 16), false},
             {ray, ray, At(0, 10), true},
             {ray, ray, At(0, 11), false},
         }) {
        const auto there = CollisionSolver::DetermineCollision(c.First, c.Offset, c.Second, FixVector2::Zero);
        const auto back = CollisionSolver::DetermineCollision(c.Second, FixVector2::Zero, c.First, c.Offset);
        const std::string name = ToText(c.First.Type) + ToText(c.Second.Type) + c.Offset.ToString();
        EXPECT_EQ(there.has_value(), c.Overlap) << name;
        // An ASSERT, because back is dereferenced below.
        ASSERT_EQ(back.has_value(), c.Overlap) << name;
        if (there) {
            EXPECT_EQ(there->DistanceVector, -back->DistanceVector) << name;
        }
    }
}

TEST(CollisionSolver, PartsTwoBodiesByHalfOfTheirOverlap)
{
    const CircleColliderConfiguration body(false, Fix::One);
    // Two radii of 1 at a distance of 1.6 overlap by 0.4; half of that moves the first body 0.2 to
    // the left.
    const auto apart = CollisionSolver::DetermineCollision(body, At(0, 0), body, At(16, 0))->CalculateDisplacement();
    EXPECT_NEAR(apart.GetX().Double(), -0.2, 1e-3);
    const auto same = CollisionSolver::DetermineCollision(body, At(3, 3), body, At(3, 3))->CalculateDisplacement();
    EXPECT_NEAR(same.GetX().Double(), 1, 1e-3) << "Bodies in the same place part along the x axis";
}

TEST(ColliderConfiguration, TakesANewSize)
{
    const BoxColliderConfiguration box(true, Fix::FromInt(4), Fix::FromInt(2));
    // The size is the new width, and the height keeps its ratio: 2 * 10 / 4 = 5. For a ray the
    // size is the full width, so 1 gives a half width of 0.5.
    const ColliderConfiguration larger = box.WithSize(Fix::FromInt(10));
    EXPECT_EQ(larger.Width, Fix::FromInt(10));
    EXPECT_NEAR(larger.Height.Double(), 5, 1e-6);
    EXPECT_TRUE(larger.IsTrigger);
    EXPECT_EQ(RayColliderConfiguration(false, FixVector2::Up, Fix::Two).WithSize(Fix::One).HalfWidth, Fix::Half);
}
