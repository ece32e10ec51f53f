/*
 * Reads animation tracks and states from templates and prepares them for playing. A track's text
 * becomes points sorted by time, and curves as well if all of them are numbers or colours. Values
 * of other types are made from the points on first use by ValuesOf. After loading, OnRestored
 * straightens the curves of states that ask for it and fills in missing clip lengths.
 */
#include "Animations.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"
#include "Engine/Data/TemplateBuilder.h"
#include "Engine/Math/Color.h"

#include <algorithm>
#include <charconv>

namespace Engine {

namespace {

std::optional<float> ToNumber(std::string_view text)
{
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be used up: "3px" begins with a number but is none.
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

} // namespace

class AnimationTrackType final : public PlainType<AnimationTrack> {
public:
    void Read(void* value, const TemplateValue& source, TemplateBuilder&) const override
    {
        // Filled aside and moved into place at the end, so an exception leaves the former track as
        // it was.
        AnimationTrack track;
        if (source.IsList)
            throw TemplateException("points like 0:0,0.3:4 are expected");
        std::string_view rest = source.Text;
        while (!rest.empty()) {
            std::string_view text = TakeSegment(rest, ',');
            // Cuts the time off the text: "0.3:4" gives 0.3 and leaves "4". The check for an empty
            // text has to follow this, and MakeCurves relies on it when it looks at the first
            // character.
            const std::optional<float> time = ToNumber(TakeSegment(text, ':'));
            if (!time || text.empty())
                throw TemplateException("\"" + source.Text + "\" has not the form 0:0,0.3:4");
            track._points.push_back({*time, std::string(text)});
        }
        // Stable, so points with the same time stay in the order in which they were written.
        std::stable_sort(
            track._points.begin(), track._points.end(), [](const auto& a, const auto& b) { return a.Time < b.Time; });
        MakeCurves(track);
        *static_cast<AnimationTrack*>(value) = std::move(track);
    }

private:
    // One point that is neither number nor colour leaves the track without curves, and its values
    // jump.
    static void MakeCurves(AnimationTrack& track)
    {
        std::vector<Curve::Key> channels[4];
        for (const AnimationTrack::Point& point : track._points) {
            const std::optional<float> number = ToNumber(point.Text);
            const std::optional<Color> color = point.Text[0] == '#' ? Color::Parse(point.Text) : std::nullopt;
            if (!number && !color)
                return;
            const float values[]
                = {number ? *number : color->R, color ? color->G : 0, color ? color->B : 0, color ? color->A : 0};
            for (size_t i = 0; i < (color ? 4 : 1); ++i)
                channels[i].push_back({point.Time, values[i]});
        }
        // A channel needs a number from each point. Plain numbers fill only the first and give one
        // curve, colours give four.
        for (const auto& channel : channels) {
            if (!channel.empty() && channel.size() == track._points.size())
                track._curves.push_back(Curve::Through(channel));
        }
    }
};

size_t AnimationTrack::PointAt(float time) const
{
    // Finds the first point after the time and steps back by one. With points at 0 and 0.3, a time
    // of 0.2 gives 0 and 0.3 gives 1; a time before the first point also gives 0. An empty track
    // gives 0 too, so callers that use the index need at least one point.
    const auto next = std::upper_bound(
        _points.begin(), _points.end(), time, [](float at, const Point& point) { return at < point.Time; });
    return next == _points.begin() ? 0 : size_t(next - _points.begin() - 1);
}

const std::vector<std::shared_ptr<void>>& AnimationTrack::ValuesOf(const ValueType& type) const
{
    // The cached values belong to the type of the first call, so later calls have to pass the same
    // one.
    if (_values.size() == _points.size())
        return _values;
    TemplateBuilder builder(World::Current().Resources().Templates(), std::make_shared<TemplateSource>());
    for (const Point& point : _points) {
        // The value has an owner before Read can throw. Its deleter refers to the type, which has
        // to outlive the track.
        _values.emplace_back(type.New(), [&type](void* value) { type.Delete(value); });
        type.Read(_values.back().get(), {.Text = point.Text}, builder);
    }
    return _values;
}

void AnimationTrack::Straighten()
{
    for (Curve& curve : _curves)
        curve = Curve::Straight(curve.Keys());
}

DESCRIBE_RECORD(AnimationTransition)
{
    describe.Field("to", &AnimationTransition::To)
        .Field("on", &AnimationTransition::On)
        .Field("is", &AnimationTransition::Is);
}

DESCRIBE_RECORD(AnimationState)
{
    describe.Field("curves", &AnimationState::Curves)
        .Field("events", &AnimationState::Events)
        .Field("length", &AnimationState::Length)
        .Field("loop", &AnimationState::Loop)
        .Field("straight", &AnimationState::IsStraight)
        .Field("blend", &AnimationState::Blend)
        .Field("speed", &AnimationState::Speed)
        .Field("speedBy", &AnimationState::SpeedBy)
        .Field("next", &AnimationState::Next);
}

DESCRIBE_CLASS(Animations)
{
    describe.Field("states", &Animations::_states)
        .Field("secondStates", &Animations::_secondStates)
        .Field("fromAny", &Animations::_fromAny)
        .Field("secondFromAny", &Animations::_secondFromAny);
}

void Animations::OnRestored()
{
    for (States* states : {&_states, &_secondStates}) {
        for (AnimationState& state : states->Values()) {
            if (state.IsStraight) {
                for (AnimationTrack& track : state.Curves.Values())
                    track.Straighten();
            }
            // A length that was given stays, even if points lie beyond it.
            if (state.Length > 0)
                continue;
            // The latest point of all tracks and events ends the clip: curves up to 0.3 and 0.5
            // with an event at 0.7 give 0.7. Without points the length stays 0.
            for (const AnimationTrack& track : state.Curves.Values())
                state.Length = std::max(state.Length, track.Duration());
            state.Length = std::max(state.Length, state.Events.Duration());
        }
    }
}

} // namespace Engine
