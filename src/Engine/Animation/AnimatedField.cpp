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
    if (_type)
        ChooseKind(place);
    else
        ChooseOwnKind(place.Rest);

    if (_kind != Kind::Value) {
        ReadNumbers(_defaults);
        return;
    }
    _defaultValue = {_type->New(), [type = _type](void* value) { type->Delete(value); }};
    _type->Copy(_defaultValue.get(), _value, CopyContext());
}

void AnimatedField::ChooseOwnKind(std::string_view path)
{
    const std::string_view name = TakeSegment(path, '.');
    _count = name == "active" ? 1 : 3;
    _kind = name == "position" ? Kind::Position
        : name == "rotation"   ? Kind::Rotation
        : name == "scale"      ? Kind::Scale
        : name == "active"     ? Kind::Active
                               : throw TemplateException("this field can't be animated");
    if (!path.empty())
        _channel = ChannelOf(path);
    else if (_kind == Kind::Rotation)
        _channel = 2;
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
        if (_channel >= _count)
            break;
        return;
    }
    if (!place.Rest.empty())
        throw TemplateException("there is no such field");
    if (_type == &TypeOf<int>())
        _kind = Kind::Integer;
    else if (_type == &TypeOf<bool>() && _owner
        && FindField(static_cast<EngineObject&>(*_owner), "enabled").Value == _value)
        _kind = Kind::Enabled;
}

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

bool AnimatedField::WriteNumbers(const float* numbers)
{
    float current[4] = {};
    ReadNumbers(current);
    if (std::equal(numbers, numbers + _count, current))
        return false;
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
    return true;
}

bool AnimatedField::WriteValue(const std::shared_ptr<void>& value)
{
    if (_shown == value.get())
        return false;
    _shown = value.get();
    _type->Copy(_value, value.get(), CopyContext());
    return true;
}

bool AnimatedField::Show(const AnimationTrack& track, float time)
{
    if (!_object || (_type && !_owner))
        return false;
    const auto& points = track.Points();
    const auto next = std::upper_bound(
        points.begin(), points.end(), time, [](float at, const auto& point) { return at < point.Time; });
    const size_t current = next == points.begin() ? 0 : size_t(next - points.begin() - 1);
    if (_kind == Kind::Value)
        return WriteValue(track.ValuesOf(*_type)[current]);

    float numbers[4] = {};
    ReadNumbers(numbers);
    if (_kind == Kind::Active || _kind == Kind::Enabled) {
        numbers[0] = points[current].Text == "true";
        return WriteNumbers(numbers);
    }
    const std::vector<Curve>& curves = track.Curves();
    if (curves.empty())
        return false;
    if (_channel != AllChannels) {
        numbers[_channel] = curves[0].Evaluate(time);
        return WriteNumbers(numbers);
    }
    // A single curve moves all numbers alike, but a scale keeps its depth.
    const int count = _kind == Kind::Scale ? 2 : _count;
    for (int i = 0; i < count; ++i)
        numbers[i] = curves[std::min(size_t(i), curves.size() - 1)].Evaluate(time);
    return WriteNumbers(numbers);
}

bool AnimatedField::ShowDefault()
{
    if (!_object || (_type && !_owner))
        return false;
    if (_kind == Kind::Value)
        return WriteValue(_defaultValue);
    float numbers[4] = {};
    ReadNumbers(numbers);
    for (int i = 0; i < _count; ++i) {
        if (_channel == AllChannels || _channel == i)
            numbers[i] = _defaults[i];
    }
    return WriteNumbers(numbers);
}

} // namespace Engine
