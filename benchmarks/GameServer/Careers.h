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
    /// The income and expenses of one currency or emblem.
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

        // The state in the evening.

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

        /// The same battle with another random source.
        Ref<BattleData> Repeat() const;
    };

    std::vector<Day> Days;
    std::vector<Battle> Battles;
    /// Only the first duels are fought.
    int DuelsFought = 0;
    int DuelsWon = 0;
    /// Until the first energies were spent.
    int LevelsOfFirstVisit = 0;
    /// The minutes of play until something came for the first time.
    std::map<std::string, double> MinutesUntilFirst;
};

/// Fifty careers under the shipped rules: sixty days of sensible players, or the first two days of clumsy newcomers.
const std::vector<Career>& GetCareers(Skill skill = Skill::Sensible);

/// Calls the function with each number below the count, on all processors. Each thread has its own copy of the shipped
/// configuration, since configurations keep caches.
void RunSideBySide(int count, const std::function<void(const Ref<LogicConfiguration>& config, int number)>& function);

/// Plays a battle to its end.
std::unique_ptr<BattleSimulation> Fight(const Ref<LogicConfiguration>& config, const Ref<BattleData>& data,
    IBattleSimulationView& view, Skill skill = Skill::Sensible);

} // namespace GameLogic
