#pragma once

#include "Support/Ref.h"

#include <cstdint>
#include <span>

namespace Networking {

/// Turns messages into the payloads of frames.
template <typename T> class IEncoder {
public:
    virtual ~IEncoder() = default;

    /// Writes the payload to the start of the buffer and returns its length. Throws when it does not fit.
    virtual int Encode(std::span<uint8_t> buffer, const T& data) = 0;
};

/// Turns the payloads of frames into messages.
template <typename T> class IDecoder {
public:
    virtual ~IDecoder() = default;

    virtual Support::Ref<T> Decode(std::span<const uint8_t> payload) = 0;
};

} // namespace Networking
