#include "CommonUI/CommonUtils.h"
#include "Core/AboveScreens/StoryOverlay.h"
#include "Core/BuildInfo.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Screens/DialogActivity.h"
#include "Core/Start/DownloadingAssetsActivity.h"
#include "Core/Start/ReconnectActivity.h"
#include "Core/Tutorials/TutorialTracker.h"
#include "Core/UserSettings.h"
#include "Engine/Data/ClassInfo.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/CardReceiving/CardReceivingActivity.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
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
    if (loaded == _loadedDialogs.end())
        throw Support::KeyNotFoundException("There is no dialog " + PathOfDialog(dialogClass));
    AbstractDialog& dialog = Copy(*loaded->second.Template, _instantiatedDialogsInactiveTransform.Get());
    dialog.ConfigureClose(Engine::WhileAlive(this, [this] { ResumeParentActivity(); }));
    return dialog;
}

void ActivityManager::UpdateLoadedDialogs(const Activity* activity)
{
    for (auto& [dialogClass, loaded] : _loadedDialogs)
        loaded.TransitionsUnused = IsDialogActive(activity, *dialogClass) ? 0 : loaded.TransitionsUnused + 1;
    std::erase_if(_loadedDialogs, [](const auto& entry) { return entry.second.TransitionsUnused >= 6; });
}

// ---- Showing -------------------------------------------------------------------------------------------------------

void ActivityManager::ShowDialog(const ClassInfo& dialogClass, DialogType type, const Action<AbstractDialog>& configure,
    RevealAnimation reveal, int priority)
{
    /// Until its activity takes it over, which may never come.
    struct WaitingDialog {
        Handle<AbstractDialog> Dialog;

        ~WaitingDialog()
        {
            if (Dialog)
                Engine::Destroy(&Dialog->Object());
        }
    };
    const auto waiting = std::make_shared<WaitingDialog>();
    waiting->Dialog = InstantiateDialog(dialogClass);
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

void ActivityManager::ShowSimpleAllianceMessageDialog(
    const std::string& trackingId, const TextKey& message, std::function<void()> onConfirm)
{
    ShowSimpleDialog(trackingId, "alliance.dialog.title", message, DialogSize::Small, DialogType::DecisionNeeded,
        SimpleDialog::HighPriority, {{"common.confirm", std::move(onConfirm), GenericButtonStyle::Blue}});
}

void ActivityManager::ShowSimpleAllianceConfirmationDialog(const std::string& trackingId, const TextKey& message,
    std::function<void()> onConfirm, std::function<void()> onCancel, const TextKey& confirm)
{
    ShowSimpleDialog(trackingId, "alliance.dialog.title", message, DialogSize::Small, DialogType::DecisionNeeded,
        SimpleDialog::HighPriority,
        {{confirm, std::move(onConfirm), GenericButtonStyle::Red},
            {"common.cancel", std::move(onCancel), GenericButtonStyle::Blue}});
}

void ActivityManager::ShowSimpleAlliancesUnlockedDialog(std::function<void()> onConfirm, std::function<void()> onCancel)
{
    ShowSimpleDialog("AlliancesUnlockedTutorial", "alliance.unlocked.title", "alliance.unlocked.message",
        DialogSize::Small, DialogType::DecisionNeeded, SimpleDialog::HighPriority,
        {{"alliance.unlocked.yes", std::move(onConfirm), GenericButtonStyle::Blue},
            {"common.cancel", std::move(onCancel), GenericButtonStyle::Yellow}});
}

void ActivityManager::ShowSocialLoginFailedDialog(std::function<void()> onCancel, std::function<void()> onRetry)
{
    ShowSimpleDialog("GooglePlayLoginFailed", "dialog.loginfailure.title", "dialog.loginfailure.message",
        DialogSize::Small, DialogType::DecisionNeeded, SimpleDialog::MediumPriority,
        {{"common.cancel", std::move(onCancel), GenericButtonStyle::Blue},
            {"common.retry", std::move(onRetry), GenericButtonStyle::Red}});
}

void ActivityManager::ShowFeedbackDialog()
{
    const std::string address = _gameProgressManager->CurrentProgress().GetConfig()->Legal->FeedbackEmail;
    const std::string subject
        = std::string(BuildInfo::ProductName) + " feedback to developers (#" + _serverConnector->DeviceId() + ")";
    const auto write = [=, this] { ResumeParentActivity([=] { CommonUtils::SendEmail(address, subject); }); };
    ShowSimpleDialog("RatingFeedback", "dialog.feedback.title", "dialog.feedback.message", DialogSize::Small,
        DialogType::Normal, SimpleDialog::LowPriority, {{"dialog.feedback.button", write, GenericButtonStyle::Blue}});
}

void ActivityManager::ShowKickedFromAllianceDialog(const Support::List<std::string>& messageArguments)
{
    ShowSimpleAllianceMessageDialog("KickedFromAlliance",
        TextKey::Format("alliance.popup.kicked", {messageArguments.begin(), messageArguments.end()}),
        [this] { ResumeParentActivity(); });
    UserSettings::Settings().KickedFromAllianceMessagePending = false;
    UserSettings::Settings().KickedFromAllianceMessageArgs.reset();
}

void ActivityManager::AddPendingKickedFromAllianceDialog()
{
    AddPendingHomeScreenDialog([this] {
        const SettingsObject& settings = UserSettings::Settings();
        // After a restart on the way home it is queued twice.
        if (settings.KickedFromAllianceMessagePending) {
            ShowKickedFromAllianceDialog(settings.KickedFromAllianceMessageArgs.value_or(Support::List<std::string>()));
        }
    });
}

// ---- At home -------------------------------------------------------------------------------------------------------

void ActivityManager::AddPendingHomeScreenDialog(std::function<void()> show)
{
    _pendingHomeScreenDialogs.push_back(std::move(show));
    _hasArrived = true;
}

bool ActivityManager::IsAtHome() const
{
    const Activity* const top = CurrentActivity();
    return top && top->GetClass().Name == std::string_view("HomeActivity");
}

bool ActivityManager::MayBeginLessonAtHome() const
{
    return !_hasArrived && _transitions.empty() && _deliveries.empty() && _pendingHomeScreenDialogs.empty();
}

/// What begins while something else is on its way would lie beneath it, and a lesson's mask over both.
void ActivityManager::BeginWhatWaits()
{
    if (!Started() || !_transitions.empty() || _storyOverlay->IsAwaited())
        return;
    // Whether what is shown opens a screen is seen afterwards; if it doesn't, the next one may begin.
    if (MayShowDelivery()) {
        _shownDelivery = std::move(_deliveries.front());
        _deliveries.erase(_deliveries.begin());
        _screensBelowDelivery = _activityStack.size();
        return Engine::Guarded(this, std::function(_shownDelivery.Show));
    }
    if (!IsAtHome() || !std::exchange(_hasArrived, false))
        return;
    if (_pendingHomeScreenDialogs.empty())
        return Engine::Guarded(this, [&] { ContinueLesson(*CurrentActivity()); });
    const std::function<void()> show = std::move(_pendingHomeScreenDialogs.back());
    _pendingHomeScreenDialogs.pop_back();
    Engine::Guarded(this, show);
    _hasArrived = _transitions.empty();
}

/// Not over another one, a reward or the card of a fusion, nor in the midst of a lesson or of a battle, which would go
/// on beneath it; and not before the game has begun, for what is shown then goes with the start's own screens.
bool ActivityManager::MayShowDelivery()
{
    if (_activityStack.size() <= _screensBelowDelivery)
        _screensBelowDelivery = SIZE_MAX;
    const auto isReward = [](const Handle<Activity>& it) { return IsDialogActive(it.Get(), ClaimBagDialog::Class()); };
    return !_deliveries.empty() && _screensBelowDelivery == SIZE_MAX && !ExistsInStack<ReconnectActivity>()
        && std::ranges::none_of(_activityStack, isReward) && !ExistsInStack<DownloadingAssetsActivity>()
        && !ExistsInStack<CardReceivingActivity>() && !ExistsInStack<BattleActivity>()
        && (!_tutorialTracker->IsTeaching() || IsAtHome());
}

bool ActivityManager::IsDialogActive(const Activity* activity, const ClassInfo& dialogClass)
{
    const auto* const host = dynamic_cast<const DialogActivity*>(activity);
    return host && host->CurrentDialog() && &host->CurrentDialog()->GetClass() == &dialogClass;
}

bool ActivityManager::IsAnyDialogActive() const
{
    return ExistsInStack<DialogActivity>();
}

int ActivityManager::HighestDialogPriority() const
{
    int highest = 0;
    for (const Handle<Activity>& activity : _activityStack) {
        if (const auto* const host = dynamic_cast<DialogActivity*>(activity.Get()))
            highest = std::max(highest, host->Priority());
    }
    return highest;
}

} // namespace Client
