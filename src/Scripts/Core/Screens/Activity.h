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

enum class ActivityStatus { Inactive, Suspended, Active };
ENUM_NAMES(ActivityStatus, Inactive, Suspended, Active)

/// What of the main menu lies over a screen.
enum class OverlayLayoutMode { Hidden, MainMenu };
ENUM_NAMES(OverlayLayoutMode, Hidden, MainMenu)

/// The base of every screen. The activity manager makes it when it is first opened and leads it through its life;
/// what the player sees is its view, the template "Activities/<Name>View". What it shows is set anew for each visit, by
/// whoever opens it.
class Activity : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(Activity, QorCore::QorBehaviour);

public:
    /// The manager sets it.
    ActivityStatus Status = ActivityStatus::Inactive;

    // What kind of screen it is.

    /// For logs.
    virtual std::string ActivityName() const;
    /// Hides everything beneath.
    virtual bool IsFullScreen() const { return true; }
    /// Takes the place of all other screens.
    virtual bool IsRootActivity() const { return false; }
    virtual Client::OverlayLayoutMode OverlayLayoutMode() const { return OverlayLayoutMode::Hidden; }
    /// What the canvas measures while the screen is open, in its units.
    virtual Engine::Vector2 ReferenceResolution() const { return {1080, 2160}; }
    virtual QorCore::PlaylistType PlaylistType() const { return QorCore::PlaylistType::SameAsPrevious; }
    virtual bool HasKeyboardInput() const { return false; }
    virtual bool HandlesServerWait() const { return false; }
    virtual bool PauseGameTime() const { return false; }
    /// Where the back key does not lead to the screen beneath.
    virtual bool BackActionPutsAppToBackground() const { return false; }
    /// What the back key does: a step back within the screen, or else the same as its cross. False when there is
    /// neither.
    virtual bool StepBack();
    /// Dialogs show themselves.
    virtual bool HasView() const { return true; }
    /// Whether to let go of it, asked after each transition.
    virtual bool ShouldUnload() const { return _transitionsUnused > 3; }

    /// What the screen and its view hear of during a visit, from its preparation on.
    Subscriptions Heard;

    // Its life, as the manager leads it. The failure of one step does not keep the next ones from happening.

    static Engine::Routine LoadViewTask(Engine::Handle<Activity> activity);
    void Prepare();
    /// Fetches what has to be on the device before the screen is shown.
    virtual Engine::Routine PredownloadContent()
    {
        return PredownloadAssetReferences(GetAssetReferencesForPredownload());
    }
    void Enter();
    /// It lies beneath others now. Some of it may still be seen.
    virtual void Suspend(bool isVisible);
    void Resume();
    void Leave();
    void OnActivityTransition();

    /// A lesson has come to its next step, or the screen opens during one.
    virtual void HandleTutorialStepIfNeeded() { }
    virtual void OnTutorialStepReset() { }

protected:
    void OnDestroy() override;

    // What a screen does at each step, besides what its view does.

    virtual void PrepareActivity() { }
    virtual QorCore::QorAssetCatalog::References GetAssetReferencesForPredownload() const;
    /// Before it is shown, whether it is entered or resumed.
    virtual void OnBeforeOpen() { }
    virtual void EnterActivity() { }
    virtual void ResumeActivity() { }
    virtual void LeaveActivity() { }

    static Engine::Routine PredownloadAssetReferences(QorCore::QorAssetCatalog::References references);

    /// Closes whatever lies on top, as a rule this screen.
    void ResumeParentActivity(std::function<void()> onConcluded = nullptr);

    ActivityViewBase* View() const { return _view.Get(); }

    Engine::Handle<Client::ActivityManager> ActivityManager;

private:
    void Call(void (Activity::*step)());
    void CallView(void (ActivityViewBase::*step)());
    void ShowView(bool isVisible);
    void ContinueLesson();

    /// Transitions in a row that found it closed.
    int _transitionsUnused = 0;
    /// For a visit that has not begun. Where a screen takes its own place, the last one ends only then.
    bool _isPrepared = false;
    Engine::Handle<ActivityViewBase> _view;
};

} // namespace Client
