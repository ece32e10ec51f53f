#pragma once

#include "GameLogic/Ids.h"
#include "Support/IndexedDictionary.h"
#include "Support/LanguageType.h"

namespace GameLogic {

class LegalUrlConfiguration {
public:
    LanguageType Language {};
    std::string TermsOfServiceUrl;
    std::string PrivacyPolicyUrl;
    std::string PersonalizedAdsUrl;

    static JsonInfo GetJsonInfo();
};

/// The terms and consents that the player is asked for, and their addresses.
class LegalConfiguration {
public:
    int TermsOfServiceCurrentVersion = 0;
    std::string LegalUrlPostFixForCacheBusting;
    bool TermsOfServicePopupEnabled = false;
    bool CaliforniaConsumerPrivacyActEnabled = false;
    int GdprTermsCurrentVersion = 0;
    std::string SupportPageUrl;
    std::string DeleteAccountPageUrl;
    std::string FeedbackEmail;
    bool DebugForceCaliforniaConsumerPrivacyActForAllUsers = false;
    /// Whether the attribution service asks for consent with a dialog of its own.
    bool IsAppsFlyerCMPConsentEnabled = false;
    IndexedDictionary<LanguageType, Ref<LegalUrlConfiguration>> LegalUrls;

    /// The addresses in the player's language, or else the English ones.
    const Ref<LegalUrlConfiguration>& Localized() const;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
