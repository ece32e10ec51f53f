#pragma once

#include "Core/Dialogs/AbstractDialog.h"
#include "Game/Common/CostsAndRewards/RewardSummary.h"
#include "GameLogic/Bag.h"

namespace Client {

class GameProgressManager;

/// Shows a reward and lets the player take it: each thing flies to where it belongs.
class ClaimBagDialog final : public AbstractDialog {
    DESCRIBED_CLASS(ClaimBagDialog, AbstractDialog);

public:
    /// The action gives the player the bag, just before its things fly off. When the player has it already, the action
    /// lets go of what the counters hold back.
    void Configure(GameLogic::Bag bag, const QorCore::TextKey& title, std::function<void()> onClaim);

    std::string TrackingId() const override { return "ClaimBagDialog"; }
    void EnterDialog() override;
    void LeaveDialog() override;
    void HandleTutorialStepIfNeeded() override;

private:
    void Claim();
    /// The counters that the rewards fly to.
    void LightCounters(bool areLit) const;

    Engine::Handle<QorCore::QorTextUI> _title;
    Engine::Handle<RewardSummary> _rewardSummary;
    Engine::Handle<GenericButton> _claimButton;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;

    GameLogic::Bag _bag;
    std::function<void()> _onClaim;
};

} // namespace Client
