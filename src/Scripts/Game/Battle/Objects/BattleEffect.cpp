/*
 * Keeps an effect's particles and animation in step with the battle's speed, from Initialize until
 * Terminate.
 */
#include "Game/Battle/Objects/BattleEffect.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(BattleEffect)
{
    describe.Field("particles", &BattleEffect::_particles)
        .Field("animator", &BattleEffect::_animator)
        .Field("duration", &BattleEffect::Duration);
}

void BattleEffect::OnWake()
{
    // Kept as the base for later changes. A base of 2 at multiplier 0.5 gives 1, and back at 1
    // gives 2 again.
    if (_particles)
        _simulationSpeed = _particles->SimulationSpeed();
}

void BattleEffect::Initialize(Support::Ref<BattleTime> battleTime)
{
    // Drops an earlier subscription, whose token would otherwise be overwritten.
    Terminate();
    _battleTime = std::move(battleTime);
    OnBattleSpeedChanged(_battleTime->TimeMultiplier());
    _speedToken = _battleTime->OnSpeedChanged.Subscribe(
        WhileAlive(this, [this](float timeMultiplier) { OnBattleSpeedChanged(timeMultiplier); }));
}

void BattleEffect::Terminate()
{
    // Emptied first, so a second call does nothing.
    if (const auto battleTime = std::exchange(_battleTime, nullptr))
        battleTime->OnSpeedChanged.Unsubscribe(_speedToken);
}

void BattleEffect::OnBattleSpeedChanged(float timeMultiplier)
{
    if (_particles)
        _particles->SetSimulationSpeed(_simulationSpeed * timeMultiplier);
    if (_animator)
        _animator->SetSpeed(timeMultiplier);
}

} // namespace Client
