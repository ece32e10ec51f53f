#pragma once

#include "QorCore/Components/QorSingletonBehavior.h"

#include <functional>

namespace Client {

/// Knows whether the player may be followed.
class TrackingManager final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(TrackingManager, QorCore::QorSingletonBehavior);

public:
    /// Calls back when the question is settled: at once, for this platform asks none.
    void RequestTrackingAuthorization(const std::function<void()>& onComplete) { onComplete(); }
};

} // namespace Client
