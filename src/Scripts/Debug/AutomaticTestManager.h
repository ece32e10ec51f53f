#pragma once

namespace Client {

/// Lets the game test itself.
struct AutomaticTestManager {
    /// Whether the server takes this device for one of the developers'.
    inline static bool TrustedClient = false;
};

} // namespace Client
