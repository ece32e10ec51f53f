/*
 * Works out what each type of highlight has to show, either as a plain count or as a set of named
 * entities. Evaluations rebuild their result from the player's progress or the alliance, so they
 * can be repeated at will. Where news must stay away once seen, a tracker also keeps what was
 * seen: a set of keys for quests and shop items, a time for hordes and chat messages. That part is
 * stored as JSON with the tracker, while the rest can be worked out again.
 */
#include "Game/Common/Badges/HighlightEvaluations.h"

#include "Game/Alliance/AllianceManager.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FusionState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Pvp/MonsterLootChestState.h"
#include "GameLogic/Quests/QuestsState.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopState.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;
using Support::Describe;

JsonInfo NewTowerTracker::GetJsonInfo()
{
    return Describe<NewTowerTracker, EntityHighlightTracker>("NewTowerTracker");
}

JsonInfo NewMonsterTracker::GetJsonInfo()
{
    return Describe<NewMonsterTracker, EntityHighlightTracker>("NewMonsterTracker");
}

JsonInfo NewOfferTracker::GetJsonInfo()
{
    return Describe<NewOfferTracker, EntityHighlightTracker>("NewOfferTracker");
}

// ---- What the player can do ----------------------------------------------------------------------------------------

void LevelUpAvailableEvaluation::Evaluate(const LogicConfiguration&, const GameProgress& progress, AllianceManager&)
{
    // Emptied before the check, so that nothing stays highlighted while upgrading is locked.
    Entities.Clear();
    if (!progress.UpgradingUnlocked())
        return;
    for (const auto& [id, card] : progress.CardsState->OwnedCards) {
        if (progress.CardsState->CanLevelUpCard(id) == OperationResult::Ok)
            Entities.Add(id.ToString());
    }
}

JsonInfo LevelUpAvailableEvaluation::GetJsonInfo()
{
    return Describe<LevelUpAvailableEvaluation, EntityHighlightTracker>("LevelUpAvailableEvaluation");
}

static bool CanFuseAnyPair(const GameProgress& progress)
{
    // Three hundred cards make 45,000 pairs, so conditions that don't depend on the pair come first.
    if (progress.CanRemoveBag(FusionConfiguration::GetFusionCost()) != OperationResult::Ok)
        return false;
    FusionState::CardList cards;
    // Cards that can't be destroyed are left out before pairing, which shrinks the quadratic part:
    // leaving out half of 300 cards cuts 44,850 pairs to 11,175.
    for (const Ref<const CardInstance>& card : progress.CardsState->OwnedCards.Values()) {
        if (progress.CardsState->CanDestroyCard(card) == OperationResult::Ok)
            cards.Add(card);
    }
    // Visits each pair once, with the lower index first. For three cards the order is (1,2),
    // (0,1), (0,2). With one card or none, first starts below 0 and the loop doesn't run.
    for (int first = cards.Count() - 2; first >= 0; --first) {
        for (int second = first + 1; second < cards.Count(); ++second) {
            if (progress.FusionState->CanFuse({cards[first], cards[second]}, FusionType::Single) == OperationResult::Ok)
                return true;
        }
    }
    return false;
}

void FuseAvailableEvaluation::Evaluate(const LogicConfiguration&, const GameProgress& progress, AllianceManager&)
{
    // The bool becomes 1 or 0, so the badge tells that a fusion is possible and not how many are.
    // The cheap unlock check spares the search through pairs.
    Count = progress.FusionUnlocked() && CanFuseAnyPair(progress);
}

JsonInfo FuseAvailableEvaluation::GetJsonInfo()
{
    return Describe<FuseAvailableEvaluation, SimpleHighlightTracker>("FuseAvailableEvaluation");
}

void MonsterLootFullEvaluation::Evaluate(const LogicConfiguration&, const GameProgress& progress, AllianceManager&)
{
    Count = progress.MonsterLootChestState->IsFull();
}

JsonInfo MonsterLootFullEvaluation::GetJsonInfo()
{
    return Describe<MonsterLootFullEvaluation, SimpleHighlightTracker>("MonsterLootFullEvaluation");
}

void CardPackTokenTracker::Evaluate(const LogicConfiguration&, const GameProgress& progress, AllianceManager&)
{
    // A token whose balance has dropped to 0 isn't added below, so its old entry has to go first.
    Clear(nullptr);
    using enum CurrencyType;
    for (const CurrencyType token : {BasicCommonCardToken, BasicUncommonCardToken, BasicRareCardToken}) {
        if (const int balance = progress.GetBalance(token); balance > 0)
            Add(Support::ToText(token), balance);
    }
}

JsonInfo CardPackTokenTracker::GetJsonInfo()
{
    return Describe<CardPackTokenTracker, ItemHighlightTracker>("CardPackTokenTracker");
}

void NewMailEvaluation::Evaluate(const LogicConfiguration&, const GameProgress& progress, AllianceManager&)
{
    Count = progress.InboxState->UnreadMails();
}

JsonInfo NewMailEvaluation::GetJsonInfo()
{
    return Describe<NewMailEvaluation, SimpleHighlightTracker>("NewMailEvaluation");
}

void MilestoneRewardAvailableEvaluation::Evaluate(
    const LogicConfiguration&, const GameProgress& progress, AllianceManager&)
{
    Count = progress.MainLevelsState->PendingMilestoneRewards().Count();
}

JsonInfo MilestoneRewardAvailableEvaluation::GetJsonInfo()
{
    return Describe<MilestoneRewardAvailableEvaluation, SimpleHighlightTracker>("MilestoneRewardAvailableEvaluation");
}

// ---- What there is until the player has seen it --------------------------------------------------------------------

void UnseenHighlightTracker::Remove(const std::string& entity, int amount)
{
    EntityHighlightTracker::Remove(entity, amount);
    if (!Seen)
        Seen.emplace();
    Seen->Add(entity);
}

// Splits the present entities into seen and new ones, and drops whatever is absent from both sets.
// With B seen and A highlighted, the list {B, C} leaves B seen and C highlighted, and A is
// forgotten. If B is missing from one call and back in the next, it counts as new again. Without a
// stored set, everything present is new.
void UnseenHighlightTracker::SetPresent(const Support::List<std::string>& entities)
{
    // Has to be a copy, since the member is replaced by an empty set on the next line.
    const Support::IndexedSet<std::string> seen = Seen.value_or(Support::IndexedSet<std::string>());
    Seen.emplace();
    Entities.Clear();
    // Both branches are references to the member sets, so the add changes the chosen set itself.
    for (const std::string& entity : entities)
        (seen.Contains(entity) ? *Seen : Entities).Add(entity);
}

void NewQuestEvaluation::Evaluate(const LogicConfiguration&, const GameProgress& progress, AllianceManager&)
{
    List<std::string> quests;
    for (const auto& quest : progress.QuestsState->GetActiveQuestStates()) {
        if (quest->IsActive(progress.Time))
            quests.Add(GetQuestId(*quest));
    }
    SetPresent(quests);
}

// The key joins the id and the start time: quest "daily" started at 500 gives "daily500", and
// started again at 900 it gives "daily900", which hasn't been seen. Code that removes a quest's
// badge must build the key with this method, or it won't match.
std::string NewQuestEvaluation::GetQuestId(const QuestState& quest)
{
    return quest.Id.ToString() + std::to_string(quest.StartTime);
}

JsonInfo NewQuestEvaluation::GetJsonInfo()
{
    // Optional, so that badges stored without the set can still be read.
    return Describe<NewQuestEvaluation, EntityHighlightTracker>("NewQuestEvaluation")
        .Member("questsSeen", &NewQuestEvaluation::Seen, Optional);
}

void NewShopItemEvaluation::Evaluate(const LogicConfiguration& config, const GameProgress& progress, AllianceManager&)
{
    List<std::string> items;
    for (const Ref<ProductDefinition>& product : config.Shop->Products.Values()) {
        // Only products placed by a quest count. The key is the id of the placement and not of the
        // product, so Remove has to be given that id.
        const Ref<const IProductPlacement> placement = progress.ShopState->GetProductPlacement(*product);
        if (placement.As<const QuestProductPlacement>())
            items.Add(placement->PlacementId());
    }
    SetPresent(items);
}

JsonInfo NewShopItemEvaluation::GetJsonInfo()
{
    return Describe<NewShopItemEvaluation, EntityHighlightTracker>("NewShopItemEvaluation")
        .Member("itemsSeen", &NewShopItemEvaluation::Seen, Optional);
}

void NewHordeEvaluation::Evaluate(const LogicConfiguration&, const GameProgress&, AllianceManager& allianceManager)
{
    const HordeHandler& horde = allianceManager.HordeHandler();
    // A horde is new if it escapes later than the last one visited. With 500 visited, a horde
    // escaping at 800 gives 1; after Clear the visited time is 800, and the same horde gives 0.
    Count = horde.HordeAvailable() && _visitedEscapeTime < horde.HordeEscapeTime();
    _currentEscapeTime = horde.HordeEscapeTime();
}

// Uses the escape time noted by the last Evaluate. Before the first one that time is 0 and nothing
// is marked as visited, which is why HighlightManager repeats an early Clear after evaluating.
void NewHordeEvaluation::Clear(const Filter& filter)
{
    SimpleHighlightTracker::Clear(filter);
    _visitedEscapeTime = std::max(_visitedEscapeTime, _currentEscapeTime);
}

JsonInfo NewHordeEvaluation::GetJsonInfo()
{
    return Describe<NewHordeEvaluation, SimpleHighlightTracker>("NewHordeEvaluation")
        .Member("hordeEscapeTime", &NewHordeEvaluation::_visitedEscapeTime, Optional);
}

void UnreadAllianceMessagesEvaluation::Evaluate(
    const LogicConfiguration&, const GameProgress&, AllianceManager& allianceManager)
{
    // The player's own messages are not counted, but they do move the newest time. With 100 as the
    // last time read, an own message at 110 and one from another player at 120 give a count of 1.
    const ChatHistory& chat = allianceManager.AllianceChatHistory();
    // The chat of a former alliance is kept until the player joins another one.
    const auto messages
        = allianceManager.AllianceJoined() ? chat.GetNewMessagesSince(_lastMessagesTime) : ChatHistory::MessageList();
    Count = int(std::count_if(messages.begin(), messages.end(),
        [&](const ChatMessage& message) { return message.PlayerId != allianceManager.PlayerId(); }));
    _newestMessageTime = chat.GetLastMessageTimestamp();
}

void UnreadAllianceMessagesEvaluation::Clear(const Filter& filter)
{
    SimpleHighlightTracker::Clear(filter);
    // The maximum keeps the time from going back when the chat's newest message is older than what
    // was already read, as can happen after a change of alliance.
    _lastMessagesTime = std::max(_lastMessagesTime, _newestMessageTime);
}

JsonInfo UnreadAllianceMessagesEvaluation::GetJsonInfo()
{
    return Describe<UnreadAllianceMessagesEvaluation, SimpleHighlightTracker>("UnreadAllianceMessagesEvaluation")
        .Member("lastMessagesTime", &UnreadAllianceMessagesEvaluation::_lastMessagesTime, Optional);
}

} // namespace Client
