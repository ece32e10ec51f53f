/*
 * Checks which cards a player owns, which decks they may form, and what raising, destroying and
 * removing them does. Each test starts with a new progress that owns the towers t1, t2 and t3 as
 * cards 1 to 3. Cards added later are numbered from 4 in the order of the calls, and the plain
 * numbers in the tests rely on that.
 */
#include "GameLogic/Cards/CardsState.h"

#include "GameLogic/Cards/CardEvents.h"
#include "GameLogic/Items/InventoryState.h"
#include "SharedScripts/GameLogic/ProgressFixture.h"

#include <gmock/gmock.h>

using namespace GameLogic;
using testing::ElementsAre;

namespace {

class CardsTest : public ProgressFixture {
protected:
    CardsState& Cards = *Progress().CardsState;

    CardInstanceId AddTower(const char* name) { return Cards.AddTowerCard(TowerConfigId(name))->Id; }
    CardInstanceId AddMonster(const char* name) { return Cards.AddMonsterCard(MonsterConfigId(name))->Id; }
    // Keeps the order of the numbers. All of them must belong to owned cards; a card of someone
    // else has to be built by hand.
    CardsState::CardList Select(std::initializer_list<int64_t> ids)
    {
        CardsState::CardList cards;
        for (const int64_t id : ids)
            cards.Add(Cards.OwnedCards[CardInstanceId(id)]);
        return cards;
    }
    static List<std::string> NamesOf(const List<CardDefinition>& deck)
    {
        List<std::string> names;
        for (const CardDefinition& card : deck)
            names.Add(card.ConfigId.ToString());
        return names;
    }
};

CardsState::Deck Ids(std::initializer_list<int64_t> numbers)
{
    CardsState::Deck ids;
    for (const int64_t number : numbers)
        ids.Add(CardInstanceId(number));
    return ids;
}

} // namespace

TEST_F(CardsTest, ANewPlayerBeginsWithTheStartingTowersInTheDeck)
{
    EXPECT_EQ(Cards.TowerDeck, Ids({1, 2, 3}));
    EXPECT_TRUE(Cards.MonsterDeck.IsEmpty());
    List<std::string> added;
    for (const auto& event : Progress().PollPendingEvents()) {
        if (const auto card = event.As<TowerAddedEvent>())
            added.Add(card->CardId.ToString() + card->Definition.ConfigId.ToString());
    }
    EXPECT_THAT(added, ElementsAre("1t1", "2t2", "3t3"));

    // A monster among the starting cards is refused as soon as a new progress is created.
    Config->Progression->StartingCards = {MonsterConfigId("m1")};
    EXPECT_THROW(GameProgress(Config, 0, DeterministicRandom::WithSeed(1)), GameLogicException);
}

TEST_F(CardsTest, ChecksADeckInTheAgreedOrder)
{
    const CardInstanceId copy = AddTower("t1");
    const CardInstanceId monster = AddMonster("m1");
    struct Case {
        CardsState::Deck Deck;
        OperationResult Result;
    };
    // Most cases break several rules at once and expect the one that is checked first. Four
    // monsters are too many, of the wrong type and repeated, yet the size is reported. The copy
    // and card 1 are different cards but the same tower, which is enough for a duplicate.
    for (const Case& c : std::initializer_list<Case> {
             {{}, OperationResult::DeckIsEmpty},
             {{monster, monster, monster, monster}, OperationResult::DeckSizeExceeded},
             {{copy, CardInstanceId(1), monster}, OperationResult::WrongCardType},
             {{copy, CardInstanceId(1)}, OperationResult::DuplicateCardInDeck},
             {{copy}, OperationResult::Ok},
         })
        EXPECT_EQ(Cards.CanUpdateTowerDeck(c.Deck), c.Result) << ToText(c.Result);
    // An unknown card is an error of the caller and throws instead of giving a result.
    EXPECT_THROW(Cards.CanUpdateTowerDeck(Ids({99})), GameLogicException);

    // The check accepts a monster deck that is too small, while the update itself refuses it.
    EXPECT_EQ(Cards.CanUpdateMonsterDeck({monster}), OperationResult::Ok);
    EXPECT_THROW(Cards.UpdateMonsterDeck({monster}), GameLogicException) << "It must be complete";
    Cards.UpdateMonsterDeck({monster, AddMonster("m2")});
    EXPECT_THAT(NamesOf(Cards.GetMonsterDeckAsCardDefinitions()), ElementsAre("m1", "m2"));
}

TEST_F(CardsTest, FillsADeckWithTheOldestTowers)
{
    for (const char* name : {"t4", "t5", "t6"})
        AddTower(name);
    EXPECT_THAT(NamesOf(Cards.GetTowerDeckAsCardDefinitions(true)), ElementsAre("t1", "t2", "t3", "t4", "t5", "t6"))
        << "A full deck gets all others, as the server does it";
    // With one card in the deck, only the two free places are filled, with the lowest card numbers
    // first. Without filling, the deck comes back as it is.
    Cards.UpdateTowerDeck(Ids({5}));
    EXPECT_THAT(NamesOf(Cards.GetTowerDeckAsCardDefinitions(true)), ElementsAre("t5", "t1", "t2"));
    EXPECT_THAT(NamesOf(Cards.GetTowerDeckAsCardDefinitions(false)), ElementsAre("t5"));
}

TEST_F(CardsTest, ForcesADeckFromOwnedCardsFirst)
{
    AddTower("t1");
    const CardDefinition owned(TowerConfigId("t1"), 1);
    // The owned t1 is found as card 1 both times, not as its copy 4, and may even appear twice. No
    // t6 is owned, so one is created as card 5 with the wanted level.
    Cards.ForceTowerDeck({owned, {TowerConfigId("t6"), 4}, owned});
    EXPECT_EQ(Cards.TowerDeck, Ids({1, 5, 1}));
    EXPECT_EQ(Cards.OwnedCards[CardInstanceId(5)]->Definition.Level, 4);
    EXPECT_THROW(Cards.ForceTowerDeck({{MonsterConfigId("m1"), 1}}), GameLogicException);
}

TEST_F(CardsTest, RaisesACardForItsCost)
{
    const CardInstanceId tower(1);
    const CardInstanceId monster = AddMonster("m1");
    const ItemConfigId emblem = EmblemConfigId("Fire.Uncommon");
    Bag cost(CurrencyType::Gold, 100);
    cost.Add(emblem, 2);
    EXPECT_EQ(Cards.GetLevelUpCost(tower), cost);
    EXPECT_EQ(Cards.CanLevelUpCard(tower), OperationResult::NotEnoughGold);
    EXPECT_EQ(Cards.CanLevelUpCard(CardInstanceId(99)), OperationResult::CardNotExist);

    // One bag for each of the two cards. That no emblem remains shows that the monster used up its
    // 2 as well.
    Progress().AddBag(cost);
    Progress().AddBag(cost);
    Cards.LevelUpCard(tower);
    Cards.LevelUpCard(monster);
    EXPECT_EQ(Cards.OwnedCards[tower]->Definition.Level, 2);
    EXPECT_EQ(Progress().InventoryState->GetItemAmount(emblem), 0);
    EXPECT_EQ(Cards.GetLevelUpCost(tower)->Contents.First().Amount, 200);

    // A card can be above the highest level when the configuration has changed.
    for (const int level : {3, 4}) {
        const CardInstanceId card = Cards.AddCard(TowerConfigId("t1"), level)->Id;
        EXPECT_FALSE(Cards.GetLevelUpCost(card));
        EXPECT_EQ(Cards.CanLevelUpCard(card), OperationResult::MaximumLevelReached);
    }
}

TEST_F(CardsTest, KeepsEnoughCardsToFillTheDecks)
{
    for (const char* name : {"t4", "t4", "t5"})
        AddTower(name);
    AddMonster("m1");
    Cards.UpdateTowerDeck(Ids({1}));
    // Equal in tower and level to card 1, but with a number that the player does not own.
    const Ref<CardInstance> stranger = New<CardInstance>(CardInstanceId(99), CardDefinition(TowerConfigId("t1"), 1));
    struct Case {
        CardsState::CardList Cards;
        OperationResult Result;
    };
    // Cards 4 and 5 are both t4, 6 is t5 and 7 is m1. Without 2, 3 and 4 there remain t1, t4 and
    // t5, enough for a deck of three. Without 2, 3 and 6 only t1 and t4 remain, as the second t4
    // does not count.
    for (const Case& c : std::initializer_list<Case> {
             {{Select({2}).First(), nullptr}, OperationResult::CardNotExist},
             {{stranger}, OperationResult::CardNotOwnedSelected},
             {Select({4, 1}), OperationResult::DeckCardSelected},
             {Select({2, 3, 4}), OperationResult::Ok},
             {Select({2, 3, 6}), OperationResult::NotEnoughCardsInCollection},
             {Select({7}), OperationResult::NotEnoughCardsInCollection},
         })
        EXPECT_EQ(Cards.CanDestroyCards(c.Cards), c.Result) << ToText(c.Result);
    AddMonster("m1");
    EXPECT_EQ(Cards.CanDestroyCards(Select({7})), OperationResult::Ok) << "A copy remains";
}

TEST_F(CardsTest, ForgetsRemovedCardsAndFindsTheOthersAgain)
{
    AddTower("t4");
    AddTower("t4");
    EXPECT_THROW(Cards.RemoveCard(CardInstanceId(1)), GameLogicException) << "It is in the deck";
    Cards.RemoveCard(CardInstanceId(4));
    EXPECT_EQ(Cards.GetOwnedCopyCount(TowerConfigId("t4")), 1);
    // Initialising the progress again must find the remaining copy, and must not bring back the
    // removed one.
    Progress().Init(Config, false);
    EXPECT_EQ(Cards.GetOwnedCopyCount(TowerConfigId("t4")), 1);
    // With the last copy gone, t4 no longer counts among the different towers, and a search for it
    // gives an empty list.
    Cards.RemoveCard(CardInstanceId(5));
    EXPECT_EQ(Cards.NumberOfUniqueTowers(), 3);
    EXPECT_TRUE(Cards.GetOwnedCardsById(TowerConfigId("t4")).IsEmpty());
}
