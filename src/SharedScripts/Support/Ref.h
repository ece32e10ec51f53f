#pragma once

#include "Exception.h"

#include <memory>

namespace Support {

/// A shared reference to a record that has an identity. Using an empty one throws.
template <typename T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) { }
    explicit Ref(std::shared_ptr<T> object) : _object(std::move(object)) { }

    template <typename Derived>
    requires std::is_convertible_v<Derived*, T*> Ref(const Ref<Derived>& other) : _object(other.Shared()) { }

    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!_object) [[unlikely]]
            ThrowNullReference();
        return *_object;
    }

    explicit operator bool() const { return _object != nullptr; }

    /// The object, or null.
    T* Get() const { return _object.get(); }
    const std::shared_ptr<T>& Shared() const { return _object; }

    /// The same object as a derived class, or none when it is of another class.
    template <typename Derived> Ref<Derived> As() const
    {
        return Ref<Derived>(std::dynamic_pointer_cast<Derived>(_object));
    }

    /// Whether both refer to the same object.
    friend bool operator==(const Ref& a, const Ref& b) { return a._object == b._object; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a._object; }

private:
    std::shared_ptr<T> _object;
};

template <typename T, typename... Arguments> Ref<T> New(Arguments&&... arguments)
{
    return Ref<T>(std::make_shared<T>(std::forward<Arguments>(arguments)...));
}

} // namespace Support
