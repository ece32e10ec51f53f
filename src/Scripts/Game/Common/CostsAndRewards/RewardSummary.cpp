/*
 * Builds a row of reward entries from a bag and reveals them one by one or all at once. Init
 * clears the old row, creates hidden copies of the template and then starts one of the two ways.
 * The skip button leads from the first to the second. Reveals and scrolling run as tasks under one
 * tag, so that a new Init or a skip can stop whatever is still running.
 */
#include "Game/Common/CostsAndRewards/RewardSummary.h"

#include "CommonUI/Layout/RectangleExtensions.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/LayoutGroup.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Tasks/TaskManager.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using namespace GameLogic;
using Engine::Axis;
using Engine::Handle;
using Engine::Rectangle;
using Engine::Routine;
using Engine::Vector2;
using QorCore::StartTask;
using QorCore::Task;

DESCRIBE_CLASS(RewardEntryWithAnimation)
{
    describe.Field("entry", &RewardEntryWithAnimation::_rewardEntry)
        .Field("animator", &RewardEntryWithAnimation::_rewardEntryAnimator);
}

DESCRIBE_CLASS(RewardSummary)
{
    describe.Field("entry", &RewardSummary::_rewardEntryWithAnimationTemplate)
        .Field("row", &RewardSummary::_rewardsContainer)
        .Field("emptyLabel", &RewardSummary::_emptyLabel)
        .Field("skip", &RewardSummary::_skipButton)
        .Field("scroller", &RewardSummary::_scroller)
        .Inject("activityManager", &RewardSummary::_activityManager);
}

// ---- A thing of a reward -------------------------------------------------------------------------------------------

void RewardEntryWithAnimation::Init(const BagEntry& entry, RewardEntry::CardAction onCardClick)
{
    _rewardEntry->Init(entry, std::move(onCardClick), "common.cross_number");
    // Hidden until Reveal, which takes the inactive object as the sign that the entry has not been
    // shown yet.
    _rewardEntry->Object().SetActive(false);
    _rewardEntryAnimator->SetEnabled(false);
}

void RewardEntryWithAnimation::Reveal(bool enableAnimation)
{
    // Makes a second call harmless: after a skip, entries that are already visible neither restart
    // their animation nor repeat their sound.
    if (_rewardEntry->Object().IsActiveSelf())
        return;
    if (enableAnimation)
        _rewardEntry->Sound().LoadAndPlay();
    // Set before the object becomes active, so the entry appears with its animator already in the
    // right state.
    _rewardEntryAnimator->SetEnabled(enableAnimation);
    _rewardEntry->Object().SetActive(true);
}

// ---- All of them ---------------------------------------------------------------------------------------------------

void RewardSummary::Init(const Bag& rewards, bool animate, std::function<void()> onFinished)
{
    EnsureInjection();
    // Comes before the entries are cleared, because a running reveal still indexes them.
    QorCore::TaskManager::KillAllWithTag(_revealTaskTag);
    _onFinished = std::move(onFinished);
    _entries.Clear();
    QorCore::UiTools::DestroyAllChildrenImmediate(*_rewardsContainer);
    if (_emptyLabel)
        _emptyLabel->SetActive(rewards.IsEmpty());
    if (rewards.IsEmpty())
        return;

    _skipButton->OnClick = Engine::WhileAlive(this, [this] { RevealRewardsNow(true); });
    _skipButton->Object().SetActive(true);
    for (const BagEntry& reward : rewards.Contents) {
        RewardEntryWithAnimation& entry = Copy(*_rewardEntryWithAnimationTemplate, _rewardsContainer.Get());
        // The handler holds the manager itself, so it does not depend on this summary.
        entry.Init(reward,
            [manager = _activityManager](const CardDefinition& card) { manager->ShowCardInformationDialog(card); });
        _entries.Add(entry);
    }
    InitScroll();
    if (animate)
        RevealRewardsAnimated();
    else
        RevealRewardsNow(false);
}

// A scrollable row is pinned to the left, which makes a position of -x mean scrolled by x, as
// ScrollToCurrentIndex expects. A row that fits is centred. Either way an earlier scroll position
// is reset.
void RewardSummary::InitScroll()
{
    _scroller->SetEnabled(IsScrollable());
    Rectangle& content = *_scroller->Content();
    if (IsScrollable()) {
        RectangleExtensions::SetAnchorToLeft(content);
        content.SetPivot({0, 0.5f});
    } else {
        RectangleExtensions::SetAnchorToCenter(content);
        content.SetPivot({0.5f, 0.5f});
    }
    content.SetAnchoredPosition({});
}

void RewardSummary::RevealRewardsAnimated()
{
    StartTask(*this, RevealRewardsTask(), {_revealTaskTag});
}

Routine RewardSummary::RevealRewardsTask()
{
    for (int i = 0; i < _entries.Count(); ++i) {
        // The scroll is awaited before the reveal, so an entry is already in view when its
        // animation starts.
        if (IsScrollable())
            co_yield ScrollToCurrentIndex(i, 0.1f);
        _entries[i]->Reveal(true);
        co_yield Task::WaitForSeconds(0.2f);
    }
}

/// Just far enough to bring it into view.
Routine RewardSummary::ScrollToCurrentIndex(int index, float duration)
{
    const auto& row = _rewardsContainer->Require<Engine::HorizontalGroup>();
    const float width = _entries[index]->Rectangle().Size().X;
    // The right end of the entry, taking all entries to be as wide as this one. With width 100,
    // spacing 10, padding 20 and index 2 it is 110 * 3 - 10 + 20 = 340.
    const float end
        = (width + row.Spacing()) * float(index + 1) - row.Spacing() + row.Padding().Along(Axis::Horizontal);
    // What sticks out of the visible width: an end at 340 in a view of 300 gives 40, so the
    // content moves to -40. At zero or less the entry fits without scrolling, and the content
    // stays where it is.
    const float offset = end - Rectangle::Of(_scroller->Object())->Size().X;
    if (offset <= 0)
        co_return;
    const Handle<Rectangle> content = _scroller->Content();
    const Vector2 start = content->AnchoredPosition();
    co_yield Task::GenericTween(duration, [=](float phase) {
        content->SetAnchoredPosition(Vector2::Lerp(start, {-offset, 0}, phase));
    });
}

void RewardSummary::RevealRewardsNow(bool enableItemAnimation)
{
    // Stops the step by step reveal, which would otherwise go on scrolling while the rest is shown
    // at once.
    QorCore::TaskManager::KillAllWithTag(_revealTaskTag);
    for (const auto& entry : _entries)
        entry->Reveal(enableItemAnimation);
    _skipButton->Object().SetActive(false);
    // A copy, so the function stays alive while it runs even if it calls Init and replaces the
    // member.
    const std::function<void()> onFinished = _onFinished;
    QorCore::Fire(onFinished);
    // Brings the last entry into view. The shared tag lets the next Init stop this scroll too.
    if (IsScrollable())
        StartTask(*this, ScrollToCurrentIndex(_entries.Count() - 1, 0.2f), {_revealTaskTag});
}

} // namespace Client
