#pragma once

#include "Core/AboveScreens/ForcedInputMask.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "Core/Screens/Activity.h"
#include "Core/Screens/EntryPoints.h"
#include "Core/Screens/ShowQueue.h"
#include "Core/Tutorials/TutorialStepId.h"
#include "Engine/Core/Event.h"
#include "Engine/Interface/Canvas.h"
#include "QorCore/Audio/SoundReferences.h"

#include <unordered_map>

namespace Engine {

class Rectangle;

} // namespace Engine

namespace Client {

class AnalyticsManager;
class AnimationViewController;
class CrashDetection;
class GameProgressManager;
class InAppPurchasesManager;
class InformationBox;
class OnboardingTracker;
class OverlayController;
class ServerConnector;
class StoryOverlay;
class TutorialTracker;
class UiWaitInputBlockerViewController;

/// Owns the stack of screens and dialogs. Transitions run one after another and take some frames each, since they may
/// load a screen; closing the top happens at once.
///
/// Screens stay loaded for a few transitions after they were closed.
class ActivityManager final : public QorCore::QorBehaviour, public EntryPoints {
    DESCRIBED_CLASS(ActivityManager, QorCore::QorBehaviour);

public:
    ActivityManager() : EntryPoints(*this) { }

    template <typename T> using Action = std::function<void(T&)>;

    /// Opens a screen on top of the others, or in their place if it is a root. Calls configure before the screen is
    /// prepared and conclude after it was entered.
    template <std::derived_from<Activity> T>
    void StartActivityAsync(Action<T> configure = nullptr, Action<T> conclude = nullptr)
    {
        StartTransition(Transition::To(std::move(configure), std::move(conclude)));
    }
    /// The same for the root screen of a restart. Whatever else is requested until it has opened is dropped.
    template <std::derived_from<Activity> T>
    void RestartWithActivityAsync(Action<T> configure = nullptr, Action<T> conclude = nullptr)
    {
        Transition restart = Transition::To(std::move(configure), std::move(conclude));
        restart.IsRestart = true;
        StartTransition(std::move(restart));
    }

    /// Closes the top of the stack, but never the last screen.
    void ResumeParentActivity(std::function<void()> onConcluded = nullptr);
    void PopAllActivities();
    /// The same, and destroys all loaded screens.
    void UnloadAllActivities();

    bool Started() const { return !_activityStack.empty(); }
    /// False in tests without a main canvas.
    bool HasCanvas() const { return bool(_canvasScaler); }
    /// Whether a screen or dialog was requested that is not on the stack yet.
    bool IsOpening() const;
    /// The same for screens only.
    bool IsScreenOpening() const;
    /// Whether the screen of a restart is still to open.
    bool IsRestarting() const;
    /// The top of the stack, or null while it is empty.
    Activity* CurrentActivity() const { return _activityStack.empty() ? nullptr : _activityStack.back().Get(); }
    /// Whether the home screen is on top, with no dialog over it.
    bool IsAtHome() const;
    /// The lowest one of that class or a derived one; null if there is none.
    template <typename T> T* GetFromStack() const;
    /// Whether one of these classes is there.
    template <typename... T> bool ExistsInStack() const { return (GetFromStack<T>() || ...); }
    /// Whether any screen on the stack asks for it.
    bool PauseGameTime() const;

    /// Fired with the new top after each change of the stack.
    Engine::Event<Activity&> ActivityChanged;
    /// Fired before the reconnect screen opens.
    Support::Event<> OnReconnect;

    // The layers above all screens.

    /// Called once by the start-up sequence.
    void InitializeOverlay();
    /// For a screen that changes its layout while it is open.
    void SetOverlayLayoutMode(OverlayLayoutMode mode);
    Client::OverlayController& OverlayController() const { return *_overlayController; }

    // Input control for lessons. Outside a lesson only AllowAllPlayerInput has an effect.

    void BlockPlayerInput(Shade shade);
    void BlockPlayerInputAndPoint(const Engine::Rectangle& target, PointerDirection direction, Shade shade,
        ForcedInputMask::Rectangles rectanglesToIncludeInMask = {});
    void ForcePlayerTap(const Engine::Rectangle& target, PointerDirection direction, Shade shade,
        ForcedInputMask::Rectangles rectanglesToIncludeInMask = {});
    /// Positions are in screen coordinates.
    void ForcePlayerDrag(const Engine::Rectangle& target, std::function<Engine::Vector2()> getDragEndPosition,
        std::function<bool(Engine::Vector2)> getDragEndValid, float dragHintDuration, Shade shade,
        ForcedInputMask::Rectangles rectanglesToIncludeInMask = {});
    void AllowAllPlayerInput();

    /// Shows the story of the lesson's current step. Without onDone it stays open until EndStory.
    void ShowCurrentTutorialStepStory(
        std::function<void()> onDone = nullptr, const QorCore::TextKey& customFormatText = {});
    void EndStory();
    /// Closes it without calling onDone.
    void ResetStory();
    /// For a screen's lesson: shows the story with all input blocked, then advances the lesson.
    void TellAndAdvance(Activity& screen);

    /// Shows a box beside the target.
    void ShowInformationBox(
        const QorCore::TextKey& title, const QorCore::TextKey& message, const Engine::Rectangle& target);
    /// The same with the name and description of an entity.
    void ShowEntityInformation(const GameLogic::EntityConfigId& entity, const Engine::Rectangle& target);
    void HideInformationBox();
    /// For boxes with more than a text.
    Client::InformationBox& InformationBox() const { return *_informationBox; }
    /// Blocks all input, on top of the block while the server is awaited.
    void ManuallySetUiWaitInputBlocker(bool isBlocked, bool showDimmer = false, const QorCore::TextKey& text = {});

    /// A line of text that rises and fades. One that may not queue is dropped when it comes within a second of the last
    /// one.
    void ShowLightweightNotification(
        const QorCore::TextKey& message, int verticalOffset = 0, bool allowQueueing = false);
    void ShowLightweightError(const std::string& errorCode);
    void ShowAllianceLightweightError(const std::string& errorCode);
    /// Lets a reward fly from the source to its counter. The counter leaves it out until it lands. The delay is in
    /// seconds.
    void StartFlyingEntitiesAnimation(const GameLogic::EntityConfigId& entity, int amount,
        const Engine::Rectangle& source, std::function<void()> onFinished = nullptr, float delay = 0);

    // What the player is shown without having asked for it.

    /// Shows something as soon as nothing is in its way, wherever the player is. A restart may delay it; it is dropped
    /// if isStillTrue is false by then.
    void ShowInItsTurn(std::function<void()> show, std::function<bool()> isStillTrue = nullptr);
    /// Whether that would be at once.
    bool IsTurnFree() const { return _showQueue.IsFree(); }
    /// The same for a reward that the player owns already. The counters leave it out until it is collected.
    void ShowRewardInItsTurn(const GameLogic::Bag& reward, std::function<bool()> isStillTrue = nullptr,
        std::function<void()> onCollect = nullptr);
    /// For the next time that the player is at home. The newest one is shown first.
    void AddPendingHomeScreenDialog(std::function<void()> show) { _showQueue.AddForHome(std::move(show)); }
    bool HasPendingHomeScreenDialogs() const { return _showQueue.HasAnyForHome(); }
    /// Shows one of them.
    void ShowPendingHomeScreenDialogs() { _showQueue.ShowNextForHome(); }
    /// False while something else is about to open there. The lesson is then continued afterwards.
    bool MayBeginLessonAtHome() { return _showQueue.MayBeginLessonAtHome(); }
    /// Drops what is still to be shown to the player, and closed screens with what they wrote there.
    void ForgetPlayer();

    // Dialogs, loaded by the name of their class. A missing template throws.

    template <std::derived_from<AbstractDialog> T>
    void ShowDialog(DialogType type = DialogType::Normal, Action<T> configure = nullptr,
        RevealAnimation reveal = RevealAnimation::Scale)
    {
        ShowDialog(T::Class(), type, ForAny<AbstractDialog>(std::move(configure)), reveal, 0);
    }
    /// Loads the template ahead of time.
    template <std::derived_from<AbstractDialog> T> Engine::Routine LoadDialog()
    {
        return LoadDialog(this, &T::Class());
    }
    /// Whether a dialog of exactly that class is on top.
    template <std::derived_from<AbstractDialog> T> bool IsDialogActive() const
    {
        return IsDialogActive(CurrentActivity(), T::Class());
    }
    /// The same for the whole stack: others may lie over it.
    template <std::derived_from<AbstractDialog> T> bool IsDialogOpen() const { return IsDialogOpen(T::Class()); }
    bool IsAnyDialogActive() const;
    bool IsOnTop(const AbstractDialog& dialog) const;
    /// Closes the dialog once it is on top of the stack again.
    void CloseOnceOnTop(AbstractDialog& dialog);

    void ShowSimpleDialog(const SimpleDialogInfo& info);

    void SendToBackground();
    /// For failures after which the game can't go on: quits it in the next frame.
    void Crash(const std::string& message, const std::exception_ptr& exception);

    bool IsTeaching() const;
    /// Whether a lesson goes on when the story on screen ends.
    bool IsStoryAwaited() const;
    /// For activities: ends input control and stories that a lesson began on another screen, unless the lesson waits
    /// for the story's end.
    void EndLessonOfOtherScreens();
    /// Calls the screen's lesson step. When that fails, the input mask is removed, or the player could touch nothing.
    void ContinueLesson(Activity& screen);
    /// For activities: makes their view, inactive. Full screens are drawn below the main menu, others above it.
    ActivityViewBase& AddView(const ActivityViewBase& view, bool isFullScreen);
    /// For activities: the parent of open dialogs.
    Engine::SceneObject& DialogsTransform() const { return *_dialogsTransform; }
    int HighestDialogPriority() const;

    void Initialize() override;

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    friend class EntryPoints;

    struct Transition {
        const Engine::ClassInfo* ActivityClass = nullptr;
        Action<Activity> Configure;
        Action<Activity> Conclude;
        bool IsRestart = false;
        /// Whether its activity is on the stack.
        bool IsDone = false;

        template <typename T> static Transition To(Action<T> configure, Action<T> conclude)
        {
            return {&T::Class(), ForAny<Activity>(std::move(configure)), ForAny<Activity>(std::move(conclude))};
        }
    };

    template <typename Any, typename T> static Action<Any> ForAny(Action<T> action)
    {
        if (!action)
            return nullptr;
        return [action = std::move(action)](Any& object) { action(static_cast<T&>(object)); };
    }

    void StartTransition(Transition transition);
    Engine::Routine StartActivityTask(Support::Ref<Transition> transition);
    void EndTransition(const Support::Ref<Transition>& transition);
    bool AreScreensChanging() const;

    Activity& GetActivity(const Engine::ClassInfo& activityClass);
    void Push(Engine::Handle<Activity> activity, Transition& transition);
    Activity& PopTopActivity();
    void UpdateOverlayLayout(const Activity& top);
    void SuspendAndHideOtherActivitiesIfNeeded(bool isCovered, bool isUnderView);
    void UpdateLoadedActivities();
    void HandleBackAction();

    struct LoadedDialog {
        Engine::Handle<AbstractDialog> Template;
        /// Number of transitions in a row in which it was not shown.
        int TransitionsUnused = 0;
    };
    void ShowDialog(const Engine::ClassInfo& dialogClass, DialogType type, const Action<AbstractDialog>& configure,
        RevealAnimation reveal, int priority);
    AbstractDialog& InstantiateDialog(const Engine::ClassInfo& dialogClass);
    static Engine::Routine LoadDialog(Engine::Handle<ActivityManager> self, const Engine::ClassInfo* dialogClass);
    void KeepDialog(const Engine::ClassInfo& dialogClass, AbstractDialog* dialog);
    static bool IsDialogActive(const Activity* activity, const Engine::ClassInfo& dialogClass);
    bool IsDialogOpen(const Engine::ClassInfo& dialogClass) const;
    void UpdateLoadedDialogs(const Activity* activity);

    bool IsBlockingAllowed() const;
    /// Ends a lesson's story and input control.
    void LeavePlayerAlone();

    void Track(const std::string& operation, const Activity* oldActivity, const Activity& newActivity);

    /// From bottom to top.
    std::vector<Engine::Handle<Activity>> _activityStack;
    /// Components of this object, whether on the stack or not.
    std::vector<Engine::Handle<Activity>> _loadedActivities;
    std::unordered_map<const Engine::ClassInfo*, LoadedDialog> _loadedDialogs;
    /// In the order in which they were requested. The first one is running.
    std::vector<Support::Ref<Transition>> _transitions;
    ShowQueue _showQueue {*this};
    /// The step whose story was shown last.
    TutorialStepId _storyStep {};
    /// The screen of the last restart.
    Engine::Handle<Activity> _restartActivity;
    /// Shows the reason for the restart; empty once it was shown.
    std::function<void()> _restartDialog;
    /// When a screen was last requested, opened or closed, in unscaled seconds.
    double _lastChangeTime = -1;

    // Parts of the main canvas. Views are its direct children: full screens below the overlay, others below the
    // dialogs.

    Engine::Handle<Engine::CanvasScaler> _canvasScaler;
    Engine::Handle<Engine::SceneObject> _overlay;
    Engine::Handle<Engine::SceneObject> _dialogsTransform;
    Engine::Handle<Client::InformationBox> _informationBox;
    Engine::Handle<Client::OverlayController> _overlayController;
    Engine::Handle<AnimationViewController> _animationView;
    Engine::Handle<UiWaitInputBlockerViewController> _uiWaitInputBlocker;
    Engine::Handle<ForcedInputMask> _forcedInputMask;
    Engine::Handle<StoryOverlay> _storyOverlay;
    /// Inactive parents, so that what is created under them does not wake.
    Engine::Handle<Engine::SceneObject> _instantiatedViewsInactiveTransform;
    Engine::Handle<Engine::SceneObject> _instantiatedDialogsInactiveTransform;

    QorCore::RequiredUiSfxVariantReference _productReceivedSound;

    Engine::Handle<AnalyticsManager> _analyticsManager;
    Engine::Handle<CrashDetection> _crashDetection;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<InAppPurchasesManager> _inAppPurchasesManager;
    Engine::Handle<ServerConnector> _serverConnector;
    Engine::Handle<OnboardingTracker> _onboardingTracker;
    Engine::Handle<TutorialTracker> _tutorialTracker;
};

template <typename T> T* ActivityManager::GetFromStack() const
{
    for (const auto& activity : _activityStack) {
        if (T* const found = dynamic_cast<T*>(activity.Get()))
            return found;
    }
    return nullptr;
}

} // namespace Client
