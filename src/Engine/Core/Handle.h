#pragma once

#include "EngineObject.h"
#include "Log.h"
#include "Support/Exception.h"

#include <concepts>
#include <functional>
#include <type_traits>
#include <utility>

namespace Engine {

class CopyContext;

/// The untyped part of a handle: an index into the table of living objects, and the generation that tells successive
/// objects in the same slot apart.
class HandleBase {
public:
    constexpr HandleBase(const HandleBase& other) noexcept : _slot(other._slot), _generation(other._generation)
    {
        CountIn();
    }
    constexpr HandleBase& operator=(const HandleBase& other) noexcept
    {
        CountOut();
        _slot = other._slot;
        _generation = other._generation;
        CountIn();
        return *this;
    }
    /// GCC 12 destroys some temporaries of a co_yield twice: the object and a bitwise copy of it. CountOut tells them
    /// apart by _home, so a lambda that holds a handle may be such a temporary. As the destructor is constexpr, the
    /// lambda is a literal type, by which RoutineFunction recognises it.
    constexpr ~HandleBase() { CountOut(); }

    bool IsAlive() const { return _slots[_slot].Generation == _generation; }
    explicit operator bool() const { return IsAlive(); }

    /// The living object, or null.
    EngineObject* GetObject() const { return IsAlive() ? _slots[_slot].Object : nullptr; }

protected:
    /// The message names the field that holds the handle: most likely its template didn't set it.
    [[noreturn]] void ThrowEmpty() const;

    constexpr HandleBase() = default;
    explicit HandleBase(const EngineObject* object)
    {
        if (object && object->_slot) {
            _slot = object->_slot;
            _generation = _slots[_slot].Generation;
            CountIn();
        }
    }

private:
    friend EngineObject;
    friend CopyContext;

    struct Slot {
        uint32_t Generation = 0;
        uint32_t NextFree = 0;
        EngineObject* Object = nullptr;
        /// The object's copy, made in CopyRound.
        EngineObject* Copy = nullptr;
        uint32_t CopyRound = 0;
        /// The number of handles that keep the object loaded, or NotCounted.
        int HandleCount = NotCounted;
    };
    static constexpr int NotCounted = -1;

    constexpr void CountIn()
    {
        _home = nullptr;
        if (_slot == 0 || _slots[_slot].HandleCount == NotCounted || !IsAlive())
            return;
        ++_slots[_slot].HandleCount;
        _home = this;
    }
    constexpr void CountOut()
    {
        if (_home == this && IsAlive() && --_slots[_slot].HandleCount == 0)
            _released.push_back(_slot);
    }

    static uint32_t Rent(EngineObject& object);
    static void Return(uint32_t slot);
    static void AddSlots();

    /// Empty handles point to this slot. Its generation is 0, which no handle has.
    static Slot _slotOfNobody;
    static Slot* _slots;
    static uint32_t _slotCount;
    static uint32_t _firstFree;
    /// Slots that lost their last counted handle.
    static std::vector<uint32_t> _released;

    uint32_t _slot = 0;
    uint32_t _generation = 1;
    /// This handle's own address while it is counted; a bitwise copy holds another address.
    const HandleBase* _home = nullptr;
};

/// A non-owning reference to a scene object, a component, an asset, or an interface that one of them implements. Once
/// the object is destroyed, the handle tests false, equals an empty one and throws when used. What was loaded by its
/// path stays loaded while a handle points to it.
template <typename T> class Handle : public HandleBase {
public:
    constexpr Handle() = default;
    Handle(std::nullptr_t) { }
    Handle(T* object) : HandleBase(ObjectOf(object)), _pointer(object) { }
    Handle(T& object) : Handle(&object) { }

    template <typename Derived>
    requires(!std::same_as<Derived, T> && std::convertible_to<Derived*, T*>) Handle(const Handle<Derived>& other)
        : HandleBase(other), _pointer(other.Get())
    {
    }

    /// The object, or null.
    T* Get() const { return IsAlive() ? _pointer : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!IsAlive()) [[unlikely]]
            ThrowEmpty();
        return *_pointer;
    }

    friend bool operator==(const Handle& a, const Handle& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Handle& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Handle& a, std::nullptr_t) { return !a.IsAlive(); }

private:
    static const EngineObject* ObjectOf(const T* object)
    {
        if constexpr (std::derived_from<T, EngineObject>)
            return object;
        else
            return dynamic_cast<const EngineObject*>(object);
    }

    T* _pointer = nullptr;
};

/// Wraps a callback so that it does nothing once the object is destroyed. An exception in it is logged with the
/// object's name.
template <typename T, typename Function> auto WhileAlive(Handle<T> handle, Function function)
{
    return [handle, function = std::move(function)](auto&&... arguments) mutable {
        if (handle)
            Guarded(
                handle.GetObject(), [&] { std::invoke(function, std::forward<decltype(arguments)>(arguments)...); });
    };
}

template <typename T, typename Function>
requires std::derived_from<T, EngineObject>
auto WhileAlive(T* object, Function function)
{
    return WhileAlive(Handle<T>(object), std::move(function));
}

} // namespace Engine
