#pragma once

#include "Support/Ref.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace Engine {

/// Work that takes more than one frame. Whoever starts it holds a reference, asks whether it is done, yields it from a
/// routine or subscribes to its end.
class AsyncOperation {
public:
    AsyncOperation() = default;
    virtual ~AsyncOperation() = default;
    AsyncOperation(const AsyncOperation&) = delete;
    AsyncOperation& operator=(const AsyncOperation&) = delete;

    bool IsDone() const { return _isDone; }
    bool HasFailed() const { return _failure != nullptr; }
    const std::exception_ptr& Failure() const { return _failure; }
    /// From 0 to 1.
    float Progress() const { return _isDone ? 1 : _progress; }

    /// Calls back in a frame after the one that ends the operation; also when it is done already.
    void OnCompleted(std::function<void()> callback);

    // For those who do the work, on the main thread. An operation ends once; later calls change nothing.
    void SetProgress(float progress) { _progress = progress; }
    void Complete() { End(nullptr); }
    void Fail(std::exception_ptr failure) { End(std::move(failure)); }

private:
    void End(std::exception_ptr failure);

    bool _isDone = false;
    float _progress = 0;
    std::exception_ptr _failure;
    std::vector<std::function<void()>> _callbacks;
};

/// An operation that gives a value.
template <typename T> class AsyncResult : public AsyncOperation {
public:
    /// Throws the failure of an operation that failed, and when it isn't done.
    const T& Result() const
    {
        if (Failure())
            std::rethrow_exception(Failure());
        if (!IsDone())
            throw Support::InvalidOperationException("The operation is not done");
        return *_result;
    }

    void Complete(T result)
    {
        if (IsDone())
            return;
        _result = std::move(result);
        AsyncOperation::Complete();
    }

private:
    std::optional<T> _result;
};

} // namespace Engine
