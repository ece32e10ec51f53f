#include "TypeName.h"

namespace Support {

const std::string& ClassNameOf(const JsonInfo&)
{
    static const std::string name = "record";
    return name;
}

} // namespace Support
