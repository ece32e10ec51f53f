#pragma once

#include "QorCore/Preferences/CachedPref.h"

namespace Client {

/// The developers' switches, which outlive a run.
struct DebugManager {
    /// Whether the log shows how the hash of a progress comes about on which client and server disagree.
    static bool HashLoggingEnabled() { return QorCore::CachedPrefBool("hash_logging", false).Value(); }
};

} // namespace Client
