#pragma once

#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Enums.h"
#include "GameLogic/LogicConfiguration.h"

#include <functional>
#include <map>
#include <memory>

namespace GameLogic {

class BattleSimulation;
class IBattleSimulationView;

/// How somebody fights, as SensiblePlayer or as ClumsyPlayer.
enum class Skill { Sensible, Clumsy };

/// The first weeks of a player, as LoyalPlayer lives them.
class Career {
public:
    /// What came in and went out of something that is counted.
    struct Flow {
        int Earned = 0;
        int Spent = 0;
    };

    struct Day {
        int NewCards = 0;
        int LevelUps = 0;
        int Fusions = 0;
        /// By currency and emblem.
        std::map<std::string, Flow> Flows;

        // In the evening.

        int MainLevelsWon = 0;
        std::map<RarityType, int> Cards;
        List<CardDefinition> TowerDeck;
        List<CardDefinition> MonsterDeck;
    };

    /// A battle in a main level or a quest, and what the player had for it.
    struct Battle {
        LevelConfigId Level;
        List<CardDefinition> Deck;
        GameLogic::JokerData JokerData;
        bool DiscardHandEnabled = false;
        bool IsVictory = false;

        /// The same again, but for the random source.
        Ref<BattleData> Repeat() const;
    };

    std::vector<Day> Days;
    std::vector<Battle> Battles;
    /// Of the first duels, which are fought.
    int DuelsFought = 0;
    int DuelsWon = 0;
    /// Until his first energies were spent.
    int LevelsOfFirstVisit = 0;
    /// How long he had played when something came for the first time.
    std::map<std::string, double> MinutesUntilFirst;
};

/// Fifty careers under the shipped rules: of sixty days, or the first two of newcomers who are clumsy.
const std::vector<Career>& GetCareers(Skill skill = Skill::Sensible);

/// Calls the function with the numbers below the count, on all processors. The shipped configuration that it gets is
/// its thread's own, for configurations keep caches.
void RunSideBySide(int count, const std::function<void(const Ref<LogicConfiguration>& config, int number)>& function);

/// Plays a battle to its end.
std::unique_ptr<BattleSimulation> Fight(const Ref<LogicConfiguration>& config, const Ref<BattleData>& data,
    IBattleSimulationView& view, Skill skill = Skill::Sensible);

} // namespace GameLogic
