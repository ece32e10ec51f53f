#pragma once

#include "Support/Ref.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace Engine {

/// Work that takes more than one frame. Its owner can poll it, yield it from a routine or subscribe to its end.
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

    /// Calls back in a later frame than the one in which the operation ends, also when it has already ended.
    void OnCompleted(std::function<void()> callback);

    // For the code that does the work, on the main thread. Only the first end counts.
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

/// An operation with a result.
template <typename T> class AsyncResult : public AsyncOperation {
public:
    /// Throws the operation's failure, or an exception while it isn't done.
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
