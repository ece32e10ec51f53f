#pragma once

#include "Core/Screens/Activity.h"
#include "GameLogic/Bag.h"

namespace Client {

class GameProgressManager;

/// The chest of a milestone. Its rewards come out one by one; then the player claims them.
class ChestOpeningActivity final : public Activity {
    DESCRIBED_CLASS(ChestOpeningActivity, Activity);

public:
    void ConfigureActivity(GameLogic::Bag rewards) { _rewards = std::move(rewards); }
    const GameLogic::Bag& Rewards() const { return _rewards; }

    void HandleTutorialStepIfNeeded() override;

    void ChestClicked();
    /// Closes the screen.
    void ShowClaimBagDialog();

private:
    GameLogic::Bag _rewards;
    Engine::Handle<GameProgressManager> _gameProgressManager;
};

} // namespace Client
