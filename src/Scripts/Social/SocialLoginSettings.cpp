/*
 * Binds the members of the test accounts to the field names in the settings data, so a changed
 * name here needs the same change there.
 */
#include "SocialLoginSettings.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_RECORD(PlatformCredentials)
{
    describe.Field("id", &PlatformCredentials::Id)
        .Field("name", &PlatformCredentials::Name)
        .Field("friends", &PlatformCredentials::CommaSeparatedFriendIds);
}

DESCRIBE_CLASS(SocialLoginSettings)
{
    describe.Field("active", &SocialLoginSettings::ActivePlatformCredentials)
        .Field("all", &SocialLoginSettings::AllPlatformCredentials);
}

} // namespace Client
