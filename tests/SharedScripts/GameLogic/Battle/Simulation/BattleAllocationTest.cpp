/*
 * Plays a whole battle and checks that a tick allocates memory only when it creates a monster, a
 * weapon or a new hand. A sanitizer hook counts the allocations and the view counts what is new;
 * the loop compares both for each tick. Without a sanitizer the test is skipped.
 */
#include "../../TestConfiguration.h"
#include "BattlePlayer.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"

#include <gtest/gtest.h>

/// Reports every allocation; only there with sanitizers.
extern "C" __attribute__((weak)) int __sanitizer_install_malloc_and_free_hooks(
    void (*onMalloc)(const volatile void*, size_t), void (*onFree)(const volatile void*));

using namespace GameLogic;

namespace {

// Global because the hook is a plain function pointer and its lambda cannot capture; thread_local
// keeps out what other threads allocate.
thread_local int Allocations = 0;

/// Counts new entities and hands.
class News final : public IBattleSimulationView {
public:
    int Count = 0;

    IMonsterView& CreateMonster(Suid suid, const MonsterDefinition& definition, FixVector2 position) override
    {
        ++Count;
        return IBattleSimulationView::CreateMonster(suid, definition, position);
    }
    IWeaponView& CreateWeapon(
        Suid suid, const WeaponDefinition& definition, FixVector2 position, FixVector2 targetPosition) override
    {
        ++Count;
        return IBattleSimulationView::CreateWeapon(suid, definition, position, targetPosition);
    }
    void NewHand(const List<CardDefinition>&, int, int) override { ++Count; }
};

} // namespace

TEST(BattleAllocation, HappensOnlyWhenSomethingIsNew)
{
    // A weak function that nothing defines has a null address.
    if (!__sanitizer_install_malloc_and_free_hooks)
        GTEST_SKIP();
    const Ref<LogicConfiguration> config = ReadTestConfiguration();
    LevelConfiguration& level = *config->Progression->MainLevels.GetAt(0).Value;
    AddAllMonsters(level, *config);
    const auto data = New<MainLevelBattleData>();
    data->LevelId = level.Id;
    PrepareBattle(*data, *config, 1, 8, 4);
    News news;
    const auto battle = CreateBattleSimulation(news, New<IBattleDataRecorder>(), data, config);
    BattlePlayer player(1);
    __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t) { ++Allocations; }, [](const volatile void*) {});
    int quietTicks = 0;
    int expectedAllocations = 0;
    battle->Start();
    while (!battle->IsOver()) {
        player.ActIfPossible(*battle, *data);
        const int count = news.Count;
        // Reset after the player has acted, so that only the tick itself is counted.
        Allocations = 0;
        battle->Tick();
        if (news.Count != count) {
            expectedAllocations += Allocations;
            continue;
        }
        EXPECT_EQ(Allocations, 0) << "Tick " << battle->CurrentTick();
        ++quietTicks;
    }
    // Without these two checks a battle that ended at once, or a hook that never fired, would
    // pass.
    EXPECT_GT(quietTicks, 100);
    EXPECT_GT(expectedAllocations, 0) << "They are counted";
}
