#pragma once

#include "Support/Exception.h"
#include "Support/IndexedDictionary.h"

#include <functional>

namespace Engine {

/// A report of a failure for the developers.
struct CrashReport {
    /// The failure, with its inner exceptions.
    std::exception_ptr Failure;
    std::string Context;
    /// Reports with the same hash count as the same fault.
    std::string GroupingHash;
};

/// Collects reports of failures and of the player's actions before them.
class CrashReports {
public:
    /// May change a report before it is sent; false drops it.
    using Hook = std::function<bool(CrashReport&)>;

    virtual ~CrashReports() = default;

    /// Is called with every report before it is sent.
    virtual void SetHook(Hook) { }
    virtual void Report(std::exception_ptr, Hook) { }
    virtual void LeaveBreadcrumb(const std::string&) { }
    /// Sets a named section that is added to every report.
    virtual void SetMetadata(const std::string&, const Support::IndexedDictionary<std::string, std::string>&) { }
    virtual void SetUser(const std::string&) { }
};

} // namespace Engine
