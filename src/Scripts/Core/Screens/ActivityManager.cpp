/*
 * Keeps the stack of open screens and dialogs and opens new ones one at a time. A request joins a
 * queue, waits until it is at the front, then configures, loads, prepares and predownloads its
 * screen before Push puts it on the stack; a finalizer takes it out of the queue so that the next
 * can go. Dialogs take the same path inside a DialogActivity, while their templates are cached
 * apart. Closing doesn't use the queue: it pops the top at once and resumes what is below. A
 * restart drops waiting requests and bars new ones until its screen is on the stack.
 */
#include "Core/Screens/ActivityManager.h"

#include "Commerce/InAppPurchasesManager.h"
#include "CommonUI/Buttons/ClickGate.h"
#include "CommonUI/InformationBox/InformationBox.h"
#include "Core/AboveScreens/AnimationViewController.h"
#include "Core/AboveScreens/StoryOverlay.h"
#include "Core/AboveScreens/UiWaitInputBlockerViewController.h"
#include "Core/Conductor.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Logging/CrashDetection.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityView.h"
#include "Core/Screens/DialogActivity.h"
#include "Core/Tutorials/TutorialTracker.h"
#include "Core/UserSettings.h"
#include "Engine/Data/Describe.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Input.h"
#include "Game/Common/MainMenu/OverlayController.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Components/ComponentExtension.h"
#include "Support/StringSharedUtils.h"
#include "Support/Text.h"
#include "Support/Tracking/AnalyticsManager.h"
#include "Support/Tracking/CrashReporting.h"
#include "Support/Tracking/OnboardingTracker.h"

#include <algorithm>

namespace Client {

using Engine::ClassInfo;
using Engine::Guarded;
using Engine::Handle;
using Engine::Routine;
using QorCore::Fire;
using QorCore::Task;
using Support::QorLog;
using Support::Ref;

DESCRIBE_CLASS(ActivityManager)
{
    // The purchases manager is the only optional injection here, so it may be absent and has to be
    // tested before use.
    describe.Field("canvas", &ActivityManager::_canvasScaler)
        .Field("overlay", &ActivityManager::_overlay)
        .Field("dialogs", &ActivityManager::_dialogsTransform)
        .Field("informationBox", &ActivityManager::_informationBox)
        .Field("sleepingViews", &ActivityManager::_instantiatedViewsInactiveTransform)
        .Field("sleepingDialogs", &ActivityManager::_instantiatedDialogsInactiveTransform)
        .Field("menu", &ActivityManager::_overlayController)
        .Field("animations", &ActivityManager::_animationView)
        .Field("waitBlocker", &ActivityManager::_uiWaitInputBlocker)
        .Field("forcedInput", &ActivityManager::_forcedInputMask)
        .Field("story", &ActivityManager::_storyOverlay)
        .Field("productReceivedSound", &ActivityManager::_productReceivedSound)
        .Inject("analyticsManager", &ActivityManager::_analyticsManager)
        .Inject("crashDetection", &ActivityManager::_crashDetection)
        .Inject("gameProgressManager", &ActivityManager::_gameProgressManager)
        .InjectOptional("inAppPurchasesManager", &ActivityManager::_inAppPurchasesManager)
        .Inject("serverConnector", &ActivityManager::_serverConnector)
        .Inject("onboardingTracker", &ActivityManager::_onboardingTracker)
        .Inject("tutorialTracker", &ActivityManager::_tutorialTracker);
}

static double Now()
{
    return Engine::World::Current().Clock().UnscaledTime();
}

void ActivityManager::OnWake()
{
    QorBehaviour::OnWake();
    // The click gate is a shared instance and may ask after this manager is gone, so it holds a
    // handle and tests it first.
    ClickGate::Instance().IsShut = [self = Handle(this)] { return self && self->AreScreensChanging(); };
    _gameProgressManager->OnProductPurchased.Subscribe([this](const auto& delivery) {
        if (HasCanvas())
            TakeDelivery(delivery);
    });
    _gameProgressManager->OnProgressSet.Subscribe([this](const auto&, Networking::UpdateProgressReason reason) {
        // An update that changed nothing can't have made a queued entry untrue.
        if (reason != Networking::UpdateProgressReason::NotChanged)
            _showQueue.DropWhatIsUntrue();
    });
    _tutorialTracker->OnTutorialStepAdvanced.Subscribe([this] {
        if (Started())
            ContinueLesson(*CurrentActivity());
    });
    _tutorialTracker->OnTutorialStepReset.Subscribe([this] {
        if (Started())
            CurrentActivity()->OnTutorialStepReset();
        if (HasCanvas())
            LeavePlayerAlone();
    });
}

// ---- Transitions ---------------------------------------------------------------------------------------------------

void ActivityManager::StartTransition(Transition request)
{
    const std::string name = request.ActivityClass->Name;
    if (request.IsRestart) {
        // The first one is running already. The restart will close what it opens.
        const auto isDropped
            = [&](const Ref<Transition>& waiting) { return waiting != _transitions.front() && !waiting->IsRestart; };
        // With A running and B and C waiting, a restart R leaves A and R. The tasks of B and C
        // notice in their waiting loop that they are no longer queued, and end.
        std::erase_if(_transitions, isDropped);
    } else if (IsRestarting()) {
        return QorLog::Info("Restarting, so " + name + " does not open");
    }
    _lastChangeTime = Now();
    const auto transition = Support::New<Transition>(std::move(request));
    // Queued before its task starts, because the task looks for itself in the queue.
    _transitions.push_back(transition);
    try {
        QorCore::StartTask(*this, name, StartActivityTask(transition));
    } catch (...) {
        // The finalizer that normally does this is added inside the task, so it can't be relied on
        // when the start itself fails.
        EndTransition(transition);
        Crash("Failed to switch to activity " + name + ".", std::current_exception());
    }
}

Routine ActivityManager::StartActivityTask(Ref<Transition> transition)
{
    // Added before the first wait, so that a transition leaves the queue however its task ends.
    // One that stayed at the front would keep all later ones waiting.
    Task::Current().AddFinalizer(Engine::WhileAlive(this, [this, transition] { EndTransition(transition); }));
    while (_transitions.front() != transition) {
        if (std::find(_transitions.begin(), _transitions.end(), transition) == _transitions.end())
            co_return;
        co_yield Engine::NextFrame();
    }
    const Handle<Activity> activity = GetActivity(*transition->ActivityClass);
    Track(activity->IsRootActivity() ? "Switch" : "Push", CurrentActivity(), *activity);
    // Configured before anything is loaded or prepared, because a reused screen still holds the
    // settings of its last visit and the later steps may depend on them.
    Fire(transition->Configure, *activity);
    co_yield Activity::LoadViewTask(activity);
    activity->Prepare();
    co_yield activity->PredownloadContent();
    Push(activity, *transition);
}

/// Also called when the transition failed.
void ActivityManager::EndTransition(const Ref<Transition>& transition)
{
    std::erase(_transitions, transition);
    // IsDone is set only in Push, so a transition that comes here without it never reached the
    // stack. If the restart's screen is still on top, nothing has followed it. A dropped
    // transition also passes here, and the test for a pending restart below keeps it from raising
    // the error.
    const bool isStuck = !transition->IsDone && _restartActivity && _restartActivity == CurrentActivity();
    // The screen of the restart would wait for this one for ever.
    if (isStuck && !transition->IsRestart && !IsRestarting())
        Conductor::ErrorOccurred("client.error");
}

bool ActivityManager::IsRestarting() const
{
    // A restart counts only until its screen is on the stack, not until its task ends. So the
    // restart's screen can already request the next one while it is being entered.
    return std::any_of(_transitions.begin(), _transitions.end(),
        [](const Ref<Transition>& transition) { return transition->IsRestart && !transition->IsDone; });
}

bool ActivityManager::IsOpening() const
{
    return std::ranges::any_of(_transitions, [](const Ref<Transition>& transition) { return !transition->IsDone; });
}

bool ActivityManager::IsScreenOpening() const
{
    // Unlike IsOpening, this also counts a transition that is done but whose task has not ended
    // yet.
    return std::any_of(_transitions.begin(), _transitions.end(),
        [](const Ref<Transition>& transition) { return transition->ActivityClass != &DialogActivity::Class(); });
}

/// Refuses the second of two quick taps, which would open something on the new screen.
bool ActivityManager::AreScreensChanging() const
{
    // A transition that hangs must not block input for ever.
    constexpr double LongestRefusal = 10, RefusalAfterChange = 0.3;
    // A request at second 100 refuses input until 110 at the latest. If its screen opens at 101,
    // input is accepted again from 101.3.
    return Now() < _lastChangeTime + (IsOpening() ? LongestRefusal : RefusalAfterChange);
}

Activity& ActivityManager::GetActivity(const Engine::ClassInfo& activityClass)
{
    // Only screens with a view are reused. Each dialog gets an activity of its own, so several
    // dialogs can be on the stack together.
    for (const Handle<Activity>& loaded : _loadedActivities) {
        if (&loaded->GetClass() == &activityClass && loaded->HasView())
            return *loaded;
    }
    auto& activity = static_cast<Activity&>(Object().Add(activityClass));
    _loadedActivities.push_back(activity);
    return activity;
}

ActivityViewBase& ActivityManager::AddView(const ActivityViewBase& view, bool isFullScreen)
{
    ActivityViewBase& copy = Engine::Copy(view, _instantiatedViewsInactiveTransform.Get());
    Engine::SceneObject& object = copy.Object();
    // Switched off before it moves under the canvas, so that it stays hidden until the screen is
    // entered.
    object.SetActive(false);
    object.SetParent(&_canvasScaler->Object(), Engine::Keep::Local);
    // A full-screen view takes the overlay's place among the children of the canvas, any other
    // view that of the dialogs.
    object.SetSiblingIndex((isFullScreen ? _overlay : _dialogsTransform)->SiblingIndex());
    return copy;
}

// ---- The stack -----------------------------------------------------------------------------------------------------

// Here a failing step is logged and the next ones still run. Otherwise the player would be left with half a screen.

void ActivityManager::Push(Handle<Activity> activity, Transition& transition)
{
    // These screens open without a tap, so there is no second tap to refuse.
    const bool opensByItself = transition.IsRestart || (_restartActivity && _restartActivity == CurrentActivity());
    if (activity->IsRootActivity()) {
        _showQueue.PutBackShown();
        // If the screen being opened is itself on the stack, its last visit ends here, after
        // Prepare has run for the new one.
        PopAllActivities();
    } else {
        SuspendAndHideOtherActivitiesIfNeeded(activity->IsFullScreen(), activity->HasView());
    }
    _activityStack.push_back(activity);
    // Must come before Enter, or a restart's screen that opens another one while being entered
    // would be refused by StartTransition.
    transition.IsDone = true;
    _showQueue.OnOpened(*activity);
    // With -1 the refusal ended at -1 + 0.3 = -0.7, which is before any clock time, so input is
    // accepted at once.
    _lastChangeTime = opensByItself ? -1 : Now();
    activity->Status = ActivityStatus::Active;
    if (activity->IsFullScreen())
        _canvasScaler->SetReferenceResolution(activity->ReferenceResolution());
    UpdateOverlayLayout(*activity);
    if (transition.IsRestart) {
        _restartActivity = activity;
        // A screen that opened while this one loaded may have continued its lesson.
        LeavePlayerAlone();
    }
    activity->Enter();
    // Entering a screen can run code that empties the stack, and then there is no current screen
    // to report.
    if (!Started())
        return;

    UpdateLoadedActivities();
    UpdateLoadedDialogs(activity.Get());
    // It may have closed itself in EnterActivity.
    if (activity == CurrentActivity())
        ActivityChanged.Fire(*activity);
    // The handle is tested again because the screen may have closed itself and been destroyed by
    // UpdateLoadedActivities or by a listener.
    if (activity)
        Guarded(activity.Get(), [&] { Fire(transition.Conclude, *activity); });
}

/// Dialogs are drawn above all views, so any new view hides the dialogs below it, even if it is not full-screen.
void ActivityManager::SuspendAndHideOtherActivitiesIfNeeded(bool isCovered, bool isUnderView)
{
    HideInformationBox();
    // Goes from the top down and gathers what covers the lower ones. If a small view opens over a
    // dialog that is not full-screen, which lies over a full-screen view, the dialog is hidden
    // because isUnderView starts as true, while the view at the bottom stays visible. Everything
    // below that full-screen view is hidden.
    for (size_t i = _activityStack.size(); i-- > 0;) {
        Activity& activity = *_activityStack[i];
        activity.Suspend(!isCovered && (activity.HasView() || !isUnderView));
        isCovered |= activity.IsFullScreen();
        isUnderView |= activity.HasView();
    }
}

void ActivityManager::ResumeParentActivity(std::function<void()> onConcluded)
{
    // The last screen can't be closed this way, and the callback is then not called.
    if (_activityStack.size() < 2)
        return QorLog::Error("Trying to pop last activity.");
    // Popping doesn't destroy the screen, which stays among the loaded ones, so the reference
    // still serves for the tracking below.
    const Activity& popped = PopTopActivity();
    // Works out anew what is visible, since the popped screen may have covered several others. The
    // new top is suspended too and gets its active status back right after.
    SuspendAndHideOtherActivitiesIfNeeded(false, false);
    Activity& top = *CurrentActivity();
    top.Status = ActivityStatus::Active;
    UpdateOverlayLayout(top);
    top.Resume();
    ActivityChanged.Fire(top);
    Track("Pop", &popped, top);
    // Called last, when the screen below is active again, so the callback can itself open or close
    // something.
    Guarded(this, [&] { Fire(onConcluded); });
}

Activity& ActivityManager::PopTopActivity()
{
    Activity& activity = *_activityStack.back();
    _activityStack.pop_back();
    _lastChangeTime = Now();
    // The screen is off the stack and inactive before its own code runs in Leave, so that code
    // already sees the state after closing.
    activity.Status = ActivityStatus::Inactive;
    activity.Leave();
    // Screens note in the settings what the player has seen. That must survive a kill.
    if (activity.HasView())
        UserSettings::Save();
    return activity;
}

void ActivityManager::PopAllActivities()
{
    HideInformationBox();
    while (Started())
        PopTopActivity();
}

void ActivityManager::UnloadAllActivities()
{
    PopAllActivities();
    // The list is emptied before the first screen is destroyed, so code that runs during
    // destruction finds none of them there.
    for (const Handle<Activity>& activity : std::exchange(_loadedActivities, {}))
        Engine::DestroyNow(activity.Get());
    QorLog::Info("Activity stack cleared!");
}

void ActivityManager::UpdateLoadedActivities()
{
    // The predicate also does the counting and the destroying. That works because erase_if calls
    // it exactly once for each element.
    const auto isUnloaded = [](const Handle<Activity>& activity) {
        activity->OnActivityTransition();
        const bool shouldUnload = activity->ShouldUnload();
        if (shouldUnload)
            Engine::DestroyNow(activity.Get());
        return shouldUnload;
    };
    std::erase_if(_loadedActivities, isUnloaded);
}

void ActivityManager::ForgetPlayer()
{
    _showQueue.Clear();
    // Nothing is destroyed here. The closed screens go when Push next updates the loaded ones,
    // while a screen still on the stack then starts counting from 0 again.
    for (const Handle<Activity>& activity : _loadedActivities)
        activity->Expire();
}

bool ActivityManager::PauseGameTime() const
{
    // Suspended and hidden screens count too, so time stays paused while something opens above the
    // one that paused it.
    return std::any_of(_activityStack.begin(), _activityStack.end(),
        [](const Handle<Activity>& activity) { return activity->PauseGameTime(); });
}

void ActivityManager::Track(const std::string& operation, const Activity* oldActivity, const Activity& newActivity)
{
    const std::string name = newActivity.ActivityName();
    QorLog::Info(operation + ": " + (oldActivity ? oldActivity->ActivityName() : "N/A") + " -> " + name);
    _onboardingTracker->TrackStep(
        "activity." + Support::ToLowerAscii(operation) + "." + Support::StringSharedUtils::ToSnakeCase(name));
    CrashReporting::SetCustomMetadata("activity", name);
}

// ---- Dialogs --------------------------------------------------------------------------------------------------------

static std::string PathOfDialog(const ClassInfo& dialogClass)
{
    return std::string("Dialogs/") + dialogClass.Name;
}

void ActivityManager::KeepDialog(const ClassInfo& dialogClass, AbstractDialog* dialog)
{
    // The class must match exactly, because callers such as ShowSimpleDialog cast the copy to it
    // without a check.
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
    // If the same dialog was loaded by someone else during the wait, KeepDialog leaves the first
    // entry in place.
    self->KeepDialog(*dialogClass, load->Result().Get());
}

AbstractDialog& ActivityManager::InstantiateDialog(const ClassInfo& dialogClass)
{
    // Loads on the spot what LoadDialog has not fetched before. A failed load is only logged by
    // KeepDialog, so the entry is looked up again below.
    if (!_loadedDialogs.contains(&dialogClass))
        KeepDialog(dialogClass, Engine::World::Current().Resources().Load<AbstractDialog>(PathOfDialog(dialogClass)));
    const auto loaded = _loadedDialogs.find(&dialogClass);
    if (loaded == _loadedDialogs.end())
        throw Support::KeyNotFoundException("There is no dialog " + PathOfDialog(dialogClass));
    AbstractDialog& dialog = Copy(*loaded->second.Template, _instantiatedDialogsInactiveTransform.Get());
    // This closes whatever is on top of the stack, not necessarily this dialog. CloseOnceOnTop
    // waits for that reason.
    dialog.ConfigureClose(Engine::WhileAlive(this, [this] { ResumeParentActivity(); }));
    return dialog;
}

void ActivityManager::UpdateLoadedDialogs(const Activity* activity)
{
    // Only the dialog of the screen just opened counts as used; one further down the stack ages as
    // well. At the sixth transition without use the template is dropped from the cache, which
    // doesn't close a copy that is open.
    for (auto& [dialogClass, loaded] : _loadedDialogs)
        loaded.TransitionsUnused = IsDialogActive(activity, *dialogClass) ? 0 : loaded.TransitionsUnused + 1;
    std::erase_if(_loadedDialogs, [](const auto& entry) { return entry.second.TransitionsUnused >= 6; });
}

void ActivityManager::ShowDialog(const ClassInfo& dialogClass, DialogType type, const Action<AbstractDialog>& configure,
    RevealAnimation reveal, int priority)
{
    /// Owns the dialog until its activity takes over. The transition may be dropped.
    struct WaitingDialog {
        Handle<AbstractDialog> Dialog;

        ~WaitingDialog()
        {
            if (Dialog)
                Engine::Destroy(&Dialog->Object());
        }
    };
    // Shared, because the callback that holds it may be copied. If the request is refused or
    // dropped, the last copy to go destroys the dialog.
    const auto waiting = std::make_shared<WaitingDialog>();
    waiting->Dialog = InstantiateDialog(dialogClass);
    // Runs before this method returns, not when the dialog opens. If it throws, the owner above
    // destroys the dialog.
    if (configure)
        configure(*waiting->Dialog);
    StartActivityAsync<DialogActivity>([waiting, type, reveal, priority](DialogActivity& activity) {
        // The exchange empties the owner, so its destructor leaves alone the dialog that the
        // activity now holds.
        activity.ConfigureActivity(*std::exchange(waiting->Dialog, nullptr), type, reveal, priority);
    });
}

void ActivityManager::ShowSimpleDialog(const SimpleDialogInfo& info)
{
    // Capturing the info by reference works only because ShowDialog calls this at once and doesn't
    // keep it.
    const auto configure
        = [&](AbstractDialog& dialog) { static_cast<SimpleDialog&>(dialog).ConfigureSimpleDialog(info); };
    ShowDialog(SimpleDialog::Class(), info.Type, configure, RevealAnimation::Scale, info.Priority);
}

bool ActivityManager::IsAtHome() const
{
    const Activity* const top = CurrentActivity();
    // Looks only at the top, so a dialog over the home screen makes this false.
    return top && top->GetClass().Name == std::string_view("HomeActivity");
}

bool ActivityManager::IsDialogActive(const Activity* activity, const ClassInfo& dialogClass)
{
    // A null activity passes through the cast as null and gives false, so callers need not test
    // for an empty stack or a destroyed screen.
    const auto* const host = dynamic_cast<const DialogActivity*>(activity);
    return host && host->CurrentDialog() && &host->CurrentDialog()->GetClass() == &dialogClass;
}

bool ActivityManager::IsDialogOpen(const ClassInfo& dialogClass) const
{
    return std::ranges::any_of(
        _activityStack, [&](const Handle<Activity>& activity) { return IsDialogActive(activity.Get(), dialogClass); });
}

bool ActivityManager::IsAnyDialogActive() const
{
    // Also true for a dialog that is suspended or hidden under another screen.
    return ExistsInStack<DialogActivity>();
}

bool ActivityManager::IsOnTop(const AbstractDialog& dialog) const
{
    const auto* const top = dynamic_cast<const DialogActivity*>(CurrentActivity());
    return top && top->CurrentDialog() == &dialog;
}

static Engine::Routine CloseOnceOnTopRoutine(Handle<ActivityManager> self, Handle<AbstractDialog> dialog)
{
    // The loop also ends when the dialog is gone, hence the second test after it. Closing earlier
    // would pop the screen that lies above the dialog.
    while (dialog && !self->IsOnTop(*dialog))
        co_yield Engine::NextFrame();
    if (dialog)
        dialog->ResumeParentActivity();
}

void ActivityManager::CloseOnceOnTop(AbstractDialog& dialog)
{
    QorCore::StartTask(*this, CloseOnceOnTopRoutine(this, dialog));
}

int ActivityManager::HighestDialogPriority() const
{
    // Starts at 0, so a stack without dialogs gives 0 and negative priorities have no effect.
    int highest = 0;
    for (const Handle<Activity>& activity : _activityStack) {
        if (const auto* const host = dynamic_cast<DialogActivity*>(activity.Get()))
            highest = std::max(highest, host->Priority());
    }
    return highest;
}

// ---- Ways out ------------------------------------------------------------------------------------------------------

void ActivityManager::OnFrame()
{
    if (Engine::World::Current().Part<Engine::Input>().WasReleased(Engine::Key::Escape))
        HandleBackAction();
    _showQueue.BeginNext();
}

void ActivityManager::HandleBackAction()
{
    if (!Started() || !QorButton::IsClickingAllowed())
        return;
    // While progress can't be modified or a lesson is teaching, the back key closes nothing and
    // sends the game to the background. The same happens with a single screen on the stack, which
    // ResumeParentActivity would refuse to close.
    const bool isFree = _gameProgressManager->CanModifyProgress() && !_tutorialTracker->IsTeaching();
    if (isFree && _activityStack.size() >= 2 && !CurrentActivity()->BackActionPutsAppToBackground())
        ResumeParentActivity();
    else
        SendToBackground();
}

void ActivityManager::SendToBackground()
{
    CrashDetection::SetPauseSuccessful(true);
    Engine::World::Current().Part<Engine::Host>().MoveToBackground();
}

// The reason is taken by value because the routine outlives the call that starts it; a reference
// could dangle after the wait. Waiting one frame lets the code that reported the failure return
// before the game quits.
static Routine DelayedCrash(std::string reason)
{
    co_yield Engine::NextFrame();
    CrashDetection::ClientIntentionallyCrashed = true;
    Conductor::QuitApplication(reason);
}

void ActivityManager::Crash(const std::string& message, const std::exception_ptr& exception)
{
    // A failure during shutdown is only logged, so it doesn't start a second quit.
    if (Conductor::Quitting())
        return QorLog::Exception(message + ". Ignored because quitting.", exception);
    QorLog::Exception("FATAL: " + message, exception);
    StartRoutine(DelayedCrash(message));
}

} // namespace Client
