#pragma once

#include "Engine/Core/Handle.h"
#include "GameLogic/Ids.h"
#include "GameLogic/Profile/PersonalData.h"
#include "QorCore/Components/QorBehaviour.h"

namespace GameLogic {

class CurrencyBalanceChangedEvent;
class GameProgress;
class MainLevelCompletedEvent;
class TutorialResetEvent;

} // namespace GameLogic

namespace Client {

class Activity;
class ActivityManager;
class GameProgressManager;
struct InAppPurchase;
class ServerConnector;

/// Reports events of the game to the analytics services and to the game server.
class AnalyticsManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AnalyticsManager, QorCore::QorBehaviour);

public:
    using ProductDefinitionId = GameLogic::ProductDefinitionId;
    using TransactionId = GameLogic::TransactionId;

    void Initialize() override;

    /// The device's id is only logged when the player's is missing.
    static void TrackRegistration(const std::string& playerId, const std::string& deviceId);
    static void TrackLogin(const std::string& playerId);
    void TrackJoinAlliance();

    // These report nothing today.

    void TrackSessionStart() { }
    void TrackVisitShop() { }
    void TrackVideoAdView() { }
    void TrackGemSpending(const GameLogic::CurrencyBalanceChangedEvent&) { }
    void TrackDownloadError(const std::string& /*error*/) { }
    static void UpdateConversionValue(const GameLogic::GameProgress&, ServerConnector&) { }

    // The steps of a purchase with real money. Each is sent to the server; the last two end the purchase.

    void TrackPurchaseStart(const ProductDefinitionId& product);
    void TrackPurchaseFailure(const ProductDefinitionId& product, const std::string& errorId,
        const std::string& errorDetails, bool trackOutside);
    /// Without revenue for test purchases and repeated deliveries.
    void TrackPurchase(const InAppPurchase& purchase, const TransactionId& transactionId,
        const TransactionId& receiptTransactionId, bool trackRevenue);

    /// Sends an event to the attribution service. Before that has started, the event is lost.
    static void TrackAppsflyerEvent(
        const std::string& eventName, const std::vector<std::pair<std::string, std::string>>& pairs = {});

protected:
    void OnPause(bool isPaused) override;

private:
    void TrackLevelCompletion(const GameLogic::MainLevelCompletedEvent& event);
    void OnTutorialReset(const GameLogic::TutorialResetEvent& event);
    void OnActivityChanged(const Activity& activity);
    void TrackPurchaseFunnel(
        const ProductDefinitionId& product, const std::string& step, std::optional<std::string> details = {});

    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ServerConnector> _serverConnector;

    /// Whether the duration of the start was reported, or was spoiled by a pause.
    bool _sessionStartupAlreadyTracked = false;
};

} // namespace Client
