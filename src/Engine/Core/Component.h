#pragma once

#include "Handle.h"

namespace Engine {

class Routine;
class SceneObject;
class StartedRoutine;

/// The base of everything that gives a scene object its looks or behaviour.
///
/// Its life: constructed, fields filled, OnRestored, OnWake, OnEnable, OnStart, OnFrame every frame, OnDisable,
/// OnDestroy. Code may configure it before it wakes: copies under an inactive parent haven't woken yet.
class Component : public EngineObject {
    DESCRIBED_CLASS(Component, EngineObject);

public:
    /// The object that the component is part of, for as long as it lives.
    SceneObject& Object() const;

    const std::string& Name() const override;
    void SetName(std::string name) override;

    /// The component's own switch.
    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool enabled);
    /// Whether it is switched on and its object is active in the hierarchy.
    bool IsActiveAndEnabled() const;
    bool IsAwake() const { return _isAwake; }

    /// Runs the routine's first step at once and one step in each later frame. It ends for good when the object becomes
    /// inactive or the component is destroyed. On an inactive object nothing starts, which is logged.
    StartedRoutine StartRoutine(Routine routine);
    void StopAllRoutines();

protected:
    /// Once, when the object first becomes active, even when the component is switched off.
    virtual void OnWake() { }
    virtual void OnEnable() { }
    /// Once, before the first frame step.
    virtual void OnStart() { }
    /// Once per frame while the component is enabled.
    virtual void OnFrame() { }
    virtual void OnDisable() { }
    virtual void OnDestroy() { }

    /// A template file has set this field. When fields contradict each other, the last one set counts.
    virtual void OnFieldRead(const void*) { }
    /// After a template or a copy has filled the fields, before any wake.
    virtual void OnRestored() { }

    /// After an animation has written the fields.
    virtual void OnAnimated() { }

    /// For the engine's own components, which must work on objects that never woke: called when the component was added
    /// to its object, and before it is taken from an object that stays.
    virtual void OnAttached() { }
    virtual void OnDetached() { }

    virtual void OnPause(bool) { }
    virtual void OnFocus(bool) { }
    virtual void OnQuit() { }

private:
    friend SceneObject;
    friend class Animator;
    friend class Life;
    friend class World;
    friend class Copier;
    friend class TemplateBuilder;

    SceneObject* _object = nullptr;
    bool _isEnabled = true;
    bool _isAwake = false;
    /// Whether OnEnable was called last, not OnDisable.
    bool _isLive = false;
    bool _hasStarted = false;
    bool _hasRoutines = false;
    /// Whether the running activation will enable it after all have woken.
    bool _awaitsEnable = false;
    /// The round of frame steps in which it was enabled; its own steps begin with the next one.
    uint32_t _enabledInRound = 0;
};

} // namespace Engine
