#pragma once

#include "Engine/Core/Log.h"
#include "QorCore/Components/QorSingletonBehavior.h"
#include "Support/QorLog.h"

namespace Client {

/// Hands what the client and its engine log to the server and to the crash reports.
class Logging final : public QorCore::QorSingletonBehavior {
    DESCRIBED_CLASS(Logging, QorCore::QorSingletonBehavior);

public:
    void PostAwake() override;
    void Initialize() override;

    /// Each entry once it was handed on, with its message and its stack. Errors alone have one.
    Support::Event<const std::string&, const std::string&, Support::QorLogLevel> OnQorLogProcessed;

protected:
    void OnDestroy() override;

private:
    void TrackQorLogEntry(const Support::QorLogEntry& entry);
    void OnEngineLogMessage(const std::string& message, const std::string& stackTrace, Engine::LogKind kind);

    int _qorLogHandler = 0;
    int _engineLogListener = 0;
};

} // namespace Client
