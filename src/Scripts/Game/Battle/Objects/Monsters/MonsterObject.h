#pragma once

#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Game/Battle/IBattleAnimationHandler.h"
#include "Game/Battle/Objects/BattleEffect.h"
#include "Game/Battle/Objects/InterpolatedObject.h"
#include "Game/Battle/Objects/Monsters/Monster.h"
#include "GameLogic/Monsters/MonsterDefinition.h"
#include "QorCore/UI/QorText.h"

namespace Client {

class MonsterHandler;

/// The view object of a monster, with its figure, health bar and status effects.
class MonsterObject final : public InterpolatedObject {
    DESCRIBED_CLASS(MonsterObject, InterpolatedObject);

public:
    /// Returns the monster's view, which the caller keeps until the battle ends: the simulation calls it even after the
    /// object was reused. The definition must live as long.
    std::unique_ptr<MonsterHandler> Initialize(const GameLogic::MonsterDefinition& monsterDefinition,
        BattleClientConfiguration& battleClientConfig, Support::Ref<BattleTime> battleTime, Engine::Vector2 position,
        IBattleAnimationHandler& animationHandler, std::function<void()> onTerminate);
    void Terminate() override;

    Engine::Handle<Engine::Animator> GetAnimator() const override;
    /// Also turns the figure to where it walks.
    void UpdatePosition(GameLogic::FixVector2 position) override;

    const PathingMonsterClientData& Data() const { return *_data; }
    Monster& MonsterInstance() const { return *_monsterInstance; }

    void Hit(int receivedHit, GameLogic::DamageType hittingDamageType, GameLogic::HitSourceType sourceType,
        GameLogic::FixVector2 position, int health, int maxHealth, const GameLogic::HitModifiers& modifiers);
    /// Replaces the figure, and shows that part of its health.
    void Resurrect(float healthMultiplier);

    void HideHealthBar();
    void ShowCrosshair(bool show);
    void EnableTimer();
    void ShowTimer(int ticks);
    void PlayTeleportEffect();
    void PlayResurrectionEffect();

    // Several attributes of one status effect share one visual.

    void AddStatusEffectIfNeeded(const GameLogic::StatusEffectConfigId& id);
    void RemoveStatusEffectIfNeeded(const GameLogic::StatusEffectConfigId& id);
    void RemoveAllStatusEffects();

private:
    struct StatusEffectWithAttributeCount {
        int AttributeCount = 0;
        Engine::Handle<BattleEffect> StatusEffectObject;
    };

    void InitTemplate();
    void ReturnTemplate();
    void UpdateScale();
    bool ShowHealthBar() const;
    void InitHealthBar();
    void UpdateHealthBar(float healthNormalized, bool died);
    const BattleEffect& StatusEffectTemplate(const GameLogic::StatusEffectConfigId& id) const;
    void EndStatusEffect(const GameLogic::StatusEffectConfigId& id, const StatusEffectWithAttributeCount& shown);

    Engine::Handle<Engine::SceneObject> _statusEffectContainer;
    Engine::Handle<Engine::SceneObject> _healthBarContainer;
    /// Its scale is the health that is left.
    Engine::Handle<Engine::SpriteRenderer> _healthBar;
    Engine::Handle<Engine::Animator> _healthBarAnimator;
    Engine::Handle<QorCore::QorText> _timerText;
    Engine::Handle<Engine::SceneObject> _crosshairContainer;

    const GameLogic::MonsterDefinition* _monsterDefinition = nullptr;
    BattleClientConfiguration* _battleClientConfig = nullptr;
    Engine::Handle<PathingMonsterClientData> _data;
    IBattleAnimationHandler* _animationHandler = nullptr;
    std::function<void()> _onTerminate;
    Engine::Handle<Monster> _monsterInstance;
    Support::IndexedDictionary<GameLogic::StatusEffectConfigId, StatusEffectWithAttributeCount>
        _statusEffectObjectsById;
    Support::Ref<QorCore::Task> _flashHealthBarTask;
};

} // namespace Client
