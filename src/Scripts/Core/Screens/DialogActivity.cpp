/*
 * Takes a dialog through the life of a screen: it gets a dimmer, is prepared, placed in the shared
 * dialogs container, raised, activated and revealed, and in the end faded out and destroyed.
 * ConfigureActivity has to come first, since the later steps use the dialog and dimmer it stores.
 * The dialog's steps for entering, resuming and leaving run through Call.
 */
#include "Core/Screens/DialogActivity.h"

#include "CommonUI/Buttons/QorButton.h"
#include "CommonUI/CommonUtils.h"
#include "CommonUI/Layout/ScreenUtils.h"
#include "CommonUI/Styles/SoundStyles.h"
#include "CommonUI/Styles/UiStyles.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Interface/CanvasGroup.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using Engine::CanvasGroup;
using Engine::Handle;
using Engine::Routine;
using Engine::SceneObject;
using QorCore::StartTask;
using QorCore::Task;

DESCRIBE_CLASS(DialogActivity) { }

std::string DialogActivity::ActivityName() const
{
    // Before ConfigureActivity there is no dialog, and the name is just "Dialog".
    return "Dialog" + (_dialog ? _dialog->TrackingId() : "");
}

void DialogActivity::ConfigureActivity(AbstractDialog& dialog, DialogType type, RevealAnimation reveal, int priority)
{
    _dialog = dialog;
    _revealAnimation = reveal;
    _priority = priority;
    // Every type but Normal makes the dialog undismissible, which PrepareActivity and the back
    // action go by.
    dialog.SetDismissible(type == DialogType::Normal);

    _dialogDimmer = Copy(*UiStyles::Instance().DialogDimmer, &dialog.Object());
    _dialogDimmer->Object().MoveToFront();
    _dialogDimmer->Object().GetInChildren<Engine::Image>()->SetColor(dialog.DimmerColor());
}

void DialogActivity::PrepareActivity()
{
    if (_dialog->Dismissible())
        _dialogDimmer->OnClick = _dialog->ResumeParentActivity;
    _dialogDimmer->SetInteractable(_dialog->Dismissible());
    // Injection precedes the dialog's own preparation, so PrepareDialog and PrepareButtons can use
    // what it provides.
    _dialog->EnsureInjection();
    _dialog->PrepareDialog();
    _dialog->PrepareButtons();
}

QorCore::QorAssetCatalog::References DialogActivity::GetAssetReferencesForPredownload() const
{
    return _dialog->GetAssetReferencesForPredownload();
}

static Routine FadeDimmer(Handle<CanvasGroup> dimmer, float from, float to, float duration)
{
    // The dialog, and the dimmer with it, may be destroyed before the fade ends.
    return Task::SoftTween(duration, [=](float phase) {
        if (dimmer)
            dimmer->SetAlpha(std::lerp(from, to, phase));
    });
}

void DialogActivity::EnterActivity()
{
    constexpr float DimmerInteractableDelay = 0.5f;
    SceneObject& container = ActivityManager->DialogsTransform();
    ScreenUtils::SetSafeAreaPaddingVertical(*Engine::Rectangle::Of(container));
    _dialog->Object().SetParent(&container, Engine::Keep::Local);
    BringToFront();
    _dialog->Object().SetActive(true);
    StartTask(*this, FadeDimmer(_dialogDimmer->Object().Get<CanvasGroup>(), 0, 1, 0.1f));
    // Until the delay is over, a tap on the dimmer does nothing, so the second tap of a double tap
    // does not close a dialog that has just opened.
    if (_dialog->Dismissible())
        QorCore::UiTools::SetNonInteractableTemporarily(*_dialogDimmer, DimmerInteractableDelay);
    SoundStyles::Play(&SoundStyles::DialogOpens);
    Call(&AbstractDialog::RefreshDialog);
    Call(&AbstractDialog::EnterDialog);
    Reveal();
}

void DialogActivity::Call(void (AbstractDialog::*step)())
{
    Engine::Guarded(_dialog.Get(), [&] { ((*_dialog).*step)(); });
}

/// A new dialog must not be drawn behind an older one, whose buttons would close the new one.
void DialogActivity::BringToFront()
{
    // With an own priority of 0 and a highest of 5 this gives 5; with 10 and 5 it stays 10. If
    // neither is above 0, the dialog needs no canvas of its own.
    _priority = std::max(_priority, ActivityManager->HighestDialogPriority());
    if (_priority <= 0)
        return;
    auto& canvas = _dialog->Object().Add<Engine::Canvas>();
    canvas.SetOverridesSorting(true);
    canvas.SetSortingOrder(_priority);
    _dialog->Object().Add<Engine::PointerRaycaster>();
}

void DialogActivity::Reveal()
{
    Engine::Rectangle* const panel = _dialog->DialogSizer();
    // A dialog without a sizer appears without an animation.
    if (!panel)
        return;
    const AnimationStyles& styles = AnimationStyles::Instance();
    if (_revealAnimation == RevealAnimation::SlideUp)
        StartTask(*_dialog, CommonUtils::SlideUpRevealAnimationTask(panel, styles.DialogSlideUpRevealAnimation));
    else
        StartTask(*_dialog, CommonUtils::ScaleRevealAnimationTask(panel->Object(), styles.DialogScaleRevealAnimation));
}

void DialogActivity::Suspend(bool isVisible)
{
    Status = ActivityStatus::Suspended;
    _dialog->Object().SetActive(isVisible);
}

void DialogActivity::ResumeActivity()
{
    // Suspend may have hidden it.
    _dialog->Object().SetActive(true);
    Call(&AbstractDialog::ResumeDialog);
    Call(&AbstractDialog::RefreshDialog);
}

static Routine Hide(Handle<SceneObject> dialog, Handle<CanvasGroup> dimmer)
{
    // The dimmer is a child of the dialog and goes with it. As a finalizer, this comes after the
    // fade, so the dialog outlives LeaveActivity for a moment.
    Task::Current().AddFinalizer([dialog] { Engine::Destroy(dialog.Get()); });
    co_yield FadeDimmer(dimmer, 1, 0, 0.05f);
}

void DialogActivity::LeaveActivity()
{
    _dialog->Heard.Clear();
    Call(&AbstractDialog::LeaveDialog);
    // A tap while it fades would close the screen below.
    _dialogDimmer->OnClick = nullptr;
    // The panel vanishes at once; what still fades is the dimmer.
    if (Engine::Rectangle* const panel = _dialog->DialogSizer())
        panel->Object().SetActive(false);
    SoundStyles::Play(&SoundStyles::DialogCloses);
    StartTask(*this, Hide(_dialog->Object(), _dialogDimmer->Object().Get<CanvasGroup>()));
}

/// Also covers dialogs whose transition failed.
void DialogActivity::OnDestroy()
{
    // The handle is empty if the finalizer of Hide has already destroyed the dialog.
    if (_dialog)
        Engine::Destroy(&_dialog->Object());
}

} // namespace Client
