#pragma once

#include "Asset.h"
#include "SceneObject.h"

namespace Engine {

/// Maps everything inside the original to its copy. Only one exists at a time.
class CopyContext {
public:
    CopyContext() : _round(++_lastRound) { }

    void Add(const EngineObject& original, EngineObject& copy);
    /// Null for an object outside of the original.
    EngineObject* Find(const EngineObject& original) const;

private:
    static uint32_t _lastRound;
    uint32_t _round;
};

/// Copies a branch of scene objects in three passes: the objects, then their fields, then their restore hooks.
class Copier {
public:
    enum class Restore { Now, Later };

    /// The copy has no parent and is in no scene yet.
    SceneObject& CopyBranch(const SceneObject& original, Restore restore = Restore::Now);
    /// The copy of an object or component inside the branch.
    EngineObject* CopyOf(const EngineObject& original) const { return _context.Find(original); }

    static DataAsset& CopyAsset(const DataAsset& original);

private:
    SceneObject& CopyObjects(const SceneObject& original);

    CopyContext _context;
    std::vector<std::pair<const Component*, Component*>> _components;
};

} // namespace Engine
