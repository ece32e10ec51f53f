/*
 * Runs the steps of a screen's visit and moves its view along with them. The manager has the view
 * loaded once, then prepares the screen, enters it, suspends and resumes it as others open and
 * close above, and at last leaves it. From Enter on, the hooks of the screen run through Call and
 * those of the view through CallView, which does nothing without a view. On entering and resuming,
 * the screen's own hooks come first, then the view is shown and refreshed, and only then does a
 * lesson continue.
 */
#include "Core/Screens/Activity.h"

#include "CommonUI/Styles/SoundStyles.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Screens/ActivityView.h"
#include "Engine/Data/Describe.h"
#include "Game/Common/MainMenu/OverlayController.h"
#include "Support/Text.h"

namespace Client {

using Engine::Handle;
using Engine::Routine;
using QorCore::QorAssetCatalog;

DESCRIBE_CLASS(Activity)
{
    describe.Inject("activityManager", &Activity::ActivityManager);
}

std::string Activity::ActivityName() const
{
    return GetClass().Name;
}

OverlayMainMenu& Activity::MainMenuOverlay() const
{
    return ActivityManager->OverlayController().MainMenu();
}

// ---- Before it opens -----------------------------------------------------------------------------------------------

Routine Activity::LoadViewTask(Handle<Activity> activity)
{
    if (!activity->HasView() || activity->_view)
        co_return;
    // The class HomeActivity, for example, gives the path Activities/HomeView.
    const std::string path = "Activities/" + Support::ReplaceAll(activity->GetClass().Name, "Activity", "View");
    const auto load = Engine::World::Current().Resources().LoadAsync<ActivityViewBase>(path);
    co_yield load;
    const ActivityViewBase* const view = load->Result().Get();
    if (!view)
        throw Support::KeyNotFoundException("There is no view " + path);
    ActivityViewBase& copy = activity->ActivityManager->AddView(*view, activity->IsFullScreen());
    copy.InitializeView(*activity);
    activity->_view = copy;
}

void Activity::Prepare()
{
    EnsureInjection();
    // What PrepareActivity and PrepareView subscribe belongs to the new visit, so the old
    // subscriptions must go before both.
    Heard.Clear();
    _isPrepared = true;
    PrepareActivity();
    if (!HasView())
        return;
    _view->FitIntoSafeArea();
    _view->PrepareView();
}

QorAssetCatalog::References Activity::GetAssetReferencesForPredownload() const
{
    return _view->GetAssetReferencesForPredownload();
}

Routine Activity::PredownloadAssetReferences(QorAssetCatalog::References references)
{
    // In one operation, because each takes at least a frame.
    std::vector<std::string> keys;
    for (const Engine::AssetReference& reference : references)
        keys.push_back(reference.Key());
    if (!keys.empty())
        co_yield Engine::DownloadAssets(keys);
}

// ---- On the stack --------------------------------------------------------------------------------------------------

void Activity::Call(void (Activity::*step)())
{
    Engine::Guarded(this, [&] { (this->*step)(); });
}

void Activity::CallView(void (ActivityViewBase::*step)())
{
    if (_view)
        Engine::Guarded(_view.Get(), [&] { (_view.Get()->*step)(); });
}

void Activity::ShowView(bool isVisible)
{
    if (_view)
        _view->Object().SetActive(isVisible);
}

void Activity::ContinueLesson()
{
    ActivityManager->EndLessonOfOtherScreens();
    Engine::Guarded(this, [this] { ActivityManager->ContinueLesson(*this); });
}

void Activity::Enter()
{
    _isPrepared = false;
    Call(&Activity::OnBeforeOpen);
    Call(&Activity::EnterActivity);
    ShowView(true);
    if (_view)
        SoundStyles::Play(&SoundStyles::ScreenOpens);
    CallView(&ActivityViewBase::RefreshView);
    ContinueLesson();
    CallView(&ActivityViewBase::EnterView);
}

void Activity::Suspend(bool isVisible)
{
    // The manager suspends the whole rest of the stack at each change, so this can run several
    // times in one visit.
    Status = ActivityStatus::Suspended;
    CallView(&ActivityViewBase::SuspendView);
    ShowView(isVisible);
}

void Activity::Resume()
{
    Call(&Activity::OnBeforeOpen);
    Call(&Activity::ResumeActivity);
    ShowView(true);
    CallView(&ActivityViewBase::RefreshView);
    ContinueLesson();
}

void Activity::Leave()
{
    // When a screen replaces itself, Prepare has run before this call, and clearing here would end
    // the subscriptions of the new visit.
    if (!_isPrepared)
        Heard.Clear();
    Call(&Activity::LeaveActivity);
    ShowView(false);
    CallView(&ActivityViewBase::LeaveView);
}

void Activity::OnDestroy()
{
    Heard.Clear();
    // The view hangs under the canvas and not under the object of the screen, so it has to be
    // destroyed separately.
    if (_view)
        Engine::DestroyNow(&_view->Object());
}

void Activity::OnActivityTransition()
{
    // With the default ShouldUnload, a closed screen goes at the fourth transition in a row, when
    // the count reaches 4. A suspended screen counts as used.
    _transitionsUnused = Status == ActivityStatus::Inactive ? _transitionsUnused + 1 : 0;
}

void Activity::ResumeParentActivity(std::function<void()> onConcluded)
{
    ActivityManager->ResumeParentActivity(std::move(onConcluded));
}

} // namespace Client
