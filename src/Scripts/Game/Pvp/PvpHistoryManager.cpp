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

#include <algorithm>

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
    _gameProgressManager->OnProgressSet.Subscribe([this](const auto&, Networking::UpdateProgressReason reason) {
        if (reason != Networking::UpdateProgressReason::NotChanged)
            RefreshHistory();
    });
    _history = LoadHistory();
    _serverConnector->HandleMainServiceMessage<PvpHistoryResponse>(
        [this](const auto& response) { TakeOver(response, _requestNumber); });
    QorBehaviour::Initialize();
}

void PvpHistoryManager::InitHistory(PvpHistory& history) const
{
    const PvpConfiguration& settings = *_configurationManager->LogicConfiguration()->Pvp;
    history.Init(settings.MaxHistoryResults, settings.HistoryTTL);
}

// ---- On the device -------------------------------------------------------------------------------------------------

Ref<PvpHistory> PvpHistoryManager::LoadHistory() const
{
    const std::string text = Preferences().GetString(PvpHistoryPrefKey);
    if (text.empty())
        return nullptr;
    try {
        const auto history = JsonHandler::Read<Ref<PvpHistory>>(Support::ParseJson(text));
        GLH::Assert(bool(history));
        InitHistory(*history);
        return history;
    } catch (const std::exception&) {
        QorLog::Warn("PvpHistory: Invalid persistent JSON found for PvpHistory.");
        Preferences().DeleteKey(PvpHistoryPrefKey);
        return nullptr;
    }
}

void PvpHistoryManager::Save() const
{
    Preferences().SetString(PvpHistoryPrefKey, Support::ToJsonText(JsonHandler::Write(*_history)));
}

void PvpHistoryManager::Clear()
{
    _history = nullptr;
    Preferences().DeleteKey(PvpHistoryPrefKey);
}

// ---- From the server -----------------------------------------------------------------------------------------------

Ref<const PvpHistory> PvpHistoryManager::RequestHistory()
{
    if (!_history && !_isRefreshing)
        RefreshHistory();
    return _history;
}

void PvpHistoryManager::RefreshHistory()
{
    Clear();
    _isRefreshing = true;
    const int number = ++_requestNumber;
    _serverConnector->SendMainServiceRequest<PvpHistoryResponse>(
        Networking::GetPvpHistoryRequest(), [this, number](const auto& response) { TakeOver(response, number); },
        [this](const std::string& error) {
            _isRefreshing = false;
            QorLog::Warn("Failed to retrieve pvp history due to: " + error);
        });
}

void PvpHistoryManager::TakeOver(const PvpHistoryResponse& response, int requestNumber)
{
    if (requestNumber != _requestNumber)
        return;
    _history = response.History;
    InitHistory(*_history);
    ProcessQueuedResults();
    Save();
    _isRefreshing = false;
    OnHistoryUpdated.Fire(*_history);
}

/// The server may know them already.
void PvpHistoryManager::ProcessQueuedResults()
{
    const Results known = _history->GetAllResults(GameTime::ServerTimeSeconds());
    for (const auto& result : std::exchange(_queuedResults, {})) {
        const bool isKnown = std::any_of(known.begin(), known.end(), [&](const Ref<PvpResult>& other) {
            return other->ServerTime == result->ServerTime && other->Opponent->Id == result->Opponent->Id;
        });
        if (!isKnown)
            _history->AddResult(result);
    }
}

// ---- News ----------------------------------------------------------------------------------------------------------

void PvpHistoryManager::AddOwnResult(const Ref<PvpResult>& result)
{
    if (!_history)
        return _queuedResults.Add(result);
    _history->AddResult(result);
    Save();
}

PvpHistoryManager::Results PvpHistoryManager::ProcessPendingOperations(const List<Ref<PendingOperation>>& operations)
{
    PvpHistory unseen;
    InitHistory(unseen);
    const int64_t now = GameTime::ServerTimeSeconds();
    const int64_t oldest = now - _configurationManager->LogicConfiguration()->Pvp->HistoryTTL;
    for (const auto& operation : operations) {
        const auto attack = operation.As<ApplyAsyncPvpResultOperation>();
        if (!attack)
            continue;
        if (_history)
            _history->AddResult(attack->Result);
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
