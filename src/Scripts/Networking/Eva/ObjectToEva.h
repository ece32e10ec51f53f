/*
 * Encodes objects straight into the caller's buffer and returns the number of bytes used; data
 * that do not fit throw. ObjectToEva1 keeps nothing between calls, while ObjectToEva3 remembers
 * sent keys, so each connection needs an instance of its own.
 */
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
        Eva1DataWriter writer(buffer);
        writer.Write(data, true);
        return int(writer.Written().size());
    }
};

/// Encodes the game server's messages on one connection.
template <typename T> class ObjectToEva3 final : public IEncoder<T> {
public:
    int Encode(std::span<uint8_t> buffer, const T& data) override
    {
        Eva3DataWriter writer(_sent, buffer);
        writer.Write(data, true);
        return int(writer.Written().size());
    }

private:
    // The keys last from message to message; the writer's constructor clears the strings.
    Eva3SentTexts _sent;
};

} // namespace Networking
