/*
 * Maps the members of the tracking messages to their JSON names. Requests carry the reports from
 * client to server, and the few responses here are empty or hold a single key. The descriptions
 * name ClientToServerMessage or ServerToClientMessage as base, which decides the direction of the
 * message. The quoted names are shared with the other end and can't change on one side alone.
 */
#include "Networking/Messages/TrackingMessages.h"

#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace Support;

JsonInfo ClientEventsRequest::GetJsonInfo()
{
    // Sends a batch. The same ClientEvent type also travels in "preRegistrationEvents" and
    // "preLoginEvents", so a change to its format reaches those messages too.
    return Describe<ClientEventsRequest, ClientToServerMessage>("ClientEventsRequest")
        .Member("events", &ClientEventsRequest::Events);
}

JsonInfo ClientEventsResponse::GetJsonInfo()
{
    // Without members it can't say which events arrived: it answers the batch as a whole.
    return Describe<ClientEventsResponse, ServerToClientMessage>("ClientEventsResponse");
}

JsonInfo OnboardingStepRequest::GetJsonInfo()
{
    using T = OnboardingStepRequest;
    // The step is free text here, not one of the typed tutorial ids used below.
    return Describe<T, ClientToServerMessage>("OnboardingStepRequest")
        .Member("step", &T::Step)
        .Member("seconds", &T::Seconds);
}

JsonInfo TrackTutorialStepRequest::GetJsonInfo()
{
    using T = TrackTutorialStepRequest;
    // The tutorial, the checkpoint and the step together name the place. "stepIndex" restarts with
    // each checkpoint, so it means little without "checkpointId".
    return Describe<T, ClientToServerMessage>("TrackTutorialStepRequest")
        .Member("tutorialId", &T::TutorialId)
        .Member("checkpointId", &T::CheckpointId)
        .Member("stepId", &T::StepId)
        .Member("stepIndex", &T::StepIndex)
        .Member("ageInSeconds", &T::AgeInSeconds);
}

JsonInfo TrackDeepLinkRequest::GetJsonInfo()
{
    using T = TrackDeepLinkRequest;
    // All three are strings and none is Optional, so a link without data still has a
    // "deepLinkData".
    return Describe<T, ClientToServerMessage>("TrackDeepLinkRequest")
        .Member("deepLinkType", &T::DeepLinkType)
        .Member("deepLinkData", &T::DeepLinkData)
        .Member("status", &T::Status);
}

JsonInfo TrackingIdentifierRequest::GetJsonInfo()
{
    using T = TrackingIdentifierRequest;
    return Describe<T, ClientToServerMessage>("TrackingIdentifierRequest")
        .Member("advertisingId", &T::AdvertisingId)
        .Member("qorTrackingId", &T::QorTrackingId);
}

JsonInfo TrackingIdentifierResponse::GetJsonInfo()
{
    // A bare acknowledgement: it repeats neither identifier.
    return Describe<TrackingIdentifierResponse, ServerToClientMessage>("TrackingIdentifierResponse");
}

JsonInfo TrackPurchaseFunnelRequest::GetJsonInfo()
{
    using T = TrackPurchaseFunnelRequest;
    // "flowId" ties the steps of one purchase together; "details" is Optional because a step may
    // have nothing to add.
    return Describe<T, ClientToServerMessage>("TrackPurchaseFunnelRequest")
        .Member("flowId", &T::FlowId)
        .Member("step", &T::Step)
        .Member("productId", &T::ProductId)
        .Member("details", &T::Details, Optional);
}

JsonInfo TrackAppTrackingTransparencyRequest::GetJsonInfo()
{
    // The status is an AppTrackingStatus, so its enumerators are part of the format as well.
    return Describe<TrackAppTrackingTransparencyRequest, ClientToServerMessage>("TrackAppTrackingTransparencyRequest")
        .Member("status", &TrackAppTrackingTransparencyRequest::Status);
}

JsonInfo TrackConversionValueRequest::GetJsonInfo()
{
    return Describe<TrackConversionValueRequest, ClientToServerMessage>("TrackConversionValueRequest")
        .Member("value", &TrackConversionValueRequest::Value);
}

JsonInfo TrackVideoAdsRequest::GetJsonInfo()
{
    // Reports which VideoAdsTrackAction happened, without naming the ad.
    return Describe<TrackVideoAdsRequest, ClientToServerMessage>("TrackVideoAdsRequest")
        .Member("trackAction", &TrackVideoAdsRequest::TrackAction);
}

JsonInfo TrackAppsFlyerRequest::GetJsonInfo()
{
    using T = TrackAppsFlyerRequest;
    // "playerPrefsKey" is also in TrackAppsFlyerResponse, so the client can tell which report an
    // answer belongs to.
    return Describe<T, ClientToServerMessage>("TrackAppsFlyerRequest")
        .Member("appsFlyerDeviceId", &T::AppsFlyerDeviceId)
        .Member("playerPrefsKey", &T::PlayerPrefsKey);
}

JsonInfo TrackAppsFlyerResponse::GetJsonInfo()
{
    // Brings back the key but not the device id.
    return Describe<TrackAppsFlyerResponse, ServerToClientMessage>("TrackAppsFlyerResponse")
        .Member("playerPrefsKey", &TrackAppsFlyerResponse::PlayerPrefsKey);
}

} // namespace Networking
