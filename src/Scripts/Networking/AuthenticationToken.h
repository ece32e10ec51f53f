#pragma once

#include "Support/PIIWrapper.h"

namespace Networking {

/// What proves to the server that this is the player's device. It is sent and stored in clear, over an encrypted
/// connection and in an encrypted store, but its text form never shows it, so it can't slip into a log or a report.
class AuthenticationToken final : public Support::StringPIIWrapper {
public:
    using Support::StringPIIWrapper::StringPIIWrapper;
    std::string ToString() const { return "<authentication-token>"; }
};

} // namespace Networking
