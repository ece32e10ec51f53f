#pragma once

#include "AnimatedField.h"
#include "Engine/Core/Component.h"
#include "Engine/Core/Event.h"

#include <map>

namespace Engine {

/// Hears the events of the clips that an animator on the same object plays.
class IAnimationEvents {
public:
    virtual ~IAnimationEvents() = default;
    virtual void OnAnimationEvent(const std::string& name) = 0;
};

/// Plays the states of an Animations asset on its object and everything below it. Being disabled resets it, so triggers
/// that are set before it is enabled count.
class Animator final : public Component {
    DESCRIBED_CLASS(Animator, Component);

public:
    /// States and parameters are known by ids, which are made from their names.
    static int IdOf(std::string_view name);

    /// Begins a state at a part of its length. An unknown one and an inactive animator change nothing.
    void Play(int state, int layer = 0, float normalizedTime = 0);
    void Play(std::string_view state, int layer = 0, float normalizedTime = 0)
    {
        Play(IdOf(state), layer, normalizedTime);
    }
    /// Moves on by so many seconds and shows the result at once.
    void Evaluate(float seconds);
    /// Shows the first frame of the first states.
    void Rebind();

    /// 0 when there is none.
    int CurrentState(int layer = 0) const;
    /// Counts on past 1.
    float NormalizedTime(int layer = 0) const;
    /// In seconds.
    float ClipLength(int layer = 0) const;

    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; }
    /// Keeps the state, the time and the parameters when it is disabled.
    void SetKeepState(bool keep) { _keepState = keep; }
    /// Gives the animated fields the values that they had at first when it is disabled.
    void SetWriteDefaults(bool write) { _writeDefaults = write; }

    /// Counts until a transition uses it up.
    void SetTrigger(int id) { _parameters[id] = {1, true}; }
    void ResetTrigger(int id) { _parameters.erase(id); }
    void SetBool(int id, bool value) { _parameters[id] = {float(value), false}; }
    void SetInteger(int id, int value) { _parameters[id] = {float(value), false}; }
    void SetFloat(int id, float value) { _parameters[id] = {value, false}; }

    /// Tells the layer and the state that it has entered.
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
        /// Up to where its events have been called, that moment included.
        float Told = 0;
    };

    struct Moved {
        std::unique_ptr<AnimatedField> Field;
        /// The one that moves it now; -1 when none does.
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
    /// Takes the first open transition; false when none is.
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
    /// How many seconds into its first states it begins, so that neighbours don't move alike.
    float _start = 0;
    bool _keepState = false;
    bool _writeDefaults = false;

    /// All that its states move.
    std::vector<Moved> _fields;
    std::map<int, Parameter> _parameters;
    Layer _layers[Animations::LayerCount];
    bool _isBound = false;
    /// In its own seconds.
    double _time = 0;
    /// Whether a frame has shown it since it began.
    bool _wasSeen = false;
    std::vector<Handle<Component>> _animated;
};

} // namespace Engine
