#pragma once

#include "Engine/Core/Resources.h"
#include "Engine/Core/Routine.h"
#include "Engine/Core/World.h"

namespace Client {

/// An asset that is loaded when it is first used.
template <typename T> class LazyResource {
public:
    using InitAction = std::function<void(T*)>;

    explicit LazyResource(std::string path) : _path(std::move(path)) { }

    /// Empty when there is no such asset.
    const Engine::Handle<T>& Reference()
    {
        if (!_reference)
            SetReference(Engine::World::Current().Resources().Load<T>(_path));
        return _reference;
    }

    /// Calls back with the asset when it is loaded; at once, if it is already.
    void Init(InitAction initAction)
    {
        _initAction = std::move(initAction);
        if (_reference)
            SetReference(_reference.Get());
    }

    /// Loads it without holding up the frame.
    Engine::Routine WarmUpRoutine()
    {
        if (_reference)
            co_return;
        const auto load = Engine::World::Current().Resources().LoadAsync<T>(_path);
        co_yield load;
        SetReference(load->Result().Get());
    }

    void Unload() { _reference = nullptr; }

private:
    void SetReference(T* reference)
    {
        _reference = reference;
        if (const InitAction initAction = std::exchange(_initAction, nullptr))
            initAction(reference);
    }

    std::string _path;
    Engine::Handle<T> _reference;
    InitAction _initAction;
};

} // namespace Client
