#pragma once

#include <exception>
#include <string>

namespace QorCore {

/// A failure and its causes, each with where it came from. Empty for none.
std::string ToFullString(const std::exception_ptr& exception);

} // namespace QorCore
