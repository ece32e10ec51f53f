/*
 * Keeps one tracker for each type of highlight and tells listeners when it may have changed.
 * Events from progress, quests and the alliance mostly just mark types as dirty; the evaluation
 * waits until somebody asks for a count, and its result is kept until the next mark. News such as
 * a new card is added and removed directly instead. Direct changes are saved on the device for the
 * connected player, and loaded again when the connection is made.
 */
#include "Game/Common/Badges/HighlightManager.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Quests/QuestManager.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "Support/Json/JsonHandler.h"
#include "Support/QorLog.h"

namespace Client {

using namespace GameLogic;
using Support::JsonHandler;
using Support::QorLog;
using enum GameLogic::HighlightType;

DESCRIBE_CLASS(HighlightManager)
{
    describe.Inject("allianceManager", &HighlightManager::_allianceManager)
        .Inject("configurationManager", &HighlightManager::_configurationManager)
        .Inject("progressManager", &HighlightManager::_progressManager)
        .Inject("questManager", &HighlightManager::_questManager)
        .Inject("serverConnector", &HighlightManager::_serverConnector);
}

// ---- What changes the highlights -----------------------------------------------------------------------------------

void HighlightManager::PostAwake()
{
    _serverConnector->OnMainServiceConnectionChanged.Subscribe([this](bool isConnected) {
        if (!isConnected)
            return;
        // Loading replaces all trackers, so marking has to follow it. The stored results may be
        // out of date and are evaluated again on demand.
        Load(_serverConnector->PlayerId().ToString());
        MarkAllDirty();
    });
    // Another device may have played, so everything may differ.
    _progressManager->OnProgressSet.Subscribe([this](const auto&...) { MarkAllDirty(); });
    // Quests also bring products into the shop, so both types depend on them.
    _questManager->OnQuestsChanged.Subscribe([this] { MarkDirty({NewQuest, NewShopItem}); });
    ListenToProgress();
    ListenToCards();
    ListenToAlliance();
}

void HighlightManager::Initialize()
{
    // Prices may have changed. Subscribed after the injection, so that the progress is updated first.
    _configurationManager->OnConfigurationUpdated.Subscribe([this] { MarkAllDirty(); });
    QorBehaviour::Initialize();
}

void HighlightManager::ListenToProgress()
{
    _progressManager->OnItemCountChanged.Subscribe([this](const auto&) { MarkDirty({LevelUpAvailable}); });
    _progressManager->OnInboxChanged.Subscribe([this] { MarkDirty({NewMail}); });
    _progressManager->OnMilestoneRewardUpdated.Subscribe([this] { MarkDirty({MilestoneRewardAvailable}); });
    _progressManager->OnOfferStarted.Subscribe(
        [this](const OfferStartedEvent& offer) { Add(NewOffer, offer.OfferId); });
    _progressManager->OnCurrencyBalanceChanged.Subscribe([this](const CurrencyBalanceChangedEvent& change) {
        // The tokens are those that CardPackTokenTracker counts. One added there is needed here
        // too, or a change of its balance won't update the badge.
        switch (change.Currency) {
        case CurrencyType::BasicCommonCardToken:
        case CurrencyType::BasicUncommonCardToken:
        case CurrencyType::BasicRareCardToken:
            return MarkDirty({TokenCardPack});
        case CurrencyType::FuseCoin:
            return MarkDirty({FuseAvailable});
        case CurrencyType::Gold:
            return MarkDirty({LevelUpAvailable});
        default:
            return;
        }
    });
}

void HighlightManager::ListenToCards()
{
    // Captured by value below, since the subscriptions outlive this method.
    const HighlightTypes uses = {LevelUpAvailable, FuseAvailable};
    _progressManager->OnCardLevelUp.Subscribe([this](const auto&) { MarkDirty({LevelUpAvailable}); });
    _progressManager->OnMainLevelCompleted.Subscribe([this, uses](const auto&) { MarkDirty(uses); });
    _progressManager->OnDeckUpdated.Subscribe([this, uses](const auto&) { MarkDirty(uses); });
    _progressManager->OnTowerAdded.Subscribe([this, uses](const TowerAddedEvent& card) {
        // The first towers of a new player are not highlighted.
        if (_progressManager->CurrentProgress().MainLevelsState->CurrentLevelIndex() == 0)
            return;
        MarkDirty(uses);
        Add(NewTower, card.CardId.ToString());
    });
    _progressManager->OnMonsterAdded.Subscribe([this, uses](const MonsterAddedEvent& card) {
        MarkDirty(uses);
        Add(NewMonster, card.CardId.ToString());
    });
    _progressManager->OnTowerRemoved.Subscribe([this, uses](const TowerRemovedEvent& card) {
        MarkDirty(uses);
        // New cards are tracked by events and not rebuilt from the owned cards, so a card that is
        // gone would go on being counted if it weren't removed here.
        Remove(NewTower, card.CardId.ToString());
    });
    _progressManager->OnMonsterRemoved.Subscribe([this, uses](const MonsterRemovedEvent& card) {
        MarkDirty(uses);
        Remove(NewMonster, card.CardId.ToString());
    });
}

void HighlightManager::ListenToAlliance()
{
    _allianceManager->OnHordeAppeared.Subscribe([this] { MarkDirty({NewHorde}); });
    // Another alliance has another chat.
    _allianceManager->OnCurrentAllianceChange.Subscribe([this](bool) {
        MarkDirty({NewHorde, UnreadAllianceMessages});
    });
    ChatHistory& chat = _allianceManager->AllianceChatHistory();
    chat.OnChatMessagesChanged.Subscribe([this](const auto&, bool) { MarkDirty({UnreadAllianceMessages}); });
    chat.OnAllMessagesSeen.Subscribe([this] { Clear(UnreadAllianceMessages); });
}

void HighlightManager::Add(HighlightType type, const std::string& entity, int amount)
{
    // Each direct change runs in this order: the tracker, the storage, then the event, so that
    // listeners already read the new state. A dirty tracker is evaluated before the change, if
    // there is progress.
    GetHighlightTracker(type).Add(entity, amount);
    Save();
    OnHighlightUpdated.Fire(type, entity);
}

void HighlightManager::Remove(HighlightType type, const std::string& entity, int amount)
{
    GetHighlightTracker(type).Remove(entity, amount);
    Save();
    OnHighlightUpdated.Fire(type, entity);
}

// Normally the tracker has just been evaluated and is no longer dirty. If it is still dirty, there
// was no valid progress, and IsSeen makes GetHighlightTracker clear it once more after the first
// evaluation. A clear with a filter isn't remembered, because it covers only some of the entities.
void HighlightManager::Clear(HighlightType type, const Filter& filter)
{
    HighlightTracker& tracker = GetHighlightTracker(type);
    tracker.Clear(filter);
    // Before the first progress it is unknown what was seen.
    tracker.IsSeen = tracker.IsDirty && !filter;
    Save();
    OnHighlightUpdated.Fire(type, "");
}

void HighlightManager::MarkDirty(const HighlightTypes& types)
{
    for (const HighlightType type : types) {
        // Uses FindTracker, because GetHighlightTracker could evaluate the tracker just before it
        // is marked. The flag is set ahead of the event, since listeners may ask for the count at
        // once.
        FindTracker(type).IsDirty = true;
        OnHighlightUpdated.Fire(type, "");
    }
}

// Goes through the members of the enum and not the existing trackers, so types without a tracker
// get one and their listeners are told as well.
void HighlightManager::MarkAllDirty()
{
    for (const auto& type : EnumInfoOf(HighlightType()).Members())
        MarkDirty({HighlightType(type.Value)});
}

// ---- What is highlighted -------------------------------------------------------------------------------------------

int HighlightManager::Contains(HighlightType type, const std::string& entity)
{
    return GetHighlightTracker(type).Contains(entity);
}

int HighlightManager::TotalCount(HighlightType type)
{
    return GetHighlightTracker(type).TotalCount();
}

// Meant to be called often: a type is evaluated only when more than 5 has passed on the progress
// clock. After an evaluation at 100 it is skipped up to 105 and done at 106. Indicators that share
// a type share its last time too, so the first one to ask does the work for all.
void HighlightManager::ReEvaluate(const HighlightTypes& types)
{
    constexpr int TimeEvaluationInterval = 5;
    if (!_progressManager->CanModifyProgress())
        return;
    for (const HighlightType type : types) {
        HighlightTracker& tracker = GetHighlightTracker(type);
        if (!tracker.IsTimeEvaluated()
            || _progressManager->CurrentProgress().Time <= tracker.LastEvaluationTime + TimeEvaluationInterval)
            continue;
        Evaluate(tracker);
        Save();
        OnHighlightUpdated.Fire(type, "");
    }
}

// Creates the tracker on first use. Load and Reset drop the trackers, so don't keep the reference
// across them.
HighlightTracker& HighlightManager::FindTracker(HighlightType type)
{
    if (const auto* const tracker = _highlightedEvents.TryGetValue(type))
        return **tracker;
    return *_highlightedEvents.Add(type, HighlightTracker::Create(type));
}

// Evaluates a dirty tracker on access. Without valid progress it is returned as it is and stays
// dirty, so a later call catches up. No event is fired here, because listeners call this while
// handling one: an indicator's Refresh would lead back to itself.
HighlightTracker& HighlightManager::GetHighlightTracker(HighlightType type)
{
    HighlightTracker& tracker = FindTracker(type);
    if (!tracker.IsDirty || !_progressManager->HasValidGameProgress())
        return tracker;
    Evaluate(tracker);
    // The exchange resets the flag, so a clear that came too early is repeated only once and later
    // news stays visible.
    if (std::exchange(tracker.IsSeen, false))
        tracker.Clear(nullptr);
    return tracker;
}

void HighlightManager::Evaluate(HighlightTracker& tracker)
{
    const GameProgress& progress = _progressManager->CurrentProgress();
    tracker.LastEvaluationTime = progress.Time;
    // The flag is dropped before the tracker runs, so that a mark set during the evaluation isn't
    // lost.
    tracker.IsDirty = false;
    tracker.Evaluate(*_configurationManager->LogicConfiguration(), progress, *_allianceManager);
}

// ---- On the device -------------------------------------------------------------------------------------------------

using StoredTrackers = Support::IndexedDictionary<std::string, Support::List<Support::Ref<HighlightTracker>>>;

void HighlightManager::Load(const std::string& playerId)
{
    // From here on Save writes under this player's id. The old trackers go even if nothing is
    // stored, so one player never sees the badges of another.
    _playerId = playerId;
    _highlightedEvents.Clear();
    if (_cachedPref.Value().empty())
        return;
    try {
        const auto stored = JsonHandler::Read<StoredTrackers>(Support::ParseJson(_cachedPref.Value()));
        if (const auto* const trackers = stored.TryGetValue(playerId)) {
            for (const auto& tracker : *trackers)
                _highlightedEvents.Set(tracker->GetHighlightType(), tracker);
        }
    } catch (const std::exception& failure) {
        // Damaged highlights are dropped: a failure here would end every login.
        QorLog::Warn(std::string("The stored highlights can't be read: ") + failure.what());
        // The loop may have set some trackers before the failure.
        _highlightedEvents.Clear();
    }
}

void HighlightManager::Save()
{
    // Before the first Load there is no player, and saving would overwrite the stored highlights
    // before they have been read.
    if (_playerId.empty())
        return;
    StoredTrackers stored;
    // Only the current player is written, so the highlights of a player who used the device before
    // are replaced.
    stored.Add(_playerId, _highlightedEvents.Values().ToList());
    _cachedPref.SetValue(Support::ToJsonText(JsonHandler::Write(stored)));
}

// Saves an empty list under the same player; FindTracker creates the trackers again when they are
// needed.
void HighlightManager::Reset()
{
    _highlightedEvents.Clear();
    Save();
}

} // namespace Client
