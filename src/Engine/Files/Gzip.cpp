/*
 * Packs and unpacks whole buffers in memory with zlib. Gzip reserves the largest size the result
 * can have and needs one call, while Gunzip doesn't know the size and grows its result up to the
 * caller's limit.
 */
#include "Gzip.h"

#include "Support/Exception.h"

#include <algorithm>
#include <memory>
#include <zlib.h>

namespace Engine {

namespace {

/// Makes zlib write or expect a gzip header.
constexpr int GzipWindow = MAX_WBITS + 16;
constexpr size_t Chunk = size_t(1) << 16;

Bytef* AsInput(std::string_view bytes)
{
    return reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
}

} // namespace

std::string Gzip(std::string_view bytes)
{
    z_stream stream {};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipWindow, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw Support::InvalidOperationException("The compressor did not start");
    // Frees zlib's state on return and on a throw. It is created only after the start succeeded.
    const std::unique_ptr<z_stream, int (*)(z_stream*)> owner(&stream, deflateEnd);

    // The bound depends on the stream's settings, so it is asked for after deflateInit2. With that
    // much room, one call with Z_FINISH can complete the stream.
    std::string result(deflateBound(&stream, bytes.size()), '\0');
    stream.next_in = AsInput(bytes);
    stream.avail_in = uInt(bytes.size());
    stream.next_out = reinterpret_cast<Bytef*>(result.data());
    stream.avail_out = uInt(result.size());
    if (deflate(&stream, Z_FINISH) != Z_STREAM_END)
        throw Support::InvalidOperationException("The compressor did not finish");
    result.resize(stream.total_out);
    return result;
}

std::string Gunzip(std::string_view compressed, size_t maxSize)
{
    z_stream stream {};
    if (inflateInit2(&stream, GzipWindow) != Z_OK)
        throw Support::InvalidOperationException("The decompressor did not start");
    const std::unique_ptr<z_stream, int (*)(z_stream*)> owner(&stream, inflateEnd);
    stream.next_in = AsInput(compressed);
    stream.avail_in = uInt(compressed.size());

    std::string result;
    size_t length = 0;
    while (true) {
        if (length == result.size()) {
            // One byte above the limit shows that it is exceeded.
            if (length > maxSize)
                throw Support::ProtocolException("The compressed data is larger than " + std::to_string(maxSize));
            // Grows only when full, and by at least one byte. With a limit of 100000 the sizes are
            // 65536 and then 100001.
            result.resize(std::min(std::max(Chunk, length * 2), maxSize + 1));
        }
        stream.next_out = reinterpret_cast<Bytef*>(result.data() + length);
        stream.avail_out = uInt(result.size() - length);
        const int status = inflate(&stream, Z_NO_FLUSH);
        length = result.size() - stream.avail_out;
        // A gzip file may have several members.
        if (status == Z_STREAM_END && stream.avail_in > 0 && inflateReset(&stream) == Z_OK)
            continue;
        if (status == Z_STREAM_END)
            break;
        // Data that is cut off also ends here: without further input inflate reports Z_BUF_ERROR,
        // so the loop can't run forever.
        if (status != Z_OK)
            throw Support::ProtocolException("The compressed data is damaged");
    }
    // The stream can end in the same call that fills the extra byte, and then the check in the
    // loop isn't reached.
    if (length > maxSize)
        throw Support::ProtocolException("The compressed data is larger than " + std::to_string(maxSize));
    result.resize(length);
    return result;
}

} // namespace Engine
