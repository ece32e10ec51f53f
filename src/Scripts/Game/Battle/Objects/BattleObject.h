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

/// The layer in which a part of a figure is drawn.
DEFINE_ENUM(BattleObjectHeightLayer, OnGround, AboveGround, InAir);

/// The reasons for which an animation is faster or slower.
enum class AnimationSpeedMultiplier { ClipMaxDuration, Push, Walk, Slow };

/// The view object of a battle entity. It is pooled, and its animations stop while the battle waits.
class BattleObject : public Engine::Component {
    DESCRIBED_CLASS(BattleObject, Engine::Component);

public:
    /// Resets everything that an earlier use may have changed.
    void Initialize(Support::Ref<BattleTime> battleTime);
    /// Overrides return the object to its pool at the end.
    virtual void Terminate();

    /// The current figure's; may be empty.
    virtual Engine::Handle<Engine::Animator> GetAnimator() const = 0;
    /// Also sets the speed of its particles.
    void SetAnimatorSpeed(float speed);

    /// Plays a state, fitted to a number of ticks. Calls lerp with its progress and onDone at its end. Returns the task
    /// that does so, or null without callbacks.
    Support::Ref<QorCore::Task> PlayAnimationState(int state, int animationLayerIndex = 0,
        std::function<void()> onDone = {}, std::function<void(float)> lerp = {},
        AnimationDurationType durationType = AnimationDurationType::AnimationClip, int durationTicks = 0,
        float startingNormalizedTime = 0);
    bool IsPlayingAnimationState(int state, int animationLayerIndex = 0) const;
    /// The speed of the layer's states is the product of all values.
    void AddAnimationSpeedMultiplier(float value, AnimationSpeedMultiplier kind, int animationLayerIndex = 0);
    void RemoveAnimationSpeedMultiplier(AnimationSpeedMultiplier kind, int animationLayerIndex = 0);

    /// Hides the object without deactivating it.
    void SetMinimized(bool minimized);
    void FlipHorizontally();
    void ShowShadow(bool show);
    void SetShadowAlpha(float alpha);
    /// Moves a part of the figure to another layer. Its position in the world stays.
    void ChangeTransformHeightLayer(Engine::SceneObject& part, BattleObjectHeightLayer layer);

    const Support::Ref<BattleTime>& Time() const { return _battleTime; }
    /// Fired in every frame.
    Support::Event<> OnUpdate;
    /// The point that weapons and towers aim at, relative to the object.
    Engine::Vector2 CenterOffset;

protected:
    void OnFrame() override { OnUpdate.Fire(); }

    Engine::SceneObject& ContainerOf(BattleObjectHeightLayer layer) const;
    const Engine::Handle<Engine::SpriteRenderer>& Shadow() const { return _shadow; }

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
