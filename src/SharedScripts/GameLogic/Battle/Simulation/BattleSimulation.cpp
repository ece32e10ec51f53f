/*
 * Runs a battle tick by tick: it spawns the waves, lets the entities act and move, gives energy
 * and deals hands, and reports all of this to a view and a recorder. Start must come first; then
 * ticks alternate with the player's actions, which Replay can take from a list. Entities live in a
 * list of those that tick and, if they move, in a second one, and leave both after they are marked
 * as done. The first call of EndBattle fixes the outcome; ticks after that still move the field,
 * but the clock, energy and hands stand still.
 */
#include "GameLogic/Battle/Simulation/BattleSimulation.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/DangerAreaConfiguration.h"
#include "GameLogic/Battle/JokerConfiguration.h"
#include "GameLogic/Battle/Simulation/DangerAreaEntity.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/TowerEntity.h"
#include "GameLogic/Battle/Simulation/WeaponEntity.h"
#include "GameLogic/Battle/Simulation/WeaponSpellEntity.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Spells/SpellHelper.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "Support/GLH.h"

#include <algorithm>

namespace GameLogic {

// The battle has its own copy of the battlefield: its entities point into it, and an update of the configuration
// rebuilds the shared one.
BattleSimulation::BattleSimulation(IBattleSimulationView& view, Ref<IBattleDataRecorder> recorder,
    Ref<GameLogic::BattleData> battleData, Ref<LogicConfiguration> logicConfig)
    : IEntitySimulation(logicConfig, New<BattlefieldConfiguration>(*battleData->GetBattlefieldConfig(*logicConfig)),
        battleData->Random.Copy(), _collisionSimulation),
      _battleData(std::move(battleData)),
      _view(view),
      _recorder(std::move(recorder)),
      _castle(&Create<CastleEntity>(_suidProvider.New(), view.PrepareCastle(), _collisionSimulation, BattleConfig())),
      _energy(BattleConfig().StartingEnergy),
      _hand(Random, *LogicConfig, _battleData),
      _spellDamageMultiplier(SpellHelper::CalculateSpellDamageMultiplier(_battleData->Deck, LogicConfig)),
      _waves(_battleData->GetWaves(*LogicConfig)),
      _paths(size_t(BattlefieldConfig->Paths.Count()))
{
    // TickEntities runs from the end of the list, so the castle, added first, is ticked last,
    // after everything else on the field.
    _tickingEntities.Add(_castle);
    for (const TowerSlotConfiguration& slot : BattlefieldConfig->TowerSlots) {
        // The count before the addition is the index of the new slot: the first gets 0. Actions
        // and CreateTowerEntity find the slot by this index.
        _towerSlots.Add(&Create<TowerSlotEntity>(
            _suidProvider.New(), static_cast<IEntitySimulation&>(*this), slot.Position, _towerSlots.Count()));
        _tickingEntities.Add(_towerSlots.Last());
    }
}

BattleSimulation::~BattleSimulation() = default;

const BattleConfiguration& BattleSimulation::BattleConfig() const
{
    return *LogicConfig->Battle;
}

void BattleSimulation::Start()
{
    GLH::Assert(_totalWaveMonstersCount > 0);
    CreateDangerAreasIfNeeded();
    PickNewHandIfNeeded();
    _started = true;
}

// The tick.

void BattleSimulation::Tick()
{
    LogPositions();
    if (!_started)
        throw GameLogicException("Cannot tick because the battle was not started.");
    // Remembered from before the tick, so that the view hears of full energy only in the tick that
    // fills it.
    const bool wasEnergyFull = EnergyFull();
    if (wasEnergyFull && _pauseWhenEnergyFull && !IsOver())
        throw GameLogicException("Cannot tick until some energy is used.");

    // Counted before spawning, so the tick that spawns the last monster counts as 0. With a timer
    // of 30 ticks, the next wave starts 30 ticks after that one.
    if (_waveFullySpawned)
        ++_ticksSinceWaveFullySpawned;
    SpawnMonstersIfNeeded();
    TickEntities();
    MoveEntities();
    _collisionSimulation.Tick();
    // The view gets positions once all moves and the collision step are through. Entities that
    // became done in this tick are still listed here and are skipped.
    for (IMoving* entity : _movingEntities) {
        if (!entity->Done)
            entity->MovingView().UpdatePosition(entity->Position);
    }
    if (_comboCounter)
        _comboCounter->SimulationTicked();
    // Ticks count from 0: with _maxTicks at 100, the flag is set in the tick where _currentTick is
    // 99. Once there is an outcome, the flag no longer changes.
    if (!_outcome)
        _lastAllowedTickDone = _currentTick >= _maxTicks - 1;

    // The field keeps ticking after the end, for as long as the caller goes on. GameOver is
    // reported from here only in the first of these ticks.
    if (IsOver()) {
        EndBattle();
        if (_battleOverTicks == 0)
            _view.GameOver();
        ++_battleOverTicks;
    } else {
        RewardEnergy(BattleConfig().EnergyPerTick, BattleEnergySource::Tick, FixVector2::Zero);
        PickNewHandIfNeeded();
        // Advances only while the battle runs, so the tick count in the result stays at the moment
        // of the end.
        ++_currentTick;
        if (!wasEnergyFull && EnergyFull())
            _view.EnergyFull();
    }
    _recorder->Ticked();
}

void BattleSimulation::TickEntities()
{
    // From the last to the first. Entities that are created meanwhile are added at the end and first ticked in the next
    // tick.
    for (int i = _tickingEntities.Count() - 1; i >= 0; --i) {
        IEntity& entity = *_tickingEntities[i];
        if (entity.Done) {
            entity.Dispose();
            // Going backwards, a removal shifts only entries that had their turn or were added
            // during this pass, so none is skipped. An entity that becomes done during the pass
            // after its turn stays listed until the next tick.
            _tickingEntities.RemoveAt(i);
        } else {
            entity.Tick();
        }
    }
}

void BattleSimulation::MoveEntities()
{
    for (int i = _movingEntities.Count() - 1; i >= 0; --i) {
        // This runs after TickEntities, so an entity that became done there is dropped before it
        // can move again.
        if (_movingEntities[i]->Done)
            _movingEntities.RemoveAt(i);
        else
            _movingEntities[i]->MoveTick();
    }
}

/// Fixes the outcome, whatever still happens on the field.
void BattleSimulation::EndBattle()
{
    // Later calls change nothing: after a flight, for example, further ticks leave the outcome and
    // its lives as they are.
    if (!_outcome)
        _outcome = {IsWon(), _castle->Lives};
}

void BattleSimulation::FillResult(BattleResult& result) const
{
    result.IsVictory = IsVictory();
    result.Fled = _fled;
    result.OutOfTime = OutOfTime();
    result.MonstersKilled = KillCount();
    result.LivesLeft = Lives();
    result.Ticks = _currentTick;
    result.Recorder = _recorder;
}

// Energy and hands.

bool BattleSimulation::EnergyFull() const
{
    return _energy >= BattleConfig().MaxEnergy;
}

void BattleSimulation::RewardEnergy(Fix energy, BattleEnergySource source, FixVector2 position)
{
    if (EnergyFull() || IsOver())
        return;
    const Fix before = _energy;
    // With a maximum of 10 and 9.5 in store, a reward of 2 fills it to 10. The recorder gets the
    // 0.5 that was really gained, the view the whole 2.
    _energy = Fix::Min(BattleConfig().MaxEnergy, _energy + energy);
    _recorder->EnergyGained(_energy - before, source);
    // Energy per tick has no place on the field, so the view gets no event for it.
    if (source != BattleEnergySource::Tick)
        _view.EnergyRewarded(position, energy);
}

void BattleSimulation::PickNewHandIfNeeded()
{
    // Set from the draw until OnPlayCard, so there is one open hand at a time. After a card is
    // played or the hand discarded, the next tick deals the new one, unless the battle ends.
    if (_awaitingPlayerAction || IsOver())
        return;
    // Hands count from 1, as in the list of fixed joker hands, while _handCount is still the
    // number of earlier hands.
    _hand.Draw(_handCount + 1);
    _awaitingPlayerAction = true;
    // This is the joker's rank at the time of the draw. TryPlaceTower computes it again from the
    // towers that stand when the card is played.
    _view.NewHand(_hand.Cards, _hand.JokerIndex, GetJokerMergeRankIndex());
    _recorder->NewHand(_hand.Cards);
    ++_handCount;
}

int BattleSimulation::GetJokerMergeRankIndex() const
{
    int highestRank = 0;
    for (const TowerSlotEntity* slot : _towerSlots) {
        if (slot->Tower)
            highestRank = std::max(highestRank, slot->Tower->Definition->MergeRankIndex);
    }
    const JokerConfiguration& jokers = *BattleConfig().Jokers;
    // MinimumJokerRank and MaxTowerMergeRank count from 1, the index from 0, hence the two
    // subtractions. With a highest index of 4, an addition of -2, a minimum of 2 and a maximum of
    // 10, the joker gets max(2, 1) = 2, which is below the limit of 9. Without towers the highest
    // index is 0.
    const int rank = std::max(highestRank + jokers.AdditionalJokerRank, jokers.MinimumJokerRank - 1);
    return std::min(rank, BattleConfig().MaxTowerMergeRank - 1);
}

// The actions of the player.

PlayerActionResult BattleSimulation::PerformAction(PlayerAction& action)
{
    // Actions come between ticks, so the log may have no entry yet for the current tick, and
    // creating a tower or weapon writes to it.
    BeginTickLog();
    // The stamp is what Replay later compares with its own clock to perform the action before the
    // same tick.
    action.Tick = _currentTick;
    switch (action.ActionType()) {
    case PlayerActionType::PlaceTower:
        // The casts are unchecked: ActionType has to match the class of the action.
        return TryPlaceTower(static_cast<const PlaceTowerAction&>(action));
    case PlayerActionType::UseSpell:
        return TryUseSpell(static_cast<const UseSpellAction&>(action));
    case PlayerActionType::Flee:
        return Flee();
    case PlayerActionType::DiscardHand:
        return DiscardHand();
    }
    throw GameLogicException("Unsupported player action of type " + ToText(action.ActionType()));
}

PlayerActionResult BattleSimulation::TryPlaceTower(const PlaceTowerAction& action)
{
    if (!EnergyFull())
        return PlayerActionResult::EnergyNotFull;
    // A card that is not in the hand fails the assertion; it is no result that a player could get.
    const int cardIndex = _hand.Cards.IndexOf(action.Definition);
    GLH::Assert(cardIndex >= 0);
    const CardDefinition& card = _hand.Cards[cardIndex];
    TowerSlotEntity& slot = *_towerSlots[action.SlotIndex];
    const int mergeRankIndex = _hand.IsJoker(card) ? GetJokerMergeRankIndex() : 0;
    const auto tower = BattleConfig().GetTowerConfiguration(card.ConfigId.AsTowerConfigId());
    const PlayerActionResult result = slot.PlaceTower(
        tower->ToDefinition(card.Level, LogicConfig, mergeRankIndex).As<WeaponSpawningTowerDefinition>());
    // Only a placed tower costs the energy and the hand. If the slot refuses it, both stay, and
    // the player can try another slot. The card pointer refers into the hand, which isn't drawn
    // anew before a later tick.
    if (result == PlayerActionResult::Success)
        OnPlayCard(&card);
    return result;
}

/// Whether distances from the position to the battlefield can be computed. From farther away they overflow, and a spell
/// could hit every monster or never end.
static bool IsInReach(FixVector2 position)
{
    constexpr int Farthest = 16384;
    const auto isInReach = [](Fix value) { return value >= -Farthest && value <= Farthest; };
    return isInReach(position.GetX()) && isInReach(position.GetY());
}

PlayerActionResult BattleSimulation::TryUseSpell(const UseSpellAction& action)
{
    if (!EnergyFull())
        return PlayerActionResult::EnergyNotFull;
    const CardDefinition* played = nullptr;
    // With two equal spells in the hand, the first one counts as played.
    for (const CardDefinition& card : _hand.Cards) {
        if (!played && card.ConfigId.Is(action.SpellId))
            played = &card;
    }
    GLH::Assert(played && IsInReach(action.Position));
    // Comes before OnPlayCard, so an unknown kind of spell throws while the energy and the hand
    // are still untouched.
    CreateSpellEntity(*GLH::Resolve(action.SpellId, BattleConfig().Spells->Cards), action.Position);
    OnPlayCard(played);
    return PlayerActionResult::Success;
}

PlayerActionResult BattleSimulation::DiscardHand()
{
    GLH::Assert(_battleData->DiscardHandEnabled);
    if (!EnergyFull())
        return PlayerActionResult::EnergyNotFull;
    OnPlayCard(nullptr);
    return PlayerActionResult::Success;
}

PlayerActionResult BattleSimulation::Flee()
{
    // Needs no full energy, unlike the other actions, and ends the battle at once, without waiting
    // for the next tick.
    _fled = true;
    EndBattle();
    _view.GameOver();
    return PlayerActionResult::Success;
}

void BattleSimulation::OnPlayCard(const CardDefinition* card)
{
    // A played card uses up all energy. Null stands for a discarded hand, which keeps a share: 10
    // energy with a retained share of 0.5 leaves 5.
    _energy = card ? Fix::Zero : _energy * BattleConfig().EnergyRetainedOnDiscard;
    _view.CardPlayed(card);
    _awaitingPlayerAction = false;
}

void BattleSimulation::Replay(const List<Ref<PlayerAction>>& playerActions)
{
    Start();
    int next = 0;
    while (!IsOver()) {
        // Performs all actions of this tick, then ticks. The list must be in the order of the
        // ticks: an entry whose tick has passed never matches and holds up all that follow.
        for (; next < playerActions.Count() && playerActions[next]->Tick == _currentTick; ++next) {
            PlayerAction& action = *playerActions[next];
            const PlayerActionResult result = PerformAction(action);
            if (result != PlayerActionResult::Success) {
                throw GameLogicException("Unsuccessful action performed " + ToText(action.ActionType()) + " at "
                    + std::to_string(action.Tick) + ": " + ToText(result) + ".");
            }
            // Flee has already ended the battle, so no further tick is run and later actions are
            // ignored.
            if (_fled)
                return;
        }
        Tick();
    }
}

// Waves.

int BattleSimulation::FirstWaveMonstersCount() const
{
    return _waves.First()->MonstersCount;
}

int BattleSimulation::MonsterEnergyByWave() const
{
    // Needs a wave to have begun, as the index is negative before. A looping last wave keeps its
    // index and so its energy.
    return BattleConfig().MonsterEnergyByWave[_currentWaveIndex];
}

int BattleSimulation::MonstersLeft() const
{
    // The counts of deaths don't serve: a monster that explodes or reaches the castle may die once more by a hit.
    const auto isLeft = [](const IMoving* entity) {
        return entity->EntityType == EntityType::Monster && !entity->Done
            && !static_cast<const MonsterEntity*>(entity)->IsMinion;
    };
    // Monsters on the field plus those still to come: 3 on the field and 6 of 10 spawned give 3 +
    // 10 - 6 = 7. Minions are left out, since they are not in the wave's total.
    return int(std::count_if(_movingEntities.begin(), _movingEntities.end(), isLeft)) + _totalMonstersCurrentWave
        - _monstersSpawnedCurrentWave;
}

void BattleSimulation::SpawnMonstersIfNeeded()
{
    if (IsOver())
        return;
    // Comes first, so that a new wave without a delay can spawn in the same tick.
    PrepareNextWaveIfNeeded();
    // A short interval can make several rows due within one tick. The loop also stops when
    // SpawnNextRows finds no group left, since a finished path stays due and CanSpawnMonster alone
    // could stay true.
    while (CanSpawnMonster() && SpawnNextRows()) { }
}

bool BattleSimulation::IsWaveFinished() const
{
    const std::optional<int> waveTimerTicks = WaveTimerTicks();
    // Without a timer the wave must be dead and the screen empty. With one, the next wave may come
    // while monsters of this one are still alive.
    if (!waveTimerTicks)
        return _deadMonstersCurrentWave >= _totalMonstersCurrentWave && MonstersOnScreen() <= 0;
    return _currentWaveIndex < 0 || _skipCurrentWaveTimer
        || (_waveFullySpawned && _ticksSinceWaveFullySpawned >= *waveTimerTicks);
}

void BattleSimulation::PrepareNextWaveIfNeeded()
{
    if (!IsWaveFinished())
        return;
    // With 5 waves this is index 4. If the last wave loops, the index stays there and the counters
    // below start again for the same wave.
    const bool isLastWave = _currentWaveIndex >= _waves.Count() - 1;
    if (isLastWave && !_loopsLastWave)
        return;
    if (!isLastWave)
        ++_currentWaveIndex;

    const MonsterWaveConfiguration& wave = CurrentWaveConfig();
    _monstersSpawnedCurrentWave = 0;
    _totalMonstersCurrentWave = wave.MonstersCount;
    _deadMonstersCurrentWave = 0;
    for (int i = 0; i < _paths.Count(); ++i) {
        const bool hasGroups = i < wave.GroupsByPath.Count() && !wave.GroupsByPath[i].IsEmpty();
        // A path without groups gets a negative time, which the spawning code skips. The list of
        // groups may be shorter than the list of paths. In tick 100, a first delay of 2.5 gives
        // 102.5.
        _paths[i] = {hasGroups ? _currentTick + wave.GroupsByPath[i].First().DelaySubTicks : Fix::Neg1};
    }
    _recorder->WaveChanged();
    _view.NewWave();
    OnWaveSpawned();
    _waveFullySpawned = false;
    _skipCurrentWaveTimer = false;
}

bool BattleSimulation::CanSpawnMonster() const
{
    return _monstersSpawnedCurrentWave < _totalMonstersCurrentWave
        && GLH::Any(_paths, [this](const PathProgress& path) {
               // A time is due in the tick that contains it: 102.5 is below 102 + 1 and so spawns
               // in tick 102, not in 103.
               return path.NextAllowedSpawnSubTick >= Fix::Zero && path.NextAllowedSpawnSubTick < _currentTick + 1;
           });
}

bool BattleSimulation::SpawnNextRows()
{
    // When one path is due, every path spawns a row, and a path without further groups stays due. So as soon as the
    // shortest path is finished, all others spawn the rest of their monsters in one tick. The server does the same.
    bool hasSpawned = false;
    for (int i = 0; i < _paths.Count(); ++i) {
        PathProgress& path = _paths[i];
        if (path.NextAllowedSpawnSubTick < Fix::Zero)
            continue;
        const List<MonsterGroupConfiguration>& groups = CurrentWaveConfig().GroupsByPath[i];
        if (path.GroupIndex >= groups.Count())
            continue;
        hasSpawned = true;
        SpawnRow(i, path, groups[path.GroupIndex]);
        // The wave's own count is the limit: once it is reached, the remaining paths spawn nothing
        // more, even with groups left. The timer count is reset only the first time.
        if (_monstersSpawnedCurrentWave >= _totalMonstersCurrentWave) {
            if (!_waveFullySpawned)
                _ticksSinceWaveFullySpawned = 0;
            _waveFullySpawned = true;
            break;
        }
        if (path.SpawnedInGroup < path.Definition->Amount) {
            // The interval is added to the time that was due, not to the current tick, so
            // fractions add up without loss: 102.5 and an interval of 1.25 give 103.75.
            path.NextAllowedSpawnSubTick += path.Definition->Formation->SpawnIntervalSubTicks;
            continue;
        }
        path.SpawnedInGroup = 0;
        // The delay of the next group counts from the last row of this one. After the last group
        // the time stays as it is, and GroupIndex keeps the path from spawning.
        if (++path.GroupIndex < groups.Count())
            path.NextAllowedSpawnSubTick += groups[path.GroupIndex].DelaySubTicks;
    }
    return hasSpawned;
}

void BattleSimulation::SpawnRow(int pathIndex, PathProgress& path, const MonsterGroupConfiguration& group)
{
    if (path.SpawnedInGroup == 0) {
        _view.MonsterGroupSpawned(pathIndex);
        // Made once for each group, with its first row. The later rows share it, so their health
        // and the size of the group stay the same even if a multiplier changes meanwhile.
        path.Definition = DefineMonster(group);
    }
    const MonsterGroupFormation& formation = *path.Definition->Formation;
    const Waypoint& start = BattlefieldConfig->WaypointsByPath[pathIndex].First();
    // The last row takes what remains: 7 monsters in rows of 3 come as 3, 3 and 1.
    const int amount = std::min(formation.MonstersPerRow(), path.Definition->Amount - path.SpawnedInGroup);
    for (int i = 0; i < amount; ++i) {
        const int offset = formation.GetMonsterWaypointOffset(i, 0);
        const FixVector2 positionOffset = formation.GetMonsterPositionOffset(Random);
        CreateMonsterEntity(path.Definition, start.GetPositionByOffset(offset),
            {pathIndex, offset, positionOffset, formation.NavigateTowardsCenter}, false);
        ++path.SpawnedInGroup;
        ++_monstersSpawnedCurrentWave;
    }
}

Ref<MonsterDefinition> BattleSimulation::DefineMonster(const MonsterGroupConfiguration& group) const
{
    const MonsterWaveConfiguration& wave = CurrentWaveConfig();
    // The factors multiply: 1.5 for the battle, 2 for the wave, 1 for the group and 0.8 for the
    // dynamic one make 2.4. The amount has no dynamic factor.
    const Fix health = _battleMonsterHealthMultiplier * wave.MonsterHealthMultiplier * group.MonsterHealthMultiplier
        * _dynamicMonsterHealthMultiplier;
    const Fix amount = _battleMonsterAmountMultiplier * wave.MonsterAmountMultiplier * group.MonsterAmountMultiplier;
    return BattleConfig()
        .GetMonsterConfiguration(group.MonsterId)
        ->ToDefinition(group.Level, amount, health, _monsterSpeedMultiplier, _monsterSizeMultiplier, wave.IsPvp,
            *LogicConfig, group.Formation);
}

// Entities. Each needs its id, its view and its recorder first.

PathingMonsterEntity& BattleSimulation::CreateMonsterEntity(
    const Ref<MonsterDefinition>& definition, FixVector2 position, const PathStart& start, bool isMinion)
{
    const MonsterWaveConfiguration& wave = CurrentWaveConfig();
    // A multiplier of 0 or less counts as 1. A wave energy of 12 with a multiplier of 1.5 and 9
    // shares gives 2 per share.
    const Fix energyMultiplier = wave.MonsterEnergyMultiplier > Fix::Zero ? wave.MonsterEnergyMultiplier : Fix::One;
    const Fix energyPerShare = MonsterEnergyByWave() * energyMultiplier / wave.EnergyShares;

    const GameLogic::Suid suid = _suidProvider.New();
    IMonsterView& view = _view.CreateMonster(suid, *definition, position);
    IMonsterDataRecorder& recorder = _recorder->MonsterCreated(suid, *definition);
    PathingMonsterEntity& monster = Create<PathingMonsterEntity>(suid, static_cast<IEntitySimulation&>(*this),
        definition, view, recorder, position, start, isMinion, energyPerShare);
    monster.Init();
    if (LoggingEnabled)
        LogEntity(monster, definition->Id.ToString() + ":" + std::to_string(monster.Health()) + "HP");
    _tickingEntities.Add(&monster);
    _movingEntities.Add(&monster);
    ++_monstersSpawned;
    return monster;
}

void BattleSimulation::CreateMinionMonsterEntities(
    MonsterEntity& parent, const Ref<MonsterDefinition>& monsterDefinition, int amount)
{
    const MonsterGroupFormation& formation = *monsterDefinition->Formation;
    for (int i = 0; i < amount; ++i) {
        // More minions than fit in a row start over at its first place: 5 in rows of 3 take places
        // 0, 1, 2, 0, 1.
        const int offset = formation.GetMonsterWaypointOffset(i % formation.MonstersPerRow(), parent.WaypointOffset());
        const FixVector2 positionOffset = formation.GetMonsterPositionOffset(Random);
        CreateMonsterEntity(monsterDefinition, parent.Position,
            {parent.PathIndex(), offset, positionOffset, parent.NavigatesTowardsCenter()}, true)
            .SetToBestWaypoint();
        // CreateMonsterEntity has counted the minion in _monstersSpawned already, so it is in both
        // counts, but not in the count of the wave.
        ++_minionsSpawned;
    }
}

void BattleSimulation::RegisterMonsterDeath(MonsterEntity& monster)
{
    // Deaths after the end no longer count, so the kills in the result stay fixed while the field
    // ticks on.
    if (IsOver())
        return;
    // The wave's total has no minions. Counting them here could let a wave of 10 pass for dead
    // with 8 of its own killed and 2 minions.
    if (!monster.IsMinion)
        ++_deadMonstersCurrentWave;
    ++_deadMonsters;
    if (_comboCounter)
        _comboCounter->MonsterKilled(_currentTick);
    _view.MonsterKilled();
}

TowerEntity& BattleSimulation::CreateTowerEntity(
    const Ref<WeaponSpawningTowerDefinition>& towerDefinition, int towerSlotIndex)
{
    const FixVector2 position = _towerSlots[towerSlotIndex]->Position;
    const GameLogic::Suid suid = _suidProvider.New();
    ITowerView& view = _view.CreateTower(suid, towerSlotIndex, towerDefinition, position);
    ITowerDataRecorder& recorder = _recorder->TowerCreated(suid, *towerDefinition, towerSlotIndex);
    TowerEntity& tower = Own(TowerEntity::CreateTower(
        suid, *this, towerDefinition, view, recorder, position, _battleData->TowerSkillsEnabled));
    tower.Init();
    if (LoggingEnabled)
        LogEntity(tower, towerDefinition->Id().ToString());
    // A tower doesn't move, so it is not added to the moving entities and its position is not
    // logged each tick.
    _tickingEntities.Add(&tower);
    return tower;
}

WeaponEntity& BattleSimulation::CreateWeaponEntity(
    WeaponDefinition& weaponDefinition, GameLogic::Suid sourceSuid, FixVector2 position, MonsterEntity* target)
{
    const GameLogic::Suid suid = _suidProvider.New();
    IWeaponView& view
        = _view.CreateWeapon(suid, weaponDefinition, position, target ? target->Position : FixVector2::Zero);
    // The source is the tower or weapon that launched this one; the recorder uses it to credit the
    // damage.
    IWeaponDataRecorder& recorder = _recorder->WeaponCreated(suid, sourceSuid, weaponDefinition);
    WeaponEntity& weapon = Own(weaponDefinition.CreateWeapon({suid, *this, view, recorder, position}));
    // The target may be null. The view has then been given the zero position in its place.
    weapon.Init(target);
    if (LoggingEnabled)
        LogEntity(weapon, weaponDefinition.Id().ToString());
    _movingEntities.Add(&weapon);
    _tickingEntities.Add(&weapon);
    return weapon;
}

void BattleSimulation::CreateSpellEntity(const SpellConfiguration& spellConfiguration, FixVector2 position)
{
    const auto* const config = dynamic_cast<const WeaponSpellConfiguration*>(&spellConfiguration);
    if (!config)
        throw GameLogicException("Unknown spell type " + ToText(spellConfiguration.GetSpellType()));
    const GameLogic::Suid suid = _suidProvider.New();
    ISpellView& view = _view.CreateSpell(suid, position, *config);
    // A spell has no recorder of its own and isn't a moving entity.
    _tickingEntities.Add(&Create<WeaponSpellEntity>(
        suid, static_cast<IEntitySimulation&>(*this), *config, view, position, _spellDamageMultiplier));
}

void BattleSimulation::CreateDangerAreasIfNeeded()
{
    // The cast gives null for other kinds of battle, which have no danger areas. A level needs
    // both the places on the battlefield and an area id.
    const Ref<LevelBattleData> levelBattle = _battleData.As<LevelBattleData>();
    if (!levelBattle || BattlefieldConfig->DangerAreas.IsEmpty())
        return;
    const DangerAreaConfigId& areaId = levelBattle->GetLevelConfig(*LogicConfig)->DangerAreaId;
    if (!areaId)
        return;
    // Computed once at the start and shared by all areas of the battlefield.
    const HitData damage
        = GLH::Resolve(areaId, BattleConfig().DangerAreas)->GetDamageData(*LogicConfig, _battleMonsterHealthMultiplier);
    for (const DangerAreaInstanceConfiguration& instance : BattlefieldConfig->DangerAreas) {
        _tickingEntities.Add(&Create<DangerAreaEntity>(_suidProvider.New(), _collisionSimulation, instance, damage));
    }
}

// The log.

void BattleSimulation::BeginTickLog()
{
    // Entries are numbered like ticks. In tick 7 there are 7 entries, 0 to 6, so one is added; a
    // second call in the same tick finds 8 and adds none.
    if (LoggingEnabled && _debugData->TickData.Count() == _currentTick)
        _debugData->TickData.emplace_back().Tick = _currentTick;
}

void BattleSimulation::LogPositions()
{
    if (!LoggingEnabled || _outcome)
        return;
    BeginTickLog();
    // Runs at the beginning of a tick, so these are the positions before anything moves in it.
    for (const IMoving* entity : _movingEntities) {
        if (!entity->Done)
            LogEntity(*entity, entity->Position.ToString());
    }
}

void BattleSimulation::LogEntity(const IEntity& entity, const std::string& what)
{
    LogDebugData(ToText(entity.EntityType).substr(0, 1) + "/" + entity.Suid.ToString(), what);
}

void BattleSimulation::LogDebugData(const std::string& identifier, const std::string& value)
{
    // Writes to the newest entry, so BeginTickLog must have run for this tick; Tick and
    // PerformAction both see to that first. The log ends with the outcome.
    if (LoggingEnabled && !_outcome)
        _debugData->TickData.Last().TickData.Add({identifier, value});
}

} // namespace GameLogic
