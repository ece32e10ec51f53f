/*
 * Estimates how hard levels and duels are by fighting many battles with decks taken from simulated
 * careers. The maker at the end only registers figures. The first figure that needs a result
 * triggers all battles of its kind, and later ones read the stored result. Battles run on several
 * threads, each seeded by its number, and are counted under a lock, so the outcome does not depend
 * on which thread fights which battle.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "Careers.h"
#include "Figures.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/Battles.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameServer/Social/InventedDeck.h"
#include "Support/ListSharedUtils.h"

#include <mutex>

using namespace GameLogic;

namespace {

constexpr int BattlesPerLevel = 300;
/// In each deck.
constexpr int TriedTowers = 3;
constexpr int Duels = 2000;

/// How many battles were fought, and how many were won.
struct Record {
    int Battles = 0;
    int Victories = 0;
    double Seconds = 0;

    // Zero when nothing was fought, which avoids a division by zero but looks like a level that is
    // always lost.
    double Percentage() const { return Battles > 0 ? 100.0 * Victories / Battles : 0; }
    double MeanSeconds() const { return Battles > 0 ? Seconds / Battles : 0; }
    void Count(const BattleSimulation& battle)
    {
        ++Battles;
        Victories += battle.IsVictory();
        Seconds += double(battle.CurrentTick()) / BattleSimulation::TicksPerSecond;
    }
};

// Results of the level battles. Even battles fill Levels; odd ones, with exchanged towers, fill
// Trials and TrialsByTower.
struct Balance {
    std::map<std::string, Record> Levels;
    Record Duels;
    /// Battles for comparing towers: all of a level, and those with a certain tower.
    std::map<std::string, Record> Trials;
    std::map<std::string, std::map<std::string, Record>> TrialsByTower;

    /// The percentage points by which the tower raises the rate of victories.
    double WorthOf(const std::string& tower) const
    {
        // Compares the tower's victories on each level with what the trials without it would have
        // won in as many battles. If a tower won 60 of its 100 trials on a level, and all 300
        // trials won 140, the other 200 won 80, so 40 were expected and the tower is worth 20
        // points. Comparing within a level keeps easy levels from flattering the towers tried
        // there.
        const auto trials = TrialsByTower.find(tower);
        double won = 0;
        double expected = 0;
        int battles = 0;
        for (const auto& [level, record] :
            trials != TrialsByTower.end() ? trials->second : std::map<std::string, Record>()) {
            const Record& all = Trials.at(level);
            const int others = all.Battles - record.Battles;
            // Without trials that lack the tower there is nothing to compare with, and the
            // division below would fail.
            if (others == 0)
                continue;
            won += record.Victories;
            expected += double(record.Battles) * (all.Victories - record.Victories) / others;
            battles += record.Battles;
        }
        return battles > 0 ? 100 * (won - expected) / battles : 0;
    }
};

/// Replaces the first cards, which are random, by towers that are not in the deck, at the same card levels.
void TryOtherTowers(List<CardDefinition>& deck, const LogicConfiguration& config, IRandom& random)
{
    const auto towers = config.Battle->Towers.Keys();
    ListSharedUtils::Shuffle(deck, random);
    for (int i = 0; i < TriedTowers; ++i) {
        // Starts with the card's own tower, which is in the deck, so at least one draw follows.
        // Earlier replacements are in the deck too, so the tried towers differ from each other.
        // The deck needs at least three cards, and some tower must be outside it, or the loop
        // would not end.
        CardConfigId tower = deck[i].ConfigId;
        while (GLH::Any(deck, [&](const CardDefinition& card) { return card.ConfigId == tower; }))
            tower = towers[random.NextInt(towers.Count())];
        deck[i].ConfigId = tower;
    }
}

/// Every battle starts like one of a career, but with another seed.
Balance Measure()
{
    // Points into the careers, which GetCareers keeps until the program ends.
    std::map<std::string, std::vector<const Career::Battle*>> battlesByLevel;
    for (const Career& career : GetCareers()) {
        for (const Career::Battle& battle : career.Battles)
            battlesByLevel[battle.Level.ToString()].push_back(&battle);
    }
    std::vector<std::string> levels;
    for (const auto& [level, battles] : battlesByLevel)
        levels.push_back(level);

    Balance balance;
    std::mutex lock;
    const int levelBattles = int(levels.size()) * BattlesPerLevel;
    RunSideBySide(2 * levelBattles, [&](const Ref<LogicConfiguration>& config, int number) {
        // Pairs of numbers share a level: 600 and 601 both give 300 after halving and thus the
        // second level, the first as a normal battle and the other as a trial.
        const std::string& level = levels[number / 2 / BattlesPerLevel];
        const bool isTrial = number % 2 == 1;
        DeterministicRandom random = DeterministicRandom::WithSeed(number + 1);
        // The key exists, since the levels were taken from this map, so the threads insert
        // nothing.
        const auto& battles = battlesByLevel[level];
        const Career::Battle& model = *battles[random.NextInt(int(battles.size()))];
        const auto data = model.Repeat();
        if (isTrial)
            TryOtherTowers(data->Deck.Cards, *config, random);
        // Handed over last, because the choice of the model and of the towers draws from the same
        // source first.
        data->Random = std::move(random);
        IBattleSimulationView view;
        const auto battle = Fight(config, data, view);

        const std::lock_guard guard(lock);
        (isTrial ? balance.Trials : balance.Levels)[level].Count(*battle);
        // TryOtherTowers left the tried towers in the first places of the deck. One battle counts
        // for all three of them.
        for (int i = 0; isTrial && i < TriedTowers; ++i)
            balance.TrialsByTower[data->Deck.Cards[i].ConfigId.ToString()][level].Count(*battle);
    });
    return balance;
}

/// Towers against the monster decks that the server invents.
Record MeasureDuels()
{
    Record record;
    std::mutex lock;
    RunSideBySide(Duels, [&](const Ref<LogicConfiguration>& config, int number) {
        DeterministicRandom random = DeterministicRandom::WithSeed(number + 1);
        const auto& careers = GetCareers();
        // The day is drawn from the length of the first career but used for any of them, so
        // careers must be equally long.
        const size_t day = random.NextInt(int(careers[0].Days.size()));
        const Career::Day& own = careers[random.NextInt(int(careers.size()))].Days[day];
        // Early days may have no monster deck yet. Such draws are dropped, so fewer than 2000
        // duels may be counted.
        if (own.MonsterDeck.IsEmpty())
            return;
        const auto data = New<PvpBattleData>();
        data->Deck.Cards = own.TowerDeck;
        data->DiscardHandEnabled = true;
        const auto opponent = New<OpponentData>();
        // Both decks come from the same evening of the same player, which keeps the opponent at
        // the player's own progress.
        opponent->MonsterDeck = GameServer::InventDeck(own.MonsterDeck, data->Deck, *config, 0, random);
        data->OpponentData = opponent;
        data->Random = std::move(random);
        IBattleSimulationView view;
        const auto battle = Fight(config, data, view);

        const std::lock_guard guard(lock);
        record.Count(*battle);
    });
    return record;
}

const Balance& GetBalance()
{
    // Measured once, on the first call, and shared by all figures of levels and towers.
    static const Balance balance = Measure();
    return balance;
}

const Record& GetDuels()
{
    static const Record duels = MeasureDuels();
    return duels;
}

/// How often levels and duels are won with the decks that players have by then, how long they take, and what each tower
/// adds to a deck.
const AddFigures BalanceFigures([] {
    std::vector<Figure> figures;
    // The search runs only when the figure is measured, so listing the figures fights no battle.
    // It yields null for a level that no career has reached, and the figure is then 0.
    const auto addBattles = [&](const std::string& name, std::function<const Record*()> find) {
        figures.push_back({"balance." + name, "% won", [find] { return find() ? find()->Percentage() : 0; }});
        figures.push_back({"balance." + name + "-seconds", "s", [find] { return find() ? find()->MeanSeconds() : 0; }});
    };
    const auto addLevel = [&](const LevelConfigId& level) {
        addBattles(level.ToString(), [id = level.ToString()] {
            const auto record = GetBalance().Levels.find(id);
            return record != GetBalance().Levels.end() ? &record->second : nullptr;
        });
    };
    const auto config = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    for (const LevelConfigId& level : config->Progression->MainLevels.Keys())
        addLevel(level);
    for (const auto& quest : config->Quests->Quests.Values()) {
        for (const LevelConfigId& level : quest->Levels.Keys())
            addLevel(level);
    }
    addBattles("duel", [] { return &GetDuels(); });
    for (const TowerConfigId& tower : config->Battle->Towers.Keys()) {
        const std::string id = tower.ToString();
        figures.push_back({"balance." + id, "points", [id] { return GetBalance().WorthOf(id); }});
    }
    return figures;
});

} // namespace
