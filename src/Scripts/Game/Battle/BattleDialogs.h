/*
 * Declares the dialogs for a paused battle, a finished level and a finished duel, all final
 * classes on top of AbstractDialog. Each one receives its data through ConfigureDialog instead of
 * a constructor and reaches its widgets and managers through engine handles. The result dialogs
 * keep what they show in Ref members, while the pause dialog keeps a callback. The battle and
 * manager types are just forward declared, so a source file that uses their members has to include
 * their headers.
 */
#pragma once

#include "CommonUI/GenericButton.h"
#include "Core/AbstractDialog.h"
#include "Support/Ref.h"

namespace GameLogic {

class BattleData;
class BattleResult;
class FinishBattleOperation;
class PvpBattleResult;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class ConfigurationManager;
class GameProgressManager;

/// The battle waits while it is open.
class BattlePauseDialog final : public AbstractDialog {
    DESCRIBED_CLASS(BattlePauseDialog, AbstractDialog);

public:
    // onClose has a member to live in until LeaveDialog; onFlee has none, so it has to be handed
    // on during this call.
    void ConfigureDialog(std::function<void()> onClose, std::function<void()> onFlee);

    // A fixed string that differs from the class name, so renaming the class leaves the id as it
    // is.
    std::string TrackingId() const override { return "BattlePauseMenu"; }
    void LeaveDialog() override;

private:
    Engine::Handle<QorCore::QorTextUI> _versionText;
    Engine::Handle<GenericButton> _fleeButton;
    Engine::Handle<GenericButton> _resumeButton;
    Engine::Handle<GameProgressManager> _progressManager;
    // Calling an empty std::function throws std::bad_function_call, so it needs a test before a
    // direct call.
    std::function<void()> _onClose;
};

/// How a level ended, and what it brought.
class LevelBattleResultDialog final : public AbstractDialog {
    DESCRIBED_CLASS(LevelBattleResultDialog, AbstractDialog);

public:
    void ConfigureDialog(
        Support::Ref<GameLogic::BattleResult> battleResult, Support::Ref<GameLogic::BattleData> battleData);

    std::string TrackingId() const override { return "LevelBattleResult"; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::None; }
    // The answer is fixed, so it stays the same after OnBattleFinished. The duel dialog has no
    // such override and keeps the answer of the base.
    bool HandlesServerWait() const override { return true; }
    void PrepareDialog() override;
    void PrepareButtons() override;

private:
    void OnBattleFinished(const GameLogic::FinishBattleOperation& operation);
    void ShowResult() const;
    bool CanRetryWithJokerBonus() const;
    void OnClickRetry() const;
    // Const protects the handles, not the widgets behind them, which is why a setter can be const
    // here.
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
    Engine::Handle<GameProgressManager> _progressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ActivityManager> _activityManager;

    // Both are empty until ConfigureDialog has run, so nothing may read them earlier.
    Support::Ref<GameLogic::BattleResult> _battleResult;
    Support::Ref<GameLogic::BattleData> _battleData;
};

/// The same for a duel, with both players.
class PvpBattleResultDialog final : public AbstractDialog {
    DESCRIBED_CLASS(PvpBattleResultDialog, AbstractDialog);

public:
    // Takes the result alone: unlike the level dialog, this one has no member for battle data.
    void ConfigureDialog(Support::Ref<GameLogic::PvpBattleResult> battleResult);

    std::string TrackingId() const override { return "PvpBattleResult"; }
    void PrepareDialog() override;
    void PrepareButtons() override;

private:
    Engine::Handle<GenericButton> _continue;
    Engine::Handle<Engine::SceneObject> _victoryAnimation;
    Engine::Handle<Engine::SceneObject> _defeatAnimation;
    Engine::Handle<QorCore::QorTextUI> _playerResultText;
    Engine::Handle<QorCore::QorTextUI> _playerName;
    Engine::Handle<Engine::Image> _playerAvatar;
    Engine::Handle<QorCore::QorTextUI> _opponentResultText;
    Engine::Handle<QorCore::QorTextUI> _opponentName;
    Engine::Handle<Engine::Image> _opponentAvatar;
    Engine::Handle<QorCore::QorTextUI> _trophyDelta;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ActivityManager> _activityManager;

    Support::Ref<GameLogic::PvpBattleResult> _battleResult;
};

} // namespace Client
