#include "Zstandard.h"

#include "Support/Exception.h"

#include <zstd.h>

namespace Engine {

FileBytes Unzstd(const FileBytes& compressed, size_t maxSize)
{
    // Unknown sizes and errors are given as the largest numbers.
    const unsigned long long size = ZSTD_getFrameContentSize(compressed.Data(), compressed.Size());
    if (size > maxSize)
        throw Support::ProtocolException("The compressed data is damaged or too large");
    // Not initialised, since all of it is overwritten.
    const std::shared_ptr<uint8_t[]> bytes(new uint8_t[size]);
    const size_t written = ZSTD_decompress(bytes.get(), size, compressed.Data(), compressed.Size());
    if (written != size)
        throw Support::ProtocolException("The compressed data is damaged");
    return FileBytes(bytes, bytes.get(), size);
}

} // namespace Engine
