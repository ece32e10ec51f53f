#pragma once

#include "Answer.h"
#include "Support/Enum.h"
#include "Support/List.h"

#include <variant>

namespace Engine {

DEFINE_ENUM(AnalyticsStatus, Ready, MissingDependency, Failed);

struct AnalyticsParameter {
    std::string Name;
    std::variant<std::string, int64_t, double> Value;
};

/// Collects statistics about what players do.
class Analytics {
public:
    virtual ~Analytics() = default;

    virtual Support::Ref<AsyncResult<AnalyticsStatus>> Start() { return Answer(AnalyticsStatus::MissingDependency); }
    virtual void LogEvent(const std::string&, const Support::List<AnalyticsParameter>&) { }
    virtual void SetUser(const std::string&) { }
    virtual void SetUserProperty(const std::string&, const std::string&) { }
    /// The player's consent to storing and using the data, for advertisements too.
    virtual void SetConsent(bool) { }
    virtual void SetCollecting(bool) { }
};

} // namespace Engine
