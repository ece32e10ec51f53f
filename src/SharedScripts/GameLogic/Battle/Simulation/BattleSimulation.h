#pragma once

#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/Simulation/BattleSimulationDebugData.h"
#include "GameLogic/Battle/Simulation/CastleEntity.h"
#include "GameLogic/Battle/Simulation/CollisionSimulation.h"
#include "GameLogic/Battle/Simulation/ComboCounter.h"
#include "GameLogic/Battle/Simulation/HandSimulation.h"
#include "GameLogic/Battle/Simulation/PathingMonsterEntity.h"
#include "GameLogic/Battle/Simulation/TowerSlotEntity.h"

namespace GameLogic {

class IBattleDataRecorder;
class IBattleSimulationView;
class MonsterGroupConfiguration;
class SpellConfiguration;

/// Hands out the ids of a battle's entities: 0, 1, 2 and so on.
class SuidProvider {
public:
    Suid New() { return Suid(_suidCount++); }

private:
    int _suidCount = 0;
};

/// One battle, tick by tick.
///
/// Client and server run the same code, and a replay of the recorded actions must give the same battle. So it computes
/// in Fix and integers only, draws from its own copy of the battle data's generator, and walks its lists in a fixed
/// order: every step of Tick is part of the result. The subclasses set the numbers that differ between the kinds of
/// battles.
class BattleSimulation : public IEntitySimulation {
public:
    static constexpr int TicksPerSecond = 10;

    ~BattleSimulation() override;

    // The battle. Ticks after its end only move its entities.

    /// Must be called once, before the first tick.
    void Start();
    void Tick();
    /// Carries out the action if the rules allow it now, and stamps it with the tick.
    PlayerActionResult PerformAction(PlayerAction& action);
    /// Runs a new battle to its end with the recorded actions.
    void Replay(const List<Ref<PlayerAction>>& playerActions);
    virtual Ref<BattleResult> GetResult() const = 0;

    bool Started() const { return _started; }
    bool Fled() const { return _fled; }
    bool IsOver() const { return _outcome.has_value() || IsLost() || IsWon() || _fled; }
    bool IsVictory() const { return _outcome ? _outcome->IsVictory : IsWon(); }
    bool IsDefeat() const { return !IsVictory() && IsLost(); }
    bool OutOfTime() const { return !IsVictory() && _lastAllowedTickDone; }
    int CurrentTick() const { return _currentTick; }
    int MaxTicks() const { return _maxTicks; }
    int BattleOverTicks() const { return _battleOverTicks; }
    int Lives() const { return _outcome ? _outcome->Lives : _castle->Lives; }

    // The player's energy and cards.

    Fix Energy() const { return _energy; }
    bool EnergyFull() const;
    /// Whether the battle waits for the player while the energy is full.
    bool PauseWhenEnergyFull() const { return _pauseWhenEnergyFull; }
    int HandCount() const { return _handCount; }
    const List<CardDefinition>& CardsInHand() const { return _hand.Cards; }
    const List<TowerSlotEntity*>& TowerSlots() const { return _towerSlots; }

    // Waves and monsters. The index is -1 before the first wave.

    const List<Ref<MonsterWaveConfiguration>>& Waves() const { return _waves; }
    int WavesCount() const { return _waves.Count(); }
    int CurrentWaveIndex() const { return _currentWaveIndex; }
    int FirstWaveMonstersCount() const;
    int TotalMonstersCurrentWave() const { return _totalMonstersCurrentWave; }
    int DeadMonstersCurrentWave() const { return _deadMonstersCurrentWave; }
    /// Those of all waves that still live, and those of the current one that are still to come. Minions don't count.
    int MonstersLeft() const;
    int TotalMonstersCount() const { return _totalWaveMonstersCount + _minionsSpawned; }
    int MonstersOnScreen() const { return _monstersSpawned - _deadMonsters; }
    virtual int KillCount() const { return _deadMonsters; }
    /// The health that is left of an enemy whose parts are the monsters; 0 without one.
    virtual int EnemyCommonHealth() const { return 0; }
    Fix BattleMonsterHealthMultiplier() const { return _battleMonsterHealthMultiplier; }
    Fix BattleMonsterAmountMultiplier() const { return _battleMonsterAmountMultiplier; }

    bool UsingCombos() const { return _comboCounter.has_value(); }
    GameLogic::ComboStatus ComboStatus() const
    {
        return _comboCounter ? _comboCounter->ComboStatus() : GameLogic::ComboStatus();
    }

    // The log, for comparing two runs. It must be switched on before the battle starts.

    void EnableDebugDataLogging() { LoggingEnabled = true; }
    const Ref<BattleSimulationDebugData>& DebugData() const { return _debugData; }

    // Called by the entities.

    TowerEntity& CreateTowerEntity(
        const Ref<WeaponSpawningTowerDefinition>& towerDefinition, int towerSlotIndex) override;
    WeaponEntity& CreateWeaponEntity(WeaponDefinition& weaponDefinition, GameLogic::Suid sourceSuid,
        FixVector2 position, MonsterEntity* target) override;
    void CreateMinionMonsterEntities(
        MonsterEntity& parent, const Ref<MonsterDefinition>& monsterDefinition, int amount) override;
    void RewardEnergy(Fix energy, BattleEnergySource source, FixVector2 position) override;
    void RegisterMonsterDeath(MonsterEntity& monster) override;
    void LogDebugData(const std::string& identifier, const std::string& value) override;

protected:
    /// The view must outlive the battle.
    BattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder, Ref<BattleData> battleData,
        Ref<LogicConfiguration> logicConfig);

    const BattleConfiguration& BattleConfig() const;
    const MonsterWaveConfiguration& CurrentWaveConfig() const { return *_waves[_currentWaveIndex]; }
    int TotalWaveMonstersCount() const { return _totalWaveMonstersCount; }
    int DeadMonsters() const { return _deadMonsters; }

    /// Fills in the members that all results share.
    template <typename Result> Ref<Result> Fill(Ref<Result> result) const
    {
        FillResult(*result);
        return result;
    }

    /// The energy of all monsters of the current wave together.
    virtual int MonsterEnergyByWave() const;
    /// Ticks from the last monster of a wave to the next wave; none when a wave waits until all monsters are dead.
    virtual std::optional<int> WaveTimerTicks() const { return std::nullopt; }
    virtual void OnWaveSpawned() { }

    // Set by the kind of battle.

    int _maxTicks = 0;
    int _totalWaveMonstersCount = 0;
    bool _pauseWhenEnergyFull = true;
    bool _loopsLastWave = false;
    Fix _battleMonsterHealthMultiplier = Fix::One;
    Fix _battleMonsterAmountMultiplier = Fix::One;
    /// Grows from wave to wave in a horde battle.
    Fix _dynamicMonsterHealthMultiplier = Fix::One;
    Fix _monsterSpeedMultiplier = Fix::One;
    Fix _monsterSizeMultiplier = Fix::One;
    /// The next wave begins at once.
    bool _skipCurrentWaveTimer = false;
    std::optional<ComboCounter> _comboCounter;

    const Ref<GameLogic::BattleData> _battleData;

private:
    /// The outcome, fixed at the end of the battle's last tick.
    struct Outcome {
        bool IsVictory;
        int Lives;
    };

    /// The progress of a path in the current wave.
    struct PathProgress {
        /// The time of the next monster, in ticks; negative when nothing comes on the path.
        Fix NextAllowedSpawnSubTick;
        int GroupIndex = 0;
        int SpawnedInGroup = 0;
        /// Of the current group; set when its first row appears.
        Ref<MonsterDefinition> Definition;
    };

    bool IsLost() const { return Lives() <= 0 || _lastAllowedTickDone; }
    bool IsWon() const { return _deadMonsters >= TotalMonstersCount() && !IsLost(); }
    void EndBattle();
    void FillResult(BattleResult& result) const;

    /// The battle owns its entities until it ends.
    template <typename Entity, typename... Arguments> Entity& Create(Arguments&&... arguments)
    {
        return Own(std::make_unique<Entity>(std::forward<Arguments>(arguments)...));
    }
    template <typename Entity> Entity& Own(std::unique_ptr<Entity> entity)
    {
        Entity& owned = *entity;
        _entities.Add(std::move(entity));
        return owned;
    }

    // The actions of the player.

    PlayerActionResult TryPlaceTower(const PlaceTowerAction& action);
    PlayerActionResult TryUseSpell(const UseSpellAction& action);
    PlayerActionResult DiscardHand();
    PlayerActionResult Flee();
    /// Null when the hand was discarded.
    void OnPlayCard(const CardDefinition* card);

    void CreateSpellEntity(const SpellConfiguration& spellConfiguration, FixVector2 position);
    void CreateDangerAreasIfNeeded();

    // The steps of a tick.

    void TickEntities();
    void MoveEntities();
    void PickNewHandIfNeeded();
    int GetJokerMergeRankIndex() const;

    void SpawnMonstersIfNeeded();
    void PrepareNextWaveIfNeeded();
    bool IsWaveFinished() const;
    bool CanSpawnMonster() const;
    /// False when there was nothing to spawn.
    bool SpawnNextRows();
    void SpawnRow(int pathIndex, PathProgress& path, const MonsterGroupConfiguration& group);
    Ref<MonsterDefinition> DefineMonster(const MonsterGroupConfiguration& group) const;
    PathingMonsterEntity& CreateMonsterEntity(
        const Ref<MonsterDefinition>& definition, FixVector2 position, const PathStart& start, bool isMinion);

    void BeginTickLog();
    void LogPositions();
    void LogEntity(const IEntity& entity, const std::string& what);

    IBattleSimulationView& _view;
    const Ref<IBattleDataRecorder> _recorder;
    const Ref<BattleSimulationDebugData> _debugData = New<BattleSimulationDebugData>();
    CollisionSimulation _collisionSimulation;
    SuidProvider _suidProvider;

    List<std::unique_ptr<IEntity>> _entities;
    /// In the order of creation, the castle first.
    List<IEntity*> _tickingEntities;
    List<IMoving*> _movingEntities;
    CastleEntity* _castle;
    List<TowerSlotEntity*> _towerSlots;

    bool _started = false;
    bool _fled = false;
    int _currentTick = 0;
    int _battleOverTicks = 0;
    bool _lastAllowedTickDone = false;
    std::optional<Outcome> _outcome;

    Fix _energy;
    HandSimulation _hand;
    int _handCount = 0;
    /// A hand was dealt, and no card of it was played.
    bool _awaitingPlayerAction = false;
    const Fix _spellDamageMultiplier;

    const List<Ref<MonsterWaveConfiguration>> _waves;
    int _currentWaveIndex = -1;
    int _totalMonstersCurrentWave = 0;
    int _deadMonstersCurrentWave = 0;
    int _monstersSpawnedCurrentWave = 0;
    bool _waveFullySpawned = false;
    int _ticksSinceWaveFullySpawned = 0;
    List<PathProgress> _paths;

    // Counts of the whole battle. Monsters include minions.

    int _monstersSpawned = 0;
    int _minionsSpawned = 0;
    int _deadMonsters = 0;
};

} // namespace GameLogic
