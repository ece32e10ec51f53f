/*
 * Tests how two quest slots follow their rotations, intro quests and offers. The constructor
 * writes the rotations and their quests into the configuration. RefreshAt then sets the time,
 * refreshes the state and returns the active quests as text, so a test reads as a series of
 * moments. These go forward, as the state keeps what earlier refreshes and CompleteLevel did.
 */
#include "../ProgressFixture.h"
#include "GameLogic/Quests/QuestConfiguration.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Shop/ProductPlacement.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Text.h"

using namespace GameLogic;

/// Two slots whose quests change every 100 seconds from the start of the progress.
class QuestsTest : public ProgressFixture {
protected:
    QuestsTest()
    {
        Config->Quests->Enabled = true;
        for (const char* slot : {"s1", "s2"}) {
            // A quest of 90 seconds and a pause of 10 make up the 100. The intro quest is not in
            // the rotation: it is added below and appears when a test names it as IntroQuest.
            Config->Quests->QuestRotations.Add(JsonHandler::Read<Ref<QuestRotationConfiguration>>(
                ParseJson(Format(R"({"enabled":true,"slotId":"{0}","rotationStartTime":1000000,"rotationInterval":10,)"
                                 R"("questDuration":90,"quests":["{0}a","{0}b"]})",
                    {slot}))));
            for (const char* quest : {"a", "b", "intro"})
                AddQuest(std::string(slot) + quest);
        }
    }

    void AddQuest(const std::string& id)
    {
        const auto quest = New<QuestConfiguration>();
        quest->Id = QuestConfigId(id);
        const auto level = New<MixedRewardLevelConfiguration>();
        level->Id = LevelConfigId(id + "level");
        level->Rewards = New<MixedRewardConfiguration>();
        level->Rewards->FixedRewards = {CurrencyType::Gold, 3};
        quest->Levels.Add(level->Id, level);
        const auto product = New<QuestProductPlacementConfiguration>();
        // The quests of both slots offer the same product, which the test of two offers needs.
        product->ProductId = ProductDefinitionId("offer");
        quest->AssociatedProduct = product;
        Config->Quests->Quests.Add(quest->Id, quest);
    }

    QuestsState& Quests() { return *Progress().QuestsState; }

    std::string RefreshAt(int seconds)
    {
        Progress().Time = StartTime + seconds;
        Quests().RefreshQuests();
        std::string ids;
        // A question mark follows a quest that is listed but not active at this time.
        for (const auto& quest : Quests().GetActiveQuestStates())
            ids += quest->Id.ToString() + (quest->IsActive(Progress().Time) ? " " : "? ");
        return ids;
    }

    void CompleteLevel(const std::string& slot)
    {
        Quests().CompleteCurrentQuestLevel(QuestSlotConfigId(slot), *Config, *Progress().Random);
    }
};

TEST_F(QuestsTest, SlotsFollowTheirRotations)
{
    EXPECT_EQ(RefreshAt(0), "s1a s2a ");
    CompleteLevel("s2");
    EXPECT_EQ(Progress().Gold(), 3);
    EXPECT_EQ(RefreshAt(89), "s1a s2a ");
    EXPECT_EQ(Quests().GetQuestStateBySlotId(QuestSlotConfigId("s2"))->CurrentLevelIndex(), 1);
    // The first window has closed at 90, so the next quest is listed ahead of its start at 100.
    EXPECT_EQ(RefreshAt(90), "s1b? s2b? ");
    EXPECT_EQ(Quests().TryGetNextQuestStartTime(), StartTime + 100);
    EXPECT_EQ(RefreshAt(100), "s1b s2b ");
}

TEST_F(QuestsTest, IntroQuestsComeFirstAndOneAtATime)
{
    for (const auto& [rotation, quest] : {std::pair(0, "s1intro"), std::pair(1, "s2intro")})
        Config->Quests->QuestRotations[rotation]->IntroQuest = QuestConfigId(quest);
    Config->Quests->QuestRotations[0]->TimelessIntro = true;
    // The first refresh starts one intro and the next adds the other. That one runs from 50 for 90
    // seconds, so at 140 the slot joins its rotation, which is at b by then. The timeless one
    // stays until its single level is completed.
    EXPECT_EQ(RefreshAt(0), "s1intro ");
    EXPECT_EQ(RefreshAt(50), "s1intro s2intro ");
    EXPECT_EQ(RefreshAt(139), "s1intro s2intro ");
    EXPECT_EQ(RefreshAt(140), "s1intro s2b ");
    CompleteLevel("s1");
    EXPECT_EQ(RefreshAt(141), "s1b s2b ");
}

TEST_F(QuestsTest, OfTwoOffersOfAProductTheFirstSlotsCounts)
{
    RefreshAt(0);
    const auto offers = Quests().GetActiveQuestAssociatedProducts();
    ASSERT_EQ(offers.Count(), 1);
    // The id of the product, followed by the start time of the quest.
    EXPECT_EQ(offers.Values()[0]->PlacementId(), "offer1000000");
    EXPECT_EQ(offers.Values()[0]->ExpiresAt(), StartTime + 90);
}
