#pragma once

#include "Support/Exception.h"
#include "Support/IndexedDictionary.h"

#include <functional>

namespace Engine {

/// A failure on its way to those who mend it.
struct CrashReport {
    /// The failure first, then what caused it.
    std::exception_ptr Failure;
    std::string Context;
    /// Reports with the same hash count as the same fault.
    std::string GroupingHash;
};

/// Collects reports of failures, with what the player did before.
class CrashReports {
public:
    /// May change a report before it is sent; false drops it.
    using Hook = std::function<bool(CrashReport&)>;

    virtual ~CrashReports() = default;

    /// Sees every report, before the hook that comes with it.
    virtual void SetHook(Hook) { }
    virtual void Report(std::exception_ptr, Hook) { }
    virtual void LeaveBreadcrumb(const std::string&) { }
    /// Replaces a named section that goes with every report.
    virtual void SetMetadata(const std::string&, const Support::IndexedDictionary<std::string, std::string>&) { }
    virtual void SetUser(const std::string&) { }
};

} // namespace Engine
