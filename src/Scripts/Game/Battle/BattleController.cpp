/*
 * Runs one battle on the client: it feeds the simulation with ticks, gives it view objects to
 * drive and passes what it reports on to the screen. Prepare must come first, since it creates the
 * simulation, the battle time and the pools that the rest relies on; StartBattle then starts the
 * simulation and OnFrame advances it. Player input goes through PerformAndAddPlayerAction, which
 * keeps the recorded actions in step with what the simulation accepted. View objects are taken
 * from pools by Take and go back through the function it returns, while their views stay in the
 * controller's vectors.
 */
#include "Game/Battle/BattleController.h"

#include "CommonUI/CommonUtils.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Drawing/Camera.h"
#include "Game/Animation/AnimationId.h"
#include "Game/Battle/BattleCard.h"
#include "Game/Battle/BattleCast.h"
#include "Game/Battle/BattleViewController.h"
#include "Game/Battle/HitText.h"
#include "Game/Battle/Objects/BattleEffect.h"
#include "Game/Battle/Objects/Monsters/MonsterHandler.h"
#include "Game/Battle/Objects/SpellObject.h"
#include "Game/Battle/Objects/Towers/TowerHandler.h"
#include "Game/Battle/Objects/Towers/TowerSlotObject.h"
#include "Game/Battle/Objects/Weapons/WeaponHandler.h"
#include "Game/Battle/OutOfTimeReaper.h"
#include "Game/BattleField/BattleFieldView.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/Simulation/Battles.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/PlayerAction.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Weapons/WeaponDefinition.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Pools/PoolManager.h"

#include <algorithm>

namespace Client {

using namespace GameLogic;
using Engine::Quaternion;
using Engine::Vector2;
using Engine::Vector3;
using QorCore::PoolGroup;
using QorCore::PoolManager;

DESCRIBE_CLASS(BattleController)
{
    // The keys are strings of their own and differ from the member names: "opponentCastle" is
    // bound to _pvpMonsterSideCastle and "spellRange" to _spellPreview. Renaming a member leaves
    // its key alone.
    describe.Field("camera", &BattleController::_battleCamera)
        .Field("field", &BattleController::_battleFieldView)
        .Field("container", &BattleController::_container)
        .Field("hitText", &BattleController::_hitTextTemplate)
        .Field("opponentCastle", &BattleController::_pvpMonsterSideCastle)
        .Field("reaper", &BattleController::_outOfTimeReaper)
        .Field("shield", &BattleController::_castleShield)
        .Field("spellRange", &BattleController::_spellPreview);
}

// Both are defined here because the header only forward-declares BattleSimulation, and a
// unique_ptr needs the complete type to delete it. Members are destroyed in reverse order of
// declaration, so the simulation goes before the vectors of views that it calls.
BattleController::BattleController() = default;
BattleController::~BattleController() = default;

// Reads through _logicConfig, so it can't be called before Prepare has set it.
const BattleConfiguration& BattleController::BattleConfig() const
{
    return *_logicConfig->Battle;
}

Vector2 BattleController::ScreenToWorld(Vector2 point) const
{
    return _battleCamera->ScreenToWorld(Vector3(point)).XY();
}

Vector2 BattleController::WorldToScreen(Vector2 point) const
{
    return _battleCamera->WorldToScreen(Vector3(point)).XY();
}

// ---- The life of a battle ------------------------------------------------------------------------------------------

void BattleController::Prepare(BattleClientConfiguration& clientConfig, Ref<LogicConfiguration> logicConfig,
    Ref<BattleData> battleData, BattleViewController& battleViewController)
{
    _clientConfig = clientConfig;
    _logicConfig = std::move(logicConfig);
    _battleData = std::move(battleData);
    _battleViewController = battleViewController;
    // Needs the battle data and the logic configuration from the lines above. PrepareField,
    // PreparePools and the slot loop below all read the result.
    _battlefieldConfig = _battleData->GetBattlefieldConfig(*_logicConfig);
    PrepareField();
    // Passing *this makes the controller the view of the simulation, which from then on may call
    // the Create methods and the event methods. The configurations are therefore in place before
    // it is created.
    _battleSimulation = CreateBattleSimulation(*this, New<IBattleDataRecorder>(), _battleData, _logicConfig);
    PreparePools();
    // Slots are added in the order of the configuration, so an index into _towerSlotObjects is
    // also the slot index that CreateTower receives and PlaceTowerAction carries. Reordering one
    // side alone would put towers on the wrong slots.
    for (const TowerSlotConfiguration& slot : _battlefieldConfig->TowerSlots) {
        auto& object = Copy(_clientConfig->TowerSlotObject->Require<TowerSlotObject>(), _container.Get());
        object.Object().SetLocalPosition(Vector3(slot.Position.ToVector2<Vector2>()));
        object.Initialize(BattleConfig().MaxTowerMergeRank);
        _towerSlotObjects.emplace_back(object);
    }

    _battleTime = New<BattleTime>(*_battleSimulation);
    // The lambda holds a handle to the field and not the controller, and checks it on each call
    // because the field may be gone by then.
    _battleTime->OnSpeedChanged.Subscribe([field = _battleFieldView](float speed) {
        if (field)
            field->OnBattleSpeedChanged(speed);
    });
    // The subscription reports only changes, so the field has to be told the initial speed once.
    _battleFieldView->OnBattleSpeedChanged(_battleTime->TimeMultiplier());
    _outOfTimeReaper->Object().SetActive(HasOutOfTimeReaper());
    // The reaper needs both the simulation and the battle time, so this comes last. Its second
    // callback reports StartingLives as the number of lives lost, which means that none are left.
    if (HasOutOfTimeReaper()) {
        _outOfTimeReaper->Init(
            BattleConfig(), *_battleSimulation, *_battleTime,
            [this] { _battleViewController->ShowAnnouncement("battle.message.reaper_out_of_time"); },
            [this] { _battleViewController->OnLifeLost(BattleConfig().StartingLives); });
    }
}

void BattleController::PrepareField()
{
    // The values for a duel are the defaults. A battle with level data replaces both of them with
    // those of its level.
    LevelTheme theme = _logicConfig->Pvp->LevelTheme;
    LevelConfigId level("pvp_level");
    if (const auto levelBattle = _battleData.As<LevelBattleData>()) {
        const LevelConfiguration& configuration = *levelBattle->GetLevelConfig(*_logicConfig);
        theme = configuration.Theme;
        level = configuration.Id;
    }
    // SetConfig comes before Refresh, whose result is the theme data that
    // PlayDangerAreaHitAnimation later takes its template from.
    _battleFieldView->SetConfig(theme, _battlefieldConfig, BattleFieldView::GetLevelClientData(level));
    _themeData = _battleFieldView->Refresh();
    CommonUtils::ResetAndEnable(*_pvpMonsterSideCastle, _battleData->GetBattleType() == BattleType::Pvp);
}

/// So that nothing has to be instantiated while the battle runs.
void BattleController::PreparePools() const
{
    // These carriers are the same whatever is fought, so their pools belong to the MultipleBattles
    // group. The pools for particular monsters, weapons and status effects below belong to
    // SingleBattle.
    const auto prepare = [](const BattleClientConfiguration::Template& carrier, int count) {
        PoolManager::CreatePool(carrier->Require<BattleObject>(), PoolGroup::MultipleBattles, count);
    };
    prepare(_clientConfig->MonsterObject, 10);
    prepare(_clientConfig->WeaponObject, 5);
    // One carrier for each slot of this battlefield.
    prepare(_clientConfig->TowerObject, _battlefieldConfig->TowerSlots.Count());
    prepare(_clientConfig->SpellObject, 1);
    PoolManager::CreatePool(*_hitTextTemplate, PoolGroup::MultipleBattles, 5);
    for (const StatusEffectConfigId& effect : BattleConfig().StatusEffects.Keys()) {
        PoolManager::CreatePool(_clientConfig->GetStatusEffectData(effect).GetTemplate().Require<BattleEffect>(),
            PoolGroup::SingleBattle, 1);
    }

    // The cast is worked out from the battle data, so pools are made just for the monsters and
    // weapons it lists. Monsters come with an amount, while a weapon gets a pool of one.
    const BattleCast cast(*_battleData, *_logicConfig);
    for (const auto& [monster, amount] : cast.Monsters) {
        PoolManager::CreatePool(
            _clientConfig->GetMonsterData(monster).GetTemplate().Require<Monster>(), PoolGroup::SingleBattle, amount);
    }
    for (const WeaponConfigId& weapon : cast.Weapons) {
        PoolManager::CreatePool(
            _clientConfig->GetWeaponData(*BattleConfig().Weapons[weapon]).Template->Require<Weapon>(),
            PoolGroup::SingleBattle, 1);
    }
}

void BattleController::StartBattle()
{
    _battleSimulation->Start();
}

Ref<BattleResult> BattleController::FinishBattle() const
{
    return _battleSimulation->GetResult();
}

void BattleController::OnFrame()
{
    // Frames can come before Prepare has created the battle time.
    if (!_battleTime)
        return;
    // One frame can be worth several ticks or none. With none the loop is skipped, but positions
    // are still interpolated below, which keeps movement smooth between ticks.
    const int ticks = _battleTime->GetPendingTicks(Engine::World::Current().Clock().DeltaTime());
    for (int i = 0; i < ticks; ++i) {
        // A tick can stop the battle. The remaining ones are dropped then.
        _battleTime->CheckTickingStatusChanged();
        if (!_battleTime->Ticking())
            break;
        _battleSimulation->Tick();
        _battleViewController->OnBattleTick();
    }
    // The last tick of the loop may have stopped the battle, so the status is checked once more
    // before anything is moved.
    _battleTime->CheckTickingStatusChanged();
    if (!_battleTime->Ticking())
        return;
    // Drops the entries that the give-back function of Take has emptied, and those whose object is
    // gone, so the loop below can call each one without a check.
    std::erase_if(_interpolatedObjects, [](const auto& object) { return !object; });
    for (const auto& object : _interpolatedObjects)
        object->InterpolatePosition();
}

int BattleController::TimeLeftSeconds() const
{
    // The integer division drops the started second. If there were 20 ticks per second, MaxTicks
    // 200 and CurrentTick 100 would give 99 / 20 = 4. The subtracted tick makes a remainder of
    // exactly 20 ticks count as 0 and not as 1.
    return (_battleSimulation->MaxTicks() - _battleSimulation->CurrentTick() - 1) / BattleSimulation::TicksPerSecond;
}

// Prepare and GameOver both ask this, so a reaper that was never initialised isn't told to attack.
bool BattleController::HasOutOfTimeReaper() const
{
    return _battleData->GetBattleType() != BattleType::Horde;
}

// ---- What the player does ------------------------------------------------------------------------------------------

bool BattleController::PerformAndAddPlayerAction(const Ref<PlayerAction>& action)
{
    // After the end the simulation would accept it, but the server's replay wouldn't.
    if (_battleSimulation->IsOver())
        return false;
    // Recorded first: fleeing ends the battle at once, and its result needs all actions.
    _battleData->PlayerActions.Add(action);
    const bool isPerformed = _battleSimulation->PerformAction(*action) == PlayerActionResult::Success;
    // A refused action must not stay in the record. It is removed as the last entry, which relies
    // on PerformAction adding none of its own to the list.
    if (!isPerformed)
        _battleData->PlayerActions.RemoveAt(_battleData->PlayerActions.Count() - 1);
    return isPerformed;
}

// The kind of card decides the way: a monster card throws, a spell goes to the exact point under
// the pointer, and anything else is treated as a tower that needs a slot nearby.
bool BattleController::TryUseCard(Vector2 pointerPosition, const CardConfigId& card)
{
    const Vector2 place = ScreenToWorld(pointerPosition);
    if (const MonsterConfigId& monster = card.AsMonsterConfigId()) {
        throw GameLogicException("Could not play monster card (id: " + monster.ToString()
            + ") because playing monster cards is not supported");
    }
    if (const SpellConfigId& spell = card.AsSpellConfigId())
        return PerformAndAddPlayerAction(New<UseSpellAction>(spell, FixVector2::FromFloat(place.X, place.Y)));

    int closest = -1;
    // Starting at the limit instead of infinity means that a slot farther away is never chosen and
    // closest stays -1. The loop runs backwards and accepts equal distances, so the lowest index
    // wins a tie: with a limit of 2 and distances of 1.5, 3 and 1.5, slot 2 is taken first and
    // then replaced by slot 0.
    float closestDistance = _clientConfig->CardMaxDistanceToSlot;
    for (int i = _battlefieldConfig->TowerSlots.Count(); i-- > 0;) {
        const float distance = (_battlefieldConfig->TowerSlots[i].Position.ToVector2<Vector2>() - place).Length();
        if (distance <= closestDistance) {
            closest = i;
            closestDistance = distance;
        }
    }
    const auto& hand = _battleSimulation->CardsInHand();
    // The caller only names the card. The definition that is played comes from the simulation's
    // own hand, and a card that is no longer held makes the method return false.
    const auto held = std::find_if(
        hand.begin(), hand.end(), [&](const CardDefinition& definition) { return definition.ConfigId == card; });
    return closest >= 0 && held != hand.end()
        && PerformAndAddPlayerAction(New<PlaceTowerAction>(closest, CardDefinition(*held)));
}

void BattleController::DiscardHand()
{
    PerformAndAddPlayerAction(New<DiscardHandAction>());
}

void BattleController::Flee()
{
    PerformAndAddPlayerAction(New<FleeAction>());
}

// ---- While a card is dragged ---------------------------------------------------------------------------------------

void BattleController::OnCardBeginDrag(const BattleCard& card) const
{
    // Empty for a card that isn't a tower, and then no slot is highlighted.
    const auto& dragged = card.TowerDefinition();
    if (!dragged)
        return;
    for (const auto& slot : _towerSlotObjects)
        slot->SetHighlighted(!slot->IsAtLastRank(dragged->Id()), slot->HoldsSame(dragged->Id()));
}

std::pair<int, float> BattleController::GetClosestSlotToDrag(Vector2 position) const
{
    // Without slots the result stays at -1 and infinity, which IsSlotInRange rejects. The distance
    // is left squared, since comparing needs no square root.
    std::pair<int, float> closest(-1, INFINITY);
    for (size_t i = 0; i < _towerSlotObjects.size(); ++i) {
        const Vector2 way = _towerSlotObjects[i]->Object().Position().XY() - position;
        if (const float distance = way.SquaredLength(); distance <= closest.second)
            closest = {int(i), distance};
    }
    return closest;
}

bool BattleController::IsSlotInRange(float squaredDistance) const
{
    // Takes the squared distance from GetClosestSlotToDrag, so the limit is squared too. With a
    // limit of 2, a slot 1.5 away passes as 2.25 < 4, and one 3 away fails as 9 < 4. A plain
    // distance must not be passed here.
    return squaredDistance < _clientConfig->CardMaxDistanceToSlot * _clientConfig->CardMaxDistanceToSlot;
}

int BattleController::ClosestTowerSlotAtPlayableDistance(Vector2 position) const
{
    const auto [index, squaredDistance] = GetClosestSlotToDrag(position);
    return IsSlotInRange(squaredDistance) ? index : -1;
}

void BattleController::OnTowerCardHover(Vector2 position, BattleCard& card) const
{
    const int hovered = ClosestTowerSlotAtPlayableDistance(position);
    if (hovered >= 0) {
        // The definition is dereferenced below, so the card has to be a tower card.
        const auto& tower = card.TowerDefinition();
        TowerSlotObject& slot = GetTowerSlotObject(hovered);
        slot.PreviewTower(*tower, _clientConfig->GetTowerData(tower->Id()));
        card.ShowTooltip(slot);
    } else {
        card.HideTooltip();
    }
    // Clears the preview left on a slot that the pointer has moved away from. When no slot is in
    // reach, hovered is -1, which matches no index, and all slots are cleared.
    for (size_t i = 0; i < _towerSlotObjects.size(); ++i) {
        if (int(i) != hovered)
            _towerSlotObjects[i]->RemoveTowerPreview();
    }
}

void BattleController::OnSpellCardHover(Vector2 position, const BattleCard& card)
{
    // The flag lets only the first hover of a drag create the preview; later calls just move it.
    // OnCardReleased resets the flag for the next drag.
    if (!std::exchange(_isSpellPreviewed, true)) {
        const SpellConfigId& spell = card.Definition().ConfigId.AsSpellConfigId();
        _spellPreview->Preview(_clientConfig->GetSpellData(spell).GetRangePreview(), 0.25f, false);
    }
    _spellPreview->Object().SetPosition(Vector3(position));
}

void BattleController::AllowTouch(bool isAllowed) const
{
    for (const auto& slot : _towerSlotObjects)
        slot->SetEnabled(isAllowed);
}

// Undoes what the drag methods have shown, whether or not the card was played. It can be called
// for tower and spell cards alike, since the spell preview is removed only if the flag says there
// is one.
void BattleController::OnCardReleased()
{
    if (std::exchange(_isSpellPreviewed, false))
        _spellPreview->RemovePreview();
    for (const auto& slot : _towerSlotObjects) {
        slot->SetHighlighted(false, false);
        slot->RemoveTowerPreview();
    }
}

void BattleController::ShowTowersOnTop(bool show) const
{
    for (const auto& slot : _towerSlotObjects) {
        // An empty slot has no tower and is passed over.
        if (TowerObject* const tower = slot->Tower())
            tower->ShowOnTop(show);
    }
}

// ---- What fights ---------------------------------------------------------------------------------------------------

BattleObject* BattleController::GetObjectBySuid(Suid suid) const
{
    // A suid is found only between Take and the call of its give-back function, so callers must
    // expect null for an entity that is gone.
    const auto object = _objects.find(suid);
    return object == _objects.end() ? nullptr : object->second.Get();
}

template <typename T>
std::pair<T&, std::function<void()>> BattleController::Take(
    const BattleClientConfiguration::Template& carrier, Suid suid, FixVector2 position)
{
    const T& prefab = carrier->Require<T>();
    T& object = PoolManager::GetFromPool(prefab, *_container, Vector3(position.ToVector2<Vector2>()), Quaternion());
    _objects[suid] = object;
    // Decided at compile time: only types derived from InterpolatedObject join the list that
    // OnFrame moves.
    if constexpr (std::derived_from<T, InterpolatedObject>)
        _interpolatedObjects.emplace_back(object);
    // Whoever gets this function must call it when the object is done with. It removes the suid
    // first, so GetObjectBySuid can't find an object that already lies in the pool. Entries in
    // _interpolatedObjects are emptied and not erased, which keeps the vector's iterators valid if
    // this happens during the loop in OnFrame.
    return {object, [this, suid, object = Engine::Handle<T>(object), prefab = &prefab] {
                _objects.erase(suid);
                // The pool may hand it out again before the next frame.
                std::replace_if(
                    _interpolatedObjects.begin(), _interpolatedObjects.end(),
                    [&](const auto& other) { return other.Get() == static_cast<void*>(object.Get()); }, nullptr);
                PoolManager::ReturnToPool(object, *prefab);
            }};
}

IMonsterView& BattleController::CreateMonster(Suid suid, const MonsterDefinition& definition, FixVector2 position)
{
    auto [object, giveBack] = Take<MonsterObject>(_clientConfig->MonsterObject, suid, position);
    auto view = object.Initialize(
        definition, *_clientConfig, _battleTime, position.ToVector2<Vector2>(), *this, std::move(giveBack));
    // The reference is taken before the move, which leaves view empty. It stays valid when the
    // vector grows, because only the pointers move and not the view itself.
    IMonsterView& monster = *view;
    _movingViews.push_back(std::move(view));
    return monster;
}

ITowerView& BattleController::CreateTower(
    Suid suid, int towerSlotIndex, const Ref<const GameLogic::TowerDefinition>& definition, FixVector2 position)
{
    auto [object, giveBack] = Take<TowerObject>(_clientConfig->TowerObject, suid, position);
    _towerViews.push_back(object.Initialize(*this, definition, *_clientConfig, _battleTime, std::move(giveBack)));
    // Ties the tower to its slot, which is how ShowTowersOnTop reaches it later.
    GetTowerSlotObject(towerSlotIndex).Place(object);
    return *_towerViews.back();
}

IWeaponView& BattleController::CreateWeapon(
    Suid suid, const WeaponDefinition& definition, FixVector2 position, FixVector2)
{
    auto [object, giveBack] = Take<WeaponObject>(_clientConfig->WeaponObject, suid, position);
    auto view = object.Initialize(definition, _clientConfig->GetWeaponData(definition.Config), _battleTime,
        position.ToVector2<Vector2>(), *this, std::move(giveBack));
    IWeaponView& weapon = *view;
    _movingViews.push_back(std::move(view));
    return weapon;
}

ISpellView& BattleController::CreateSpell(Suid suid, FixVector2 position, const SpellConfiguration& configuration)
{
    auto [object, giveBack] = Take<SpellObject>(_clientConfig->SpellObject, suid, position);
    _spellViews.push_back(
        object.Initialize(_clientConfig->GetSpellData(configuration.Id), _battleTime, std::move(giveBack)));
    return *_spellViews.back();
}

// ---- What the simulation tells -------------------------------------------------------------------------------------

void BattleController::LifeLost()
{
    // The screen expects the lives lost so far and not those left: with 3 at the start and 1 left
    // it gets 2.
    _battleViewController->OnLifeLost(BattleConfig().StartingLives - _battleSimulation->Lives());
}

void BattleController::ShieldHit()
{
    _castleShield->Preview(CircleRangePreview(BattleConfig().CastlePushShieldRadius.Float()), 0.25f, true);
}

void BattleController::NewHand(const List<CardDefinition>& cardsInHand, int jokerIndex, int jokerRank)
{
    _battleViewController->OnNewHand(cardsInHand, jokerIndex, jokerRank);
}

void BattleController::CardPlayed(const CardDefinition* playedCard)
{
    _battleViewController->OnCardPlayed(playedCard);
}

void BattleController::EnergyFull()
{
    _battleViewController->OnEnergyFull();
}

void BattleController::EnergyRewarded(FixVector2 position, Fix energy)
{
    _battleViewController->EnergyRewarded(position, energy);
}

void BattleController::NewWave()
{
    _battleViewController->OnNewWave();
}

void BattleController::MonsterGroupSpawned(int pathIndex)
{
    _battleFieldView->OnMonsterGroupSpawned(pathIndex);
}

void BattleController::MonsterKilled()
{
    _battleViewController->OnMonsterKilled();
}

void BattleController::GameOver()
{
    const Ref<BattleResult> result = _battleSimulation->GetResult();
    if (result->IsVictory)
        _pvpMonsterSideCastle->SetTrigger(AnimationId::Defeat);
    // Running out of time isn't enough, since a Horde battle has no reaper.
    const bool isReaperThere = result->OutOfTime && HasOutOfTimeReaper();
    if (isReaperThere)
        _outOfTimeReaper->Attack();
    // These cases wait 0 seconds and are tested first, so fleeing skips the delay in any type of
    // battle. Otherwise the delay depends on whether the reaper attacks.
    const bool isShownAtOnce = result->Fled || _battleData->GetBattleType() == BattleType::Horde;
    _battleViewController->OnGameOver(isShownAtOnce ? 0
            : isReaperThere                         ? _clientConfig->PostReaperGameOverWaitSeconds
                                                    : _clientConfig->PostGameOverWaitSeconds);
}

// ---- Beside the figures --------------------------------------------------------------------------------------------

HitText& BattleController::TakeHitText()
{
    // The position is left at zero here, because the Init methods of HitText receive the real one.
    return PoolManager::GetFromPool(*_hitTextTemplate, *_container, Vector3(), Quaternion());
}

static std::function<void()> GiveBack(HitText& text, const HitText& prefab)
{
    // The text is held by a handle but the template by reference, so the template must live at
    // least as long as the texts made from it.
    return [text = Engine::Handle<HitText>(text), &prefab] { PoolManager::ReturnToPool(text, prefab); };
}

void BattleController::ShowDamage(
    int receivedDamage, DamageType hittingDamageType, FixVector2 position, const HitModifiers& modifiers)
{
    HitText& text = TakeHitText();
    text.InitDamage(receivedDamage, hittingDamageType, position, modifiers, GiveBack(text, *_hitTextTemplate));
}

void BattleController::ShowHealing(int receivedHealing, FixVector2 position)
{
    HitText& text = TakeHitText();
    text.InitHealing(receivedHealing, position, GiveBack(text, *_hitTextTemplate));
}

void BattleController::ShowGeneralText(const std::string& message, FixVector2 position, const Engine::Color& color)
{
    HitText& text = TakeHitText();
    text.InitGeneralText(message, position, color, GiveBack(text, *_hitTextTemplate));
}

void BattleController::PlayBattleEffect(const BattleEffect& effectTemplate, Vector2 position)
{
    BattleEffect& effect = PoolManager::GetFromPool(effectTemplate, *_container, Vector3(position), Quaternion());
    // The effect gets the battle time, the same one that the wait below uses.
    effect.Initialize(_battleTime);
    if (effect.Duration <= 0)
        return;
    // Only an effect with a positive duration gets this task. The wait comes from the battle time
    // and not from the engine's clock. The cleanup is a finalizer of the task and not a step after
    // the wait.
    QorCore::StartTask(*this, "BattleEffect", _battleTime->WaitForSeconds(effect.Duration))
        ->AddFinalizer([effect = Engine::Handle<BattleEffect>(effect), &effectTemplate] {
            // The object may have been destroyed during the wait, and then there is nothing to
            // return. Otherwise it is terminated before the pool can hand it out again.
            if (!effect)
                return;
            effect->Terminate();
            PoolManager::ReturnToPool(effect, effectTemplate);
        });
}

void BattleController::PlayDangerAreaHitAnimation(Vector2 position)
{
    PlayBattleEffect(_themeData->GetDangerAreaHitAnimationTemplate(), position);
}

} // namespace Client
