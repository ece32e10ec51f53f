/*
 * Plays the states of an Animations asset on an object and writes their tracks into its fields.
 * Once per frame the runner calls Evaluate, which advances each layer's clip, calls the events
 * passed, follows transitions, shows the fields and finally tells the components that were
 * changed. Entering a state decides anew which layer's track each field follows. States and fields
 * are found once, by Bind, and have to be there before a state can be entered; Reset forgets only
 * parameters and progress.
 */
#include "Animator.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Support/Json/Hasher.h"

#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

/// Seconds in which fields blend into a state without a blend of its own.
constexpr float DefaultBlend = 0.1f;

/// Updates all enabled animators once per frame.
class AnimatorRunner {
public:
    explicit AnimatorRunner(World& world)
    {
        // The callback keeps a pointer to the runner, which therefore must not move while the
        // world runs its phases.
        world.OnPhase(FramePhase::Animators, [this, &world] { Run(world.Clock().DeltaTime()); });
    }

    void Add(Animator& animator) { _animators.emplace_back(animator); }
    void Remove(const Animator& animator)
    {
        // Leaves a gap, since the list may be in use.
        const auto found = std::find(_animators.begin(), _animators.end(), &animator);
        if (found != _animators.end())
            *found = nullptr;
    }

private:
    void Run(float seconds)
    {
        // Animators added during the loop wait for the next frame. Indices stay valid when adding
        // makes the list grow, iterators would not.
        const size_t count = _animators.size();
        for (size_t i = 0; i < count; ++i) {
            if (Animator* animator = _animators[i].Get())
                Guarded(animator, [&] { animator->Evaluate(seconds * animator->Speed()); });
        }
        // Only here, after the loop, are the gaps closed.
        std::erase(_animators, nullptr);
    }

    std::vector<Handle<Animator>> _animators;
};

} // namespace

DESCRIBE_CLASS(Animator)
{
    describe.Field("animations", &Animator::_animations)
        .Field("speed", &Animator::_speed)
        .Field("start", &Animator::_start)
        .Field("keepState", &Animator::_keepState)
        .Field("writeDefaults", &Animator::_writeDefaults);
}

// States and parameters are looked up by this hash of their name, so the same name always gives
// the same id.
int Animator::IdOf(std::string_view name)
{
    return int(Support::Hasher::StringHash(name));
}

void Animator::OnEnable()
{
    World::Current().Part<AnimatorRunner>().Add(*this);
    Bind();
}

void Animator::OnDisable()
{
    World::Current().Part<AnimatorRunner>().Remove(*this);
    if (_writeDefaults) {
        // Writes the old values without changing the tracks that the fields follow, so a kept
        // state shows again after enabling.
        for (const Moved& moved : _fields)
            NoteAnimated(*moved.Field, moved.Field->ShowDefault());
        TellAnimated();
    }
    if (!_keepState)
        Reset();
}

void Animator::Reset()
{
    _parameters.clear();
    for (Layer& layer : _layers)
        layer.Current = -1;
    // Makes ChooseTracks set each field anew, even if the same layer gets it again.
    for (Moved& moved : _fields)
        moved.Layer = Unknown;
    // The first state after a reset appears at once instead of blending in.
    _wasSeen = false;
}

void Animator::Bind()
{
    if (!_animations)
        return;
    // The search for states and fields happens only the first time. Later calls just start layers
    // that have no current state, so a kept state goes on where it was.
    if (!std::exchange(_isBound, true))
        BindStates();
    for (int i = 0; i < Animations::LayerCount; ++i) {
        if (_layers[i].Current < 0 && !_layers[i].States.empty())
            Begin(i);
    }
}

/// Finds the fields of all states. A path that leads nowhere is logged and costs only its tracks.
void Animator::BindStates()
{
    // Remembers failed paths as null too, so a wrong path used by several states is logged once.
    std::map<std::string, const AnimatedField*> found;
    for (int i = 0; i < Animations::LayerCount; ++i) {
        for (const auto& [name, data] : _animations->StatesOf(i)) {
            State state {IdOf(name), &data, {}};
            for (const auto& [path, track] : data.Curves) {
                // An empty track has no point that PointAt could give.
                if (track.Points().empty())
                    continue;
                const auto [entry, isNew] = found.try_emplace(path);
                if (isNew)
                    entry->second = FindField(path);
                // These pointers lead into the Animations asset, whose states must not change
                // while they are in use.
                if (entry->second)
                    state.Tracks.emplace_back(&track, entry->second);
            }
            _layers[i].States.push_back(std::move(state));
        }
    }
}

void Animator::Begin(int layer)
{
    const float length = _layers[layer].States[0].Data->Length;
    // The start is in seconds, while Enter expects a part of the clip: 0.5 in a clip of 2 seconds
    // is 0.25. A clip without a length begins at 0.
    Enter(layer, 0, length > 0 ? _start / length : 0);
}

/// Paths to the same field give the same AnimatedField.
const AnimatedField* Animator::FindField(const std::string& path)
{
    try {
        // Created first and compared afterwards, since different paths such as "position.x" and
        // "position.r" can mean the same field. The one found first is kept, with its old value.
        auto field = std::make_unique<AnimatedField>(Object(), path);
        for (const Moved& moved : _fields) {
            if (moved.Field->IsSameAs(*field))
                return moved.Field.get();
        }
        // Each field has its own allocation, so pointers to it survive when the list grows.
        return _fields.emplace_back(Moved {std::move(field)}).Field.get();
    } catch (const TemplateException& exception) {
        Log::Error(_animations->Path() + ": " + Name() + ": curve \"" + path + "\": " + exception.Message(), this);
        return nullptr;
    }
}

const Animator::State* Animator::StateOf(int layer) const
{
    if (layer < 0 || layer >= Animations::LayerCount || _layers[layer].Current < 0 || !_animations)
        return nullptr;
    return &_layers[layer].States[size_t(_layers[layer].Current)];
}

int Animator::CurrentState(int layer) const
{
    const State* state = StateOf(layer);
    return state ? state->Id : 0;
}

float Animator::NormalizedTime(int layer) const
{
    const State* state = StateOf(layer);
    if (!state)
        return 0;
    // Not wrapped for loops: 2.5 seconds in a loop of 1 second give 2.5. A clip without a length
    // counts as finished, so a transition without a parameter can leave it at once.
    return state->Data->Length > 0 ? _layers[layer].Time / state->Data->Length : 1;
}

float Animator::ClipLength(int layer) const
{
    const State* state = StateOf(layer);
    return state ? state->Data->Length : 0;
}

void Animator::Play(int state, int layer, float normalizedTime)
{
    if (!IsActiveAndEnabled() || !_animations || layer < 0 || layer >= Animations::LayerCount)
        return;
    // Has to come before the search, which needs the states. If the layer had no state yet, its
    // first one is entered here, and OnStateEntered fires for it too.
    Bind();
    const int found = FindState(layer, state);
    if (found >= 0)
        Enter(layer, found, normalizedTime);
}

void Animator::Rebind()
{
    Reset();
    if (IsActiveAndEnabled())
        Bind();
    // Shows the first values right away. With 0 seconds the animator does not count as seen, so a
    // state entered next still does not blend.
    Evaluate(0);
}

void Animator::Enter(int layer, int state, float normalizedTime)
{
    Layer& target = _layers[layer];
    const State& entered = target.States[size_t(state)];
    target.Current = state;
    target.Time = normalizedTime * entered.Data->Length;
    // CallEvents leaves out its start time, so this lies just below the clip's time; otherwise an
    // event at 0 would be skipped on entering at 0.
    target.Told = std::nextafter(target.Time, -INFINITY);
    // Reads the layer's state and time, so both are set by now. Listeners are told last and find
    // the new state complete.
    ChooseTracks(layer);
    OnStateEntered.Fire(layer, entered.Id);
}

/// Chooses the track of each field after a layer has entered a state: the upper layer's if both have one.
void Animator::ChooseTracks(int entered)
{
    const AnimationState& state = *StateOf(entered)->Data;
    for (Moved& moved : _fields) {
        const AnimationTrack* track = nullptr;
        int layer = Animations::LayerCount;
        // Goes from the upper layer down and ends at -1 if no layer has a track for the field.
        while (!track && --layer >= 0)
            track = TrackOf(layer, *moved.Field);
        // The track of another layer has not changed, so a running blend is left alone.
        if (layer != entered && layer == moved.Layer)
            continue;
        moved.Layer = layer;
        AnimatedField& field = *moved.Field;
        field.Follow(track);
        const float time = track ? ClipTime(layer) : 0;
        // A clip that plays once may begin away from the resting values, as when something grows from nothing.
        const bool beginsElsewhere = layer == entered && !state.Loop && !state.Blend && !field.IsAtRest(time);
        if (_wasSeen && !beginsElsewhere)
            field.Glide(time, _time, state.Blend.value_or(DefaultBlend));
        // Without a blend the old value is back before this call returns.
        if (!track)
            NoteAnimated(field, field.Show(0, _time));
    }
}

const AnimationTrack* Animator::TrackOf(int layer, const AnimatedField& field) const
{
    const State* state = StateOf(layer);
    if (!state)
        return nullptr;
    // Comparing pointers is enough, since FindField gives one object per field.
    const auto found = std::find_if(
        state->Tracks.begin(), state->Tracks.end(), [&](const auto& track) { return track.second == &field; });
    return found == state->Tracks.end() ? nullptr : found->first;
}

void Animator::Evaluate(float seconds)
{
    if (!IsActiveAndEnabled() || !_animations)
        return;
    // The animator's own clock for blends. The runner has already multiplied the seconds by the
    // speed, so blends slow down and stop with the clips.
    _time += seconds;
    for (int i = 0; i < Animations::LayerCount; ++i) {
        if (StateOf(i))
            Advance(i, seconds);
    }
    // Taken after all layers have advanced, because transitions and event listeners may have
    // changed states and times.
    float times[Animations::LayerCount];
    for (int i = 0; i < Animations::LayerCount; ++i)
        times[i] = StateOf(i) ? ClipTime(i) : 0;
    // Fields that no state changes any more may still be blending back.
    for (const Moved& moved : _fields)
        NoteAnimated(*moved.Field, moved.Field->Show(moved.Layer >= 0 ? times[moved.Layer] : 0, _time));
    _wasSeen |= seconds > 0;
    TellAnimated();
}

void Animator::Advance(int layer, float seconds)
{
    const AnimationState& state = *StateOf(layer)->Data;
    float& time = _layers[layer].Time;
    time += seconds * SpeedOf(state);
    // Told is moved on before the events run, so a listener that enters another state can set it
    // again without losing that value.
    CallEvents(state, std::exchange(_layers[layer].Told, time), time);
    // Limited, since transitions could form an endless loop.
    for (int steps = 0; steps < 8 && StateOf(layer) && FollowTransitions(layer); ++steps) { }
}

float Animator::SpeedOf(const AnimationState& state) const
{
    // A parameter that was never set leaves the speed as it is, rather than making it 0.
    const auto factor = state.SpeedBy.empty() ? _parameters.end() : _parameters.find(IdOf(state.SpeedBy));
    return factor == _parameters.end() ? state.Speed : state.Speed * factor->second.Value;
}

bool Animator::FollowTransitions(int layer)
{
    // Transitions from any state come before the state's own, and the first open one wins.
    for (const auto* transitions : {&_animations->FromAny(layer), &StateOf(layer)->Data->Next}) {
        for (const AnimationTransition& transition : *transitions) {
            const int next = FindState(layer, IdOf(transition.To));
            if (next < 0 || !IsOpen(layer, transition))
                continue;
            const auto parameter = _parameters.find(IdOf(transition.On));
            const bool isTrigger = parameter != _parameters.end() && parameter->second.IsTrigger;
            // A bool that stays on enters its state only once.
            if (next == _layers[layer].Current && !isTrigger && !transition.On.empty())
                continue;
            // Used up before entering, so a listener of OnStateEntered can set the trigger again.
            if (isTrigger)
                _parameters.erase(parameter);
            Enter(layer, next, 0);
            return true;
        }
    }
    return false;
}

bool Animator::IsOpen(int layer, const AnimationTransition& transition) const
{
    // Without a parameter the way opens at the clip's end, for a loop after its first round.
    if (transition.On.empty())
        return NormalizedTime(layer) >= 1;
    const auto parameter = _parameters.find(IdOf(transition.On));
    // A parameter that is missing counts as 0, so a transition with Is = 0 is open before it is
    // first set.
    return (parameter == _parameters.end() ? 0 : parameter->second.Value) == float(transition.Is);
}

int Animator::FindState(int layer, int id) const
{
    const auto& states = _layers[layer].States;
    const auto found = std::find_if(states.begin(), states.end(), [id](const State& state) { return state.Id == id; });
    return found == states.end() ? -1 : int(found - states.begin());
}

/// Calls the events after the first time up to and including the second, for each round of a loop.
void Animator::CallEvents(const AnimationState& state, float from, float to)
{
    // A clip that stands still or runs backwards calls nothing.
    if (state.Events.Points().empty() || to <= from)
        return;
    const float length = state.Loop && state.Length > 0 ? state.Length : 0;
    // Right after entering at 0 the start lies just below 0 and would give round -1, so it is
    // raised to 0.
    const float firstRound = length > 0 ? std::max(0.f, std::floor(from / length)) : 0;
    const float lastRound = length > 0 ? std::floor(to / length) : 0;
    for (float round = firstRound; round <= lastRound; ++round) {
        for (const AnimationTrack::Point& event : state.Events.Points()) {
            // In a loop of 1 second, going from 0.9 to 2.3 covers rounds 0 to 2. An event at 0.25
            // falls on 0.25, 1.25 and 2.25, and the last two are called.
            const float time = event.Time + round * length;
            if (time <= from || time > to)
                continue;
            for (IAnimationEvents* listener : Object().GetAll<IAnimationEvents>())
                Guarded(this, [&] { listener->OnAnimationEvent(event.Text); });
        }
    }
}

/// The time in the layer's clip.
float Animator::ClipTime(int layer) const
{
    const AnimationState& state = *StateOf(layer)->Data;
    const float time = _layers[layer].Time;
    // A loop wraps its time: 2.5 in a clip of 1 second is 0.5, and -0.25 is 0.75. Other clips run
    // on past their end, where PointAt stays at the last point.
    return state.Loop && state.Length > 0 ? time - std::floor(time / state.Length) * state.Length : time;
}

void Animator::NoteAnimated(const AnimatedField& field, bool hasChanged)
{
    // A component is noted once however many of its fields changed. An object's own fields have no
    // owner and are not noted.
    if (hasChanged && field.Owner() && std::find(_animated.begin(), _animated.end(), field.Owner()) == _animated.end())
        _animated.push_back(field.Owner());
}

void Animator::TellAnimated()
{
    // The size is read anew each round, since a component may cause further changes while it is
    // told and so add to the list.
    for (size_t i = 0; i < _animated.size(); ++i) {
        if (Component* component = _animated[i].Get())
            Guarded(component, [component] { component->OnAnimated(); });
    }
    _animated.clear();
}

} // namespace Engine
