/*
 * Declares the end screen of a duel between two players. The outcome comes in through
 * OnBattleFinished as a finished battle operation, while the other overrides prepare the dialog
 * and its buttons and handle leaving it. The handles hold the widgets for both sides, the trophy
 * change and the rewards.
 */
#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Game/Battle/BattleResultDialog.h"

namespace Client {

// A forward declaration is enough here because the class only keeps a handle to it; code that uses
// the container needs its full definition.
class RewardsContainer;

/// How a duel ended for both players, and what it brought.
class PvpBattleResultDialog final : public BattleResultDialog {
    DESCRIBED_CLASS(PvpBattleResultDialog, BattleResultDialog);

public:
    std::string TrackingId() const override { return "PvpBattleResult"; }
    void PrepareDialog() override;
    void PrepareButtons() override;
    void LeaveDialog() override;

protected:
    void OnBattleFinished(const GameLogic::FinishBattleOperation& operation) override;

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
};

} // namespace Client
