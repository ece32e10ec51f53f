/*
 * Lives the simulated careers, repeats their battles and spreads such work over the processors.
 * GetCareers keeps its results, so the costly simulation runs once for each skill. RunSideBySide
 * underlies both the careers and the battles that other benchmarks fight with them.
 */
#include "Careers.h"

#include "Authoring/AuthoredConfiguration.h"
#include "ClumsyPlayer.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "LoyalPlayer.h"
#include "SharedScripts/GameLogic/Battle/Simulation/SensiblePlayer.h"

#include <atomic>
#include <thread>

namespace GameLogic {

constexpr int Players = 50;
constexpr int Days = 60;
constexpr int DaysOfNewcomers = 2;

static std::vector<Career> Live(int days, Skill skill)
{
    std::vector<Career> careers(Players);
    RunSideBySide(Players, [&](const Ref<LogicConfiguration>& config, int number) {
        // The list has its full size beforehand and each number writes only its own element, so no
        // lock is needed.
        careers[number] = LoyalPlayer(config, number + 1, skill).Live(days);
    });
    return careers;
}

const std::vector<Career>& GetCareers(Skill skill)
{
    if (skill == Skill::Clumsy) {
        // Separate statics, so asking for one skill does not live the careers of the other.
        static const std::vector<Career> newcomers = Live(DaysOfNewcomers, skill);
        return newcomers;
    }
    static const std::vector<Career> careers = Live(Days, skill);
    return careers;
}

Ref<BattleData> Career::Battle::Repeat() const
{
    // Leaves the random source to the caller, who must set it before the fight.
    const auto data = New<MainLevelBattleData>();
    data->LevelId = Level;
    data->Deck.Cards = Deck;
    data->JokerData = JokerData;
    data->DiscardHandEnabled = DiscardHandEnabled;
    return data;
}

std::unique_ptr<BattleSimulation> Fight(
    const Ref<LogicConfiguration>& config, const Ref<BattleData>& data, IBattleSimulationView& view, Skill skill)
{
    auto battle = CreateBattleSimulation(view, New<IBattleDataRecorder>(), data, config);
    if (skill == Skill::Clumsy)
        ClumsyPlayer(config, data->Random.GetState()).Play(*battle, *data);
    else
        SensiblePlayer(config).Play(*battle, *data);
    return battle;
}

void RunSideBySide(int count, const std::function<void(const Ref<LogicConfiguration>& config, int number)>& function)
{
    std::atomic<int> next = 0;
    const auto run = [&] {
        const auto config = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
        // The shared counter gives each number to exactly one thread, and whichever is free takes
        // the next, so long tasks hold up nobody else.
        for (int number = next++; number < count; number = next++)
            function(config, number);
    };
    // These threads join when the list is destroyed, so the function returns only after all work
    // is done, while the counter still exists.
    std::vector<std::jthread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        threads.emplace_back(run);
}

} // namespace GameLogic
