/*
 * Ends an operation once and hands its callbacks to World::RunOnMain instead of calling them in
 * place.
 */
#include "AsyncOperation.h"

#include "World.h"

#include <utility>

namespace Engine {

void AsyncOperation::OnCompleted(std::function<void()> callback)
{
    if (_isDone)
        World::RunOnMain(std::move(callback));
    else
        _callbacks.push_back(std::move(callback));
}

void AsyncOperation::End(std::exception_ptr failure)
{
    if (_isDone)
        return;
    _isDone = true;
    _failure = std::move(failure);
    // The list is emptied before the loop, so each callback is handed over once.
    for (auto& callback : std::exchange(_callbacks, {}))
        World::RunOnMain(std::move(callback));
}

} // namespace Engine
