#pragma once

#include "Support/PIIWrapper.h"

namespace Networking {

/// The secret that the device logs in with. Its text form hides it, so that it can't get into a log or a report.
class AuthenticationToken final : public Support::StringPIIWrapper {
public:
    using Support::StringPIIWrapper::StringPIIWrapper;
    std::string ToString() const { return "<authentication-token>"; }
};

} // namespace Networking
