/*
 * Drives the row of rewards, the box around it and the text for odds without a server. Time passes
 * only through Wait, so the tests can look at the screen in the midst of an animation. The row's
 * entries are made ahead and shown in turn, which is why Shown reads only the active ones.
 */
#include "CommonUI/Layout/ScreenUtils.h"
#include "Engine/Data/FieldPath.h"
#include "Engine/Pointer/Finger.h"
#include "Game/Common/CostsAndRewards/RewardDescriptionHelper.h"
#include "Game/Common/CostsAndRewards/RewardsContainer.h"
#include "Scripts/CommonUI/WidgetWorld.h"
#include "Scripts/Core/RunningGame.h"

using namespace Client;
using namespace GameLogic;

namespace {

/// A row for rewards on the canvas of the game.
class RewardsTest : public testing::Test {
protected:
    RewardsTest()
    {
        // The file has to exist before it is loaded. The copy hangs on the main canvas, so
        // positions are those of the game's screen.
        Game.World.AddFile("box.tree", "Box :rewards-box\n");
        Box = Copy(*Game.World.Resources().Load<Engine::SceneObject>("box"), &ScreenUtils::MainCanvas().Object());
        Row = Box->GetInChildren<RewardSummary>();
    }

    // The amounts differ, so the shown text tells which entries are there and in which order:
    // Coins(3) ends up as ×1×2×3.
    static Bag Coins(int entries)
    {
        Bag bag;
        for (int i = 1; i <= entries; ++i)
            bag.Add(CurrencyType::Gold, i);
        return bag;
    }
    /// The amounts that are seen.
    std::string Shown() const
    {
        std::string amounts;
        for (const auto& entry : Row->InstantiatedRewards()) {
            Engine::SceneObject& object = entry->RewardEntry().Object();
            if (object.IsActive())
                amounts += Engine::FindInside(object, "Amount")->Require<QorCore::QorTextUI>().Text();
        }
        return amounts;
    }
    void Wait(double seconds)
    {
        // Goes in small frames, so that timers and animations pass through their steps instead of
        // leaping to the end.
        for (; seconds > 0; seconds -= 0.02)
            Game.World.Frame(0.02);
    }

    const KnownDevice _device;
    RunningGame Game {_device, 1, "", ManagersWithoutScreens(), MainCanvas};
    Engine::Handle<Engine::SceneObject> Box;
    Engine::Handle<RewardSummary> Row;
};

} // namespace

TEST_F(RewardsTest, ComeOneAfterAnother)
{
    int ends = 0;
    Row->Init(Coins(5), true, [&] { ++ends; });
    Wait(0.1);
    EXPECT_EQ(Shown(), "×1");
    Wait(0.3);
    EXPECT_EQ(Shown(), "×1×2");
    // The tap lands beside the middle of the row. It shows the remaining entries at once and
    // reports the end a single time.
    Engine::Finger(Game.World).Tap(Row->Object().Position().XY() + Engine::Vector2 {300, 0});
    EXPECT_EQ(Shown(), "×1×2×3×4×5");
    EXPECT_EQ(ends, 1);
    Wait(0.5);
    const auto isInView = [&](int entry) {
        const Engine::Rect area = Row->InstantiatedRewards()[entry]->Rectangle().WorldArea();
        return area.Min.X > 0 && area.Max().X < 1080;
    };
    // Five entries are too wide for the screen, so the row has moved on to the last and the first
    // has left the view.
    EXPECT_TRUE(isInView(4));
    EXPECT_FALSE(isInView(0));

    // Another reward takes the place of one that is still coming.
    Row->Init(Coins(4), true);
    Wait(0.3);
    // Replaces the four rewards after 0.3 seconds, while they are still coming. These two appear
    // at once, and a second later nothing of the old sequence may have been added.
    Row->Init(Coins(2), false);
    EXPECT_EQ(Shown(), "×1×2");
    Wait(1);
    EXPECT_EQ(Shown(), "×1×2");
    EXPECT_EQ(ends, 1);
    // The shorter row is back in the middle of the canvas, 1080 / 2 = 540.
    EXPECT_NEAR(Row->Object().Position().X, 540, 1);
}

TEST_F(RewardsTest, WaitForTheServer)
{
    auto& container = Box->Require<RewardsContainer>();
    const auto isSeen = [&](const char* name) { return Box->FindChild(name)->IsActive(); };
    container.Init(true);
    EXPECT_TRUE(isSeen("Spinner"));
    EXPECT_FALSE(isSeen("Box"));
    // An answer without rewards ends the waiting and leaves the box closed.
    container.ConfigureRewards(std::nullopt);
    EXPECT_FALSE(isSeen("Spinner") || isSeen("Box"));

    container.ConfigureRewards(Coins(1));
    const auto height = [&] { return Engine::Rectangle::Of(*Box->FindChild("Box"))->Size().Y; };
    // The box opens from almost nothing to its full height of 350.
    EXPECT_LT(height(), 10);
    Wait(1.2);
    EXPECT_EQ(height(), 350);
    EXPECT_EQ(Shown(), "×1");
}

TEST(RewardDescription, ListsTheOddsOfEachRarity)
{
    const Support::List<Support::Fix> weights {Fix::FromInt(50), Fix::FromInt(30), Fix(), Fix::FromInt(20)};
    const auto odds = RewardDescriptionHelper::GetOddsPerRarity(weights);
    // The first weight belongs to no rarity but counts in the total of 100, so rarity 0 has 30 /
    // 100 = 0.3. The weight of 0 is left out without moving the others: 20 at index 3 becomes
    // rarity 2.
    ASSERT_EQ(odds.Count(), 2);
    EXPECT_EQ(odds[0].Rarity, 0);
    EXPECT_NEAR(odds[0].Share.Float(), 0.3f, 0.001f);
    EXPECT_EQ(odds[1].Rarity, 2);

    WidgetWorld world("");
    const std::string text
        = QorCore::Language::GetText(RewardDescriptionHelper::GetDescriptionForOdds(odds, 4, "reward.type.card"));
    // Looks for the parts singly, so the words around them may change.
    for (const char* part : {"Cards ", "×4", "30%", "20%"})
        EXPECT_NE(text.find(part), std::string::npos) << text;
}
