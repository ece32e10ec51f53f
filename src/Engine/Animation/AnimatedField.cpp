/*
 * Finds one field by its path, remembers the value that it had, and writes a track's values into
 * it. Except for Kind::Value, which copies whole values, each kind is read and written as up to
 * four floats, so one blending code serves them all. Follow sets the track, Glide may then start a
 * blend towards it, and Show writes the result for a given time. Glide has to come after Follow,
 * which ends any running blend.
 */
#include "AnimatedField.h"

#include "Engine/Core/Copier.h"
#include "Engine/Data/ValueTypes.h"
#include "Engine/Math/Color.h"

#include <algorithm>
#include <cstring>

namespace Engine {

namespace {

constexpr std::string_view ChannelNames[] = {"x", "y", "z", "w", "r", "g", "b", "a"};

int ChannelOf(std::string_view name)
{
    const auto found = std::find(std::begin(ChannelNames), std::end(ChannelNames), name);
    if (found == std::end(ChannelNames))
        throw TemplateException("there is no such field");
    // Coordinates and colours share their numbers: "g" is at index 5, and 5 % 4 = 1 is also "y".
    return int(found - std::begin(ChannelNames)) % 4;
}

} // namespace

AnimatedField::AnimatedField(SceneObject& root, const std::string& path)
{
    const FieldPlace place = FindField(root, path);
    _object = place.Object;
    _owner = place.Owner;
    _value = place.Value;
    _type = place.Type;
    // Without a type the path names one of the object's own fields, and Rest holds that name.
    if (_type)
        ChooseKind(place);
    else
        ChooseOwnKind(place.Rest);

    // The old value is taken here, so the field has to be created before a clip moves it.
    if (_kind != Kind::Value) {
        ReadNumbers(_defaults);
        return;
    }
    // A void pointer knows no destructor, so the deleter carries the type that made the value.
    _defaultValue = {_type->New(), [type = _type](void* value) { type->Delete(value); }};
    _type->Copy(_defaultValue.get(), _value, CopyContext());
}

void AnimatedField::ChooseOwnKind(std::string_view path)
{
    // Cuts the name off the path: "position.x" gives "position" and leaves "x" for the channel.
    const std::string_view name = TakeSegment(path, '.');
    _count = name == "active" ? 1 : 3;
    _kind = name == "position" ? Kind::Position
        : name == "rotation"   ? Kind::Rotation
        : name == "scale"      ? Kind::Scale
        : name == "active"     ? Kind::Active
                               : throw TemplateException("this field can't be animated");
    // Without a channel "rotation" means number 2, the angle about z.
    if (!path.empty())
        _channel = ChannelOf(path);
    else if (_kind == Kind::Rotation)
        _channel = 2;
    // A single curve sets all numbers alike, which would put x, y and z at the same value.
    if (_kind == Kind::Position && _channel == AllChannels)
        throw TemplateException("a position is animated by its parts: position.x");
}

void AnimatedField::ChooseKind(const FieldPlace& place)
{
    const std::pair<const ValueType*, int> numbers[] = {{&TypeOf<float>(), 1}, {&TypeOf<Vector2>(), 2},
        {&TypeOf<Vector3>(), 3}, {&TypeOf<Vector4>(), 4}, {&TypeOf<Color>(), 4}};
    for (const auto& [type, count] : numbers) {
        if (_type != type)
            continue;
        _kind = Kind::Numbers;
        _count = count;
        if (!place.Rest.empty())
            _channel = ChannelOf(place.Rest);
        // "z" on a Vector2 is channel 2 of 2 numbers. The loop is left for the exception below, as
        // Rest is not empty then.
        if (_channel >= _count)
            break;
        return;
    }
    if (!place.Rest.empty())
        throw TemplateException("there is no such field");
    // The enabled flag is recognized by its address, because it is set through SetEnabled instead
    // of being written directly. Other bools remain Kind::Value.
    if (_type == &TypeOf<int>())
        _kind = Kind::Integer;
    else if (_type == &TypeOf<bool>() && _owner
        && FindField(static_cast<EngineObject&>(*_owner), "enabled").Value == _value)
        _kind = Kind::Enabled;
}

// Writes up to four floats, so the caller has to provide room for that many. Kind::Value leaves
// them untouched.
void AnimatedField::ReadNumbers(float* numbers) const
{
    const auto take = [numbers](Vector3 vector) { std::memcpy(numbers, &vector, sizeof vector); };
    switch (_kind) {
    case Kind::Position:
        return take(_object->LocalPosition());
    case Kind::Scale:
        return take(_object->LocalScale());
    case Kind::Rotation:
        return take(_object->LocalEulerAngles());
    case Kind::Active:
        numbers[0] = _object->IsActiveSelf();
        return;
    case Kind::Enabled:
        numbers[0] = _owner->IsEnabled();
        return;
    case Kind::Integer:
        numbers[0] = float(*static_cast<int*>(_value));
        return;
    case Kind::Numbers:
        std::memcpy(numbers, _value, size_t(_count) * sizeof(float));
        return;
    case Kind::Value:
        return;
    }
}

void AnimatedField::WriteNumbers(const float* numbers)
{
    switch (_kind) {
    case Kind::Position:
        _object->SetLocalPosition({numbers[0], numbers[1], numbers[2]});
        break;
    case Kind::Scale:
        _object->SetLocalScale({numbers[0], numbers[1], numbers[2]});
        break;
    case Kind::Rotation:
        _object->SetLocalEulerAngles({numbers[0], numbers[1], numbers[2]});
        break;
    case Kind::Active:
        _object->SetActive(numbers[0] != 0);
        break;
    case Kind::Enabled:
        _owner->SetEnabled(numbers[0] != 0);
        break;
    case Kind::Integer:
        *static_cast<int*>(_value) = int(std::lround(numbers[0]));
        break;
    case Kind::Numbers:
        std::memcpy(_value, numbers, size_t(_count) * sizeof(float));
        break;
    case Kind::Value:
        break;
    }
}

bool AnimatedField::WriteValue(const std::shared_ptr<void>& value)
{
    // The same pointer means that the same point is still showing, so the copy is saved. A value
    // set from elsewhere therefore stays until the track reaches another point.
    if (_shown == value.get())
        return false;
    _shown = value.get();
    _type->Copy(_value, value.get(), CopyContext());
    return true;
}

bool AnimatedField::IsSameAs(const AnimatedField& other) const
{
    return _object == other._object && _owner == other._owner && _kind == other._kind && _value == other._value
        && _channel == other._channel;
}

bool AnimatedField::IsAlive() const
{
    // The value of a typed field lies inside its component, so the pointer must not be used once
    // that component is gone.
    return _object && (!_type || _owner);
}

float AnimatedField::NumberAt(const AnimationTrack* track, float time, int channel, float current) const
{
    if (!track)
        return _defaults[channel];
    // "true" is no number and makes no curve, so the text of the point itself decides; any other
    // text means 0.
    if (_kind == Kind::Active || _kind == Kind::Enabled)
        return track->Points()[track->PointAt(time)].Text == "true";
    // A single curve sets all numbers alike, except for a scale's depth.
    const std::vector<Curve>& curves = track->Curves();
    if (curves.empty() || (_kind == Kind::Scale && _channel == AllChannels && channel == 2))
        return current;
    // A field with all channels takes the curve of the same index, or the last one there is: with
    // one curve, channels 0 to 2 all use curve 0. A path that names one channel uses the first
    // curve.
    return curves[_channel == AllChannels ? std::min(size_t(channel), curves.size() - 1) : 0].Evaluate(time);
}

void AnimatedField::Follow(const AnimationTrack* track)
{
    _track = track;
    _isBack = false;
    // Without a glide time Show goes straight to the track's value.
    _glideTime = 0;
}

bool AnimatedField::IsAtRest(float time) const
{
    for (int i = FirstChannel(); i < EndOfChannels(); ++i) {
        const float rest = _defaults[i];
        // The old value is also passed as the current one, so numbers that the track leaves alone
        // count as resting.
        if (std::abs(NumberAt(_track, time, i, rest) - rest) > 1e-3f)
            return false;
    }
    return true;
}

void AnimatedField::Glide(float time, double now, float seconds)
{
    const bool canGlide
        = _kind == Kind::Position || _kind == Kind::Rotation || _kind == Kind::Scale || _kind == Kind::Numbers;
    if (!canGlide || !IsAlive())
        return;
    ReadNumbers(_gaps);
    for (int i = FirstChannel(); i < EndOfChannels(); ++i) {
        // What is left is the distance from the track to the field: a field at 10 and a track at 4
        // give 6, which Show adds to the track in shrinking parts.
        _gaps[i] -= NumberAt(_track, time, i, _gaps[i]);
        // The shorter way round.
        if (_kind == Kind::Rotation)
            _gaps[i] = std::remainder(_gaps[i], 360.f);
    }
    _glideStart = now;
    _glideTime = seconds;
}

bool AnimatedField::Show(float time, double now)
{
    if (!_track && _isBack)
        return false;
    const float phase = _glideTime > 0 ? float((now - _glideStart) / _glideTime) : 1;
    // Once the blend is over, a field without a track is written this last time, and later calls
    // return early.
    _isBack = phase >= 1;
    // The gap closes with a soft start and end: at a phase of 0.25 it is 1 - 0.0625 * 2.5 = 0.84,
    // at 0.5 it is 0.5.
    return Write(_track, time, phase < 1 ? 1 - phase * phase * (3 - 2 * phase) : 0);
}

bool AnimatedField::Write(const AnimationTrack* track, float time, float gap)
{
    if (!IsAlive())
        return false;
    if (_kind == Kind::Value)
        return WriteValue(track ? track->ValuesOf(*_type)[track->PointAt(time)] : _defaultValue);
    float numbers[4] = {};
    // Numbers outside the path's channels are written back as they were read, so "position.x"
    // leaves y and z alone.
    ReadNumbers(numbers);
    bool hasChanged = false;
    for (int i = FirstChannel(); i < EndOfChannels(); ++i) {
        const float former = std::exchange(numbers[i], NumberAt(track, time, i, numbers[i]) + _gaps[i] * gap);
        hasChanged |= numbers[i] != former;
    }
    if (hasChanged)
        WriteNumbers(numbers);
    return hasChanged;
}

} // namespace Engine
