#pragma once

#include "Careers.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"

namespace GameLogic {

class StartBattleOperation;

/// A player who comes twice a day, spends all energies and never pays. They get everything by operations, as real
/// players do, so their career shows what the rules lead to.
class LoyalPlayer {
public:
    LoyalPlayer(Ref<LogicConfiguration> config, int seed, Skill skill);

    Career Live(int days);

private:
    using CardList = List<Ref<const CardInstance>>;
    /// Amounts that must not be spent.
    using Reserve = std::map<std::string, int>;

    const LogicConfiguration& Config() const { return *_progress.GetConfig(); }
    const CardsState& Cards() const { return *std::as_const(_progress).CardsState; }
    Career::Day& Today() { return _career.Days.back(); }
    void Apply(Operation&& operation);
    void Note(const GameProgressEvent& event);
    void NoteFirst(const std::string& what) { _career.MinutesUntilFirst.try_emplace(what, _secondsPlayed / 60); }
    void NoteEvening();

    void Visit();
    void FollowTutorials();
    void TakeLesson();

    // Battles. Each begins with the best cards that the player has by then.

    void FightOnTheRoad();
    void FightForQuests();
    void Duel(bool isTutorial);
    void Fight(StartBattleOperation&& start);

    // What the player spends the winnings on.

    void Improve();
    void Collect();
    void Shop();
    void FuseCards();
    CardList ChoosePairToFuse() const;
    void LevelUpCards();
    bool LevelUpLowest(const CardList& cards, const Reserve& reserve);
    void ChooseDecks();

    /// One of each kind, where a step of rarity counts as so many card levels.
    CardList Best(const CardsState::CardTable& cards, int count, int worthOfRarity) const;
    /// The strongest cards now, and those that will be the strongest once they have caught up.
    CardList CardsToKeep(const CardsState::CardTable& cards, int deckSize) const;

    GameProgress _progress;
    DeterministicRandom _random;
    const Skill _skill;
    Career _career;
    double _secondsPlayed = 0;
};

} // namespace GameLogic
