#include "Core/Screens/ActivityManager.h"

#include "Commerce/InAppPurchasesManager.h"
#include "CommonUI/Buttons/ClickGate.h"
#include "CommonUI/InformationBox/InformationBox.h"
#include "Core/AboveScreens/AnimationViewController.h"
#include "Core/AboveScreens/StoryOverlay.h"
#include "Core/AboveScreens/UiWaitInputBlockerViewController.h"
#include "Core/Conductor.h"
#include "Core/Connection/ServerConnector.h"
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
#include "Support/Tracking/CrashReporting.h"
#include "Support/Tracking/AnalyticsManager.h"
#include "Support/Tracking/OnboardingTracker.h"

#include <algorithm>

namespace Client {

using Engine::Guarded;
using Engine::Handle;
using Engine::Routine;
using QorCore::Fire;
using QorCore::Task;
using Support::QorLog;
using Support::Ref;

DESCRIBE_CLASS(ActivityManager)
{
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
    ClickGate::Instance().IsShut = [self = Handle(this)] { return self && self->AreScreensChanging(); };
    _gameProgressManager->OnProductPurchased.Subscribe([this](const auto& delivery) { TakeDelivery(delivery); });
    _gameProgressManager->OnProgressSet.Subscribe([this](const auto&, Networking::UpdateProgressReason reason) {
        if (reason != Networking::UpdateProgressReason::NotChanged)
            ForgetUntrueDeliveries();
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
        // The first one is under way, and the restart will clear away what it brings.
        const auto isDropped
            = [&](const Ref<Transition>& waiting) { return waiting != _transitions.front() && !waiting->IsRestart; };
        std::erase_if(_transitions, isDropped);
    } else if (IsRestarting()) {
        return QorLog::Info("Restarting, so " + name + " does not open");
    }
    request.RequestTime = Now();
    const auto transition = Support::New<Transition>(std::move(request));
    _transitions.push_back(transition);
    try {
        QorCore::StartTask(*this, name, StartActivityTask(transition));
    } catch (...) {
        EndTransition(transition);
        Crash("Failed to switch to activity " + name + ".", std::current_exception());
    }
}

Routine ActivityManager::StartActivityTask(Ref<Transition> transition)
{
    Task::Current().AddFinalizer(Engine::WhileAlive(this, [this, transition] { EndTransition(transition); }));
    while (_transitions.front() != transition) {
        if (std::find(_transitions.begin(), _transitions.end(), transition) == _transitions.end())
            co_return;
        co_yield Engine::NextFrame();
    }
    const Handle<Activity> activity = GetActivity(*transition->ActivityClass);
    Track(activity->IsRootActivity() ? "Switch" : "Push", CurrentActivity(), *activity);
    Fire(transition->Configure, *activity);
    co_yield Activity::LoadViewTask(activity);
    activity->Prepare();
    co_yield activity->PredownloadContent();
    Push(activity, *transition);
}

/// However it ended.
void ActivityManager::EndTransition(const Ref<Transition>& transition)
{
    std::erase(_transitions, transition);
    _hasArrived = true;
    const bool isStuck = !transition->HasEntered && _restartActivity && _restartActivity == CurrentActivity();
    // The screen of a restart waits for what comes next, and would for ever.
    if (isStuck && !transition->IsRestart && !IsRestarting())
        Conductor::ErrorOccurred("client.error");
}

bool ActivityManager::IsRestarting() const
{
    return std::any_of(_transitions.begin(), _transitions.end(),
        [](const Ref<Transition>& transition) { return transition->IsRestart && !transition->HasEntered; });
}

bool ActivityManager::IsScreenOpening() const
{
    return std::any_of(_transitions.begin(), _transitions.end(),
        [](const Ref<Transition>& transition) { return transition->ActivityClass != &DialogActivity::Class(); });
}

/// A second tap on what has just opened or closed something was meant for the first one, and would open something over
/// the new screen.
bool ActivityManager::AreScreensChanging() const
{
    // One that hangs must not make the game deaf for ever.
    constexpr double LongestRefusal = 10, RefusalAfterChange = 0.3;
    const double now = Now();
    return now < _lastChangeTime + RefusalAfterChange
        || std::any_of(_transitions.begin(), _transitions.end(), [&](const Ref<Transition>& transition) {
               return !transition->HasEntered && now < transition->RequestTime + LongestRefusal;
           });
}

Activity& ActivityManager::GetActivity(const Engine::ClassInfo& activityClass)
{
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
    object.SetActive(false);
    object.SetParent(&_canvasScaler->Object(), Engine::Keep::Local);
    object.SetSiblingIndex((isFullScreen ? _overlay : _dialogsTransform)->SiblingIndex());
    return copy;
}

// ---- The stack -----------------------------------------------------------------------------------------------------

// From here on what fails is logged and the rest still happens, or the player would be left with half a screen.

void ActivityManager::Push(Handle<Activity> activity, Transition& transition)
{
    // A restart and what follows it open by themselves, so that no tap was meant for something else.
    const bool opensByItself = transition.IsRestart || (_restartActivity && _restartActivity == CurrentActivity());
    const double lastChangeTime = _lastChangeTime;
    if (activity->IsRootActivity()) {
        KeepUnseenDelivery();
        PopAllActivities();
    } else {
        SuspendAndHideOtherActivitiesIfNeeded(activity->IsFullScreen(), activity->HasView());
    }
    // What lay beneath a delivery may have closed while that was on its way.
    if (_screensBelowDelivery != SIZE_MAX)
        _screensBelowDelivery = std::min(_screensBelowDelivery, _activityStack.size());
    _activityStack.push_back(activity);
    _lastChangeTime = opensByItself ? lastChangeTime : Now();
    _hasArrived = true;
    activity->Status = ActivityStatus::Active;
    if (activity->IsFullScreen())
        _canvasScaler->SetReferenceResolution(activity->ReferenceResolution());
    UpdateOverlayLayout(*activity);
    if (transition.IsRestart) {
        _restartActivity = activity;
        // Meanwhile another screen may have opened and gone on with its lesson.
        LeavePlayerAlone();
    }
    activity->Enter();
    transition.HasEntered = true;
    if (!Started())
        return;

    UpdateLoadedActivities();
    UpdateLoadedDialogs(activity.Get());
    // It may have closed itself when it entered.
    if (activity == CurrentActivity())
        ActivityChanged.Fire(*activity);
    if (activity)
        Guarded(activity.Get(), [&] { Fire(transition.Conclude, *activity); });
}

void ActivityManager::ForgetUntrueDeliveries()
{
    const auto isUntrue = [](const Delivery& it) { return it.IsStillTrue && !it.IsStillTrue(); };
    std::erase_if(_deliveries, isUntrue);
    if (isUntrue(_shownDelivery))
        _shownDelivery = {};
}

/// A restart takes it away before the player is done with it, and so does a battle that the server was asked for
/// before.
void ActivityManager::KeepUnseenDelivery()
{
    if (_activityStack.size() > _screensBelowDelivery && _shownDelivery.Show)
        _deliveries.insert(_deliveries.begin(), _shownDelivery);
    _screensBelowDelivery = SIZE_MAX;
}

/// Dialogs lie above all views, so that a new view hides those beneath it, even if it is small.
void ActivityManager::SuspendAndHideOtherActivitiesIfNeeded(bool isCovered, bool isUnderView)
{
    HideInformationBox();
    for (size_t i = _activityStack.size(); i-- > 0;) {
        Activity& activity = *_activityStack[i];
        activity.Suspend(!isCovered && (activity.HasView() || !isUnderView));
        isCovered |= activity.IsFullScreen();
        isUnderView |= activity.HasView();
    }
}

void ActivityManager::ResumeParentActivity(std::function<void()> onConcluded)
{
    if (_activityStack.size() < 2)
        return QorLog::Error("Trying to pop last activity.");
    const Activity& popped = PopTopActivity();
    SuspendAndHideOtherActivitiesIfNeeded(false, false);
    Activity& top = *CurrentActivity();
    _hasArrived = true;
    top.Status = ActivityStatus::Active;
    UpdateOverlayLayout(top);
    top.Resume();
    ActivityChanged.Fire(top);
    Track("Pop", &popped, top);
    Guarded(this, [&] { Fire(onConcluded); });
}

Activity& ActivityManager::PopTopActivity()
{
    Activity& activity = *_activityStack.back();
    _activityStack.pop_back();
    _lastChangeTime = Now();
    activity.Status = ActivityStatus::Inactive;
    activity.Leave();
    // What the player has seen there he has seen, also when the game is killed.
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
    for (const Handle<Activity>& activity : std::exchange(_loadedActivities, {}))
        Engine::DestroyNow(activity.Get());
    QorLog::Info("Activity stack cleared!");
}

void ActivityManager::UpdateLoadedActivities()
{
    const bool areForeign = std::exchange(_areClosedScreensForeign, false);
    const auto isUnloaded = [=](const Handle<Activity>& activity) {
        activity->OnActivityTransition();
        const bool shouldUnload
            = activity->ShouldUnload() || (areForeign && activity->Status == ActivityStatus::Inactive);
        if (shouldUnload)
            Engine::DestroyNow(activity.Get());
        return shouldUnload;
    };
    std::erase_if(_loadedActivities, isUnloaded);
}

void ActivityManager::ForgetPlayer()
{
    _pendingHomeScreenDialogs.clear();
    _areClosedScreensForeign = true;
}

bool ActivityManager::PauseGameTime() const
{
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

// ---- Ways out ------------------------------------------------------------------------------------------------------

void ActivityManager::OnFrame()
{
    if (Engine::World::Current().Part<Engine::Input>().WasReleased(Engine::Key::Escape))
        HandleBackAction();
    BeginWhatWaits();
}

void ActivityManager::HandleBackAction()
{
    if (!Started() || !QorButton::IsClickingAllowed())
        return;
    if (_informationBox->IsOpen())
        return HideInformationBox();
    const bool isFree = _gameProgressManager->CanModifyProgress() && !_tutorialTracker->IsTeaching();
    if (isFree && CurrentActivity()->StepBack())
        return;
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

static Routine DelayedCrash(std::string reason)
{
    co_yield Engine::NextFrame();
    CrashDetection::ClientIntentionallyCrashed = true;
    Conductor::QuitApplication(reason);
}

void ActivityManager::Crash(const std::string& message, const std::exception_ptr& exception)
{
    if (Conductor::Quitting())
        return QorLog::Exception(message + ". Ignored because quitting.", exception);
    QorLog::Exception("FATAL: " + message, exception);
    StartRoutine(DelayedCrash(message));
}

} // namespace Client
