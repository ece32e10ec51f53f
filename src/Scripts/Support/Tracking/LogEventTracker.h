#pragma once

#include "Engine/Core/Handle.h"
#include "Networking/Messages/ClientEvent.h"
#include "QorCore/Components/QorBehaviour.h"
#include "Support/QorLog.h"

namespace Client {

class ConfigurationManager;
class ServerConnector;

/// Brings the client's log to the developers, by way of the game server. What was not sent yet survives a crash, the
/// entries before which are the ones that matter.
class LogEventTracker final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(LogEventTracker, QorCore::QorBehaviour);

public:
    using Events = Support::List<Networking::ClientEvent>;
    using Text = std::optional<std::string>;

    static LogEventTracker& Instance();

    /// The server decides whether it wants the log, and the next run remembers it.
    static bool Enabled();
    static void SetEnabled(bool isEnabled);

    static void TrackLog(Support::QorLogLevel level, const std::string& message, Text location, Text group,
        Text objectName, const std::string& stackTrace = "");
    /// Next to the same message of the same frame, it only counts. Without a message it is no event.
    void TrackEvent(
        std::string category, std::string eventType, std::string message, Text location, Text objectName, Text group);

    /// Sends what there is in the next frame, if it can.
    static void Flush();

    /// The oldest events, as many as a message takes. They stay until the server has acknowledged them.
    Events GetNextBatch() const;
    void AckSentBatch(int eventsCount);

    void PostAwake() override;

protected:
    void OnFrame() override;

private:
    static constexpr const char* CategoryApplication = "app";
    static constexpr int MaxQueueLength = 500;
    /// In the events' own measure.
    static constexpr int MaxBatchSize = 523'776;
    static constexpr int64_t MinSendPeriod = 60'000;

    struct UnsentEvent {
        explicit UnsentEvent(Networking::ClientEvent event);
        void UpdateText();

        Networking::ClientEvent Event;
        /// As the file holds it. To write all of them anew for each new one would take longer than the rest.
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
    /// Whether this session has heard that the queue can't be stored.
    bool _writeExceptionReported = false;

    // Milliseconds since 1970.

    /// From when on the next sending waits.
    int64_t _oldestLogEntryTime = 0;
    /// Older events are not looked at for repetitions.
    int64_t _lastMessageTimeStamp = 0;
    int64_t _currentFrameTimeStamp = 0;
    int _currentFrameMessageCounter = 0;
};

} // namespace Client
