#pragma once

#include "Engine/Core/Handle.h"
#include "GameLogic/Ids.h"
#include "GameLogic/Profile/PersonalData.h"
#include "QorCore/Components/QorBehaviour.h"

namespace GameLogic {

class MainLevelCompletedEvent;
class TutorialResetEvent;

} // namespace GameLogic

namespace Client {

class Activity;
class ActivityManager;
class GameProgressManager;
struct InAppPurchase;
class ServerConnector;

/// Turns what happens in the game into reports for the services that measure it, and for the game server.
class AnalyticsManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AnalyticsManager, QorCore::QorBehaviour);

public:
    using ProductDefinitionId = GameLogic::ProductDefinitionId;
    using TransactionId = GameLogic::TransactionId;

    void Initialize() override;

    /// The device's id is for the log, so it is the one that everybody may know.
    static void TrackRegistration(const std::string& playerId, const std::string& deviceId);
    static void TrackLogin(const std::string& playerId);
    /// Nothing is counted by sessions.
    void TrackSessionStart() { }
    void TrackJoinAlliance();

    // The steps of a purchase for real money. The server hears of each; the last two end it.

    void TrackPurchaseStart(const ProductDefinitionId& product);
    void TrackPurchaseFailure(const ProductDefinitionId& product, const std::string& errorId,
        const std::string& errorDetails, bool trackOutside);
    /// Without revenue for one that nobody paid, or that was reported before.
    void TrackPurchase(const InAppPurchase& purchase, const TransactionId& transactionId,
        const TransactionId& receiptTransactionId, bool trackRevenue);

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

    /// Whether nobody wants to know any more how long the start took.
    bool _sessionStartupAlreadyTracked = false;
};

} // namespace Client
