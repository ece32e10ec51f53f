#pragma once

#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Operations/Operation.h"

namespace GameLogic {

class BattleData;
class Mail;
class OpponentData;
class PendingOperation;

/// Plays at random and uses everything that a player can do.
class TirelessPlayer {
public:
    TirelessPlayer(const GameProgress& progress, int seed)
        : _progress(progress), _random(DeterministicRandom::WithSeed(seed))
    {
    }

    /// An operation that the rules allow at the moment, with the input of the server.
    Ref<Operation> NextOperation();

    /// A number from 0 up. Arguments in parentheses have no order, so there may be only one draw among them.
    int Choose(int count) { return _random.NextInt(count); }
    bool Toss() { return Choose(2) == 0; }

private:
    /// Returns null when the rules do not allow it.
    using Maker = Ref<Operation> (TirelessPlayer::*)();

    Ref<Operation> Donate();
    Ref<Operation> ChangeDeck();
    Ref<Operation> ForceTowerDeck();
    Ref<Operation> LevelUpCard();
    Ref<Operation> FuseCards();

    Ref<Operation> BuyProduct();
    Ref<Operation> UpdateProfile();
    Ref<Operation> BlockSomebody();
    Ref<Operation> HandleMail();
    Ref<Operation> AnswerTerms();
    Ref<Operation> ApplyPendingOperations();

    Ref<Operation> StartLevelBattle();
    Ref<Operation> RequestOpponent();
    Ref<Operation> StartPvpBattle();
    Ref<Operation> StartHordeBattle();
    Ref<Operation> RetryBattle();
    Ref<Operation> FinishBattle();

    Ref<Operation> FollowTutorials();
    Ref<Operation> Collect();
    Ref<Operation> RefreshQuests();

    void ProvideServerRandom(Operation& operation);
    Ref<PendingOperation> MakePendingOperation();
    Ref<Mail> MakeMail();
    Ref<OpponentData> MakeOpponent();
    Bag MakeGift();
    EntityConfigId ChooseThing();
    CardsState::Deck ChooseDeck(const CardsState::CardTable& cards, int size);

    const LogicConfiguration& Config() const;
    template <typename T> const T& ChooseFrom(const List<T>& list) { return list[Choose(list.Count())]; }
    template <typename Table> const auto& ChooseKey(const Table& table) { return table.Keys()[Choose(table.Count())]; }
    template <typename Table> const auto& ChooseValue(const Table& table)
    {
        return table.Values()[Choose(table.Count())];
    }

    const GameProgress& _progress;
    DeterministicRandom _random;
    Ref<BattleData> _lastBattle;
    int _nextMailId = 1;
};

} // namespace GameLogic
