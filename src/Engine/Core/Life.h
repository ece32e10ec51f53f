#pragma once

#include "SceneObject.h"

#include <memory>

namespace Engine {

/// Decides when components wake, are enabled, start, are stepped, disabled and destroyed. The engine's own; everybody
/// else uses scene objects and components.
///
/// Two laws hold everywhere in here. Any callback may change or destroy anything, so what was true before a call is
/// asked again after it. And the memory of destroyed things stays until the end of the frame, so plain pointers in the
/// lists below stay readable until then.
class Life {
public:
    Life();
    ~Life();

    static Life& Current();

    /// Brings a branch in line with its active flags: what became active wakes and is enabled, what became inactive is
    /// disabled.
    void RefreshActive(SceneObject& branch);
    /// Wakes the objects of a loaded scene, all of them before any is enabled.
    void Enter(const std::vector<SceneObject*>& roots);
    /// Brings one component in line with its switch and its object.
    void RefreshEnabled(Component& component);
    /// Wakes and enables a component that was added to an active object.
    void WakeAdded(Component& component);

    void RunSteps();

    void DestroyLater(EngineObject& object);
    void DestroyNow(EngineObject& object);
    /// Destroys what was marked for it.
    void Sweep();
    /// Keeps the memory of something destroyed until the end of the frame.
    void Bury(std::unique_ptr<EngineObject> object) { _destroyed.push_back(std::move(object)); }
    /// Makes every handle into the branch empty.
    static void Retire(SceneObject& branch);
    /// Frees the memory of what is destroyed. Only when no callback runs.
    void FreeDestroyed();

private:
    void CollectChanging(SceneObject& branch, bool isActive);
    void Activate(size_t first);
    void Deactivate(size_t first);
    void Wake(Component& component);
    void DestroyObject(SceneObject& object);
    void DestroyComponent(Component& component);
    void TellDestroyed(SceneObject& branch);
    void TellDestroyed(Component& component);

    /// Components whose state changes, of all activations under way; each one uses the part that it added.
    std::vector<Component*> _changing;
    std::vector<Component*> _toStart;
    /// All that have frame steps, in the order in which they woke.
    std::vector<Component*> _stepped;
    bool _isStepping = false;
    uint32_t _round = 0;

    std::vector<Handle<EngineObject>> _doomed;
    std::vector<std::unique_ptr<EngineObject>> _destroyed;
};

} // namespace Engine
