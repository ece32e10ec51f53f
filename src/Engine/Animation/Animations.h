#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Data/Curve.h"
#include "Support/IndexedDictionary.h"

#include <memory>
#include <optional>

namespace Engine {

class ValueType;

/// What one field does over time, written as time:value points: "0:0,0.3:4". Numbers and colours run smoothly from
/// point to point, anything else jumps.
class AnimationTrack {
public:
    using FieldType = class AnimationTrackType;

    struct Point {
        float Time;
        std::string Text;
    };

    const std::vector<Point>& Points() const { return _points; }
    float Duration() const { return _points.empty() ? 0 : _points.back().Time; }

    /// The points as numbers: one curve, or four for colours; none when they are neither.
    const std::vector<Curve>& Curves() const { return _curves; }
    /// Makes them run at an even speed from point to point.
    void Straighten();

    /// The last point up to that time, or the first one.
    size_t PointAt(float time) const;
    /// The points as values of a type, read when they are first asked for.
    const std::vector<std::shared_ptr<void>>& ValuesOf(const ValueType& type) const;

private:
    friend AnimationTrackType;

    std::vector<Point> _points;
    std::vector<Curve> _curves;
    mutable std::vector<std::shared_ptr<void>> _values;
};

/// A way from one state to another. Without a parameter it is taken at the clip's end.
struct AnimationTransition {
    DESCRIBED_RECORD(AnimationTransition);

    std::string To;
    /// The parameter: a bool or int that has to have the value, or a trigger, which is then reset.
    std::string On;
    int Is = 1;
};

/// A state with its clip: fields by their path from the animator's object ("Body.position.y"), and calls by their time.
struct AnimationState {
    DESCRIBED_RECORD(AnimationState);

    Support::IndexedDictionary<std::string, AnimationTrack> Curves;
    AnimationTrack Events;
    /// In seconds; 0 = up to the last point.
    float Length = 0;
    bool Loop = false;
    /// Moves at an even speed from point to point.
    bool IsStraight = false;
    /// Seconds in which the fields blend from their old values. Without it they take a moment, and a clip that plays
    /// once and begins away from the resting values begins there at once.
    std::optional<float> Blend;
    float Speed = 1;
    /// A float parameter that multiplies the speed, or empty.
    std::string SpeedBy;
    std::vector<AnimationTransition> Next;
};

/// The states of an animator, in two layers that run beside each other. A layer begins with its first state.
class Animations final : public DataAsset {
    DESCRIBED_CLASS(Animations, DataAsset);

public:
    using States = Support::IndexedDictionary<std::string, AnimationState>;

    static constexpr int LayerCount = 2;

    const States& StatesOf(int layer) const { return layer == 0 ? _states : _secondStates; }
    /// The transitions that can be taken from every state of the layer.
    const std::vector<AnimationTransition>& FromAny(int layer) const { return layer == 0 ? _fromAny : _secondFromAny; }

protected:
    void OnRestored() override;

private:
    States _states;
    States _secondStates;
    std::vector<AnimationTransition> _fromAny;
    std::vector<AnimationTransition> _secondFromAny;
};

} // namespace Engine
