#pragma once

namespace Networking {

/// The version of the protocol, of which client and server must speak the same.
struct ServerApiVersion {
    static constexpr const char* ApiVersion = "v3.2";
};

} // namespace Networking
