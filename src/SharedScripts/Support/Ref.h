#pragma once

#include "Support/Exception.h"

#include <atomic>
#include <concepts>
#include <utility>

namespace Support {

/// Counts the references to one object, which lies behind it in memory. Only the count is safe to use from several
/// threads.
struct RefBlock {
    explicit RefBlock(void (*destroy)(RefBlock*)) : Destroy(destroy) { }

    std::atomic<int> Count {1};
    void (*Destroy)(RefBlock* block);
};

/// One owner of an object of any class. Its code is shared by all kinds of reference, of which there are hundreds.
class RefOwner {
public:
    RefOwner() = default;
    /// Takes over the count that a new block begins with.
    explicit RefOwner(RefBlock* block) : _block(block) { }
    RefOwner(const RefOwner& other) : _block(other._block)
    {
        if (_block)
            _block->Count.fetch_add(1, std::memory_order_relaxed);
    }
    RefOwner(RefOwner&& other) noexcept : _block(std::exchange(other._block, nullptr)) { }
    RefOwner& operator=(RefOwner other) noexcept
    {
        std::swap(_block, other._block);
        return *this;
    }
    ~RefOwner()
    {
        if (_block)
            Release(_block);
    }

private:
    static void Release(RefBlock* block);

    RefBlock* _block = nullptr;
};

/// A shared reference to a record that has an identity. Using an empty one throws.
template <typename T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) { }

    /// Refers to an object that the owner keeps alive.
    Ref(T* object, RefOwner owner) : _object(object), _owner(std::move(owner)) { }

    template <typename Derived>
    requires std::convertible_to<Derived*, T*> Ref(const Ref<Derived>& other)
        : _object(other.Get()), _owner(other.Owner())
    {
    }

    Ref(const Ref&) = default;
    Ref(Ref&& other) noexcept : _object(std::exchange(other._object, nullptr)), _owner(std::move(other._owner)) { }
    Ref& operator=(Ref other) noexcept
    {
        _object = other._object;
        _owner = std::move(other._owner);
        return *this;
    }

    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!_object) [[unlikely]]
            ThrowNullReference();
        return *_object;
    }

    explicit operator bool() const { return _object != nullptr; }

    /// The object, or null.
    T* Get() const { return _object; }
    const RefOwner& Owner() const& { return _owner; }
    RefOwner Owner() && { return std::move(_owner); }

    /// The same object as a derived class, or none when it is of another class.
    template <typename Derived> Ref<Derived> As() const
    {
        Derived* const object = dynamic_cast<Derived*>(_object);
        return object ? Ref<Derived>(object, _owner) : Ref<Derived>();
    }

    /// Whether both refer to the same object.
    friend bool operator==(const Ref& a, const Ref& b) { return a._object == b._object; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a._object; }

private:
    T* _object = nullptr;
    RefOwner _owner;
};

template <typename T, typename... Arguments> Ref<T> New(Arguments&&... arguments)
{
    struct Block : RefBlock {
        explicit Block(Arguments&&... arguments)
            : RefBlock([](RefBlock* block) { delete static_cast<Block*>(block); }),
              Object(std::forward<Arguments>(arguments)...)
        {
        }
        T Object;
    };
    auto* const block = new Block(std::forward<Arguments>(arguments)...);
    return {&block->Object, RefOwner(block)};
}

} // namespace Support
