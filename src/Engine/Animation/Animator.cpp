#include "Animator.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Support/Json/Hasher.h"

#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

/// Moves all enabled animators once per frame.
class AnimatorRunner {
public:
    explicit AnimatorRunner(World& world)
    {
        world.OnPhase(FramePhase::Animators, [this, &world] { Run(world.Clock().DeltaTime()); });
    }

    void Add(Animator& animator) { _animators.emplace_back(animator); }
    void Remove(const Animator& animator)
    {
        // A gap, since this may happen on the way through the list.
        const auto found = std::find(_animators.begin(), _animators.end(), &animator);
        if (found != _animators.end())
            *found = nullptr;
    }

private:
    void Run(float seconds)
    {
        const size_t count = _animators.size();
        for (size_t i = 0; i < count; ++i) {
            if (Animator* animator = _animators[i].Get())
                Guarded(animator, [&] { animator->Evaluate(seconds * animator->Speed()); });
        }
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
        for (const Layer& layer : _layers) {
            for (AnimatedField* field : layer.Fields)
                NoteAnimated(*field, field->ShowDefault());
        }
        TellAnimated();
    }
    if (_keepState)
        return;
    _parameters.clear();
    for (Layer& layer : _layers)
        layer.Current = -1;
}

/// Finds the fields of all states once; a path that leads nowhere is logged and costs that track.
void Animator::Bind()
{
    if (!_animations)
        return;
    if (!std::exchange(_isBound, true)) {
        for (int i = 0; i < Animations::LayerCount; ++i) {
            for (const auto& [name, data] : _animations->StatesOf(i)) {
                State state {IdOf(name), &data, {}};
                for (const auto& [path, track] : data.Curves) {
                    AnimatedField* field = track.Points().empty() ? nullptr : FindField(path);
                    if (!field)
                        continue;
                    state.Tracks.emplace_back(&track, field);
                    auto& fields = _layers[i].Fields;
                    if (std::find(fields.begin(), fields.end(), field) == fields.end())
                        fields.push_back(field);
                }
                _layers[i].States.push_back(std::move(state));
            }
        }
    }
    for (int i = 0; i < Animations::LayerCount; ++i) {
        if (_layers[i].Current < 0 && !_layers[i].States.empty())
            Begin(i);
    }
}

void Animator::Begin(int layer)
{
    const float length = _layers[layer].States[0].Data->Length;
    Enter(layer, 0, length > 0 ? _start / length : 0);
}

AnimatedField* Animator::FindField(const std::string& path)
{
    const auto [entry, isNew] = _fields.try_emplace(path);
    if (!isNew)
        return entry->second.get();
    try {
        entry->second = std::make_unique<AnimatedField>(Object(), path);
    } catch (const TemplateException& exception) {
        Log::Error(_animations->Path() + ": " + Name() + ": curve \"" + path + "\": " + exception.Message(), this);
    }
    return entry->second.get();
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
    Bind();
    const int found = FindState(layer, state);
    if (found >= 0)
        Enter(layer, found, normalizedTime);
}

void Animator::Rebind()
{
    for (Layer& layer : _layers)
        layer.Current = -1;
    _parameters.clear();
    if (IsActiveAndEnabled())
        Bind();
    Evaluate(0);
}

void Animator::Enter(int layer, int state, float normalizedTime)
{
    Layer& target = _layers[layer];
    const State& entered = target.States[size_t(state)];
    target.Current = state;
    target.Time = normalizedTime * entered.Data->Length;
    target.Told = std::nextafter(target.Time, -INFINITY);
    // What only the other states move goes back to where it was.
    for (AnimatedField* field : target.Fields) {
        const bool isMoved = std::any_of(
            entered.Tracks.begin(), entered.Tracks.end(), [field](const auto& track) { return track.second == field; });
        if (!isMoved)
            NoteAnimated(*field, field->ShowDefault());
    }
    OnStateEntered.Fire(layer, entered.Id);
}

void Animator::Evaluate(float seconds)
{
    if (!IsActiveAndEnabled() || !_animations)
        return;
    for (int i = 0; i < Animations::LayerCount; ++i) {
        if (StateOf(i))
            Advance(i, seconds);
    }
    for (const Layer& layer : _layers)
        Show(layer);
    TellAnimated();
}

void Animator::Advance(int layer, float seconds)
{
    const AnimationState& state = *StateOf(layer)->Data;
    float& time = _layers[layer].Time;
    time += seconds * SpeedOf(state);
    CallEvents(state, std::exchange(_layers[layer].Told, time), time);
    // A ring of open transitions must not hold up the frame.
    for (int steps = 0; steps < 8 && StateOf(layer) && FollowTransitions(layer); ++steps) { }
}

float Animator::SpeedOf(const AnimationState& state) const
{
    const auto factor = state.SpeedBy.empty() ? _parameters.end() : _parameters.find(IdOf(state.SpeedBy));
    return factor == _parameters.end() ? state.Speed : state.Speed * factor->second.Value;
}

bool Animator::FollowTransitions(int layer)
{
    for (const auto* transitions : {&_animations->FromAny(layer), &StateOf(layer)->Data->Next}) {
        for (const AnimationTransition& transition : *transitions) {
            const int next = FindState(layer, IdOf(transition.To));
            if (next < 0 || !IsOpen(layer, transition))
                continue;
            const auto parameter = _parameters.find(IdOf(transition.On));
            const bool isTrigger = parameter != _parameters.end() && parameter->second.IsTrigger;
            // A bool that stays on leads into a state once.
            if (next == _layers[layer].Current && !isTrigger && !transition.On.empty())
                continue;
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
    if (transition.On.empty())
        return NormalizedTime(layer) >= 1;
    const auto parameter = _parameters.find(IdOf(transition.On));
    return (parameter == _parameters.end() ? 0 : parameter->second.Value) == float(transition.Is);
}

int Animator::FindState(int layer, int id) const
{
    const auto& states = _layers[layer].States;
    const auto found = std::find_if(states.begin(), states.end(), [id](const State& state) { return state.Id == id; });
    return found == states.end() ? -1 : int(found - states.begin());
}

/// Calls what lies between the two times, in every round of a loop; the first is left out, the second is not.
void Animator::CallEvents(const AnimationState& state, float from, float to)
{
    if (state.Events.Points().empty() || to <= from)
        return;
    const float length = state.Loop && state.Length > 0 ? state.Length : 0;
    const float firstRound = length > 0 ? std::max(0.f, std::floor(from / length)) : 0;
    const float lastRound = length > 0 ? std::floor(to / length) : 0;
    for (float round = firstRound; round <= lastRound; ++round) {
        for (const AnimationTrack::Point& event : state.Events.Points()) {
            const float time = event.Time + round * length;
            if (time <= from || time > to)
                continue;
            for (IAnimationEvents* listener : Object().GetAll<IAnimationEvents>())
                Guarded(this, [&] { listener->OnAnimationEvent(event.Text); });
        }
    }
}

void Animator::Show(const Layer& layer)
{
    if (layer.Current < 0)
        return;
    const State& state = layer.States[size_t(layer.Current)];
    const float length = state.Data->Length;
    const bool repeats = state.Data->Loop && length > 0;
    const float time = repeats ? layer.Time - std::floor(layer.Time / length) * length : layer.Time;
    for (const auto& [track, field] : state.Tracks)
        NoteAnimated(*field, field->Show(*track, time));
}

void Animator::NoteAnimated(const AnimatedField& field, bool hasChanged)
{
    if (hasChanged && field.Owner() && std::find(_animated.begin(), _animated.end(), field.Owner()) == _animated.end())
        _animated.push_back(field.Owner());
}

void Animator::TellAnimated()
{
    for (size_t i = 0; i < _animated.size(); ++i) {
        if (Component* component = _animated[i].Get())
            Guarded(component, [component] { component->OnAnimated(); });
    }
    _animated.clear();
}

} // namespace Engine
