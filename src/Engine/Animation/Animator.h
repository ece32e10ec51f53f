#pragma once

#include "AnimatedField.h"
#include "Engine/Core/Component.h"
#include "Engine/Core/Event.h"

#include <map>

namespace Engine {

/// Receives the events of the clips that an animator on the same object plays.
class IAnimationEvents {
public:
    virtual ~IAnimationEvents() = default;
    virtual void OnAnimationEvent(const std::string& name) = 0;
};

/// Plays the states of an Animations asset on its object and everything below it. It resets when it is disabled, not
/// when it is enabled, so a trigger that is set before the enabling counts.
class Animator final : public Component {
    DESCRIBED_CLASS(Animator, Component);

public:
    /// The id of a state or parameter, made from its name.
    static int IdOf(std::string_view name);

    /// Starts a state at a fraction of its length. Does nothing for an unknown state or an inactive animator.
    void Play(int state, int layer = 0, float normalizedTime = 0);
    void Play(std::string_view state, int layer = 0, float normalizedTime = 0)
    {
        Play(IdOf(state), layer, normalizedTime);
    }
    /// Advances by so many seconds and applies the result at once.
    void Evaluate(float seconds);
    /// Shows the first frame of the first states.
    void Rebind();

    /// 0 when there is none.
    int CurrentState(int layer = 0) const;
    /// In clip lengths since the state began; goes on past 1.
    float NormalizedTime(int layer = 0) const;
    /// In seconds.
    float ClipLength(int layer = 0) const;

    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; }
    /// Whether state, time and parameters survive disabling.
    void SetKeepState(bool keep) { _keepState = keep; }
    /// Whether disabling gives the animated fields their original values back.
    void SetWriteDefaults(bool write) { _writeDefaults = write; }

    /// Stays set until a transition uses it.
    void SetTrigger(int id) { _parameters[id] = {1, true}; }
    void ResetTrigger(int id) { _parameters.erase(id); }
    void SetBool(int id, bool value) { _parameters[id] = {float(value), false}; }
    void SetInteger(int id, int value) { _parameters[id] = {float(value), false}; }
    void SetFloat(int id, float value) { _parameters[id] = {value, false}; }

    /// The layer and the state that was entered.
    Event<int, int> OnStateEntered;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Parameter {
        float Value;
        bool IsTrigger;
    };
    struct State {
        int Id;
        const AnimationState* Data;
        std::vector<std::pair<const AnimationTrack*, const AnimatedField*>> Tracks;
    };
    struct Layer {
        std::vector<State> States;
        int Current = -1;
        float Time = 0;
        /// The clip's time up to which events were sent, inclusive.
        float Told = 0;
    };

    struct Moved {
        std::unique_ptr<AnimatedField> Field;
        /// The layer that changes it now; -1 for none.
        int Layer = Unknown;
    };
    static constexpr int Unknown = -2;

    void Bind();
    void BindStates();
    const AnimatedField* FindField(const std::string& path);
    void Reset();
    const State* StateOf(int layer) const;
    void Begin(int layer);
    void Enter(int layer, int state, float normalizedTime);
    void Advance(int layer, float seconds);
    float SpeedOf(const AnimationState& state) const;
    /// Takes the first transition whose condition holds; false when there is none.
    bool FollowTransitions(int layer);
    bool IsOpen(int layer, const AnimationTransition& transition) const;
    int FindState(int layer, int id) const;
    void CallEvents(const AnimationState& state, float from, float to);
    void ChooseTracks(int entered);
    const AnimationTrack* TrackOf(int layer, const AnimatedField& field) const;
    float ClipTime(int layer) const;
    void NoteAnimated(const AnimatedField& field, bool hasChanged);
    void TellAnimated();

    Handle<Animations> _animations;
    float _speed = 1;
    /// Seconds into the first state at which it starts, so that neighbours don't move in step.
    float _start = 0;
    bool _keepState = false;
    bool _writeDefaults = false;

    /// Every field that a state changes.
    std::vector<Moved> _fields;
    std::map<int, Parameter> _parameters;
    Layer _layers[Animations::LayerCount];
    bool _isBound = false;
    /// Seconds, at the animator's own speed.
    double _time = 0;
    /// Whether a frame was drawn since it started.
    bool _wasSeen = false;
    std::vector<Handle<Component>> _animated;
};

} // namespace Engine
