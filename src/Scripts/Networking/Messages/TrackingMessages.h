/*
 * Declares the reports that a client sends about its events, onboarding, tutorials, links,
 * purchases and advertising, with the few answers to them. They are plain data: a sender fills the
 * public members, and GetJsonInfo in TrackingMessages.cpp gives their JSON names. Event batches,
 * tracking identifiers and AppsFlyer reports have a response class here; the other requests have
 * none, so a sender shouldn't wait for one of that name. A new response must also be listed in
 * ServerToClientMessage::GetJsonInfo.
 */
#pragma once

#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "Networking/Messages/ClientEvent.h"
#include "Networking/Messages/ClientToServerMessage.h"
#include "Networking/Messages/ServerToClientMessage.h"

namespace Networking {

// Reports about the run, the player's way through the game, and where the player came from.

class ClientEventsRequest final : public ClientToServerMessage {
public:
    MESSAGE(ClientEventsRequest);

    // Several events share one message; their order in the list is the order they are sent in.
    Support::List<ClientEvent> Events;
};

class ClientEventsResponse final : public ServerToClientMessage {
public:
    MESSAGE(ClientEventsResponse);
};

class OnboardingStepRequest final : public ClientToServerMessage {
public:
    MESSAGE(OnboardingStepRequest);

    std::string Step;
    int Seconds = 0;
};

class TrackTutorialStepRequest final : public ClientToServerMessage {
public:
    MESSAGE(TrackTutorialStepRequest);

    // The braces give the id a defined value until the sender sets it.
    GameLogic::TutorialId TutorialId {};
    GameLogic::TutorialCheckpointId CheckpointId {};
    std::string StepId;
    /// Within the checkpoint.
    int StepIndex = 0;
    /// How long the player has played.
    int64_t AgeInSeconds = 0;
};

class TrackDeepLinkRequest final : public ClientToServerMessage {
public:
    MESSAGE(TrackDeepLinkRequest);

    std::string DeepLinkType;
    std::string DeepLinkData;
    std::string Status;
};

class TrackingIdentifierRequest final : public ClientToServerMessage {
public:
    MESSAGE(TrackingIdentifierRequest);

    std::string AdvertisingId;
    std::string QorTrackingId;
};

class TrackingIdentifierResponse final : public ServerToClientMessage {
public:
    MESSAGE(TrackingIdentifierResponse);
};

class TrackPurchaseFunnelRequest final : public ClientToServerMessage {
public:
    MESSAGE(TrackPurchaseFunnelRequest);

    // The same for all steps of one purchase attempt, so that they can be joined afterwards.
    std::string FlowId;
    std::string Step;
    GameLogic::ProductDefinitionId ProductId;
    // Empty when the step has nothing to add.
    std::optional<std::string> Details;
};

// The first four are the states of Apple's App Tracking Transparency. NotAvailable is extra, for
// where that system gives no state.
DEFINE_ENUM(AppTrackingStatus, NotDetermined, Restricted, Denied, Authorized, NotAvailable);

class TrackAppTrackingTransparencyRequest final : public ClientToServerMessage {
public:
    MESSAGE(TrackAppTrackingTransparencyRequest);

    AppTrackingStatus Status {};
};

class TrackConversionValueRequest final : public ClientToServerMessage {
public:
    MESSAGE(TrackConversionValueRequest);

    int Value = 0;
};

// An ad is requested, and then either it is loaded or the network has none to offer, which is
// NoFill. Watching the ad isn't covered.
DEFINE_ENUM(VideoAdsTrackAction, Request, Loaded, NoFill);

class TrackVideoAdsRequest final : public ClientToServerMessage {
public:
    MESSAGE(TrackVideoAdsRequest);

    VideoAdsTrackAction TrackAction {};
};

class TrackAppsFlyerRequest final : public ClientToServerMessage {
public:
    MESSAGE(TrackAppsFlyerRequest);

    std::string AppsFlyerDeviceId;
    // The response returns a key under the same name.
    std::string PlayerPrefsKey;
};

class TrackAppsFlyerResponse final : public ServerToClientMessage {
public:
    MESSAGE(TrackAppsFlyerResponse);

    // Lets the client find the entry that the answered request was about.
    std::string PlayerPrefsKey;
};

} // namespace Networking
