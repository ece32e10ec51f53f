#pragma once

#include "Networking/Codec.h"
#include "Networking/Eva/Eva1DataWriter.h"
#include "Networking/Eva/Eva3DataWriter.h"

namespace Networking {

/// Encodes the client's messages.
template <typename T> class ObjectToEva1 final : public IEncoder<T> {
public:
    int Encode(std::span<uint8_t> buffer, const T& data) override
    {
        EvaBufferWriter output(buffer);
        Eva1DataWriter(output).Write(data, true);
        return int(output.Written().size());
    }
};

/// Encodes the game server's messages on one connection.
template <typename T> class ObjectToEva3 final : public IEncoder<T> {
public:
    int Encode(std::span<uint8_t> buffer, const T& data) override
    {
        EvaBufferWriter output(buffer);
        Eva3DataWriter(output, _sent).Write(data, true);
        return int(output.Written().size());
    }

private:
    Eva3SentTexts _sent;
};

} // namespace Networking
