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
    /// The action gives the player the bag, as soon as its things leave.
    void Configure(GameLogic::Bag bag, const QorCore::TextKey& title, std::function<void()> onClaim);

    std::string TrackingId() const override { return "ClaimBagDialog"; }
    void EnterDialog() override;
    void LeaveDialog() override;
    void HandleTutorialStepIfNeeded() override;

private:
    void Claim();
    /// Where the things will fly.
    void LightCounters(bool areLit) const;
    /// What the player has already is counted only as it lands.
    void HoldBack();
    void LetGo();

    Engine::Handle<QorCore::QorTextUI> _title;
    Engine::Handle<RewardSummary> _rewardSummary;
    Engine::Handle<GenericButton> _claimButton;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;

    GameLogic::Bag _bag;
    std::function<void()> _onClaim;
    /// The currencies that are held back, and their slots.
    std::vector<std::pair<GameLogic::EntityConfigId, int>> _heldBack;
};

} // namespace Client
