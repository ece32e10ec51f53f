#pragma once

#include "Core/Screens/Activity.h"
#include "Support/Ref.h"

namespace GameLogic {

class BattleResult;
class GameProgress;
class LevelConfiguration;
enum class OperationResult;

} // namespace GameLogic

namespace Client {

class ConfigurationManager;
class GameProgressManager;
class HighlightManager;
class HomeViewController;
class InAppPurchasesManager;
class TutorialTracker;

/// The home screen: the next level, the next reward, and the ways to everything else.
class HomeActivity final : public Activity {
    DESCRIBED_CLASS(HomeActivity, Activity);

public:
    /// The result is null unless the player comes from a battle.
    void ConfigureActivity(Support::Ref<GameLogic::BattleResult> battleResult)
    {
        _battleResult = std::move(battleResult);
    }

    bool IsRootActivity() const override { return true; }
    Client::OverlayLayoutMode OverlayLayoutMode() const override { return OverlayLayoutMode::MainMenu; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Menu; }

    void HandleTutorialStepIfNeeded() override;

    const GameLogic::GameProgress& Progress() const;
    Client::ConfigurationManager& ConfigurationManager() const { return *_configurationManager; }
    Client::ActivityManager& Screens() const { return *ActivityManager; }
    const Engine::Handle<GameProgressManager>& Player() const { return _gameProgressManager; }

    /// The next level, or the last one when all are won.
    const Support::Ref<GameLogic::LevelConfiguration>& CurrentLevel() const;
    /// Counts from 1.
    int CurrentLevelNumber() const;

    void StartMainLevelInformationActivity();
    void StartOpponentInformationActivity();
    /// Throws when no milestone's reward is pending.
    void OpenMainLevelRewardChest();
    /// 0 when there is no offer, or the store doesn't sell it.
    int64_t StarterOfferSecondsLeft() const;
    /// Does nothing without an offer or during a lesson.
    void OpenStarterOffer();

protected:
    void OnBeforeOpen() override;
    void EnterActivity() override;
    void LeaveActivity() override;

private:
    HomeViewController& HomeView() const;
    GameLogic::OperationResult StartMainLevelBattle();
    GameLogic::OperationResult StartPvpBattle();

    // Dialogs on arrival.

    bool TryPopupStarterOffer();
    void TryPopupRating() const;

    // Lessons.

    void LeadToDuel(bool isFirstTime);
    void ShowAlliancesUnlockedDialog();

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<Client::ConfigurationManager> _configurationManager;
    Engine::Handle<HighlightManager> _highlightManager;
    Engine::Handle<InAppPurchasesManager> _inAppPurchasesManager;
    Engine::Handle<TutorialTracker> _tutorialTracker;
    Support::Ref<GameLogic::BattleResult> _battleResult;
    std::function<void()> _leaveRatingPrompt;
};

} // namespace Client
