#pragma once

#include <functional>
#include <utility>

namespace QorCore {

/// Calls a callback that may be missing. Events have a Fire of their own.
template <typename... Parameters, typename... Arguments>
void Fire(const std::function<void(Parameters...)>& action, Arguments&&... arguments)
{
    if (action)
        action(std::forward<Arguments>(arguments)...);
}

} // namespace QorCore
