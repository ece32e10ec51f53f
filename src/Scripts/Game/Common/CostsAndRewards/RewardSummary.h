#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Widgets/ScrollView.h"
#include "Game/Common/CostsAndRewards/RewardEntry.h"
#include "QorCore/Tasks/Task.h"

namespace Client {

/// A thing of a reward that is hidden at first.
class RewardEntryWithAnimation final : public Engine::Component {
    DESCRIBED_CLASS(RewardEntryWithAnimation, Engine::Component);

public:
    void Init(const GameLogic::BagEntry& entry, RewardEntry::CardAction onCardClick);
    void Reveal(bool enableAnimation);

    Client::RewardEntry& RewardEntry() const { return *_rewardEntry; }
    Engine::Rectangle& Rectangle() const { return *Engine::Rectangle::Of(Object()); }

private:
    Engine::Handle<Client::RewardEntry> _rewardEntry;
    Engine::Handle<Engine::Animator> _rewardEntryAnimator;
};

/// A reward, thing by thing, in a row that scrolls when it is long.
class RewardSummary final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(RewardSummary, QorCore::QorBehaviour);

public:
    /// Reveals the things one after another, or all at once. The callback comes when they are all shown at once, which
    /// a touch beside them does, too.
    void Init(const GameLogic::Bag& rewards, bool animate, std::function<void()> onFinished = nullptr);
    void RevealRewardsNow(bool enableItemAnimation);

    /// In the order of the reward.
    const Support::List<Engine::Handle<RewardEntryWithAnimation>>& InstantiatedRewards() const { return _entries; }

private:
    void InitScroll();
    void RevealRewardsAnimated();
    Engine::Routine RevealRewardsTask();
    Engine::Routine ScrollToCurrentIndex(int index, float duration);
    bool IsScrollable() const { return _entries.Count() > 4; }

    Engine::Handle<RewardEntryWithAnimation> _rewardEntryWithAnimationTemplate;
    Engine::Handle<Engine::SceneObject> _rewardsContainer;
    Engine::Handle<Engine::SceneObject> _emptyLabel;
    Engine::Handle<QorButton> _skipButton;
    Engine::Handle<Engine::ScrollView> _scroller;
    Engine::Handle<ActivityManager> _activityManager;

    Support::List<Engine::Handle<RewardEntryWithAnimation>> _entries;
    std::function<void()> _onFinished;
    const QorCore::TaskTag _revealTaskTag {"RevealInRewardSummary"};
};

} // namespace Client
