#pragma once

#include "Support/PIIWrapper.h"

namespace GameLogic {

using namespace Support;

// Personal values that the server and the stores send. Their text forms say what they are and never what they hold.

/// The name of a player. An empty one is not known yet.
class PlayerName final : public StringPIIWrapper {
public:
    using StringPIIWrapper::StringPIIWrapper;

    bool IsUnresolved() const { return IsEmpty(); }
    bool IsResolved() const { return !IsEmpty(); }
    std::string ToString() const { return IsEmpty() ? "<unresolved>" : "<player-name>"; }
};

/// Under which a social network or a platform knows the player.
class SocialLoginId final : public StringPIIWrapper {
public:
    using StringPIIWrapper::StringPIIWrapper;
    std::string ToString() const { return "<social-login-id>"; }
};

/// A purchase at a store.
class TransactionId final : public StringPIIWrapper {
public:
    using StringPIIWrapper::StringPIIWrapper;
    std::string ToString() const { return "<transaction-id>"; }
};

/// A store's proof of a purchase.
class TransactionReceipt final : public StringPIIWrapper {
public:
    using StringPIIWrapper::StringPIIWrapper;
    std::string ToString() const { return "<transaction-receipt>"; }
};

} // namespace GameLogic
