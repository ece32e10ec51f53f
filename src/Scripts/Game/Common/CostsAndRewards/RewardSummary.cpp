#include "Game/Common/CostsAndRewards/RewardSummary.h"

#include "CommonUI/Layout/RectangleExtensions.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Tasks/TaskManager.h"
#include "QorCore/UI/UiTools.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;
using Engine::Handle;
using Engine::Rectangle;
using Engine::Routine;
using QorCore::StartTask;
using QorCore::Task;

/// Of a row.
static constexpr int MostInView = 4;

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
        .Inject("activityManager", &RewardSummary::_activityManager)
        .Inject("configurationManager", &RewardSummary::_configurationManager);
}

// ---- A thing of a reward -------------------------------------------------------------------------------------------

void RewardEntryWithAnimation::Init(const BagEntry& entry, RewardEntry::CardAction onCardClick)
{
    _rewardEntry->Init(entry, std::move(onCardClick), "common.cross_number");
    _rewardEntry->Object().SetActive(false);
    _rewardEntryAnimator->SetEnabled(false);
}

void RewardEntryWithAnimation::Reveal(bool enableAnimation)
{
    if (_rewardEntry->Object().IsActiveSelf())
        return;
    if (enableAnimation)
        _rewardEntry->Sound().LoadAndPlay();
    _rewardEntryAnimator->SetEnabled(enableAnimation);
    _rewardEntry->Object().SetActive(true);
}

// ---- All of them ---------------------------------------------------------------------------------------------------

void RewardSummary::Init(const Bag& rewards, bool animate, std::function<void()> onFinished)
{
    EnsureInjection();
    QorCore::TaskManager::KillAllWithTag(_revealTaskTag);
    _onFinished = std::move(onFinished);
    _rewards = rewards.Contents;
    SortRewards();
    _entries.Clear();
    QorCore::UiTools::DestroyAllChildrenImmediate(*_rewardsContainer);
    if (_emptyLabel)
        _emptyLabel->SetActive(rewards.IsEmpty());
    if (rewards.IsEmpty())
        return;

    _skipButton->OnClick = Engine::WhileAlive(this, [this] { RevealRewardsNow(true); });
    _skipButton->Object().SetActive(true);
    for (const BagEntry& reward : _rewards) {
        RewardEntryWithAnimation& entry = Copy(*_rewardEntryWithAnimationTemplate, _rewardsContainer.Get());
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

void RewardSummary::SortRewards()
{
    const BattleConfiguration& battle = *_configurationManager->LogicConfiguration()->Battle;
    const auto rank = [&](const BagEntry& reward) {
        const CardConfigId& card = reward.Id.AsCardConfigId();
        return card ? int(battle.GetCardRarity(card)) + 1 : 0;
    };
    std::stable_sort(
        _rewards.begin(), _rewards.end(), [&](const BagEntry& a, const BagEntry& b) { return rank(a) > rank(b); });
}

void RewardSummary::InitScroll()
{
    const bool isScrollable = _entries.Count() > MostInView;
    _scroller->SetEnabled(isScrollable);
    Rectangle& content = *_scroller->Content();
    if (isScrollable) {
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
        // What lies out of sight keeps nobody waiting.
        const bool isInView = i < MostInView;
        _entries[i]->Reveal(isInView);
        if (isInView)
            co_yield Task::WaitForSeconds(0.2f);
    }
}

void RewardSummary::RevealRewardsNow(bool enableItemAnimation)
{
    QorCore::TaskManager::KillAllWithTag(_revealTaskTag);
    for (const auto& entry : _entries)
        entry->Reveal(enableItemAnimation);
    _skipButton->Object().SetActive(false);
    const std::function<void()> onFinished = _onFinished;
    QorCore::Fire(onFinished);
}

} // namespace Client
