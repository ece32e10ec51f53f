/*
 * Runs pathing monsters on their own, with the fixture itself standing in for the simulation and
 * the collision tracker that they are given. Spawn builds the view, the recorder and the entity,
 * keeps the entity in Spawned and initialises it; Tick then drives it by hand. Cast searches that
 * same list, and minions enter it through the same private Spawn. Rewarded energy and deaths are
 * only tallied, so that a test can read them afterwards. TestHitSource is the counterpart for
 * hits: it supplies fixed values and counts what is reported back.
 */
#pragma once

#include "../BattleFixture.h"
#include "GameLogic/Battle/Simulation/CollisionSolver.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/EntityCollider.h"
#include "GameLogic/Battle/Simulation/ICollisionTracker.h"
#include "GameLogic/Battle/Simulation/PathingMonsterEntity.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"

#include <deque>

namespace GameLogic {

/// Monsters on a path of ten waypoints that leads down to the castle, without a battle around them.
class MonsterFixture : public BattleFixture, protected ICollisionTracker, protected IEntitySimulation {
protected:
    // The order of the bases matters: BattleFixture and ICollisionTracker are constructed before
    // IEntitySimulation, so the inherited Config and the tracker can already be passed to its
    // constructor.
    MonsterFixture()
        : IEntitySimulation(Config, New<BattlefieldConfiguration>(), DeterministicRandom::WithSeed(3),
            static_cast<ICollisionTracker&>(*this))
    {
        // The path must be set before Init. Its first point is also the default position in Spawn.
        BattlefieldConfig->Paths = {{FixVector2::FromInt(0, 18), FixVector2::Zero}};
        BattlefieldConfig->Init();
        Battle().BattleBoundariesWidth = Battle().BattleBoundariesHeight = Fix::FromInt(100);
        Battle().MonsterColliderSizeMultiplier = Fix::One;
        Battle().DefaultPushSpeedDecay = Fix::Ratio10(1);
        Battle().WaypointAlmostReachedRadius = Fix::One;
        Battle().WaypointReachedRadius = Fix::Half;
        Battle().Init(*Config);
    }

    /// Adds a property to the details of the monster.
    template <typename Property> Ref<Property> AddProperty(MonsterConfiguration& monster)
    {
        const auto property = New<Property>();
        // The number is the count before the new property is added: with three properties present,
        // the next one becomes "property3".
        property->Id = MonsterPropertyConfigId("property" + std::to_string(Battle().MonsterProperties.Count()));
        Battle().MonsterProperties.Add(property->Id, property);
        // The list is optional and is created for the first property only; later ones join it.
        if (!monster.PveDetails->Properties)
            monster.PveDetails->Properties.emplace();
        monster.PveDetails->Properties->Add(property->Id);
        return property;
    }

    // The start on the path and the position are passed on separately, so a test that begins
    // further along has to give both.
    PathingMonsterEntity& Spawn(const MonsterConfiguration& monster, const PathStart& start = {},
        FixVector2 position = FixVector2::FromInt(0, 18))
    {
        return Spawn(monster.ToPveDefinition(Fix::One, Fix::One, *Config, nullptr), start, position, false);
    }

    // The logic of a tick runs before its movement, and both run once per tick.
    static void Tick(PathingMonsterEntity& monster, int ticks = 1)
    {
        for (int i = 0; i < ticks; ++i) {
            monster.Tick();
            monster.MoveTick();
        }
    }

    // The index of a monster is also its Suid, so entries must stay in place, even dead ones. The
    // pointers keep references valid when minions are added.
    std::deque<std::unique_ptr<PathingMonsterEntity>> Spawned;
    Fix RewardedEnergy;
    int Deaths = 0;

    /// The view of the next monster only.
    IMonsterView* NextView = nullptr;

private:
    PathingMonsterEntity& Spawn(
        const Ref<MonsterDefinition>& definition, const PathStart& start, FixVector2 position, bool isMinion)
    {
        // A view set by the test serves one monster. It is cleared at once, so minions spawned
        // later get an ordinary view.
        IMonsterView& view = NextView ? *NextView : _views.CreateMonster(NoSuid, *definition, position);
        NextView = nullptr;
        Spawned.push_back(std::make_unique<PathingMonsterEntity>(Suid(int(Spawned.size())),
            static_cast<IEntitySimulation&>(*this), definition, view, _recorders.MonsterCreated(NoSuid, *definition),
            position, start, isMinion, Fix::FromInt(4)));
        // The monster is already in Spawned here, so a Cast during Init can find it.
        Spawned.back()->Init();
        return *Spawned.back();
    }

    // A deque keeps the returned references valid while more colliders are added; a vector would
    // move them.
    EntityCollider& CreateCollider(ICollidable& parent, const ColliderConfiguration& config) override
    {
        return _colliders.emplace_back(parent, config);
    }
    // Tests every spawned monster by layer and shape, whatever entity type is asked for. Hits are
    // appended, and what is already in the list stays.
    void Cast(const ColliderConfiguration& castCollider, FixVector2 position, EntityType, CollisionLayers layers,
        List<MonsterEntity*>& found) const override
    {
        for (const auto& monster : Spawned) {
            if (ShareLayer(monster->Layers, layers)
                && CollisionSolver::DetermineCollision(
                    monster->EntityCollider.Config(), monster->Position, castCollider, position))
                found.Add(monster.get());
        }
    }

    TowerEntity& CreateTowerEntity(const Ref<WeaponSpawningTowerDefinition>&, int) override
    {
        throw InvalidOperationException("");
    }
    WeaponEntity& CreateWeaponEntity(WeaponDefinition&, Suid, FixVector2, MonsterEntity*) override
    {
        throw InvalidOperationException("");
    }
    // Minions appear where the parent stands, but with a default path start.
    void CreateMinionMonsterEntities(
        MonsterEntity& parent, const Ref<MonsterDefinition>& definition, int amount) override
    {
        for (int i = 0; i < amount; ++i)
            Spawn(definition, {}, parent.Position, true);
    }
    void RewardEnergy(Fix energy, BattleEnergySource, FixVector2) override { RewardedEnergy += energy; }
    void RegisterMonsterDeath(MonsterEntity&) override { ++Deaths; }
    void LogDebugData(const std::string&, const std::string&) override { }

    std::deque<EntityCollider> _colliders;
    IBattleSimulationView _views;
    IBattleDataRecorder _recorders;
};

/// A weapon that only hits.
class TestHitSource final : public IHitSource {
public:
    // The default number keeps the source apart from the monsters, which are numbered from 0.
    explicit TestHitSource(int suid = 1000) : _suid(suid) { }

    HitSourceType Type = HitSourceType::Direct;
    FixVector2 Push;
    int Hits = 0;
    int AppliedDamage = 0;

    Suid GetHitSourceSuid() const override { return _suid; }
    HitSourceType GetHitSourceType() const override { return Type; }
    int BaseDamage() const override { return 10; }
    FixVector2 GetPushVelocity(const MonsterEntity&, const HitData&) const override { return Push; }
    // Sums the amount reported as applied, not the fixed 10 of BaseDamage.
    void OnHit(Suid, int, int appliedAmount, HitSourceType) override
    {
        ++Hits;
        AppliedDamage += appliedAmount;
    }

private:
    Suid _suid;
};

} // namespace GameLogic
