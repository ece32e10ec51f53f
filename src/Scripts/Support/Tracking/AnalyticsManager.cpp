/*
 * Turns events of the game into reports for the attribution service, Firebase and the game's own
 * server. Initialize subscribes to progress and screen changes, while logins, registrations,
 * alliances and purchases are reported by calls from outside. The steps of a purchase share the
 * flow in UserSettings: TrackPurchaseStart opens it, and TrackPurchaseFunnel sends each step to
 * the server and closes it after the last.
 */
#include "Support/Tracking/AnalyticsManager.h"

#include "Commerce/InAppPurchasesManager.h"
#include "CommonUI/CommonUtils.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/UserSettings.h"
#include "Engine/Data/Describe.h"
#include "Engine/Services/Services.h"
#include "Game/Home/HomeActivity.h"
#include "GameLogic/Levels/MainLevelEvents.h"
#include "GameLogic/Tutorials/TutorialEvents.h"
#include "Networking/Messages/TrackingMessages.h"
#include "QorCore/Time/TimeProvider.h"
#include "Support/QorLog.h"
#include "Support/Text.h"
#include "Support/Tracking/AfEvent.h"
#include "Support/Tracking/FirebaseEvents.h"

namespace Client {

using Engine::WhileAlive;
using Support::QorLog;

DESCRIBE_CLASS(AnalyticsManager)
{
    describe.InjectOptional("activityManager", &AnalyticsManager::_activityManager)
        .InjectOptional("gameProgressManager", &AnalyticsManager::_gameProgressManager)
        .InjectOptional("serverConnector", &AnalyticsManager::_serverConnector);
}

void AnalyticsManager::Initialize()
{
    // WhileAlive ties each subscription to this object, since the callbacks use it and the
    // managers may outlive it.
    _gameProgressManager->OnMainLevelCompleted.Subscribe(
        WhileAlive(this, [this](const auto& event) { TrackLevelCompletion(event); }));
    _gameProgressManager->OnTutorialReset.Subscribe(
        WhileAlive(this, [this](const auto& event) { OnTutorialReset(event); }));
    _activityManager->ActivityChanged.Subscribe(
        WhileAlive(this, [this](const Activity& activity) { OnActivityChanged(activity); }));
    QorBehaviour::Initialize();
}

// ---- Progress ------------------------------------------------------------------------------------------------------

void AnalyticsManager::TrackRegistration(const std::string& playerId, const std::string& deviceId)
{
    // Without a player id neither the registration nor the login is reported.
    if (playerId.empty())
        return QorLog::Error("Empty player id for device " + deviceId + "!");
    TrackAppsflyerEvent(AfEvent::CompleteRegistration, {{"af_registration_method", "game"}});
    TrackLogin(playerId);
}

void AnalyticsManager::TrackLogin(const std::string& playerId)
{
    // Comes before the event, so that the login is counted for this player.
    Engine::Services::Current().Attribution->SetUser(playerId);
    TrackAppsflyerEvent(AfEvent::Login);
}

void AnalyticsManager::TrackAppsflyerEvent(
    const std::string& eventName, const std::vector<std::pair<std::string, std::string>>& pairs)
{
    Engine::Attribution::Parameters parameters;
    for (const auto& [name, value] : pairs)
        parameters.Add(name, value);
    // An event without pairs is sent without parameters rather than with an empty set.
    Engine::Services::Current().Attribution->SendEvent(
        eventName, pairs.empty() ? std::nullopt : std::optional(std::move(parameters)));
}

void AnalyticsManager::TrackLevelCompletion(const GameLogic::MainLevelCompletedEvent& event)
{
    const int level = event.CompletedLevelIndex + 1;
    // Reports every fifth level up to 100, then only 150 and 200. Index 4 is level 5 and counts;
    // index 104 is level 105 and doesn't.
    const bool isMilestone = (level % 5 == 0 && level <= 100) || level == 150 || level == 200;
    if (!isMilestone)
        return;
    // Passes the index on, not the level, because the event's name adds the 1 itself.
    TrackAppsflyerEvent(AfEvent::GetLevelCompletionEvent(event.CompletedLevelIndex));
    FirebaseEvents::LogMainLevelCompletion(event.CompletedLevelIndex);
}

void AnalyticsManager::OnTutorialReset(const GameLogic::TutorialResetEvent& event)
{
    // A tutorial is also reset when it is aborted, which must not count as completed.
    if (!event.Aborted)
        TrackAppsflyerEvent(AfEvent::GetTutorialCompletionEvent(event.Id));
}

void AnalyticsManager::TrackJoinAlliance()
{
    TrackAppsflyerEvent(AfEvent::JoinAlliance);
}

// ---- Purchases -----------------------------------------------------------------------------------------------------

void AnalyticsManager::TrackPurchaseStart(const ProductDefinitionId& product)
{
    const std::string flowId = CommonUtils::GetRandomHash(_serverConnector->PlayerId().ToString());
    // The flow has to be stored before the first step is tracked, since TrackPurchaseFunnel takes
    // the id from it.
    UserSettings::PurchaseFlowData().Start(flowId, product);
    TrackPurchaseFunnel(product, "Started");
}

void AnalyticsManager::TrackPurchaseFailure(
    const ProductDefinitionId& product, const std::string& errorId, const std::string& errorDetails, bool)
{
    TrackPurchaseFunnel(product, "Failed", errorId + ": " + errorDetails);
}

void AnalyticsManager::TrackPurchase(const InAppPurchase& purchase, const TransactionId& transactionId,
    const TransactionId& receiptTransactionId, bool trackRevenue)
{
    // The server hears of each purchase, even one without revenue, and the flow is closed either
    // way. Only the revenue events below are left out.
    TrackPurchaseFunnel(purchase.ConfigId, trackRevenue ? "Completed" : "Ignored");
    if (!trackRevenue) {
        QorLog::Info(Support::Format("No revenue tracking for transaction {0}/{1}, e.g. because transaction was "
                                     "re-applied or the purchase was made using a sandbox account.",
            {transactionId.ToString(), receiptTransactionId.ToString()}));
        return;
    }
    const std::string storeId = InAppPurchasesManager::GetStoreProductId(purchase.ConfigId);
    // The attribution service gets the price as text, Firebase below as a number. Both get the
    // store's product id instead of the game's own.
    TrackAppsflyerEvent(AfEvent::Purchase,
        {{"af_currency", purchase.CurrencyCode}, {"af_revenue", purchase.PriceText()}, {"af_quantity", "1"},
            {"af_content_id", storeId}});
    FirebaseEvents::LogPurchase(purchase.Price, purchase.CurrencyCode, true, purchase.ProductName, storeId);
}

void AnalyticsManager::TrackPurchaseFunnel(
    const ProductDefinitionId& product, const std::string& step, std::optional<std::string> details)
{
    PurchaseFlowData& flow = UserSettings::PurchaseFlowData();
    // An old purchase, perhaps of another run, may end during a new one.
    const bool isCurrent = flow.ProductId == product;
    Networking::TrackPurchaseFunnelRequest request;
    // If the flow belongs to product A and an old purchase of B ends, B's step goes out with an
    // empty flow id and A's flow stays open.
    request.FlowId = isCurrent ? flow.Id.value_or("") : "";
    request.ProductId = product;
    request.Step = step;
    request.Details = std::move(details);
    _serverConnector->SendMainServiceMessage(request, true);
    // Any step but the first ends the flow: "Completed", "Ignored" and "Failed" alike. It is
    // cleared only after the request has taken its id.
    if (isCurrent && step != "Started")
        flow.Clear();
}

// ---- The start -----------------------------------------------------------------------------------------------------

/// Reports the time from the start to the home screen, unless the game was paused meanwhile.
void AnalyticsManager::OnActivityChanged(const Activity& activity)
{
    // The flag is exchanged only for the home screen, because the first test ends the condition
    // for other screens. They leave the report open, and a second visit to the home screen finds
    // it done.
    if (!dynamic_cast<const HomeActivity*>(&activity) || std::exchange(_sessionStartupAlreadyTracked, true))
        return;
    FirebaseEvents::LogEvent(
        "client_startup", {{"duration_seconds", QorCore::TimeProvider::Instance().SecondsSinceStartup()}});
}

void AnalyticsManager::OnPause(bool isPaused)
{
    // Marks the report as done without sending it, since the time since the start would include
    // the pause.
    if (isPaused)
        _sessionStartupAlreadyTracked = true;
}

} // namespace Client
