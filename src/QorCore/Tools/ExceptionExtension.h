#pragma once

#include <exception>
#include <string>

namespace QorCore {

/// A failure and its causes, each with where it came from. Empty for none.
std::string ToFullString(const std::exception_ptr& exception);

/// The failure that caused all the others.
std::exception_ptr GetBaseException(const std::exception_ptr& exception);

} // namespace QorCore
