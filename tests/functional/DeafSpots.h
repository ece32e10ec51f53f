#pragma once

#include <string>

namespace Client {

/// Finds an ornament that covers a part of a button and takes its touches, as "... lies over ..."; empty when there is
/// none.
std::string FindDeafSpot();

} // namespace Client
