#pragma once

#include "Configuration/Battle/AnimationDurationType.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Drawing/SpriteRenderer.h"
#include "Game/Battle/BattleTime.h"
#include "QorCore/Tasks/Task.h"
#include "Support/Event.h"
#include "Support/Ref.h"

#include <map>

namespace Client {

/// What a part of a figure lies on.
enum class BattleObjectHeightLayer { OnGround, AboveGround, InAir };
ENUM_NAMES(BattleObjectHeightLayer, OnGround, AboveGround, InAir)

/// What speeds an animation up or slows it down.
enum class AnimationSpeedMultiplier { ClipMaxDuration, Push, Walk, Slow };

/// What stands for an entity of the battle. It comes from a pool, and moves only while the battle does.
class BattleObject : public Engine::Component {
    DESCRIBED_CLASS(BattleObject, Engine::Component);

public:
    /// Makes it as new, whatever its last user has done to it.
    void Initialize(Support::Ref<BattleTime> battleTime);
    /// An override ends with giving the object back to its owner.
    virtual void Terminate();

    /// Of what it shows now; may be empty.
    virtual Engine::Handle<Engine::Animator> GetAnimator() const = 0;
    /// Its particles' speed, too.
    void SetAnimatorSpeed(float speed);

    /// Plays a state, fitted to the ticks in which the simulation does what it shows. Calls back with the part of the
    /// clip that was played, and when it has ended; gives the task that does, or none.
    Support::Ref<QorCore::Task> PlayAnimationState(int state, int animationLayerIndex = 0,
        std::function<void()> onDone = {}, std::function<void(float)> lerp = {},
        AnimationDurationType durationType = AnimationDurationType::AnimationClip, int durationTicks = 0,
        float startingNormalizedTime = 0);
    bool IsPlayingAnimationState(int state, int animationLayerIndex = 0) const;
    /// The values of all kinds together are the speed of the layer's states.
    void AddAnimationSpeedMultiplier(float value, AnimationSpeedMultiplier kind, int animationLayerIndex = 0);
    void RemoveAnimationSpeedMultiplier(AnimationSpeedMultiplier kind, int animationLayerIndex = 0);

    /// Hides it without switching it off.
    void SetMinimized(bool minimized);
    void FlipHorizontally();
    void ShowShadow(bool show);
    void SetShadowAlpha(float alpha);
    /// Moves a part of the figure below the container of that layer. It stays where it is seen.
    void ChangeTransformHeightLayer(Engine::SceneObject& part, BattleObjectHeightLayer layer);

    /// In every frame.
    Support::Event<> OnUpdate;
    /// What weapons and towers aim at, from the object's own place.
    Engine::Vector2 CenterOffset;

protected:
    void OnFrame() override { OnUpdate.Fire(); }

    Engine::SceneObject& ContainerOf(BattleObjectHeightLayer layer) const;
    const Engine::Handle<Engine::SpriteRenderer>& Shadow() const { return _shadow; }

    const Support::Ref<BattleTime>& Time() const { return _battleTime; }

private:
    void ApplyAnimatorMultipliers(int animationLayerIndex);

    Engine::Handle<Engine::SceneObject> _inAirContainer;
    Engine::Handle<Engine::SceneObject> _aboveGroundContainer;
    Engine::Handle<Engine::SceneObject> _onGroundContainer;
    Engine::Handle<Engine::SpriteRenderer> _shadow;

    Support::Ref<BattleTime> _battleTime;
    int _speedToken = 0;
    /// By layer.
    std::map<int, std::map<AnimationSpeedMultiplier, float>> _speedMultipliers;
};

} // namespace Client
