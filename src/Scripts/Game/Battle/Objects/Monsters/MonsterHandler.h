#pragma once

#include "Game/Battle/Objects/Monsters/MonsterObject.h"

namespace Client {

/// Turns the simulation's calls about a monster into animations, texts and sounds. It outlives the monster, and ignores
/// calls after its end.
class MonsterHandler final : public GameLogic::IMonsterView {
public:
    MonsterHandler(MonsterObject& monsterObject, const GameLogic::MonsterDefinition& monsterDefinition);

    /// Returns the object to its pool.
    void Terminate();
    bool IsTerminated() const { return !_monsterObject; }

    void UpdatePosition(GameLogic::FixVector2 position) override;
    void Hit(int receivedHit, GameLogic::DamageType hittingDamageType, GameLogic::HitSourceType sourceType,
        GameLogic::FixVector2 position, int health, int maxHealth, const GameLogic::HitModifiers& modifiers) override;
    void Push() override;
    void Recover() override;
    void Halt() override;
    /// One that is not done stays until it is resurrected.
    void Die(GameLogic::CauseOfDeath causeOfDeath, bool isDone) override;
    void UpdateSlowMultiplier(GameLogic::Fix multiplier) override;
    void UpdateCrosshairMarks(int marks) override;
    void StatusEffectAttributeAdded(const GameLogic::StatusEffectConfigId& parentStatusEffectId) override;
    void StatusEffectAttributeRemoved(const GameLogic::StatusEffectConfigId& parentStatusEffectId) override;
    GameLogic::IActivePropertyView& CreateActiveProperty(
        const GameLogic::MonsterPropertyConfiguration& configuration) override;

private:
    class PropertyHandler;

    void PlayWalkAnimationIfNeeded();
    void PlayDeath(GameLogic::CauseOfDeath causeOfDeath);
    void OnDeathShown();
    void Resurrect(float healthMultiplier);

    /// Empty after the end.
    Engine::Handle<MonsterObject> _monsterObject;
    const GameLogic::MonsterDefinition& _monsterDefinition;
    std::vector<std::unique_ptr<GameLogic::IActivePropertyView>> _properties;
    int _deathAnimationId;
    bool _walking = false;

    // The state of its death, reset by a resurrection.
    bool _isDead = false;
    bool _isDone = false;
    bool _wasDeathShown = false;
    Support::Ref<QorCore::Task> _death;
};

} // namespace Client
