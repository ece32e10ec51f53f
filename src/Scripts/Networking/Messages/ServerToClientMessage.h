#pragma once

#include "Networking/Messages/Message.h"

namespace Networking {

/// What the game server sends to the client.
class ServerToClientMessage {
public:
    virtual ~ServerToClientMessage() = default;

    /// The message's class name, which comes first on the wire.
    virtual std::string_view Frame() const = 0;

    /// For logs.
    virtual std::string ToString() const { return std::string(Frame()); }

    static Support::JsonInfo GetJsonInfo();
};

/// A message that the servers also pass among themselves.
class InterServerToClientMessage : public ServerToClientMessage {
public:
    static Support::JsonInfo GetJsonInfo();
};

} // namespace Networking
