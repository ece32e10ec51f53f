/*
 * Compares CollisionSimulation with a plain test of all pairs. Both sides get equal bodies, and
 * every contact moves a body at once, so a contact that is missing or out of order also changes
 * what follows. After each tick the two lists of contacts must be equal, and at the end the
 * positions, too.
 */
#include "GameLogic/Battle/Simulation/CollisionSimulation.h"

#include "GameLogic/Battle/Simulation/CollisionSolver.h"
#include "Support/DeterministicRandom.h"

#include <gtest/gtest.h>

using namespace GameLogic;

namespace {

using Contacts = std::vector<std::pair<int, int>>;

/// Moves as it is told and records its contacts.
class Body final : public ICollidable {
public:
    Body(int suid, FixVector2 position, const ColliderConfiguration& shape, Contacts& contacts)
        : ICollidable(Support::Suid(suid), EntityType::Monster, position), Shape(shape), _contacts(contacts)
    {
    }

    const ColliderConfiguration Shape;

    void Tick() override { }
    void OnCollision(ICollidable& other, FixVector2 displacement) override
    {
        // Pairs tested later in the same tick already see the new position, which is why their
        // order matters.
        Position += displacement;
        _contacts.emplace_back(Suid.ToInt(), other.Suid.ToInt());
    }

private:
    Contacts& _contacts;
};

// The second body may be a trigger, the first may not. A trigger pushes nobody; otherwise both
// move by about half in opposite directions. The contact of the first body is recorded first.
void Touch(Body& a, Body& b)
{
    const auto collision = CollisionSolver::DetermineCollision(a.Shape, a.Position, b.Shape, b.Position);
    if (!collision)
        return;
    // Dividing two Fix gives a little less than a half.
    const Fix share = b.Shape.IsTrigger ? Fix::Zero : Fix::One / Fix::Two;
    const FixVector2 displacement = collision->CalculateDisplacement();
    a.OnCollision(b, displacement * share);
    b.OnCollision(a, -displacement * share);
}

/// Tests all pairs in the order of the rules.
void TouchAll(std::vector<std::unique_ptr<Body>>& bodies, std::vector<std::unique_ptr<Body>>& triggers)
{
    for (size_t i = bodies.size(); i-- > 0;) {
        for (size_t j = triggers.size(); j-- > 0;)
            Touch(*bodies[i], *triggers[j]);
    }
    // Three bodies are tested as (1, 2), (0, 1), (0, 2). Counting down inside the condition keeps
    // the unsigned index from wrapping.
    for (size_t i = bodies.size(); i-- > 0;) {
        for (size_t j = i + 1; j < bodies.size(); ++j)
            Touch(*bodies[i], *bodies[j]);
    }
}

} // namespace

TEST(CollisionSimulation, FindsAllContactsInOrder)
{
    DeterministicRandom random = DeterministicRandom::WithSeed(1);
    Contacts found;
    Contacts expected;
    CollisionSimulation simulation;
    // The same bodies twice: the simulation moves the first ones, and the others are tested pair by pair.
    std::vector<std::unique_ptr<Body>> bodies[2];
    std::vector<std::unique_ptr<Body>> triggers[2];
    for (int i = 0; i < 120; ++i) {
        // Makes 30 triggers and 90 bodies. As 12 is a multiple of 4, all boxes below are triggers.
        const bool isTrigger = i % 4 == 0;
        const FixVector2 position {
            Fix::Random(random, Fix::FromInt(-40), Fix::FromInt(-30)), Fix::Random(random, Fix::Neg1, Fix::FromInt(9))};
        const Fix size = Fix::Random(random, Fix::Ratio10(1), i % 10 == 0 ? Fix::FromInt(3) : Fix::One);
        const ColliderConfiguration shape = i % 12 == 0
            ? ColliderConfiguration(BoxColliderConfiguration(isTrigger, size, size * 2))
            : CircleColliderConfiguration(isTrigger, size);
        // The random values are drawn before this loop, so both sides share them.
        for (int side = 0; side < 2; ++side) {
            auto& list = isTrigger ? triggers[side] : bodies[side];
            list.push_back(std::make_unique<Body>(i, position, shape, side == 0 ? found : expected));
        }
        simulation.CreateCollider(isTrigger ? *triggers[0].back() : *bodies[0].back(), shape);
    }
    for (int tick = 0; tick < 10; ++tick) {
        simulation.Tick();
        TouchAll(bodies[1], triggers[1]);
        ASSERT_EQ(found, expected) << "Tick " << tick;
    }
    // Guards against a test that passes because hardly anything touches.
    EXPECT_GT(found.size(), 1000u);
    for (size_t i = 0; i < bodies[0].size(); ++i)
        EXPECT_EQ(bodies[0][i]->Position, bodies[1][i]->Position);
}
