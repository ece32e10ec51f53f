/*
 * Views the class name stored in a JsonInfo without copying it.
 */
#include "Support/TypeName.h"

#include "Support/Json/JsonInfo.h"

namespace Support {

std::string_view ClassNameOf(const JsonInfo& info)
{
    return info.ClassName;
}

} // namespace Support
