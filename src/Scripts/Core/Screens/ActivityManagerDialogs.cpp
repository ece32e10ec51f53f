/*
 * Keeps dialog templates by class, makes a copy for each showing and puts that copy on the screen
 * stack inside a DialogActivity. ShowDialog gets the copy from InstantiateDialog, which loads the
 * template itself if LoadDialog has not done so ahead of time, then configures the copy and
 * requests an ordinary transition. The queries at the end recognise dialogs by their
 * DialogActivity on the stack, so a dialog whose transition is still waiting is unknown to them.
 */
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Screens/DialogActivity.h"
#include "Engine/Data/ClassInfo.h"
#include "Support/QorLog.h"

namespace Client {

using Engine::ClassInfo;
using Engine::Handle;
using QorCore::TextKey;
using Support::QorLog;

static std::string PathOfDialog(const ClassInfo& dialogClass)
{
    return std::string("Dialogs/") + dialogClass.Name;
}

// ---- Templates -----------------------------------------------------------------------------------------------------

void ActivityManager::KeepDialog(const ClassInfo& dialogClass, AbstractDialog* dialog)
{
    // Only the exact class passes, since the entry is keyed by it and callers cast to it. An
    // existing entry stays, so a LoadDialog that finishes after InstantiateDialog loaded the same
    // template changes nothing.
    if (dialog && &dialog->GetClass() == &dialogClass)
        _loadedDialogs.try_emplace(&dialogClass, LoadedDialog {dialog});
    else
        QorLog::Error("There is no dialog " + PathOfDialog(dialogClass));
}

Engine::Routine ActivityManager::LoadDialog(Handle<ActivityManager> self, const ClassInfo* dialogClass)
{
    if (self->_loadedDialogs.contains(dialogClass))
        co_return;
    const auto load = Engine::World::Current().Resources().LoadAsync<AbstractDialog>(PathOfDialog(*dialogClass));
    co_yield load;
    self->KeepDialog(*dialogClass, load->Result().Get());
}

AbstractDialog& ActivityManager::InstantiateDialog(const ClassInfo& dialogClass)
{
    if (!_loadedDialogs.contains(&dialogClass))
        KeepDialog(dialogClass, Engine::World::Current().Resources().Load<AbstractDialog>(PathOfDialog(dialogClass)));
    const auto loaded = _loadedDialogs.find(&dialogClass);
    // KeepDialog only logs a missing template, so this second lookup is what turns it into an
    // exception.
    if (loaded == _loadedDialogs.end())
        throw Support::KeyNotFoundException("There is no dialog " + PathOfDialog(dialogClass));
    AbstractDialog& dialog = Copy(*loaded->second.Template, _instantiatedDialogsInactiveTransform.Get());
    // This closes whatever is on top of the stack, not this dialog in particular.
    dialog.ConfigureClose(Engine::WhileAlive(this, [this] { ResumeParentActivity(); }));
    return dialog;
}

void ActivityManager::UpdateLoadedDialogs(const Activity* activity)
{
    for (auto& [dialogClass, loaded] : _loadedDialogs)
        loaded.TransitionsUnused = IsDialogActive(activity, *dialogClass) ? 0 : loaded.TransitionsUnused + 1;
    // The call that raises the count from 5 to 6 removes the template. A dialog that is open but
    // is not the given activity counts as unused too.
    std::erase_if(_loadedDialogs, [](const auto& entry) { return entry.second.TransitionsUnused >= 6; });
}

// ---- Showing -------------------------------------------------------------------------------------------------------

void ActivityManager::ShowDialog(const ClassInfo& dialogClass, DialogType type, const Action<AbstractDialog>& configure,
    RevealAnimation reveal, int priority)
{
    /// Owns the dialog until its activity takes over. The transition may be dropped.
    struct WaitingDialog {
        Handle<AbstractDialog> Dialog;

        ~WaitingDialog()
        {
            // The handle is empty after the handover, so only a dialog that never reached its
            // activity is destroyed, for example when configure throws.
            if (Dialog)
                Engine::Destroy(&Dialog->Object());
        }
    };
    // Shared because std::function needs a copyable callable; its copies all refer to the one
    // dialog.
    const auto waiting = std::make_shared<WaitingDialog>();
    waiting->Dialog = InstantiateDialog(dialogClass);
    // Runs before this method returns, not with the transition, so ShowSimpleDialog can capture
    // its arguments by reference.
    if (configure)
        configure(*waiting->Dialog);
    StartActivityAsync<DialogActivity>([waiting, type, reveal, priority](DialogActivity& activity) {
        activity.ConfigureActivity(*std::exchange(waiting->Dialog, nullptr), type, reveal, priority);
    });
}

void ActivityManager::ShowSimpleDialog(const std::string& trackingId, const TextKey& title, const TextKey& message,
    DialogSize size, DialogType type, int priority, const std::vector<ButtonInfo>& buttons)
{
    const auto configure = [&](AbstractDialog& dialog) {
        static_cast<SimpleDialog&>(dialog).ConfigureSimpleDialog(trackingId, title, message, size, buttons);
    };
    ShowDialog(SimpleDialog::Class(), type, configure, RevealAnimation::Scale, priority);
}

void ActivityManager::ShowSimpleDialog(const std::string& trackingId, const TextKey& title, const TextKey& message)
{
    ShowSimpleDialog(trackingId, title, message, DialogSize::Small, DialogType::Normal, SimpleDialog::LowPriority, {});
}

bool ActivityManager::IsAtHome() const
{
    const Activity* const top = CurrentActivity();
    return top && top->GetClass().Name == std::string_view("HomeActivity");
}

bool ActivityManager::IsDialogActive(const Activity* activity, const ClassInfo& dialogClass)
{
    // A null activity, as with an empty stack, fails the cast and gives false.
    const auto* const host = dynamic_cast<const DialogActivity*>(activity);
    return host && host->CurrentDialog() && &host->CurrentDialog()->GetClass() == &dialogClass;
}

bool ActivityManager::IsAnyDialogActive() const
{
    return ExistsInStack<DialogActivity>();
}

int ActivityManager::HighestDialogPriority() const
{
    // Without dialogs the result is 0, and priorities below that do not show: -1 alone gives 0,
    // while 2 and 5 give 5.
    int highest = 0;
    for (const Handle<Activity>& activity : _activityStack) {
        if (const auto* const host = dynamic_cast<DialogActivity*>(activity.Get()))
            highest = std::max(highest, host->Priority());
    }
    return highest;
}

} // namespace Client
