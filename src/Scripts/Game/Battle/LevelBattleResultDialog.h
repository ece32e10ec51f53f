/*
 * Declares the dialog for the end of a level, with two views that replace each other: a retry
 * offer and the result with its rewards. The base class supplies the battle and calls in with the
 * server's answer, which unlocks the buttons.
 */
#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Game/Battle/BattleResultDialog.h"
#include "GameLogic/Bag.h"

#include <optional>

namespace Client {

class RewardsContainer;

/// The result of a level. After a defeat it can offer to retry with a joker, for gems.
class LevelBattleResultDialog final : public BattleResultDialog {
    DESCRIBED_CLASS(LevelBattleResultDialog, BattleResultDialog);

public:
    // False after a victory or when the player fled.
    bool CanRetryWithJokerBonus() const;

    std::string TrackingId() const override { return "LevelBattleResult"; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::None; }
    // This dialog has its own spinner and locks its buttons during the wait.
    bool HandlesServerWait() const override { return true; }
    void PrepareDialog() override;
    void PrepareButtons() override;

protected:
    void OnBattleFinished(const GameLogic::FinishBattleOperation& operation) override;

private:
    // Can run before the rewards are known.
    void ShowResult() const;
    void OnClickContinue() const;
    // Opens the quest list first, then the quest if it is still active.
    void ReturnToQuest(const GameLogic::QuestConfigId& id) const;
    void OnClickRetry() const;
    int RetryCost() const;
    void SetButtonsInteractable(bool isInteractable) const;

    Engine::Handle<QorCore::QorTextUI> _title;
    Engine::Handle<GenericButton> _continue;
    Engine::Handle<Engine::SceneObject> _victoryAnimation;
    Engine::Handle<Engine::SceneObject> _defeatAnimation;
    Engine::Handle<Engine::SceneObject> _loadingSpinner;
    // Whether it is active also tells OnBattleFinished if the rewards can be shown at once.
    Engine::Handle<Engine::SceneObject> _resultsContainer;
    Engine::Handle<Engine::SceneObject> _retryContainer;
    Engine::Handle<GenericButton> _acceptRetryButton;
    Engine::Handle<GenericButton> _declineRetryButton;
    Engine::Handle<RewardsContainer> _rewardsContainer;

    /// Empty until the server has confirmed them.
    std::optional<GameLogic::Bag> _rewards;
};

} // namespace Client
