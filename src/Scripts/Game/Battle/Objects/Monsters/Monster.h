#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Core/Routine.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "Game/Battle/BattleTime.h"
#include "Support/Ref.h"

namespace Client {

/// A shader effect on a monster's whole figure.
enum class MonsterEffectType { None, Ghost };

/// The figure of a monster. There is a pool for each kind of them.
class Monster final : public Engine::Component {
    DESCRIBED_CLASS(Monster, Engine::Component);

public:
    static constexpr float FlashDuration = 0.4f;
    static constexpr float EffectPhaseDuration = 0.3f;

    void Init(Support::Ref<BattleTime> battleTime) { _battleTime = std::move(battleTime); }
    /// Resets the figure for its next use.
    void ReturnedToPool();

    const Engine::Handle<Engine::Animator>& GetAnimator() const { return _animator; }

    /// Shows a hit.
    void Flash();
    void AddEffect(MonsterEffectType type);
    void RemoveEffect();
    /// In battle seconds.
    Engine::Routine FadeOut(float duration, Engine::RoutineFunction<void()> onDone);

private:
    using Renderers = std::vector<Engine::Handle<Engine::SpriteRenderer>>;

    const Renderers& AllRenderers();
    void SetFlash(float phase);
    void SetEffect(MonsterEffectType type, float phase);
    Engine::Routine Unwind();

    Engine::Handle<Engine::Animator> _animator;

    /// All below the animator, collected on first use.
    Renderers _renderers;
    /// Their alphas before they faded out.
    std::vector<float> _formerAlphas;
    Engine::StartedRoutine _flashRoutine;
    Engine::StartedRoutine _phaseEffectRoutine;
    Support::Ref<BattleTime> _battleTime;
};

} // namespace Client
