#include "Networking/SocialCredentials.h"

#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace Support;

const JsonInfo& SocialCredentials::GetJsonInfo()
{
    static const JsonInfo info = Describe<SocialCredentials>("SocialCredentials")
                                     .TypeTag<&SocialCredentials::Typ>("typ",
                                         {{"GooglePlayCredentials", GooglePlayCredentials::GetJsonInfo},
                                             {"GameCenterCredentials", GameCenterCredentials::GetJsonInfo}})
                                     .Member("socialId", &SocialCredentials::SocialId)
                                     .Member("playerName", &SocialCredentials::PlayerName);
    return info;
}

const JsonInfo& GooglePlayCredentials::GetJsonInfo()
{
    static const JsonInfo info = Describe<GooglePlayCredentials, SocialCredentials>("GooglePlayCredentials")
                                     .Member("googleAuthCode", &GooglePlayCredentials::GoogleAuthCode);
    return info;
}

const JsonInfo& GameCenterVerificationSignature::GetJsonInfo()
{
    using T = GameCenterVerificationSignature;
    static const JsonInfo info = Describe<T>("GameCenterVerificationSignature")
                                     .Member("certificateUrl", &T::CertificateUrl)
                                     .Member("signature", &T::Signature)
                                     .Member("salt", &T::Salt)
                                     .Member("timestamp", &T::Timestamp)
                                     .Member("bundleId", &T::BundleId);
    return info;
}

const JsonInfo& GameCenterCredentials::GetJsonInfo()
{
    using T = GameCenterCredentials;
    static const JsonInfo info = Describe<T, SocialCredentials>("GameCenterCredentials")
                                     .Member("signature", &T::Signature)
                                     .Member("teamPlayerId", &T::TeamPlayerId, Optional)
                                     .Member("teamPlayerIdSignature", &T::TeamPlayerIdSignature, Optional);
    return info;
}

} // namespace Networking
