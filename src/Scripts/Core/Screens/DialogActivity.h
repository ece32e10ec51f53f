/*
 * Lets a dialog take part in the stack of screens. What the stack asks about music, keyboard
 * input, server waits and the back action is answered by the hosted dialog, and the steps of the
 * screen's life are passed on to it. Those answers dereference the dialog, so ConfigureActivity
 * must run before them.
 */
#pragma once

#include "Core/Dialogs/AbstractDialog.h"
#include "Core/Screens/Activity.h"

namespace Client {

class QorButton;

/// Hosts one dialog on the stack of screens, with a dimmer behind it.
class DialogActivity final : public Activity {
    DESCRIBED_CLASS(DialogActivity, Activity);

public:
    /// A dialog with a priority above 0 stays in front of later screens.
    void ConfigureActivity(AbstractDialog& dialog, DialogType type, RevealAnimation reveal, int priority);

    // Null before ConfigureActivity and once the dialog is destroyed.
    AbstractDialog* CurrentDialog() const { return _dialog.Get(); }
    int Priority() const { return _priority; }

    std::string ActivityName() const override;
    bool IsFullScreen() const override { return false; }
    QorCore::PlaylistType PlaylistType() const override { return _dialog->PlaylistType(); }
    bool HasKeyboardInput() const override { return _dialog->HasKeyboardInput(); }
    bool HandlesServerWait() const override { return _dialog->HandlesServerWait(); }
    bool BackActionPutsAppToBackground() const override { return !_dialog->Dismissible(); }
    bool HasView() const override { return false; }
    // A suspended dialog is kept, because it will be resumed.
    bool ShouldUnload() const override { return Status == ActivityStatus::Inactive; }

    void Suspend(bool isVisible) override;
    void HandleTutorialStepIfNeeded() override { _dialog->HandleTutorialStepIfNeeded(); }

protected:
    void PrepareActivity() override;
    QorCore::QorAssetCatalog::References GetAssetReferencesForPredownload() const override;
    void EnterActivity() override;
    void ResumeActivity() override;
    void LeaveActivity() override;
    void OnDestroy() override;

private:
    void Call(void (AbstractDialog::*step)());
    void BringToFront();
    void Reveal();

    Engine::Handle<AbstractDialog> _dialog;
    // A child of the dialog's object, destroyed together with it.
    Engine::Handle<QorButton> _dialogDimmer;
    RevealAnimation _revealAnimation {};
    // Entering may raise this above the configured value, up to the highest priority among the
    // dialogs.
    int _priority = 0;
};

} // namespace Client
