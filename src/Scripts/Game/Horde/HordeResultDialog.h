/*
 * Declares the dialog, which is given its result beforehand and reads it in both PrepareDialog and
 * EnterDialog. The counting of the damage runs on as a routine after EnterDialog has returned.
 */
#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "Engine/Animation/Animator.h"
#include "Game/Common/CostsAndRewards/RewardSummary.h"
#include "HordeTopPlayers.h"

namespace GameLogic {

class HordeResultPendingOperation;

} // namespace GameLogic

namespace Client {

/// How the fight against a horde ended, and the player's reward.
class HordeResultDialog final : public AbstractDialog {
    DESCRIBED_CLASS(HordeResultDialog, AbstractDialog);

public:
    // Must come before PrepareDialog, which dereferences the result.
    void ConfigureDialog(Support::Ref<GameLogic::HordeResultPendingOperation> result) { _result = std::move(result); }

    std::string TrackingId() const override { return "HordeResult"; }
    void PrepareDialog() override;
    void EnterDialog() override;

private:
    // Static and given a handle, since the routine lasts over several frames and keeps its own
    // copy of the parameter.
    static Engine::Routine CountDamage(Engine::Handle<HordeResultDialog> self, int damage);

    Engine::Handle<GenericButton> _dismissButton;
    Engine::Handle<QorCore::QorTextUI> _hordeStatusText;
    Engine::Handle<QorCore::QorTextUI> _yourPerformanceText;
    Engine::Handle<QorCore::QorTextUI> _yourDamageText;
    Engine::Handle<QorCore::QorTextUI> _lootTierText;
    Engine::Handle<HordeTopPlayers> _topPlayers;
    Engine::Handle<RewardSummary> _rewardSummary;
    // Enabled when the damage has been counted.
    Engine::Handle<Engine::Animator> _rankBadge;
    /// Its width shows the number of stars.
    Engine::Handle<Engine::Rectangle> _stars;
    Engine::Handle<ActivityManager> _activityManager;

    Support::Ref<GameLogic::HordeResultPendingOperation> _result;
};

} // namespace Client
