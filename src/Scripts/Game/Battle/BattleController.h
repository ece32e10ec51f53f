#pragma once

#include "Configuration/Battle/BattleClientConfiguration.h"
#include "Engine/Animation/Animator.h"
#include "Game/Battle/BattleTime.h"
#include "Game/Battle/IBattleAnimationHandler.h"
#include "Game/Battle/IViewObjectsFinder.h"
#include "Game/Battle/Objects/CardRangePreview.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "Generated/OneOfN/CardConfigId.h"

namespace GameLogic {

class BattleConfiguration;
class BattleData;
class BattleResult;
class BattleSimulation;
class BattlefieldConfiguration;
class LogicConfiguration;
class PlayerAction;

} // namespace GameLogic

namespace Engine {

class Camera;

} // namespace Engine

namespace Client {

class BattleCard;
class BattleFieldView;
class BattleViewController;
class HitText;
class InterpolatedObject;
class OutOfTimeReaper;
class ThemeData;
class TowerSlotObject;

/// Owns the simulation of one battle and runs it in real time, creates the view objects of its entities, and turns the
/// player's cards into actions, which are recorded for the server.
class BattleController final : public Engine::Component,
                               public GameLogic::IBattleSimulationView,
                               public GameLogic::ICastleView,
                               public IViewObjectsFinder,
                               public IBattleAnimationHandler {
    DESCRIBED_CLASS(BattleController, Engine::Component);

public:
    BattleController();
    ~BattleController() override;

    // Start and end.

    void Prepare(BattleClientConfiguration& clientConfig, Support::Ref<GameLogic::LogicConfiguration> logicConfig,
        Support::Ref<GameLogic::BattleData> battleData, BattleViewController& battleViewController);
    void StartBattle();
    Support::Ref<GameLogic::BattleResult> FinishBattle() const;

    // The player's actions.

    /// False when the card can't be played there. The position is on the screen.
    bool TryUseCard(Engine::Vector2 pointerPosition, const GameLogic::CardConfigId& card);
    void DiscardHand();
    void Flee();

    // Feedback while a card is dragged.

    void OnCardBeginDrag(const BattleCard& card) const;
    void OnTowerCardHover(Engine::Vector2 position, BattleCard& card) const;
    void OnSpellCardHover(Engine::Vector2 position, const BattleCard& card);
    void OnCardReleased();
    /// The index of the slot that a tower dropped there would take, or -1. The position is in the world.
    int ClosestTowerSlotAtPlayableDistance(Engine::Vector2 position) const;
    TowerSlotObject& GetTowerSlotObject(int slotIndex) const { return *_towerSlotObjects.at(size_t(slotIndex)); }
    void ShowTowersOnTop(bool show) const;
    /// Whether touches on towers show their range and information.
    void AllowTouch(bool isAllowed) const;

    // For views.

    const GameLogic::BattleSimulation& Simulation() const { return *_battleSimulation; }
    BattleTime& Time() const { return *_battleTime; }
    Engine::Camera& BattleCamera() const { return *_battleCamera; }
    const GameLogic::BattleConfiguration& BattleConfig() const;
    const Support::Ref<GameLogic::LogicConfiguration>& LogicConfig() const { return _logicConfig; }
    BattleClientConfiguration& BattleClientConfig() const { return *_clientConfig; }
    /// Whole seconds until the battle ends by itself.
    int TimeLeftSeconds() const;
    bool HasOutOfTimeReaper() const;

    Engine::Vector2 ScreenToWorld(Engine::Vector2 point) const;
    Engine::Vector2 WorldToScreen(Engine::Vector2 point) const;

    BattleObject* GetObjectBySuid(GameLogic::Suid suid) const override;

protected:
    void OnFrame() override;

private:
    // Called by the simulation.

    GameLogic::ICastleView& PrepareCastle() override { return *this; }
    void LifeLost() override;
    void ShieldHit() override;
    GameLogic::IMonsterView& CreateMonster(
        GameLogic::Suid suid, const GameLogic::MonsterDefinition& definition, GameLogic::FixVector2 position) override;
    GameLogic::ITowerView& CreateTower(GameLogic::Suid suid, int towerSlotIndex,
        const Support::Ref<const GameLogic::TowerDefinition>& definition, GameLogic::FixVector2 position) override;
    GameLogic::IWeaponView& CreateWeapon(GameLogic::Suid suid, const GameLogic::WeaponDefinition& definition,
        GameLogic::FixVector2 position, GameLogic::FixVector2 targetPosition) override;
    GameLogic::ISpellView& CreateSpell(GameLogic::Suid suid, GameLogic::FixVector2 position,
        const GameLogic::SpellConfiguration& configuration) override;
    void NewHand(const Support::List<GameLogic::CardDefinition>& cardsInHand, int jokerIndex, int jokerRank) override;
    void CardPlayed(const GameLogic::CardDefinition* playedCard) override;
    void EnergyFull() override;
    void EnergyRewarded(GameLogic::FixVector2 position, GameLogic::Fix energy) override;
    void NewWave() override;
    void MonsterGroupSpawned(int pathIndex) override;
    void MonsterKilled() override;
    void GameOver() override;

    // Hit texts and effects.

    void ShowDamage(int receivedDamage, GameLogic::DamageType hittingDamageType, GameLogic::FixVector2 position,
        const GameLogic::HitModifiers& modifiers) override;
    void ShowHealing(int receivedHealing, GameLogic::FixVector2 position) override;
    void ShowGeneralText(
        const std::string& message, GameLogic::FixVector2 position, const Engine::Color& color) override;
    void PlayBattleEffect(const BattleEffect& effectTemplate, Engine::Vector2 position) override;
    void PlayDangerAreaHitAnimation(Engine::Vector2 position) override;
    HitText& TakeHitText();

    void PrepareField();
    void PreparePools() const;
    bool PerformAndAddPlayerAction(const Support::Ref<GameLogic::PlayerAction>& action);
    std::pair<int, float> GetClosestSlotToDrag(Engine::Vector2 position) const;
    bool IsSlotInRange(float squaredDistance) const;
    /// Takes a view object from its pool. The function returns it there.
    template <typename T>
    std::pair<T&, std::function<void()>> Take(
        const BattleClientConfiguration::Template& carrier, GameLogic::Suid suid, GameLogic::FixVector2 position);

    Engine::Handle<Engine::Camera> _battleCamera;
    Engine::Handle<BattleFieldView> _battleFieldView;
    /// The parent of all view objects.
    Engine::Handle<Engine::SceneObject> _container;
    Engine::Handle<HitText> _hitTextTemplate;
    Engine::Handle<Engine::Animator> _pvpMonsterSideCastle;
    Engine::Handle<OutOfTimeReaper> _outOfTimeReaper;
    Engine::Handle<CardRangePreview> _castleShield;
    /// In the world, because a canvas would scale it.
    Engine::Handle<CardRangePreview> _spellPreview;

    Engine::Handle<BattleClientConfiguration> _clientConfig;
    Support::Ref<GameLogic::LogicConfiguration> _logicConfig;
    Support::Ref<GameLogic::BattleData> _battleData;
    Support::Ref<GameLogic::BattlefieldConfiguration> _battlefieldConfig;
    Engine::Handle<BattleViewController> _battleViewController;
    Engine::Handle<ThemeData> _themeData;
    std::vector<Engine::Handle<TowerSlotObject>> _towerSlotObjects;
    bool _isSpellPreviewed = false;

    // The simulation still calls the views of entities that are gone, so they live as long as the simulation.

    std::vector<std::unique_ptr<GameLogic::IMovingView>> _movingViews;
    std::vector<std::unique_ptr<GameLogic::ITowerView>> _towerViews;
    std::vector<std::unique_ptr<GameLogic::ISpellView>> _spellViews;
    std::unique_ptr<GameLogic::BattleSimulation> _battleSimulation;
    Support::Ref<BattleTime> _battleTime;

    std::unordered_map<GameLogic::Suid, Engine::Handle<BattleObject>> _objects;
    std::vector<Engine::Handle<InterpolatedObject>> _interpolatedObjects;
};

} // namespace Client
