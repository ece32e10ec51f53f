#pragma once

#include "Engine/Core/Routine.h"
#include "Engine/Drawing/Sprite.h"
#include "Engine/Interface/Rectangle.h"
#include "Generated/OneOfN/EntityConfigId.h"
#include "QorCore/Components/QorBehaviour.h"
#include "QorCore/Language/TextKey.h"

namespace Client {

class FlyingParticlesUi;

/// What moves over all screens: short notices, and rewards on their way to their counters.
class AnimationViewController final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AnimationViewController, QorCore::QorBehaviour);

public:
    /// One that does not queue is dropped when it comes within a second of the last one.
    void ShowNotification(const QorCore::TextKey& notificationKey, int verticalOffset, bool allowQueuing);

    /// Where something that the player gets belongs, or null.
    Engine::Rectangle* GetAnimationTarget(const GameLogic::EntityConfigId& entity) const;
    /// The counter rises as they land, for what is still on its way lies in the slot.
    Engine::Routine AnimateGems(
        int amount, int reserveSlot, Engine::Handle<Engine::Rectangle> source, float duration, float startScale);
    Engine::Routine AnimateFlyingSprites(Engine::Handle<Engine::Sprite> sprite, int amount, float duration,
        Engine::Handle<Engine::Rectangle> source, Engine::Handle<Engine::Rectangle> target,
        Engine::Handle<FlyingParticlesUi> particlesTemplate, Engine::Vector2 sourcePositionAdjustment = {});
};

} // namespace Client
