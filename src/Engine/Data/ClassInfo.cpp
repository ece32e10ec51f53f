/*
 * Links the described classes into a chain and finds classes and fields by name. Registrations
 * only store a function during static initialization; All calls these functions to get the
 * descriptions, and Find keeps a table of them from its first call on.
 */
#include "ClassInfo.h"

#include "Engine/Core/EngineObject.h"
#include "ValueTypes.h"

#include <unordered_map>

namespace Engine {

// Constant initialization sets this before a registration's constructor runs, whatever the order
// of the .cpp files.
const ClassRegistration* ClassRegistration::_last = nullptr;

ClassRegistration::ClassRegistration(const ClassInfo& (*getClass)()) : _getClass(getClass), _previous(_last)
{
    _last = this;
}

bool ClassInfo::Is(const ClassInfo& other) const
{
    for (const ClassInfo* info = this; info; info = info->Base) {
        if (info == &other)
            return true;
    }
    return false;
}

const Field* ClassInfo::FindField(std::string_view name) const
{
    // Backwards, because the bases' fields come first.
    for (auto field = Fields.rbegin(); field != Fields.rend(); ++field) {
        if (field->Name == name)
            return &*field;
    }
    return nullptr;
}

std::vector<const ClassInfo*> ClassInfo::All()
{
    std::vector<const ClassInfo*> all;
    for (const ClassRegistration* entry = ClassRegistration::_last; entry; entry = entry->_previous)
        all.push_back(&entry->_getClass());
    return all;
}

const ClassInfo* ClassInfo::Find(std::string_view name)
{
    // Made once, so a class registered after the first call isn't found.
    static const auto byName = [] {
        std::unordered_map<std::string_view, const ClassInfo*> table;
        for (const ClassInfo* info : All()) {
            // A name that two classes share is ambiguous.
            if (!table.emplace(info->Name, info).second)
                table[info->Name] = nullptr;
        }
        return table;
    }();
    const auto found = byName.find(name);
    if (found == byName.end())
        return nullptr;
    // Null marks a shared name.
    return found->second ? found->second : throw TemplateException("two classes are called " + std::string(name));
}

void VisitValues(EngineObject& object, const ValueType& type, const std::function<void(void*)>& function)
{
    VisitFields(&object, object.GetClass(), type, function);
}

} // namespace Engine
