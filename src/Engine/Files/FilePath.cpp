/*
 * Checks a path segment by segment and refuses empty ones, which rules out a leading, doubled or
 * trailing slash.
 */
#include "FilePath.h"

namespace Engine {

bool IsPlainPath(std::string_view path)
{
    // The length is given because the null byte would otherwise end the set.
    if (path.find_first_of(std::string_view("\\\0", 2)) != path.npos)
        return false;
    while (true) {
        const size_t end = path.find('/');
        const std::string_view segment = path.substr(0, end);
        if (segment.empty() || segment == "." || segment == "..")
            return false;
        if (end == path.npos)
            return true;
        path.remove_prefix(end + 1);
    }
}

} // namespace Engine
