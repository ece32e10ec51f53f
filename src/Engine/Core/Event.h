#pragma once

#include "Log.h"
#include "Support/Event.h"

namespace Engine {

/// An event of the engine. A subscriber's failure is logged, and affects neither the other subscribers nor the code
/// that raised the event.
template <typename... Arguments> class Event : public Support::Event<Arguments...> {
public:
    int Subscribe(std::function<void(Arguments...)> callback)
    {
        return Support::Event<Arguments...>::Subscribe([callback = std::move(callback)](Arguments... arguments) {
            Guarded(nullptr, [&] { callback(arguments...); });
        });
    }
};

} // namespace Engine
