/*
 * Builds the alliance, sign-in and feedback messages on the activity manager's simple dialog, with
 * their own tracking ids, texts, priorities and buttons. Actions that a caller passes in are moved
 * into the buttons, while the feedback and kicked notices bring their own, which go through
 * ResumeParentActivity. The kicked notice also has state: a flag and the message arguments in the
 * user settings hold it until it is shown, and showing it clears both.
 */
#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/CommonUtils.h"
#include "Core/BuildInfo.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/UserSettings.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/LogicConfiguration.h"

namespace Client {

using QorCore::TextKey;

void EntryPoints::ShowSimpleAllianceMessageDialog(
    const std::string& trackingId, const TextKey& message, std::function<void()> onConfirm)
{
    Screens().ShowSimpleDialog(trackingId, "alliance.dialog.title", message, DialogSize::Small,
        DialogType::DecisionNeeded, SimpleDialog::HighPriority,
        {{"common.confirm", std::move(onConfirm), GenericButtonStyle::Blue}});
}

void EntryPoints::ShowSimpleAllianceConfirmationDialog(const std::string& trackingId, const TextKey& message,
    std::function<void()> onConfirm, std::function<void()> onCancel, const TextKey& confirm)
{
    Screens().ShowSimpleDialog(trackingId, "alliance.dialog.title", message, DialogSize::Small,
        DialogType::DecisionNeeded, SimpleDialog::HighPriority,
        {{confirm, std::move(onConfirm), GenericButtonStyle::Red},
            {"common.cancel", std::move(onCancel), GenericButtonStyle::Blue}});
}

void EntryPoints::ShowSimpleAlliancesUnlockedDialog(std::function<void()> onConfirm, std::function<void()> onCancel)
{
    Screens().ShowSimpleDialog("AlliancesUnlockedTutorial", "alliance.unlocked.title", "alliance.unlocked.message",
        DialogSize::Small, DialogType::DecisionNeeded, SimpleDialog::HighPriority,
        {{"alliance.unlocked.yes", std::move(onConfirm), GenericButtonStyle::Blue},
            {"common.cancel", std::move(onCancel), GenericButtonStyle::Yellow}});
}

void EntryPoints::ShowSocialLoginFailedDialog(std::function<void()> onCancel, std::function<void()> onRetry)
{
    // Cancel comes first here, in the parameters as in the buttons, unlike in the two alliance
    // questions above. Both callbacks have the same type, so a swapped pair would still compile.
    Screens().ShowSimpleDialog("GooglePlayLoginFailed", "dialog.loginfailure.title", "dialog.loginfailure.message",
        DialogSize::Small, DialogType::DecisionNeeded, SimpleDialog::MediumPriority,
        {{"common.cancel", std::move(onCancel), GenericButtonStyle::Blue},
            {"common.retry", std::move(onRetry), GenericButtonStyle::Red}});
}

void EntryPoints::ShowFeedbackDialog()
{
    // Copied now, because the button is pressed later, when the current progress may be another
    // one.
    const std::string address = Screens()._gameProgressManager->CurrentProgress().GetConfig()->Legal->FeedbackEmail;
    const std::string subject = std::string(BuildInfo::ProductName) + " feedback to developers (#"
        + Screens()._serverConnector->DeviceId() + ")";
    // Both lambdas hold their own copies of the strings, since they run after this method has
    // returned.
    const auto write = [=, this] { Screens().ResumeParentActivity([=] { CommonUtils::SendEmail(address, subject); }); };
    Screens().ShowSimpleDialog("RatingFeedback", "dialog.feedback.title", "dialog.feedback.message", DialogSize::Small,
        DialogType::Normal, SimpleDialog::LowPriority, {{"dialog.feedback.button", write, GenericButtonStyle::Blue}});
}

void EntryPoints::ShowKickedFromAllianceDialog(const Support::List<std::string>& messageArguments)
{
    ShowSimpleAllianceMessageDialog("KickedFromAlliance",
        TextKey::Format("alliance.popup.kicked", {messageArguments.begin(), messageArguments.end()}),
        [this] { Screens().ResumeParentActivity(); });
    // Cleared as soon as the dialog is requested, not when it is confirmed. Of two queued notices,
    // the first sets this to false and the second then shows nothing.
    UserSettings::Settings().KickedFromAllianceMessagePending = false;
    UserSettings::Settings().KickedFromAllianceMessageArgs.reset();
}

void EntryPoints::AddPendingKickedFromAllianceDialog()
{
    Screens().AddPendingHomeScreenDialog([this] {
        const SettingsObject& settings = UserSettings::Settings();
        // A restart before the player is at home queues it a second time.
        if (settings.KickedFromAllianceMessagePending) {
            // value_or returns a list of its own, so the reset inside the called method can't
            // empty the arguments in use. Without stored arguments the message is formatted with
            // none.
            ShowKickedFromAllianceDialog(settings.KickedFromAllianceMessageArgs.value_or(Support::List<std::string>()));
        }
    });
}

} // namespace Client
