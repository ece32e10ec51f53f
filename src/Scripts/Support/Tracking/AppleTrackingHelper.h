#pragma once

#include "Engine/Core/Component.h"

#include <functional>

namespace Client {

/// Asks the player whether he may be followed, on platforms that want that. The others answer at once.
class AppleTrackingHelper final : public Engine::Component {
    DESCRIBED_CLASS(AppleTrackingHelper, Engine::Component);

public:
    /// Tells the tracking manager beside it what the player says, then calls back.
    void RequestTrackingAuthorization(std::function<void()> onComplete);
};

} // namespace Client
