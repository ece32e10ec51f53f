#pragma once

#include "Engine/Core/AsyncOperation.h"
#include "Engine/Core/World.h"
#include "Support/Exception.h"

namespace Engine {

using Support::Exception;

/// This device doesn't have the service.
DEFINE_EXCEPTION(ServiceMissingException, Exception);

/// What a service answers that isn't there. As every answer, it comes in a later frame than the question.
template <typename T> Support::Ref<AsyncResult<T>> Answer(T answer)
{
    auto operation = Support::New<AsyncResult<T>>();
    World::RunOnMain([operation, answer = std::move(answer)] { operation->Complete(answer); });
    return operation;
}

/// The same for an operation that can only fail.
template <typename Operation> Support::Ref<Operation> Refuse(const std::string& reason)
{
    auto operation = Support::New<Operation>();
    World::RunOnMain(
        [operation, reason] { operation->Fail(std::make_exception_ptr(ServiceMissingException(reason))); });
    return operation;
}

} // namespace Engine
