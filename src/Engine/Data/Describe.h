/*
 * Turns a class's Describe function into its ClassInfo when Class() is first called. Build takes
 * over what the base has, works out the factory and the frame flags, then lets Describe append the
 * class's own lines. A line becomes a name, an offset and a value type, so that code without
 * knowledge of the class can reach its members. Classes are also registered for lookup by name;
 * records are not.
 */
#pragma once

// For .cpp files only: its templates would slow down every file that includes a header with them.

#include "ClassInfo.h"
#include "Engine/Core/Component.h"
#include "ValueTypes.h"

#include <bit>

namespace Engine {

/// Collects a class's description:
///
///     DESCRIBE_CLASS(HealthBar)
///     {
///         describe.Field("fill", &HealthBar::_fill)
///             .Field("speed", &HealthBar::_speed)
///             .Inject("clock", &HealthBar::_clock);
///     }
template <typename T> class ClassBuilder {
public:
    explicit ClassBuilder(ClassInfo& info) : _info(info) { }

    /// A field that templates fill and copies take over.
    template <typename Value, typename Owner> ClassBuilder& Field(const char* name, Value Owner::*member)
    {
        // For a member that T inherits, &T::member is a pointer into the base, so Owner can differ
        // from T. Passing it to Add converts it to a pointer into T, which adjusts the offset.
        return Add<Value>(name, member, Engine::Field::Use::Saved);
    }

    /// A collaborator that the client's injection fills in.
    template <typename Value, typename Owner> ClassBuilder& Inject(const char* name, Value Owner::*member)
    {
        return Add<Value>(name, member, Engine::Field::Use::Injected);
    }
    template <typename Value, typename Owner> ClassBuilder& InjectOptional(const char* name, Value Owner::*member)
    {
        return Add<Value>(name, member, Engine::Field::Use::InjectedOptional);
    }

    /// Adding this component to an object first adds the other one.
    template <typename Other> ClassBuilder& Requires()
    {
        // Runs the other class's description while this one is still being made. Two classes must
        // not require each other, because the initialization of a static can't be entered again
        // from within itself.
        _info.Required.push_back(&Other::Class());
        return *this;
    }

    static ClassInfo Build(const char* name)
    {
        ClassInfo info;
        info.Name = name;
        if constexpr (std::derived_from<T, EngineObject>) {
            static_assert(std::same_as<typename T::Self, T>, "The class lacks its DESCRIBED_CLASS line");
            // A class directly below EngineObject keeps a null Base, which ends the walk in
            // ClassInfo::Is.
            if constexpr (!std::same_as<typename T::Base, EngineObject>)
                Inherit(info, T::Base::Class());
            // Without a default constructor the factory stays null, as for an abstract class.
            if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>)
                info.Create = []() -> EngineObject* { return new T(); };
        }
        if constexpr (std::derived_from<T, Component>) {
            // The type of &T::OnFrame names the class that declares the function. It is Component
            // only if neither T nor a base in between overrides it. An override that can't be
            // accessed from here makes the requirement fail, and so counts as well.
            info.HasFrame = !requires
            {
                requires std::same_as<decltype(&T::OnFrame), void (Component::*)()>;
            };
            info.HasStart = !requires
            {
                requires std::same_as<decltype(&T::OnStart), void (Component::*)()>;
            };
        }
        // Comes after Inherit, so that the class's own fields follow those of its base; FindField
        // depends on that order.
        ClassBuilder builder(info);
        T::Describe(builder);
        return info;
    }

private:
    template <typename Value> ClassBuilder& Add(const char* name, Value T::*member, Engine::Field::Use use)
    {
        // A pointer to a data member holds the member's offset in the class.
        static_assert(sizeof(member) == sizeof(ptrdiff_t));
        // Offsets count from the EngineObject part, the pointer that the users of a description
        // hold. If that part lies 8 bytes into T, a member at 24 in T gets 24 - 8 = 16.
        _info.Fields.push_back({name, std::bit_cast<ptrdiff_t>(member) + StartOfClass(), &TypeOf<Value>(), use});
        return *this;
    }

    /// The class's offset in an object: not 0 when an interface precedes the component base.
    static ptrdiff_t StartOfClass()
    {
        if constexpr (std::derived_from<T, EngineObject>) {
            // Converting a null pointer would give null and hide the shift, so any other address
            // serves. With the EngineObject part 8 bytes into T, 65536 becomes 65544 and the
            // result is -8.
            constexpr uintptr_t Anywhere = 1 << 16;
            const EngineObject* object = reinterpret_cast<T*>(Anywhere);
            return ptrdiff_t(Anywhere) - ptrdiff_t(reinterpret_cast<uintptr_t>(object));
        } else {
            return 0;
        }
    }

    static void Inherit(ClassInfo& info, const ClassInfo& base)
    {
        info.Base = &base;
        // The copied offsets hold for the derived class, too, since they count from the
        // EngineObject part and not from the start of the base.
        info.Fields = base.Fields;
        info.Required = base.Required;
    }

    ClassInfo& _info;
};

// The registration's name is pasted from the type's, so the type must be given without a
// namespace. The braces after the macro become the body of Describe.
#define DESCRIBE_CLASS(Type)                                                                                           \
    const ::Engine::ClassInfo& Type::Class()                                                                           \
    {                                                                                                                  \
        static const ::Engine::ClassInfo info = ::Engine::ClassBuilder<Type>::Build(#Type);                            \
        return info;                                                                                                   \
    }                                                                                                                  \
    static const ::Engine::ClassRegistration Type##Registration(&Type::Class);                                         \
    void Type::Describe([[maybe_unused]] ::Engine::ClassBuilder<Type>& describe)

/// Describes a record that fields can hold.
#define DESCRIBE_RECORD(Type)                                                                                          \
    const ::Engine::ClassInfo& Type::Class()                                                                           \
    {                                                                                                                  \
        static const ::Engine::ClassInfo info = ::Engine::ClassBuilder<Type>::Build(#Type);                            \
        return info;                                                                                                   \
    }                                                                                                                  \
    void Type::Describe([[maybe_unused]] ::Engine::ClassBuilder<Type>& describe)

} // namespace Engine
