/*
 * Checks how PoolManager makes, hands out, takes back and clears copies of a template. The
 * component under test counts its living instances in a static, and the tests read the pool's work
 * from that number. Counting also runs a frame, so it moves tasks on and lets destroyed copies go.
 */
#include "QorCore/Pools/PoolManager.h"

#include "Engine/Data/Describe.h"
#include "Engine/TestWorld.h"
#include "QorCore/LogRecorder.h"
#include "QorCore/Tasks/TaskManager.h"

using namespace Engine;
using namespace QorCore;

namespace {

class Arrow : public Component {
    DESCRIBED_CLASS(Arrow, Component);

public:
    static inline int Count = 0;
    Arrow() { ++Count; }
    ~Arrow() override { --Count; }
};

DESCRIBE_CLASS(Arrow) { }

class PoolTest : public testing::Test {
protected:
    // The count outlives a test, so it starts again from zero here, before a template is made.
    PoolTest() { Arrow::Count = 0; }

    const Arrow& MakeTemplate(const std::string& name)
    {
        // The scale of 3 differs from the default, so that a copy's scale of one must have been
        // set when it was handed out.
        world.AddFile(name + ".tree", name + " scale=3 + Arrow");
        return *world.Resources().Load<Arrow>(name);
    }

    /// Those that exist, without the template.
    int CountCopies()
    {
        world.Frame();
        return Arrow::Count - 1;
    }

    TestWorld world;
    SceneObject& persistent = SceneObject::Create("Persistent");
    SceneObject& field = SceneObject::Create("Field");
};

} // namespace

TEST_F(PoolTest, HandsOutIdleCopiesAgain)
{
    const Arrow& prefab = MakeTemplate("arrow");
    // A size of 0 still makes one copy. Asking again with 2 fills up to two and doesn't add two.
    PoolManager::CreatePool(prefab, PoolGroup::MultipleBattles, 0);
    EXPECT_EQ(CountCopies(), 1);
    PoolManager::CreatePool(prefab, PoolGroup::MultipleBattles, 2);
    EXPECT_EQ(CountCopies(), 2);

    field.SetPosition({10, 0, 0});
    Handle<Arrow> first = PoolManager::GetFromPool(prefab, field, {1, 2, 7}, Quaternion());
    EXPECT_TRUE(first->IsActiveAndEnabled());
    // The parent's 10 is added to x, and the z of 7 is dropped.
    EXPECT_EQ(first->Object().Position(), Vector3(11, 2, 0));
    EXPECT_EQ(first->Object().LocalScale(), Vector3::One);
    // Without a parent the copy is handed out inactive.
    EXPECT_FALSE(PoolManager::GetFromPool(prefab).IsActiveAndEnabled());
    PoolManager::GetFromPool(prefab);
    EXPECT_EQ(CountCopies(), 3);

    PoolManager::ReturnToPool(first, prefab);
    EXPECT_FALSE(first->IsActiveAndEnabled());
    EXPECT_EQ(&PoolManager::GetFromPool(prefab), first.Get());

    // An idle copy was destroyed.
    PoolManager::ReturnToPool(first, prefab);
    DestroyNow(&first->Object());
    EXPECT_TRUE(PoolManager::GetFromPool(prefab).IsAlive());
    PoolManager::ReturnToPool(first, prefab);
}

TEST_F(PoolTest, ClearsWhatOneBattleLeaves)
{
    LogRecorder log;
    const Arrow& prefab = MakeTemplate("arrow");
    Handle<Arrow> used = PoolManager::GetFromPool(prefab);
    // The pool began with the copy handed out above, which doesn't count towards the five idle
    // ones: six in all. It also keeps its first group, so clearing MultipleBattles changes
    // nothing.
    PoolManager::CreatePool(prefab, PoolGroup::MultipleBattles, 5);
    PoolManager::ClearPools(PoolGroup::MultipleBattles);
    EXPECT_EQ(CountCopies(), 6);
    PoolManager::ClearPools(PoolGroup::SingleBattle);
    EXPECT_EQ(CountCopies(), 1);

    // Its pool is gone, so the copy is destroyed instead of kept.
    PoolManager::ReturnToPool(used, prefab);
    EXPECT_EQ(log.Take(),
        "Trying to return to pool an object that belongs to no pools (prefab: arrow (Arrow), instance: arrow "
        "(Arrow))\n");
    EXPECT_EQ(CountCopies(), 0);
}

TEST_F(PoolTest, FillsOverSeveralFrames)
{
    const Arrow& prefab = MakeTemplate("arrow");
    const auto fill = [&](int size) {
        TaskManager::Run("fill", &field.Add<Component>(),
            PoolManager::CreatePoolAsync(const_cast<Arrow&>(prefab), PoolGroup::SingleBattle, size));
    };
    fill(10);
    // Three copies are made at once and three more in each frame, until the tenth.
    EXPECT_EQ(Arrow::Count - 1, 3);
    for (const int count : {6, 9, 10, 10})
        EXPECT_EQ(CountCopies(), count);
    fill(10);
    EXPECT_EQ(CountCopies(), 11);

    // No copy is made for a cleared pool.
    fill(30);
    PoolManager::ClearPool(prefab);
    EXPECT_EQ(CountCopies(), 0);
    // A second frame, in case the task would still go on.
    EXPECT_EQ(CountCopies(), 0);
}
