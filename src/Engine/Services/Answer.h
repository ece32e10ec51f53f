#pragma once

#include "Engine/Core/AsyncOperation.h"
#include "Engine/Core/World.h"
#include "Support/Exception.h"

namespace Engine {

using Support::Exception;

/// The service isn't available on this device.
DEFINE_EXCEPTION(ServiceMissingException, Exception);

/// The answer of a missing service. Like every answer, it comes in a later frame than the request.
template <typename T> Support::Ref<AsyncResult<T>> Answer(T answer)
{
    auto operation = Support::New<AsyncResult<T>>();
    World::RunOnMain([operation, answer = std::move(answer)] { operation->Complete(answer); });
    return operation;
}

/// An operation that fails, with the reason, in a later frame than the request.
template <typename Operation> Support::Ref<Operation> Refuse(const std::string& reason)
{
    auto operation = Support::New<Operation>();
    World::RunOnMain(
        [operation, reason] { operation->Fail(std::make_exception_ptr(ServiceMissingException(reason))); });
    return operation;
}

} // namespace Engine
