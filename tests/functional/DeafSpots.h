#pragma once

#include <string>

namespace Client {

/// An ornament that lies on a button and takes its touches, as "... lies over ..."; empty when all buttons can be
/// touched everywhere.
std::string FindDeafSpot();

} // namespace Client
