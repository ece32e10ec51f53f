/*
 * Turns the simulated careers into figures about progress, difficulty and income. The maker at the
 * end reads the configuration to learn which levels and emblems exist and registers a function for
 * each figure. Most of these functions take one number from each career and combine them with Mean
 * or Median. First tries are the exception: they fight further battles, whose results are kept for
 * each skill. The careers themselves are lived only when the first figure asks for them.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "Careers.h"
#include "Figures.h"
#include "GameLogic/Battle/Simulation/Battles.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "Support/Text.h"

#include <algorithm>
#include <limits>
#include <mutex>
#include <set>
#include <span>

using namespace GameLogic;

namespace {

constexpr int DaysOfWeek = 7;
// Sixty days make eight full weeks and four days of a ninth. A tenth would be empty, and the
// weekly figures read the last day of their week.
constexpr int Weeks = 9;
constexpr int LevelsOfNewcomers = 15;

// The function may return whole numbers or fractions; the sum is a double, so nothing is rounded
// before the division.
template <typename Function> double Mean(Function valueOf, Skill skill = Skill::Sensible)
{
    double sum = 0;
    for (const Career& career : GetCareers(skill))
        sum += valueOf(career);
    return sum / double(GetCareers(skill).size());
}

template <typename Function> double Median(Function valueOf)
{
    std::vector<int> values;
    for (const Career& career : GetCareers())
        values.push_back(valueOf(career));
    // Sorts only as far as the middle needs. With an even number of players this is the upper of
    // the two middle values: the 26th smallest of 50.
    std::nth_element(values.begin(), values.begin() + values.size() / 2, values.end());
    return values[values.size() / 2];
}

/// The first day on which the condition holds, counted from 1; the number of days plus one when it never does.
template <typename Condition> int FirstDay(const Career& career, Condition condition)
{
    return 1 + int(std::find_if(career.Days.begin(), career.Days.end(), condition) - career.Days.begin());
}

double MedianDayOfFirst(RarityType rarity)
{
    // Looks at the cards owned in the evening. A player who never gets the rarity counts with day
    // 61 of 60 instead of being left out, which would make the median look too early.
    return Median([&](const Career& career) {
        return FirstDay(career, [&](const Career::Day& day) { return day.Cards.contains(rarity); });
    });
}

double PercentageWon(const std::string& level)
{
    int battles = 0;
    int victories = 0;
    for (const Career& career : GetCareers()) {
        for (const Career::Battle& battle : career.Battles) {
            // The comparisons add 0 or 1. Repeated battles of a level count each time, so players
            // who need many tries weigh more here than in the figure for first tries.
            battles += battle.Level.ToString() == level;
            victories += battle.IsVictory && battle.Level.ToString() == level;
        }
    }
    return battles > 0 ? 100.0 * victories / battles : 0;
}

/// The percentage of first tries that win each level. Every player tries several times with the cards of their first
/// try, since fifty battles leave much to chance.
std::map<std::string, double> MeasureFirstTries(Skill skill)
{
    constexpr int TriesOfEach = 8;
    std::vector<const Career::Battle*> first;
    for (const Career& career : GetCareers(skill)) {
        std::set<std::string> known;
        for (const Career::Battle& battle : career.Battles) {
            // The insertion succeeds only for the first battle of this career in a level, so later
            // tries are skipped.
            if (known.insert(battle.Level.ToString()).second)
                first.push_back(&battle);
        }
    }
    std::mutex lock;
    std::map<std::string, int> battles;
    std::map<std::string, double> victories;
    RunSideBySide(int(first.size()) * TriesOfEach, [&](const Ref<LogicConfiguration>& config, int number) {
        // Eight numbers in a row repeat the same battle: 16 to 23 all take the third one. Their
        // seeds differ, and so may their outcomes.
        const Career::Battle& model = *first[number / TriesOfEach];
        const auto data = model.Repeat();
        data->Random = DeterministicRandom::WithSeed(number + 1);
        IBattleSimulationView view;
        const bool isVictory = Fight(config, data, view, skill)->IsVictory();

        const std::lock_guard guard(lock);
        ++battles[model.Level.ToString()];
        // Adds 0 for a defeat as well, so a level that was never won still gets its entry.
        victories[model.Level.ToString()] += isVictory;
    });
    // Turns counts into percentages in place: 30 victories in 400 battles become 7.5.
    for (auto& [level, won] : victories)
        won *= 100.0 / battles[level];
    return victories;
}

double PercentageWonAtFirstTry(const std::string& level, Skill skill = Skill::Sensible)
{
    // Filled once for each skill, since one measurement serves the figures of all levels. No lock
    // guards it, so figures must be measured one after another, as main does.
    static std::map<Skill, std::map<std::string, double>> percentagesBySkill;
    if (!percentagesBySkill.contains(skill))
        percentagesBySkill[skill] = MeasureFirstTries(skill);
    const auto& percentages = percentagesBySkill[skill];
    const auto found = percentages.find(level);
    // A level that no player has tried gives 0, just like one that is always lost.
    return found != percentages.end() ? found->second : 0;
}

double MedianMinutesUntilFirst(const std::string& what)
{
    return Median([&](const Career& career) {
        const auto minutes = career.MinutesUntilFirst.find(what);
        // Players without the event sort behind all others. If at least half of them lack it, this
        // largest int is itself the median and shows up as the figure. Fractions of a minute are
        // cut off.
        return minutes != career.MinutesUntilFirst.end() ? int(minutes->second) : std::numeric_limits<int>::max();
    });
}

int CountBattles(const Career& career, const std::string& level)
{
    return int(std::count_if(career.Battles.begin(), career.Battles.end(),
        [&](const Career::Battle& battle) { return battle.Level.ToString() == level; }));
}

/// The days of a week, counted from 0. The last week may be short.
std::span<const Career::Day> DaysOf(const Career& career, int week)
{
    // Both limits keep the span inside the career: week 8 of 60 days starts at day 56 and has 4
    // days, and a week after the end is empty.
    const size_t first = std::min(size_t(week) * DaysOfWeek, career.Days.size());
    return std::span(career.Days).subspan(first, std::min(size_t(DaysOfWeek), career.Days.size() - first));
}

/// The progress of players and what each week brings. Everything but the medians is a mean over the players.
const AddFigures CareerFigures([] {
    std::vector<Figure> figures;
    // Refers to the local list and may be used only while the maker runs. The measuring functions
    // run later, so they must hold copies of what they need.
    const auto add = [&](const std::string& name, const std::string& unit, std::function<double()> measure) {
        figures.push_back({"career." + name, unit, std::move(measure)});
    };
    const auto config = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));

    const int levels = config->Progression->MainLevels.Count();
    const auto addLevel = [&](const LevelConfigId& level) {
        const std::string id = level.ToString();
        add(id, "% won", [id] { return PercentageWon(id); });
        add(id + "-first-try", "% won", [id] { return PercentageWonAtFirstTry(id); });
        // Players who never reached the level count with 0 battles, which pulls the median down
        // for late levels.
        add(id + "-battles", "battles",
            [id] { return Median([&](const Career& career) { return CountBattles(career, id); }); });
    };
    for (const LevelConfigId& level : config->Progression->MainLevels.Keys())
        addLevel(level);
    for (const auto& quest : config->Quests->Quests.Values()) {
        for (const LevelConfigId& level : quest->Levels.Keys())
            addLevel(level);
    }
    // Also for players who are new to such games.
    for (int level = 0; level < std::min(LevelsOfNewcomers, levels); ++level) {
        // Main levels are taken in the order of the configuration, and the loop stops early if
        // there are fewer than 15.
        const std::string id = config->Progression->MainLevels.Keys()[level].ToString();
        add("newcomer-" + id + "-first-try", "% won", [id] { return PercentageWonAtFirstTry(id, Skill::Clumsy); });
    }
    for (const auto& [name, skill] : {std::pair("", Skill::Sensible), std::pair("newcomer-", Skill::Clumsy)}) {
        add(name + std::string("first-visit"), "levels",
            [skill = skill] { return Mean([](const Career& career) { return career.LevelsOfFirstVisit; }, skill); });
        add(name + std::string("first-duels"), "% won", [skill = skill] {
            // Dividing the means equals dividing the totals, as both cover the same players: 3 won
            // of 5 fought on average give 60. A player with more duels therefore weighs more.
            return 100 * Mean([](const Career& career) { return career.DuelsWon; }, skill)
                / Mean([](const Career& career) { return career.DuelsFought; }, skill);
        });
    }
    add("campaign-days", "days", [levels] {
        return Median([&](const Career& career) {
            // Becomes true on the first evening with all main levels won. Players who never finish
            // count with the day after their last.
            return FirstDay(career, [&](const Career::Day& day) { return day.MainLevelsWon == levels; });
        });
    });
    for (const std::string what : {"level-up", "fusion", "spare-card"})
        add("first-" + what, "minutes", [what] { return MedianMinutesUntilFirst(what); });
    add("first-epic", "day", [] { return MedianDayOfFirst(RarityType::Epic); });
    add("first-legendary", "day", [] { return MedianDayOfFirst(RarityType::Legendary); });
    add("days-without-news", "days", [] {
        return Mean([](const Career& career) {
            // A day counts only if it brought neither a new card nor a level-up nor a fusion.
            return std::count_if(career.Days.begin(), career.Days.end(),
                [](const Career::Day& day) { return day.NewCards + day.LevelUps + day.Fusions == 0; });
        });
    });
    add("fusions-a-week", "fusions", [] {
        return Mean([](const Career& career) {
            int fusions = 0;
            for (const Career::Day& day : career.Days)
                fusions += day.Fusions;
            // Scales to seven days whatever the length of the career: 12 fusions in 60 days are
            // 1.4 a week.
            return double(fusions) * DaysOfWeek / double(career.Days.size());
        });
    });

    // Currencies and emblems share one list, because the flows of a day use the names of both as
    // keys.
    std::vector<std::string> things;
    for (const CurrencyType currency :
        {CurrencyType::Gold, CurrencyType::Gems, CurrencyType::FuseCoin, CurrencyType::BasicCommonCardToken,
            CurrencyType::BasicUncommonCardToken, CurrencyType::BasicRareCardToken})
        things.push_back(ToText(currency));
    for (const EmblemConfigId& emblem : config->Inventory->Emblems.Keys())
        things.push_back(emblem.ToString());
    for (int week = 0; week < Weeks; ++week) {
        const std::string name = "week_" + std::to_string(week + 1) + "-";
        // Levels and cards are states, so the last day of the week tells them, whereas the flows
        // below are added up over its days.
        add(name + "level", "levels",
            [week] { return Mean([&](const Career& career) { return DaysOf(career, week).back().MainLevelsWon; }); });
        for (const EnumInfo::Member& rarity : EnumInfoOf(RarityType()).Members()) {
            add(name + "cards-" + ToLowerAscii(rarity.Name), "cards", [week, type = RarityType(rarity.Value)] {
                return Mean([&](const Career& career) {
                    const auto& cards = DaysOf(career, week).back().Cards;
                    const auto found = cards.find(type);
                    // A rarity that the player does not own has no entry and counts as 0.
                    return found != cards.end() ? found->second : 0;
                });
            });
        }
        for (const std::string& thing : things) {
            // The pointer to a member chooses between earned and spent, so one function serves
            // both figures. It holds copies of the week and the name because it outlives the loop.
            const auto sum = [week, thing](int Career::Flow::*part) {
                return Mean([&](const Career& career) {
                    int total = 0;
                    for (const Career::Day& day : DaysOf(career, week)) {
                        const auto flow = day.Flows.find(thing);
                        total += flow != day.Flows.end() ? flow->second.*part : 0;
                    }
                    return total;
                });
            };
            add(name + thing + "-earned", "a player", [sum] { return sum(&Career::Flow::Earned); });
            add(name + thing + "-spent", "a player", [sum] { return sum(&Career::Flow::Spent); });
        }
    }
    return figures;
});

} // namespace
