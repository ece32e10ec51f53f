#pragma once

#include "SceneObject.h"

#include <memory>

namespace Engine {

/// Decides when components wake, are enabled, start, are stepped, disabled and destroyed. Internal to the engine.
///
/// Two rules hold in this class. Any callback may change or destroy anything, so conditions are checked again after
/// each call. And the memory of destroyed objects stays valid until the end of the frame, so the lists below may hold
/// plain pointers.
class Life {
public:
    Life();
    ~Life();

    static Life& Current();

    /// Applies the branch's active flags: objects that became active wake and are enabled, objects that became inactive
    /// are disabled.
    void RefreshActive(SceneObject& branch);
    /// Wakes the objects of a loaded scene, all of them before any is enabled.
    void Enter(const std::vector<SceneObject*>& roots);
    /// Enables or disables one component by its own switch and its object's.
    void RefreshEnabled(Component& component);
    /// Wakes and enables a component that was added to an active object.
    void WakeAdded(Component& component);

    void RunSteps();

    void DestroyLater(EngineObject& object);
    void DestroyNow(EngineObject& object);
    /// Destroys what Destroy has marked.
    void Sweep();
    /// Keeps a destroyed object's memory until the end of the frame.
    void Bury(std::unique_ptr<EngineObject> object) { _destroyed.push_back(std::move(object)); }
    /// Makes every handle into the branch empty.
    static void Retire(SceneObject& branch);
    /// Frees the memory of destroyed objects. Must not be called from a callback.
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

    /// Components whose state is changing, of all nested activations; each activation uses the part that it added.
    std::vector<Component*> _changing;
    std::vector<Component*> _toStart;
    /// Components with frame steps, in the order in which they woke.
    std::vector<Component*> _stepped;
    bool _isStepping = false;
    uint32_t _round = 0;

    std::vector<Handle<EngineObject>> _doomed;
    std::vector<std::unique_ptr<EngineObject>> _destroyed;
};

} // namespace Engine
