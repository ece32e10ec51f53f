#pragma once

#include "Engine/Core/AsyncOperation.h"

#include <atomic>
#include <list>
#include <thread>

namespace Engine {

class World;

using Support::Exception;
DEFINE_EXCEPTION(HttpException, Exception);

struct HttpLimits {
    int Seconds = 30;
    size_t Bytes = size_t(1) << 20;
};

/// Fetches small files from the web, over connections that are encrypted to a server whose certificate has been
/// checked.
class Http {
public:
    explicit Http(World& world);

    /// Fails for addresses other than https, for error statuses, and beyond the limits.
    Support::Ref<AsyncResult<std::string>> Get(std::string address, HttpLimits limits = {});

private:
    struct Request {
        std::atomic<bool> IsOver = false;
        /// The request's destructor stops and joins it.
        std::jthread Thread;
    };

    std::string _authorities;
    std::list<Request> _requests;
};

} // namespace Engine
