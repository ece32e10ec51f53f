#pragma once

#include <optional>

// The address sanitizer's own hook; absent in builds without it.
extern "C" int __sanitizer_install_malloc_and_free_hooks(
    void (*onAllocate)(const volatile void*, size_t), void (*onFree)(const volatile void*)) __attribute__((weak));

namespace Engine {

/// How often the action asks for memory, or none in a build that can't tell.
template <typename Action> std::optional<int> AllocationsIn(Action action)
{
    static int count = 0;
    if (!__sanitizer_install_malloc_and_free_hooks)
        return std::nullopt;
    static const int installed = __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t) { ++count; }, [](const volatile void*) {});
    if (!installed)
        return std::nullopt;
    const int before = count;
    action();
    return count - before;
}

} // namespace Engine
