/*
 * Describes the account messages for JSON and builds their ready-made responses. Each GetJsonInfo
 * gives the class's name and base class and ties JSON names to fields; a field left out of the
 * chain isn't described by it. The Success and Failure functions start from a default response and
 * set only what differs, so they depend on the initial values in the header. The JSON names are
 * separate strings: renaming a C++ field leaves them as they are, while changing a string changes
 * the format that both sides have to agree on.
 */
#include "Networking/Messages/AccountMessages.h"

#include "Networking/SocialCredentials.h"
#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace GameLogic;

JsonInfo AccountOverview::GetJsonInfo()
{
    using T = AccountOverview;
    // Names PlayerData as the base, so only the fields added by this class are listed here.
    return Describe<T, PlayerData>("AccountOverview")
        .Member("gems", &T::Gems)
        .Member("gold", &T::Gold)
        .Member("fuseCoins", &T::FuseCoins)
        .Member("mainLevelIndex", &T::MainLevelIndex);
}

JsonInfo CheckPlayerNameRequest::GetJsonInfo()
{
    using T = CheckPlayerNameRequest;
    return Describe<T, ClientToServerMessage>("CheckPlayerNameRequest")
        .Member("name", &T::Name)
        .Member("languageCode", &T::LanguageCode);
}

JsonInfo CheckPlayerNameResponse::GetJsonInfo()
{
    using T = CheckPlayerNameResponse;
    // The name is a plain member, while the error is marked Optional, matching its std::optional
    // field.
    return Describe<T, ServerToClientMessage>("CheckPlayerNameResponse")
        .Member("name", &T::Name)
        .Member("error", &T::Error, Optional);
}

JsonInfo SocialLoginRequest::GetJsonInfo()
{
    using T = SocialLoginRequest;
    // Describing the credentials takes the include of their header above, as the message's own
    // header only declares the class.
    return Describe<T, ClientToServerMessage>("SocialLoginRequest")
        .Member("socialLogin", &T::SocialLogin)
        .Member("switchAction", &T::SwitchAction, Optional)
        .Member("debug", &T::Debug, Optional);
}

JsonInfo SocialLoginResponse::GetJsonInfo()
{
    using T = SocialLoginResponse;
    // The other account is Optional because the constructor that takes just a result leaves it
    // unset.
    return Describe<T, ServerToClientMessage>("SocialLoginResponse")
        .Member("result", &T::Result)
        .Member("otherAccount", &T::OtherAccount, Optional);
}

JsonInfo GenerateTransferCodeRequest::GetJsonInfo()
{
    // Has no members of its own, so the request consists of its type and whatever the base class
    // describes.
    return Describe<GenerateTransferCodeRequest, ClientToServerMessage>("GenerateTransferCodeRequest");
}

JsonInfo GenerateTransferCodeResponse::GetJsonInfo()
{
    using T = GenerateTransferCodeResponse;
    return Describe<T, ServerToClientMessage>("GenerateTransferCodeResponse")
        .Member("code", &T::Code, Optional)
        .Member("failureReason", &T::FailureReason, Optional);
}

GenerateTransferCodeResponse GenerateTransferCodeResponse::Success(std::string code)
{
    // Both optional fields are set here and in Failure. Testing whether Code or FailureReason has
    // a value therefore doesn't tell the two outcomes apart.
    GenerateTransferCodeResponse response;
    response.Code = std::move(code);
    response.FailureReason = "";
    return response;
}

GenerateTransferCodeResponse GenerateTransferCodeResponse::Failure(std::string failureReason)
{
    GenerateTransferCodeResponse response;
    response.Code = "";
    response.FailureReason = std::move(failureReason);
    return response;
}

JsonInfo PreviewTransferCodeRequest::GetJsonInfo()
{
    return Describe<PreviewTransferCodeRequest, ClientToServerMessage>("PreviewTransferCodeRequest")
        .Member("transferCode", &PreviewTransferCodeRequest::TransferCode);
}

JsonInfo PreviewTransferCodeResponse::GetJsonInfo()
{
    using T = PreviewTransferCodeResponse;
    // CanApply isn't Optional, so the outcome is described as a member of its own and needn't be
    // derived from the other two.
    return Describe<T, ServerToClientMessage>("PreviewTransferCodeResponse")
        .Member("canApply", &T::CanApply)
        .Member("otherAccount", &T::OtherAccount, Optional)
        .Member("failureReason", &T::FailureReason, Optional);
}

PreviewTransferCodeResponse PreviewTransferCodeResponse::Success(AccountOverview otherAccount)
{
    // FailureReason is set on success too, so its presence doesn't mean a failure. CanApply is
    // what decides.
    PreviewTransferCodeResponse response;
    response.CanApply = true;
    response.OtherAccount = std::move(otherAccount);
    response.FailureReason = "";
    return response;
}

PreviewTransferCodeResponse PreviewTransferCodeResponse::Failure(std::string failureReason)
{
    // CanApply stays false and OtherAccount stays unset, as initialised in the header.
    PreviewTransferCodeResponse response;
    response.FailureReason = std::move(failureReason);
    return response;
}

JsonInfo ApplyTransferCodeRequest::GetJsonInfo()
{
    return Describe<ApplyTransferCodeRequest, ClientToServerMessage>("ApplyTransferCodeRequest")
        .Member("transferCode", &ApplyTransferCodeRequest::TransferCode);
}

JsonInfo ApplyTransferCodeResponse::GetJsonInfo()
{
    using T = ApplyTransferCodeResponse;
    // The same shape as the preview's response, except that the flag is called applySucceeded. A
    // reader of one can't be used for the other unchanged.
    return Describe<T, ServerToClientMessage>("ApplyTransferCodeResponse")
        .Member("applySucceeded", &T::ApplySucceeded)
        .Member("otherAccount", &T::OtherAccount, Optional)
        .Member("failureReason", &T::FailureReason, Optional);
}

ApplyTransferCodeResponse ApplyTransferCodeResponse::Success(AccountOverview otherAccount)
{
    // As in the preview, the reason is set along with the account, so callers have to look at
    // ApplySucceeded.
    ApplyTransferCodeResponse response;
    response.ApplySucceeded = true;
    response.OtherAccount = std::move(otherAccount);
    response.FailureReason = "";
    return response;
}

ApplyTransferCodeResponse ApplyTransferCodeResponse::Failure(std::string failureReason)
{
    // Only the reason is set: ApplySucceeded is false from the start and no account is attached.
    ApplyTransferCodeResponse response;
    response.FailureReason = std::move(failureReason);
    return response;
}

JsonInfo ConfirmTransferRequest::GetJsonInfo()
{
    return Describe<ConfirmTransferRequest, ClientToServerMessage>("ConfirmTransferRequest")
        .Member("transferCode", &ConfirmTransferRequest::TransferCode);
}

JsonInfo ConfirmTransferResponse::GetJsonInfo()
{
    using T = ConfirmTransferResponse;
    return Describe<T, ServerToClientMessage>("ConfirmTransferResponse")
        .Member("transferSucceeded", &T::TransferSucceeded)
        .Member("failureReason", &T::FailureReason, Optional);
}

ConfirmTransferResponse ConfirmTransferResponse::Success()
{
    // Unlike the preview and apply responses, this one leaves FailureReason unset on success.
    ConfirmTransferResponse response;
    response.TransferSucceeded = true;
    return response;
}

ConfirmTransferResponse ConfirmTransferResponse::Failure(std::string failureReason)
{
    // TransferSucceeded keeps its initial false, so the reason is all that has to be filled in.
    ConfirmTransferResponse response;
    response.FailureReason = std::move(failureReason);
    return response;
}

JsonInfo ImportProgressFromProductionRequest::GetJsonInfo()
{
    // The base given here is ApplyTransferCodeRequest, whose description already holds
    // transferCode. Listing it again would describe the same field twice.
    return Describe<ImportProgressFromProductionRequest, ApplyTransferCodeRequest>(
        "ImportProgressFromProductionRequest");
}

JsonInfo ImportProgressFromProductionResponse::GetJsonInfo()
{
    using T = ImportProgressFromProductionResponse;
    return Describe<T, ServerToClientMessage>("ImportProgressFromProductionResponse")
        .Member("importSuccessful", &T::ImportSuccessful)
        .Member("failureReason", &T::FailureReason, Optional);
}

ImportProgressFromProductionResponse ImportProgressFromProductionResponse::Success()
{
    // FailureReason stays unset, as in ConfirmTransferResponse.
    ImportProgressFromProductionResponse response;
    response.ImportSuccessful = true;
    return response;
}

ImportProgressFromProductionResponse ImportProgressFromProductionResponse::Failure(std::string failureReason)
{
    // Relies on ImportSuccessful being false initially.
    ImportProgressFromProductionResponse response;
    response.FailureReason = std::move(failureReason);
    return response;
}

JsonInfo GenerateFriendCodeRequest::GetJsonInfo()
{
    return Describe<GenerateFriendCodeRequest, ClientToServerMessage>("GenerateFriendCodeRequest");
}

JsonInfo GenerateFriendCodeResponse::GetJsonInfo()
{
    // There is no member for a failure, so this response can't report one by itself.
    return Describe<GenerateFriendCodeResponse, ServerToClientMessage>("GenerateFriendCodeResponse")
        .Member("code", &GenerateFriendCodeResponse::Code);
}

JsonInfo GetInviteSenderUserNameRequest::GetJsonInfo()
{
    return Describe<GetInviteSenderUserNameRequest, ClientToServerMessage>("GetInviteSenderUserNameRequest");
}

JsonInfo GetInviteSenderUserNameResponse::GetJsonInfo()
{
    return Describe<GetInviteSenderUserNameResponse, ServerToClientMessage>("GetInviteSenderUserNameResponse")
        .Member("userName", &GetInviteSenderUserNameResponse::UserName);
}

JsonInfo RecentActivityRequest::GetJsonInfo()
{
    return Describe<RecentActivityRequest, ClientToServerMessage>("RecentActivityRequest")
        .Member("oldestReceivedEntryEpochTs", &RecentActivityRequest::OldestReceivedEntryEpochTs);
}

JsonInfo RecentActivityResponse::GetJsonInfo()
{
    using T = RecentActivityResponse;
    // The timestamp carries the "previous" prefix here and not in the request, so the two JSON
    // names differ. ServerError is a plain bool marked Optional, with false as its initial value.
    return Describe<T, ServerToClientMessage>("RecentActivityResponse")
        .Member("entries", &T::Entries)
        .Member("previousOldestReceivedEntryEpochTs", &T::PreviousOldestReceivedEntryEpochTs)
        .Member("serverError", &T::ServerError, Optional);
}

RecentActivityResponse RecentActivityResponse::ErrorResponse()
{
    // Entries and the timestamp keep their defaults, so an error looks like a response without
    // news unless ServerError is checked first.
    RecentActivityResponse response;
    response.ServerError = true;
    return response;
}

JsonInfo ReportPlayerResponse::GetJsonInfo()
{
    // Carries no members: its arrival is the whole answer.
    return Describe<ReportPlayerResponse, ServerToClientMessage>("ReportPlayerResponse");
}

} // namespace Networking
