#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Dialogs/AbstractDialog.h"
#include "GameLogic/Bag.h"
#include "Support/Ref.h"

#include <optional>

namespace GameLogic {

class BattleData;
class BattleResult;
class FinishBattleOperation;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class ConfigurationManager;
class GameProgressManager;
class RewardsContainer;

/// How a level ended, and what it brought. Whoever lost may fight it again with a joker, for gems.
class LevelBattleResultDialog final : public AbstractDialog {
    DESCRIBED_CLASS(LevelBattleResultDialog, AbstractDialog);

public:
    void ConfigureDialog(
        Support::Ref<GameLogic::BattleResult> battleResult, Support::Ref<GameLogic::BattleData> battleData);
    bool CanRetryWithJokerBonus() const;

    std::string TrackingId() const override { return "LevelBattleResult"; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::None; }
    bool HandlesServerWait() const override { return true; }
    void PrepareDialog() override;
    void PrepareButtons() override;

private:
    void ShowResult() const;
    void ShowHearts() const;
    const GameLogic::Bag& PaidRewards(const GameLogic::FinishBattleOperation& operation) const;
    /// The server has agreed.
    void OnBattleFinished(const GameLogic::FinishBattleOperation& operation);
    void OnClickContinue() const;
    void OnClickRetry() const;
    int RetryCost() const;
    void SetButtonsInteractable(bool isInteractable) const;

    Engine::Handle<QorCore::QorTextUI> _title;
    Engine::Handle<GenericButton> _continue;
    Engine::Handle<Engine::SceneObject> _victoryAnimation;
    Engine::Handle<Engine::SceneObject> _defeatAnimation;
    Engine::Handle<Engine::SceneObject> _loadingSpinner;
    Engine::Handle<Engine::SceneObject> _resultsContainer;
    Engine::Handle<Engine::SceneObject> _retryContainer;
    Engine::Handle<GenericButton> _acceptRetryButton;
    Engine::Handle<GenericButton> _declineRetryButton;
    Engine::Handle<RewardsContainer> _rewardsContainer;
    /// Over the castle that held out.
    Support::List<Engine::Handle<Engine::Image>> _hearts;
    Engine::Handle<Engine::Sprite> _lostHeart;
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ActivityManager> _activityManager;

    Support::Ref<GameLogic::BattleResult> _battleResult;
    Support::Ref<GameLogic::BattleData> _battleData;
    /// Once the server has said them.
    std::optional<GameLogic::Bag> _rewards;
};

/// The title of that end.
std::string BattleOutcomeKey(const GameLogic::BattleResult& result);

} // namespace Client
