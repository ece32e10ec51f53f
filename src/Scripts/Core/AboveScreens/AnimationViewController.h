#pragma once

#include "Engine/Core/Routine.h"
#include "Engine/Data/Curve.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Interface/CanvasGroup.h"
#include "Generated/OneOfN/EntityConfigId.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"
#include "QorCore/Tasks/TaskTag.h"
#include "QorCore/UI/QorTextUI.h"

#include <queue>

namespace Client {

class FlyingParticlesUi;
class GameProgressManager;

/// A short notice, which the controller moves and fades.
class LightweightNotification final : public Engine::Component {
    DESCRIBED_CLASS(LightweightNotification, Engine::Component);

public:
    void SetKey(const QorCore::TextKey& key) { _text->SetKey(key); }
    void SetAlpha(float alpha) { Object().Require<Engine::CanvasGroup>().SetAlpha(alpha); }

private:
    Engine::Handle<QorCore::QorTextUI> _text;
};

/// Animations above all screens: short notices, and rewards that fly to their counters.
class AnimationViewController final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AnimationViewController, QorCore::QorBehaviour);

public:
    /// A notice that may not queue is dropped when it comes within a second of the last such one.
    void ShowNotification(const QorCore::TextKey& notificationKey, int verticalOffset, bool allowQueuing);
    /// For a notice that animates itself: removes it afterwards.
    Engine::Routine AnimateMissionCompleteNotification(
        Engine::Handle<LightweightNotification> notification, bool fromQueue);

    /// The counter or menu entry that a reward flies to; null if it has none.
    Engine::Rectangle* GetAnimationTarget(const GameLogic::EntityConfigId& entity) const;
    /// Lowers the reserved amount in the slot as the gems land, so that the counter rises.
    Engine::Routine AnimateGems(
        int amount, int reserveSlot, Engine::Handle<Engine::Rectangle> source, float duration, float startScale);
    Engine::Routine AnimateFlyingSprites(Engine::Handle<Engine::Sprite> sprite, int amount, float duration,
        Engine::Handle<Engine::Rectangle> source, Engine::Handle<Engine::Rectangle> target,
        Engine::Handle<FlyingParticlesUi> particlesTemplate, Engine::Vector2 sourcePositionAdjustment = {});
    /// Particles between two elements of screens. No counter changes.
    Engine::Routine AnimateResourceWithoutCount(Engine::Handle<FlyingParticlesUi> particlesTemplate, int particleCount,
        float duration, Engine::Handle<Engine::Rectangle> source, Engine::Handle<Engine::Rectangle> target,
        float startScale);

    /// The number of particles for an amount.
    static int AmountToParticleCount(int amount, bool gems);

protected:
    void OnWake() override;

private:
    struct NotificationDefinition {
        QorCore::TextKey NotificationKey;
        /// Canvas units.
        int VerticalOffset;
    };
    void ShowNotification(const NotificationDefinition& definition, bool fromQueue);
    void ShowNextNotificationFromQueue();
    /// Adds a finalizer to the current task.
    void RemoveAfterwards(Engine::Handle<LightweightNotification> notification, bool fromQueue);
    Engine::Routine AnimateNotification(
        Engine::Handle<LightweightNotification> notification, int verticalOffset, bool fromQueue);

    static FlyingParticlesUi& MakeParticles(const FlyingParticlesUi& particlesTemplate, Engine::SceneObject& parent,
        Engine::Vector3 source, Engine::Handle<Engine::Rectangle> target);
    /// Adds a finalizer to the current task. The last particles land after its end, hence the delay.
    void DestroyAfterFlight(Engine::Handle<FlyingParticlesUi> particles, float seconds);

    Engine::Handle<Engine::SceneObject> _animationParent;
    Engine::Handle<Engine::Rectangle> _gemsTarget;
    Engine::Handle<Engine::Rectangle> _goldTarget;
    Engine::Handle<Engine::Rectangle> _energyTarget;
    Engine::Handle<Engine::Rectangle> _shopTarget;
    Engine::Handle<Engine::Rectangle> _collectionTarget;
    Engine::Handle<FlyingParticlesUi> _gemParticle;
    Engine::Handle<FlyingParticlesUi> _itemCollectionParticles;

    Engine::Handle<LightweightNotification> _notificationTemplate;
    /// Share of the distance, and transparency, over the duration from 0 to 1.
    Engine::Curve _notificationCurve;
    Engine::Curve _notificationFadeCurve;
    float _notificationStartPos = 0;
    float _notificationMoveDistance = 0;
    /// Seconds.
    float _notificationDuration = 0;

    Engine::Handle<GameProgressManager> _gameProgressManager;

    /// In seconds since the start, so that one in the first second is dropped, too.
    double _lastImmediateNotificationTimestamp = 0;
    bool _queuedNotificationActive = false;
    std::queue<NotificationDefinition> _queuedNotifications;
    const QorCore::TaskTag _tagNotifications {"Notifications"};
};

} // namespace Client
