/*
 * Carries out the monster properties that act while a battle runs. A configuration's ApplyToEntity
 * builds an instance and hands its ownership to the monster; teleporting is done on the spot and
 * leaves no instance. The instances count time in Tick through Ticker callbacks or answer a death
 * in OnDeath. They hold plain references to the monster and the simulation, which must outlive
 * them.
 */
#include "GameLogic/Battle/Simulation/ICollisionTracker.h"
#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/Monsters/ActiveMonsterPropertyInstance.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "Support/Ticker.h"

// The simpler properties during a battle.

namespace GameLogic {

namespace {

// Alternates between targetable and untargetable. Each ticker's callback restarts the other one,
// so the periods take turns: 30 ticks of immunity and 50 of vulnerability make a cycle of about
// 80.
class GhostActiveMonsterPropertyInstance final : public ActiveMonsterPropertyInstance {
public:
    GhostActiveMonsterPropertyInstance(const GhostMonsterPropertyConfiguration& config, MonsterEntity& entity)
        : _entity(entity),
          _view(entity.View().CreateActiveProperty(config)),
          _immunityTicker(config.ImmunityPeriodTicks, [this] { BecomeVulnerable(); }),
          _vulnerabilityTicker(config.VulnerabilityPeriodTicks, [this] { BecomeImmune(); })
    {
    }

    void Tick() override
    {
        // Both tickers run from the first tick on, so the shorter period decides when the ghost first becomes immune.
        _immunityTicker.Tick();
        // If BecomeVulnerable has just restarted this ticker, the current tick already counts
        // towards the new period. A restarted immunity ticker first counts in the next tick.
        _vulnerabilityTicker.Tick();
    }

private:
    void BecomeImmune()
    {
        _immunityTicker.Reset();
        _view.Immune();
        _entity.AddMarking(HittableMarking::Untargetable);
    }

    void BecomeVulnerable()
    {
        _vulnerabilityTicker.Reset();
        _view.Vulnerable();
        _entity.RemoveMarking(HittableMarking::Untargetable);
    }

    MonsterEntity& _entity;
    IActivePropertyView& _view;
    Ticker _immunityTicker;
    Ticker _vulnerabilityTicker;
};

// Ends the monster's life after a fixed time. Resurrection and splitting turn down only the cause
// Castle, so a death by this property can still trigger them.
class BomberActiveMonsterPropertyInstance final : public ActiveMonsterPropertyInstance {
public:
    BomberActiveMonsterPropertyInstance(const BomberMonsterPropertyConfiguration& config, MonsterEntity& entity)
        : _entity(entity),
          _view(entity.View().CreateActiveProperty(config)),
          _lifetimeTicker(config.LifetimeTicks, [this] { _entity.Die(CauseOfDeath::Property); })
    {
    }

    void Tick() override
    {
        _lifetimeTicker.Tick();
        // Runs even in the tick in which the monster dies, so Die must leave this instance alive
        // until Tick returns.
        _view.Tick();
    }

private:
    MonsterEntity& _entity;
    IActivePropertyView& _view;
    Ticker _lifetimeTicker;
};

// Heals by hitting: it is the source of a hit with a negative amount, so healing goes through
// TryHit as damage does. A HealingAmount of 20 becomes a BaseAmount of -20.
class HealerActiveMonsterPropertyInstance final : public ActiveMonsterPropertyInstance, public IHitSource {
public:
    HealerActiveMonsterPropertyInstance(const HealerMonsterPropertyConfiguration& config, MonsterEntity& entity,
        const ICollisionTracker& collisionTracker)
        : _entity(entity),
          _collisionTracker(collisionTracker),
          _healCollider(true, config.Range),
          _healing {.BaseAmount = -config.HealingAmount, .HitIntervalTicks = 1},
          _healingTicker(config.IntervalTicks, [this] { return Heal(); })
    {
        entity.View().CreateActiveProperty(config);
    }

    void Tick() override { _healingTicker.Tick(); }

    Suid GetHitSourceSuid() const override { return _entity.Suid; }
    int BaseDamage() const override { return _healing.BaseAmount; }
    FixVector2 GetPushVelocity(const MonsterEntity&, const HitData&) const override { return FixVector2::Zero; }
    void OnHit(Suid, int, int, HitSourceType) override { }

private:
    bool Heal()
    {
        // The list is reused in each round. Clearing it keeps out pointers from the last round,
        // whose monsters may have left the range or the battle.
        _patients.Clear();
        _collisionTracker.Cast(
            _healCollider, _entity.Position, EntityType::Weapon, CollisionLayers::GroundAndFlying, _patients);
        for (MonsterEntity* patient : _patients)
            patient->TryHit(*this, _healing, nullptr);
        _healingTicker.Reset();
        return false;
    }

    MonsterEntity& _entity;
    const ICollisionTracker& _collisionTracker;
    const CircleColliderConfiguration _healCollider;
    const HitData _healing;
    Ticker _healingTicker;
    FoundMonsters _patients;
};

// Brings a monster back in two steps: OnDeath revokes the death with Undie and starts a wait, then
// the ticker calls Resurrect. Tick must go on being called during the wait.
class ResurrectionActiveMonsterPropertyInstance final : public ActiveMonsterPropertyInstance {
public:
    ResurrectionActiveMonsterPropertyInstance(
        const ResurrectionMonsterPropertyConfiguration& config, MonsterEntity& entity, IRandom& random)
        : _config(config), _entity(entity), _view(entity.View().CreateActiveProperty(config)), _random(random)
    {
    }

    void Tick() override { _resurrectTicker.Tick(); }

    void OnDeath(CauseOfDeath causeOfDeath) override
    {
        // With a MaxAmount of 2, two deaths can be undone and the next is final. Checking this
        // before the draw means that a final death takes no number from the simulation's
        // generator, which would shift later results.
        if (causeOfDeath == CauseOfDeath::Castle || _resurrections >= _config.MaxAmount)
            return;
        if (!_random.NextBool(_config.Chance))
            return;
        _entity.Undie();
        ++_resurrections;
        _resurrectTicker = Ticker(_config.DurationTicks, [this] { Resurrect(); });
    }

private:
    void Resurrect()
    {
        _view.Resurrect();
        _entity.Resurrect(_config.HealthMultiplier);
    }

    // Read again at each death and after the wait, so the configuration must outlive this
    // instance.
    const ResurrectionMonsterPropertyConfiguration& _config;
    MonsterEntity& _entity;
    IActivePropertyView& _view;
    IRandom& _random;
    int _resurrections = 0;
    Ticker _resurrectTicker;
};

class SplittingActiveMonsterPropertyInstance final : public ActiveMonsterPropertyInstance {
public:
    // The minions are defined up front from BaseDefinition, with its level and multipliers. If the
    // configuration has no formation, they use the one of their own details.
    SplittingActiveMonsterPropertyInstance(
        const SplittingMonsterPropertyConfiguration& config, MonsterEntity& entity, IEntitySimulation& entitySimulation)
        : _entity(entity),
          _view(entity.View().CreateActiveProperty(config)),
          _entitySimulation(entitySimulation),
          _spawningMonsterDefinition(entity.BaseDefinition->DefineMinion(
              config.SpawningMonster, config.Amount, Fix::One, config.Formation, *entitySimulation.LogicConfig))
    {
    }

    void OnDeath(CauseOfDeath causeOfDeath) override
    {
        if (causeOfDeath == CauseOfDeath::Castle)
            return;
        _entitySimulation.CreateMinionMonsterEntities(
            _entity, _spawningMonsterDefinition, _spawningMonsterDefinition->Amount);
        _view.Split();
    }

private:
    MonsterEntity& _entity;
    IActivePropertyView& _view;
    IEntitySimulation& _entitySimulation;
    const Ref<MonsterDefinition> _spawningMonsterDefinition;
};

} // namespace

void GhostMonsterPropertyConfiguration::ApplyToEntity(MonsterEntity& entity, IEntitySimulation&) const
{
    entity.AddActiveProperty(std::make_unique<GhostActiveMonsterPropertyInstance>(*this, entity));
}

void BomberMonsterPropertyConfiguration::ApplyToEntity(MonsterEntity& entity, IEntitySimulation&) const
{
    entity.AddActiveProperty(std::make_unique<BomberActiveMonsterPropertyInstance>(*this, entity));
}

void HealerMonsterPropertyConfiguration::ApplyToEntity(MonsterEntity& entity, IEntitySimulation& entitySimulation) const
{
    entity.AddActiveProperty(
        std::make_unique<HealerActiveMonsterPropertyInstance>(*this, entity, entitySimulation.CollisionTracker));
}

void ResurrectionMonsterPropertyConfiguration::ApplyToEntity(
    MonsterEntity& entity, IEntitySimulation& entitySimulation) const
{
    entity.AddActiveProperty(
        std::make_unique<ResurrectionActiveMonsterPropertyInstance>(*this, entity, entitySimulation.Random));
}

void SplittingMonsterPropertyConfiguration::ApplyToEntity(
    MonsterEntity& entity, IEntitySimulation& entitySimulation) const
{
    entity.AddActiveProperty(std::make_unique<SplittingActiveMonsterPropertyInstance>(*this, entity, entitySimulation));
}

// Acts once, when the property is applied. The view is told only after the move, when the monster
// is at its new place. Without a random range the distance is MinDistance and no number is drawn.
void TeleportMonsterPropertyConfiguration::ApplyToEntity(
    MonsterEntity& entity, IEntitySimulation& entitySimulation) const
{
    IActivePropertyView& view = entity.View().CreateActiveProperty(*this);
    entity.MoveForward(
        HasRandomRange() ? entitySimulation.Random.NextFixInclusive(MinDistance, MaxDistance) : MinDistance);
    view.Teleport();
}

} // namespace GameLogic
