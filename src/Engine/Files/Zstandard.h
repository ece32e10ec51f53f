#pragma once

#include "Engine/Core/FileBytes.h"

namespace Engine {

/// Throws a ProtocolException when the data is damaged, or says that it holds more than that many bytes.
FileBytes Unzstd(const FileBytes& compressed, size_t maxSize);

} // namespace Engine
