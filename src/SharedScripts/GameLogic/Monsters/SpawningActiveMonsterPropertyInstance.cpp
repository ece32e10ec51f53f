/*
 * Drives a monster that stops to spawn minions. The constructor collects the phases and picks a
 * first one; after that each tick advances the clock, checks whether another phase is due and
 * releases at most one row. PrepareNextPhase picks a phase, StartPhase works out its groups,
 * StartSpawning halts the monster and SpawnMinionsIfNeeded releases the rows until StopSpawning
 * lets it walk again. _currentPhase stays set after that, so that the ticker can repeat the phase.
 */
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/ActiveMonsterPropertyInstance.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "Support/Ticker.h"

namespace GameLogic {

namespace {

/// Spawns monsters in phases. Each phase starts after some time or when the health is low enough. Its monsters appear
/// in rows, group after group, while the monster itself stands still.
class SpawningActiveMonsterPropertyInstance final : public ActiveMonsterPropertyInstance {
public:
    SpawningActiveMonsterPropertyInstance(
        const SpawningMonsterPropertyConfiguration& config, MonsterEntity& entity, IEntitySimulation& entitySimulation)
        : _config(config),
          _entity(entity),
          _view(entity.View().CreateActiveProperty(config)),
          _entitySimulation(entitySimulation)
    {
        for (const SpawningPhaseConfiguration& phase : config.Phases)
            _remainingPhases.Add(&phase);
        PrepareNextPhase(Fix::One);
    }

    void Tick() override;
    bool CanBePushed() const override { return !_isSpawning; }

private:
    bool CanSpawnMinions() const;
    void PrepareNextPhase(Fix healthPercentage);
    bool IsDue(const SpawningPhaseConfiguration& phase, Fix healthPercentage) const;
    void StartPhase();
    void StartSpawning();
    void StopSpawning();
    void SpawnMinionsIfNeeded();

    const SpawningMonsterPropertyConfiguration& _config;
    MonsterEntity& _entity;
    IActivePropertyView& _view;
    IEntitySimulation& _entitySimulation;
    int _tickCount = 0;

    // Points into the configuration, so its phase list must not change while the monster lives. A
    // phase leaves this list once it is due, even if a later one takes its place at once.
    List<const SpawningPhaseConfiguration*> _remainingPhases;
    int _nextPhaseTick = INT32_MAX;
    int _nextPhaseHealth = 0;

    const SpawningPhaseConfiguration* _currentPhase = nullptr;
    /// One per group.
    List<Ref<MonsterDefinition>> _definitions;
    int _spawnDurationTicks = 0;
    /// Starts the phase again. It keeps running when a phase without an interval follows.
    Ticker _spawningTicker;

    bool _isSpawning = false;
    int _groupIndex = 0;
    int _spawnedInGroup = 0;
    // Holds rows back until the first StartSpawning, as a new monster with an interval already has
    // its definitions.
    Fix _nextAllowedSpawnSubTick = Fix::MaxValue;
};

void SpawningActiveMonsterPropertyInstance::Tick()
{
    // Time goes on while the monster is pushed or too close to the castle, but the ticker, the
    // phases and the rows wait.
    ++_tickCount;
    if (!CanSpawnMinions())
        return;
    _spawningTicker.Tick();
    if (!_remainingPhases.IsEmpty() && (_entity.Health() < _nextPhaseHealth || _nextPhaseTick < _tickCount))
        PrepareNextPhase(Fix::Ratio(_entity.Health(), _entity.MaxHealth));
    SpawnMinionsIfNeeded();
}

bool SpawningActiveMonsterPropertyInstance::CanSpawnMinions() const
{
    return !_entity.IsBeingPushed()
        && _entity.WaypointDistanceFromCastle()
        >= _entitySimulation.LogicConfig->Battle->MinMinionSpawningWaypointDistanceFromCastle;
}

// Splits the remaining phases into the one to start and those still waiting, and recalculates both
// triggers from the waiting ones. The phase that ran before ends here, even if no other is due.
void SpawningActiveMonsterPropertyInstance::PrepareNextPhase(Fix healthPercentage)
{
    _currentPhase = nullptr;
    _nextPhaseTick = INT32_MAX;
    _nextPhaseHealth = 0;
    // If several phases are due at once, only the last one starts.
    List<const SpawningPhaseConfiguration*> remaining;
    for (const SpawningPhaseConfiguration* phase : _remainingPhases) {
        if (IsDue(*phase, healthPercentage)) {
            _currentPhase = phase;
            continue;
        }
        remaining.Add(phase);
        // A phase whose time has passed but that waits for low health is left out. Otherwise the
        // time check in Tick would succeed on each tick.
        if (phase->TimeTicks > _tickCount)
            _nextPhaseTick = std::min(_nextPhaseTick, phase->TimeTicks);
        if (phase->HealthPercentage != Fix::Zero) {
            // Falling health reaches the highest threshold first: with a maximum of 200 and phases
            // at 0.5 and 0.75 this gives 150.
            _nextPhaseHealth = std::max(_nextPhaseHealth, Fix::RoundToInt(_entity.MaxHealth * phase->HealthPercentage));
        }
    }
    _remainingPhases = std::move(remaining);
    StartPhase();
    if (!_currentPhase && _isSpawning)
        StopSpawning();
}

bool SpawningActiveMonsterPropertyInstance::IsDue(const SpawningPhaseConfiguration& phase, Fix healthPercentage) const
{
    return _tickCount >= phase.TimeTicks
        && (phase.HealthPercentage >= healthPercentage || phase.HealthPercentage == Fix::Zero);
}

void SpawningActiveMonsterPropertyInstance::StartPhase()
{
    if (!_currentPhase)
        return;
    // A phase without groups ends the spawning: the empty ticker replaces the one that would
    // repeat the former phase.
    if (_currentPhase->Groups.IsEmpty()) {
        _currentPhase = nullptr;
        _spawningTicker = Ticker();
        return;
    }

    const LogicConfiguration& logicConfig = *_entitySimulation.LogicConfig;
    _definitions.Clear();
    Fix duration;
    for (const MonsterGroupConfiguration& group : _currentPhase->Groups) {
        const int amount = logicConfig.Battle->GetMonsterConfiguration(group.MonsterId)
                               ->GetAmount(group.MonsterAmountMultiplier, _entity.BaseDefinition->IsPvp);
        const Ref<MonsterDefinition> definition = _entity.BaseDefinition->DefineMinion(
            group.MonsterId, amount, group.MonsterHealthMultiplier, group.Formation, logicConfig);
        const MonsterGroupFormation& formation = *definition->Formation;
        // There is no wait after the last row: 6 monsters in rows of 3 need one interval, and a
        // group smaller than a row needs none.
        const int intervals = std::max(0, amount / formation.MonstersPerRow() - 1);
        duration += group.DelaySubTicks + intervals * formation.SpawnIntervalSubTicks;
        _definitions.Add(definition);
    }
    // Just the view uses this duration; the spawning itself ends with the last row.
    _spawnDurationTicks = std::max(_config.MinSpawnDurationTicks, Fix::RoundToInt(duration));

    if (_currentPhase->IntervalTicks > 0) {
        _spawningTicker = Ticker(_currentPhase->IntervalTicks, [this] {
            StartSpawning();
            return false;
        });
    }
    // A new monster first walks for one interval.
    if (_tickCount != 0 || _currentPhase->IntervalTicks == 0)
        StartSpawning();
}

void SpawningActiveMonsterPropertyInstance::StartSpawning()
{
    // The ticker of an earlier phase may still fire when no phase is current.
    if (!_currentPhase)
        return;
    _groupIndex = 0;
    _spawnedInGroup = 0;
    _nextAllowedSpawnSubTick = _tickCount + _currentPhase->Groups.First().DelaySubTicks;
    _entity.Halt();
    _view.Spawn(_spawnDurationTicks);
    _isSpawning = true;
    _spawningTicker.Reset();
}

void SpawningActiveMonsterPropertyInstance::StopSpawning()
{
    _entity.Recover();
    _isSpawning = false;
}

void SpawningActiveMonsterPropertyInstance::SpawnMinionsIfNeeded()
{
    if (!_currentPhase || _tickCount < _nextAllowedSpawnSubTick || _groupIndex >= _definitions.Count())
        return;
    const Ref<MonsterDefinition> definition = _definitions[_groupIndex];
    const MonsterGroupFormation& formation = *definition->Formation;
    // The last row may be shorter: 7 monsters in rows of 3 appear as 3, 3 and 1.
    const int amount = std::min(formation.MonstersPerRow(), definition->Amount - _spawnedInGroup);
    _entitySimulation.CreateMinionMonsterEntities(_entity, definition, amount);
    _spawnedInGroup += amount;
    if (_spawnedInGroup < definition->Amount) {
        // Added to the planned time and not to the current tick, so fractions aren't lost: from 10
        // with an interval of 2.5, rows are due at 12.5 and 15 and appear on ticks 13 and 15.
        _nextAllowedSpawnSubTick += formation.SpawnIntervalSubTicks;
        return;
    }
    _spawnedInGroup = 0;
    ++_groupIndex;
    if (_groupIndex < _definitions.Count())
        _nextAllowedSpawnSubTick += _currentPhase->Groups[_groupIndex].DelaySubTicks;
    else
        StopSpawning();
}

} // namespace

void SpawningMonsterPropertyConfiguration::ApplyToEntity(
    MonsterEntity& entity, IEntitySimulation& entitySimulation) const
{
    entity.AddActiveProperty(std::make_unique<SpawningActiveMonsterPropertyInstance>(*this, entity, entitySimulation));
}

} // namespace GameLogic
