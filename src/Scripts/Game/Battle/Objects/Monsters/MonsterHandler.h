#pragma once

#include "Game/Battle/Objects/Monsters/MonsterObject.h"

namespace Client {

/// Turns what the simulation tells of a monster into what is seen and heard. It outlives the monster: after its end it
/// ignores all calls.
class MonsterHandler final : public GameLogic::IMonsterView {
public:
    MonsterHandler(MonsterObject& monsterObject, const GameLogic::MonsterDefinition& monsterDefinition);

    /// Gives the object back.
    void Terminate();
    bool IsTerminated() const { return !_monsterObject; }

    void UpdatePosition(GameLogic::FixVector2 position) override;
    void Hit(int receivedHit, GameLogic::DamageType hittingDamageType, GameLogic::HitSourceType sourceType,
        GameLogic::FixVector2 position, int health, int maxHealth, const GameLogic::HitModifiers& modifiers) override;
    void Push() override;
    void Recover() override;
    void Halt() override;
    /// One that is not done lies there until it comes back to life.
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

    // Its death, until it comes back to life.
    bool _isDead = false;
    bool _isDone = false;
    bool _wasDeathShown = false;
    Support::Ref<QorCore::Task> _death;
};

} // namespace Client
