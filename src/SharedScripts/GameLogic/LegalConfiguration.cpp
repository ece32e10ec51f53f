#include "GameLogic/LegalConfiguration.h"

#include "Support/Json/JsonInfo.h"
#include "Support/RulesHost.h"

namespace GameLogic {

const JsonInfo& LegalUrlConfiguration::GetJsonInfo()
{
    static const JsonInfo info = Describe<LegalUrlConfiguration>("LegalUrlConfiguration")
                                     .Member("language", &LegalUrlConfiguration::Language)
                                     .Member("termsOfServiceUrl", &LegalUrlConfiguration::TermsOfServiceUrl)
                                     .Member("privacyPolicyUrl", &LegalUrlConfiguration::PrivacyPolicyUrl)
                                     .Member("personalizedAdsUrl", &LegalUrlConfiguration::PersonalizedAdsUrl);
    return info;
}

const Ref<LegalUrlConfiguration>& LegalConfiguration::Localized() const
{
    const auto* const urls = LegalUrls.TryGetValue(RulesHost::CurrentLanguage);
    return urls ? *urls : LegalUrls[LanguageType::English];
}

const JsonInfo& LegalConfiguration::GetJsonInfo()
{
    using Self = LegalConfiguration;
    static const JsonInfo info
        = Describe<Self>("LegalConfiguration")
              .Member("termsOfServiceCurrentVersion", &Self::TermsOfServiceCurrentVersion)
              .Member("legalUrlPostFixForCacheBusting", &Self::LegalUrlPostFixForCacheBusting)
              .Member("termsOfServicePopupEnabled", &Self::TermsOfServicePopupEnabled)
              .Member("californiaConsumerPrivacyActEnabled", &Self::CaliforniaConsumerPrivacyActEnabled)
              .Member("gdprTermsCurrentVersion", &Self::GdprTermsCurrentVersion)
              .Member("supportPageUrl", &Self::SupportPageUrl)
              .Member("deleteAccountPageUrl", &Self::DeleteAccountPageUrl)
              .Member("feedbackEmail", &Self::FeedbackEmail)
              .Member("debugForceCaliforniaConsumerPrivacyActForAllUsers",
                  &Self::DebugForceCaliforniaConsumerPrivacyActForAllUsers, Optional)
              .Member("isAppsFlyerCMPConsentEnabled", &Self::IsAppsFlyerCMPConsentEnabled, Optional)
              .Member("legalUrls", &Self::LegalUrls, MappedBy("language"));
    return info;
}

} // namespace GameLogic
