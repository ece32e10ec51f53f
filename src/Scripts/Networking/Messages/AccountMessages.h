/*
 * Declares the requests and responses about a player's account: checking names, linking a social
 * login, moving an account by transfer code, friend codes and recent activity. Requests derive
 * from ClientToServerMessage and responses from ServerToClientMessage, and their JSON form is
 * defined in the .cpp file. Several responses pair a success flag that starts as false with an
 * optional reason, and static functions build the two outcomes. A new field needs an initial value
 * here and an entry in the class's GetJsonInfo.
 */
#pragma once

#include "GameLogic/Profile/PlayerData.h"
#include "Networking/Messages/ClientToServerMessage.h"
#include "Networking/Messages/ServerToClientMessage.h"

namespace Networking {

// A declaration is enough here because the credentials are held only through a Ref.
class SocialCredentials;

// The player's account: its name, and how it moves between devices.

/// What the player sees of an account before taking it over.
class AccountOverview final : public GameLogic::PlayerData {
public:
    // Starts at 0 like the other counters, so an overview that was only partly filled in has no
    // indeterminate values.
    int Gems = 0;
    int Gold = 0;
    int FuseCoins = 0;
    int MainLevelIndex = 0;

    static Support::JsonInfo GetJsonInfo();
};

class CheckPlayerNameRequest final : public ClientToServerMessage {
public:
    MESSAGE(CheckPlayerNameRequest);

    GameLogic::PlayerName Name;
    std::string LanguageCode;
};

class CheckPlayerNameResponse final : public ServerToClientMessage {
public:
    MESSAGE(CheckPlayerNameResponse);

    // The codes are strings and not an enum, so Error can also hold a text that isn't listed here.
    static constexpr std::string_view ErrorTooShort = "too_short";
    static constexpr std::string_view ErrorTooLong = "too_long";

    GameLogic::PlayerName Name;
    // Unset by default, and nothing in this class ties it to the name.
    std::optional<std::string> Error;
};

DEFINE_ENUM(SwitchAccountAction, None, ReplaceCurrentWithCloud, ReplaceCloudWithCurrent);

/// Links the account to the platform's.
class SocialLoginRequest final : public ClientToServerMessage {
public:
    MESSAGE(SocialLoginRequest);

    Support::Ref<SocialCredentials> SocialLogin;
    // The braces give it a defined value even when the sender doesn't choose an action.
    SwitchAccountAction SwitchAction {};
    std::optional<std::string> Debug;
};

DEFINE_ENUM(SocialLoginResult, NotChanged, Linked, NeedConfirmation, Switched);

class SocialLoginResponse final : public ServerToClientMessage {
public:
    MESSAGE(SocialLoginResponse);

    // Leaves Result value-initialised and the account unset, for code that fills in the fields
    // afterwards.
    SocialLoginResponse() = default;
    explicit SocialLoginResponse(SocialLoginResult result) : Result(result) { }
    /// The platform's account is linked to another account of the game, so the player has to choose.
    explicit SocialLoginResponse(AccountOverview otherAccount)
        : Result(SocialLoginResult::NeedConfirmation), OtherAccount(std::move(otherAccount))
    {
    }

    SocialLoginResult Result {};
    // The constructor for NeedConfirmation is the one that sets it. With the other constructors it
    // has no value, so it has to be tested before use.
    std::optional<AccountOverview> OtherAccount;
};

class GenerateTransferCodeRequest final : public ClientToServerMessage {
public:
    MESSAGE(GenerateTransferCodeRequest);
};

class GenerateTransferCodeResponse final : public ServerToClientMessage {
public:
    MESSAGE(GenerateTransferCodeResponse);

    // Success and Failure set both fields, so the presence of a value doesn't show which of them
    // was called.
    std::optional<std::string> Code;
    std::optional<std::string> FailureReason;

    static GenerateTransferCodeResponse Success(std::string code);
    static GenerateTransferCodeResponse Failure(std::string failureReason);
};

/// Asks which account the code belongs to.
class PreviewTransferCodeRequest final : public ClientToServerMessage {
public:
    MESSAGE(PreviewTransferCodeRequest);

    std::string TransferCode;
};

class PreviewTransferCodeResponse final : public ServerToClientMessage {
public:
    MESSAGE(PreviewTransferCodeResponse);

    // Starts as false, so a response that nobody filled in counts as a refusal. Success is the
    // function that changes it.
    bool CanApply = false;
    std::optional<AccountOverview> OtherAccount;
    std::optional<std::string> FailureReason;

    static PreviewTransferCodeResponse Success(AccountOverview otherAccount);
    static PreviewTransferCodeResponse Failure(std::string failureReason);
};

// Not final, because ImportProgressFromProductionRequest derives from it and takes over
// TransferCode.
class ApplyTransferCodeRequest : public ClientToServerMessage {
public:
    MESSAGE(ApplyTransferCodeRequest);

    std::string TransferCode;
};

class ApplyTransferCodeResponse final : public ServerToClientMessage {
public:
    MESSAGE(ApplyTransferCodeResponse);

    bool ApplySucceeded = false;
    std::optional<AccountOverview> OtherAccount;
    // Also set by Success, so test ApplySucceeded and not whether there is a reason.
    std::optional<std::string> FailureReason;

    static ApplyTransferCodeResponse Success(AccountOverview otherAccount);
    static ApplyTransferCodeResponse Failure(std::string failureReason);
};

class ConfirmTransferRequest final : public ClientToServerMessage {
public:
    MESSAGE(ConfirmTransferRequest);

    std::string TransferCode;
};

class ConfirmTransferResponse final : public ServerToClientMessage {
public:
    MESSAGE(ConfirmTransferResponse);

    bool TransferSucceeded = false;
    // Set by Failure only, in contrast to the preview and apply responses.
    std::optional<std::string> FailureReason;

    static ConfirmTransferResponse Success();
    static ConfirmTransferResponse Failure(std::string failureReason);
};

/// Copies a player of the real server to a test server.
class ImportProgressFromProductionRequest final : public ApplyTransferCodeRequest {
public:
    // MessageHandler looks up the exact class, so a callback for ApplyTransferCodeRequest doesn't
    // get this message although it is derived from it.
    MESSAGE(ImportProgressFromProductionRequest);
};

class ImportProgressFromProductionResponse final : public ServerToClientMessage {
public:
    MESSAGE(ImportProgressFromProductionResponse);

    bool ImportSuccessful = false;
    // Left without a value by Success.
    std::optional<std::string> FailureReason;

    static ImportProgressFromProductionResponse Success();
    static ImportProgressFromProductionResponse Failure(std::string failureReason);
};

class GenerateFriendCodeRequest final : public ClientToServerMessage {
public:
    MESSAGE(GenerateFriendCodeRequest);
};

class GenerateFriendCodeResponse final : public ServerToClientMessage {
public:
    MESSAGE(GenerateFriendCodeResponse);

    std::string Code;
};

class GetInviteSenderUserNameRequest final : public ClientToServerMessage {
public:
    MESSAGE(GetInviteSenderUserNameRequest);
};

class GetInviteSenderUserNameResponse final : public ServerToClientMessage {
public:
    MESSAGE(GetInviteSenderUserNameResponse);

    std::string UserName;
};

class RecentActivityRequest final : public ClientToServerMessage {
public:
    MESSAGE(RecentActivityRequest);

    // Starts at 0, which is sent unless the caller sets the timestamp of an entry it already has.
    int64_t OldestReceivedEntryEpochTs = 0;
};

class RecentActivityResponse final : public ServerToClientMessage {
public:
    MESSAGE(RecentActivityResponse);

    Support::List<GameLogic::RecentActivityEntry> Entries;
    int64_t PreviousOldestReceivedEntryEpochTs = 0;
    // Check this before using Entries, as ErrorResponse sets only this flag.
    bool ServerError = false;

    static RecentActivityResponse ErrorResponse();
};

class ReportPlayerResponse final : public ServerToClientMessage {
public:
    MESSAGE(ReportPlayerResponse);
};

} // namespace Networking
