/*
 * Keeps the player's duel history in memory and as JSON in the preferences, and replaces it with
 * the server's whenever one arrives. At the start the saved copy is loaded; without one, the first
 * RequestHistory asks the server. While there is no history, the player's own new results wait in
 * a queue, which TakeOver merges into the next history before saving it and telling the listeners.
 * A null history therefore means "not known yet", whereas an empty one is a valid answer.
 */
#include "PvpHistoryManager.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/PreferenceStore.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/PlayerData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "Networking/GameTime.h"
#include "Networking/Messages/LeaderboardMessages.h"
#include "Support/Json/JsonHandler.h"
#include "Support/QorLog.h"

namespace Client {

using namespace GameLogic;
using Networking::GameTime;
using Networking::PvpHistoryResponse;
using Support::JsonHandler;
using Support::QorLog;

static constexpr const char* PvpHistoryPrefKey = "PvpHistory";

DESCRIBE_CLASS(PvpHistoryManager)
{
    describe.Inject("configurationManager", &PvpHistoryManager::_configurationManager)
        .Inject("gameProgressManager", &PvpHistoryManager::_gameProgressManager)
        .Inject("serverConnector", &PvpHistoryManager::_serverConnector);
}

static Engine::PreferenceStore& Preferences()
{
    return Engine::World::Current().Part<Engine::PreferenceStore>();
}

void PvpHistoryManager::Initialize()
{
    // Progress that was set without a change leaves the local copy valid, so it causes no request.
    _gameProgressManager->OnProgressSet.Subscribe([this](const auto&, Networking::UpdateProgressReason reason) {
        if (reason != Networking::UpdateProgressReason::NotChanged)
            RefreshHistory();
    });
    _history = LoadHistory();
    _serverConnector->HandleMainServiceMessage<PvpHistoryResponse>(
        [this](const auto& response) { TakeOver(response); });
    QorBehaviour::Initialize();
}

// Both limits come from the current configuration. A history needs this call right after it is
// created, loaded or received, before its results are read or added to.
void PvpHistoryManager::InitHistory(PvpHistory& history) const
{
    const PvpConfiguration& settings = *_configurationManager->LogicConfiguration()->Pvp;
    history.Init(settings.MaxHistoryResults, settings.HistoryTTL);
}

// ---- On the device -------------------------------------------------------------------------------------------------

Ref<PvpHistory> PvpHistoryManager::LoadHistory() const
{
    const std::string text = Preferences().GetString(PvpHistoryPrefKey);
    if (text.empty()) {
        QorLog::Info("PvpHistory: No persistent JSON found for PvpHistory.");
        return nullptr;
    }
    try {
        const auto history = JsonHandler::Read<Ref<PvpHistory>>(Support::ParseJson(text));
        // At time 0 no duel counts as too old, so the check below covers the old entries too.
        // AddNewResult later reads the opponent's id without checking for null.
        InitHistory(*history);
        // Damaged entries fail here and not when they are shown.
        GLH::Assert(GLH::All(history->GetAllResults(0), [](const auto& result) { return bool(result->Opponent); }));
        return history;
    } catch (const std::exception&) {
        QorLog::Warn("PvpHistory: Invalid persistent JSON found for PvpHistory.");
        // Unreadable text is deleted so that the next start does not fail on it again. The null
        // result makes the next RequestHistory fetch a new copy.
        Preferences().DeleteKey(PvpHistoryPrefKey);
        return nullptr;
    }
}

// Needs a history: callers check for null or have just set one.
void PvpHistoryManager::Save() const
{
    Preferences().SetString(PvpHistoryPrefKey, Support::ToJsonText(JsonHandler::Write(*_history)));
}

void PvpHistoryManager::Clear()
{
    _history = nullptr;
    Preferences().DeleteKey(PvpHistoryPrefKey);
}

// The queue is emptied here and not in Clear, because RefreshHistory also calls Clear and the
// queued results must outlast a refresh.
void PvpHistoryManager::ForgetPlayer()
{
    Clear();
    _queuedResults.Clear();
}

// ---- From the server -----------------------------------------------------------------------------------------------

Ref<const PvpHistory> PvpHistoryManager::RequestHistory()
{
    // The flag keeps repeated calls from sending a second request while one is under way. After a
    // failure it is false again, so the next call makes a new attempt.
    if (!_history && !_refreshing)
        RefreshHistory();
    return _history;
}

void PvpHistoryManager::RefreshHistory()
{
    // Dropping the old copy first sends results that arrive during the request into the queue;
    // otherwise they would be added to a history that is about to be replaced.
    Clear();
    // Set before sending, so that a callback that runs within the call can still reset it.
    _refreshing = true;
    _serverConnector->SendMainServiceRequest<PvpHistoryResponse>(
        Networking::GetPvpHistoryRequest(), [this](const auto& response) { TakeOver(response); },
        [this](const std::string& error) {
            _refreshing = false;
            QorLog::Warn("Failed to retrieve pvp history due to: " + error);
        });
}

/// The same duel may come from the server and from the client.
static void AddNewResult(PvpHistory& history, const Ref<PvpResult>& result)
{
    // Time, opponent and direction together identify a duel, as two results for it may be
    // different objects.
    const auto isSame = [&](const Ref<PvpResult>& other) {
        return other->ServerTime == result->ServerTime && other->Opponent->Id == result->Opponent->Id
            && other->IsAsync == result->IsAsync;
    };
    // The history leaves out what is too old at the given time, so compare at the time of the duel.
    if (!GLH::Any(history.GetAllResults(result->ServerTime), isSame))
        history.AddResult(result);
}

/// Also called for histories that the server sends without a request.
void PvpHistoryManager::TakeOver(const PvpHistoryResponse& response)
{
    _refreshing = false;
    _history = response.History;
    InitHistory(*_history);
    // The exchange empties the queue before the loop starts, so a result is merged once and not
    // again with the next history.
    for (const auto& result : std::exchange(_queuedResults, {}))
        AddNewResult(*_history, result);
    Save();
    // Fired last, so listeners see the merged history after it has been saved.
    OnHistoryUpdated.Fire(*_history);
}

// ---- News ----------------------------------------------------------------------------------------------------------

void PvpHistoryManager::AddOwnResult(const Ref<PvpResult>& result)
{
    if (!_history)
        return _queuedResults.Add(result);
    AddNewResult(*_history, result);
    Save();
}

PvpHistoryManager::Results PvpHistoryManager::ProcessPendingOperations(const List<Ref<PendingOperation>>& operations)
{
    // A temporary history with the usual limits, which collects just the attacks from this call.
    PvpHistory unseen;
    InitHistory(unseen);
    const int64_t now = GameTime::ServerTimeSeconds();
    // With a time to live of 1000 seconds and a current time of 5000, the limit is 4000: a duel at
    // 4001 is returned, one at exactly 4000 is not.
    const int64_t oldest = now - _configurationManager->LogicConfiguration()->Pvp->HistoryTTL;
    for (const auto& operation : operations) {
        // The cast gives null for other kinds of operation, which are skipped.
        const auto attack = operation.As<ApplyAsyncPvpResultOperation>();
        if (!attack)
            continue;
        // The stored history is offered the attack whatever its age; the age check below concerns
        // only the returned list.
        if (_history)
            AddNewResult(*_history, attack->Result);
        if (attack->Result->ServerTime > oldest)
            unseen.AddResult(attack->Result);
    }
    const Results results = unseen.GetAllResults(now);
    if (_history)
        Save();
    else
        _queuedResults = results;
    return results;
}

} // namespace Client
