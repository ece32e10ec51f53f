#pragma once

#include <string_view>

namespace Engine {

/// Whether a path is relative and made of plain segments. Some paths hold ids that a server sent, so every name of a
/// file or resource is held to this, and "../../.ssh/id" names nothing.
bool IsPlainPath(std::string_view path);

} // namespace Engine
