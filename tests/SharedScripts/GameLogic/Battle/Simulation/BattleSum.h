/*
 * Reduces what a battle tells its views to one number, so that two runs can be compared by their
 * sums. A single object plays the battle view and all the views it hands out: the creating methods
 * return the object itself, and thus the calls for castle, monsters, towers, weapons and spells
 * end in the same _sum. Add() mixes in the name of the call and then its arguments through the
 * AddValue() overloads. PrepareCastle() alone mixes in nothing. As the sum keeps growing, each
 * battle needs its own object.
 */
#pragma once

#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Towers/TowerDefinition.h"
#include "GameLogic/Weapons/WeaponDefinition.h"

namespace GameLogic {

/// Hashes every call to the views of a battle, with its arguments and in order.
class BattleSum final : public IBattleSimulationView,
                        public ICastleView,
                        public IMonsterView,
                        public ITowerView,
                        public IWeaponView,
                        public ISpellView,
                        public IActivePropertyView {
public:
    uint32_t Get() const { return _sum.GetHash(); }

    // The name comes first, so calls without arguments differ, too. The fold over the comma
    // operator adds the values from left to right. Callers pass __func__, which means that
    // renaming an override or reordering its arguments changes the sums.
    template <typename... Values> void Add(std::string_view call, const Values&... values)
    {
        _sum.MixValue(Hasher::StringHash(call));
        (AddValue(values), ...);
    }

private:
    // The hasher takes 32 bits at a time, so the low half goes in first and then the high one:
    // 2^32 + 5 becomes 5 and 1. Plain int and bool arguments are widened and end up here as well.
    void AddValue(int64_t value)
    {
        _sum.MixValue(uint32_t(value));
        _sum.MixValue(uint32_t(value >> 32));
    }
    // Scoped enums do not convert to integers by themselves, so they need an overload of their
    // own.
    template <typename T>
    requires std::is_enum_v<T>
    void AddValue(T value) { AddValue(int64_t(value)); }
    // The raw value keeps every bit, so even the smallest deviation between two runs enters the
    // sum.
    void AddValue(Fix value) { AddValue(value.GetRaw()); }
    void AddValue(FixVector2 value)
    {
        AddValue(value.GetX());
        AddValue(value.GetY());
    }
    void AddValue(Suid value) { AddValue(value.ToInt()); }
    void AddValue(const ConfigId& id) { _sum.MixValue(id.Hash()); }
    // Covers the id and the level, nothing else. What a card does not tell has to be passed to
    // Add() separately, like the health of a monster or the merge rank of a tower.
    void AddValue(const CardDefinition& card)
    {
        _sum.MixValue(Hasher::StringHash(card.ConfigId.ToString()));
        AddValue(card.Level);
    }
    void AddValue(const HitMultipliers& multipliers)
    {
        AddValue(multipliers.Damage);
        AddValue(multipliers.Pushback);
    }

    // The battle.

    ICastleView& PrepareCastle() override { return *this; }
    // The overrides are private, but the battle can call them, since access is checked against the
    // public interface it holds.
    IMonsterView& CreateMonster(Suid suid, const MonsterDefinition& monster, FixVector2 position) override
    {
        Add(__func__, suid, monster.ToCardDefinition(), monster.Health, position);
        return *this;
    }
    ITowerView& CreateTower(
        Suid suid, int towerSlotIndex, const Ref<const TowerDefinition>& tower, FixVector2 position) override
    {
        Add(__func__, suid, towerSlotIndex, tower->ToCardDefinition(), tower->MergeRankIndex, position);
        return *this;
    }
    IWeaponView& CreateWeapon(
        Suid suid, const WeaponDefinition& weapon, FixVector2 position, FixVector2 targetPosition) override
    {
        Add(__func__, suid, weapon.Id(), weapon.BaseDamage(), position, targetPosition);
        return *this;
    }
    ISpellView& CreateSpell(Suid suid, FixVector2 position, const SpellConfiguration& spell) override
    {
        Add(__func__, suid, position, spell.Id);
        return *this;
    }
    // The cards follow the call one by one in their order in the hand, so the same cards in other
    // slots are another hand.
    void NewHand(const List<CardDefinition>& cardsInHand, int jokerIndex, int jokerRank) override
    {
        Add(__func__, jokerIndex, jokerRank);
        for (const CardDefinition& card : cardsInHand)
            AddValue(card);
    }
    // A null card is hashed like a default one, so the call still counts and nothing is
    // dereferenced.
    void CardPlayed(const CardDefinition* card) override { Add(__func__, card ? *card : CardDefinition()); }
    void EnergyFull() override { Add(__func__); }
    void EnergyRewarded(FixVector2 position, Fix energy) override { Add(__func__, position, energy); }
    void NewWave() override { Add(__func__); }
    void MonsterGroupSpawned(int pathIndex) override { Add(__func__, pathIndex); }
    void MonsterKilled() override { Add(__func__); }
    void GameOver() override { Add(__func__); }

    // The castle and the monsters.

    void LifeLost() override { Add(__func__); }
    void ShieldHit() override { Add(__func__); }
    // The modifiers are taken apart, because there is no overload for them as a whole. A field
    // that is added to them enters the sum only if it is listed here. Hit() without arguments has
    // the same name, but mixes in no values.
    void Hit(int receivedHit, DamageType type, HitSourceType source, FixVector2 position, int health, int maxHealth,
        const HitModifiers& modifiers) override
    {
        Add(__func__, receivedHit, type, source, position, health, maxHealth, modifiers.TotalDamageTypeMultipliers(),
            modifiers.DirectDamageMultipliers, modifiers.IsCriticalHit, modifiers.HasStatusEffectResistance);
    }
    void Push() override { Add(__func__); }
    void Recover() override { Add(__func__); }
    void Halt() override { Add(__func__); }
    void Die(CauseOfDeath cause, bool isDone) override { Add(__func__, cause, isDone); }
    void UpdateSlowMultiplier(Fix multiplier) override { Add(__func__, multiplier); }
    void UpdateCrosshairMarks(int marks) override { Add(__func__, marks); }
    void StatusEffectAttributeAdded(const StatusEffectConfigId& effect) override { Add(__func__, effect); }
    void StatusEffectAttributeRemoved(const StatusEffectConfigId& effect) override { Add(__func__, effect); }

    IActivePropertyView& CreateActiveProperty(const MonsterPropertyConfiguration& property) override
    {
        Add(__func__, property.Id);
        return *this;
    }
    void Tick() override { Add(__func__); }
    void Vulnerable() override { Add(__func__); }
    void Immune() override { Add(__func__); }
    void Resurrect() override { Add(__func__); }
    void Spawn(int duration) override { Add(__func__, duration); }
    void Split() override { Add(__func__); }
    void Teleport() override { Add(__func__); }

    // Towers, weapons and spells. Calls that several kinds have are treated alike.

    void UpdatePosition(FixVector2 position) override { Add(__func__, position); }
    void Idle() override { Add(__func__); }
    void Load() override { Add(__func__); }
    void Shoot() override { Add(__func__); }
    void Cooldown() override { Add(__func__); }
    void ActivateTowerSkill() override { Add(__func__); }
    // Both overloads mix in the same name and differ by the loading ticks.
    void UpdateTarget(Suid suid, int loadingTicks) override { Add(__func__, suid, loadingTicks); }
    void UpdateTarget(Suid suid) override { Add(__func__, suid); }
    void UpdateTargetPosition(FixVector2 position) override { Add(__func__, position); }
    void Attack() override { Add(__func__); }
    void Hit() override { Add(__func__); }
    void Ground() override { Add(__func__); }
    void Merge() override { Add(__func__); }
    void Remove() override { Add(__func__); }
    void Warmup() override { Add(__func__); }
    void Cast() override { Add(__func__); }

    // The state that all views share. It is never reset.
    Hasher _sum {true};
};

} // namespace GameLogic
