#pragma once

#include <string>

namespace Client {

/// Where the game server is, and how the game knows that it is the right one. A part of the world: whoever starts the
/// game sets it before the first scene.
struct ServerSettings {
    std::string ServerUrl = "lark://localhost:8443/";
    /// The digest of the server's key, in 64 hexadecimal digits.
    std::string Pin;
};

} // namespace Client
