/*
 * Ties the keys in the asset's data to the links of the social pages, so a renamed key here no
 * longer matches the stored data.
 */
#include "Configuration/SocialClientConfiguration.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(SocialClientConfiguration)
{
    describe.Field("facebook", &SocialClientConfiguration::FacebookLink)
        .Field("twitter", &SocialClientConfiguration::TwitterLink)
        .Field("youtube", &SocialClientConfiguration::YoutubeLink)
        .Field("reddit", &SocialClientConfiguration::RedditLink)
        .Field("forum", &SocialClientConfiguration::ForumLink);
}

} // namespace Client
