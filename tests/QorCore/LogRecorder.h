#pragma once

#include "Support/QorLog.h"

#include <utility>

namespace QorCore {

/// Records warnings and errors in place of the console.
class LogRecorder {
public:
    LogRecorder()
    {
        Support::QorLog::SetLogToConsole(false);
        _handler = Support::QorLog::AddHandler([this](const Support::QorLogEntry& entry) {
            if (entry.Level != Support::QorLogLevel::Info)
                _messages += entry.Message + "\n";
        });
    }
    ~LogRecorder()
    {
        Support::QorLog::RemoveHandler(_handler);
        Support::QorLog::SetLogToConsole(true);
    }

    /// A line for each entry since the last call.
    std::string Take() { return std::exchange(_messages, ""); }

private:
    int _handler;
    std::string _messages;
};

} // namespace QorCore
