#pragma once

#include "GameLogic/Battle/Simulation/Entity.h"
#include "GameLogic/Battle/Simulation/IHitSource.h"
#include "GameLogic/StatusEffects/StatusEffectAttributeType.h"
#include "Support/List.h"

#include <array>

namespace GameLogic {

/// One attribute of a status effect on a monster. Damage over time and wind hit the monster themselves, and report
/// their hits to the original source.
class StatusEffectAttributeInstance final : public IHitSource {
public:
    const StatusEffectConfiguration* ParentStatusEffect = nullptr;
    IHitSource* Source = nullptr;
    Suid SourceSuid;
    int FirstTick = 0;
    /// 0 for a persistent one.
    int LastTick = 0;

    /// The part of the speed that a slow removes.
    Fix PercentageEffect;

    /// Ticks between the hits of damage over time and wind; 0 for a slow, which never hits.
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
    /// The effect of the strongest slow; 0 for the other types.
    Fix EffectValue;

    explicit StatusEffectAttributeGroup(StatusEffectAttributeType type);

    void AddInstance(const StatusEffectAttributeInstance& instance, MonsterEntity& owner, int currentTick);
    void UpdateIfNeeded(int currentTick, MonsterEntity& owner);
    /// Returns the number of removed attributes.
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

/// The status effects on one monster. It has its own tick count.
class StatusEffectRegistry {
public:
    explicit StatusEffectRegistry(MonsterEntity& owner) : _owner(owner) { }

    /// Applies the status effect of a hit. On a resistant monster only damage over time works.
    void AddStatusEffect(IHitSource& source, const HitData& hitData, bool hasStatusEffectResistance);
    /// Ends the status effects of the source's hits.
    void RemoveStatusEffect(Suid sourceSuid, const HitData& hitData);
    /// Ends all effects without telling the view.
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
    /// In the order of their first use, which is also the order of their ticks.
    std::array<StatusEffectAttributeGroup*, 3> _usedGroups {};
};

} // namespace GameLogic
