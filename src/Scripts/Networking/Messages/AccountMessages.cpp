#include "Networking/Messages/AccountMessages.h"

#include "Networking/SocialCredentials.h"
#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace GameLogic;

const JsonInfo& AccountOverview::GetJsonInfo()
{
    using T = AccountOverview;
    static const JsonInfo info = Describe<T, PlayerData>("AccountOverview")
                                     .Member("gems", &T::Gems)
                                     .Member("gold", &T::Gold)
                                     .Member("fuseCoins", &T::FuseCoins)
                                     .Member("mainLevelIndex", &T::MainLevelIndex);
    return info;
}

const JsonInfo& CheckPlayerNameRequest::GetJsonInfo()
{
    using T = CheckPlayerNameRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("CheckPlayerNameRequest")
                                     .Member("name", &T::Name)
                                     .Member("languageCode", &T::LanguageCode);
    return info;
}

const JsonInfo& CheckPlayerNameResponse::GetJsonInfo()
{
    using T = CheckPlayerNameResponse;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("CheckPlayerNameResponse")
                                     .Member("name", &T::Name)
                                     .Member("error", &T::Error, Optional);
    return info;
}

const JsonInfo& SocialLoginRequest::GetJsonInfo()
{
    using T = SocialLoginRequest;
    static const JsonInfo info = Describe<T, ClientToServerMessage>("SocialLoginRequest")
                                     .Member("socialLogin", &T::SocialLogin)
                                     .Member("switchAction", &T::SwitchAction, Optional)
                                     .Member("debug", &T::Debug, Optional);
    return info;
}

const JsonInfo& SocialLoginResponse::GetJsonInfo()
{
    using T = SocialLoginResponse;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("SocialLoginResponse")
                                     .Member("result", &T::Result)
                                     .Member("otherAccount", &T::OtherAccount, Optional);
    return info;
}

const JsonInfo& GenerateTransferCodeRequest::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<GenerateTransferCodeRequest, ClientToServerMessage>("GenerateTransferCodeRequest");
    return info;
}

const JsonInfo& GenerateTransferCodeResponse::GetJsonInfo()
{
    using T = GenerateTransferCodeResponse;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("GenerateTransferCodeResponse")
                                     .Member("code", &T::Code, Optional)
                                     .Member("failureReason", &T::FailureReason, Optional);
    return info;
}

GenerateTransferCodeResponse GenerateTransferCodeResponse::Success(std::string code)
{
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

const JsonInfo& PreviewTransferCodeRequest::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<PreviewTransferCodeRequest, ClientToServerMessage>("PreviewTransferCodeRequest")
              .Member("transferCode", &PreviewTransferCodeRequest::TransferCode);
    return info;
}

const JsonInfo& PreviewTransferCodeResponse::GetJsonInfo()
{
    using T = PreviewTransferCodeResponse;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("PreviewTransferCodeResponse")
                                     .Member("canApply", &T::CanApply)
                                     .Member("otherAccount", &T::OtherAccount, Optional)
                                     .Member("failureReason", &T::FailureReason, Optional);
    return info;
}

PreviewTransferCodeResponse PreviewTransferCodeResponse::Success(AccountOverview otherAccount)
{
    PreviewTransferCodeResponse response;
    response.CanApply = true;
    response.OtherAccount = std::move(otherAccount);
    response.FailureReason = "";
    return response;
}

PreviewTransferCodeResponse PreviewTransferCodeResponse::Failure(std::string failureReason)
{
    PreviewTransferCodeResponse response;
    response.FailureReason = std::move(failureReason);
    return response;
}

const JsonInfo& ApplyTransferCodeRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<ApplyTransferCodeRequest, ClientToServerMessage>("ApplyTransferCodeRequest")
                                     .Member("transferCode", &ApplyTransferCodeRequest::TransferCode);
    return info;
}

const JsonInfo& ApplyTransferCodeResponse::GetJsonInfo()
{
    using T = ApplyTransferCodeResponse;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("ApplyTransferCodeResponse")
                                     .Member("applySucceeded", &T::ApplySucceeded)
                                     .Member("otherAccount", &T::OtherAccount, Optional)
                                     .Member("failureReason", &T::FailureReason, Optional);
    return info;
}

ApplyTransferCodeResponse ApplyTransferCodeResponse::Success(AccountOverview otherAccount)
{
    ApplyTransferCodeResponse response;
    response.ApplySucceeded = true;
    response.OtherAccount = std::move(otherAccount);
    response.FailureReason = "";
    return response;
}

ApplyTransferCodeResponse ApplyTransferCodeResponse::Failure(std::string failureReason)
{
    ApplyTransferCodeResponse response;
    response.FailureReason = std::move(failureReason);
    return response;
}

const JsonInfo& ConfirmTransferRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<ConfirmTransferRequest, ClientToServerMessage>("ConfirmTransferRequest")
                                     .Member("transferCode", &ConfirmTransferRequest::TransferCode);
    return info;
}

const JsonInfo& ConfirmTransferResponse::GetJsonInfo()
{
    using T = ConfirmTransferResponse;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("ConfirmTransferResponse")
                                     .Member("transferSucceeded", &T::TransferSucceeded)
                                     .Member("failureReason", &T::FailureReason, Optional);
    return info;
}

ConfirmTransferResponse ConfirmTransferResponse::Success()
{
    ConfirmTransferResponse response;
    response.TransferSucceeded = true;
    return response;
}

ConfirmTransferResponse ConfirmTransferResponse::Failure(std::string failureReason)
{
    ConfirmTransferResponse response;
    response.FailureReason = std::move(failureReason);
    return response;
}

const JsonInfo& ImportProgressFromProductionRequest::GetJsonInfo()
{
    static const JsonInfo info = Describe<ImportProgressFromProductionRequest, ApplyTransferCodeRequest>(
        "ImportProgressFromProductionRequest");
    return info;
}

const JsonInfo& ImportProgressFromProductionResponse::GetJsonInfo()
{
    using T = ImportProgressFromProductionResponse;
    static const JsonInfo info = Describe<T, ServerToClientMessage>("ImportProgressFromProductionResponse")
                                     .Member("importSuccessful", &T::ImportSuccessful)
                                     .Member("failureReason", &T::FailureReason, Optional);
    return info;
}

ImportProgressFromProductionResponse ImportProgressFromProductionResponse::Success()
{
    ImportProgressFromProductionResponse response;
    response.ImportSuccessful = true;
    return response;
}

ImportProgressFromProductionResponse ImportProgressFromProductionResponse::Failure(std::string failureReason)
{
    ImportProgressFromProductionResponse response;
    response.FailureReason = std::move(failureReason);
    return response;
}

const JsonInfo& GenerateFriendCodeRequest::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<GenerateFriendCodeRequest, ClientToServerMessage>("GenerateFriendCodeRequest");
    return info;
}

const JsonInfo& GenerateFriendCodeResponse::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<GenerateFriendCodeResponse, ServerToClientMessage>("GenerateFriendCodeResponse")
              .Member("code", &GenerateFriendCodeResponse::Code);
    return info;
}

const JsonInfo& GetInviteSenderUserNameRequest::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<GetInviteSenderUserNameRequest, ClientToServerMessage>("GetInviteSenderUserNameRequest");
    return info;
}

const JsonInfo& GetInviteSenderUserNameResponse::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<GetInviteSenderUserNameResponse, ServerToClientMessage>("GetInviteSenderUserNameResponse")
              .Member("userName", &GetInviteSenderUserNameResponse::UserName);
    return info;
}

const JsonInfo& RecentActivityRequest::GetJsonInfo()
{
    static const JsonInfo info
        = Describe<RecentActivityRequest, ClientToServerMessage>("RecentActivityRequest")
              .Member("oldestReceivedEntryEpochTs", &RecentActivityRequest::OldestReceivedEntryEpochTs);
    return info;
}

const JsonInfo& RecentActivityResponse::GetJsonInfo()
{
    using T = RecentActivityResponse;
    static const JsonInfo info
        = Describe<T, ServerToClientMessage>("RecentActivityResponse")
              .Member("entries", &T::Entries)
              .Member("previousOldestReceivedEntryEpochTs", &T::PreviousOldestReceivedEntryEpochTs)
              .Member("serverError", &T::ServerError, Optional);
    return info;
}

RecentActivityResponse RecentActivityResponse::ErrorResponse()
{
    RecentActivityResponse response;
    response.ServerError = true;
    return response;
}

const JsonInfo& ReportPlayerResponse::GetJsonInfo()
{
    static const JsonInfo info = Describe<ReportPlayerResponse, ServerToClientMessage>("ReportPlayerResponse");
    return info;
}

} // namespace Networking
