/*
 * Describes what changed in the player's progress, so that a client can react without comparing
 * whole states. Each event carries the data of one change and reports its kind through Type(), by
 * which a receiver can pick the class to cast to. Events that need no fields beyond their base are
 * aliases of GameProgressEventOf; the others are classes of their own. InventoryState and
 * InboxState create such events after they have stored the new state and hand them to
 * RecordChange.
 */
#pragma once

#include "GameLogic/Enums.h"

namespace GameLogic {

DEFINE_ENUM(GameProgressEventType, CurrencyBalanceChanged, PveEnergyChanged, PvpEnergyChanged, QuestEnergyChanged,
    ItemCountChanged, InboxChanged, ProductPurchased, VideoAdsChanged, VideoAdsRewardsReceived, TrophiesChanged,
    FusionClaimed, CardLevelUpEvent, DeckUpdated, TutorialStarted, TutorialAdvanced, TutorialReset, HordeEnergyChanged,
    TowerAdded, MonsterAdded, TowerRemoved, MonsterRemoved, OfferStarted, MilestoneRewardUpdated, MainLevelCompleted,
    GemBalance);

/// A change by an operation, kept until the client polls it.
class GameProgressEvent {
public:
    // Virtual because events of different classes are handled, and may be destroyed, through this
    // base.
    virtual ~GameProgressEvent() = default;
    virtual GameProgressEventType Type() const = 0;
};

/// A class of events that only its type distinguishes from the base.
template <typename Base, GameProgressEventType EventType> class GameProgressEventOf final : public Base {
public:
    using Base::Base;
    // The aliases of one base differ in this value and in their C++ type. Their constructors are
    // those of Base, so an energy event is made from a delta and a new value.
    GameProgressEventType Type() const override { return EventType; }
};

/// A change of an amount.
class CounterChangedEvent : public GameProgressEvent {
public:
    CounterChangedEvent(int delta, int newValue) : Delta(delta), NewValue(newValue) { }

    // Signed: spending 30 of 100 gives a Delta of -30 and a NewValue of 70.
    int Delta;
    int NewValue;
};

class CurrencyBalanceChangedEvent final : public CounterChangedEvent {
public:
    CurrencyBalanceChangedEvent(CurrencyType currency, int delta, int newValue)
        : CounterChangedEvent(delta, newValue), Currency(currency)
    {
    }

    CurrencyType Currency;

    GameProgressEventType Type() const override { return GameProgressEventType::CurrencyBalanceChanged; }
};

using PveEnergyChangedEvent = GameProgressEventOf<CounterChangedEvent, GameProgressEventType::PveEnergyChanged>;
using PvpEnergyChangedEvent = GameProgressEventOf<CounterChangedEvent, GameProgressEventType::PvpEnergyChanged>;
using QuestEnergyChangedEvent = GameProgressEventOf<CounterChangedEvent, GameProgressEventType::QuestEnergyChanged>;
using HordeEnergyChangedEvent = GameProgressEventOf<CounterChangedEvent, GameProgressEventType::HordeEnergyChanged>;

// Not a CounterChangedEvent, so code that handles counters through that base doesn't receive it.
class TrophiesChangedEvent final : public GameProgressEvent {
public:
    TrophiesChangedEvent(int delta, int newValue) : NewValue(newValue), Delta(delta) { }

    int NewValue;
    int Delta;

    GameProgressEventType Type() const override { return GameProgressEventType::TrophiesChanged; }
};

class GemBalanceEvent final : public GameProgressEvent {
public:
    GemBalanceEvent(bool isPaid, int freeGems, int paidGems, int freeGemsChange, int paidGemsChange)
        : IsPaid(isPaid),
          FreeGems(freeGems),
          PaidGems(paidGems),
          FreeGemsChange(freeGemsChange),
          PaidGemsChange(paidGemsChange)
    {
    }

    // The paid argument of ChangeGemBalance, not a sign that paid gems were touched. Spending 30
    // with 50 free and 20 paid gems gives false, balances of 40 and 0, and changes of -10 and -20.
    bool IsPaid;
    int FreeGems;
    int PaidGems;
    int FreeGemsChange;
    int PaidGemsChange;

    GameProgressEventType Type() const override { return GameProgressEventType::GemBalance; }
};

class VideoAdsChangedEvent final : public GameProgressEvent {
public:
    explicit VideoAdsChangedEvent(bool videoReady) : VideoReady(videoReady) { }

    bool VideoReady;

    GameProgressEventType Type() const override { return GameProgressEventType::VideoAdsChanged; }
};

class CardLevelUpEvent final : public GameProgressEvent {
public:
    explicit CardLevelUpEvent(CardInstanceId id) : Id(id) { }

    // Just the id: the receiver has to look up the card for its new level.
    CardInstanceId Id;

    GameProgressEventType Type() const override { return GameProgressEventType::CardLevelUpEvent; }
};

class DeckUpdatedEvent final : public GameProgressEvent {
public:
    explicit DeckUpdatedEvent(CardType deckType) : DeckType(deckType) { }

    CardType DeckType;

    GameProgressEventType Type() const override { return GameProgressEventType::DeckUpdated; }
};

} // namespace GameLogic
