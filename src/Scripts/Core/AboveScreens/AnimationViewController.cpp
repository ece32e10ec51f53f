/*
 * Shows short notices and lets rewards fly across the screen, each as a task on the controller. A
 * routine registers its cleanup as a finalizer of its own task before it first waits, so that the
 * copied objects are removed when the task ends. Queued notices form a chain: the finalizer of one
 * starts the next. Flying particles outlive their routine for a while, so their finalizer only
 * schedules the removal. Gems also change the visible reserve in the progress manager.
 */
#include "Core/AboveScreens/AnimationViewController.h"

#include "CommonUI/CommonUtils.h"
#include "CommonUI/Layout/ScreenUtils.h"
#include "CommonUI/Particles/FlyingParticlesUi.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Data/Describe.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Time/TimeProvider.h"

namespace Client {

using namespace GameLogic;
using Engine::Handle;
using Engine::Rectangle;
using Engine::Routine;
using QorCore::StartTask;
using QorCore::Task;

DESCRIBE_CLASS(AnimationViewController)
{
    describe.Field("parent", &AnimationViewController::_animationParent)
        .Field("gems", &AnimationViewController::_gemsTarget)
        .Field("gold", &AnimationViewController::_goldTarget)
        .Field("energy", &AnimationViewController::_energyTarget)
        .Field("shop", &AnimationViewController::_shopTarget)
        .Field("collection", &AnimationViewController::_collectionTarget)
        .Field("gemParticles", &AnimationViewController::_gemParticle)
        .Field("particles", &AnimationViewController::_itemCollectionParticles)
        .Field("notice", &AnimationViewController::_notificationTemplate)
        .Field("noticeRise", &AnimationViewController::_notificationCurve)
        .Field("noticeFade", &AnimationViewController::_notificationFadeCurve)
        .Field("noticeStart", &AnimationViewController::_notificationStartPos)
        .Field("noticeDistance", &AnimationViewController::_notificationMoveDistance)
        .Field("noticeDuration", &AnimationViewController::_notificationDuration)
        .Inject("progressManager", &AnimationViewController::_gameProgressManager);
}

DESCRIBE_CLASS(LightweightNotification)
{
    describe.Field("text", &LightweightNotification::_text).Requires<Engine::CanvasGroup>();
}

void AnimationViewController::OnWake()
{
    QorBehaviour::OnWake();
    ScreenUtils::SetSafeAreaPaddingVertical(*Rectangle::Of(Object()));
}

// ---- Notices -------------------------------------------------------------------------------------------------------

void AnimationViewController::ShowNotification(const QorCore::TextKey& key, int verticalOffset, bool allowQueuing)
{
    // Only the first notice of an idle queue is started here. While one is showing, the new one
    // just waits for the finalizer in RemoveAfterwards to reach it.
    if (allowQueuing) {
        _queuedNotifications.push({key, verticalOffset});
        if (!_queuedNotificationActive)
            ShowNextNotificationFromQueue();
        return;
    }
    const double now = QorCore::TimeProvider::Instance().SecondsSinceStartup();
    // A dropped notice leaves the timestamp alone, so a steady stream still shows about one a
    // second: after one at 5.0, those at 5.4 and 5.9 are dropped and one at 6.0 appears.
    if (now - _lastImmediateNotificationTimestamp < 1)
        return;
    _lastImmediateNotificationTimestamp = now;
    ShowNotification({key, verticalOffset}, false);
}

void AnimationViewController::ShowNextNotificationFromQueue()
{
    // The flag stays true from the first notice until the queue is found empty, which keeps queued
    // notices from overlapping.
    _queuedNotificationActive = !_queuedNotifications.empty();
    if (!_queuedNotificationActive)
        return;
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

void AnimationViewController::RemoveAfterwards(Handle<LightweightNotification> notification, bool fromQueue)
{
    // Must be called from within the routine that shows the notice, since it attaches to whichever
    // task is current. Without the call for the next notice the flag would stay set and the queue
    // would stall.
    Task::Current().AddFinalizer([self = Handle(this), notification, fromQueue] {
        // The old notice goes first, so that the next one doesn't appear on top of it.
        if (notification)
            Destroy(&notification->Object());
        if (fromQueue && self)
            self->ShowNextNotificationFromQueue();
    });
}

Routine AnimationViewController::AnimateNotification(
    Handle<LightweightNotification> notification, int verticalOffset, bool fromQueue)
{
    RemoveAfterwards(notification, fromQueue);
    const float start = _notificationStartPos + float(verticalOffset);
    co_yield Task::GenericTween(_notificationDuration, [this, notification, start](float phase) {
        // The clamp keeps a curve that overshoots from carrying the notice past its distance. With
        // a start of 120 and a distance of 80, a way of 0.5 puts it at 160.
        const float way = std::clamp(_notificationCurve.Evaluate(phase), 0.0f, 1.0f);
        notification->Object().SetLocalPosition({0, start + _notificationMoveDistance * way, 0});
        notification->SetAlpha(1 - _notificationFadeCurve.Evaluate(phase));
    });
}

Routine AnimationViewController::AnimateMissionCompleteNotification(
    Handle<LightweightNotification> notification, bool fromQueue)
{
    constexpr float Duration = 1.9f;
    // With fromQueue set, the end of the wait also moves the queue on, as for an ordinary notice.
    RemoveAfterwards(notification, fromQueue);
    co_yield Task::WaitForSeconds(Duration);
}

// ---- Rewards -------------------------------------------------------------------------------------------------------

Rectangle* AnimationViewController::GetAnimationTarget(const EntityConfigId& entity) const
{
    // Energy has a type of its own and must be tested before the next check, which sends
    // everything that is no currency to the collection.
    if (entity.Holds<EnergyType>())
        return _energyTarget.Get();
    if (!entity.Holds<CurrencyType>())
        return _collectionTarget.Get();
    switch (entity.AsCurrencyType()) {
    case CurrencyType::Gems:
        return _gemsTarget.Get();
    case CurrencyType::Gold:
        return _goldTarget.Get();
    case CurrencyType::BasicCommonCardToken:
    case CurrencyType::BasicUncommonCardToken:
    case CurrencyType::BasicRareCardToken:
        return _shopTarget.Get();
    // Null is a valid answer: AnimateFlyingSprites then shows nothing and only waits.
    default:
        return nullptr;
    }
}

int AnimationViewController::AmountToParticleCount(int amount, bool gems)
{
    // The power lets the count grow much more slowly than the amount. 1000 gems give 24 particles,
    // and 1000 of anything else give 7.
    const double count = std::nearbyint(std::pow(double(amount), gems ? 0.46 : 0.28));
    // Small amounts of gems get one particle each, up to 10, so 3 gems give 3 and 100 give 10
    // although the power yields 8. Other rewards show at least 5, even for an amount of 1.
    return std::max(gems ? std::min(amount, 10) : 5, int(count));
}

FlyingParticlesUi& AnimationViewController::MakeParticles(const FlyingParticlesUi& particlesTemplate,
    Engine::SceneObject& parent, Engine::Vector3 source, Handle<Rectangle> target)
{
    FlyingParticlesUi& particles = Copy(particlesTemplate, &parent);
    particles.Object().SetPosition(source);
    particles.SetTarget(target);
    return particles;
}

void AnimationViewController::DestroyAfterFlight(Handle<FlyingParticlesUi> particles, float seconds)
{
    const auto destroy = [particles] {
        if (particles)
            Destroy(&particles->Object());
    };
    // The delay needs a task on the controller. If that is gone or inactive, the particles are
    // destroyed at once instead of being left behind.
    Task::Current().AddFinalizer([self = Handle(this), destroy, seconds] {
        if (self && self->Object().IsActive())
            StartTask(*self, Task::ExecuteDelayedAction(seconds, destroy));
        else
            destroy();
    });
}

Routine AnimationViewController::AnimateGems(
    int amount, int reserveSlot, Handle<Rectangle> source, float duration, float startScale)
{
    const Handle<FlyingParticlesUi> gems
        = MakeParticles(*_gemParticle, *_animationParent, source->WorldArea().Center(), _gemsTarget);
    // Registered before the first wait, so the cleanup is in place during both tweens.
    DestroyAfterFlight(gems, duration + 2);
    gems->ParticleLifeTime = duration;
    gems->Emit(duration, AmountToParticleCount(amount, true), startScale);
    // The source may move.
    co_yield Task::GenericTweenUnscaled(duration, [gems, source](float) {
        if (gems && source)
            gems->Object().SetPosition(source->WorldArea().Center());
    });
    // A particle lives as long as the emission lasts, so the first gems land when this second
    // phase begins and the last ones when it ends. The reserve shrinks in step: of 100 gems, 75
    // are still held back at phase 0.25 and none at 1.
    co_yield Task::GenericTweenUnscaled(duration, [this, amount, reserveSlot](float phase) {
        const int flying = int(double(amount) * double(1 - phase));
        _gameProgressManager->VisibleProgress().UpdateReserve(CurrencyType::Gems, reserveSlot, flying);
    });
}

Routine AnimationViewController::AnimateFlyingSprites(Handle<Engine::Sprite> sprite, int amount, float duration,
    Handle<Rectangle> source, Handle<Rectangle> target, Handle<FlyingParticlesUi> particlesTemplate,
    Engine::Vector2 sourcePositionAdjustment)
{
    // Without a target the routine still waits its full duration, so the timing for whoever awaits
    // it stays the same.
    if (target) {
        const Handle<FlyingParticlesUi> particles
            = MakeParticles(particlesTemplate ? *particlesTemplate : *_itemCollectionParticles, *_animationParent,
                source->WorldArea().Center() + sourcePositionAdjustment, target);
        DestroyAfterFlight(particles, 2);
        particles->SetParticleSprite(sprite.Get());
        particles->ParticleLifeTime = duration;
        particles->Emit(duration, amount, 1);
    }
    co_yield Task::WaitForSeconds(duration);
}

Routine AnimationViewController::AnimateResourceWithoutCount(Handle<FlyingParticlesUi> particlesTemplate,
    int particleCount, float duration, Handle<Rectangle> source, Handle<Rectangle> target, float startScale)
{
    Engine::SceneObject* const from = CommonUtils::FindActivityViewTransform(&source->Object());
    Engine::SceneObject* const to = CommonUtils::FindActivityViewTransform(&target->Object());
    // Both ends must lie within an activity's view; otherwise nothing is shown.
    if (!from || !to)
        co_return;
    // The particles go into whichever of the two views comes later in the order.
    FlyingParticlesUi& particles
        = MakeParticles(*particlesTemplate, to->ComesBefore(*from) ? *from : *to, source->WorldArea().Center(), target);
    // This routine never waits, so its finalizer runs right after the launch and the delay counts
    // from there.
    DestroyAfterFlight(particles, duration + 2);
    particles.ParticleLifeTime = duration;
    particles.Emit(duration, particleCount, startScale);
}

} // namespace Client
