#pragma once

#include "Engine/Core/Handle.h"
#include "Networking/Messages/ClientEvent.h"
#include "QorCore/Components/QorBehaviour.h"
#include "Support/QorLog.h"

namespace Client {

class ConfigurationManager;
class ServerConnector;

/// Sends the client's log to the game server. Unsent entries are stored, since those before a crash matter most.
class LogEventTracker final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(LogEventTracker, QorCore::QorBehaviour);

public:
    using Events = Support::List<Networking::ClientEvent>;
    using Text = std::optional<std::string>;

    static LogEventTracker& Instance();

    /// Set by the configuration and stored for the next run.
    static bool Enabled();
    static void SetEnabled(bool isEnabled);

    static void TrackLog(Support::QorLogLevel level, const std::string& message, Text location, Text group,
        Text objectName, const std::string& stackTrace = "");
    /// A repeated message only raises the count of the first. An empty one is ignored.
    void TrackEvent(
        std::string category, std::string eventType, std::string message, Text location, Text objectName, Text group);

    /// Sends all events in the next frame, if connected.
    static void Flush();

    /// The oldest events, as many as fit into a message. They stay in the queue until they are acknowledged.
    Events GetNextBatch() const;
    void AckSentBatch(int eventsCount);

    void PostAwake() override;

protected:
    void OnFrame() override;

private:
    static constexpr const char* CategoryApplication = "app";
    static constexpr int MaxQueueLength = 500;
    /// In the unit of the events' Size.
    static constexpr int MaxBatchSize = 523'776;
    static constexpr int64_t MinSendPeriod = 60'000;

    struct UnsentEvent {
        explicit UnsentEvent(Networking::ClientEvent event);
        void UpdateText();

        Networking::ClientEvent Event;
        /// The event as JSON, so that the file can be rewritten without serialising all events.
        std::string Text;
    };

    int64_t LogsMinSendPeriod() const;
    void Send();
    void Save();
    void Load();

    static Engine::Handle<LogEventTracker> _instance;

    Engine::Handle<ServerConnector> _serverConnector;
    Engine::Handle<ConfigurationManager> _configurationManager;

    /// The oldest first.
    Support::List<UnsentEvent> _unsentLogEvents;
    /// Whether a request is on its way.
    bool _inProgress = false;
    /// Whether a failure to store the queue was logged in this session.
    bool _writeExceptionReported = false;

    // Milliseconds since 1970.

    /// The delay before the next request counts from here.
    int64_t _oldestLogEntryTime = 0;
    /// Older events are not searched for repetitions.
    int64_t _lastMessageTimeStamp = 0;
    int64_t _currentFrameTimeStamp = 0;
    int _currentFrameMessageCounter = 0;
};

} // namespace Client
