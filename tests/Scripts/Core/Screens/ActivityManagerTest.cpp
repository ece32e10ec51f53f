/*
 * Drives the manager of screens and dialogs through openings, closings, failures, lessons and
 * purchases, and checks the order of the steps. Activities, views and dialogs made for these tests
 * append a short word for each noted step to one shared string, which TakeEvents hands out and
 * empties, so an expectation covers what has happened since the last call. Requests are answered
 * over several frames, so the tests run frames of simulated time between asking and checking. Logs
 * and errors pile up in the same way, which is why some are taken without being looked at.
 */
#include "Core/Screens/ActivityManager.h"

#include "CommonUI/Buttons/QorButton.h"
#include "Core/Dialogs/GemSpendConfirmationDialog.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Screens/ActivityView.h"
#include "Core/Tutorials/TutorialTracker.h"
#include "Engine/Data/Describe.h"
#include "Engine/Pointer/Finger.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopEvents.h"
#include "GameServer/ServerProcess.h"
#include "GameServer/TestClient.h"
#include "Scripts/Core/PlayedGame.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"
#include "Support/RulesHost.h"

using namespace Client;

namespace {

// Shared by all tests of the process, so the fixture empties it before each of its tests. Note
// ends every event with a space, hence the space at the end of the expected strings.
std::string events;

void Note(const std::string& event)
{
    events += event + " ";
}

/// The events since the last call.
std::string TakeEvents()
{
    return std::exchange(events, "");
}

/// Notes each step of its life with the first letter of its class.
class NotedActivity : public Activity {
    DESCRIBED_CLASS(NotedActivity, Activity);

public:
    // Read from the class description at run time, so one implementation serves all the activities
    // below. Hill and Home share the letter H; the test that opens Home therefore looks for whole
    // event names instead of letters.
    std::string Letter() const { return std::string(1, GetClass().Name[0]); }
    void Suspend(bool isVisible) override
    {
        // The base class goes first, so the note tells that its part has returned. "-suspend"
        // means covered but still visible, "-hide" covered completely.
        Activity::Suspend(isVisible);
        Note(Letter() + (isVisible ? "-suspend" : "-hide"));
    }

    /// The step that throws.
    std::string Weakness;

protected:
    void PrepareActivity() override
    {
        // Subscribes anew on each visit. If a closed screen stayed subscribed, one reconnect would
        // be noted twice once the root has been opened a second time.
        Heard.Add(ActivityManager, &ActivityManager::OnReconnect, [this] { Note(Letter() + "-hear"); });
        Do("prepare");
    }
    void EnterActivity() override { Do("enter"); }
    void ResumeActivity() override { Do("resume"); }
    void LeaveActivity() override { Do("leave"); }
    void HandleTutorialStepIfNeeded() override { Do("lesson"); }
    void OnDestroy() override
    {
        Activity::OnDestroy();
        Note(Letter() + "-destroy");
    }

private:
    void Do(const std::string& step)
    {
        // Noted before throwing, so a failing step still appears in the events, and what follows
        // it shows how the manager went on.
        Note(Letter() + "-" + step);
        if (step == Weakness)
            throw Support::Exception("Weak at " + step);
    }
};
DESCRIBE_CLASS(NotedActivity) { }

class HillActivity final : public NotedActivity {
    DESCRIBED_CLASS(HillActivity, NotedActivity);

public:
    bool IsRootActivity() const override { return true; }
};
DESCRIBE_CLASS(HillActivity) { }

class ForestActivity final : public NotedActivity {
    DESCRIBED_CLASS(ForestActivity, NotedActivity);
};
DESCRIBE_CLASS(ForestActivity) { }

/// Not full-screen.
class CaveActivity final : public NotedActivity {
    DESCRIBED_CLASS(CaveActivity, NotedActivity);

public:
    bool IsFullScreen() const override { return false; }
};
DESCRIBE_CLASS(CaveActivity) { }

/// IsAtHome goes by the name of the class.
class HomeActivity final : public NotedActivity {
    DESCRIBED_CLASS(HomeActivity, NotedActivity);

public:
    // Replaces the note of the base class. The manager is asked first, so "home-lesson" appears
    // only when nothing else is waiting for its turn, and a Weakness of "lesson" has no effect
    // here.
    void HandleTutorialStepIfNeeded() override
    {
        if (ActivityManager->MayBeginLessonAtHome())
            Note("home-lesson");
    }
};
DESCRIBE_CLASS(HomeActivity) { }

/// Has no template.
class NowhereActivity final : public NotedActivity {
    DESCRIBED_CLASS(NowhereActivity, NotedActivity);
};
DESCRIBE_CLASS(NowhereActivity) { }

class NotedView final : public ActivityView<NotedActivity> {
    DESCRIBED_CLASS(NotedView, ActivityView<NotedActivity>);

public:
    void InitializeView(Client::Activity& activity) override
    {
        ActivityView::InitializeView(activity);
        // A view is kept when its screen closes and used again on the next visit, so the manager
        // must not initialize it a second time. The exchange reads the old flag and sets the new
        // one in one step.
        EXPECT_FALSE(std::exchange(_isInitialized, true)) << "Initialized once";
    }
    // These notes carry no letter, so the neighbouring steps must tell which view is meant. In
    // "F-leave v-leave v-enable H-suspend" the first two belong to Forest, while v-enable is the
    // view of Hill coming back.
    void PrepareView() override { Note("v-prepare"); }
    void RefreshView() override { Note("v-refresh"); }
    void EnterView() override { Note("v-enter"); }
    void LeaveView() override { Note("v-leave"); }

protected:
    void OnWake() override { Note("v-wake"); }
    void OnEnable() override { Note("v-enable"); }

private:
    bool _isInitialized = false;
};
DESCRIBE_CLASS(NotedView) { }

class NotedDialog : public AbstractDialog {
    DESCRIBED_CLASS(NotedDialog, AbstractDialog);

public:
    // The manager announces the dialog with this id after the word Dialog, as in
    // "top=DialogNoted".
    std::string TrackingId() const override { return "Noted"; }
    void PrepareDialog() override { Do("prepare"); }
    void RefreshDialog() override { Note("d-refresh"); }
    void EnterDialog() override { Note("d-enter"); }
    void ResumeDialog() override { Note("d-resume"); }
    void LeaveDialog() override { Do("leave"); }

    // Works for "prepare" and "leave" only; the other steps of a dialog just note themselves.
    std::string Weakness;

protected:
    void OnWake() override { Note("d-wake"); }
    void OnDestroy() override { Note("d-destroy"); }

private:
    void Do(const std::string& step)
    {
        Note("d-" + step);
        if (step == Weakness)
            throw Support::Exception("Weak at " + step);
    }
};
DESCRIBE_CLASS(NotedDialog) { }

/// Has no template.
class LostDialog final : public NotedDialog {
    DESCRIBED_CLASS(LostDialog, NotedDialog);
};
DESCRIBE_CLASS(LostDialog) { }

// Key down and key up go into separate frames, so one press takes 0.02 seconds of game time. Tests
// that count frames have to allow for these two.
void PressBackIn(RunningGame& game)
{
    for (const auto kind : {Engine::InputEvent::Kind::KeyDown, Engine::InputEvent::Kind::KeyUp}) {
        game.World.Part<Engine::Input>().Post({.What = kind, .Key = Engine::Key::Escape});
        game.World.Frame(0.01);
    }
}

// A running game with an empty stack of screens, a progress and templates for the noted classes.
// Each test gets a new one, so nothing but the shared events has to be cleared from outside.
class ActivityManagerTest : public testing::Test {
protected:
    // No server is started here. The registration that would bring the progress is replaced by
    // SetProgress below.
    ActivityManagerTest()
        : _game(_device, 1, "", ManagersWithoutScreens(), MainCanvas), Manager(_game.Get<ActivityManager>())
    {
        // Templates are looked up by name when a screen opens, so adding them after the start is
        // early enough. NowhereActivity and LostDialog get none, which makes their opening fail.
        for (const char* name : {"HillView", "ForestView", "CaveView", "HomeView"})
            _game.World.AddFile("Activities/" + std::string(name) + ".tree", std::string(name) + " + NotedView");
        // The panel leaves the corner free that TapBeside touches. A larger one would catch that
        // tap, and the dialog would not be closed by it.
        _game.World.AddFile("Dialogs/NotedDialog.tree",
            "NotedDialog + Rectangle left=0 right=0 top=0 bottom=0 + NotedDialog panel=Panel\n    Panel size=400 + "
            "Image");
        // Without a progress all input is blocked.
        _game.SetProgress(GameLogic::GameProgress(GameLogic::ReadTestConfiguration(),
            Support::RulesHost::MachineTimeSeconds(), Support::DeterministicRandom::WithSeed(1)));
        // Puts the announcement of a new top among the steps, so the expected strings also fix
        // when listeners hear of it.
        Manager.ActivityChanged.Subscribe([](const Activity& top) { Note("top=" + top.ActivityName()); });
        // Drops what an earlier test or the start of this game has left, so that the first
        // expectation of a test starts from nothing.
        TakeEvents();
        _game.Log.Take();
    }

    // The first callback runs before the screen is prepared, the second after it has been
    // announced as the top. Together they mark both ends of a transition in the events.
    template <typename T> void Start()
    {
        Manager.StartActivityAsync<T>([](T& activity) { Note(activity.Letter() + "-configure"); },
            [](T& activity) { Note(activity.Letter() + "-conclude"); });
    }
    // Twelve frames are 0.6 seconds. This covers the loading and also the pause after an opening
    // in which input is ignored. Tests about the time in between use Start and count their frames
    // themselves.
    template <typename T> void Open()
    {
        Start<T>();
        RunFrames(12);
    }
    void RunFrames(int count)
    {
        for (int i = 0; i < count; ++i)
            _game.World.Frame(0.05);
    }
    /// Beside any dialog.
    void TapBeside() { Engine::Finger(_game.World).Tap({5, 5}); }
    void PressBack() { PressBackIn(_game); }

    // Looks the product up in the configuration of the current progress, so the fixture must have
    // set a progress before.
    auto ProductOf(const std::string& id) const
    {
        return _game.Get<GameProgressManager>()
            .CurrentProgress()
            .GetConfig()
            ->Shop->Products[GameLogic::ProductDefinitionId(id)];
    }
    // Only announces a purchase. Nothing is paid, so tests can queue rewards without touching the
    // balance.
    void Deliver(const std::string& product) const
    {
        _game.Get<GameProgressManager>().OnProductPurchased.Fire(
            GameLogic::ProductPurchasedEvent(ProductOf(product), {}));
    }

    /// Views and overlay up to the dialogs, in drawing order, hidden ones in brackets.
    std::string Drawn() const
    {
        std::string names;
        for (const Engine::SceneObject* child : _game.World.Scenes().FindObject("Canvas")->Children()) {
            names += child->IsActive() ? child->Name() + " " : "(" + child->Name() + ") ";
            // The break comes after the name has been added, so the result ends with "Dialogs "
            // while whatever is drawn above the dialogs is left out.
            if (child->Name() == "Dialogs")
                break;
        }
        return names;
    }

    // The order of these three matters, as members are initialized in it: the game starts from the
    // folder of the device, and Manager refers to a component of the game. The game is mutable
    // because the const helpers use its non-const Get.
    const KnownDevice _device;
    mutable RunningGame _game;
    ActivityManager& Manager;
};

} // namespace

TEST_F(ActivityManagerTest, LeadsScreensThroughTheirLives)
{
    Start<HillActivity>();
    EXPECT_EQ(TakeEvents(), "H-configure ") << "The other steps take some frames";
    RunFrames(12);
    EXPECT_EQ(TakeEvents(),
        "H-prepare v-prepare H-enter v-wake v-enable v-refresh H-lesson v-enter top=HillActivity H-conclude ");

    // Transitions requested together run one after another.
    Start<ForestActivity>();
    // Waits behind Forest. Even its first callback runs only after Forest has concluded, so just
    // F-configure is noted before the frames run.
    Start<CaveActivity>();
    EXPECT_EQ(TakeEvents(), "F-configure ");
    RunFrames(24);
    EXPECT_EQ(TakeEvents(),
        "F-prepare v-prepare H-hide F-enter v-wake v-enable v-refresh F-lesson v-enter top=ForestActivity F-conclude "
        "C-configure C-prepare v-prepare F-suspend H-hide C-enter v-wake v-enable v-refresh C-lesson v-enter "
        "top=CaveActivity C-conclude ");
    // Forest is full-screen and hides Hill. Cave is not, so Forest stays drawn below it and is
    // suspended with isVisible true, whereas Hill is told again that it is hidden.
    EXPECT_EQ(Drawn(), "(HillView) ForestView (Overlay) CaveView Dialogs ");

    // Closing does not wait for a screen that loads.
    Start<HillActivity>();
    // Cave is closed within this call, although Hill has already been configured and is loading.
    // Forest becomes the top for the few frames until Hill arrives.
    Manager.ResumeParentActivity([] { Note("closed"); });
    EXPECT_EQ(TakeEvents(),
        "H-configure C-leave v-leave F-suspend H-hide F-resume v-refresh F-lesson top=ForestActivity closed ");
    // A root closes all others, including its own last visit, and reuses its view.
    RunFrames(12);
    // Forest and the former visit of Hill are left, from the top down, before the new visit
    // enters. There is a v-enable but no v-wake, because the view of the first visit is switched
    // on again instead of being made anew.
    EXPECT_EQ(TakeEvents(),
        "H-prepare v-prepare F-leave v-leave H-leave v-leave H-enter v-enable v-refresh H-lesson v-enter "
        "top=HillActivity H-conclude ");
    EXPECT_EQ(Manager.CurrentActivity()->Status, ActivityStatus::Active);
    // Hill has been prepared twice by now and Forest and Cave once each, but only the visit that
    // is still open may answer.
    Manager.OnReconnect.Fire();
    EXPECT_EQ(TakeEvents(), "H-hear ") << "Closed screens are unsubscribed";

    // The last screen can't be closed. The request changes nothing and drops its callback, so
    // "closed" is missing from the events.
    Manager.ResumeParentActivity([] { Note("closed"); });
    EXPECT_EQ(TakeEvents(), "");
    EXPECT_EQ(_game.Log.Take(), "Trying to pop last activity.\n");
}

/// Guards the order of all steps and the frames in which they happen.
TEST_F(ActivityManagerTest, RunsEachStepInItsFrame)
{
    std::string story;
    // Performs one act and writes down the events of the next 16 frames under its title. The 16
    // frames also let the act settle before the next one begins.
    const auto play = [&](const std::string& what, const std::function<void()>& act) {
        story += what + "\n";
        act();
        for (int frame = 0; frame < 16; ++frame) {
            // Events are taken before each frame runs. Number 0 thus means within the act itself,
            // including frames which the act runs, and 3 means during the third frame after it.
            // Frames without events leave no line.
            if (const std::string told = TakeEvents(); !told.empty())
                story += "    " + std::to_string(frame) + ": " + Support::Trim(told) + "\n";
            RunFrames(1);
        }
    };
    play("a root and a screen", [this] {
        Start<HillActivity>();
        Start<ForestActivity>();
    });
    // The frame in between lets the loading of Cave begin. Forest is then closed at once, and Cave
    // opens over Hill, which has become the top meanwhile. The dialog follows only when Cave has
    // concluded.
    play("the screen is closed while another one and a dialog are on their way", [this] {
        Start<CaveActivity>();
        Manager.ShowDialog<NotedDialog>();
        RunFrames(1);
        Manager.ResumeParentActivity();
    });
    play("a decision over the dialog", [this] { Manager.ShowDialog<NotedDialog>(DialogType::DecisionNeeded); });
    play("the back key, which takes no decision", [this] { PressBack(); });
    // Code may close such a dialog, although the back key just before could not. Otherwise the
    // choice of a button would have no way to end it.
    play("the decision is taken", [this] { Manager.ResumeParentActivity(); });
    play("the back key", [this] { PressBack(); });
    // Its first callback runs, then loading fails. No other screen is suspended or left, as the
    // single line N-configure in the story shows.
    play("a screen without a template", [this] { Start<NowhereActivity>(); });
    EXPECT_EQ(Drawn(), "HillView (ForestView) (Overlay) CaveView Dialogs ") << "The failed screen changes nothing";
    play("the root again", [this] { Start<HillActivity>(); });
    // Stacks two dialogs, so that opening the root has to close both in one go. Their objects then
    // go in the frame of the transition, while the dialog closed alone above is destroyed two
    // frames after it was left.
    for (int i = 0; i < 2; ++i)
        play("a dialog", [this] { Manager.ShowDialog<NotedDialog>(); });
    play("the root again", [this] { Start<HillActivity>(); });
    // A title without lines below it, like that of the back key over a decision, says that nothing
    // happened. The destroyed screens stand just before "top=": F-destroy and later C-destroy and
    // N-destroy show that closed and failed screens go during a later transition, not when they
    // are closed.
    EXPECT_EQ(story, R"(a root and a screen
    0: H-configure
    3: H-prepare v-prepare
    4: H-enter v-wake v-enable v-refresh H-lesson v-enter top=HillActivity H-conclude F-configure
    7: F-prepare v-prepare
    8: H-hide F-enter v-wake v-enable v-refresh F-lesson v-enter top=ForestActivity F-conclude
the screen is closed while another one and a dialog are on their way
    0: C-configure F-leave v-leave v-enable H-suspend H-resume v-refresh H-lesson top=HillActivity
    2: C-prepare v-prepare
    3: H-suspend C-enter v-wake v-enable v-refresh C-lesson v-enter top=CaveActivity C-conclude
    4: d-prepare
    5: C-suspend H-suspend d-wake d-refresh d-enter top=DialogNoted
a decision over the dialog
    1: d-prepare
    2: C-suspend H-suspend d-wake d-refresh d-enter top=DialogNoted
the back key, which takes no decision
the decision is taken
    0: d-leave C-suspend H-suspend d-resume d-refresh top=DialogNoted
    2: d-destroy
the back key
    0: d-leave C-suspend H-suspend C-resume v-refresh C-lesson top=CaveActivity
    2: d-destroy
a screen without a template
    0: N-configure
the root again
    0: H-configure
    1: H-prepare v-prepare
    2: C-leave v-leave H-leave v-leave H-enter v-enable v-refresh H-lesson v-enter F-destroy top=HillActivity H-conclude
a dialog
    1: d-prepare
    2: H-suspend d-wake d-refresh d-enter top=DialogNoted
a dialog
    1: d-prepare
    2: H-suspend d-wake d-refresh d-enter top=DialogNoted
the root again
    0: H-configure
    1: H-prepare v-prepare
    2: d-leave d-leave H-leave v-leave H-enter v-enable v-refresh H-lesson v-enter C-destroy N-destroy top=HillActivity H-conclude d-destroy d-destroy
)");
}

TEST_F(ActivityManagerTest, LetsGoOfScreensAfterFourTransitionsWithoutThem)
{
    Open<HillActivity>();
    Open<ForestActivity>();
    Manager.ResumeParentActivity();
    // Openings count and closings do not. Forest outlives three openings of Cave, each followed by
    // a closing, and goes with the fourth opening.
    for (int i = 0; i < 3; ++i) {
        Open<CaveActivity>();
        Manager.ResumeParentActivity();
    }
    EXPECT_EQ(TakeEvents().find("destroy"), std::string::npos);
    Open<CaveActivity>();
    EXPECT_NE(TakeEvents().find("F-destroy top=CaveActivity"), std::string::npos);
    EXPECT_EQ(Drawn(), "HillView (Overlay) CaveView Dialogs ");

    // Leaves the screens from the top down and destroys them right away, without waiting for
    // frames or for four transitions.
    Manager.UnloadAllActivities();
    EXPECT_EQ(TakeEvents(), "C-leave v-leave H-leave v-leave H-destroy C-destroy ");
    EXPECT_FALSE(Manager.Started());
    // The manager can be used again after unloading: the next screen starts a new stack.
    Open<HillActivity>();
    EXPECT_TRUE(Manager.ExistsInStack<HillActivity>());

    // Closed screens are destroyed when another player signs in.
    Open<ForestActivity>();
    Manager.ResumeParentActivity();
    // Without this call Forest would stay for some more transitions. With it, the very next
    // opening destroys it.
    Manager.ForgetPlayer();
    // Drops the steps so far, so that the F-destroy found below must come from the opening of
    // Cave.
    TakeEvents();
    Open<CaveActivity>();
    EXPECT_NE(TakeEvents().find("F-destroy"), std::string::npos);
}

TEST_F(ActivityManagerTest, LeavesThePlayerSomewhereWhenScreensFail)
{
    Open<HillActivity>();
    TakeEvents();
    // The failure happens while loading, before the stack has changed. Hill gets no step at all
    // and stays as it was, and the exception ends up in the log as that of a failed task.
    Open<NowhereActivity>();
    EXPECT_EQ(TakeEvents(), "N-configure ");
    EXPECT_EQ(_game.Log.Take(), "Uncaught exception in task NowhereActivity\n");
    EXPECT_EQ(Drawn(), "HillView (Overlay) Dialogs ");

    // After the stack has changed, a failing step does not stop the next ones.
    Manager.StartActivityAsync<CaveActivity>([](CaveActivity& cave) { cave.Weakness = "enter"; },
        [](CaveActivity&) { throw Support::Exception("Weak in the end"); });
    RunFrames(12);
    EXPECT_EQ(TakeEvents(),
        "C-prepare v-prepare H-suspend C-enter v-wake v-enable v-refresh C-lesson v-enter top=CaveActivity ");
    // Sets the weakness on Hill while it lies covered by Cave, so it fails only when Cave is
    // closed and Hill resumes.
    Manager.GetFromStack<HillActivity>()->Weakness = "resume";
    Manager.ResumeParentActivity([] { Note("closed"); });
    EXPECT_EQ(TakeEvents(), "C-leave v-leave H-suspend H-resume v-refresh H-lesson top=HillActivity closed ");
    // Failures after the change of the stack are reported one by one, each with the component it
    // belongs to, instead of ending the whole transition. This is why v-refresh, the lesson and
    // "closed" still follow a failed resume.
    EXPECT_EQ(_game.World.TakeErrors(),
        "Exception: Weak at enter [Canvas/Screens CaveActivity]\nException: Weak in the end [Canvas/Screens "
        "CaveActivity]\n"
        "Exception: Weak at resume [Canvas/Screens HillActivity]\n");
}

TEST_F(ActivityManagerTest, DropsWhatTheEndingGameAskedForWhenItStartsAnew)
{
    Open<ForestActivity>();
    // Cave is loading and Nowhere waits behind it when the restart is requested. Neither may come
    // to anything.
    Start<CaveActivity>();
    Start<NowhereActivity>();
    TakeEvents();
    // The callback runs at the end of the restart, so its request belongs to the new game and is
    // kept. That is the Cave in the final picture.
    Manager.RestartWithActivityAsync<HillActivity>(nullptr, [this](HillActivity&) { Start<CaveActivity>(); });
    // Asked for after the restart but before the restart has finished, so it still counts as a
    // wish of the old game.
    Start<NowhereActivity>();
    RunFrames(40);
    // An empty log proves that Nowhere was dropped both times, since trying to open it would have
    // logged an exception. The hidden view of Forest remains, like that of other closed screens.
    EXPECT_EQ(_game.Log.Take(), "");
    EXPECT_EQ(Drawn(), "(ForestView) HillView (Overlay) CaveView Dialogs ");
}

TEST_F(ActivityManagerTest, FetchesAssetsAndGoesOn)
{
    using Engine::AssetReference;
    Open<HillActivity>();
    // Neither an empty reference nor one that leads out of the folder counts as something to
    // fetch. The result is false, and no screen opens that would have nothing to wait for.
    EXPECT_FALSE(Manager.StartDownloadingAssetsActivityIfNeeded({AssetReference(), AssetReference("../outside")}));
    EXPECT_TRUE(Manager.StartDownloadingAssetsActivityIfNeeded({AssetReference("Dialogs/SimpleDialog")}));
    // The download screen has opened and closed itself by now. Its view is kept but hidden, and
    // Hill is visible again.
    RunFrames(12);
    EXPECT_EQ(Drawn(), "HillView (DownloadingAssetsView) (Overlay) Dialogs ");

    // A failed download closes the screen.
    Manager.StartDownloadingAssetsActivityIfNeeded({AssetReference("no/such/thing")});
    // Twice the usual frames, as the screen has to open, fail and close before the dialog about
    // the failure can follow.
    RunFrames(24);
    ASSERT_TRUE(Manager.IsDialogActive<SimpleDialog>());
    _game.World.Scenes().FindObject("Dialogs")->GetAllInChildren<QorButton>().Last()->OnClick();
    RunFrames(12);
    EXPECT_FALSE(Manager.IsDialogActive<SimpleDialog>());
    // Hill itself must be the top and active again, so neither the download screen nor the dialog
    // is left above it.
    EXPECT_EQ(dynamic_cast<HillActivity*>(Manager.CurrentActivity())->Status, ActivityStatus::Active);
}

TEST_F(ActivityManagerTest, TakesOneClickForOneChange)
{
    // Pressing back on the last screen asks the platform to put the game into the background. The
    // counter of these requests tells whether a press was let through.
    const auto& platform = _game.World.Part<Engine::Host>().Platform();
    PressBack();
    EXPECT_EQ(platform.BackgroundRequests, 0) << "The stack is empty";
    Start<HillActivity>();
    PressBack();
    // This press comes 0.22 seconds after the start and is ignored. The next one, after 0.24 + 0.4
    // = 0.64 seconds, counts.
    RunFrames(4);
    PressBack();
    EXPECT_EQ(platform.BackgroundRequests, 0) << "Something has just opened";
    RunFrames(8);
    PressBack();
    EXPECT_EQ(platform.BackgroundRequests, 1);
    // If a failure left the input blocked, the player could do nothing any more, as no later
    // transition would release it.
    Start<NowhereActivity>();
    RunFrames(8);
    PressBack();
    EXPECT_EQ(platform.BackgroundRequests, 2) << "A failed transition does not block input";
    _game.Log.Take();

    // Input stays blocked while a slow screen loads.
    Start<ForestActivity>();
    // Both key events go into one frame instead of the two of PressBack, so the whole press falls
    // into the long frame below.
    for (const auto kind : {Engine::InputEvent::Kind::KeyDown, Engine::InputEvent::Kind::KeyUp})
        _game.World.Part<Engine::Input>().Post({.What = kind, .Key = Engine::Key::Escape});
    // Five seconds pass in a single frame, far more than the pause after an opening. What holds
    // the key back here is therefore the unfinished loading, not the time.
    _game.World.Frame(5);
    EXPECT_EQ(platform.BackgroundRequests, 2);
}

TEST_F(ActivityManagerTest, ShowsDialogsOverScreensAndEachOther)
{
    Open<HillActivity>();
    TakeEvents();
    // Opening a dialog suspends the screen below but doesn't hide it, and the dialog is announced
    // as the new top like a screen.
    Manager.ShowDialog<NotedDialog>();
    RunFrames(4);
    EXPECT_EQ(TakeEvents(), "d-prepare H-suspend d-wake d-refresh d-enter top=DialogNoted ");
    EXPECT_TRUE(Manager.IsDialogActive<NotedDialog>());
    TapBeside();
    EXPECT_EQ(TakeEvents(), "") << "Too early after opening";
    // Waits until taps are accepted, so that the next tests of taps fail for their own reasons and
    // not because of the time.
    RunFrames(12);

    Manager.ShowDialog<NotedDialog>(DialogType::DecisionNeeded);
    RunFrames(20);
    TakeEvents();
    TapBeside();
    EXPECT_EQ(TakeEvents(), "") << "A decision is needed";
    // A view above dialogs hides them, even if it is not full-screen.
    Open<CaveActivity>();
    // The dialogs are only hidden. Closing Cave brings them back, and both are closed one after
    // the other below.
    EXPECT_EQ(_game.World.Scenes().FindObject("NotedDialog"), nullptr);
    Manager.ResumeParentActivity();
    TakeEvents();

    Manager.ResumeParentActivity();
    // The upper dialog is left at once, and the one below is resumed and refreshed. The object of
    // the closed dialog is still there and is destroyed some frames later.
    EXPECT_EQ(TakeEvents(), "d-leave H-suspend d-resume d-refresh top=DialogNoted ");
    RunFrames(12);
    EXPECT_EQ(TakeEvents(), "d-destroy ");
    // The first tap closes the dialog. The second falls in the time right after this change and
    // must do nothing, so a quick double tap doesn't act on what appears beneath.
    TapBeside();
    TapBeside();
    EXPECT_EQ(TakeEvents(), "d-leave H-suspend H-resume v-refresh H-lesson top=HillActivity ");
    RunFrames(12);
    EXPECT_EQ(TakeEvents(), "d-destroy ");
    EXPECT_FALSE(Manager.IsAnyDialogActive());
}

TEST_F(ActivityManagerTest, LeavesNothingOfDialogsThatFail)
{
    Open<HillActivity>();
    TakeEvents();
    // A missing dialog is noticed within the call, so the caller gets the exception. A missing
    // screen, by contrast, fails later in its task.
    EXPECT_THROW(Manager.ShowDialog<LostDialog>(), Support::KeyNotFoundException);
    EXPECT_EQ(_game.Log.Take(), "There is no dialog Dialogs/LostDialog\n");

    // Sets the weakness in the callback, which runs before the dialog is prepared, so that even
    // the first step can fail.
    const auto failAt = [this](const std::string& step) {
        Manager.ShowDialog<NotedDialog>(
            DialogType::Normal, [=](NotedDialog& dialog) { dialog.Weakness = step; }, RevealAnimation::SlideUp);
        RunFrames(12);
    };
    failAt("prepare");
    EXPECT_FALSE(Manager.IsAnyDialogActive());
    EXPECT_EQ(_game.Log.Take(), "Uncaught exception in task DialogActivity\n");
    // The dialog opens normally and fails when it is closed. The error is reported, but the dialog
    // must go nevertheless.
    failAt("leave");
    Manager.ResumeParentActivity();
    RunFrames(4);
    EXPECT_EQ(_game.World.TakeErrors(), "Exception: Weak at leave [Canvas/Dialogs/NotedDialog NotedDialog]\n");
    // Dropped because of the restart.
    Manager.RestartWithActivityAsync<HillActivity>();
    Manager.ShowDialog<NotedDialog>();
    RunFrames(12);
    // Nothing of that class may be left, neither the dialog dropped by the restart nor one of
    // those that failed before.
    EXPECT_EQ(_game.World.Scenes().Find<NotedDialog>(true), nullptr);
}

TEST_F(ActivityManagerTest, PutsLaterDialogsInFrontOfUrgentOnes)
{
    using QorCore::Language;
    Open<HillActivity>();
    int clicks = 0;
    // A high priority gives the dialog its place in front. The later dialog of normal priority
    // below must still not end up behind it.
    Manager.ShowSimpleDialog({"Test", Language::Literal("Title"), Language::Literal("Message"),
        {{Language::Literal("Yes"), [&] { ++clicks; }}}, DialogType::DecisionNeeded, SimpleDialog::HighPriority,
        DialogSize::Large});
    RunFrames(12);
    auto& dialog = *_game.World.Scenes().Find<SimpleDialog>();
    EXPECT_EQ(dialog.DialogSizer()->Size(), Engine::Vector2(940, 1400));
    const auto& made = _game.World.Scenes().FindObject("GenericButton")->Require<GenericButton>();
    // Kept as a position, because the later taps must hit the same spot even when something else
    // covers the button. Clicking it doesn't close this dialog, so it can be tapped repeatedly.
    const Engine::Vector2 button = made.Rectangle().WorldArea().Center();
    Engine::Finger(_game.World).Tap(button);
    EXPECT_EQ(clicks, 1);
    // The wait blocker covers urgent dialogs, too, and notices are drawn above them.
    Manager.ManuallySetUiWaitInputBlocker(true);
    Engine::Finger(_game.World).Tap(button);
    EXPECT_EQ(clicks, 1);
    Manager.ManuallySetUiWaitInputBlocker(false);
    EXPECT_GT(_game.World.Scenes().FindObject("Animations")->Require<Engine::Canvas>().SortingOrder(),
        dialog.Object().Require<Engine::Canvas>().SortingOrder());

    Manager.ShowDialog<NotedDialog>();
    RunFrames(20);
    Engine::Finger(_game.World).Tap(button);
    EXPECT_EQ(clicks, 1);
    EXPECT_TRUE(Manager.IsDialogActive<SimpleDialog>()) << "The tap hits the dimmer of the dialog in front";
}

TEST_F(ActivityManagerTest, BeginsOneThingAtATimeAtHome)
{
    // Each of these notes its name and opens a dialog. The dialog keeps the turn until it is
    // closed, so the names come out one per closing.
    const auto add = [this](const std::string& name) {
        Manager.AddPendingHomeScreenDialog([this, name] {
            Note(name);
            Manager.ShowKickedFromAllianceDialog({});
        });
    };
    // The 20 frames give whatever is next in line the time to open.
    const auto close = [this] {
        Manager.ResumeParentActivity();
        RunFrames(20);
    };
    // Keeps only the names of what has begun and drops the many steps of screens and views. All
    // events are taken, so later calls don't see them again.
    const auto takeBegun = [] {
        std::string begun;
        std::stringstream all(TakeEvents());
        for (std::string event; all >> event;) {
            if (event == "old" || event == "new" || event == "late" || event == "home-lesson")
                begun += event + " ";
        }
        return begun;
    };
    // Away from home, nothing that waits for the home screen may begin, however many frames pass.
    Open<CaveActivity>();
    add("old");
    add("new");
    RunFrames(4);
    EXPECT_EQ(takeBegun(), "");
    Manager.StartActivityAsync<HomeActivity>();
    RunFrames(20);
    // What was added last begins first, and the other one waits until this dialog has been closed.
    EXPECT_EQ(takeBegun(), "new ");
    EXPECT_TRUE(Manager.IsDialogActive<SimpleDialog>());
    close();
    EXPECT_EQ(takeBegun(), "old ");

    // Deliveries come first, one after another, and the lesson last.
    Deliver("gold");
    Deliver("starter");
    Manager.ShowRewardInItsTurn(GameLogic::Bag(GameLogic::CurrencyType::Gold, 5));
    add("late");
    close();
    EXPECT_TRUE(Manager.IsDialogActive<ClaimBagDialog>());
    close();
    EXPECT_TRUE(Manager.IsDialogActive<ClaimBagDialog>());
    close();
    EXPECT_TRUE(Manager.IsDialogActive<ClaimBagDialog>());
    // Three dialogs with bags have followed each other, and neither "late" nor the lesson has
    // squeezed in between.
    EXPECT_EQ(takeBegun(), "");
    close();
    EXPECT_EQ(takeBegun(), "late ");
    close();
    EXPECT_EQ(takeBegun(), "home-lesson ");
    // One that opens nothing does not hold up the others.
    add("old");
    // Opens no dialog, so no closing will ever announce its end. The queue has to notice this by
    // itself, and "old" follows within the same frames.
    Manager.AddPendingHomeScreenDialog([] { Note("late"); });
    RunFrames(12);
    EXPECT_EQ(takeBegun(), "late old ");
    // Nor does a notice, even if a screen opens right after it.
    Manager.ShowInItsTurn([] { Note("new"); });
    // One frame lets the notice begin before Cave opens. Had the turn not been given back, the
    // second notice would wait forever.
    RunFrames(1);
    Open<CaveActivity>();
    Manager.ShowInItsTurn([] { Note("late"); });
    RunFrames(4);
    EXPECT_EQ(takeBegun(), "new late ");
}

TEST_F(ActivityManagerTest, EndsLessonsWithTheirScreen)
{
    // A reference into the tracker: assigning to it puts the game into another step of the lesson,
    // without telling listeners.
    TutorialStepId& step = _game.Get<TutorialTracker>().CurrentTutorialStep;
    const auto isShown = [this](const char* name) { return _game.World.Scenes().FindObject(name) != nullptr; };
    Open<HillActivity>();
    Manager.BlockPlayerInput(Shade::Dark);
    EXPECT_FALSE(isShown("ForcedInput")) << "Outside a lesson";
    step = TutorialStepId::FusionUnlockedGoToFusion;
    Manager.BlockPlayerInput(Shade::Dark);
    Manager.ShowCurrentTutorialStepStory();
    EXPECT_TRUE(isShown("ForcedInput") && isShown("Story"));
    Open<ForestActivity>();
    // The mask belongs to the screen on which it was requested and goes when another one opens.
    // The story belongs to the step of the lesson and may stay.
    EXPECT_FALSE(isShown("ForcedInput"));
    EXPECT_TRUE(isShown("Story")) << "It belongs to the current step";
    // The step changes first, so at the next change of screens the story no longer fits and is
    // removed.
    step = TutorialStepId::FusionPickFirstCard;
    Manager.ResumeParentActivity();
    EXPECT_FALSE(isShown("Story"));

    // A story with onDone stays, or the lesson would never go on.
    step = TutorialStepId::SecondBattleIntroduction;
    Manager.BlockPlayerInput(Shade::Dark);
    // The callback must run in the end, so neither the dialog nor the delivery may remove this
    // story or its mask.
    Manager.ShowCurrentTutorialStepStory([] { Note("told"); });
    Manager.ShowDialog<NotedDialog>();
    Deliver("gold");
    RunFrames(12);
    EXPECT_TRUE(isShown("ForcedInput") && isShown("Story"));
    // Ends the story as if the player had read it, and this is what calls the callback.
    Manager.EndStory();
    RunFrames(12);
    EXPECT_NE(TakeEvents().find("told"), std::string::npos);
    EXPECT_TRUE(Manager.IsDialogActive<NotedDialog>()) << "During a lesson deliveries wait for home";
    // With the end of the lesson the waiting delivery may begin. The bag opens although Hill, not
    // home, lies at the bottom and another dialog is open.
    step = TutorialStepId::None;
    RunFrames(12);
    EXPECT_TRUE(Manager.IsDialogActive<ClaimBagDialog>());

    // A restart drops all of it, including what opened while it was loading.
    step = TutorialStepId::SecondBattleIntroduction;
    // The callback would put up a mask and a story at the end of the opening of Cave, while the
    // restart is already requested. If they stayed, the new game would begin blocked by a lesson
    // of the old one.
    Manager.StartActivityAsync<CaveActivity>(nullptr, [&](CaveActivity&) {
        Manager.BlockPlayerInput(Shade::Dark);
        Manager.ShowCurrentTutorialStepStory([] { Note("told"); });
    });
    Manager.RestartWithActivityAsync<HillActivity>();
    RunFrames(24);
    EXPECT_FALSE(isShown("ForcedInput") || isShown("Story"));
    _game.Log.Take();
}

TEST_F(ActivityManagerTest, RemovesTheMaskOfALessonThatCantGoOn)
{
    const auto isMasked = [this] { return _game.World.Scenes().FindObject("ForcedInput") != nullptr; };
    auto& lesson = _game.Get<TutorialTracker>();
    lesson.CurrentTutorialStep = TutorialStepId::FusionPickFirstCard;
    Open<HillActivity>();
    Manager.BlockPlayerInput(Shade::Dark);
    Manager.GetFromStack<HillActivity>()->Weakness = "lesson";
    // The manager answers by calling the lesson step of the top screen, which throws. The mask
    // must go, or the player would be stuck with nothing that could be tapped.
    lesson.OnTutorialStepAdvanced.Fire();
    EXPECT_FALSE(isMasked()) << "The step has failed";
    EXPECT_EQ(_game.World.TakeErrors(), "Exception: Weak at lesson\n");

    // The target moves out of the screen, or is switched off.
    Manager.ShowNotEnoughGemsDialog();
    RunFrames(24);
    Engine::SceneObject& button = *_game.World.Scenes().FindObject("GenericButton");
    // Runs 60 frames, three seconds, before and after the act. The first wait shows that a mask
    // with a reachable target stays, so its removal afterwards is due to the act alone.
    const auto hide = [&](const std::function<void()>& act) {
        Manager.ForcePlayerTap(*Engine::Rectangle::Of(button), PointerDirection::Up, Shade::Dark);
        RunFrames(60);
        EXPECT_TRUE(isMasked());
        act();
        RunFrames(60);
        EXPECT_FALSE(isMasked());
    };
    hide([&] { button.SetLocalPosition({5000, 0, 0}); });
    // Back in view, so the second case begins with a target that can be reached, and only
    // switching it off can remove the mask.
    button.SetLocalPosition({});
    hide([&] { button.SetActive(false); });
    _game.Log.Take();
}

TEST_F(ActivityManagerTest, LetsGoOfWhatALessonAsksForAlsoBesideIt)
{
    _game.Get<TutorialTracker>().CurrentTutorialStep = TutorialStepId::FusionPickFirstCard;
    Open<HillActivity>();
    Manager.ShowNotEnoughGemsDialog();
    RunFrames(24);
    // The sprite shows whether the button looks pressed. Comparing the pointers is enough to tell
    // one sprite from another.
    const auto& button = *_game.World.Scenes().FindObject("GenericButton")->GetInChildren<QorButton>();
    const auto sprite = [&] { return button.ButtonImage()->GetSprite(); };
    const Engine::Sprite* const rest = sprite();
    Manager.ForcePlayerTap(button.Rectangle(), PointerDirection::Up, Shade::Dark);
    Engine::Finger finger(_game.World);
    finger.Press(button.Rectangle().WorldArea().Center());
    EXPECT_NE(sprite(), rest);
    // The finger leaves the button before it is lifted, so the tap that the lesson waits for on
    // release doesn't happen there. The mask must still pass the end of the press on, or the
    // button would keep its pressed look.
    finger.Move({5, 5});
    finger.Release();
    EXPECT_EQ(sprite(), rest);
}

TEST_F(ActivityManagerTest, BuysWhatThePlayerCanPay)
{
    using GameLogic::CurrencyType;
    Open<HillActivity>();
    const auto& player = _game.Get<GameProgressManager>();
    const auto gems = [&] { return player.CurrentProgress().Gems(); };
    // Searches the open dialogs for a button whose text contains the words and clicks the first
    // match. FAIL leaves only this lambda; the test itself runs on.
    const auto press = [this](const char* text) {
        for (const QorButton* button : _game.World.Scenes().FindObject("Dialogs")->GetAllInChildren<QorButton>()) {
            if (button->ButtonText() && button->ButtonText()->Text().find(text) != std::string::npos)
                return button->OnClick();
        }
        FAIL() << "There is no button " << text;
    };
    const int before = gems();
    // The gold costs 10 gems, so with fewer the first purchase would take the other path, tested
    // at the end.
    ASSERT_GE(before, 10);
    EXPECT_TRUE(Manager.IsBuyButtonInteractable(ProductOf("gold")));
    EXPECT_FALSE(Manager.IsBuyButtonInteractable(ProductOf("gems"))) << "There is no store";

    Manager.TryPurchasing(ProductOf("gold"), [] { Note("bought"); });
    RunFrames(12);
    ASSERT_TRUE(Manager.IsDialogActive<GemSpendConfirmationDialog>());
    // The price is taken only after the confirmation, not when the purchase is requested.
    EXPECT_EQ(gems(), before);
    TakeEvents();
    // The button to confirm carries the price as its text.
    press("10");
    EXPECT_EQ(gems(), before - 10);
    // The confirmation is closed first and the callback runs after that, so it finds Hill on top
    // and may open something itself.
    EXPECT_NE(TakeEvents().find("top=HillActivity bought"), std::string::npos);
    RunFrames(12);
    EXPECT_TRUE(Manager.IsDialogActive<ClaimBagDialog>());
    Manager.ResumeParentActivity();

    // Without enough gems, the dialog about them opens.
    while (gems() >= 10)
        _game.Get<GameProgressManager>().PurchaseProduct(ProductOf("gold")->Id);
    // The button stays usable even when the gems don't suffice, because pressing it is what leads
    // the player to the dialog about them.
    EXPECT_TRUE(Manager.IsBuyButtonInteractable(ProductOf("gold")));
    Manager.TryPurchasing(ProductOf("gold"), [] { Note("bought"); });
    RunFrames(3);
    EXPECT_TRUE(Manager.IsDialogActive<SimpleDialog>());
    EXPECT_EQ(TakeEvents().find("bought"), std::string::npos);
}

// Repeats the case of the back key with a server process and a progress that comes from it,
// instead of one put in by the fixture. The templates must therefore be added here again.
TEST(ActivityManager, GoesBackByKeyWhileThePlayerMayAct)
{
    const GameServer::ServerProcess server(*GameServer::MakeConfiguration(), {"--seasoned", "1"});
    // An empty folder without the credentials of KnownDevice, so the game has to get its account
    // from the server.
    const Engine::DataFolder device("");
    PlayedGame game(device, server.Port(), server.Pin(), ManagersWithoutScreens(), MainCanvas);
    game.World.AddFile("Activities/HillView.tree", "HillView + NotedView");
    game.World.AddFile("Activities/CaveView.tree", "CaveView + NotedView");
    auto& manager = game.Get<ActivityManager>();
    manager.StartActivityAsync<HillActivity>();
    manager.StartActivityAsync<CaveActivity>();
    game.PlayFor(1);
    ASSERT_TRUE(manager.ExistsInStack<CaveActivity>());
    // The first press closes Cave. The second finds only the root, which stays in the stack, so
    // the game asks to go into the background instead.
    PressBackIn(game);
    EXPECT_FALSE(manager.ExistsInStack<CaveActivity>());
    game.PlayFor(1);
    PressBackIn(game);
    EXPECT_TRUE(manager.ExistsInStack<HillActivity>());
    EXPECT_EQ(game.World.Part<Engine::Host>().Platform().BackgroundRequests, 1);
}
