/*
 * Declares the view of the home screen: handles to its widgets, the three steps in which they are
 * wired, filled and kept current, and access to those that lessons point at. The accessors
 * dereference their handles, so they need a view whose fields are already filled in.
 */
#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "Core/Screens/ActivityView.h"
#include "Engine/Animation/Animator.h"
#include "HomeActivity.h"

namespace Client {

class AvatarButton;
class MainProgressionEntry;
class OfferButton;

class HomeViewController final : public ActivityView<HomeActivity> {
    DESCRIBED_CLASS(HomeViewController, ActivityView<HomeActivity>);

public:
    void PrepareView() override;
    void RefreshView() override;
    void EnterView() override;

    // Targets of lessons.

    QorButton& PlayButton() const { return *_playButton; }
    QorButton& QuestsButton() const { return *_questsButton; }
    QorButton& CollectRewardButton() const { return *_collectRewardButton; }
    QorButton& PvpButton() const { return *_pvpPlayButton; }
    /// The area around the next level.
    const Engine::Rectangle& ProgressionContainer() const { return *_progressionContainer; }

private:
    // Also runs by itself when the trophies change, whereas RefreshMilestone is called from
    // RefreshView alone.
    void RefreshPvp();
    void RefreshMilestone();
    void OnCollectRewardButton();

    Engine::Handle<QorButton> _optionsButton;
    Engine::Handle<QorButton> _inboxButton;
    Engine::Handle<QorButton> _playButton;
    // Has two uses: it opens the chest while a reward is pending, and otherwise tells which level
    // to reach.
    Engine::Handle<QorButton> _collectRewardButton;
    Engine::Handle<QorButton> _questsButton;
    Engine::Handle<QorButton> _pvpPlayButton;
    Engine::Handle<QorButton> _monsterLootButton;
    Engine::Handle<MainProgressionEntry> _progressionEntry;
    Engine::Handle<Engine::Rectangle> _progressionContainer;
    /// Shown when duels are switched off.
    Engine::Handle<Engine::SceneObject> _pvpDisabledObjects;
    Engine::Handle<OfferButton> _starterOffer;
    Engine::Handle<AvatarButton> _avatar;
    Engine::Handle<QorCore::QorTextUI> _trophies;

    // Progress to the next milestone.

    /// The numbers of the last levels, ending with the current one.
    Support::List<Engine::Handle<QorCore::QorTextUI>> _milestones;
    // Filled from 0 to 1. Won levels bring it up to 0.77, a pending reward to 1.
    Engine::Handle<Engine::Image> _wayDone;
    Engine::Handle<Engine::Animator> _prize;
};

} // namespace Client
