/*
 * Fades in a figure and moves it along a line during the last seconds of a battle. After Init,
 * OnFrame waits for the right tick and then starts the approach once, which runs on battle time.
 * Attack only plays the animation; the blow takes effect through the animation's event, which
 * fires the callback given to Init.
 */
#include "Game/Battle/OutOfTimeReaper.h"

#include "Engine/Data/Describe.h"
#include "Game/Animation/AnimationId.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using GameLogic::BattleSimulation;

DESCRIBE_CLASS(OutOfTimeReaper)
{
    describe.Field("animator", &OutOfTimeReaper::_animator)
        .Field("opacity", &OutOfTimeReaper::_opacityCurve)
        .Field("from", &OutOfTimeReaper::_startPosition)
        .Field("to", &OutOfTimeReaper::_endPosition);
}

void OutOfTimeReaper::Init(const GameLogic::BattleConfiguration& battleConfig, const BattleSimulation& battleSimulation,
    BattleTime& battleTime, std::function<void()> onApproaching, std::function<void()> onWeaponSwing)
{
    _durationSeconds = battleConfig.OutOfTimeReaperDurationSeconds;
    _battleSimulation = &battleSimulation;
    _battleTime = &battleTime;
    _onApproaching = std::move(onApproaching);
    _onWeaponSwing = std::move(onWeaponSwing);
    _isApproaching = false;
    // Emptied first, so a repeated Init does not list a sprite twice.
    _spriteRenderers.clear();
    for (Engine::SpriteRenderer* renderer : Object().GetAllInChildren<Engine::SpriteRenderer>()) {
        if (renderer->IsActiveAndEnabled())
            _spriteRenderers.emplace_back(renderer);
    }
    SetOpacity(0);
}

void OutOfTimeReaper::Attack()
{
    _animator->Play(AnimationId::Attack);
}

void OutOfTimeReaper::OnFrame()
{
    if (!_battleSimulation || _isApproaching)
        return;
    // With 3600 ticks in total, 10 seconds and 20 ticks per second, the approach starts at tick
    // 3400. The comparison below also catches a frame that skips that tick.
    const int firstTick = _battleSimulation->MaxTicks() - _durationSeconds * BattleSimulation::TicksPerSecond;
    if (_battleSimulation->CurrentTick() >= firstTick)
        Approach();
}

void OutOfTimeReaper::OnAnimationEvent(const std::string& name)
{
    if (name == "OnSwingWeapon")
        QorCore::Fire(_onWeaponSwing);
}

void OutOfTimeReaper::Approach()
{
    // Set before the callback and the task, so later frames cannot start a second approach.
    _isApproaching = true;
    QorCore::Fire(_onApproaching);
    QorCore::StartTask(*this, _battleTime->Tween(float(_durationSeconds), [this](float phase) {
        SetOpacity(_opacityCurve.Evaluate(phase));
        Object().SetPosition(Engine::Vector3(Engine::Vector2::Lerp(_startPosition, _endPosition, phase)));
    }));
}

void OutOfTimeReaper::SetOpacity(float opacity)
{
    // Sets white with the new alpha, which replaces any tint the sprites had.
    for (const auto& renderer : _spriteRenderers)
        renderer->SetColor(Engine::Color::White.WithAlpha(opacity));
}

} // namespace Client
