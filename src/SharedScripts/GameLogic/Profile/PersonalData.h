#pragma once

#include "Support/PIIWrapper.h"

namespace GameLogic {

using namespace Support;

// Personal values from the server and the stores. Their text forms name the kind and never show the value.

/// The name of a player; empty while it is not known.
class PlayerName final : public StringPIIWrapper {
public:
    using StringPIIWrapper::StringPIIWrapper;

    bool IsUnresolved() const { return IsEmpty(); }
    bool IsResolved() const { return !IsEmpty(); }
    std::string ToString() const { return IsEmpty() ? "<unresolved>" : "<player-name>"; }
};

/// The id of the player at a social network or platform.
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
