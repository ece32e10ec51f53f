#pragma once

#include "Support/Event.h"
#include "Support/Exception.h"

#include <optional>

namespace QorCore {

using Support::Exception;
DEFINE_EXCEPTION(InvalidFutureStateException, Exception);

/// A result that comes later, or the failure that comes in its place.
template <typename T> class Future {
public:
    static std::shared_ptr<Future> Succeeded(T result)
    {
        auto future = std::make_shared<Future>();
        future->Succeed(std::move(result));
        return future;
    }
    static std::shared_ptr<Future> Failed(std::exception_ptr error)
    {
        auto future = std::make_shared<Future>();
        future->Fail(std::move(error));
        return future;
    }

    bool Complete() const { return _result || _error; }
    /// Throws the failure when there is one.
    const T& Result() const
    {
        if (Error())
            std::rethrow_exception(_error);
        return *_result;
    }
    /// None after a success.
    const std::exception_ptr& Error() const
    {
        if (!Complete())
            throw InvalidFutureStateException("Future is not complete");
        return _error;
    }

    // At once if it is complete already.

    void OnSuccess(std::function<void(const T&)> handler)
    {
        if (_result)
            handler(*_result);
        else if (!_error)
            _successCallbacks.Subscribe(std::move(handler));
    }
    void OnFailure(std::function<void(const std::exception_ptr&)> handler)
    {
        if (_error)
            handler(_error);
        else if (!_result)
            _errorCallbacks.Subscribe(std::move(handler));
    }

    /// False when it was complete before; nothing changes then.
    bool TrySucceed(T result)
    {
        if (Complete())
            return false;
        _result = std::move(result);
        _successCallbacks.Fire(*_result);
        return true;
    }
    bool TryFail(std::exception_ptr error)
    {
        if (Complete())
            return false;
        _error = std::move(error);
        _errorCallbacks.Fire(_error);
        return true;
    }

    // The same, but they throw when it was complete before.

    void Succeed(T result) { CheckFirst(TrySucceed(std::move(result))); }
    void Fail(std::exception_ptr error) { CheckFirst(TryFail(std::move(error))); }

private:
    static void CheckFirst(bool isFirst)
    {
        if (!isFirst)
            throw InvalidFutureStateException("Future is already complete");
    }

    std::optional<T> _result;
    std::exception_ptr _error;
    Support::Event<const T&> _successCallbacks;
    Support::Event<const std::exception_ptr&> _errorCallbacks;
};

} // namespace QorCore
