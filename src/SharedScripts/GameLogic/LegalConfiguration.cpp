/*
 * Describes the legal settings for JSON and picks the addresses that fit the current language.
 * LegalUrls holds one set of addresses per language, and Localized chooses among them at each
 * call, so a change of language takes effect at once.
 */
#include "GameLogic/LegalConfiguration.h"

#include "Support/Json/JsonInfo.h"
#include "Support/RulesHost.h"

namespace GameLogic {

JsonInfo LegalUrlConfiguration::GetJsonInfo()
{
    return Describe<LegalUrlConfiguration>("LegalUrlConfiguration")
        .Member("language", &LegalUrlConfiguration::Language)
        .Member("termsOfServiceUrl", &LegalUrlConfiguration::TermsOfServiceUrl)
        .Member("privacyPolicyUrl", &LegalUrlConfiguration::PrivacyPolicyUrl)
        .Member("personalizedAdsUrl", &LegalUrlConfiguration::PersonalizedAdsUrl);
}

const Ref<LegalUrlConfiguration>& LegalConfiguration::Localized() const
{
    // A null pointer means that the language has no entry. The English entry must therefore be
    // configured. The result refers into LegalUrls and must not outlive this configuration.
    const auto* const urls = LegalUrls.TryGetValue(RulesHost::CurrentLanguage);
    return urls ? *urls : LegalUrls[LanguageType::English];
}

JsonInfo LegalConfiguration::GetJsonInfo()
{
    using Self = LegalConfiguration;
    // The dictionary's keys come from the language member of each entry, so the data doesn't state
    // them separately.
    return Describe<Self>("LegalConfiguration")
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
}

} // namespace GameLogic
