#pragma once

#include "Engine/Core/Routine.h"
#include "Engine/Data/Curve.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Interface/Rectangle.h"
#include "Generated/OneOfN/EntityConfigId.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"
#include "QorCore/Tasks/TaskTag.h"

#include <queue>

namespace Client {

class FlyingParticlesUi;
class GameProgressManager;
class LightweightNotification;

/// What moves over all screens: short notices, and rewards on their way to their counters.
class AnimationViewController final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AnimationViewController, QorCore::QorBehaviour);

public:
    /// One that does not queue is dropped when it comes within a second of the last one.
    void ShowNotification(const QorCore::TextKey& notificationKey, int verticalOffset, bool allowQueuing);
    /// For a task: one that moves by itself, and goes when it is over.
    Engine::Routine AnimateMissionCompleteNotification(
        Engine::Handle<LightweightNotification> notification, bool fromQueue);

    /// Where something that the player gets belongs. Null for what no counter counts.
    Engine::Rectangle* GetAnimationTarget(const GameLogic::EntityConfigId& entity) const;
    /// The counter rises as they land, for what is still on its way lies in the slot.
    Engine::Routine AnimateGems(
        int amount, int reserveSlot, Engine::Handle<Engine::Rectangle> source, float duration, float startScale);
    Engine::Routine AnimateFlyingSprites(Engine::Handle<Engine::Sprite> sprite, int amount, float duration,
        Engine::Handle<Engine::Rectangle> source, Engine::Handle<Engine::Rectangle> target,
        Engine::Handle<FlyingParticlesUi> particlesTemplate, Engine::Vector2 sourcePositionAdjustment = {});
    /// Between two things on screens, without a counter that rises. They fly over both screens.
    Engine::Routine AnimateResourceWithoutCount(Engine::Handle<FlyingParticlesUi> particlesTemplate, int particleCount,
        float duration, Engine::Handle<Engine::Rectangle> source, Engine::Handle<Engine::Rectangle> target,
        float startScale);

    /// How many fly for an amount.
    static int AmountToParticleCount(int amount, bool gems);

protected:
    void OnWake() override;

private:
    struct NotificationDefinition {
        QorCore::TextKey NotificationKey;
        /// In units of the canvas.
        int VerticalOffset;
    };
    void ShowNotification(const NotificationDefinition& definition, bool fromQueue);
    void ShowNextNotificationFromQueue();
    /// When the task that runs is over.
    void RemoveAfterwards(Engine::Handle<LightweightNotification> notification, bool fromQueue);
    Engine::Routine AnimateNotification(
        Engine::Handle<LightweightNotification> notification, int verticalOffset, bool fromQueue);

    static FlyingParticlesUi& MakeParticles(const FlyingParticlesUi& particlesTemplate, Engine::SceneObject& parent,
        Engine::Vector3 source, Engine::Handle<Engine::Rectangle> target);
    /// For the task that runs: the last ones arrive after its end.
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
    /// How far it has moved, and how faint it is, by the share of the duration.
    Engine::Curve _notificationCurve;
    Engine::Curve _notificationFadeCurve;
    float _notificationStartPos = 0;
    float _notificationMoveDistance = 0;
    /// Seconds.
    float _notificationDuration = 0;

    Engine::Handle<GameProgressManager> _gameProgressManager;

    /// Of the time played.
    double _lastImmediateNotificationTimestamp = -1;
    bool _queuedNotificationActive = false;
    std::queue<NotificationDefinition> _queuedNotifications;
    const QorCore::TaskTag _tagNotifications {"Notifications"};
};

} // namespace Client
