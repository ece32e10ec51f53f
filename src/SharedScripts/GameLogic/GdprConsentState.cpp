/*
 * Decides from the last answered version and the answer itself whether the player must be asked
 * again, against the version in the legal configuration, which is reached through the pointer set
 * by Init.
 */
#include "GameLogic/GdprConsentState.h"

#include "GameLogic/GameProgress.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Operations/RootOperations.h"

namespace GameLogic {

JsonInfo GdprConsentState::GetJsonInfo()
{
    return Describe<GdprConsentState>("GdprConsentState")
        .Member("lastUpdateTermsVersion", &GdprConsentState::LastUpdateTermsVersion)
        .Member("termsAccepted", &GdprConsentState::_termsAccepted);
}

bool GdprConsentState::HasAcceptedCurrentTerms() const
{
    return _termsAccepted && LastUpdateTermsVersion >= CurrentTermsVersion();
}

bool GdprConsentState::ShouldAskForConsent() const
{
    return LastUpdateTermsVersion < CurrentTermsVersion();
}

void GdprConsentState::UpdateConsent(const UpdateGdprConsentOperation& operation)
{
    // A refusal stores the version too. After declining version 3 the player isn't asked again
    // until the configuration says 4, yet HasAcceptedCurrentTerms stays false.
    LastUpdateTermsVersion = operation.Version;
    _termsAccepted = operation.Agreed;
}

int GdprConsentState::CurrentTermsVersion() const
{
    return _progress->GetConfig()->Legal->GdprTermsCurrentVersion;
}

} // namespace GameLogic
