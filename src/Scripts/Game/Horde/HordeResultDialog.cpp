/*
 * Presents the outcome of a horde fight in two steps. PrepareDialog writes the texts, top players
 * and stars, which stand still; EnterDialog fills in the rewards and starts a routine that counts
 * the damage up and then brings in the badge.
 */
#include "HordeResultDialog.h"

#include "CommonUI/CommonUtils.h"
#include "CommonUI/Styles/AnimationStyles.h"
#include "CommonUI/Styles/UiStyles.h"
#include "CommonUI/Texts/Language.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Alliance/HordeResultPendingOperation.h"
#include "QorCore/Components/ComponentExtension.h"

#include <algorithm>

namespace Client {

using Engine::Handle;
using QorCore::Task;

DESCRIBE_CLASS(HordeResultDialog)
{
    describe.Field("dismiss", &HordeResultDialog::_dismissButton)
        .Field("status", &HordeResultDialog::_hordeStatusText)
        .Field("grade", &HordeResultDialog::_yourPerformanceText)
        .Field("damage", &HordeResultDialog::_yourDamageText)
        .Field("loot", &HordeResultDialog::_lootTierText)
        .Field("attackers", &HordeResultDialog::_topPlayers)
        .Field("rewards", &HordeResultDialog::_rewardSummary)
        .Field("badge", &HordeResultDialog::_rankBadge)
        .Field("stars", &HordeResultDialog::_stars)
        .Inject("activityManager", &HordeResultDialog::_activityManager);
}

void HordeResultDialog::PrepareDialog()
{
    _hordeStatusText->SetKey(_result->Escaped() ? "alliance.horde.status_escaped" : "alliance.horde.status_defeated");
    // A negative contribution is graded like 0.
    _yourPerformanceText->SetLiteralText(Language::GetRankLetter(std::max(0, _result->Contribution)));
    _lootTierText->SetFormattedKey("alliance.dialog_horde_result.loot_tier", {Language::GetRoman(_result->RewardTier)});
    _topPlayers->Show(_result->TopPlayers);
    _stars->SetSize(Engine::Axis::Horizontal, float(_result->Stars) * UiStyles::Instance().GetRarityStarWidth());
    _dismissButton->SetOnClick([this] { _activityManager->ResumeParentActivity(); });
}

void HordeResultDialog::EnterDialog()
{
    _rewardSummary->Init(_result->Rewards, true);
    QorCore::StartTask(*this, CountDamage(this, _result->PlayerDamage));
}

/// The grade appears at the end.
Engine::Routine HordeResultDialog::CountDamage(Handle<HordeResultDialog> self, int damage)
{
    // The count lasts as long as the damage needs at this speed, within the two limits: 100 damage
    // would take 0.2 seconds and gets 0.5, 1000 takes 2, and 5000 would take 10 and gets 3.
    constexpr float DamagePerSecond = 500, Shortest = 0.5f, Longest = 3;
    const Handle<QorCore::QorTextUI> text = self->_yourDamageText;
    text->SetLiteralText("0");
    // Without damage there is nothing to count: the 0 stays, and the badge follows after a frame.
    if (damage == 0) {
        co_yield Engine::NextFrame();
    } else {
        // The conversion to int rounds down, so the full number is reached at phase 1. Clamping
        // keeps a phase beyond that from overshooting it.
        const Engine::RoutineFunction<void(float)> count
            = [text, damage](float phase) { text->SetNumber(int(std::clamp(phase, 0.0f, 1.0f) * float(damage))); };
        co_yield Task::GenericTween(std::clamp(float(damage) / DamagePerSecond, Shortest, Longest), count);
        const Engine::Curve& bounce = AnimationStyles::Instance().Bounce.AnimationCurve;
        // Started beside this routine and not waited for, so the badge comes while the number
        // bounces.
        QorCore::StartTask(*self, Task::LocalScaleBounceAnimation(text->Object(), bounce, 1, 0.3f));
    }
    CommonUtils::ResetAndEnable(*self->_rankBadge, true);
}

} // namespace Client
