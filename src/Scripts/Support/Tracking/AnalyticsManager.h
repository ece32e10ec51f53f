#pragma once

#include "QorCore/Components/QorBehaviour.h"

namespace Client {

/// Turns what happens in the game into reports for the services that measure it.
class AnalyticsManager final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(AnalyticsManager, QorCore::QorBehaviour);

public:
    static void TrackRegistration(const std::string& playerId, const std::string& deviceId);
    static void TrackLogin(const std::string& playerId);
    /// Nothing is counted by sessions yet.
    void TrackSessionStart() { }
};

} // namespace Client
