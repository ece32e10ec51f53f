/*
 * Tells the JSON layer which fields the platform credentials have and under which names.
 * SocialCredentials ties the member "typ" to the virtual Typ() and lists the two concrete classes
 * for it, and each of these names SocialCredentials as its parent. A further platform therefore
 * needs its own description and a place in that list.
 */
#include "Networking/SocialCredentials.h"

#include "Support/Json/JsonInfo.h"

namespace Networking {

using namespace Support;

JsonInfo SocialCredentials::GetJsonInfo()
{
    return Describe<SocialCredentials>("SocialCredentials")
        .TypeTag<&SocialCredentials::Typ, GooglePlayCredentials, GameCenterCredentials>("typ")
        .Member("socialId", &SocialCredentials::SocialId)
        .Member("playerName", &SocialCredentials::PlayerName);
}

JsonInfo GooglePlayCredentials::GetJsonInfo()
{
    // The name is the same text that Typ() returns for this class.
    return Describe<GooglePlayCredentials, SocialCredentials>("GooglePlayCredentials")
        .Member("googleAuthCode", &GooglePlayCredentials::GoogleAuthCode);
}

JsonInfo GameCenterVerificationSignature::GetJsonInfo()
{
    using T = GameCenterVerificationSignature;
    return Describe<T>("GameCenterVerificationSignature")
        .Member("certificateUrl", &T::CertificateUrl)
        .Member("signature", &T::Signature)
        .Member("salt", &T::Salt)
        .Member("timestamp", &T::Timestamp)
        .Member("bundleId", &T::BundleId);
}

JsonInfo GameCenterCredentials::GetJsonInfo()
{
    using T = GameCenterCredentials;
    // Signature is required, while the two team members are marked Optional to match their
    // std::optional types.
    return Describe<T, SocialCredentials>("GameCenterCredentials")
        .Member("signature", &T::Signature)
        .Member("teamPlayerId", &T::TeamPlayerId, Optional)
        .Member("teamPlayerIdSignature", &T::TeamPlayerIdSignature, Optional);
}

} // namespace Networking
