/*
 * Shows short notices that rise and fade, each on its own copy of a template. Queued notices play
 * one after another: the first starts at once, and the end of each starts the next until the queue
 * is empty. The others skip the queue and are limited only by the time since the last of their
 * kind, so they can overlap a queued one. Both ways meet in the second ShowNotification, which
 * makes the copy and starts its animation as a task.
 */
#include "AnimationViewController.h"

#include "CommonUI/LightweightNotification.h"
#include "CommonUI/ScreenUtils.h"
#include "Core/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Time/TimeProvider.h"

namespace Client {

using Engine::Handle;
using Engine::Rectangle;
using Engine::Routine;
using QorCore::StartTask;
using QorCore::Task;

DESCRIBE_CLASS(AnimationViewController)
{
    describe.Field("parent", &AnimationViewController::_animationParent)
        .Field("notice", &AnimationViewController::_notificationTemplate)
        .Field("noticeRise", &AnimationViewController::_notificationCurve)
        .Field("noticeFade", &AnimationViewController::_notificationFadeCurve)
        .Field("noticeStart", &AnimationViewController::_notificationStartPos)
        .Field("noticeDistance", &AnimationViewController::_notificationMoveDistance)
        .Field("noticeDuration", &AnimationViewController::_notificationDuration)
        .Inject("progressManager", &AnimationViewController::_gameProgressManager);
}

void AnimationViewController::OnWake()
{
    QorBehaviour::OnWake();
    ScreenUtils::SetSafeAreaPaddingVertical(*Rectangle::Of(Object()));
}

// ---- Notices -------------------------------------------------------------------------------------------------------

void AnimationViewController::ShowNotification(const QorCore::TextKey& key, int verticalOffset, bool allowQueuing)
{
    if (allowQueuing) {
        _queuedNotifications.push({key, verticalOffset});
        // While a notice from the queue is showing, the new one just waits, as the finalizer of
        // the running one will fetch it.
        if (!_queuedNotificationActive)
            ShowNextNotificationFromQueue();
        return;
    }
    const double now = QorCore::TimeProvider::Instance().SecondsSinceStartup();
    // A dropped notice doesn't move the timestamp. After one at 10.0 seconds, one at 10.6 is
    // dropped and one at 11.0 is shown.
    if (now - _lastImmediateNotificationTimestamp < 1)
        return;
    _lastImmediateNotificationTimestamp = now;
    ShowNotification({key, verticalOffset}, false);
}

void AnimationViewController::ShowNextNotificationFromQueue()
{
    // The flag falls only when the queue is found empty, which lets the next queued notice start
    // the chain again.
    _queuedNotificationActive = !_queuedNotifications.empty();
    if (!_queuedNotificationActive)
        return;
    // Copied, because pop destroys the front element.
    const NotificationDefinition next = _queuedNotifications.front();
    _queuedNotifications.pop();
    ShowNotification(next, true);
}

void AnimationViewController::ShowNotification(const NotificationDefinition& definition, bool fromQueue)
{
    LightweightNotification& notification = Copy(*_notificationTemplate, &Object());
    notification.SetKey(definition.NotificationKey);
    StartTask(*this, AnimateNotification(notification, definition.VerticalOffset, fromQueue), {_tagNotifications});
}

Routine AnimationViewController::AnimateNotification(
    Handle<LightweightNotification> notification, int verticalOffset, bool fromQueue)
{
    // The queue moves on only through this finalizer. It holds handles and tests them, since the
    // notice or this controller may be gone by the time it runs.
    Task::Current().AddFinalizer([self = Handle(this), notification, fromQueue] {
        if (notification)
            Destroy(&notification->Object());
        if (fromQueue && self)
            self->ShowNextNotificationFromQueue();
    });
    const float start = _notificationStartPos + float(verticalOffset);
    co_yield Task::GenericTween(_notificationDuration, [this, notification, start](float phase) {
        // The clamp keeps a curve that overshoots from carrying the notice past its distance. With
        // a start of -100, an offset of 20, a distance of 50 and a curve value of 0.5, the height
        // is -80 + 25 = -55.
        const float way = std::clamp(_notificationCurve.Evaluate(phase), 0.0f, 1.0f);
        notification->Object().SetLocalPosition({0, start + _notificationMoveDistance * way, 0});
        // The fade curve gives the transparency: 0 is fully visible and 1 is invisible.
        notification->SetAlpha(1 - _notificationFadeCurve.Evaluate(phase));
    });
}

// ---- Rewards -------------------------------------------------------------------------------------------------------

Rectangle* AnimationViewController::GetAnimationTarget(const GameLogic::EntityConfigId&) const
{
    return nullptr;
}

Routine AnimationViewController::AnimateGems(int, int, Handle<Rectangle>, float, float)
{
    co_return;
}

Routine AnimationViewController::AnimateFlyingSprites(Handle<Engine::Sprite>, int, float, Handle<Rectangle>,
    Handle<Rectangle>, Handle<FlyingParticlesUi>, Engine::Vector2)
{
    co_return;
}

} // namespace Client
