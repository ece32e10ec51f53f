/*
 * Receives the simulation's events for one monster and passes them to its pooled MonsterObject,
 * while keeping track of walking and dying. Terminate empties the handle to that object, which
 * marks the end of the view. After a death, two things must come together in either order: the
 * simulation is done with the monster, and its death has been shown. Whichever comes last calls
 * Terminate. Events of properties arrive through PropertyHandler views, which the handler owns and
 * which act on the same state.
 */
#include "Game/Battle/Objects/Monsters/MonsterHandler.h"

#include "Engine/Math/Random.h"
#include "Game/Animation/AnimationId.h"
#include "GameLogic/Battle/Simulation/MonsterEntity.h"
#include "GameLogic/Monsters/MonsterPropertyConfiguration.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using namespace GameLogic;
using enum AnimationSpeedMultiplier;

/// The view of one property. Each kind of property calls its own operations.
class MonsterHandler::PropertyHandler final : public IActivePropertyView {
public:
    PropertyHandler(MonsterHandler& monster, const MonsterPropertyConfiguration& configuration)
        : _monster(monster), _configuration(configuration)
    {
    }

    void Tick() override
    {
        // Only a bomber has a countdown. With a lifetime of 100 ticks, the first call shows 100
        // and the next one 99.
        const auto* bomber = dynamic_cast<const BomberMonsterPropertyConfiguration*>(&_configuration);
        if (bomber && !_monster.IsTerminated())
            _monster._monsterObject->ShowTimer(bomber->LifetimeTicks - _ticks++);
    }
    void Vulnerable() override
    {
        if (!_monster.IsTerminated())
            _monster._monsterObject->MonsterInstance().RemoveEffect();
    }
    void Immune() override
    {
        if (!_monster.IsTerminated())
            _monster._monsterObject->MonsterInstance().AddEffect(MonsterEffectType::Ghost);
    }
    void Resurrect() override
    {
        const auto* resurrection = dynamic_cast<const ResurrectionMonsterPropertyConfiguration*>(&_configuration);
        if (resurrection && !_monster.IsTerminated())
            _monster.Resurrect(resurrection->HealthMultiplier.Float());
    }
    void Spawn(int) override
    {
        if (!_monster.IsTerminated())
            _monster._monsterObject->PlayAnimationState(AnimationId::Spawn);
    }
    // Only selects the state that PlayDeath will play, so it has to come before Die to be seen. It
    // doesn't touch the object and needs no check for its end.
    void Split() override { _monster._deathAnimationId = AnimationId::Split; }
    void Teleport() override
    {
        // The object gets its new position in the next frame.
        if (!_monster.IsTerminated()) {
            QorCore::ExecuteDelayedAction(
                *_monster._monsterObject, [object = _monster._monsterObject] { object->PlayTeleportEffect(); });
        }
    }

private:
    // Stays valid because the handler owns this view.
    MonsterHandler& _monster;
    const MonsterPropertyConfiguration& _configuration;
    int _ticks = 0;
};

// The object must already have its data and figure, because the walk starts right here.
MonsterHandler::MonsterHandler(MonsterObject& monsterObject, const MonsterDefinition& monsterDefinition)
    : _monsterObject(monsterObject), _monsterDefinition(monsterDefinition), _deathAnimationId(AnimationId::Death)
{
    PlayWalkAnimationIfNeeded();
}

void MonsterHandler::Terminate()
{
    // The handle is emptied before the object ends, so a second call does nothing and calls made
    // meanwhile find the view terminated.
    if (const auto object = std::exchange(_monsterObject, nullptr))
        object->Terminate();
}

void MonsterHandler::UpdatePosition(FixVector2 position)
{
    if (_monsterObject)
        _monsterObject->UpdatePosition(position);
}

void MonsterHandler::Hit(int receivedHit, DamageType hittingDamageType, HitSourceType sourceType, FixVector2 position,
    int health, int maxHealth, const HitModifiers& modifiers)
{
    if (_monsterObject)
        _monsterObject->Hit(receivedHit, hittingDamageType, sourceType, position, health, maxHealth, modifiers);
}

void MonsterHandler::Push()
{
    // Slows the current animation to a tenth instead of changing its state. The walk counts as
    // going on, so Recover only has to take the factor away.
    if (_monsterObject)
        _monsterObject->AddAnimationSpeedMultiplier(0.1f, AnimationSpeedMultiplier::Push);
}

void MonsterHandler::Recover()
{
    // A dead monster can still be pushed, and recovering from that must not replace its death with
    // a walk.
    if (!_monsterObject || _isDead)
        return;
    _monsterObject->RemoveAnimationSpeedMultiplier(AnimationSpeedMultiplier::Push);
    PlayWalkAnimationIfNeeded();
}

void MonsterHandler::Halt()
{
    if (!_monsterObject || _isDead)
        return;
    // Lets the next Recover start the walk again.
    _walking = false;
    _monsterObject->RemoveAnimationSpeedMultiplier(AnimationSpeedMultiplier::Push);
    _monsterObject->RemoveAnimationSpeedMultiplier(Walk);
    // The random start keeps monsters that halt together from moving in step.
    _monsterObject->PlayAnimationState(
        AnimationId::Halt, 0, {}, {}, AnimationDurationType::AnimationClip, 0, Engine::Random::Value());
}

void MonsterHandler::PlayWalkAnimationIfNeeded()
{
    // A walk that is already going on keeps its progress and its speed.
    if (std::exchange(_walking, true))
        return;
    constexpr float DefaultPathingSpeedFactor = 10;
    const PathingMonsterClientData& data = _monsterObject->Data();
    // With both adjustments, a multiplier of 1, a movement speed of 0.3 and a size of 2 give 1 *
    // 0.3 * 10 / 2 = 1.5. Larger monsters thus take slower steps. A size of 0 skips the division.
    float speed = data.WalkingAnimationSpeedMultiplier;
    if (data.AdjustWalkingAnimationToConfigSpeed)
        speed *= _monsterDefinition.MovementSpeed.Float() * DefaultPathingSpeedFactor;
    if (const float size = _monsterDefinition.Size.Float(); data.AdjustWalkingAnimationToConfigSize && size > 0)
        speed /= size;
    _monsterObject->PlayAnimationState(
        AnimationId::Walk, 0, {}, {}, AnimationDurationType::AnimationClip, 0, Engine::Random::Value());
    _monsterObject->AddAnimationSpeedMultiplier(speed, Walk);
}

void MonsterHandler::UpdateSlowMultiplier(Fix multiplier)
{
    if (_monsterObject)
        _monsterObject->AddAnimationSpeedMultiplier(multiplier.Float(), Slow);
}

void MonsterHandler::Die(CauseOfDeath causeOfDeath, bool isDone)
{
    if (!_monsterObject)
        return;
    // Once set it stays, even if a later call passes false. Only Resurrect clears it.
    _isDone |= isDone;
    // Called again in each tick in which a monster that will be resurrected is pushed.
    if (!std::exchange(_isDead, true))
        PlayDeath(causeOfDeath);
    else if (_isDone && _wasDeathShown)
        Terminate();
}

void MonsterHandler::PlayDeath(CauseOfDeath causeOfDeath)
{
    // Needed by Resurrect, whose call to PlayWalkAnimationIfNeeded would otherwise do nothing.
    _walking = false;
    _monsterObject->Data().DeathSoundReference.Play();
    // A slowed or pushed monster would otherwise die in slow motion too.
    _monsterObject->RemoveAnimationSpeedMultiplier(Slow);
    _monsterObject->RemoveAnimationSpeedMultiplier(AnimationSpeedMultiplier::Push);
    if (causeOfDeath == CauseOfDeath::Castle)
        _monsterObject->HideHealthBar();
    if (Engine::Random::Value() < 0.5f)
        _monsterObject->FlipHorizontally();
    _monsterObject->RemoveAllStatusEffects();

    // The task ends with the object, which doesn't outlive this view.
    if (causeOfDeath == CauseOfDeath::DangerArea) {
        constexpr float FadeSeconds = 0.3f;
        // The figure freezes in its current pose, as no death state is played here.
        if (const auto animator = _monsterObject->GetAnimator())
            animator->SetEnabled(false);
        // A monster that waits for its resurrection isn't faded out. Its death counts as shown at
        // once, so a later call of Die with isDone ends the view directly.
        if (_isDone) {
            _death = QorCore::StartTask(
                *_monsterObject, _monsterObject->MonsterInstance().FadeOut(FadeSeconds, [this] { OnDeathShown(); }));
        } else {
            _wasDeathShown = true;
        }
        return;
    }
    // The shadow fades along with the animation. The task is kept so that Resurrect can stop it
    // before OnDeathShown is called.
    _death = _monsterObject->PlayAnimationState(
        _deathAnimationId, 0, [this] { OnDeathShown(); },
        [object = _monsterObject](float phase) { object->SetShadowAlpha(1 - phase); });
}

void MonsterHandler::OnDeathShown()
{
    // If the simulation isn't done yet, the object stays and the flag lets a later Die end it.
    _wasDeathShown = true;
    if (_isDone)
        Terminate();
}

void MonsterHandler::Resurrect(float healthMultiplier)
{
    // Has to come before the reset. A death that went on would later mark the living monster's
    // death as shown.
    if (const auto death = std::exchange(_death, nullptr))
        death->Kill();
    _isDead = _isDone = _wasDeathShown = false;
    _monsterObject->PlayResurrectionEffect();
    // Gives the object a fresh figure, so it must come before the walk, which plays on the current
    // figure's animator.
    _monsterObject->Resurrect(healthMultiplier);
    PlayWalkAnimationIfNeeded();
}

void MonsterHandler::UpdateCrosshairMarks(int marks)
{
    if (_monsterObject)
        _monsterObject->ShowCrosshair(marks > 0);
}

void MonsterHandler::StatusEffectAttributeAdded(const StatusEffectConfigId& parentStatusEffectId)
{
    if (_monsterObject)
        _monsterObject->AddStatusEffectIfNeeded(parentStatusEffectId);
}

void MonsterHandler::StatusEffectAttributeRemoved(const StatusEffectConfigId& parentStatusEffectId)
{
    if (_monsterObject)
        _monsterObject->RemoveStatusEffectIfNeeded(parentStatusEffectId);
}

IActivePropertyView& MonsterHandler::CreateActiveProperty(const MonsterPropertyConfiguration& configuration)
{
    const MonsterPropertyType type = configuration.GetMonsterPropertyType();
    // Relies on the order of the enum: the types before Ghost have no view and are refused.
    if (type < MonsterPropertyType::Ghost)
        throw GameLogicException("Unsupported property type " + Support::ToText(type));
    if (type == MonsterPropertyType::Bomber && _monsterObject)
        _monsterObject->EnableTimer();
    // The caller keeps a reference. It stays valid when the vector grows, because only the
    // pointers move, and it lasts as long as this handler.
    return *_properties.emplace_back(std::make_unique<PropertyHandler>(*this, configuration));
}

} // namespace Client
