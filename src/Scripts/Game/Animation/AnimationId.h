#pragma once

#include "Engine/Animation/Animator.h"

namespace Client {

/// The states and parameters of all animators that code plays or sets.
struct AnimationId {
#define ANIMATION(Name) static inline const int Name = Engine::Animator::IdOf(#Name);
    ANIMATION(Select)
    ANIMATION(Deselect)
    ANIMATION(Open)
    ANIMATION(Reveal)
    ANIMATION(Show)
    ANIMATION(Hide)
    ANIMATION(Rarity)
    ANIMATION(FromPack)
    ANIMATION(FromFuse)
    ANIMATION(SkipToIdle)
    ANIMATION(IsEven)
    static inline const int PointerStartDrag = Engine::Animator::IdOf("TutorialPointerStartDrag");
    static inline const int PointerEndDrag = Engine::Animator::IdOf("TutorialPointerEndDrag");
    ANIMATION(Air)
    ANIMATION(Attack)
    ANIMATION(Cast)
    ANIMATION(Collect)
    ANIMATION(Deal)
    ANIMATION(Drag)
    ANIMATION(Released)
    ANIMATION(Touched)
    ANIMATION(Defeat)
    ANIMATION(Death)
    ANIMATION(Flip)
    ANIMATION(Hit)
    ANIMATION(Ground)
    ANIMATION(Load)
    ANIMATION(Walk)
    ANIMATION(Shoot)
    ANIMATION(Idle)
    ANIMATION(Merge)
    ANIMATION(Warmup)
    ANIMATION(Spawn)
    ANIMATION(Split)
    ANIMATION(Cooldown)
    ANIMATION(Halt)
    ANIMATION(MonstersInfoBounce)
    ANIMATION(TowerUiStar)
#undef ANIMATION
    static inline const int StateSpeedParameter0 = Engine::Animator::IdOf("StateSpeedMultiplier0");
    static inline const int StateSpeedParameter1 = Engine::Animator::IdOf("StateSpeedMultiplier1");

    /// The number that multiplies the speed of the states of a layer; -1 with a warning when there is no such layer.
    static int GetStateSpeedParameter(int animationLayerIndex);
};

} // namespace Client
