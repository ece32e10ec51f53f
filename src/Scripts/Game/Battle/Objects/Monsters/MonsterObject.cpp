/*
 * Shows one monster on the battlefield: a figure borrowed from a pool, its shadow, and the health
 * bar, timer, crosshair and status effects around it. Initialize prepares the object for a new
 * monster and returns the MonsterHandler that drives it. Terminate gives the borrowed parts back
 * and then fires the callback it was given. Resurrect uses ReturnTemplate and InitTemplate, the
 * same steps that end and begin a use, to start the new life with a reset figure.
 */
#include "Game/Battle/Objects/Monsters/MonsterObject.h"

#include "CommonUI/Styles/SoundStyles.h"
#include "CommonUI/Texts/Language.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"
#include "Game/Animation/AnimationId.h"
#include "Game/Battle/Objects/Monsters/MonsterHandler.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Pools/PoolManager.h"

namespace Client {

using Engine::Color;
using Engine::Vector2;
using Engine::Vector3;
using GameLogic::FixVector2;
using QorCore::PoolManager;

namespace {

constexpr Color HealthBarColor = {0.88f, 0.07f, 0.3f, 1};
constexpr Color HealthBarFlashColor = {1, 0.5f, 0.7f, 1};

} // namespace

DESCRIBE_CLASS(MonsterObject)
{
    describe.Field("statusEffects", &MonsterObject::_statusEffectContainer)
        .Field("health", &MonsterObject::_healthBarContainer)
        .Field("healthFill", &MonsterObject::_healthBar)
        .Field("healthAnimator", &MonsterObject::_healthBarAnimator)
        .Field("timer", &MonsterObject::_timerText)
        .Field("crosshair", &MonsterObject::_crosshairContainer);
}

std::unique_ptr<MonsterHandler> MonsterObject::Initialize(const GameLogic::MonsterDefinition& monsterDefinition,
    BattleClientConfiguration& battleClientConfig, Support::Ref<BattleTime> battleTime, Vector2 position,
    IBattleAnimationHandler& animationHandler, std::function<void()> onTerminate)
{
    // Checked before anything is changed, so a refused monster leaves the object as it was.
    if (monsterDefinition.Type != GameLogic::MonsterType::Pathing)
        throw GameLogic::GameLogicException("Unsupported monster type " + Support::ToText(monsterDefinition.Type));
    // Takes a copy of the time, because the base class below needs it as well.
    InterpolatedObject::Initialize(battleTime, position);
    _monsterDefinition = &monsterDefinition;
    _battleClientConfig = &battleClientConfig;
    _data = battleClientConfig.GetMonsterData(monsterDefinition.Id);
    _animationHandler = &animationHandler;
    _onTerminate = std::move(onTerminate);

    BattleObject::Initialize(std::move(battleTime));
    // Reads the data and the time set above, so it can't come earlier.
    InitTemplate();
    ShowShadow(_data->HasShadow);
    // A hittable height of 0.5 and a scale of 2 put the center 1 unit above the object's origin.
    // The random variance from UpdateScale is left out.
    CenterOffset = {0, _data->HittableHeight * _data->Scale};
    _statusEffectContainer->SetLocalPosition(CenterOffset);
    InitHealthBar();
    ShowCrosshair(false);
    return std::make_unique<MonsterHandler>(*this, monsterDefinition);
}

void MonsterObject::Terminate()
{
    RemoveAllStatusEffects();
    BattleObject::Terminate();
    ReturnTemplate();
    // Comes last, when the figure and the status effects are back in their pools, because the
    // object may be reused from here on. The member is emptied before the callback runs.
    QorCore::Fire(std::exchange(_onTerminate, nullptr));
}

Engine::Handle<Engine::Animator> MonsterObject::GetAnimator() const
{
    // There is no figure before InitTemplate and after ReturnTemplate.
    return _monsterInstance ? _monsterInstance->GetAnimator() : nullptr;
}

void MonsterObject::UpdatePosition(FixVector2 position)
{
    InterpolatedObject::UpdatePosition(position);
    // Figures are drawn facing left.
    constexpr float LeastStep = 0.01f;
    // A step from x = 1 to 1.05 mirrors the figure to face right. Steps of up to 0.01 keep its
    // direction, so a monster that moves almost straight up or down doesn't flip back and forth.
    const float step = Position().X - PreviousPosition().X;
    if (std::abs(step) > LeastStep)
        ContainerOf(BattleObjectHeightLayer::AboveGround).SetLocalScale({step > 0 ? -1.f : 1.f, 1, 1});
}

void MonsterObject::InitTemplate()
{
    _monsterInstance = PoolManager::GetFromPool(_data->GetTemplate().Require<Monster>(),
        ContainerOf(BattleObjectHeightLayer::AboveGround), {}, Engine::Quaternion());
    // The figure's flashes and effects run on this time, so it is set before anyone can start
    // them.
    _monsterInstance->Init(Time());
    UpdateScale();
    if (const auto animator = GetAnimator()) {
        // A death in a danger area disables the animator, and ReturnedToPool doesn't enable it
        // again.
        animator->SetEnabled(true);
        animator->SetWriteDefaults(true);
    }
    SetAnimatorSpeed(Time()->TimeMultiplier());
    // The death animation may have faded the shadow out.
    SetShadowAlpha(1);
}

void MonsterObject::ReturnTemplate()
{
    // The timer belongs to the object and not to the figure, so without this the next monster
    // would start with it visible.
    _timerText->Object().SetActive(false);
    // Emptying the member makes a second call harmless to the pool, which gets each figure back
    // once.
    if (const auto figure = std::exchange(_monsterInstance, nullptr)) {
        figure->ReturnedToPool();
        // The template identifies the pool, so _data must still be the one with which InitTemplate
        // took the figure.
        PoolManager::ReturnToPool(figure, _data->GetTemplate().Require<Monster>());
    }
}

void MonsterObject::UpdateScale()
{
    // Monsters with a health bar have their exact size. The others vary at random, and get a new
    // value when they are resurrected.
    const float chance = ShowHealthBar() ? 1
                                         : Engine::Random::Range(_battleClientConfig->MonsterScaleVarianceMin,
                                             _battleClientConfig->MonsterScaleVarianceMax);
    // A size of 1.5 and a chance of 1.1 give 1.65. With a data scale of 2, the figure is then
    // scaled by 3.3, while the shadow uses 1.65 times its own scale.
    const float size = _monsterDefinition->Size.Float() * chance;
    _monsterInstance->Object().SetLocalScale(Vector3::One * (size * _data->Scale));
    Shadow()->Object().SetLocalScale(Vector3(_data->ShadowScale * size));
}

void MonsterObject::Hit(int receivedHit, GameLogic::DamageType hittingDamageType, GameLogic::HitSourceType sourceType,
    FixVector2 position, int health, int maxHealth, const GameLogic::HitModifiers& modifiers)
{
    const bool isFromGround = sourceType == GameLogic::HitSourceType::Environment;
    if (isFromGround)
        _animationHandler->PlayDangerAreaHitAnimation(Object().Position().XY());
    // A negative hit is healing, so -5 is shown as 5. A hit of 0 still counts as damage and
    // flashes, but makes no sound. Damage from the ground shows its own animation instead of a
    // number.
    if (receivedHit < 0) {
        _animationHandler->ShowHealing(-receivedHit, position);
    } else {
        if (!isFromGround)
            _animationHandler->ShowDamage(receivedHit, hittingDamageType, position, modifiers);
        _monsterInstance->Flash();
    }
    if (receivedHit > 0 && sourceType == GameLogic::HitSourceType::Direct)
        SoundStyles::PlayHit(hittingDamageType);
    // 30 of 120 health gives 0.25. Health below 0 gives an empty bar, and so does a maximum of 0,
    // which would otherwise be a division by zero.
    if (ShowHealthBar())
        UpdateHealthBar(maxHealth > 0 ? std::max(float(health) / float(maxHealth), 0.f) : 0, health <= 0);
}

void MonsterObject::Resurrect(float healthMultiplier)
{
    // Returning the figure undoes its fade and effects, and InitTemplate enables the animator and
    // restores the shadow.
    ReturnTemplate();
    InitTemplate();
    // Its death may have mirrored it, and hidden its health bar.
    SetMinimized(false);
    if (ShowHealthBar()) {
        // The bar's animator may still be in the Death state that UpdateHealthBar played.
        _healthBarAnimator->Rebind();
        // The multiplier serves directly as the filled part of the bar: 0.5 shows it half full.
        UpdateHealthBar(healthMultiplier, false);
    }
}

bool MonsterObject::ShowHealthBar() const
{
    return IsSpecial(_monsterDefinition->Category);
}

void MonsterObject::InitHealthBar()
{
    _healthBarContainer->SetActive(ShowHealthBar());
    // An earlier monster may have left the bar short or in the middle of a flash.
    _healthBar->Object().SetLocalScale(Vector3::One);
    _healthBar->SetColor(HealthBarColor);
    const bool isBoss = _monsterDefinition->Category == GameLogic::MonsterCategory::Boss;
    _healthBarContainer->SetLocalScale(Vector3::One * (isBoss ? 1.25f : 0.55f));
    _healthBarContainer->SetLocalPosition({0, _data->HealthBarYPosition, 0});
}

void MonsterObject::UpdateHealthBar(float healthNormalized, bool died)
{
    _healthBar->Object().SetLocalScale({healthNormalized, 1, 1});
    // A hit during the 0.2 seconds of a flash starts it anew. The old task would otherwise keep
    // writing its own color.
    if (_flashHealthBarTask)
        _flashHealthBarTask->Kill();
    _flashHealthBarTask = QorCore::StartTask(*this, QorCore::Task::GenericTween(0.2f, [bar = _healthBar](float phase) {
        bar->SetColor(Color::Lerp(HealthBarFlashColor, HealthBarColor, phase));
    }));
    if (died)
        _healthBarAnimator->Play(AnimationId::Death);
}

void MonsterObject::HideHealthBar()
{
    _healthBarContainer->SetActive(false);
}

void MonsterObject::ShowCrosshair(bool show)
{
    _crosshairContainer->SetActive(show);
}

void MonsterObject::EnableTimer()
{
    _timerText->Object().SetActive(true);
}

void MonsterObject::ShowTimer(int ticks)
{
    _timerText->SetKey(Language::GetFriendlyTickTime(float(ticks), false));
}

void MonsterObject::PlayTeleportEffect()
{
    _animationHandler->PlayBattleEffect(
        _battleClientConfig->TeleportEffectTemplate->Require<BattleEffect>(), Object().Position().XY());
}

void MonsterObject::PlayResurrectionEffect()
{
    _animationHandler->PlayBattleEffect(
        _battleClientConfig->ResurrectionEffectTemplate->Require<BattleEffect>(), Object().Position().XY());
}

void MonsterObject::AddStatusEffectIfNeeded(const GameLogic::StatusEffectConfigId& id)
{
    // Several attributes can come from one status effect, which is shown once and counted. After
    // two additions, the first removal only lowers the count to 1, and the second one ends the
    // effect.
    if (!_statusEffectObjectsById.ContainsKey(id))
        _statusEffectObjectsById.Set(id, {});
    StatusEffectWithAttributeCount& shown = _statusEffectObjectsById[id];
    if (++shown.AttributeCount > 1)
        return;
    shown.StatusEffectObject
        = PoolManager::GetFromPool(StatusEffectTemplate(id), *_statusEffectContainer, {}, Engine::Quaternion());
    shown.StatusEffectObject->Initialize(Time());
}

void MonsterObject::RemoveStatusEffectIfNeeded(const GameLogic::StatusEffectConfigId& id)
{
    StatusEffectWithAttributeCount* const shown = _statusEffectObjectsById.TryGetValue(id);
    // Unknown ids are ignored. They occur when an attribute ends after RemoveAllStatusEffects has
    // already cleared the list, as it does at a monster's death.
    if (!shown || --shown->AttributeCount > 0)
        return;
    // Must come before the removal, because shown points into the map.
    EndStatusEffect(id, *shown);
    _statusEffectObjectsById.Remove(id);
}

void MonsterObject::RemoveAllStatusEffects()
{
    // Ends each effect once, whatever its count. The map is cleared after the loop, so that it
    // doesn't change while it is iterated.
    for (const auto& [id, shown] : _statusEffectObjectsById)
        EndStatusEffect(id, shown);
    _statusEffectObjectsById.Clear();
}

const BattleEffect& MonsterObject::StatusEffectTemplate(const GameLogic::StatusEffectConfigId& id) const
{
    return _battleClientConfig->GetStatusEffectData(id).GetTemplate().Require<BattleEffect>();
}

void MonsterObject::EndStatusEffect(
    const GameLogic::StatusEffectConfigId& id, const StatusEffectWithAttributeCount& shown)
{
    shown.StatusEffectObject->Terminate();
    // The template is looked up again by id, as it was when the effect was taken, so the effect
    // goes back to the same pool.
    PoolManager::ReturnToPool(shown.StatusEffectObject, StatusEffectTemplate(id));
}

} // namespace Client
