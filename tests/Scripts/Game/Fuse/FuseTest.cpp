/*
 * Plays fusions in a running game and checks that two cards and a coin are exchanged for one card,
 * or that nothing is. Fuse goes to the cauldron if needed, notes the counts and presses the
 * button; TurnOverAndClaim takes the result; HasFused compares the counts with the noted ones, so
 * it needs an earlier Fuse. Between these calls the tests hold or cut the link, deliver card packs
 * or start the game again. The lesson about fusion is played with the same helpers and those of
 * LessonTest.
 */
#include "Core/Dialogs/SimpleDialog.h"
#include "Engine/Audio/AudioSource.h"
#include "Game/CardOdds/CardOddsFusionDialog.h"
#include "Game/CardReceiving/CardReceivingActivity.h"
#include "Game/Collection/CollectionActivity.h"
#include "Game/DeckEdit/DeckEditActivity.h"
#include "Game/Fuse/FuseActivity.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Fusion/FusionState.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopEvents.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "Scripts/Core/LessonTest.h"

using namespace Client;
using namespace GameLogic;

namespace {

class FuseTest : public LessonTest {
protected:
    FuseTest(const char* seasoned = "1") : LessonTest({"--seasoned", seasoned}) { }

    void StartAtHome()
    {
        Start();
        Game->Await<HomeActivity>();
    }
    // Read through the game on every call, so that no reference to the progress is kept across a
    // new start.
    const CardsState& Cards() { return *Game->Progress().CardsState; }
    int FuseCoins() { return Game->Progress().InventoryState->GetBalance(CurrencyType::FuseCoin); }

    void GoToCauldron()
    {
        Game->Touch("Fuse");
        Game->Await<FuseActivity>();
        Game->RunFor(0.5);
    }
    // Ends with the claim and doesn't wait for a screen, because another pack may come next
    // instead of the cauldron. The bonus is touched only when there is one.
    void TakeCard()
    {
        Game->Await<CardReceivingActivity>();
        Game->Touch("Touch");
        if (Game->Get<CardReceivingActivity>().BonusRewards())
            Game->Touch("Bonus");
        Game->Touch("Claim");
    }
    void TurnOverAndClaim()
    {
        TakeCard();
        Game->Await<FuseActivity>();
    }
    /// Starts a fusion and notes how many cards and coins there were.
    void Fuse()
    {
        // After a claim the game is already at the cauldron, where there is no need to go there
        // again.
        if (!Game->IsOnTop<FuseActivity>())
            GoToCauldron();
        // Both counts must be noted before the button is pressed, or HasFused would compare the
        // result with itself.
        _cards = Cards().OwnedCards.Count();
        _coins = FuseCoins();
        Game->Touch("AutoFill");
        PressFuse();
    }
    /// Auto-fill may have chosen one of the rarest cards, which needs a confirmation.
    void PressFuse()
    {
        Game->Touch("Action");
        const auto isAsked = [&] { return Game->Screens().IsDialogActive<SimpleDialog>(); };
        // Either the question appears or the chosen cards leave the cauldron, and the first of the
        // two tells whether an answer is due. Looking for the dialog right after the touch could
        // miss one that opens a little later.
        Game->RunUntil([&] { return isAsked() || !Game->Get<FuseActivity>().HasSelectedAllCards(); });
        if (isAsked())
            Game->TapText("Continue");
    }
    bool HasFused()
    {
        // The coin decides and the cards must agree. From 20 cards and 5 coins, a fusion leaves 19
        // and 4, and none leaves 20 and 5. A mixture such as 19 cards and 5 coins fails, as does a
        // coin paid twice.
        const bool hasFused = FuseCoins() == _coins - 1;
        EXPECT_EQ(FuseCoins(), _coins - hasFused);
        EXPECT_EQ(Cards().OwnedCards.Count(), _cards - hasFused);
        return hasFused;
    }

private:
    // Kept in the fixture and not in the game, so that the counts outlast a new start between Fuse
    // and HasFused.
    int _cards = 0;
    int _coins = 0;
};

class FuseLessonTest : public FuseTest {
protected:
    FuseLessonTest() : FuseTest("2") { }
};

} // namespace

TEST_F(FuseTest, MakesOneCardOfTwo)
{
    StartAtHome();
    GoToCauldron();
    std::set<std::string> sounds;
    // Listens at the end of each frame, since a short sound may be over before the test could look
    // for it.
    Game->World.OnPhase(Engine::FramePhase::End, [&] {
        for (const Engine::AudioSource* source : Game->World.Scenes().FindAll<Engine::AudioSource>()) {
            if (source->IsPlaying())
                sounds.insert(source->Clip()->Path());
        }
    });
    const int cards = Cards().OwnedCards.Count(), coins = FuseCoins();
    Game->Touch("AutoFill");
    // The references keep the two cards readable after they have left the collection, which the
    // check of their ids below needs.
    const auto chosen = Game->Get<FuseActivity>().SelectedCards();
    ASSERT_TRUE(chosen[0] && chosen[1]);
    // A look at the odds must not lose the choice, as the fusion goes on with the same two cards.
    Game->Touch("Odds");
    Game->AwaitDialog<CardOddsFusionDialog>();
    Game->Touch("Close");
    Game->Await<FuseActivity>();
    PressFuse();
    TurnOverAndClaim();
    // Two cards go in and one comes out, so 20 cards become 19.
    EXPECT_EQ(Cards().OwnedCards.Count(), cards - 1);
    EXPECT_EQ(FuseCoins(), coins - 1);
    for (const auto& card : chosen)
        EXPECT_FALSE(Cards().OwnedCards.ContainsKey(card->Id));
    Game->Touch("AutoFill");
    EXPECT_TRUE(Game->Get<FuseActivity>().HasSelectedAllCards()) << "The cauldron is ready for the next two";
    EXPECT_TRUE(sounds.contains("sounds/fusion/bubbling"));
    // Either sound will do, because the test doesn't settle how the fusion turns out.
    EXPECT_TRUE(sounds.contains("sounds/fusion/success") || sounds.contains("sounds/fusion/plain"));
    EXPECT_TRUE(sounds.contains("sounds/chest/card-turned"));
    EXPECT_EQ(Game->Log.Take(), "");
}

TEST_F(FuseTest, AsksBeforeARareCardIsLost)
{
    StartAtHome();
    GoToCauldron();
    // Chooses as auto-fill could.
    const LogicConfiguration& rules = *Game->Progress().GetConfig();
    // A rare choice is the only copy of its kind and of the highest rarity owned; the other choice
    // has further copies and a lower rarity. Both conditions are compared with isRare, so a card
    // that meets just one of them, such as a single copy of low rarity, is chosen by neither call.
    // Cards of the decks are left out.
    const auto choose = [&](bool isRare) {
        const auto cards = GLH::Where(Cards().OwnedCards.Values(), [&](const Ref<const CardInstance>& card) {
            const int copies = Cards().GetOwnedCopyCount(card->Definition.ConfigId);
            return !Cards().IsCardInDeck(*card) && (copies == 1) == isRare
                && (card->Definition.GetRarity(rules) == Cards().GetMaxOwnedRarity()) == isRare;
        });
        Game->Get<FuseActivity>().CardInCardSelectScrollClicked(*cards.First());
    };
    choose(true);
    choose(false);
    // Touched directly, because PressFuse would answer the question with Continue. Cancel must
    // keep both cards in the cauldron, so that PressFuse can then start the fusion without
    // choosing again.
    Game->Touch("Action");
    Game->AwaitDialog<SimpleDialog>();
    Game->TapText("Cancel");
    Game->Await<FuseActivity>();
    EXPECT_TRUE(Game->Get<FuseActivity>().HasSelectedAllCards());
    PressFuse();
    TurnOverAndClaim();
    EXPECT_EQ(Game->Log.Take(), "");
}

TEST_F(FuseTest, WaitsForASlowServer)
{
    StartAtHome();
    // The link is held before the fusion starts and released only when the sign of waiting is
    // visible. Otherwise a quick answer could end the wait before it is seen.
    Server.Link.Hold();
    Fuse();
    Game->RunUntil([&] { return Game->Find("Waiting"); });
    Server.Link.Hold(false);
    TurnOverAndClaim();
    EXPECT_TRUE(HasFused());
    EXPECT_EQ(Game->Log.Take(), "");
}

TEST_F(FuseTest, EndsItsWaitWhateverComesBetween)
{
    StartAtHome();
    // Each round fuses under one trouble and ends with the game playing again, so that the next
    // starts from a settled state.
    for (const std::string trouble : {"disconnecting", "conflicting", "deaf", "cut"}) {
        SCOPED_TRACE(trouble);
        GoToCauldron();
        // The trouble has to be in place before the fusion is sent. The text for the server is a
        // word and a number, such as "conflicting 1" or "deaf 1000".
        if (trouble == "cut")
            Server.Link.Cut();
        else
            Server.Tell(trouble + (trouble == "deaf" ? " 1000" : " 1"));
        Game->Speed.WaitsForServer = trouble != "deaf";
        Fuse();
        // The wait may end with the card, a dialog or another screen. Being asked to reconnect
        // doesn't count as an end yet.
        Game->RunUntil([&] { return !Game->IsOnTop<FuseActivity>() && !Game->IsOnTop<ReconnectActivity>(); });
        // All the repairs are made in every round, whatever the trouble was, so that nothing of it
        // reaches the next one.
        Server.Tell("deaf 0");
        Game->Speed.WaitsForServer = true;
        Server.Link.Mend();
        if (Game->IsOnTop<CardReceivingActivity>())
            TurnOverAndClaim();
        else if (Game->Screens().IsDialogActive<SimpleDialog>())
            Game->TapText("OK");
        Game->RunUntil([&] { return Game->IsPlaying() && Game->Player().CanModifyProgress(); });
        // The answer is ignored because both outcomes are allowed here. The call still matters,
        // since it expects cards and coins to agree.
        HasFused();
    }
    // A last fusion without trouble must succeed, which shows that nothing is stuck after the four
    // rounds.
    Fuse();
    TurnOverAndClaim();
    EXPECT_TRUE(HasFused());
}

TEST_F(FuseTest, ShowsItsCardAfterThoseThatCameMeanwhile)
{
    StartAtHome();
    const auto pack = GLH::Resolve(ProductDefinitionId("rare_pack"), Game->Progress().GetConfig()->Shop->Products);
    const auto deliver = [&] {
        // Only the event is fired, with a card that the player already owns. The collection
        // doesn't grow, so HasFused can still rely on the counts noted by Fuse.
        Game->Player().OnProductPurchased.Fire(ProductPurchasedEvent(pack, {Cards().OwnedCards[Cards().TowerDeck[0]]}));
    };
    const auto openPack = [&] {
        Game->Touch("Pack");
        Game->Touch("Touch");
        Game->Touch("Claim");
    };
    Fuse();
    deliver();
    Game->Await<CardReceivingActivity>();
    // Gives the result time to arrive while the pack is still unopened. It must wait its turn and
    // not replace the pack.
    Game->RunFor(5);
    openPack();
    // Packs and fusion results share one activity, so being on top isn't enough and the type has
    // to be checked too.
    Game->RunUntil([&] {
        return Game->IsOnTop<CardReceivingActivity>()
            && Game->Get<CardReceivingActivity>().CardReceivingType() == CardReceivingType::CardFusionResults;
    });
    // It stays until the player takes it.
    deliver();
    Game->RunFor(1);
    // The second pack follows this card, so TurnOverAndClaim would wait for the cauldron too
    // early.
    TakeCard();
    openPack();
    Game->Await<FuseActivity>();
    Game->Touch("AutoFill");
    EXPECT_TRUE(HasFused());
    EXPECT_EQ(Game->Log.Take(), "");

    // The lesson about the new card points to the menu, which is hidden while cards are chosen.
    Game->Get<FuseActivity>().CardSlotButtonClicked();
    TutorialsState& lessons = *Game->EditProgress().TutorialsState;
    // Forgetting the lesson's state lets it start once more. The assertion after it matters,
    // because a lesson that can't start would make the last expectation pass for nothing.
    lessons.TutorialStates.Remove(TutorialId::AddToDeck);
    ASSERT_TRUE(lessons.CanStartTutorial(TutorialId::AddToDeck));
    bool hasBegun = false;
    Game->Player().OnTutorialStarted.Subscribe([&](const auto&) { hasBegun = true; });
    deliver();
    Game->Await<CardReceivingActivity>();
    openPack();
    Game->Await<FuseActivity>();
    EXPECT_FALSE(hasBegun);
}

TEST_F(FuseTest, FusesOnceOrNotAtAllWhenTheGameIsKilled)
{
    StartAtHome();
    Server.Tell("slow 300");
    bool hasFused = false;
    // The moments of the new start, in seconds after the button. The empty one stands for the
    // moment when the card is on the screen but not claimed.
    for (const std::optional<double> seconds : std::initializer_list<std::optional<double>> {0.1, 1, 3, {}}) {
        Fuse();
        if (seconds)
            Game->RunFor(*seconds);
        else
            Game->Await<CardReceivingActivity>();
        StartAtHome();
        // The counts are compared only when the player may change the progress again, as they
        // might not be settled before.
        Game->RunUntil([&] { return Game->Player().CanModifyProgress(); });
        // The operator evaluates HasFused in every round, even after one has fused, so its
        // expectations are checked each time. A short-circuiting "or" could skip them.
        hasFused |= HasFused();
    }
    // Without this the test would also pass if no fusion ever went through.
    EXPECT_TRUE(hasFused);
}

TEST_F(FuseLessonTest, GoesOnWhereverItWasKilled)
{
    using enum TutorialStepId;
    StartWith(TutorialId::Fusion);
    const int cards = Cards().OwnedCards.Count(), coins = FuseCoins();
    Learn(TutorialId::Fusion,
        {FusionOpenCardSelector, FusionPickSecondCard, FusionFuse, FusionResultsRevealCard, FusionDone});
    // A fusion by itself ends with one card and one coin fewer. Here there is one card more and
    // the coins are unchanged, so the lesson has to make up for two cards and a coin.
    EXPECT_EQ(Cards().OwnedCards.Count(), cards + 1) << "Nothing is lost";
    EXPECT_EQ(FuseCoins(), coins);
}

TEST_F(FuseLessonTest, GoesOnWhenCardsComeMeanwhile)
{
    using enum TutorialStepId;
    StartWith(TutorialId::Fusion);
    while (Step() != FusionPickFirstCard)
        Obey();
    // Another copy of an owned tower arrives just before the first pick, so the cards to choose
    // from change under the lesson.
    Game->EditProgress().CardsState->AddCard(Cards().OwnedTowers().Values()[0]->Definition.ConfigId, 1);
    while (Step() != FusionResultsRevealCard)
        Obey();
    EXPECT_EQ(Game->Log.Take(), "");
}
