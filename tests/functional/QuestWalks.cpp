/*
 * Wins all stages of a quest and checks in the next game that another quest has taken its slot.
 * The first walk picks a strong deck, plays the five stages in order and expects the daily quest
 * to be completed. The second relies on that result, so the test must play them in this order. A
 * lost battle does not end the walk: it is retried for gems until it is won.
 */
#include "CommonUI/ActionIds.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/LevelBattleResultDialog.h"
#include "Game/BattleInformation/BattleInformationActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Quests/QuestActivity.h"
#include "Game/Quests/QuestListActivity.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/OperationResult.h"
#include "GameLogic/Quests/QuestsConfiguration.h"
#include "GameLogic/Quests/QuestsState.h"
#include "Support/GLH.h"
#include "WalkingGame.h"

#include <set>

using namespace Client;

namespace {

class QuestWalk : public Walk {
protected:
    static GameProgressManager& Manager() { return WalkingGame::Current().Game().Get<GameProgressManager>(); }
    static const GameLogic::QuestState& DailyQuest()
    {
        return *Manager().CurrentProgress().QuestsState->GetQuestStateBySlotId(GameLogic::QuestSlotConfigId("daily"));
    }

    /// The player's rarest towers, levelled up as far as possible.
    static void ChooseBestDeck()
    {
        const GameLogic::LogicConfiguration& rules = *Manager().CurrentProgress().GetConfig();
        const GameLogic::CardsState& cards = *Manager().CurrentProgress().CardsState;
        // A positive result puts b first, so higher rarities lead: for a of rarity 1 and b of
        // rarity 3 it is 2, and b comes before a.
        const auto towers
            = Support::GLH::ToOrderedList(cards.OwnedTowers().Values(), [&](const auto& a, const auto& b) {
                  return int(b->Definition.GetRarity(rules)) - int(a->Definition.GetRarity(rules));
              });
        // The kinds already in the deck. insert() reports success only for a new kind, so a second
        // card of the same kind is passed over. Once the deck is full, the size check keeps
        // further towers out.
        std::set<std::string> kinds;
        GameLogic::CardsState::Deck deck;
        for (const auto& tower : towers) {
            if (deck.Count() < cards.CurrentTowerDeckSize()
                && kinds.insert(tower->Definition.ConfigId.ToString()).second)
                deck.Add(tower->Id);
        }
        Manager().UpdateTowerDeck(deck);
        // Each tower is levelled until the rules refuse, the rarest first. The loop ends only
        // because LevelUpCard changes the same state that `cards` refers to.
        for (const GameLogic::CardInstanceId& tower : deck) {
            while (cards.CanLevelUpCard(tower) == GameLogic::OperationResult::Ok)
                Manager().LevelUpCard(tower);
        }
    }

    // Fights one battle and tells whether it was won. The result dialog can be open before its
    // content is, so the walk waits for either a reward or the retry button. Asking for the reward
    // at once could mistake a win for a loss.
    bool Wins()
    {
        Reach<BattleActivity>();
        Fight();
        Reach<LevelBattleResultDialog>();
        const auto isVictory = [] { return DynamicActionId::ContainsKey("Rewards.Entry", 0); };
        const auto isTold = [=] { return isVictory() || UniqueActionId::ContainsKey("LevelBattleResult.Retry"); };
        Game->WaitForCondition(isTold, "the reward or another try");
        return isVictory();
    }
    // Starts and ends on the quest screen, so calls can follow one another. After a retry the
    // battle starts directly, without the information screen, which is why only Wins() is
    // repeated.
    void PlayStage(int stage)
    {
        Game->TouchOne("Quest.Level", stage);
        Reach<BattleInformationActivity>();
        Game->Touch("BattleInformation.Play");
        while (!Wins()) {
            Game->Touch("LevelBattleResult.Retry");
            Game->Touch("GemSpendConfirmation.Confirm");
        }
        Game->Touch("LevelBattleResult.Continue");
        Reach<QuestActivity>();
    }
};

} // namespace

WALK_PART_OF(QuestWalk, Quests, LeadFromThePostcardToTheLastReward)
{
    Reach<HomeActivity>();
    Do(ChooseBestDeck);
    Game->Touch("Home.Quests");
    Reach<QuestListActivity>();
    Game->TouchOne("Quests.Quest", 0);
    Reach<QuestActivity>();
    Game->TouchOne("Quest.Reward", 0);
    SavePicture("What a stage may bring");
    TouchBeside();
    for (int stage = 0; stage < 5; ++stage)
        PlayStage(stage);
    Game->Touch("Activity.Close");
    Reach<QuestListActivity>();
    Do([] { EXPECT_TRUE(DailyQuest().IsCompleted(*Manager().CurrentProgress().GetConfig()->Quests)); });
    Game->Touch("Activity.Close");
    Reach<HomeActivity>();
}

WALK_PART_OF(QuestWalk, Quests, WaitForWhoComesBack)
{
    Reach<HomeActivity>();
    Game->Touch("Home.Quests");
    Reach<QuestListActivity>();
    // Index 0 means that no stage of the quest now in the slot has been won, although the previous
    // walk won five.
    Do([] { EXPECT_EQ(DailyQuest().CurrentLevelIndex(), 0) << "The next quest has taken the slot"; });
}

TEST(Quests, FollowOneAnother)
{
    PlayWalks({"Quests.LeadFromThePostcardToTheLastReward", "Quests.WaitForWhoComesBack"}, {"--seasoned", "1"});
}
