#pragma once

#include "Core/Activity.h"
#include "GameLogic/Bag.h"

namespace Client {

class ConfigurationManager;
class GameProgressManager;

/// The chest of a milestone. What is in it comes out piece by piece; then the player claims it.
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
    void AddRewardsToProgress();
    /// A new player finds his new towers in his deck, as long as it has room for all that he owns.
    void AutoAddTowersToDeck();

    GameLogic::Bag _rewards;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ConfigurationManager> _configurationManager;
};

} // namespace Client
