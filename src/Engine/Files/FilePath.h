#pragma once

#include <string_view>

namespace Engine {

/// Whether a path is relative and has only plain segments. Some paths contain ids sent by a server, so every file or
/// resource name must pass this: "../../.ssh/id" doesn't.
bool IsPlainPath(std::string_view path);

} // namespace Engine
