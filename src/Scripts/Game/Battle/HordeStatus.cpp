/*
 * Shows the running state of a horde battle by reading it from the battle's simulation. Init must
 * come first, as it supplies the controller and the maximum health. After that, health and kills
 * change with OnMonsterKilled, while OnFrame refreshes the clock and the combo display.
 */
#include "Game/Battle/HordeStatus.h"

#include "CommonUI/Styles/AnimationStyles.h"
#include "Engine/Data/Describe.h"
#include "Game/Battle/BattleController.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using GameLogic::ComboStatus;
using QorCore::TextKey;

DESCRIBE_CLASS(HordeStatus)
{
    describe.Field("time", &HordeStatus::_levelTimerText)
        .Field("health", &HordeStatus::_enemyHealthText)
        .Field("healthFill", &HordeStatus::_enemyHealthFill)
        .Field("killed", &HordeStatus::_enemiesKilledText)
        .Field("rate", &HordeStatus::_hordeSpawnRateText)
        .Field("newCombo", &HordeStatus::_newCombo)
        .Field("combo", &HordeStatus::_comboTimerContainer)
        .Field("comboKills", &HordeStatus::_comboCountText)
        .Field("comboTime", &HordeStatus::_comboTimerFill);
}

static float PartOf(float value, float whole)
{
    // An empty whole gives 0 instead of a division by zero, for example when no combo time frame
    // is set.
    return whole > 0 ? value / whole : 0;
}

void HordeStatus::Init(const BattleController& battleController, int maxHealth)
{
    _battleController = battleController;
    _maxHealth = maxHealth;
    // Reset before UpdateSpawnRate, so that a new battle starts by showing rate 1.
    _currentComboCount = 0;
    UpdateHordeStatus();
    UpdateSpawnRate();
}

void HordeStatus::UpdateHordeStatus() const
{
    const int health = _battleController->Simulation().EnemyCommonHealth();
    _enemyHealthText->SetKey(TextKey::Format("common.value_and_max_spaces", {health, _maxHealth}));
    _enemyHealthFill->SetFillAmount(PartOf(float(health), float(_maxHealth)));
    _enemiesKilledText->SetKey(TextKey::Format("common.cross_number", {_battleController->Simulation().KillCount()}));
}

void HordeStatus::UpdateSpawnRate() const
{
    // The rate is one more than the completed combos: 0 combos show 1, 2 combos show 3.
    _hordeSpawnRateText->SetKey(TextKey::Format("alliance.horde.spawn_rate", {_currentComboCount + 1}));
}

Support::Ref<QorCore::Task> HordeStatus::Bounce(QorCore::QorTextUI& text, float strength, float duration)
{
    const Engine::Curve& curve = AnimationStyles::Instance().Bounce.AnimationCurve;
    return QorCore::StartTask(
        *this, QorCore::Task::LocalScaleBounceAnimation(text.Object(), curve, strength, duration));
}

void HordeStatus::OnMonsterKilled()
{
    UpdateHordeStatus();
    // Health and kills are already up to date here; the rest concerns combos alone.
    if (!_battleController->Simulation().UsingCombos())
        return;
    // Ends the previous bounce, so that two of them do not scale the same text when kills follow
    // quickly.
    if (_comboAnimationTask)
        _comboAnimationTask->Kill();
    _comboAnimationTask = Bounce(*_comboCountText, 0.2f, 0.175f);
    const int combos = _battleController->Simulation().ComboStatus().ComboCount;
    // Most work below is for a newly completed combo. If the count goes from 1 to 2 the rate
    // becomes 3; a further kill at 2 stops here.
    if (combos <= _currentComboCount)
        return;
    _currentComboCount = combos;
    UpdateSpawnRate();
    // Switching it off first restarts the effect when it is still active from the last combo.
    _newCombo->SetActive(false);
    _newCombo->SetActive(true);
    Bounce(*_hordeSpawnRateText, 0.5f, 0.4f);
}

void HordeStatus::OnFrame()
{
    // Frames may come before Init has set the controller.
    if (!_battleController)
        return;
    _levelTimerText->SetKey(QorCore::Language::GetFriendlyTime(_battleController->TimeLeftSeconds(), 2));
    const ComboStatus combo = _battleController->Simulation().ComboStatus();
    _comboTimerContainer->SetActive(combo.ComboActive);
    _comboCountText->SetKey(TextKey::Format("battle.combo.kills", {combo.ComboKills, combo.ComboKillRequirement}));
    _comboTimerFill->SetFillAmount(PartOf(combo.ComboTimeLeftSeconds.Float(), combo.ComboTimeFrameSeconds.Float()));
}

} // namespace Client
