#pragma once

#include "Animations.h"
#include "Engine/Data/FieldPath.h"

namespace Engine {

/// A field that the clips of one animator move, and what it was before.
class AnimatedField {
public:
    /// Throws a TemplateException when the path leads nowhere.
    AnimatedField(SceneObject& root, const std::string& path);

    /// Whether both are the same field of the same object, whatever their paths.
    bool IsSameAs(const AnimatedField& other) const;

    /// From now on that track moves it. Null leads it back to what it was before, and then leaves it alone.
    void Follow(const AnimationTrack* track);
    /// Whether the track has it at that time where it was before.
    bool IsAtRest(float time) const;
    /// Lets it glide over from where it is to where the track moves it, within so many seconds from now. Only numbers
    /// and colours do; anything else changes at once.
    void Glide(float time, double now, float seconds);

    /// Gives the field its value at that time of the track. True when it changed.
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
    /// What the track makes of one of the numbers, or what it was before.
    float NumberAt(const AnimationTrack* track, float time, int channel, float current) const;

    /// So much of the gap between where it was and the track is left.
    bool Write(const AnimationTrack* track, float time, float gap);
    void ReadNumbers(float* numbers) const;
    void WriteNumbers(const float* numbers);
    bool WriteValue(const std::shared_ptr<void>& value);

    Handle<SceneObject> _object;
    Handle<Component> _owner;
    Kind _kind = Kind::Value;
    /// Which of several numbers is meant: x, y, z or red, green, blue, alpha.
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
