#pragma once

#include "GameLogic/ProgressPointer.h"

namespace Support {
class JsonInfo;
}

namespace GameLogic {

using namespace Support;

class UpdateGdprConsentOperation;

/// The player's answer to the terms on personal data, and their version.
class GdprConsentState {
public:
    void Init(GameProgress& progress) { _progress = progress; }

    int LastUpdateTermsVersion = 0;

    bool HasAcceptedCurrentTerms() const;
    /// Whether there are newer terms than those last answered.
    bool ShouldAskForConsent() const;

    void UpdateConsent(const UpdateGdprConsentOperation& operation);

    static JsonInfo GetJsonInfo();

private:
    int CurrentTermsVersion() const;

    ProgressPointer _progress;
    bool _termsAccepted = false;
};

} // namespace GameLogic
