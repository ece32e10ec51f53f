/*
 * Fills the settings form from the player's alliance and sends an edited copy of it through the
 * alliance manager. ConfigureDialog has to run first, since it stores the alliance that saving
 * copies. Saving checks the form, writes it into the copy, blocks input and waits for one of two
 * callbacks, both of which unblock input again.
 */
#include "AllianceSettingsDialog.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Game/Alliance/AllianceManager.h"

namespace Client {

using Engine::Handle;
using GameLogic::AllianceDataForOwnAlliance;
using Support::Ref;

DESCRIBE_CLASS(AllianceSettingsDialog)
{
    describe.Field("settings", &AllianceSettingsDialog::_allianceSettingsView)
        .Inject("activityManager", &AllianceSettingsDialog::_activityManager)
        .Inject("allianceManager", &AllianceSettingsDialog::_allianceManager)
        .Inject("configurationManager", &AllianceSettingsDialog::_configurationManager);
}

void AllianceSettingsDialog::ConfigureDialog(const Ref<AllianceDataForOwnAlliance>& alliance)
{
    // Has to come before the first use of the injected managers below.
    EnsureInjection();
    _alliance = alliance;
    _allianceSettingsView->Initialize(_configurationManager->AllianceClientConfiguration(),
        {"alliance.button.save", [this] { SaveAllianceSettings(); }, GenericButtonStyle::Blue},
        _allianceManager->SupportedAllianceLanguages(), alliance.Get());
}

void AllianceSettingsDialog::SaveAllianceSettings()
{
    if (!_allianceSettingsView->ValidateFields())
        return _activityManager->ShowLightweightNotification("toast.fill_all_fields");
    // The form is written into a copy, so a refused save leaves the alliance held here as it was.
    const auto edited = Support::New<AllianceDataForOwnAlliance>(*_alliance);
    _allianceSettingsView->WriteTo(*edited);

    // The answer may come after this dialog has closed. Input must be unblocked then, too.
    const Handle<ActivityManager> screens = _activityManager;
    screens->ManuallySetUiWaitInputBlocker(true);
    _allianceManager->UpdateAllianceSettings(
        edited,
        [screens](const Ref<AllianceDataForOwnAlliance>&) {
            screens->ManuallySetUiWaitInputBlocker(false);
            // The player may have left the dialog while waiting. Resuming the parent then would
            // act on whatever is shown instead.
            if (screens->IsDialogActive<AllianceSettingsDialog>())
                screens->ResumeParentActivity();
        },
        [screens](const std::string& code) {
            // Nothing here closes the dialog on failure, so the form stays open for another try.
            screens->ManuallySetUiWaitInputBlocker(false);
            screens->ShowLightweightNotification(AllianceManager::NoticeOf(code, "common.error_message"));
        });
}

} // namespace Client
