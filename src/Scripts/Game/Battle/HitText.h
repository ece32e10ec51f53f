/*
 * Declares the battlefield text that shows damage, healing or a message and reports back when its
 * animation ends. A caller picks one of the Init methods for each showing; the callback given
 * there is held until the animation event arrives.
 */
#pragma once

#include "Engine/Animation/Animator.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "QorCore/UI/QorText.h"

namespace Client {

/// A number or a few words that rise from where something happens on the battlefield.
class HitText final : public Engine::Component, public Engine::IAnimationEvents {
    DESCRIBED_CLASS(HitText, Engine::Component);

public:
    void InitDamage(int receivedDamage, GameLogic::DamageType hittingDamageType, GameLogic::FixVector2 position,
        const GameLogic::HitModifiers& modifiers, std::function<void()> onFinish);
    void InitHealing(int receivedHealing, GameLogic::FixVector2 position, std::function<void()> onFinish);
    void InitGeneralText(const std::string& message, GameLogic::FixVector2 position, const Engine::Color& color,
        std::function<void()> onFinish);

private:
    void InitText(const QorCore::TextKey& text, Engine::Vector2 position, bool addRandomToPosition,
        const Engine::Color& color, std::function<void()> onFinish);
    /// The end of each animation calls "Dispose".
    void OnAnimationEvent(const std::string& name) override;

    Engine::Handle<Engine::Animator> _animator;
    Engine::Handle<QorCore::QorText> _text;
    // Lifts damage and healing texts above the hit position; general texts ignore it.
    Engine::Vector2 _hitPositionDisplacement {0, 2.4f};
    // The largest shift to either side, so the texts spread over twice this size.
    Engine::Vector2 _randomPositionDelta {0.5f, 0.3f};
    // Emptied when it is called, so one showing reports its end once.
    std::function<void()> _onFinish;
};

} // namespace Client
