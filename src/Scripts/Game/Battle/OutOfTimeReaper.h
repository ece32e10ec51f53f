#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Data/Curve.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "Game/Battle/BattleTime.h"

namespace GameLogic {
class BattleConfiguration;
}

namespace Client {

/// The figure that approaches in the last seconds of a battle, and takes all lives when the time is over.
class OutOfTimeReaper final : public Engine::Component, public Engine::IAnimationEvents {
    DESCRIBED_CLASS(OutOfTimeReaper, Engine::Component);

public:
    /// Call it on an active object, since only active sprites fade in. The battle must live as long as the reaper.
    void Init(const GameLogic::BattleConfiguration& battleConfig, const GameLogic::BattleSimulation& battleSimulation,
        BattleTime& battleTime, std::function<void()> onApproaching, std::function<void()> onWeaponSwing);
    void Attack();

private:
    void OnFrame() override;
    /// The attack's animation calls "OnSwingWeapon" at the moment of the blow.
    void OnAnimationEvent(const std::string& name) override;
    void Approach();
    void SetOpacity(float opacity);

    Engine::Handle<Engine::Animator> _animator;
    /// By the progress of the approach.
    Engine::Curve _opacityCurve;
    Engine::Vector2 _startPosition;
    Engine::Vector2 _endPosition;

    int _durationSeconds = 0;
    const GameLogic::BattleSimulation* _battleSimulation = nullptr;
    BattleTime* _battleTime = nullptr;
    std::function<void()> _onApproaching;
    std::function<void()> _onWeaponSwing;
    bool _isApproaching = false;
    std::vector<Engine::Handle<Engine::SpriteRenderer>> _spriteRenderers;
};

} // namespace Client
