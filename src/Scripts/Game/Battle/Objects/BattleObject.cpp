/*
 * Gives battle objects their animation, speed, shadow and height layers. Initialize resets a
 * reused object and subscribes it to the battle's speed, and Terminate ends that subscription. Two
 * speeds work side by side: the battle's speed goes to the whole animator, while the multipliers
 * of a layer are combined into one parameter for its states. PlayAnimationState uses such a
 * multiplier to fit a clip to a number of ticks.
 */
#include "Game/Battle/Objects/BattleObject.h"

#include "Engine/Data/Describe.h"
#include "Engine/Drawing/ParticleSystem.h"
#include "Game/Animation/AnimationId.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "QorCore/Components/ComponentExtension.h"

namespace Client {

using Engine::Animator;
using Engine::Vector3;

DESCRIBE_CLASS(BattleObject)
{
    describe.Field("inAir", &BattleObject::_inAirContainer)
        .Field("aboveGround", &BattleObject::_aboveGroundContainer)
        .Field("onGround", &BattleObject::_onGroundContainer)
        .Field("shadow", &BattleObject::_shadow);
}

void BattleObject::Initialize(Support::Ref<BattleTime> battleTime)
{
    // The qualified name runs this class's own part even if a derived class overrides Terminate.
    // It releases the old subscription before a new token replaces it.
    BattleObject::Terminate();
    _battleTime = std::move(battleTime);
    Object().SetActive(true);
    SetMinimized(false);
    // Objects without a shadow are allowed here; ShowShadow and SetShadowAlpha need one.
    if (_shadow)
        SetShadowAlpha(1);
    // The subscription reports later changes, so the current speed has to be applied by hand.
    SetAnimatorSpeed(_battleTime->TimeMultiplier());
    if (const auto animator = GetAnimator())
        animator->SetWriteDefaults(true);
    _speedMultipliers.clear();
    _speedToken = _battleTime->OnSpeedChanged.Subscribe(
        WhileAlive(this, [this](float timeMultiplier) { SetAnimatorSpeed(timeMultiplier); }));
}

void BattleObject::Terminate()
{
    // Clearing the reference first makes repeated calls harmless.
    if (const auto battleTime = std::exchange(_battleTime, nullptr))
        battleTime->OnSpeedChanged.Unsubscribe(_speedToken);
}

void BattleObject::SetAnimatorSpeed(float speed)
{
    const auto animator = GetAnimator();
    if (!animator)
        return;
    animator->SetSpeed(speed);
    // Particles below the animator take the battle's speed as it is, replacing a speed of their
    // own.
    for (Engine::ParticleSystem* const particles : animator->Object().GetAllInChildren<Engine::ParticleSystem>())
        particles->SetSimulationSpeed(speed);
}

/// The speed factor for a clip of this length.
static float SpeedFor(AnimationDurationType durationType, float clipSeconds, int durationTicks)
{
    // Clip length in ticks divided by the wanted ticks. A clip of 2 seconds gets 2 for ticks worth
    // 1 second, and 0.5 for ticks worth 4 seconds. Without a usable length or duration the speed
    // stays 1.
    const float speed = durationTicks < 1 || clipSeconds <= 0
        ? 1
        : clipSeconds * GameLogic::BattleSimulation::TicksPerSecond / float(durationTicks);
    switch (durationType) {
    case AnimationDurationType::AnimationClip:
        return 1;
    case AnimationDurationType::ShortenIfTooLong:
        // Speeds up a long clip but does not stretch a short one: 2 stays 2, while 0.5 becomes 1.
        return std::max(speed, 1.f);
    case AnimationDurationType::FitPerfectly:
        return speed;
    }
    throw Support::ArgumentOutOfRangeException("durationType: " + Support::ToText(durationType));
}

static Engine::Routine WaitAnimationDone(Engine::Handle<BattleObject> object, int layer,
    Engine::RoutineFunction<void()> onDone, Engine::RoutineFunction<void(float)> lerp)
{
    // Reads the animator again each frame. The lerp gets times below 1 and no final 1, so an end
    // state belongs in onDone. If the clip is already over, onDone runs without any lerp.
    for (float time = 0; (time = object->GetAnimator()->NormalizedTime(layer)) < 1;) {
        lerp(time);
        co_yield Engine::NextFrame();
    }
    onDone();
}

Support::Ref<QorCore::Task> BattleObject::PlayAnimationState(int state, int animationLayerIndex,
    std::function<void()> onDone, std::function<void(float)> lerp, AnimationDurationType durationType,
    int durationTicks, float startingNormalizedTime)
{
    // The object must have an animator, unlike in SetAnimatorSpeed, which does without.
    Animator& animator = *GetAnimator();
    animator.Play(state, animationLayerIndex, startingNormalizedTime);
    // Enters the state, so that ClipLength is that of its clip.
    animator.Evaluate(0);
    // Set on each play, even when the factor is 1, because it replaces the one that the layer's
    // last clip left.
    AddAnimationSpeedMultiplier(SpeedFor(durationType, animator.ClipLength(animationLayerIndex), durationTicks),
        AnimationSpeedMultiplier::ClipMaxDuration, animationLayerIndex);
    // With nobody to tell, no task is started and the caller gets null.
    if (!onDone && !lerp)
        return nullptr;
    // The waiting routine calls both functions unchecked, so a missing one becomes an empty one.
    if (!onDone)
        onDone = [] {};
    if (!lerp)
        lerp = [](float) {};
    return QorCore::StartTask(*this, "BattleObject/WaitAnimationDone",
        WaitAnimationDone(*this, animationLayerIndex, std::move(onDone), std::move(lerp)));
}

bool BattleObject::IsPlayingAnimationState(int state, int animationLayerIndex) const
{
    return GetAnimator()->CurrentState(animationLayerIndex) == state;
}

void BattleObject::AddAnimationSpeedMultiplier(float value, AnimationSpeedMultiplier kind, int animationLayerIndex)
{
    // One value per kind and layer: a second value of the same kind replaces the first, while
    // different kinds multiply.
    _speedMultipliers[animationLayerIndex][kind] = value;
    ApplyAnimatorMultipliers(animationLayerIndex);
}

void BattleObject::RemoveAnimationSpeedMultiplier(AnimationSpeedMultiplier kind, int animationLayerIndex)
{
    const auto layer = _speedMultipliers.find(animationLayerIndex);
    // A layer without multipliers has nothing to remove, and its parameter stays untouched.
    if (layer == _speedMultipliers.end())
        return;
    layer->second.erase(kind);
    ApplyAnimatorMultipliers(animationLayerIndex);
}

void BattleObject::ApplyAnimatorMultipliers(int animationLayerIndex)
{
    // The product of the layer's kinds, for example 2 and 0.5 give 1. With none left it returns to
    // 1.
    float speed = 1;
    for (const auto& [kind, value] : _speedMultipliers[animationLayerIndex])
        speed *= value;
    if (const auto animator = GetAnimator())
        animator->SetFloat(AnimationId::GetStateSpeedParameter(animationLayerIndex), speed);
}

void BattleObject::SetMinimized(bool minimized)
{
    // Sets the whole scale, so returning to normal size also undoes FlipHorizontally.
    Object().SetLocalScale(minimized ? Vector3() : Vector3::One);
}

void BattleObject::FlipHorizontally()
{
    // Mirrors the current scale, so a second call turns the object back.
    Vector3 scale = Object().LocalScale();
    scale.X = -scale.X;
    Object().SetLocalScale(scale);
}

void BattleObject::ShowShadow(bool show)
{
    _shadow->Object().SetActive(show);
}

void BattleObject::SetShadowAlpha(float alpha)
{
    _shadow->SetColor(Engine::Color::White.WithAlpha(alpha));
}

void BattleObject::ChangeTransformHeightLayer(Engine::SceneObject& part, BattleObjectHeightLayer layer)
{
    // The part moves under the container of its new layer.
    part.SetParent(&ContainerOf(layer));
}

Engine::SceneObject& BattleObject::ContainerOf(BattleObjectHeightLayer layer) const
{
    switch (layer) {
    case BattleObjectHeightLayer::OnGround:
        return *_onGroundContainer;
    case BattleObjectHeightLayer::AboveGround:
        return *_aboveGroundContainer;
    case BattleObjectHeightLayer::InAir:
        return *_inAirContainer;
    }
    // Reached by a value outside the three layers, for which there is no container to return.
    throw Support::ArgumentOutOfRangeException("layer: Unhandled height layer " + Support::ToText(layer));
}

} // namespace Client
