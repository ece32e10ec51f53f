#include "Authoring/AuthoredConfiguration.h"
#include "Figures.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "SharedScripts/GameLogic/Battle/Simulation/SensiblePlayer.h"
#include "Support/ListSharedUtils.h"

#include <atomic>
#include <mutex>
#include <thread>

using namespace GameLogic;

namespace {

constexpr int BattlesPerLevel = 300;

/// Battles with something, and how many of them were won.
struct Record {
    int Battles = 0;
    int Victories = 0;
    double Seconds = 0;

    double Percentage() const { return Battles > 0 ? 100.0 * Victories / Battles : 0; }
};

struct Balance {
    std::map<std::string, Record> Levels;
    /// By tower, then by level.
    std::map<std::string, std::map<std::string, Record>> Towers;

    /// How many battles in a hundred are won more with the tower than without it, in the levels where it is met.
    double WorthOf(const std::string& tower) const
    {
        const auto records = Towers.find(tower);
        double won = 0;
        double expected = 0;
        int battles = 0;
        for (const auto& [level, record] :
            records != Towers.end() ? records->second : std::map<std::string, Record>()) {
            const Record& all = Levels.at(level);
            const int others = all.Battles - record.Battles;
            if (others == 0)
                continue;
            won += record.Victories;
            expected += double(record.Battles) * (all.Victories - record.Victories) / others;
            battles += record.Battles;
        }
        return battles > 0 ? 100 * (won - expected) / battles : 0;
    }
};

/// A level, and how many main levels a player has behind him when he comes to it.
struct Stage {
    LevelConfigId Level;
    int LevelIndex;
};

std::vector<Stage> AllStages(const LogicConfiguration& config)
{
    std::vector<Stage> stages;
    for (const LevelConfigId& level : config.Progression->MainLevels.Keys())
        stages.push_back({level, int(stages.size())});
    // Quests open one after the other, and between two levels of a quest the player goes on.
    int firstIndex = config.Quests->LevelUnlocked;
    for (const auto& quest : config.Quests->Quests.Values()) {
        int index = firstIndex++;
        for (const LevelConfigId& level : quest->Levels.Keys()) {
            stages.push_back({level, index});
            index += 2;
        }
    }
    return stages;
}

/// The deck that a player has by then: the first cards, of which better ones have replaced some, at the card levels
/// that the rewards up to there pay.
List<CardDefinition> DeckFor(int levelIndex, const LogicConfiguration& config, DeterministicRandom& random)
{
    List<TowerConfigId> cards;
    for (const CardConfigId& card : config.Progression->StartingCards)
        cards.Add(card.AsTowerConfigId());
    ListSharedUtils::Shuffle(cards, random);
    const RarityType highest = RarityType(std::min(levelIndex / 4, int(RarityType::Legendary)));
    const auto towers = config.Battle->Towers.Keys();
    for (int found = std::min(levelIndex / 2, cards.Count()); found > 0;) {
        const TowerConfigId tower = towers[random.NextInt(towers.Count())];
        if (cards.Contains(tower) || config.Battle->GetTowerConfiguration(tower)->Rarity > highest)
            continue;
        cards[--found] = tower;
    }
    List<CardDefinition> deck;
    for (const TowerConfigId& card : cards)
        deck.Add({card, 1 + levelIndex / 4});
    return deck;
}

Ref<MainLevelBattleData> MakeBattle(const Stage& stage, const LogicConfiguration& config, int seed)
{
    const BattleConfiguration& battle = *config.Battle;
    const auto data = New<MainLevelBattleData>();
    data->LevelId = stage.Level;
    data->Random = DeterministicRandom::WithSeed(seed);
    data->Deck.Cards = DeckFor(stage.LevelIndex, config, data->Random);
    data->DiscardHandEnabled = stage.LevelIndex >= battle.DiscardHandLevelUnlocked;
    data->JokerData.JokersEnabled = stage.LevelIndex >= battle.Jokers->LevelUnlocked;
    data->JokerData.DrawChanceStartingValue = battle.Jokers->BaseDrawChance;
    return data;
}

Balance PlayAllLevels()
{
    Balance balance;
    std::mutex lock;
    std::atomic<int> next = 0;
    const auto play = [&] {
        // Each thread has a configuration of its own, for its caches are not shared.
        const auto config = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
        SensiblePlayer player(config);
        const std::vector<Stage> stages = AllStages(*config);
        for (int i = next++; i < int(stages.size()) * BattlesPerLevel; i = next++) {
            const std::string level = stages[i / BattlesPerLevel].Level.ToString();
            const auto data = MakeBattle(stages[i / BattlesPerLevel], *config, i + 1);
            IBattleSimulationView view;
            const auto battle = CreateBattleSimulation(view, New<IBattleDataRecorder>(), data, config);
            player.Play(*battle, *data);

            const std::lock_guard guard(lock);
            const auto count = [&](Record& record) {
                ++record.Battles;
                record.Victories += battle->IsVictory();
                record.Seconds += double(battle->CurrentTick()) / BattleSimulation::TicksPerSecond;
            };
            count(balance.Levels[level]);
            for (const CardDefinition& card : data->Deck.Cards)
                count(balance.Towers[card.ConfigId.ToString()][level]);
        }
    };
    std::vector<std::thread> threads;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        threads.emplace_back(play);
    for (std::thread& thread : threads)
        thread.join();
    return balance;
}

const Balance& GetBalance()
{
    static const Balance balance = PlayAllLevels();
    return balance;
}

/// How often each level is won and how long it takes, and what each tower adds to a deck.
const AddFigures BalanceFigures([] {
    std::vector<Figure> figures;
    const auto config = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    for (const Stage& stage : AllStages(*config)) {
        const std::string id = stage.Level.ToString();
        figures.push_back({"balance." + id, "% won", [id] { return GetBalance().Levels.at(id).Percentage(); }});
        figures.push_back({"balance." + id + "-seconds", "s", [id] {
                               const Record& record = GetBalance().Levels.at(id);
                               return record.Seconds / record.Battles;
                           }});
    }
    for (const TowerConfigId& tower : config->Battle->Towers.Keys()) {
        const std::string id = tower.ToString();
        figures.push_back({"balance." + id, "points", [id] { return GetBalance().WorthOf(id); }});
    }
    return figures;
});

} // namespace
