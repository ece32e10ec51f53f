#include "TypeName.h"

#include "Json/JsonInfo.h"

namespace Support {

const std::string& ClassNameOf(const JsonInfo& info)
{
    return info.ClassName;
}

} // namespace Support
