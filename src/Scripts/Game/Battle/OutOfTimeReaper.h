#pragma once

#include "Engine/Animation/Animator.h"
#include "Engine/Data/Curve.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "Game/Battle/BattleTime.h"

namespace GameLogic {
class BattleConfiguration;
}

namespace Client {

/// Comes near in the last seconds of a battle, and takes the castle when they are over.
class OutOfTimeReaper final : public Engine::Component, public Engine::IAnimationEvents {
    DESCRIBED_CLASS(OutOfTimeReaper, Engine::Component);

public:
    /// On an active object, for only what is active becomes visible. The battle lives as long as the reaper.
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
    /// By the part of the way.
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
