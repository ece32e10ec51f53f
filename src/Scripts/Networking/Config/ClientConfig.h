#pragma once

#include "Support/LanguageOverrides.h"
#include "Support/LanguageType.h"
#include "Support/Ref.h"

#include <optional>

namespace GameLogic {
class LogicConfiguration;
}

namespace Networking {

/// Texts that replace the game's own ones.
class LanguageOverridesConfiguration {
public:
    std::optional<Support::LanguageOverrides> Overrides;

    static Support::JsonInfo GetJsonInfo();
};

/// Settings of the detector of click patterns.
class EventProcessorConfiguration {
public:
    bool Enabled = false;
    int MatchLimit = 0;
    int EventsHistorySize = 0;
    int RecentEventsHistorySize = 0;
    int MinDistanceBetweenClicks = 0;
    int SyncPeriodMin = 0;
    int SyncPeriodMax = 0;

    static Support::JsonInfo GetJsonInfo();
};

/// The rules and some switches, as the server sets them. Members that nothing reads stay: both ends compute a hash of
/// all.
class ClientConfig {
public:
    std::optional<std::string> AbCode;
    Support::Ref<GameLogic::LogicConfiguration> Logic;
    int AbTestParam = 0;
    bool LogEventTrackerEnabled = false;
    /// Sent as a part of its own.
    Support::Ref<LanguageOverridesConfiguration> LanguageOverrides;
    bool CountryFlagsEnabled = false;
    std::optional<Support::List<std::string>> BuildsWithFastClientLogFlush;
    bool RatingPromptEnabled = false;
    Support::List<Support::LanguageType> RatingPromptDisabledLanguages;
    int FastClientLogFlushTimeSeconds = 0;
    bool LocalizationDevBuildEnabled = false;
    std::optional<Support::List<std::string>> ProductsFreeOnBeta;
    std::optional<Support::List<std::string>> ProductsConfiguredOnAlpha;
    bool DisableOutgoingLinksAndroid = false;
    bool DisableOutgoingLinkIos = false;
    EventProcessorConfiguration EventProcessor;

    bool DisableOutgoingLinks() const { return DisableOutgoingLinksAndroid; }

    static Support::JsonInfo GetJsonInfo();
};

// Records of the server that nothing refers to yet.

class PopupSuppressionConfiguration {
public:
    bool Enabled = false;
    int Threshold = 0;
    int64_t IntervalSeconds = 0;

    static Support::JsonInfo GetJsonInfo();
};

class HostAndPort {
public:
    std::string Host;
    int Port = 0;

    std::string ToString() const { return Host + ":" + std::to_string(Port); }
    bool operator==(const HostAndPort&) const = default;

    static Support::JsonInfo GetJsonInfo();
};

} // namespace Networking
