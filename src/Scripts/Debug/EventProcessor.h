#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Math/Vector2.h"
#include "QorCore/Components/QorBehaviour.h"
#include "Support/List.h"

namespace Networking {

class EventProcessorConfiguration;

} // namespace Networking

namespace Client {

class ConfigurationManager;
class ServerConnector;

/// Detects automated play, which repeats touches to the exact pixel, and reports it to the server. The player is not
/// told.
class EventProcessor final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(EventProcessor, QorCore::QorBehaviour);

public:
    void PostAwake() override;

protected:
    void OnFrame() override;

private:
    using Clicks = Support::List<Engine::Vector2>;

    /// Read at every use, since the server may change it.
    const Networking::EventProcessorConfiguration& Config() const;
    void OnTouchBegan(Engine::Vector2 position);
    bool HasRepeatedItself() const;
    void ReportLater();

    Engine::Handle<ConfigurationManager> _configurationManager;
    Engine::Handle<ServerConnector> _serverConnector;

    // In pixels, the oldest first.

    Clicks _recentClicks;
    /// Those before the recent ones.
    Clicks _clickHistory;
    /// Of this session.
    int _matchCount = 0;
};

} // namespace Client
