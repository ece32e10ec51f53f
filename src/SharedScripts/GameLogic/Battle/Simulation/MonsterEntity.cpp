/*
 * Keeps a monster's health, energy, pushes and death in step while hits and ticks change them.
 * TryHit checks whether the source may hit now; DoHit then changes the health, informs the
 * registry, source, recorder and view, starts a push, pays energy and decides on death. Tick
 * advances the push, the status effects and the properties, and MoveTick applies the resulting
 * Velocity. Walking, pushes and halts share one state, so a new push ends a halt. Done marks a
 * death that no property has turned into a resurrection.
 */
#include "GameLogic/Battle/Simulation/MonsterEntity.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/DamageTypeConfiguration.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/ICollisionTracker.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/ActiveMonsterPropertyInstance.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "GameLogic/Weapons/WeaponDefinition.h"
#include "Support/GLH.h"
#include "Support/MathSharedUtils.h"

namespace GameLogic {

// Members are set in the order of their declaration, so CreateBody runs before the private fields
// exist. It gets the tracker as an argument and may use only what is declared before
// EntityCollider, or the base class. Energy thresholds: 100 health in 4 fractions gives steps of
// 25 and a first threshold of 75.
MonsterEntity::MonsterEntity(Support::Suid suid, IEntitySimulation& entitySimulation, Ref<MonsterDefinition> definition,
    IMonsterView& view, IMonsterDataRecorder& recorder, FixVector2 position, bool isMinion, Fix energyPerShare)
    : IMoving(suid, EntityType::Monster, position),
      BaseDefinition(std::move(definition)),
      IsMinion(isMinion),
      MaxHealth(BaseDefinition->Health),
      ColliderRadius(BaseDefinition->Size / 2 * entitySimulation.LogicConfig->Battle->MonsterColliderSizeMultiplier),
      EntityCollider(CreateBody(entitySimulation.CollisionTracker)),
      StatusEffectRegistry(*this),
      _entitySimulation(entitySimulation),
      _battleConfig(*entitySimulation.LogicConfig->Battle),
      _view(view),
      _recorder(recorder),
      _health(MaxHealth),
      _healthEnergyFractionAmount(Fix::CeilToInt(Fix::Ratio(MaxHealth, BaseDefinition->HealthEnergyFractions))),
      _nextEnergyRewardedHealth(
          BaseDefinition->HealthEnergyFractions < 2 ? 0 : MaxHealth - _healthEnergyFractionAmount),
      _totalEnergy(isMinion ? Fix::Zero : energyPerShare * BaseDefinition->EnergyShares),
      _remainingEnergy(_totalEnergy)
{
    // RememberHit drops passed intervals when this room is full, so the list grows only if none
    // can be dropped.
    _hitIntervals.reserve(8);
}

// Defined here because deleting the properties needs their complete type, which the header only
// declares.
MonsterEntity::~MonsterEntity() = default;

void MonsterEntity::Init()
{
    // This can't be done in the constructor, where the subclass does not exist yet and its path
    // functions can't be called.
    for (const auto& property : BaseDefinition->Properties)
        property->ApplyToEntity(*this, _entitySimulation);
}

EntityCollider& MonsterEntity::CreateBody(ICollisionTracker& collisionTracker)
{
    CollisionDrag = BaseDefinition->CollisionDrag;
    Mass = BaseDefinition->Mass;
    // All weapons reach a ground monster; only those that reach up hit a flying one.
    Layers = BaseDefinition->IsFlying ? CollisionLayers::Flying : CollisionLayers::GroundAndFlying;
    return collisionTracker.CreateCollider(*this, CircleColliderConfiguration(false, ColliderRadius));
}

bool MonsterEntity::IsInvulnerableMinion() const
{
    // The age starts at 0: with 10 invulnerable ticks, a minion can first be targeted when
    // _currentTick is 10.
    return IsMinion && _currentTick < _battleConfig.MinionInvulnerabilityTicks;
}

// Hits.

bool MonsterEntity::TryHit(IHitSource& source, const HitData& hit, IRandom* random)
{
    if (!CanBeHitBy(source, hit.BaseAmount))
        return false;
    // The critical roll comes after the check, so a refused hit draws nothing from the generator
    // and leaves later draws unchanged.
    DoHit(source, hit, random && hit.RollCriticalHit(*random));
    return true;
}

bool MonsterEntity::TryHit(IHitSource& source, const HitData& hit, bool isCritical)
{
    if (!CanBeHitBy(source, hit.BaseAmount))
        return false;
    DoHit(source, hit, isCritical);
    return true;
}

bool MonsterEntity::CanBeHitBy(const IHitSource& source, int baseAmount) const
{
    // A negative amount heals. At full health a heal is refused entirely, so it starts no interval
    // and adds no status effect.
    const bool isHeal = baseAmount < 0;
    if (!CanBeTargeted() || (isHeal && _health == MaxHealth))
        return false;
    const Support::Suid suid = source.GetHitSourceSuid();
    // RememberHit keeps at most one entry for a source, so the first match decides. A source
    // without an id is never stored and finds none.
    for (int i = _hitIntervals.Count() - 1; i >= 0; --i) {
        const HitInterval& interval = _hitIntervals[i];
        if (interval.Source == suid)
            return interval.IsOver(_currentTick);
    }
    return true;
}

// Changes nothing on the monster; the modifiers are filled for the caller. The direct multiplier
// is put there for all source types but lowers or raises only direct hits. With a total type
// multiplier of 1.5, a direct multiplier of 0.5 and no source weapon, a direct hit of 20 does 15
// and an environment hit 30. Rounding happens once, at the end.
int MonsterEntity::CalculateDamage(
    HitSourceType hitSourceType, const HitData& hit, bool isCritical, HitModifiers& modifiers) const
{
    const MonsterDefinition& definition = *BaseDefinition;
    const bool isResistant = definition.StatusEffectResistances.Contains(hit.DamageType);
    modifiers.DamageTypeMultipliers
        = _battleConfig.DamageTypeConfiguration->GetMultipliers(definition.DamageType, hit.DamageType);
    modifiers.MonsterPropertyMultipliers = definition.GetDamageMultipliers(hit.DamageType);
    modifiers.DirectDamageMultipliers = {definition.DirectDamageMultiplier, Fix::One};
    modifiers.IsCriticalHit = isCritical;
    modifiers.HasStatusEffectResistance = isResistant && hit.StatusEffect;

    Fix sourceFactor = Fix::One;
    if (hitSourceType == HitSourceType::Direct)
        sourceFactor = definition.DirectDamageMultiplier;
    else if (hitSourceType == HitSourceType::StatusEffect && isResistant)
        sourceFactor = Fix::Zero;
    const Fix spellFactor = hit.SourceWeapon ? hit.SourceWeapon->SpellDamageMultiplier : Fix::One;
    const int amount = isCritical ? hit.CriticalHitAmount : hit.BaseAmount;
    return Fix::RoundToInt(amount * modifiers.TotalDamageTypeMultipliers().Damage * spellFactor * sourceFactor);
}

void MonsterEntity::DoHit(IHitSource& source, const HitData& hit, bool isCritical)
{
    const HitSourceType sourceType = source.GetHitSourceType();
    HitModifiers modifiers;
    const int damage = CalculateDamage(sourceType, hit, isCritical, modifiers);
    // Must be taken before the health changes. At 30 of 100 health, a damage of 50 applies 30, and
    // a heal of 90 applies -70.
    const int applied = MathSharedUtils::Clamp(damage, _health - MaxHealth, _health);
    const FixVector2 push = source.GetPushVelocity(*this, hit) * modifiers.TotalDamageTypeMultipliers().Pushback;
    _health = MathSharedUtils::Clamp(_health - damage, 0, MaxHealth);
    if (_entitySimulation.LoggingEnabled) {
        _entitySimulation.LogDebugData(
            source.GetHitSourceSuid().ToString() + " hits " + Suid.ToString(), std::to_string(damage));
    }

    RememberHit(source.GetHitSourceSuid(), hit.HitIntervalTicks);
    StatusEffectRegistry.AddStatusEffect(source, hit, modifiers.HasStatusEffectResistance);
    source.OnHit(Suid, damage, applied, sourceType);
    _recorder.Hit(damage, applied, sourceType);
    _view.Hit(damage, hit.DamageType, sourceType, Position, _health, MaxHealth, modifiers);
    // Must come before the death check, which postpones the death if this hit has started a push.
    if (FixVector2::LengthSquared(push) > Fix::Zero && CanBePushed())
        Push(push);
    RewardEnergyFromHealthIfNeeded();

    if (_health > 0)
        return;
    // A danger area kills at once, even in the middle of a push.
    if (sourceType == HitSourceType::Environment)
        Die(CauseOfDeath::DangerArea);
    else if (!IsBeingPushed())
        Die(CauseOfDeath::Tower);
    // A monster that is pushed flies on and dies when the push has ended.
}

void MonsterEntity::RememberHit(Support::Suid source, int hitIntervalTicks)
{
    if (source == NoSuid)
        return;
    // A hit at tick 5 with an interval of 10 allows the next at tick 15. Without a positive
    // interval, the source can hit this monster only once.
    const int nextAllowedTick = hitIntervalTicks <= 0 ? Never : _currentTick + hitIntervalTicks;
    for (HitInterval& interval : _hitIntervals) {
        if (interval.Source == source) {
            interval.NextAllowedTick = nextAllowedTick;
            return;
        }
    }
    // Intervals that have passed can be forgotten.
    if (_hitIntervals.size() == _hitIntervals.capacity()) {
        // Entries marked Never are not over and stay, as they still block their source.
        std::erase_if(_hitIntervals, [&](const HitInterval& interval) { return interval.IsOver(_currentTick); });
    }
    _hitIntervals.Add({source, nextAllowedTick});
}

// Energy.

void MonsterEntity::RewardEnergyFromHealthIfNeeded()
{
    // One hit may cross several thresholds. With 100 health in 4 fractions, a fall to 40 passes 75
    // and 50 and pays two quarters; the next threshold is 25. Thresholds never rise again, so
    // health that was healed and lost once more pays nothing extra.
    while (_nextEnergyRewardedHealth >= _health) {
        if (_health <= 0) {
            if (_causeOfDeath != CauseOfDeath::Castle)
                RewardEnergy(_remainingEnergy, BattleEnergySource::MonsterDeath);
            return;
        }
        RewardEnergy(_totalEnergy / BaseDefinition->HealthEnergyFractions, BattleEnergySource::MonsterDamage);
        _nextEnergyRewardedHealth -= _healthEnergyFractionAmount;
    }
}

void MonsterEntity::RewardEnergy(Fix energy, BattleEnergySource source)
{
    if (energy <= Fix::Zero)
        return;
    // Keeps the sum of all payments within the total energy, also after a resurrection.
    const Fix given = Fix::Min(energy, _remainingEnergy);
    _entitySimulation.RewardEnergy(given, source, Position);
    _remainingEnergy -= given;
}

// Status effects, properties and markings.

bool MonsterEntity::HasAnyStatusEffect(const List<StatusEffectAttributeType>& types) const
{
    return GLH::Any(types, [&](StatusEffectAttributeType type) { return HasStatusEffect(type); });
}

void MonsterEntity::AddActiveProperty(std::unique_ptr<ActiveMonsterPropertyInstance> property)
{
    _activeProperties.Add(std::move(property));
}

void MonsterEntity::AddMarkingCount(HittableMarking marking, int count)
{
    // The enum value is the index, so a new marking also needs another place in the array.
    int& current = _activeMarkings[size_t(marking)];
    // Removing more than was added leaves 0, so that later additions count in full.
    current = std::max(0, current + count);
    if (marking == HittableMarking::CrosshairTarget)
        _view.UpdateCrosshairMarks(current);
}

// Pushes and halts.

bool MonsterEntity::CanBePushed() const
{
    // A single property that refuses is enough to prevent the push.
    return !HasMarking(HittableMarking::WithinPushShield)
        && GLH::All(_activeProperties, [](const auto& property) { return property->CanBePushed(); });
}

void MonsterEntity::Push(FixVector2 velocity)
{
    // A push adds to the one in progress.
    const FixVector2 sum = _pushDirection * _pushSpeed + velocity * BaseDefinition->PushbackMultiplier;
    // Direction and speed are kept apart so that TickPush can lower the speed alone. A push of 5
    // against one of 3 leaves a speed of 2 in the new direction.
    _pushDirection = FixVector2::NormalizeExpensive(sum);
    _pushSpeed = FixVector2::LengthExpensive(sum);
    _recorder.Pushed();
    _view.Push();
    _state = MonsterStateType::BeingPushed;
}

void MonsterEntity::TickPush()
{
    Velocity = _pushDirection * _pushSpeed;
    // The decay comes after the velocity is set, so the full speed counts for one tick: speed 1
    // with a decay of 0.4 moves by 1, 0.6 and 0.2. In the third tick the push ends, and walking
    // resumes in the next.
    _pushSpeed = Fix::Max(Fix::Zero, _pushSpeed - _battleConfig.DefaultPushSpeedDecay);
    if (_pushSpeed > Fix::Zero)
        return;
    if (IsAlive())
        Recover();
    else
        Die(CauseOfDeath::Tower);
}

void MonsterEntity::Halt()
{
    _view.Halt();
    // Without this, the next push would add to the remains of the one that was stopped.
    _pushSpeed = Fix::Zero;
    _state = MonsterStateType::Halted;
    Velocity = FixVector2::Zero;
}

void MonsterEntity::Recover()
{
    _view.Recover();
    _state = MonsterStateType::Pathing;
}

// Death.

void MonsterEntity::Die(CauseOfDeath cause)
{
    GLH::Assert(cause != CauseOfDeath::None);
    if (cause == CauseOfDeath::DangerArea)
        Velocity = FixVector2::Zero;
    // Runs before the flag is read, because a property may call Undie here. The death is then
    // neither recorded nor registered, and the view learns that it is not final.
    for (const auto& property : _activeProperties)
        property->OnDeath(cause);
    if (!_willResurrect) {
        Done = true;
        _causeOfDeath = cause;
        _recorder.Dead(cause);
        _entitySimulation.RegisterMonsterDeath(*this);
    }
    _view.Die(cause, Done);
}

int MonsterEntity::HitCastle()
{
    // The health is left as it is, so IsAlive may still be true afterwards.
    Die(CauseOfDeath::Castle);
    return BaseDefinition->CastleDamage;
}

void MonsterEntity::Undie()
{
    // Die reads this flag right after the properties' OnDeath, so a later call can't undo that
    // death.
    _willResurrect = true;
    StatusEffectRegistry.RemoveAllEffects();
}

void MonsterEntity::Resurrect(Fix healthMultiplier)
{
    // At least 1, or a small multiplier would leave the monster dead: 0.01 of 30 health rounds to
    // 0. The energy is not refilled, so the new life pays only what is left.
    _health = std::max(1, Fix::RoundToInt(healthMultiplier * MaxHealth));
    Recover();
    _willResurrect = false;
}

// The tick.

void MonsterEntity::Tick()
{
    // The push may end here in recovery or death, so the effects, the properties and the recorder
    // already see the new state.
    if (IsBeingPushed())
        TickPush();
    ++_currentTick;
    StatusEffectRegistry.Tick();
    for (const auto& property : _activeProperties)
        property->Tick();
    _recorder.Ticked(_state);
}

void MonsterEntity::MoveTick()
{
    // Pushes and walking both pass through here, so neither can carry a monster out of the
    // battlefield.
    Position
        = FixVector2::Clamp(Position + Velocity, _battleConfig.BattleBoundariesMin, _battleConfig.BattleBoundariesMax);
}

} // namespace GameLogic
