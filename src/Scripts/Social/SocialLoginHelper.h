#pragma once

#include "QorCore/Components/QorBehaviour.h"

namespace Client {

/// Ties the account to the player's account on his platform. There is none on this one yet.
class SocialLoginHelper final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(SocialLoginHelper, QorCore::QorBehaviour);

public:
    /// Whether a sign-in is under way.
    bool LoggingIn() const { return false; }
};

} // namespace Client
