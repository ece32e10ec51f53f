#pragma once

#include "Support/QorLog.h"

namespace Client {

/// Identifies where entries come from.
class LogFormatter {
public:
    /// 32 hexadecimal digits, the same for the same stack or, without one, the same message.
    static std::string LocationHash(const std::string& message, const std::string& stackTrace);
};

/// The texts of a log entry for the developers.
class QorLogFormatter {
public:
    /// With the exception, its causes and where they were thrown.
    static std::string FormatMessage(const Support::QorLogEntry& entry);
    /// "file:line"
    static std::string FormatLocation(const Support::QorLogEntry& entry);
    /// The name of the object that the entry is about, or none.
    static std::optional<std::string> FormatContext(const Support::QorLogEntry& entry);
    /// The same for entries of the same fault.
    static std::string FormatExHash(const Support::QorLogEntry& entry);
};

} // namespace Client
