/*
 * Shows another alliance with its members and lets the player ask to join it. ConfigureDialog
 * fills in the details already known and keeps Join disabled; EnterDialog then requests the full
 * data, and its arrival decides whether Join becomes available. A failed request shows a notice
 * and closes the dialog. Answers can come after the dialog has gone, so callbacks that touch it
 * are guarded, and those that must still run hold their own handles.
 */
#include "AllianceInfoDialog.h"

#include "Configuration/ConfigurationManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Text/Markup.h"
#include "Game/Alliance/AllianceManager.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "QorCore/Components/ActionExtension.h"

namespace Client {

using Engine::WhileAlive;
using QorCore::TextKey;
using ButtonType = AllianceInfoView::ButtonType;

DESCRIBE_CLASS(AllianceInfoDialog)
{
    describe.Field("alliance", &AllianceInfoDialog::_allianceInfoView)
        .Field("spinner", &AllianceInfoDialog::_loadingIcon)
        .Inject("activityManager", &AllianceInfoDialog::_activityManager)
        .Inject("allianceManager", &AllianceInfoDialog::_allianceManager)
        .Inject("configurationManager", &AllianceInfoDialog::_configurationManager);
}

void AllianceInfoDialog::ConfigureDialog(
    const Alliance& alliance, bool playerIsAlreadyInAnAlliance, std::function<void(const Alliance&)> onClose)
{
    // The injected managers are used below, so they have to be in place first.
    EnsureInjection();
    _alliance = alliance;
    _playerIsAlreadyInAnAlliance = playerIsAlreadyInAnAlliance;
    _onClose = std::move(onClose);
    _allianceInfoView->DisableButton(ButtonType::Join);
    _allianceInfoView->SetBasicDetails(*alliance, _configurationManager->AllianceClientConfiguration());
    _allianceInfoView->SetData(alliance);
}

/// Not earlier: a failure may come at once, and closes the dialog.
void AllianceInfoDialog::EnterDialog()
{
    FetchAlliance(nullptr);
}

void AllianceInfoDialog::LeaveDialog()
{
    QorCore::Fire(_onClose, _alliance);
}

void AllianceInfoDialog::Close()
{
    if (_activityManager->IsDialogActive<AllianceInfoDialog>())
        ResumeParentActivity();
}

// ---- What it shows -------------------------------------------------------------------------------------------------

void AllianceInfoDialog::FetchAlliance(std::function<void(const Alliance&)> onFetched)
{
    // Only the part that updates the dialog is bound to its life. The follow-up stays outside the
    // guard, so its notice appears even when the dialog has gone.
    auto show = WhileAlive(this, [this](const Alliance& alliance, const AllianceInfoView::Members& members) {
        _alliance = alliance;
        InitializeAllianceView(members);
        _loadingIcon->SetActive(false);
    });
    const auto giveUp = [this](const std::string& code) {
        _loadingIcon->SetActive(false);
        _activityManager->ShowLightweightNotification(AllianceManager::NoticeOf(code, "common.error_message"));
        Close();
    };
    _loadingIcon->SetActive(true);
    _allianceManager->GetAllianceDataAndMembers(
        _alliance->Id,
        [show = std::move(show), onFetched = std::move(onFetched)](
            const Alliance& alliance, const auto& members) mutable {
            // The view is updated first, so the follow-up runs when the dialog already shows the
            // fresh data.
            show(alliance, members);
            QorCore::Fire(onFetched, alliance);
        },
        WhileAlive(this, giveUp));
}

int AllianceInfoDialog::MaxMembers() const
{
    return _configurationManager->LogicConfiguration()->Alliances->MaxMemberCount;
}

void AllianceInfoDialog::InitializeAllianceView(const AllianceInfoView::Members& members)
{
    _allianceInfoView->Init(_alliance, members, AllianceInfoViewMode::Members);
    // For a player who has an alliance, Join stays disabled as ConfigureDialog or a successful
    // join left it.
    if (_playerIsAlreadyInAnAlliance)
        return;
    _allianceInfoView->EnableButton(ButtonType::Join, [this] { JoinAlliance(); });
    // A full alliance still has the button, but it can't be pressed: with a limit of 50, 49
    // members allow it and 50 don't.
    _allianceInfoView->SetButtonInteractable(ButtonType::Join, _alliance->MembersCount < MaxMembers());
}

// ---- Joining -------------------------------------------------------------------------------------------------------

void AllianceInfoDialog::JoinAlliance()
{
    const auto welcome = [this](const AllianceManager::Alliance& alliance) {
        _loadingIcon->SetActive(false);
        // Set before anything else can initialise the view again, which would otherwise enable
        // Join once more.
        _playerIsAlreadyInAnAlliance = true;
        _allianceInfoView->DisableButton(ButtonType::Join);
        // Has to come before the message dialog is shown: with that one on top, Close would find
        // this dialog inactive and do nothing.
        Close();
        _activityManager->ShowSimpleAllianceMessageDialog("AllianceDialogAllianceJoined",
            TextKey::Format("alliance.dialog_alliance_joined.message", {Engine::PlainText(alliance->Name)}),
            [screens = _activityManager] { screens->ResumeParentActivity(); });
    };
    // While the dialog exists, the alliance is fetched again to find the reason for the refusal.
    // Once it has gone, the notice is chosen from the error code alone, through the separately
    // held activity manager.
    const auto refuse = [dialog = Engine::Handle(*this), screens = _activityManager](const std::string& code) {
        if (dialog)
            return dialog->HandleJoinAllianceError();
        screens->ShowLightweightNotification(AllianceManager::NoticeOf(code, "error.join_alliance_failed.generic"));
    };
    _loadingIcon->SetActive(true);
    // Prevents a second request while this one is under way. After a refusal,
    // InitializeAllianceView sets the button again from the fresh member count.
    _allianceInfoView->SetButtonInteractable(ButtonType::Join, false);
    _allianceManager->JoinAlliance(*_alliance, WhileAlive(this, welcome), refuse);
}

/// The alliance may have filled up meanwhile, so its data is requested again.
void AllianceInfoDialog::HandleJoinAllianceError()
{
    // The limit is copied because this may run after the dialog has gone. With a limit of 50, a
    // fresh count of 50 gives the notice that the alliance is full, and 49 gives the generic one.
    // If this request fails too, FetchAlliance shows its own error notice instead.
    FetchAlliance([screens = _activityManager, maxMembers = MaxMembers()](const Alliance& alliance) {
        screens->ShowLightweightNotification(alliance->MembersCount < maxMembers ? "error.join_alliance_failed.generic"
                                                                                 : "error.join_alliance_failed.full");
    });
}

} // namespace Client
