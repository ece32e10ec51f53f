/*
 * Plays battles on the battle screen with simulated fingers and checks what the player sees
 * against the simulation. A test prepares battle data, changes its rules where needed, opens it
 * through OfflineBattle and then lets time pass between touches with RunFor, RunUntil or
 * FightUntil. Rules and data are changed before Open, so the battle starts with them. The data
 * stays in the test's hands, and the PlayerActions that gather in it tell whether a card was
 * really played. A second PlayedBattle on the same world acts as another finger.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "CommonUI/ActionIds.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Host/Input.h"
#include "Engine/Host/Screen.h"
#include "Engine/TestWorld.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleCard.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/EnergyBar.h"
#include "Game/Battle/WaveInfoDialog.h"
#include "Game/BattleField/Portal.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/CardReceiving/CardReceivingActivity.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/Simulation/Battles.h"
#include "GameLogic/Battle/Simulation/PlayerAction.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopEvents.h"
#include "PlayedBattle.h"
#include "PreparedBattle.h"
#include "QorCore/Components/Registry.h"
#include "QorCore/LogRecorder.h"

#include <gmock/gmock.h>

using namespace Client;
using namespace GameLogic;

namespace {

// World is declared before Played, because Played is built on it and has to be destroyed first.
class BattleScreenTest : public testing::Test {
protected:
    const BattleSimulation& Battle() { return Played.Controller().Simulation(); }

    Engine::TestWorld World;
    OfflineBattle Played {World};
};

class BattleAtFrameRate : public BattleScreenTest, public testing::WithParamInterface<std::tuple<BattleType, int>> { };

} // namespace

/// The server fights each battle again with what the player did.
TEST_P(BattleAtFrameRate, RunsAsFastAsTheClockAndEndsAsOnTheServer)
{
    const auto [type, framesPerSecond] = GetParam();
    constexpr int Seconds = 30;
    BattleConfiguration& rules = *Played.Rules()->Battle;
    // The limit of 35 seconds lies between the two waits below: the speed is measured until second
    // 30 with the battle still open, and by second 40 the limit has passed.
    rules.MaxLevelBattleDurationSeconds = rules.MaxPvpBattleDurationSeconds = Seconds + 5;
    Played.SecondsPerFrame = 1.0 / framesPerSecond;
    const Ref<BattleData> data = MakeBattle(type, *Played.Rules());
    Played.Open(data);

    double run = 0;
    // This hook has to run the world's frame itself. It adds up the battle's own time, not the
    // world's, so frames before the battle exists or after it is over don't count.
    Played.OnFrame = [&] {
        World.Frame(Played.SecondsPerFrame);
        if (World.Scenes().Find<BattleController>() && !Battle().IsOver())
            run += double(Played.Controller().Time().DeltaTimeSeconds());
    };
    Played.FightUntil([&] { return Battle().IsOver() || run >= Seconds; });
    // At ten ticks a second, 30 seconds make about 300 ticks. The tick that has begun but isn't
    // complete accounts for the tolerance of one.
    EXPECT_NEAR(Battle().CurrentTick(), run * BattleSimulation::TicksPerSecond, 1.01);
    Played.FightUntil([&] { return Battle().IsOver() || run >= Seconds + 10; });
    // A battle that the time limit doesn't end is fled, so that it has a result to compare as
    // well.
    if (!Battle().IsOver())
        Played.Controller().Flee();
    Played.RunUntil([&] { return Played.IsResultShown(); });

    const Ref<BattleResult> result = Played.Controller().FinishBattle();
    // With hardly any actions, the replay below would prove little.
    EXPECT_GT(data->PlayerActions.Count(), 2);
    // The replay gets the same data, rules and actions but no frames, so a result that depends on
    // the frame rate shows up as a difference in the text.
    EXPECT_EQ(ReplayBattle(data, Played.Rules(), data->PlayerActions)->ToString(), result->ToString());
    // The title depends on the type first: a horde has one title for every outcome, and a lost
    // main level invites another try. A lost duel therefore falls through to "Defeat".
    const bool isAskedToRetry = type == BattleType::MainLevel && !result->IsVictory;
    EXPECT_TRUE(Played.Shows(type == BattleType::Horde ? "Well fought!"
            : isAskedToRetry                           ? "Not this time!"
            : result->IsVictory                        ? "Victory!"
                                                       : "Defeat"))
        << result->ToString();
}

// Three types at four rates make twelve battles. The name joins type and rate, since each instance
// needs a name of its own.
INSTANTIATE_TEST_SUITE_P(All, BattleAtFrameRate,
    testing::Combine(
        testing::Values(BattleType::MainLevel, BattleType::Pvp, BattleType::Horde), testing::Values(15, 30, 60, 144)),
    [](const auto& test) { return ToText(std::get<0>(test.param)) + "At" + std::to_string(std::get<1>(test.param)); });

TEST_F(BattleScreenTest, ExplainsACardThatIsHeld)
{
    Played.Open(MakeBattle(BattleType::MainLevel, *Played.Rules()));
    Played.AwaitTouchable("Battle.Card1");
    Played.RunFor(0.4);
    // Place and width are taken while the card rests, as both are compared with later values.
    const Engine::Vector2 home = Played.PlaceOf("Battle.Card1");
    const Engine::Rectangle& face
        = UniqueActionId::GetAt("Battle.Card1")->Object().Get<BattleCard>()->Button()->Rectangle();
    const float width = face.WorldArea().Size.X;
    Played.Press(home);
    Played.RunFor(0.2);
    EXPECT_LT(face.WorldArea().Size.X, width) << "It answers the finger at once.";
    // No further input is sent: holding the finger still is enough to open the dialog.
    Played.RunUntil([&] { return Played.Screens().IsDialogActive<CardInformationDialog>(); });
    // The finger is still down.
    Played.Move(Played.PlaceOfSlot(0));
    // Once the dialog has opened, the same finger can no longer drag the card.
    EXPECT_EQ(Played.PlaceOf("Battle.Card1"), home);
    Played.Release();
    // Full energy shows that the release over the slot paid for no card.
    EXPECT_TRUE(Battle().EnergyFull());

    // With the dialog closed, the same card can be played as usual, which costs energy.
    Played.Screens().ResumeParentActivity();
    Played.Drag(0, [&] { return Played.PlaceOfSlot(0); });
    EXPECT_FALSE(Battle().EnergyFull());
}

TEST_F(BattleScreenTest, PlaysOnlyTheCardThatIsDropped)
{
    const auto data = MakeBattle(BattleType::MainLevel, *Played.Rules());
    // This makes the place to discard the hand available. It is shown during a drag, so the test
    // also uses it as the sign that one is going on.
    data->DiscardHandEnabled = true;
    Played.Open(data);
    const auto isDragShown = [] { return UniqueActionId::GetAt("Battle.Discard") != nullptr; };
    // Leads the first card over a slot, over the discard place and back to the slot, and leaves
    // the finger down. Each caller decides how the drag ends.
    const auto drag = [&] {
        Played.AwaitTouchable("Battle.Card1");
        Played.Press(Played.PlaceOf("Battle.Card1"));
        Played.Move(Played.PlaceOfSlot(0));
        Played.Move(Played.PlaceOf("Battle.Discard"));
        Played.Move(Played.PlaceOfSlot(0));
        EXPECT_TRUE(isDragShown());
    };
    // The second card is needed later for the other finger, so it has to be ready too.
    Played.AwaitTouchable("Battle.Card2");
    const Engine::Vector2 home = Played.PlaceOf("Battle.Card1");
    drag();
    // A call interrupts the drag.
    World.Part<Engine::Input>().Post({.What = Engine::InputEvent::Kind::AllLost});
    // The posted event takes effect in the next frame.
    Played.RunFrame();
    EXPECT_EQ(Played.PlaceOf("Battle.Card1"), home);
    EXPECT_FALSE(isDragShown());
    EXPECT_EQ(data->PlayerActions.Count(), 0);

    // Another finger plays its card first.
    drag();
    // Index 1 is the second card. Playing it ends the drag of the first finger, which is still
    // down.
    PlayedBattle(World).Drag(1, [&] { return Played.PlaceOfSlot(1); });
    Played.RunFor(0.1);
    EXPECT_FALSE(isDragShown());
    // The first finger goes on and lets go over a slot, yet the count stays at the one card of the
    // other finger.
    Played.Move(Played.PlaceOfSlot(0));
    Played.Release();
    EXPECT_FALSE(isDragShown());
    EXPECT_EQ(data->PlayerActions.Count(), 1);
}

/// On phones, tablets and in windows, below the tallest sign.
TEST(BattleScreen, ShowsAllOfEveryBattlefield)
{
    // The ratios of width to height run from about 0.43 for a tall phone to 1.78 for a window.
    constexpr Engine::Vector2 Screens[] = {{1080, 2520}, {1080, 1920}, {1536, 2048}, {1920, 1080}};
    // This copy of the rules only supplies the names and slots of the fields. Each battle below
    // has rules of its own, whose level is pointed at the field.
    const auto fields = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"))->Battle->Battlefields;
    for (const BattlefieldConfigId& field : fields.Keys()) {
        Engine::TestWorld world;
        OfflineBattle played(world);
        const auto data = MakeBattle(BattleType::QuestLevel, *played.Rules());
        data->DiscardHandEnabled = true;
        played.Rules()->GetLevelConfiguration(data.As<LevelBattleData>()->LevelId)->BattlefieldId = field;
        played.Open(data);
        played.AwaitTouchable("Battle.Card4");
        played.RunFor(0.4);
        // The second card stays held through all sizes to keep the discard place visible. The
        // first and the last card remain at rest, so they can mark the edges of the hand.
        played.Press(played.PlaceOf("Battle.Card2"));
        played.Move(played.PlaceOfSlot(0));
        const auto areaOf = [](const std::string& id) { return UniqueActionId::GetAt(id)->Rectangle().WorldArea(); };
        for (const Engine::Vector2 size : Screens) {
            SCOPED_TRACE(field.ToString() + " " + std::to_string(size.X / size.Y));
            // The size changes in the middle of the battle, so the layout has to follow without
            // being opened again.
            world.Part<Engine::Screen>().SetSize(size);
            played.RunFor(0.2);
            const float left = areaOf("Battle.Card1").Min.X, right = areaOf("Battle.Card4").Max().X;
            EXPECT_GT(left, 0);
            EXPECT_LT(right, size.X);
            // Upright, the hand has to fill more than 80 percent of the width, which is over 864
            // of 1080 pixels. Wide screens are exempt.
            EXPECT_TRUE(size.X > size.Y || right - left > 0.8f * size.X);

            const Engine::Rect discard = areaOf("Battle.Discard");
            // Y grows upwards, so Min.Y is the lower edge of the sign, and everything on the field
            // has to stay below it.
            const float signs = world.Scenes().FindObject("Quest")->Require<Engine::Rectangle>().WorldArea().Min.Y;
            const auto toScreen = [&](Engine::Vector2 place) { return played.Controller().WorldToScreen(place); };
            for (const TowerSlotConfiguration& slot : fields[field]->TowerSlots) {
                // Half the width and height kept free around a slot, in units of the field: 2.8 by
                // 1.8 in all.
                constexpr Engine::Vector2 HalfOfIt {1.4f, 0.9f};
                const auto place = slot.Position.ToVector2<Engine::Vector2>();
                const Engine::Vector2 min = toScreen(place - HalfOfIt), max = toScreen(place + HalfOfIt);
                EXPECT_GT(min.Y, areaOf("Battle.Card1").Max().Y);
                EXPECT_LT(max.Y, signs);
                // It is enough that the tower's area lies left of, right of or above the discard
                // place.
                EXPECT_TRUE(max.X < discard.Min.X || min.X > discard.Max().X || min.Y > discard.Max().Y)
                    << "A tower dropped there would discard the hand.";
            }
            for (const Portal* portal : world.Scenes().FindAll<Portal>()) {
                // The room that a portal needs above its position, in units of the field.
                constexpr float Height = 5;
                EXPECT_LT(toScreen(portal->Object().Position().XY() + Engine::Vector2(0, Height)).Y, signs);
            }
        }
    }
}

/// The stars are pooled, so a wrong size would grow with each use.
TEST_F(BattleScreenTest, KeepsTheSizeOfTheStarsThatMonstersLeave)
{
    World.Part<Engine::Screen>().SetSize({1536, 2048});
    Played.Open(MakeBattle(BattleType::MainLevel, *Played.Rules()));
    const Engine::SceneObject& trails = *World.Scenes().FindObject("Trails");
    std::vector<float> widths;
    // Each round waits until the star is gone before the next begins, so that the next can reuse
    // it.
    for (int i = 0; i < 5; ++i) {
        World.Scenes().Find<EnergyBar>()->EnergyRewarded({}, 1);
        Played.RunUntil([&] { return trails.ChildCount() > 0; });
        widths.push_back(Engine::Rectangle::Of(trails.Child(0))->WorldArea().Width());
        Played.RunUntil([&] { return trails.ChildCount() == 0; });
    }
    // All widths are compared with the first one, so growth that adds up over the rounds can't
    // hide in small steps.
    EXPECT_THAT(widths, testing::Each(testing::FloatEq(widths[0])));
}

/// A horde's next wave comes while monsters of the last one are left.
TEST_F(BattleScreenTest, CountsTheMonstersOfAllWaves)
{
    Played.SecondsPerFrame = 0.1;
    Played.Open(MakeBattle(BattleType::Horde, *Played.Rules()));
    // Indexes start at 0, so the last wave is WavesCount() - 1.
    Played.RunUntil([&] { return Battle().CurrentWaveIndex() == Battle().WavesCount() - 1; });
    int left = 0;
    // With 12 monsters left of one wave and 20 of the next, the sign has to read ×32.
    for (const auto& wave : Battle().Waves())
        left += wave->MonstersCount;
    EXPECT_TRUE(Played.Shows("×" + std::to_string(left)));
}

/// Two fingers can take cards, but only one card can be played.
TEST_F(BattleScreenTest, HoldsTheCardThatWasTakenLast)
{
    const auto data = MakeBattle(BattleType::MainLevel, *Played.Rules());
    data->DiscardHandEnabled = true;
    Played.Open(data);
    Played.AwaitTouchable("Battle.Card4");
    Played.RunFor(0.5);
    const std::vector<std::string> cards {"Battle.Card1", "Battle.Card2", "Battle.Card3", "Battle.Card4"};
    std::vector<Engine::Vector2> homes;
    for (const std::string& card : cards)
        homes.push_back(Played.PlaceOf(card));

    Played.Press(homes[0]);
    Played.Move(Played.PlaceOfSlot(0));
    Played.Move(Played.PlaceOf("Battle.Discard"));
    // The other cards move there, and one of them is taken on the way.
    Played.RunFor(0.05);
    // Makes sure that the fourth card is really under way, or the press below would test a card at
    // rest.
    EXPECT_NE(Played.PlaceOf(cards[3]), homes[3]);
    PlayedBattle otherHand(World);
    // The card is pressed where it is now, not at its home.
    otherHand.Press(Played.PlaceOf(cards[3]));
    otherHand.Move(Played.PlaceOfSlot(1));
    // The first finger lets go over the discard place, but its card was given up when the other
    // was taken, so the hand isn't discarded.
    Played.Release();
    EXPECT_TRUE(UniqueActionId::GetAt("Battle.Discard")) << "It is there as long as a card is held.";
    EXPECT_EQ(data->PlayerActions.Count(), 0);
    // Letting go at home plays nothing, and all four cards have to return to within a pixel of
    // their places.
    otherHand.Move(homes[3]);
    otherHand.Release();
    Played.RunFor(0.5);
    for (size_t i = 0; i < cards.size(); ++i)
        EXPECT_LT(Engine::Vector2::Distance(Played.PlaceOf(cards[i]), homes[i]), 1) << cards[i];
}

TEST_F(BattleScreenTest, PlaysNoCardUnderADialog)
{
    const auto data = MakeBattle(BattleType::MainLevel, *Played.Rules());
    Played.Open(data);
    Played.AwaitTouchable("Battle.Card1");
    const Engine::Vector2 home = Played.PlaceOf("Battle.Card1");
    Played.Press(home);
    Played.Move(Played.PlaceOfSlot(0));
    // Another finger opens the dialog while the first still holds its card.
    PlayedBattle(World).Touch("Battle.Waves");
    Played.RunUntil([&] { return Played.Screens().IsDialogActive<WaveInfoDialog>(); });
    Played.Move(Played.PlaceOfSlot(0));
    Played.Release();
    EXPECT_EQ(data->PlayerActions.Count(), 0);
    EXPECT_EQ(Played.PlaceOf("Battle.Card1"), home);
    Played.Screens().ResumeParentActivity();
    Played.Drag(0, [&] { return Played.PlaceOfSlot(0); });
    // Exactly one action: the drop under the dialog wasn't kept for later.
    EXPECT_EQ(data->PlayerActions.Count(), 1);
}

/// A delivery's dialog would keep the battle from ending.
TEST_F(BattleScreenTest, IsNotInterruptedByDeliveries)
{
    const auto& player = QorCore::Registry::Instance().Get<GameProgressManager>();
    Played.Open(MakeBattle(BattleType::MainLevel, *Played.Rules()));
    // Every card pack in the shop is reported as bought in the middle of the battle.
    for (const auto& [id, product] : Played.Rules()->Shop->Products) {
        if (product->GetProductType() == ProductType::CardPack)
            player.OnProductPurchased.Fire(ProductPurchasedEvent(product, {}));
    }
    Played.RunFor(1);
    EXPECT_TRUE(Played.IsOnTop());
    // The deliveries were only put off: they show up once the player is back home.
    Played.Screens().StartHomeActivity();
    Played.RunUntil([&] { return Played.Screens().ExistsInStack<CardReceivingActivity>(); });
}

TEST_F(BattleScreenTest, EndsUnderADialog)
{
    // Three seconds let the battle run out of time while the dialog is open.
    Played.Rules()->Battle->MaxPvpBattleDurationSeconds = 3;
    Played.Open(MakeBattle(BattleType::Pvp, *Played.Rules()));
    Played.Drag(0, [&] { return Played.PlaceOfSlot(0); });
    Played.Touch("Battle.Waves");
    Played.RunUntil([&] { return Played.Screens().IsDialogActive<WaveInfoDialog>(); });
    Played.RunUntil([&] { return Played.IsResultShown(); });
    Played.Screens().ResumeParentActivity();
    EXPECT_TRUE(Played.IsOnTop());

    // Calls after the end of the battle do nothing.
    auto& battle = *Played.Screens().GetFromStack<BattleActivity>();
    battle.Pause();
    EXPECT_TRUE(Played.IsOnTop());
    Played.Screens().StartHomeActivity();
    Played.RunUntil([&] { return dynamic_cast<HomeActivity*>(Played.Screens().CurrentActivity()); });
    battle.FinishBattle();
    EXPECT_FALSE(Played.IsResultShown());
}

TEST_F(BattleScreenTest, ExplainsTheMonstersOfADuel)
{
    Played.Open(MakeBattle(BattleType::Pvp, *Played.Rules()));
    Played.Touch("Battle.Waves");
    Played.RunUntil([&] { return Played.Screens().IsDialogActive<WaveInfoDialog>(); });
    Played.RunFor(0.5);
    // Any badge will do, so the first one found is tapped at the centre of its card.
    const Engine::SceneObject& monster = World.Scenes().Find<MonsterBadge>()->Object();
    Played.Press(Engine::Rectangle::Of(*monster.FindChild("Card"))->WorldArea().Center());
    Played.Release();
    Played.RunUntil([&] { return Played.Screens().IsDialogActive<CardInformationDialog>(); });
    const Engine::SceneObject& card = *World.Scenes().FindObject("CardInformationDialog");
    EXPECT_EQ(card.GetAllInChildren<MiniCard>().Count(), 3) << "The player's best towers against it";
}

TEST_F(BattleScreenTest, CastsSpells)
{
    const auto data = MakeBattle(BattleType::MainLevel, *Played.Rules());
    // A copy, because the deck it comes from is replaced below.
    const CardDefinition spell = data->Deck.Cards.Last();
    ASSERT_TRUE(spell.ConfigId.AsSpellConfigId());
    // With one spell as the whole deck and no jokers, the first card in the hand has to be that
    // spell.
    data->Deck.Cards = {spell};
    data->JokerData.JokersEnabled = false;
    Played.Open(data);
    Played.Drag(0, [&] { return Played.PlaceOfSlot(0); });
    // This has to hold before the first action is read.
    ASSERT_EQ(data->PlayerActions.Count(), 1);
    EXPECT_EQ(data->PlayerActions[0]->ActionType(), PlayerActionType::UseSpell);
}

TEST_F(BattleScreenTest, LetsJokersBeHeard)
{
    // Records from before the battle opens, so that messages from loading are caught too.
    QorCore::LogRecorder log;
    const auto data = MakeBattle(BattleType::MainLevel, *Played.Rules());
    data->JokerData = {.JokersEnabled = true, .FixedJokerHands = List<int> {1}};
    Played.Open(data);
    int joker = 0;
    // A joker is recognised as a card that isn't in the deck. If the first two cards are in it and
    // the third isn't, the index becomes 2.
    while (data->Deck.Cards.Contains(Battle().CardsInHand()[joker]))
        ++joker;
    Played.Drag(joker, [&] { return Played.PlaceOfSlot(0); });
    // Leaves the played joker time to act before the log has to be empty.
    Played.RunFor(20);
    EXPECT_EQ(log.Take(), "");
}
