#pragma once

#include <string>
#include <string_view>

namespace Engine {

std::string Gzip(std::string_view bytes);

/// Throws a ProtocolException when the data is damaged or unpacks to more than that many bytes: a few kilobytes can
/// unpack to gigabytes.
std::string Gunzip(std::string_view compressed, size_t maxSize);

} // namespace Engine
