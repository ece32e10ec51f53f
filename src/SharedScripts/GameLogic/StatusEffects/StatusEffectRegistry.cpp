/*
 * Runs the status effects on one monster. A hit enters through AddStatusEffect, which creates an
 * instance for each attribute that applies and puts it in the group of its type. Tick then visits
 * the groups in the order of their first use, and a group does work only on its _nextUpdateTick,
 * when instances hit or end. These hits go back to the owner and may clear the groups during the
 * update. Whenever the instances of a group change, its EffectValue must be computed anew, except
 * when a wind is replaced.
 */
#include "GameLogic/StatusEffects/StatusEffectRegistry.h"

#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "Support/GLH.h"

namespace GameLogic {

// With first tick 10 and interval 5 this holds at 10, 15, 20 and so on. The interval is checked
// first to avoid a remainder by zero.
bool StatusEffectAttributeInstance::HitsIn(int currentTick) const
{
    return HitInterval != 0 && (currentTick - FirstTick) % HitInterval == 0;
}

// The next hit after the current tick, but no later than the end. With first tick 10, interval 5
// and last tick 22, tick 12 gives 15, and tick 20 gives 22 instead of 25.
int StatusEffectAttributeInstance::GetNextTick(int currentTick) const
{
    if (HitInterval == 0)
        return LastTick;
    return std::min(currentTick + HitInterval - (currentTick - FirstTick) % HitInterval, LastTick);
}

StatusEffectAttributeGroup::StatusEffectAttributeGroup(StatusEffectAttributeType type) : _type(type)
{
    // Room for the usual number, so that hits do not allocate.
    _instances.reserve(2);
}

// Slows and damage over time stack as separate instances, while a new wind takes the place of the
// old one.
void StatusEffectAttributeGroup::AddInstance(
    const StatusEffectAttributeInstance& instance, MonsterEntity& owner, int currentTick)
{
    if (_type == StatusEffectAttributeType::Slow && IsDropped(owner, currentTick))
        return;
    if (_type == StatusEffectAttributeType::Wind && !_instances.IsEmpty()) {
        // There is only one wind at a time. The new one keeps the time of the next hit, and the view is not told.
        _instances.First() = instance;
        return;
    }
    _instances.Add(instance);
    owner.View().StatusEffectAttributeAdded(instance.ParentStatusEffect->Id);
    const int nextTick = instance.GetNextTick(currentTick);
    // An update time in the past is left over from instances that are gone, so it is replaced even
    // by a later tick.
    if (nextTick < _nextUpdateTick || _nextUpdateTick < currentTick)
        _nextUpdateTick = nextTick;
    UpdateEffectValue();
}

/// While a monster is slowed, and for some time afterwards, other slows have no effect.
bool StatusEffectAttributeGroup::IsDropped(const MonsterEntity& owner, int currentTick) const
{
    // Before the first slow the sum wraps and is negative.
    const int preventionTicks = owner.BaseDefinition->StunLockPreventionDurationTicks;
    // With an update time of 50 and 20 prevention ticks, slows are dropped up to and including
    // tick 70.
    return preventionTicks >= 1 && _nextUpdateTick != 0 && _nextUpdateTick + preventionTicks >= currentTick;
}

void StatusEffectAttributeGroup::UpdateIfNeeded(int currentTick, MonsterEntity& owner)
{
    if (currentTick != _nextUpdateTick)
        return;
    // Backwards, so that removing an instance does not shift those still to be visited.
    for (int i = _instances.Count() - 1; i >= 0; --i) {
        if (_instances[i].HitsIn(currentTick)) {
            // Works on a copy: the hit may kill, and a monster that will be resurrected loses all effects at once.
            StatusEffectAttributeInstance instance = _instances[i];
            owner.TryHit(instance, instance.Hit, nullptr);
            // After such a clearing the index is no longer valid, so the loop must not go on.
            if (_instances.IsEmpty())
                break;
        }
        // Also removed between two hits; otherwise it would delay the next update of the whole group.
        if (currentTick == _instances[i].LastTick) {
            owner.View().StatusEffectAttributeRemoved(_instances[i].ParentStatusEffect->Id);
            _instances.RemoveAt(i);
            continue;
        }
        const int nextTick = _instances[i].GetNextTick(currentTick);
        // The first remaining instance replaces the current tick, and later ones can only lower
        // the result: next ticks 30 and then 25 give 25. If none remains, the old time stays, and
        // IsDropped counts from it.
        if (nextTick < _nextUpdateTick || currentTick >= _nextUpdateTick)
            _nextUpdateTick = nextTick;
    }
    UpdateEffectValue();
}

// Compares the stored SourceSuid, because GetHitSourceSuid of an instance returns NoSuid.
int StatusEffectAttributeGroup::RemoveInstances(Suid sourceSuid)
{
    const int count
        = int(std::erase_if(_instances, [&](const auto& instance) { return instance.SourceSuid == sourceSuid; }));
    if (count > 0)
        UpdateEffectValue();
    return count;
}

// Keeps _nextUpdateTick, so IsDropped still counts from it after the slows are gone.
void StatusEffectAttributeGroup::RemoveAll()
{
    _instances.Clear();
    UpdateEffectValue();
}

// Compares addresses, not ids, so it finds only instances made from the very same configuration
// object.
bool StatusEffectAttributeGroup::ContainsInstances(const StatusEffectConfiguration& statusEffect) const
{
    return GLH::Any(_instances, [&](const auto& instance) { return instance.ParentStatusEffect == &statusEffect; });
}

// Slows do not add up: 0.2 and 0.5 give 0.5. An empty group gives 0.
void StatusEffectAttributeGroup::UpdateEffectValue()
{
    EffectValue = Fix::Zero;
    for (const StatusEffectAttributeInstance& instance : _instances)
        EffectValue = Fix::Max(EffectValue, instance.PercentageEffect);
}

void StatusEffectRegistry::AddStatusEffect(IHitSource& source, const HitData& hitData, bool hasStatusEffectResistance)
{
    if (!hitData.StatusEffect)
        return;
    for (const auto& attribute : hitData.StatusEffect->Attributes) {
        const StatusEffectAttributeType type = attribute->GetStatusEffectAttributeType();
        StatusEffectAttributeGroup& group = _groups[size_t(type)];
        // Finds the group or takes the first free slot. There are as many slots as groups, so one
        // is always found. This comes before the checks below, so even an attribute that is then
        // skipped fixes the group's place in the order.
        for (StatusEffectAttributeGroup*& used : _usedGroups) {
            if (!used)
                used = &group;
            if (used == &group)
                break;
        }
        if (hasStatusEffectResistance && type != StatusEffectAttributeType::DamageOverTime)
            continue;
        if (attribute->Persistent && group.ContainsInstances(*hitData.StatusEffect))
            continue;
        group.AddInstance(attribute->CreateInstance(source, *hitData.StatusEffect, hitData.SourceWeapon, _currentTick),
            _owner, _currentTick);
    }
}

void StatusEffectRegistry::RemoveStatusEffect(Suid sourceSuid, const HitData& hitData)
{
    if (!hitData.StatusEffect)
        return;
    for (const auto& attribute : hitData.StatusEffect->Attributes) {
        // The first call removes all instances of the source in this group. A second attribute of
        // the same type then finds none, and the view is not told twice.
        const int removed = _groups[size_t(attribute->GetStatusEffectAttributeType())].RemoveInstances(sourceSuid);
        for (int i = 0; i < removed; ++i)
            _owner.View().StatusEffectAttributeRemoved(hitData.StatusEffect->Id);
    }
}

void StatusEffectRegistry::RemoveAllEffects()
{
    for (StatusEffectAttributeGroup& group : _groups)
        group.RemoveAll();
}

void StatusEffectRegistry::Tick()
{
    // Slots are filled from the front, so the first empty one ends the list.
    for (StatusEffectAttributeGroup* group : _usedGroups) {
        if (!group)
            break;
        group->UpdateIfNeeded(_currentTick, _owner);
    }
    // Counted up last, so that all groups work on the same tick. Effects added before the next
    // call start on the tick which that call handles.
    ++_currentTick;
}

} // namespace GameLogic
