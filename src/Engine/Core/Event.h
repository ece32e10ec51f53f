#pragma once

#include "Log.h"
#include "Support/Event.h"

namespace Engine {

/// What the engine tells its users. The failure of one is logged; neither the others nor the code that caused the event
/// notice it.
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
