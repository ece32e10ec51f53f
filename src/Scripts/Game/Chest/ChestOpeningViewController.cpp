/*
 * Runs the chest screen: the first tap starts a task that shows the rewards one after another and
 * ends by asking the activity for the claim dialog. The task shares two fields with the rest of
 * the view: _skip, set by taps, and _extracted, which outlives the task. If the task is ended
 * early, RefreshView can therefore start a new one that goes on where the old one stopped.
 */
#include "ChestOpeningActivity.h"
#include "CommonUI/Texts/Language.h"
#include "Core/Screens/ActivityView.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Data/Describe.h"
#include "Game/Common/CostsAndRewards/RewardEntry.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Tasks/TaskManager.h"

namespace Client {

using namespace GameLogic;
using Engine::Handle;
using Engine::Routine;
using Engine::SceneObject;
using QorCore::StartTask;

/// A tap opens the chest; each further tap shows the next reward at once.
class ChestOpeningViewController final : public ActivityView<ChestOpeningActivity> {
    DESCRIBED_CLASS(ChestOpeningViewController, ActivityView<ChestOpeningActivity>);

public:
    void PrepareView() override;
    void RefreshView() override;
    // Loading and releasing form a pair around the time on screen; ShowEntry plays the sound in
    // between.
    void EnterView() override { _chestOpenSound.Load(); }
    void LeaveView() override { _chestOpenSound.Release(); }

private:
    void OpenChest();
    void ShowEntry(const BagEntry& entry);
    void ExtractChestContents();
    static Routine ExtractChestContentsTask(Handle<ChestOpeningViewController> self);

    /// Seconds for which each reward is shown.
    float _entryTime = 2;
    Handle<QorButton> _fullScreenButton;
    Handle<SceneObject> _closedChestEffects;
    Handle<SceneObject> _topContainer;
    Handle<Engine::Animator> _chestAnimator;
    Handle<RewardEntry> _rewardEntry;
    Handle<QorCore::QorTextUI> _rewardName;
    Handle<SceneObject> _chestText;
    QorCore::RequiredUiSfxVariantReference _chestOpenSound;

    bool _skip = false;
    Support::Ref<QorCore::Task> _extraction;
    /// How many rewards were shown.
    int _extracted = 0;
};
DESCRIBE_CLASS(ChestOpeningViewController)
{
    describe.Field("entryTime", &ChestOpeningViewController::_entryTime)
        .Field("touch", &ChestOpeningViewController::_fullScreenButton)
        .Field("closedEffects", &ChestOpeningViewController::_closedChestEffects)
        .Field("top", &ChestOpeningViewController::_topContainer)
        .Field("chest", &ChestOpeningViewController::_chestAnimator)
        .Field("entry", &ChestOpeningViewController::_rewardEntry)
        .Field("prizeName", &ChestOpeningViewController::_rewardName)
        .Field("text", &ChestOpeningViewController::_chestText)
        .Field("openSound", &ChestOpeningViewController::_chestOpenSound);
}

void ChestOpeningViewController::PrepareView()
{
    // Restores the closed chest, so that a view used before starts from the beginning. Clearing
    // _extraction keeps RefreshView from showing rewards before the first tap.
    _chestText->SetActive(true);
    _closedChestEffects->SetActive(true);
    _topContainer->SetActive(false);
    _rewardEntry->Object().SetActive(false);
    _fullScreenButton->OnClick = [this] { OpenChest(); };
    _extraction = nullptr;
    _extracted = 0;
}

void ChestOpeningViewController::RefreshView()
{
    // A full screen above this one has ended the task.
    if (_extraction && !_extraction->IsAlive())
        ExtractChestContents();
}

void ChestOpeningViewController::OpenChest()
{
    _chestText->SetActive(false);
    Activity().ChestClicked();
    // From now on a tap no longer opens the chest but only cuts short the reward on show.
    _fullScreenButton->OnClick = [this] { _skip = true; };
    ExtractChestContents();
}

void ChestOpeningViewController::ExtractChestContents()
{
    _extraction = StartTask(*this, ExtractChestContentsTask(this));
}

// Static with a handle, so the coroutine keeps its own copy of the handle in place of a bare this
// pointer.
Routine ChestOpeningViewController::ExtractChestContentsTask(Handle<ChestOpeningViewController> self)
{
    const Bag rewards = self->Activity().Rewards();
    while (self->_extracted < rewards.Contents.Count()) {
        // Counted before the wait: if the task ends while the second of three rewards is shown,
        // _extracted is 2 and the next task begins with the third. With none left, or with an
        // empty bag, the loop is skipped and only the claim remains.
        self->ShowEntry(rewards.Contents[self->_extracted++]);
        // Drops any earlier tap, so that one tap skips one reward at most.
        self->_skip = false;
        // Time starts from 0 for each reward. With 2 seconds and frames of half a second, it waits
        // four frames.
        for (float time = 0; time < self->_entryTime && !self->_skip; time += QorCore::TaskManager::DeltaTime())
            co_yield Engine::NextFrame();
    }
    // A dialog may lie above.
    while (self->Activity().Status != ActivityStatus::Active)
        co_yield Engine::NextFrame();
    self->Activity().ShowClaimBagDialog();
}

void ChestOpeningViewController::ShowEntry(const BagEntry& entry)
{
    _rewardEntry->Init(entry, nullptr, "common.cross_number");
    _rewardEntry->Object().SetActive(true);
    _rewardName->SetKey(Language::GetEntityName(entry.Id));
    // Must be tested before the effects are switched off below. They are on only until the first
    // reward, so the shine plays once, while the opening and its sound repeat for each reward.
    if (_closedChestEffects->IsActiveSelf())
        _chestAnimator->Play("Shine", 1);
    _closedChestEffects->SetActive(false);
    _chestAnimator->Play("ChestOpen");
    _chestOpenSound.Play();
    // Restarts its animation.
    _topContainer->SetActive(false);
    _topContainer->SetActive(true);
}

} // namespace Client
