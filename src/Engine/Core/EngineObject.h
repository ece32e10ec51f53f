#pragma once

#include "Described.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Engine {

class HandleBase;

/// What a Handle can point to: scene objects, components and assets. Each lives until its owner destroys it; its memory
/// stays valid until the end of that frame.
class EngineObject {
public:
    EngineObject();
    virtual ~EngineObject();
    EngineObject(const EngineObject&) = delete;
    EngineObject& operator=(const EngineObject&) = delete;

    /// Never 0, and never reused in a run.
    int Id() const { return _id; }

    /// For a component, its object's name.
    virtual const std::string& Name() const { return _name; }
    virtual void SetName(std::string name) { _name = std::move(name); }

    virtual const ClassInfo& GetClass() const = 0;

    /// False from the moment of its destruction, even while its own code is still running.
    bool IsAlive() const { return _slot != 0; }

    /// "name (Class)", for messages.
    std::string ToString() const;

    // For the owner.

    /// Makes every handle to this object empty.
    void Retire();
    /// Starts counting the handles to this object.
    void CountHandles();
    bool HasHandles() const;
    /// The objects that lost their last counted handle since the previous call.
    static std::vector<EngineObject*> TakeReleased();

private:
    friend class CopyContext;
    friend HandleBase;

    std::string _name;
    int _id;
    uint32_t _slot;
};

} // namespace Engine
