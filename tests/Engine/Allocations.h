#pragma once

#include <optional>

// The address sanitizer's own hook; absent in builds without it.
extern "C" int __sanitizer_install_malloc_and_free_hooks(
    void (*onAllocate)(const volatile void*, size_t), void (*onFree)(const volatile void*)) __attribute__((weak));

namespace Engine {

inline thread_local int allocationCount = 0;
inline const bool countsAllocations = __sanitizer_install_malloc_and_free_hooks
    && __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t) { ++allocationCount; }, [](const volatile void*) {});

/// The number of allocations during the action, or none in a build that can't count them.
template <typename Action> std::optional<int> AllocationsIn(Action action)
{
    if (!countsAllocations)
        return std::nullopt;
    const int before = allocationCount;
    action();
    return allocationCount - before;
}

} // namespace Engine
