#pragma once

#include "ValueType.h"

#include <string_view>
#include <vector>

namespace Engine {

class EngineObject;

/// One line of a class's description.
struct Field {
    enum class Use : uint8_t {
        /// Templates fill it and copies take it over.
        Saved,
        /// The client's injection fills it.
        Injected,
        /// Injected, but its absence doesn't delay the owner.
        InjectedOptional,
    };

    const char* Name;
    /// From the start of the object or record.
    ptrdiff_t Offset;
    const ValueType* Type;
    Use UsedFor = Use::Saved;

    void* In(void* owner) const { return static_cast<char*>(owner) + Offset; }
    const void* In(const void* owner) const { return static_cast<const char*>(owner) + Offset; }
};

/// The description of a class: its name, base, factory and fields. There is one per class, made when it is first
/// needed.
class ClassInfo {
public:
    using Factory = EngineObject* (*)();

    const char* Name = "";
    const ClassInfo* Base = nullptr;
    /// Null for abstract classes and records.
    Factory Create = nullptr;
    /// The bases' fields first, each class's in the order of its description.
    std::vector<Field> Fields;
    /// Components that an object gets along with this one.
    std::vector<const ClassInfo*> Required;
    /// Whether a component class has frame steps or a start of its own.
    bool HasFrame = false;
    bool HasStart = false;

    bool Is(const ClassInfo& other) const;
    /// Null when there is none. A derived class's field hides a base's of the same name.
    const Field* FindField(std::string_view name) const;

    /// The class with this name in templates, or null. Throws when there are two.
    static const ClassInfo* Find(std::string_view name);
    /// Every described class, for tools and tests.
    static std::vector<const ClassInfo*> All();
};

/// Adds a class to those that templates can name, before the program starts.
class ClassRegistration {
public:
    explicit ClassRegistration(const ClassInfo& (*getClass)());

private:
    friend ClassInfo;
    static const ClassRegistration* _last;

    const ClassInfo& (*_getClass)();
    const ClassRegistration* _previous;
};

/// Calls the function for every value of the type in an object's saved fields, including those inside records, lists
/// and tables: for example, every sound of a configuration.
void VisitValues(EngineObject& object, const ValueType& type, const std::function<void(void*)>& function);

} // namespace Engine
