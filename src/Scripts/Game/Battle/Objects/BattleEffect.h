#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Drawing/ParticleSystem.h"
#include "Game/Battle/BattleTime.h"
#include "Support/Ref.h"

namespace Client {

/// A pooled effect of particles or an animation, which stops while the battle waits.
class BattleEffect final : public Engine::Component {
    DESCRIBED_CLASS(BattleEffect, Engine::Component);

public:
    void Initialize(Support::Ref<BattleTime> battleTime);
    /// Before it goes back to its pool.
    void Terminate();

    /// In battle seconds; 0 for effects that their owner ends.
    float Duration = 0;

private:
    void OnWake() override;
    void OnBattleSpeedChanged(float timeMultiplier);

    Engine::Handle<Engine::ParticleSystem> _particles;
    Engine::Handle<Engine::Animator> _animator;

    /// The particles' own speed.
    float _simulationSpeed = 1;
    Support::Ref<BattleTime> _battleTime;
    int _speedToken = 0;
};

} // namespace Client
