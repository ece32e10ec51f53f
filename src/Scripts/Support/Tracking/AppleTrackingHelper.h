#pragma once

#include "Engine/Core/Component.h"

#include <functional>

namespace Client {

/// Asks for the permission to track the player, on platforms that require it. On others it answers at once.
class AppleTrackingHelper final : public Engine::Component {
    DESCRIBED_CLASS(AppleTrackingHelper, Engine::Component);

public:
    /// Passes the player's answer to the tracking manager on the same object, then calls back.
    void RequestTrackingAuthorization(std::function<void()> onComplete);
};

} // namespace Client
