/*
 * Fills the result dialog of a horde battle and leads the player on from there. PrepareButtons
 * needs nothing but the battle's own result, while OnBattleFinished, which receives the finished
 * operation, starts the kill count and shows the horde's health and remaining time from the
 * alliance's horde handler.
 */
#include "Game/Battle/HordeBattleResultDialog.h"

#include "CommonUI/Styles/AnimationStyles.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/AllianceManager.h"
#include "Game/Horde/HordeActivity.h"
#include "GameLogic/Battle/BattleResult.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using QorCore::Task;
using QorCore::TextKey;

DESCRIBE_CLASS(HordeBattleResultDialog)
{
    describe.Field("attack", &HordeBattleResultDialog::_attackButton)
        .Field("return", &HordeBattleResultDialog::_returnButton)
        .Field("defeated", &HordeBattleResultDialog::_monstersDestroyedAmountText)
        .Field("left", &HordeBattleResultDialog::_monstersLeftText)
        .Field("timer", &HordeBattleResultDialog::_timer)
        .Inject("allianceManager", &HordeBattleResultDialog::_allianceManager);
}

void HordeBattleResultDialog::OnBattleFinished(const GameLogic::FinishBattleOperation&)
{
    const HordeHandler& horde = _allianceManager->HordeHandler();
    // The kills come from the battle's own result, not from the operation.
    QorCore::StartTask(*this, CountMonsters(_monstersDestroyedAmountText, Battle().Result->MonstersKilled));
    _monstersLeftText->SetKey(
        TextKey::Format("common.value_and_max_spaces", {horde.HordeHealth(), horde.HordeMaxHealth()}));
    // The time is read anew through the first callback; the last one puts the escaped text in its
    // place.
    _timer->SetKeyWithTimer([&horde] { return horde.SecondsToHordeEscape(); }, "", 2,
        [timer = _timer] { timer->SetKey("alliance.horde.status_escaped"); });
}

// Static, with its parameters held by the routine itself, so it does not reach into the dialog
// while it waits.
Engine::Routine HordeBattleResultDialog::CountMonsters(Engine::Handle<QorCore::QorTextUI> text, int monstersKilled)
{
    // The fraction is cut off: with 7 kills, phase 0.5 shows 3, and 7 appears at phase 1.
    const Engine::RoutineFunction<void(float)> count
        = [=](float phase) { text->SetNumber(int(phase * float(monstersKilled))); };
    co_yield Task::GenericTween(1, count);
    co_yield Task::LocalScaleBounceAnimation(
        text->Object(), AnimationStyles::Instance().Bounce.AnimationCurve, 0.6f, 0.175f);
}

void HordeBattleResultDialog::PrepareButtons()
{
    _returnButton->SetOnClick([this] { _activityManager->StartAllianceActivity(); });
    // A won battle leaves nothing to attack again.
    _attackButton->Object().SetActive(!Battle().Result->IsVictory);
    _attackButton->SetOnClick([this] { OnClickAttack(); });
}

void HordeBattleResultDialog::OnClickAttack() const
{
    // Asked at the click, because the horde can become unavailable while the dialog is open.
    if (!_allianceManager->HordeHandler().HordeAvailable())
        return _activityManager->ShowLightweightNotification("error.horde_unavailable");
    _activityManager->StartAllianceActivity();
    // Captures the manager's handle instead of the dialog, which need not exist when the new
    // screen is configured.
    _activityManager->StartHordeActivity([alliances = _allianceManager](HordeActivity& horde) {
        horde.ConfigureActivity(alliances->HordeHandler(), true);
    });
}

} // namespace Client
