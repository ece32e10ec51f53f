#pragma once

#include "CommonUI/Subscriptions.h"
#include "Engine/Core/Routine.h"
#include "Engine/Math/Vector2.h"
#include "QorCore/AssetReferences/QorAssetCatalog.h"
#include "QorCore/Audio/QorAudio.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"

namespace Client {

class ActivityManager;
class ActivityViewBase;
class OverlayMainMenu;

DEFINE_ENUM(ActivityStatus, Inactive, Suspended, Active);

/// How much of the main menu is shown over a screen.
DEFINE_ENUM(OverlayLayoutMode, Hidden, MainMenu);

/// The base of every screen. The activity manager creates it when it is first opened and calls its steps. What the
/// player sees is its view, the template "Activities/<Name>View". A screen is reused, so whoever opens it configures
/// everything that it depends on.
class Activity : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(Activity, QorCore::QorBehaviour);

public:
    /// Set by the activity manager.
    ActivityStatus Status = ActivityStatus::Inactive;

    // What kind of screen it is.

    virtual std::string ActivityName() const;
    /// Hides the screens below.
    virtual bool IsFullScreen() const { return true; }
    /// Closes all other screens when it opens.
    virtual bool IsRootActivity() const { return false; }
    virtual Client::OverlayLayoutMode OverlayLayoutMode() const { return OverlayLayoutMode::Hidden; }
    /// Size of the canvas while the screen is open, in its units.
    virtual Engine::Vector2 ReferenceResolution() const { return {1080, 2160}; }
    virtual QorCore::PlaylistType PlaylistType() const { return QorCore::PlaylistType::SameAsPrevious; }
    virtual bool HasKeyboardInput() const { return false; }
    virtual bool HandlesServerWait() const { return false; }
    virtual bool PauseGameTime() const { return false; }
    /// Whether the back key leaves the game instead of closing the screen.
    virtual bool BackActionPutsAppToBackground() const { return false; }
    /// False for dialogs, which have a template of their own.
    virtual bool HasView() const { return true; }
    /// Whether to destroy it. Asked after each transition.
    virtual bool ShouldUnload() const { return _transitionsUnused > 3; }

    /// Subscriptions of the screen and its view. They end with the visit.
    Subscriptions Heard;

    // The steps of its life, called by the activity manager. A failure in one doesn't keep the next ones from being
    // called.

    static Engine::Routine LoadViewTask(Engine::Handle<Activity> activity);
    void Prepare();
    /// Downloads what the screen needs before it is shown.
    virtual Engine::Routine PredownloadContent()
    {
        return PredownloadAssetReferences(GetAssetReferencesForPredownload());
    }
    void Enter();
    /// Another screen or dialog has opened above it. It may still be partly visible.
    virtual void Suspend(bool isVisible);
    void Resume();
    void Leave();
    void OnActivityTransition();
    /// Unloads it at the next transition unless it is open then.
    void Expire() { _transitionsUnused = INT16_MAX; }

    /// Called when a lesson reaches its next step, and when the screen opens during a lesson.
    virtual void HandleTutorialStepIfNeeded() { }
    virtual void OnTutorialStepReset() { }

protected:
    void OnDestroy() override;

    // What a screen adds to each step.

    virtual void PrepareActivity() { }
    virtual QorCore::QorAssetCatalog::References GetAssetReferencesForPredownload() const;
    /// Before the screen is entered or resumed.
    virtual void OnBeforeOpen() { }
    virtual void EnterActivity() { }
    virtual void ResumeActivity() { }
    virtual void LeaveActivity() { }

    static Engine::Routine PredownloadAssetReferences(QorCore::QorAssetCatalog::References references);

    /// Closes the top of the stack, which is usually this screen.
    void ResumeParentActivity(std::function<void()> onConcluded = nullptr);

    ActivityViewBase* View() const { return _view.Get(); }
    OverlayMainMenu& MainMenuOverlay() const;

    Engine::Handle<Client::ActivityManager> ActivityManager;

private:
    void Call(void (Activity::*step)());
    void CallView(void (ActivityViewBase::*step)());
    void ShowView(bool isVisible);
    void ContinueLesson();

    /// Number of transitions in a row in which it was closed.
    int _transitionsUnused = 0;
    /// Prepared for a visit that has not begun. When a screen replaces itself, its last visit ends only after this.
    bool _isPrepared = false;
    Engine::Handle<ActivityViewBase> _view;
};

} // namespace Client
