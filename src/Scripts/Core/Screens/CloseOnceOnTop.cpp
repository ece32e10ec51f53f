/*
 * Waits frame by frame until the dialog belongs to the current screen, then closes it. The task
 * runs on the screen manager, and a dialog destroyed in the meantime ends the wait without further
 * action.
 */
#include "CloseOnceOnTop.h"

#include "Core/Screens/ActivityManager.h"
#include "Core/Screens/DialogActivity.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

bool IsOnTop(const AbstractDialog& dialog, const ActivityManager& screens)
{
    // Null if the current screen hosts no dialog.
    const auto* const top = dynamic_cast<const DialogActivity*>(screens.CurrentActivity());
    return top && top->CurrentDialog() == &dialog;
}

static Engine::Routine CloseOnceOnTopRoutine(
    Engine::Handle<AbstractDialog> dialog, Engine::Handle<ActivityManager> screens)
{
    while (dialog && !IsOnTop(*dialog, *screens))
        co_yield Engine::NextFrame();
    if (dialog)
        dialog->ResumeParentActivity();
}

void CloseOnceOnTop(AbstractDialog& dialog, ActivityManager& screens)
{
    QorCore::StartTask(screens, CloseOnceOnTopRoutine(dialog, screens));
}

} // namespace Client
