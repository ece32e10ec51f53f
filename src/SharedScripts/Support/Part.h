#pragma once

#include "Support/Ref.h"

namespace Support {

/// A reference to a part of its owner. A const owner gives only a const part, so this can't be copied and hands out no
/// more than a Ref<const T>.
template <typename T> class Part {
public:
    Part() = default;
    Part(Ref<T> object) : _object(std::move(object)) { }
    Part(Part&&) noexcept = default;
    Part& operator=(Part&&) noexcept = default;

    T* operator->() { return _object.operator->(); }
    const T* operator->() const { return _object.operator->(); }
    T& operator*() { return *_object; }
    const T& operator*() const { return *_object; }

    explicit operator bool() const { return bool(_object); }

    /// The part, or null.
    const T* Get() const { return _object.Get(); }
    operator Ref<T>() { return _object; }
    template <typename Base>
    requires std::convertible_to<const T*, Base*>
    operator Ref<Base>() const { return _object; }

private:
    Ref<T> _object;
};

} // namespace Support
