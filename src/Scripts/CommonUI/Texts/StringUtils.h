#pragma once

#include <string>

namespace Client {

/// Splits ids.
class StringUtils {
public:
    /// What follows the prefix, or nothing. The prefix is in lower case, the name in any.
    static std::string TryParseSuffixAfterPrefix(const std::string& name, const std::string& prefix);
    /// "ballista_fire" gives "ballista". Without the lower-case name of an element at its end the id stays as it is.
    static std::string TryParseIdWithoutElement(const std::string& id);
};

} // namespace Client
