/*
 * Lets 50 players live for 60 days each and keeps their careers for all later callers. It can also
 * set up a battle from a career again and fight it. RunSideBySide spreads numbered jobs over
 * several threads and returns only when all are done, which GetCareers relies on when it returns
 * the list.
 */
#include "Careers.h"

#include "Authoring/AuthoredConfiguration.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "LoyalPlayer.h"

#include <atomic>
#include <thread>

namespace GameLogic {

constexpr int Players = 50;
constexpr int Days = 60;

const std::vector<Career>& GetCareers()
{
    static const std::vector<Career> careers = [] {
        std::vector<Career> all(Players);
        RunSideBySide(Players, [&](const Ref<LogicConfiguration>& config, int number) {
            // Each job writes only its own element, and the vector has its full size from the
            // start, so no lock is needed.
            all[number] = LoyalPlayer(config, number + 1).Live(Days);
        });
        return all;
    }();
    return careers;
}

// Leaves the random state and the player's actions as they are in new data, so the battle is
// fought anew and not replayed.
Ref<BattleData> Career::Battle::Repeat() const
{
    const auto data = New<MainLevelBattleData>();
    data->LevelId = Level;
    data->Deck.Cards = Deck;
    data->JokerData = JokerData;
    data->DiscardHandEnabled = DiscardHandEnabled;
    return data;
}

// The battle is created with a reference to the view, so the caller should keep the view for as
// long as the battle.
std::unique_ptr<BattleSimulation> Fight(
    const Ref<LogicConfiguration>& config, const Ref<BattleData>& data, IBattleSimulationView& view)
{
    auto battle = CreateBattleSimulation(view, New<IBattleDataRecorder>(), data, config);
    SensiblePlayer(config).Play(*battle, *data);
    return battle;
}

void RunSideBySide(int count, const std::function<void(const Ref<LogicConfiguration>& config, int number)>& function)
{
    std::atomic<int> next = 0;
    const auto run = [&] {
        const auto config = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
        // Each number is handed out once, and a thread ends when it draws one that is not below
        // the count.
        for (int number = next++; number < count; number = next++)
            function(config, number);
    };
    // The threads are joined when this goes out of scope. As it is declared last, that happens
    // before the counter and the function they use are gone.
    std::vector<std::jthread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        threads.emplace_back(run);
}

} // namespace GameLogic
