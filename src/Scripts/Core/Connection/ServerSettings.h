#pragma once

#include <string>

namespace Client {

/// The address and the key of the game server. A part of the world, to be set before the first scene is loaded.
struct ServerSettings {
    std::string ServerUrl = "lark://localhost:8443/";
    /// The digest of the server's key, in 64 hexadecimal digits.
    std::string Pin;
};

} // namespace Client
