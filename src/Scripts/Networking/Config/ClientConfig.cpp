/*
 * Describes the configuration classes member by member for JSON, with one GetJsonInfo for each
 * class. ClientConfig refers to the language overrides and the event processor settings, which
 * have descriptions of their own. The key names are shared with the server, so a rename must
 * happen on both ends.
 */
#include "Networking/Config/ClientConfig.h"

#include "GameLogic/LogicConfiguration.h"
#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace Support;

JsonInfo LanguageOverridesConfiguration::GetJsonInfo()
{
    return Describe<LanguageOverridesConfiguration>("LanguageOverridesConfiguration")
        .Member("overrides", &LanguageOverridesConfiguration::Overrides, Optional);
}

JsonInfo EventProcessorConfiguration::GetJsonInfo()
{
    using T = EventProcessorConfiguration;
    // None of these members is marked Optional, unlike most of the switches in ClientConfig.
    return Describe<T>("EventProcessorConfiguration")
        .Member("enabled", &T::Enabled)
        .Member("matchLimit", &T::MatchLimit)
        .Member("eventsHistorySize", &T::EventsHistorySize)
        .Member("recentEventsHistorySize", &T::RecentEventsHistorySize)
        .Member("minDistanceBetweenClicks", &T::MinDistanceBetweenClicks)
        .Member("syncPeriodMin", &T::SyncPeriodMin)
        .Member("syncPeriodMax", &T::SyncPeriodMax);
}

JsonInfo ClientConfig::GetJsonInfo()
{
    using T = ClientConfig;
    // Only the logic, the languages without a rating prompt and the event processor lack the
    // Optional mark. The language overrides need it because they travel separately, and
    // ClientConfigAndId::Apply puts them in afterwards. Logic has to be there, since Apply
    // dereferences it.
    return Describe<T>("ClientConfig")
        .Member("abCode", &T::AbCode, Optional)
        .Member("logic", &T::Logic)
        .Member("abTestParam", &T::AbTestParam, Optional)
        .Member("logEventTrackerEnabled", &T::LogEventTrackerEnabled, Optional)
        .Member("languageOverrides", &T::LanguageOverrides, Optional)
        .Member("countryFlagsEnabled", &T::CountryFlagsEnabled, Optional)
        .Member("buildsWithFastClientLogFlush", &T::BuildsWithFastClientLogFlush, Optional)
        .Member("ratingPromptEnabled", &T::RatingPromptEnabled, Optional)
        .Member("ratingPromptDisabledLanguages", &T::RatingPromptDisabledLanguages)
        .Member("fastClientLogFlushTimeSeconds", &T::FastClientLogFlushTimeSeconds, Optional)
        .Member("localizationDevBuildEnabled", &T::LocalizationDevBuildEnabled, Optional)
        .Member("productsFreeOnBeta", &T::ProductsFreeOnBeta, Optional)
        .Member("productsConfiguredOnAlpha", &T::ProductsConfiguredOnAlpha, Optional)
        .Member("disableOutgoingLinksAndroid", &T::DisableOutgoingLinksAndroid, Optional)
        .Member("disableOutgoingLinkIos", &T::DisableOutgoingLinkIos, Optional)
        .Member("eventProcessor", &T::EventProcessor);
}

JsonInfo PopupSuppressionConfiguration::GetJsonInfo()
{
    using T = PopupSuppressionConfiguration;
    // The class initializes these to false, 0 and 0, which is what remains when nothing sets them.
    return Describe<T>("PopupSuppressionConfiguration")
        .Member("enabled", &T::Enabled, Optional)
        .Member("threshold", &T::Threshold, Optional)
        .Member("intervalSeconds", &T::IntervalSeconds, Optional);
}

JsonInfo HostAndPort::GetJsonInfo()
{
    // Neither member is marked Optional, so an address consists of both.
    return Describe<HostAndPort>("HostAndPort").Member("host", &HostAndPort::Host).Member("port", &HostAndPort::Port);
}

} // namespace Networking
