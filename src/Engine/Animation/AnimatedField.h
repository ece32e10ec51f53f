#pragma once

#include "Animations.h"
#include "Engine/Data/FieldPath.h"

namespace Engine {

/// A field that the clips of one animator move, and what it was before.
class AnimatedField {
public:
    /// Throws a TemplateException when the path leads nowhere.
    AnimatedField(SceneObject& root, const std::string& path);

    /// Gives the field its value at that time. True when it changed.
    bool Show(const AnimationTrack& track, float time);
    bool ShowDefault();

    /// The component that has the field, or none for an object's own fields.
    const Handle<Component>& Owner() const { return _owner; }

private:
    enum class Kind { Position, Rotation, Scale, Active, Enabled, Numbers, Integer, Value };

    static constexpr int AllChannels = -1;

    void ChooseOwnKind(std::string_view name);
    void ChooseKind(const FieldPlace& place);
    void ReadNumbers(float* numbers) const;
    bool WriteNumbers(const float* numbers);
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
};

} // namespace Engine
