/*
 * Plays the lessons and the screens around home through touches, against a server that is told
 * which player to provide. Obey does what the current lesson step asks for, and Learn is given the
 * steps at which a lesson is to be tested. Battles are not played out: Flee ends them and leads
 * back home. Other tests push operations or edit the progress directly and then wait for the
 * screens to follow. The chest test at the end stands apart, with an offline player in a small
 * world of its own.
 */
#include "Configuration/ConfigurationManager.h"
#include "Configuration/Stories/StoriesClientConfiguration.h"
#include "Core/AboveScreens/ForcedInputMask.h"
#include "Core/Screens/DialogActivity.h"
#include "Engine/Host/Screen.h"
#include "Engine/Pointer/Finger.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/Objects/Towers/TowerSlotObject.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/Chest/ChestOpeningActivity.h"
#include "Game/DeckEdit/DeckEditActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Legal/TermsOfServiceDialog.h"
#include "Game/Pvp/AsyncPvpBattleResultsDialog.h"
#include "Game/Rating/RatingDialog.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/PlayerData.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Pvp/PvpResult.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopEvents.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "QorCore/Components/Registry.h"
#include "Scripts/Core/LessonTest.h"
#include "Scripts/Core/ScriptedPlayer.h"
#include "Scripts/Game/Battle/PlayedBattle.h"

using namespace Client;
using namespace GameLogic;

namespace {

class HomeTest : public LessonTest {
protected:
    // Carries out one step and relies on the lesson to move on by itself. Steps without a case of
    // their own are taken to be stories, which are touched away.
    void Obey() override
    {
        using enum TutorialStepId;
        switch (Step()) {
        case WelcomeBattlePlaceTower:
        case WelcomeBattleMergeTower:
            return PlayCard("C1", 1);
        case WelcomeBattlePlaceTower2:
            return PlayCard("C3", 2);
        case WelcomeBattleBattleFreely:
        case SecondBattleBattleFreely:
            return Flee();
        case SecondBattleLevelTap:
            return Game->Touch("Play");
        case SecondBattleInfoView:
            Game->Await<BattleInformationActivity>();
            return Game->Touch("Play");
        case ChestCollectionChestTap:
            Game->Touch("Goal");
            Game->Await<ChestOpeningActivity>();
            return Game->Touch("Touch");
        case ChestCollectionDetailsTap:
            Game->Touch("Face");
            Game->AwaitDialog<CardInformationDialog>();
            return Game->TapBeside();
        case ChestCollectionDetailsClaim:
            Game->AwaitDialog<ClaimBagDialog>();
            return Game->Touch("Claim");
        case PvpUnlockedGoToPvp:
            Game->Touch("Duel");
            // Waiting here leaves the battle information on top, so in an unbroken run PvpBattle
            // finds it and does not touch Duel again.
            return Game->Await<BattleInformationActivity>();
        case PvpBattle:
            // After a restart the lesson begins at home again.
            if (!Game->IsOnTop<BattleInformationActivity>())
                Game->Touch("Duel");
            Game->Await<BattleInformationActivity>();
            Game->Touch("Play");
            return Flee();
        default:
            // The story may not be there yet. Without this wait the loop below could end before it
            // began, and the step would count as obeyed with nothing done.
            Game->RunUntil([&] { return Game->Find("Story"); });
            while (Game->Find("Story"))
                Game->Touch("Touch");
        }
    }

private:
    /// With a palm resting on the screen and another finger touching the same card.
    void PlayCard(const char* card, int slot)
    {
        const BattleController& battle = Game->Get<BattleController>();
        // Gives the cards time to come to rest, as the start of the drag is measured only once,
        // below. The card must be on the screen by then, because the result of Find is used
        // unchecked.
        Game->RunFor(2);
        Engine::Finger palm(Game->World), finger(Game->World), other(Game->World);
        const Engine::Vector2 from = Engine::Rectangle::Of(*Game->Find(card))->WorldArea().Center();
        const Engine::Vector2 to = battle.WorldToScreen(battle.GetTowerSlotObject(slot).Object().Position().XY());
        // The palm goes down first, so the finger that drags the card is not the first one on the
        // screen.
        palm.Press({20, 20});
        finger.Press(from);
        // Ten equal steps lead from the card to the slot. For a way from x = 100 to x = 600 the
        // palm lifts at 300, after step 4, and the other finger comes down at 400, in step 6. That
        // one drags back to the start and lets go, which must not take the card from the first
        // finger.
        for (int step = 1; step <= 10; ++step) {
            const Engine::Vector2 place = from + (to - from) * (float(step) / 10);
            finger.Move(place);
            if (step == 4)
                palm.Release();
            if (step == 6) {
                other.Press(place);
                other.Move(from);
                other.Release();
            }
        }
        // The finger rests on the slot for a moment before it lets go, so that frames run with the
        // card at its goal.
        Game->RunFor(0.3);
        finger.Release();
        Game->RunFor(0.5);
    }
    /// Ends the battle at once.
    void Flee()
    {
        // The battle data must exist before fleeing; otherwise the next wait, for its absence,
        // would pass at once without a battle having ended. CanModifyProgress is asked first, so
        // the progress is not read before it agrees.
        Game->RunUntil(
            [&] { return Game->Player().CanModifyProgress() && Game->Progress().BattlingState->BattleData; });
        ScriptedPlayer(Game->Player(), 1).Flee();
        Game->RunUntil([&] { return !Game->Progress().BattlingState->BattleData; });
        // Comes after the battle data is gone and before home starts, so that home opens on a
        // progress without a running battle.
        Game->Player().LeaveWonTutorialBattles();
        Game->Screens().StartHomeActivity();
        Game->Await<HomeActivity>();
    }
};

} // namespace

TEST_F(HomeTest, GoesOnWhereverTheFirstLessonWasKilled)
{
    using enum TutorialStepId;
    Start();
    Game->AwaitDialog<TermsOfServiceDialog>();
    // Counted before the terms are accepted, and so before the lesson can give anything away.
    const int towersBefore = Game->Progress().CardsState->OwnedTowers().Count();
    Game->Touch("Accept");
    Game->Await<BattleActivity>();
    // The last step of each checkpoint. Earlier steps change no state.
    Learn(TutorialId::Onboarding,
        {WelcomeBattleBattleFreely, SecondBattleBattleFreely, ChestCollectionDetailsClaim,
            ChestCollectionFinalRemarks});
    EXPECT_TRUE(Game->IsOnTop<HomeActivity>());
    EXPECT_FALSE(Game->Progress().MainLevelsState->HasPendingMilestoneRewards());
    EXPECT_EQ(Game->Progress().CardsState->OwnedTowers().Count(), towersBefore + 1);
    // The deck is compared with the number of towers owned before, so this also demands that the
    // new tower went into the deck and that no owned tower is left out of it.
    EXPECT_EQ(Game->Progress().CardsState->TowerDeck.Count(), towersBefore + 1);
    EXPECT_EQ(Game->Progress().InventoryState->GetBalance(CurrencyType::BasicCommonCardToken), 1);
}

TEST_F(HomeTest, GoesOnInTheFirstBattleWithoutAStory)
{
    using enum TutorialStepId;
    Start();
    Game->AwaitDialog<TermsOfServiceDialog>();
    Game->Touch("Accept");
    Game->Await<BattleActivity>();
    // Taken out while the battle is already open but before its step is reached. The step itself
    // remains and merely has nothing to tell.
    QorCore::Registry::Instance().Get<ConfigurationManager>().StoriesConfig().TutorialStepIdStoryData.Remove(
        WelcomeBattleCardEnergyInfo);
    while (Step() != WelcomeBattleCardEnergyInfo)
        Obey();
    // Obey is not called for the step without a story, as it would wait for one forever. The
    // lesson has to reach the next step unaided.
    Game->RunUntil([&] { return Step() == WelcomeBattlePlaceTower2; });
    Game->RunFor(1);
    // The mask must still leave something to touch, or the player would be stuck in the battle.
    EXPECT_TRUE(Game->Get<ForcedInputMask>().WhatMayBeTouched());
    Game->Log.Take();
}

TEST_F(HomeTest, GoesOnWhereverTheLessonOfDuelsWasKilled)
{
    using enum TutorialStepId;
    Server.Tell("seasoned 2");
    Start();
    Game->Await<HomeActivity>();
    const int gemsBefore = Game->Progress().InventoryState->GetBalance(CurrencyType::Gems);
    Learn(TutorialId::Pvp, {PvpUnlockedGoToPvp, PvpBattle, PvpOutro});
    EXPECT_TRUE(Game->IsOnTop<HomeActivity>());
    // The reward is read from the configuration, so the test holds when its amount is changed.
    const Bag& reward = Game->Progress().GetConfig()->Tutorials->PvpTutorialConfiguration.Rewards;
    EXPECT_EQ(Game->Progress().InventoryState->GetBalance(CurrencyType::Gems), gemsBefore + reward.TotalGemAmount());
}

TEST_F(HomeTest, PausesTheLessonOfDuelsWithoutEnergy)
{
    Server.Tell("seasoned 2");
    Start();
    Game->RunUntil([&] { return Game->Find("Story"); });
    EXPECT_EQ(Step(), TutorialStepId::PvpUnlockedGoToPvp);
    // The cost pushed below is exactly what the player has, which brings the balance to 0 whatever
    // the starting amount is.
    const int energy = Game->Progress().PvpEnergy().GetCurrentAmount();
    Server.Push({New<ApplyCostPendingOperation>("", Bag(EnergyType::PvpEnergy, energy))});
    Game->Player().KeepAlive();
    Game->RunUntil([&] { return Game->Progress().PvpEnergy().GetCurrentAmount() == 0; });
    Game->Screens().EndStory();
    // Home is started again now that the energy is gone, which is where the lesson gets paused.
    Game->Screens().StartHomeActivity();
    // The paused lesson does not interfere with levels.
    Game->Touch("Play");
    Game->Await<BattleInformationActivity>();
    Game->Touch("Edit");
    Game->Await<DeckEditActivity>();
    // Card information, deliveries and the back key work as without a lesson.
    Game->Get<DeckEditActivity>().ShowCardInformationDialog(*Game->Progress().CardsState->OwnedCards.Values()[0]);
    Game->AwaitDialog<CardInformationDialog>();
    Game->PressBackKey();
    Game->Await<DeckEditActivity>();
    const auto products = Game->Progress().GetConfig()->Shop->Products.Values().ToList();
    // Takes the first product that is not a card pack. The configuration must hold at least one,
    // since the iterator is used without a check. The word "template" is needed because the type
    // of the product is left open in this lambda.
    const auto bag = std::find_if(products.begin(), products.end(),
        [](const auto& product) { return !product.template As<const CardPackProductDefinition>(); });
    // The event is fired by hand, so a delivery arrives without a purchase, and while the deck is
    // being edited. Claiming it must lead back to that screen.
    Game->Player().OnProductPurchased.Fire(ProductPurchasedEvent(*bag, {}));
    Game->AwaitDialog<ClaimBagDialog>();
    Game->Touch("Claim");
    Game->Await<DeckEditActivity>();
    Game->PressBackKey();
    Game->Await<BattleInformationActivity>();
    Game->Touch("Close");
    // A duel without energy is refused with a notice.
    Game->Touch("Duel");
    Game->Await<BattleInformationActivity>();
    Game->Touch("Play");
    EXPECT_TRUE(Game->Shows("Not enough energy. Rest, or visit the shop."));
    EXPECT_FALSE(Game->Find("Story"));
    Game->Touch("Close");
    // A level can still be started from home with no energy left for duels.
    Game->Touch("Play");
    Game->Await<BattleInformationActivity>();
    Game->Touch("Play");
    Game->Await<BattleActivity>();
    // Energy returns in the middle of a battle, where the lesson must not resume.
    Game->EditProgress().AddEntity(EnergyType::PvpEnergy, 1);
    EXPECT_FALSE(Game->Player().IsInLesson()) << "It stays paused until the player is at home";
}

TEST_F(HomeTest, ShowsTheLastLevelOnceAllAreWon)
{
    Server.Tell("seasoned 1");
    Start();
    Game->Await<HomeActivity>();
    // Shows that Goal exists while levels remain; otherwise its absence at the end would prove
    // nothing.
    EXPECT_TRUE(Game->Find("Goal"));
    GameProgress& progress = Game->EditProgress();
    while (!progress.MainLevelsState->AllLevelsCompleted())
        progress.CompleteMainLevel();
    // Winning the levels leaves rewards waiting. They are collected until none is pending, so that
    // home has nothing more to offer.
    while (progress.MainLevelsState->HasPendingMilestoneRewards())
        progress.MainLevelsState->CollectPendingMilestoneReward();
    Game->Screens().StartHomeActivity();
    Game->RunUntil([&] { return Game->Shows("This road is still being built."); });
    EXPECT_FALSE(Game->Shows("Boss"));
    // With no level left, the button must neither open the battle information nor leave home.
    Game->Touch("Play");
    EXPECT_FALSE(Game->Find("Goal"));
    EXPECT_TRUE(Game->IsOnTop<HomeActivity>());
}

TEST_F(HomeTest, ShowsAtOnceWhatADuelFoughtByAnotherPlayerCost)
{
    Server.Tell("seasoned 1");
    Start();
    Game->Await<HomeActivity>();
    EXPECT_TRUE(Game->Shows("40"));
    const auto duel = New<ApplyAsyncPvpResultOperation>();
    // Trophies holds the new total and TrophyDelta the change: 40 - 25 = 15. Both are set here by
    // hand and have to agree.
    duel->Trophies = 15;
    duel->Result = New<PvpResult>();
    duel->Result->TrophyDelta = -25;
    duel->Result->Opponent
        = New<PlayerData>(BsonObjectId::GenerateRandom(), PlayerName("Mira"), AvatarConfigId("fox"), 65);
    Server.Push({duel});
    // The pushed operation is not applied on the spot; frames run after this call until the total
    // has changed.
    Game->Player().KeepAlive();
    Game->RunUntil([&] { return Game->Progress().Trophies == 15; });
    EXPECT_TRUE(Game->Shows("15"));
    // An old duel is counted, but not listed.
    Game->AwaitDialog<AsyncPvpBattleResultsDialog>();
    EXPECT_TRUE(Game->Shows("-25"));
}

TEST_F(HomeTest, ClosesAClaimOnceAndNothingElse)
{
    Server.Tell("seasoned 1");
    Start();
    Game->Await<HomeActivity>();
    Game->Touch("Play");
    Game->Await<BattleInformationActivity>();
    int claims = 0;
    // Shows a claim over the current screen and touches it away. The callback counts in a local
    // variable, so it must not be called after the test has ended.
    const auto claim = [&](const Bag& rewards) {
        Game->Screens().ShowClaimBagDialog(rewards, {}, [&] { ++claims; });
        Game->AwaitDialog<ClaimBagDialog>();
        Game->Touch("Claim");
    };
    // An empty bag is a case of its own: with nothing to hand over, closing the claim must still
    // leave the screen beneath it open.
    claim({});
    Game->RunFor(1);
    EXPECT_TRUE(Game->IsOnTop<BattleInformationActivity>());

    // The card's information is open while the reward flies.
    claim({CardConfigId(TowerConfigId("saw")), 1});
    Engine::Finger(Game->World).Tap(Engine::Rectangle::Of(*Game->Find("Face"))->WorldArea().Center());
    Game->AwaitDialog<CardInformationDialog>();
    // Leaves time for the claim to finish. Its end must close the claim itself and not the dialog
    // that has opened above it.
    Game->RunFor(2);
    EXPECT_TRUE(Game->Screens().IsDialogActive<CardInformationDialog>());
    Game->TapBeside();
    Game->Await<BattleInformationActivity>();
    // One call for each claim; a second call for either would make it 3.
    EXPECT_EQ(claims, 2);
}

TEST(ChestOpening, PutsNewTowersIntoADeckWithRoom)
{
    Engine::TestWorld world;
    world.UseContent();
    world.Part<Engine::Screen>().SetSize({1080, 2160});
    world.AddFile("Scripts/Chest.tree",
        "Registry + Registry components=[Player Screens :Configuration/ConfigurationManager]\n"
        "Player :offline-player levelsWon=2 lesson=OnboardingChestCollection\n"
        "    + OpenedScreen shows=Home step=ChestCollectionDetailsClaim\n"
        "Canvas :overlay/main-canvas\n");
    world.Scenes().SetList({"Scripts/Chest"});
    world.Scenes().Load(0);
    PlayedBattle player(world);
    player.RunFrame();
    // The cast fails for another activity and for none at all, so this waits until home is really
    // current. The unchecked cast below depends on it.
    player.RunUntil([&] { return dynamic_cast<HomeActivity*>(player.Screens().CurrentActivity()); });

    auto& home = static_cast<HomeActivity&>(*player.Screens().CurrentActivity());
    const CardsState& cards = *home.Progress().CardsState;
    // A copy made before the chest is opened, whereas "cards" refers to the live state. The two
    // are compared at the end.
    CardsState::Deck deck = cards.TowerDeck;
    home.OpenMainLevelRewardChest();
    player.Touch("ChestOpening.Open");
    // Opening continues after another screen, and a dialog that opens meanwhile stays.
    player.Screens().StartTowerDeckEditActivity({});
    player.RunFor(1);
    // Goes back from the deck to the opening, which has to carry on from where it was.
    player.Screens().ResumeParentActivity();
    player.Screens().ShowRatingDialog();
    player.RunFor(10);
    EXPECT_TRUE(player.Screens().IsDialogActive<RatingDialog>());
    // Closes the rating. Only then is the claim awaited, for it must not have pushed the rating
    // aside during those ten seconds.
    player.Screens().ResumeParentActivity();
    player.RunUntil([&] { return player.Screens().IsDialogActive<ClaimBagDialog>(); });
    // The chest's screen is unloaded by now.
    for (int i = 0; i < 5; ++i) {
        // The claim has to survive having a card's information opened and closed above it several
        // times in a row.
        player.Screens().ShowCardInformationDialog({TowerConfigId("saw"), 1});
        player.RunUntil([&] { return player.Screens().IsDialogActive<CardInformationDialog>(); });
        player.Screens().ResumeParentActivity();
    }
    player.Touch("ClaimBag.Claim");
    // The expected deck is the old one with the id of the new tower at its end. The chest must
    // have given this tower, as the first match is used unchecked.
    deck.Add(cards.GetOwnedCardsById(TowerConfigId("saw")).First()->Id);
    EXPECT_EQ(cards.TowerDeck, deck);
}
