#pragma once

#include "GameLogic/Battle/Simulation/Entity.h"
#include "GameLogic/Battle/Simulation/IHitSource.h"
#include "GameLogic/StatusEffects/StatusEffectAttributeType.h"
#include "Support/List.h"

#include <array>

namespace GameLogic {

/// One attribute of a status effect at work on a monster. Those that hit are the source of their own hits, and report
/// them to whoever brought them.
class StatusEffectAttributeInstance final : public IHitSource {
public:
    const StatusEffectConfiguration* ParentStatusEffect = nullptr;
    IHitSource* Source = nullptr;
    Suid SourceSuid;
    int FirstTick = 0;
    /// 0 for a persistent one.
    int LastTick = 0;

    /// The part of the speed that a slow takes.
    Fix PercentageEffect;

    /// Between the hits of damage over time and wind; 0 for a slow, which never hits.
    int HitInterval = 0;
    HitData Hit;
    FixVector2 PushForce;

    bool HitsIn(int currentTick) const;
    int GetNextTick(int currentTick) const;

    Suid GetHitSourceSuid() const override { return NoSuid; }
    HitSourceType GetHitSourceType() const override { return HitSourceType::StatusEffect; }
    int BaseDamage() const override { return Source->BaseDamage(); }
    FixVector2 GetPushVelocity(const MonsterEntity&, const HitData&) const override { return PushForce; }
    void OnHit(Suid hitEntitySuid, int amount, int appliedAmount, HitSourceType damageSourceType) override
    {
        Source->OnHit(hitEntitySuid, amount, appliedAmount, damageSourceType);
    }
};

/// All attributes of one type on a monster.
class StatusEffectAttributeGroup {
public:
    /// That of the strongest slow; 0 for the other types.
    Fix EffectValue;

    explicit StatusEffectAttributeGroup(StatusEffectAttributeType type);

    void AddInstance(const StatusEffectAttributeInstance& instance, MonsterEntity& owner, int currentTick);
    void UpdateIfNeeded(int currentTick, MonsterEntity& owner);
    /// The number of attributes that the source had brought.
    int RemoveInstances(Suid sourceSuid);
    void RemoveAll();
    bool ContainsInstances(const StatusEffectConfiguration& statusEffect) const;

private:
    bool IsDropped(const MonsterEntity& owner, int currentTick) const;
    void UpdateEffectValue();

    StatusEffectAttributeType _type;
    int _nextUpdateTick = INT32_MAX;
    List<StatusEffectAttributeInstance> _instances;
};

/// The status effects on one monster. It counts ticks of its own.
class StatusEffectRegistry {
public:
    explicit StatusEffectRegistry(MonsterEntity& owner) : _owner(owner) { }

    /// Takes on what a hit leaves. A resistant monster takes nothing but damage over time.
    void AddStatusEffect(IHitSource& source, const HitData& hitData, bool hasStatusEffectResistance);
    /// Ends what the source's hits left.
    void RemoveStatusEffect(Suid sourceSuid, const HitData& hitData);
    /// Ends everything. The view is not told.
    void RemoveAllEffects();

    Fix GetAttributeValue(StatusEffectAttributeType type) const
    {
        return size_t(type) < _groups.size() ? _groups[size_t(type)].EffectValue : Fix::Zero;
    }

    void Tick();

private:
    MonsterEntity& _owner;
    int _currentTick = 0;
    /// By type.
    std::array<StatusEffectAttributeGroup, 3> _groups {StatusEffectAttributeGroup(StatusEffectAttributeType::Slow),
        StatusEffectAttributeGroup(StatusEffectAttributeType::DamageOverTime),
        StatusEffectAttributeGroup(StatusEffectAttributeType::Wind)};
    /// In the order of their first use, in which they have their turns.
    std::array<StatusEffectAttributeGroup*, 3> _usedGroups {};
};

} // namespace GameLogic
