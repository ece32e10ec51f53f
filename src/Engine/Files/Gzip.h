#pragma once

#include <string>
#include <string_view>

namespace Engine {

std::string Gzip(std::string_view bytes);

/// Throws a ProtocolException when the data is damaged, or when more than that many bytes come out: a few kilobytes can
/// hold gigabytes.
std::string Gunzip(std::string_view compressed, size_t maxSize);

} // namespace Engine
