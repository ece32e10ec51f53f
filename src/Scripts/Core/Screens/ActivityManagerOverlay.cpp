/*
 * Drives what lies above the screens: the main menu, the input mask and story of lessons, the
 * information box, notices and flying rewards. Lesson calls depend on the tutorial tracker's
 * current step, and the step of the last story is remembered so that a later screen can tell
 * whether that story is still the right one. Things the player did not ask for go through the show
 * queue. Rewards are held back from the visible counters first and released when they were
 * collected or have landed.
 */
#include "CommonUI/InformationBox/InformationBox.h"
#include "CommonUI/Styles/IconsConfiguration.h"
#include "CommonUI/Texts/Language.h"
#include "Core/AboveScreens/AnimationViewController.h"
#include "Core/AboveScreens/StoryOverlay.h"
#include "Core/AboveScreens/UiWaitInputBlockerViewController.h"
#include "Core/Connection/ServerConnector.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Tutorials/TutorialTracker.h"
#include "Engine/Text/Markup.h"
#include "Game/Common/MainMenu/OverlayController.h"
#include "Networking/Messages/NotificationMessages.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Components/ComponentExtension.h"
#include "Support/QorLog.h"

namespace Client {

using Engine::Handle;
using Engine::Rectangle;
using Engine::Routine;
using QorCore::TextKey;
using Support::QorLog;

// ---- The main menu -------------------------------------------------------------------------------------------------

void ActivityManager::InitializeOverlay()
{
    _overlayController->Init();
}

/// Dialogs keep the layout of the screen below.
void ActivityManager::UpdateOverlayLayout(const Activity& top)
{
    if (top.HasView())
        SetOverlayLayoutMode(top.OverlayLayoutMode());
}

void ActivityManager::SetOverlayLayoutMode(OverlayLayoutMode mode)
{
    _overlayController->UpdateOverlayLayout(mode);
}

// ---- Lessons -------------------------------------------------------------------------------------------------------

bool ActivityManager::IsBlockingAllowed() const
{
    // The methods that block or force input all ask this first. AllowAllPlayerInput does not, so a
    // mask can still be removed when the lesson is already over.
    if (_tutorialTracker->CurrentTutorialStep != TutorialStepId::None)
        return true;
    QorLog::Warn("Blocking player input is only allowed during tutorials!");
    return false;
}

void ActivityManager::BlockPlayerInput(Shade shade)
{
    if (IsBlockingAllowed())
        _forcedInputMask->ForceNoInput(shade);
}

void ActivityManager::BlockPlayerInputAndPoint(const Rectangle& target, PointerDirection direction, Shade shade,
    ForcedInputMask::Rectangles rectanglesToIncludeInMask)
{
    if (IsBlockingAllowed())
        _forcedInputMask->ForcePointTo(target, direction, shade, std::move(rectanglesToIncludeInMask));
}

void ActivityManager::ForcePlayerTap(const Rectangle& target, PointerDirection direction, Shade shade,
    ForcedInputMask::Rectangles rectanglesToIncludeInMask)
{
    if (IsBlockingAllowed())
        _forcedInputMask->ForceTap(target, direction, shade, std::move(rectanglesToIncludeInMask));
}

void ActivityManager::ForcePlayerDrag(const Rectangle& target, std::function<Engine::Vector2()> getDragEndPosition,
    std::function<bool(Engine::Vector2)> getDragEndValid, float dragHintDuration, Shade shade,
    ForcedInputMask::Rectangles rectanglesToIncludeInMask)
{
    if (IsBlockingAllowed()) {
        _forcedInputMask->ForceDrag(target, std::move(getDragEndPosition), std::move(getDragEndValid), dragHintDuration,
            shade, std::move(rectanglesToIncludeInMask));
    }
}

void ActivityManager::AllowAllPlayerInput()
{
    _forcedInputMask->StopForcing();
}

void ActivityManager::ShowCurrentTutorialStepStory(std::function<void()> onDone, const TextKey& customFormatText)
{
    const TutorialStepId step = _tutorialTracker->CurrentTutorialStep;
    if (step == TutorialStepId::None)
        QorLog::Warn("Tutorial stories are only allowed during tutorials!");
    // EndLessonOfOtherScreens compares this with the current step to decide whether the story on
    // screen is out of date.
    _storyStep = step;
    _storyOverlay->ShowTutorialStepStory(step, customFormatText, std::move(onDone));
}

void ActivityManager::EndStory()
{
    _storyOverlay->EndStory();
}

void ActivityManager::ResetStory()
{
    _storyOverlay->Reset();
}

void ActivityManager::TellAndAdvance(Activity& screen)
{
    // The input is blocked before the story opens, so the screen below can't be used while it is
    // told.
    BlockPlayerInput(Shade::Dark);
    ShowCurrentTutorialStepStory(Engine::WhileAlive(&screen, [this] {
        // Unblocking comes before advancing. The other way round, it would also remove a mask that
        // the next step sets up during the advance.
        AllowAllPlayerInput();
        _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    }));
}

void ActivityManager::LeavePlayerAlone()
{
    // Reset rather than EndStory, because onDone must not run here: in TellAndAdvance it would
    // advance the lesson.
    ResetStory();
    AllowAllPlayerInput();
}

void ActivityManager::ContinueLesson(Activity& screen)
{
    try {
        screen.HandleTutorialStepIfNeeded();
    } catch (...) {
        // The step may fail after it has blocked the input or opened its story, so both are undone
        // before the same exception goes on to the caller.
        LeavePlayerAlone();
        throw;
    }
}

bool ActivityManager::IsTeaching() const
{
    return _tutorialTracker->IsTeaching();
}

bool ActivityManager::IsStoryAwaited() const
{
    return _storyOverlay->IsAwaited();
}

void ActivityManager::EndLessonOfOtherScreens()
{
    // An awaited story keeps its mask as well, since its end is what carries the lesson on.
    if (IsStoryAwaited())
        return;
    AllowAllPlayerInput();
    // The mask goes in any case, but a story of the current step stays open. If the story was
    // shown for one step and the tracker has moved on to another, it is closed without its onDone.
    if (_storyStep != _tutorialTracker->CurrentTutorialStep)
        ResetStory();
}

// ---- Explanations and notices --------------------------------------------------------------------------------------

void ActivityManager::ShowInformationBox(const TextKey& title, const TextKey& message, const Rectangle& target)
{
    std::vector<InformationBoxContent> content {InformationBoxMessage {{message}}};
    // The title goes in front of the message. With an empty key there is no title entry at all,
    // rather than a blank one.
    if (title != TextKey())
        content.insert(content.begin(), InformationBoxTitle {{title}});
    _informationBox->Show({.Content = std::move(content), .TargetTransform = target});
}

void ActivityManager::ShowEntityInformation(const GameLogic::EntityConfigId& entity, const Rectangle& target)
{
    ShowInformationBox(Language::GetEntityName(entity), Language::GetEntityDescription(entity), target);
}

void ActivityManager::HideInformationBox()
{
    _informationBox->Dismiss();
}

void ActivityManager::ManuallySetUiWaitInputBlocker(bool isBlocked, bool showDimmer, const TextKey& text)
{
    _uiWaitInputBlocker->SetBlockerManually(isBlocked, showDimmer, text);
}

void ActivityManager::Initialize()
{
    QorBehaviour::Initialize();
    // The server can send a notice at any time. It is shown without queueing, so one that comes
    // too soon after another is dropped.
    _serverConnector->HandleMainServiceMessage<Networking::ShowLightweightNotification>([this](const auto& notice) {
        constexpr int Height = 300;
        // A message without parameters is treated like one with an empty list.
        Support::List<std::string> params = notice.Params.value_or(Support::List<std::string>());
        // Parameters may be names of players, whose markup must not count.
        std::transform(params.begin(), params.end(), params.begin(), Engine::PlainText);
        // A key without a text in the language is shown literally, and its parameters are then
        // ignored.
        ShowLightweightNotification(Language::HasText(notice.Key)
                ? TextKey::Format(notice.Key, {params.begin(), params.end()})
                : Language::Literal(notice.Key),
            Height);
    });
}

void ActivityManager::ShowLightweightNotification(const TextKey& message, int verticalOffset, bool allowQueueing)
{
    _animationView->ShowNotification(message, verticalOffset, allowQueueing);
}

void ActivityManager::ShowLightweightError(const std::string& errorCode)
{
    ShowLightweightNotification(Language::GetErrorKey(errorCode));
}

void ActivityManager::ShowAllianceLightweightError(const std::string& errorCode)
{
    ShowLightweightNotification(Language::GetAllianceErrorKey(errorCode));
}

// ---- What waits to be shown -----------------------------------------------------------------------------------------

void ActivityManager::ShowInItsTurn(std::function<void()> show, std::function<bool()> isStillTrue)
{
    // Without a canvas the request is dropped, and neither function is ever called.
    if (HasCanvas())
        _showQueue.Add({std::move(show), std::move(isStillTrue), nullptr});
}

void ActivityManager::ShowRewardInItsTurn(
    const GameLogic::Bag& reward, std::function<bool()> isStillTrue, std::function<void()> onCollect)
{
    // The reward is captured by value, because the dialog may open long after the caller's bag is
    // gone.
    const auto show = [this, reward, onCollect = std::move(onCollect)] {
        ShowClaimBagDialog(reward, {}, [this, onCollect] {
            // The queue is told first, so that whatever onCollect requests finds it done with this
            // reward.
            _showQueue.EndShown();
            QorCore::Fire(onCollect);
        });
    };
    // The reward is held back now, not when its dialog opens, so the counters don't give it away
    // while it waits. The queue entry takes over what HoldBack returns.
    _showQueue.Add({show, std::move(isStillTrue), _gameProgressManager->VisibleProgress().HoldBack(reward)});
}

// ---- Rewards -------------------------------------------------------------------------------------------------------

/// Does nothing when the source is gone by then.
static Routine LeaveLater(float delay, Handle<Rectangle> from, Routine flight)
{
    // The wait comes before the check because the source may be destroyed meanwhile. The task then
    // simply ends, and its finalizer still releases the reserved amount.
    co_yield QorCore::Task::WaitForSeconds(delay);
    if (from)
        co_yield std::move(flight);
}

void ActivityManager::StartFlyingEntitiesAnimation(const GameLogic::EntityConfigId& entity, int amount,
    const Rectangle& source, std::function<void()> onFinished, float delay)
{
    VisibleProgress& visible = _gameProgressManager->VisibleProgress();
    const bool isCounted = entity.AsCurrencyType() != GameLogic::CurrencyType::None;
    // Reserved before any delay: with 50 gems and a delay of 2 seconds, the counter leaves out the
    // 50 from the start. Entities that are no currency have no reserve and get slot -1.
    const int slot = isCounted ? visible.GetResourceReserveSlot(entity, amount) : -1;
    // Handles are made from mutable objects only. The source is not changed.
    const Handle<Rectangle> from = const_cast<Rectangle&>(source);
    // Gems have an animation of their own that is given the slot. Everything else flies as copies
    // of its icon to the target for that entity.
    Routine flight = entity.Is(GameLogic::CurrencyType::Gems)
        ? _animationView->AnimateGems(amount, slot, from, 0.6f, 1)
        : _animationView->AnimateFlyingSprites(IconsConfiguration::GetEntityIcon(entity), amount, 0.8f, from,
            _animationView->GetAnimationTarget(entity), nullptr);
    // A delay of zero or less starts the flight directly.
    if (delay > 0)
        flight = LeaveLater(delay, from, std::move(flight));
    // The release belongs to the finalizer and not to the animation, so it also covers a flight
    // that LeaveLater gave up. The progress manager is captured as a handle and checked, as it may
    // be gone by the time the task ends.
    QorCore::StartTask(*this, "FlyingEntities", std::move(flight))
        ->AddFinalizer([player = _gameProgressManager, entity, isCounted, slot, onFinished] {
            // Runs for every entity, counted or not, and while the amount is still held back from
            // the counter.
            if (onFinished)
                onFinished();
            if (isCounted && player)
                player->VisibleProgress().ReleaseResource(entity, slot);
        });
}

} // namespace Client
