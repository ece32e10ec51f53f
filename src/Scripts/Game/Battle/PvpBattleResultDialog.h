#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Dialogs/AbstractDialog.h"
#include "Support/Ref.h"

namespace GameLogic {

class PvpBattleResult;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class ConfigurationManager;
class GameProgressManager;
class RewardsContainer;

/// How a duel ended for both players, and what it brought.
class PvpBattleResultDialog final : public AbstractDialog {
    DESCRIBED_CLASS(PvpBattleResultDialog, AbstractDialog);

public:
    void ConfigureDialog(Support::Ref<GameLogic::PvpBattleResult> battleResult);

    std::string TrackingId() const override { return "PvpBattleResult"; }
    void PrepareDialog() override;
    void PrepareButtons() override;
    void LeaveDialog() override;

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
    Engine::Handle<RewardsContainer> _rewardsContainer;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ActivityManager> _activityManager;

    Support::Ref<GameLogic::PvpBattleResult> _battleResult;
};

} // namespace Client
