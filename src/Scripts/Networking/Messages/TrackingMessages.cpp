#include "Networking/Messages/TrackingMessages.h"

#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace Support;

const JsonInfo& ClientEventsRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<ClientEventsRequest, ClientToServerMessage>("ClientEventsRequest")
                                     .Member("events", &ClientEventsRequest::Events);
    return info;
}

const JsonInfo& ClientEventsResponse::GetJsonInfo()
{
    static const JsonInfo info = Describe<ClientEventsResponse, ServerToClientMessage>("ClientEventsResponse");
    return info;
}

const JsonInfo& OnboardingStepRequest::GetJsonInfo()
{
    using T = OnboardingStepRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("OnboardingStepRequest")
                                     .Member("step", &T::Step)
                                     .Member("seconds", &T::Seconds);
    return info;
}

const JsonInfo& TrackTutorialStepRequest::GetJsonInfo()
{
    using T = TrackTutorialStepRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("TrackTutorialStepRequest")
                                     .Member("tutorialId", &T::TutorialId)
                                     .Member("checkpointId", &T::CheckpointId)
                                     .Member("stepId", &T::StepId)
                                     .Member("stepIndex", &T::StepIndex)
                                     .Member("ageInSeconds", &T::AgeInSeconds);
    return info;
}

const JsonInfo& TrackDeepLinkRequest::GetJsonInfo()
{
    using T = TrackDeepLinkRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("TrackDeepLinkRequest")
                                     .Member("deepLinkType", &T::DeepLinkType)
                                     .Member("deepLinkData", &T::DeepLinkData)
                                     .Member("status", &T::Status);
    return info;
}

const JsonInfo& TrackingIdentifierRequest::GetJsonInfo()
{
    using T = TrackingIdentifierRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("TrackingIdentifierRequest")
                                     .Member("advertisingId", &T::AdvertisingId)
                                     .Member("qorTrackingId", &T::QorTrackingId);
    return info;
}

const JsonInfo& TrackingIdentifierResponse::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<TrackingIdentifierResponse, ServerToClientMessage>("TrackingIdentifierResponse");
    return info;
}

const JsonInfo& TrackPurchaseFunnelRequest::GetJsonInfo()
{
    using T = TrackPurchaseFunnelRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("TrackPurchaseFunnelRequest")
                                     .Member("flowId", &T::FlowId)
                                     .Member("step", &T::Step)
                                     .Member("productId", &T::ProductId)
                                     .Member("details", &T::Details, Optional);
    return info;
}

const JsonInfo& TrackAppTrackingTransparencyRequest::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<TrackAppTrackingTransparencyRequest, ClientToServerMessage>("TrackAppTrackingTransparencyRequest")
              .Member("status", &TrackAppTrackingTransparencyRequest::Status);
    return info;
}

const JsonInfo& TrackConversionValueRequest::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<TrackConversionValueRequest, ClientToServerMessage>("TrackConversionValueRequest")
              .Member("value", &TrackConversionValueRequest::Value);
    return info;
}

const JsonInfo& TrackVideoAdsRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<TrackVideoAdsRequest, ClientToServerMessage>("TrackVideoAdsRequest")
                                     .Member("trackAction", &TrackVideoAdsRequest::TrackAction);
    return info;
}

const JsonInfo& TrackAppsFlyerRequest::GetJsonInfo()
{
    using T = TrackAppsFlyerRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("TrackAppsFlyerRequest")
                                     .Member("appsFlyerDeviceId", &T::AppsFlyerDeviceId)
                                     .Member("playerPrefsKey", &T::PlayerPrefsKey);
    return info;
}

const JsonInfo& TrackAppsFlyerResponse::GetJsonInfo()
{
    static const JsonInfo info = Describe<TrackAppsFlyerResponse, ServerToClientMessage>("TrackAppsFlyerResponse")
                                     .Member("playerPrefsKey", &TrackAppsFlyerResponse::PlayerPrefsKey);
    return info;
}

} // namespace Networking
