/*
 * Plays the deck editor in a running game by touches and compares what the screen shows with the
 * decks in CardsState. One fixture has a game that stands at home when a test begins; the other
 * builds on LessonTest and steps through the lesson about decks. The tests note the deck first,
 * since the state they read is live, and look at it again after saving. A test that ends by
 * expecting an empty log also fails on anything the game logged on the way.
 */
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Cards/MiniCard.h"
#include "Game/DeckEdit/DeckEditActivity.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "Scripts/Core/LessonTest.h"

using namespace Client;
using namespace GameLogic;

namespace {

class DeckEditTest : public testing::Test {
protected:
    DeckEditTest() { Game.Await<HomeActivity>(); }

    const CardsState& Cards() { return *Game.Progress().CardsState; }
    void EditTowers()
    {
        Game.Screens().StartTowerDeckEditActivity({});
        Game.Await<DeckEditActivity>();
        Game.RunFor(0.5);
    }
    /// The best one of a kind that the deck lacks. It is seen without scrolling.
    Ref<const CardInstance> FindNewTower()
    {
        // Stays null if no towers are owned. The strict comparison keeps the first of equally rare
        // towers. Only rarity is compared here, so the test itself asserts that the deck lacks the
        // result.
        Ref<const CardInstance> best;
        for (const auto& card : Cards().OwnedTowers().Values()) {
            const auto rarityOf
                = [&](const CardInstance& tower) { return tower.Definition.GetRarity(*Game.Progress().GetConfig()); };
            if (!best || rarityOf(*card) > rarityOf(*best))
                best = card;
        }
        return best;
    }

    // Members are built in the order of their declaration, so the server and the device must stand
    // before the game that is made from them. They also outlive it.
    const ShippedServer Server {{"--seasoned", "1"}};
    const Engine::DataFolder Device {""};
    TouchedGame Game {Device, Server};
};

/// A player with second copies of the deck's cards, before the lesson about decks.
class DeckLessonTest : public LessonTest {
protected:
    DeckLessonTest() : LessonTest({"--seasoned", "2"}) { }

    std::set<std::string> KindsInDeck()
    {
        // Holds kinds rather than card ids, so replacing a card by another copy of its kind
        // doesn't count as a change.
        std::set<std::string> kinds;
        const CardsState& cards = *Game->Progress().CardsState;
        for (const CardInstanceId& id : cards.TowerDeck)
            kinds.insert(cards.OwnedCards[id]->Definition.ConfigId.ToString());
        return kinds;
    }
};

} // namespace

TEST_F(DeckEditTest, PutsCardsIntoThePlacesOfThoseThatLeft)
{
    const CardsState::Deck before = Cards().TowerDeck;
    const auto newTower = FindNewTower();
    ASSERT_FALSE(before.Contains(newTower->Id));
    EditTowers();
    // Notices in the first second after the start are dropped.
    Game.RunFor(1);

    Game.Touch(newTower->Id.ToString());
    EXPECT_TRUE(Game.Shows("The deck is full. Take a card out first."));
    // The place is noted while the card still lies there, because the second tap aims at a point
    // on the screen and not at a named object.
    const Engine::Vector2 place = Engine::Rectangle::Of(*Game.Find("P3"))->WorldArea().Center();
    Game.Touch("P3");
    // The dialog is still closing.
    Engine::Finger(Game.World).Tap(place);
    Game.RunFor(0.5);
    Game.Touch("P5");
    Game.Touch(newTower->Id.ToString());
    EXPECT_EQ(Cards().TowerDeck, before) << "Nothing changes before it is saved";
    Game.Touch("Save");
    Game.Await<HomeActivity>();

    // P3 is index 2 and P5 is index 4. The new card N fills the first gap and saving closes the
    // other, so a deck that begins a b c d e f then begins a b N d f. The stray tap must not have
    // changed anything else.
    CardsState::Deck expected = before;
    expected[2] = newTower->Id;
    expected.RemoveAt(4);
    EXPECT_EQ(Cards().TowerDeck, expected);
    EXPECT_EQ(Game.Log.Take(), "");
}

TEST_F(DeckEditTest, ShowsTheNewLevelOfACardInTheDeck)
{
    EditTowers();
    const CardInstance& card = *Cards().OwnedCards[Cards().TowerDeck[0]];
    // Copied as a number before the upgrade, so that the comparison doesn't depend on what the
    // upgrade does to the card.
    const int level = card.Definition.Level;
    Game.Get<DeckEditActivity>().ShowCardInformationDialog(card);
    Game.AwaitDialog<CardInformationDialog>();
    // The level rises behind the open dialog, so the editor has to refresh the card at P1 without
    // a touch of its own.
    Game.Player().LevelUpCard(card.Id);
    Game.TapBeside();
    Game.Await<DeckEditActivity>();
    EXPECT_EQ(Game.Find("P1")->GetInChildren<MiniCard>()->Definition().Level, level + 1);
}

TEST_F(DeckEditTest, LetsTheDeckHaveOneCardOfAKind)
{
    EditTowers();
    const CardInstanceId inDeck = Cards().TowerDeck[0];
    const CardConfigId& kind = Cards().OwnedCards[inDeck]->Definition.ConfigId;
    auto& editor = Game.Get<DeckEditActivity>();
    // Last() may be a second copy or, if there is just one, the same card again. The kind is
    // doubled in both cases.
    EXPECT_FALSE(editor.ValidateDeck({inDeck, Cards().GetOwnedCardsById(kind).Last()->Id}));
    EXPECT_FALSE(editor.ValidateDeck({}));
    // Submitting a deck that fails the validation must leave the editor open. The half second
    // gives a wrong closing time to show.
    editor.SubmitDeckAndClose({});
    Game.RunFor(0.5);
    EXPECT_TRUE(Game.IsOnTop<DeckEditActivity>());
}

TEST_F(DeckEditTest, SavesMonsterDecksOnlyWhenTheyAreFull)
{
    const CardsState::Deck before = Cards().MonsterDeck;
    // The first round saves with an empty place and must leave the old deck, from which the second
    // round then starts. Save leads home in both rounds, so only the deck tells them apart.
    for (const bool isFull : {false, true}) {
        Game.Screens().StartMonsterDeckEditActivity();
        Game.Await<DeckEditActivity>();
        Game.Touch("P1");
        if (isFull)
            Game.Touch(Cards().OwnedMonsters().Values()[before.Count()]->Id.ToString());
        Game.Touch("Save");
        Game.Await<HomeActivity>();
        EXPECT_EQ(Cards().MonsterDeck == before, !isFull);
    }
    EXPECT_EQ(Cards().MonsterDeck.Count(), before.Count());
    EXPECT_EQ(Game.Log.Take(), "");
}

TEST_F(DeckLessonTest, GoesOnWhereverItWasKilled)
{
    using enum TutorialStepId;
    StartWith(TutorialId::AddToDeck);
    const auto before = KindsInDeck();
    Learn(TutorialId::AddToDeck, {AddToDeckDeckEdit, AddToDeckRemoveCard, AddToDeckAddCard, AddToDeckSave});
    const auto after = KindsInDeck();
    // Equal sizes with different contents mean that a kind was exchanged, as when a b c becomes a
    // b d.
    EXPECT_EQ(after.size(), before.size());
    EXPECT_NE(after, before);
    Game->Touch("Home");
    Game->Await<HomeActivity>();
}

TEST_F(DeckLessonTest, GoesOnWhenABetterCardComesMeanwhile)
{
    using enum TutorialStepId;
    StartWith(TutorialId::AddToDeck);
    while (Step() != AddToDeckRemoveCard)
        Obey();
    // Cards of every kind, with the best one that the deck lacks.
    CardsState& cards = *Game->EditProgress().CardsState;
    // The cards go straight into the progress between two steps, so the lesson must cope with a
    // choice that has changed since it began.
    for (const TowerConfigId& tower : Game->Progress().GetConfig()->Battle->Towers.Keys())
        cards.AddCard(tower, 1);
    while (Step() != AddToDeckSave)
        Obey();
    EXPECT_EQ(Game->Log.Take(), "");
}
