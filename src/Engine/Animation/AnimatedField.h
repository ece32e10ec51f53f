#pragma once

#include "Animations.h"
#include "Engine/Data/FieldPath.h"

namespace Engine {

/// A field that an animator's clips change, with the value that it had before.
class AnimatedField {
public:
    /// Throws a TemplateException when the path leads nowhere.
    AnimatedField(SceneObject& root, const std::string& path);

    /// Whether both are the same field of the same object, whatever their paths.
    bool IsSameAs(const AnimatedField& other) const;

    /// Sets the track that the field follows. Null returns it to its old value once and then leaves it alone.
    void Follow(const AnimationTrack* track);
    /// Whether the track's value at that time is the field's old one.
    bool IsAtRest(float time) const;
    /// Blends from the current value into the track's, over so many seconds. Only numbers and colours blend; other
    /// values change at once.
    void Glide(float time, double now, float seconds);

    /// Sets the field to the track's value at that time. True when it changed.
    bool Show(float time, double now);
    bool ShowDefault() { return Write(nullptr, 0, 0); }

    /// The component that has the field, or none for an object's own fields.
    const Handle<Component>& Owner() const { return _owner; }

private:
    enum class Kind { Position, Rotation, Scale, Active, Enabled, Numbers, Integer, Value };

    static constexpr int AllChannels = -1;

    void ChooseOwnKind(std::string_view name);
    void ChooseKind(const FieldPlace& place);
    bool IsAlive() const;
    // The numbers that the path means.
    int FirstChannel() const { return _channel == AllChannels ? 0 : _channel; }
    int EndOfChannels() const { return _channel == AllChannels ? _count : _channel + 1; }
    /// The track's value for one of the numbers, or the old value without a track.
    float NumberAt(const AnimationTrack* track, float time, int channel, float current) const;

    /// The gap is the part of the way from the old value to the track's that is left: 1 at the start, 0 at the end.
    bool Write(const AnimationTrack* track, float time, float gap);
    void ReadNumbers(float* numbers) const;
    void WriteNumbers(const float* numbers);
    bool WriteValue(const std::shared_ptr<void>& value);

    Handle<SceneObject> _object;
    Handle<Component> _owner;
    Kind _kind = Kind::Value;
    /// The number that the path names: x, y, z or red, green, blue, alpha.
    int _channel = AllChannels;
    int _count = 1;
    void* _value = nullptr;
    const ValueType* _type = nullptr;
    float _defaults[4] = {};
    std::shared_ptr<void> _defaultValue;
    const void* _shown = nullptr;

    const AnimationTrack* _track = nullptr;
    bool _isBack = false;
    float _gaps[4] = {};
    double _glideStart = 0;
    float _glideTime = 0;
};

} // namespace Engine
