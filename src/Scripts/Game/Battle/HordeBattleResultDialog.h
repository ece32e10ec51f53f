/*
 * Declares the horde variant of the battle result dialog, which adds a kill count, the horde's
 * health and escape time, and a way back into the fight.
 */
#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "Game/Battle/BattleResultDialog.h"
#include "QorCore/UI/QorTextUIWithTimer.h"

namespace Client {

class AllianceManager;

/// What the player's battle did to the horde, and how much of it is left.
class HordeBattleResultDialog final : public BattleResultDialog {
    DESCRIBED_CLASS(HordeBattleResultDialog, BattleResultDialog);

public:
    std::string TrackingId() const override { return "HordeBattleResult"; }
    void PrepareButtons() override;

protected:
    void OnBattleFinished(const GameLogic::FinishBattleOperation& operation) override;

private:
    // Counts up to the number of kills, then bounces the text.
    static Engine::Routine CountMonsters(Engine::Handle<QorCore::QorTextUI> text, int monstersKilled);
    void OnClickAttack() const;

    // Active after a defeat, hidden after a victory.
    Engine::Handle<GenericButton> _attackButton;
    Engine::Handle<GenericButton> _returnButton;
    Engine::Handle<QorCore::QorTextUI> _monstersDestroyedAmountText;
    Engine::Handle<QorCore::QorTextUI> _monstersLeftText;
    Engine::Handle<QorCore::QorTextUIWithTimer> _timer;
    // Source of the horde handler, both for the shown numbers and for the check before a new
    // attack.
    Engine::Handle<AllianceManager> _allianceManager;
};

} // namespace Client
