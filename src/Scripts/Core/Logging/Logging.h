#pragma once

#include "Engine/Core/Log.h"
#include "QorCore/Components/QorSingletonBehavior.h"
#include "Support/QorLog.h"

namespace Client {

/// Forwards the logs of the client and its engine to the server and to the crash reports.
class Logging final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(Logging, QorCore::QorSingletonBehavior);

public:
    void PostAwake() override;
    void Initialize() override;

    /// Fires after each entry, with its message and stack trace. Only errors and exceptions have one.
    Support::Event<const std::string&, const std::string&, Support::QorLogLevel> OnQorLogProcessed;

protected:
    void OnDestroy() override;

private:
    void TrackQorLogEntry(const Support::QorLogEntry& entry, const std::string& stackTrace);
    void OnEngineLogMessage(const std::string& message, const std::string& stackTrace, Engine::LogKind kind);

    int _qorLogHandler = 0;
    int _engineLogListener = 0;
};

} // namespace Client
