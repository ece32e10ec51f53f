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
        /// The client's registry fills it.
        Injected,
        /// The same, but the owner doesn't wait for that collaborator.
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
    /// Those of the bases first, each in the order of its description.
    std::vector<Field> Fields;
    /// Components that an object gets along with this one.
    std::vector<const ClassInfo*> Required;
    /// Whether a component class has frame steps or a start of its own.
    bool HasFrame = false;
    bool HasStart = false;

    bool Is(const ClassInfo& other) const;
    /// The field of a derived class hides one of its base; null when there is none.
    const Field* FindField(std::string_view name) const;

    /// The class that templates know by this name, or null. Throws when there are two.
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

/// Calls the function for every value of the type in an object's saved fields, however deep in records, lists and
/// tables: all sounds of a configuration, for instance.
void VisitValues(EngineObject& object, const ValueType& type, const std::function<void(void*)>& function);

} // namespace Engine
