#pragma once

#include "Networking/Messages/Message.h"

namespace Networking {

/// What the client sends to the game server.
class ClientToServerMessage {
public:
    virtual ~ClientToServerMessage() = default;

    /// The message's class name, which comes first on the wire.
    virtual std::string_view Frame() const = 0;

    /// For logs.
    virtual std::string ToString() const { return std::string(Frame()); }

    static Support::JsonInfo GetJsonInfo();
};

} // namespace Networking
