#pragma once

#include "GameLogic/GameProgress.h"
#include "GameLogic/Operations/Operation.h"
#include "Support/Json/JsonTree.h"

#include <deque>
#include <functional>
#include <memory>

namespace Client {

/// Called with the server's answer to an operation; with none when the answer belonged to an earlier one.
using ResponseCallback = std::function<void(const Support::Ref<GameLogic::OperationResponse>&)>;

/// The log of operations that the server has not confirmed yet: the last confirmed state (the base), and each later
/// operation with the state after it.
class ProgressTracker {
public:
    /// The progress at a version. It never changes, so it is shared.
    using Snapshot = std::shared_ptr<const Support::JsonValue>;
    using Operations = Support::List<Support::Ref<GameLogic::Operation>>;

    int BaseVersion() const { return _baseVersion; }
    int BaseHash() const { return _baseHash; }
    /// Those that the server has not acknowledged, the oldest first. Each makes one version.
    const Operations& PendingOperations() const { return _operations; }
    bool HasPendingOperations() const { return !_operations.IsEmpty(); }
    bool HasPendingNotifications() const { return !_notifications.empty(); }

    int CurrentVersion() const { return _baseVersion + _operations.Count(); }
    int CurrentHash() const { return GetHashFor(CurrentVersion()); }
    /// A new object at every call.
    Support::Ref<GameLogic::GameProgress> CurrentProgress() const { return GetProgressFor(CurrentVersion()); }

    // Any version from the base to the current one.

    bool HasVersion(int version) const { return version >= _baseVersion && version <= CurrentVersion(); }
    int GetHashFor(int version) const;
    /// As JSON; an empty object for the base.
    Support::JsonDocument GetOperationFor(int version) const;
    Support::Ref<GameLogic::GameProgress> GetProgressFor(int version) const;

    /// The callback, which may be absent, runs when the server has acknowledged the operation.
    void AppendOperation(Support::Ref<GameLogic::Operation> operation, const GameLogic::GameProgress& progressAfter,
        ResponseCallback onSuccess);
    /// Takes the answers to the oldest operations. Their callbacks may change the log.
    void Ack(const Support::List<Support::Ref<GameLogic::OperationResponse>>& results);
    /// Removes the newest operation and its callback. It must be a request, which has not changed the progress yet.
    void DropLastRequest();
    void ClearPendingNotifications() { _notifications.clear(); }
    void SetVersionAndHash(int version, int hash);
    /// Replaces everything by the server's state.
    void Reset(int version, int hash, const GameLogic::GameProgress& progress);

    // Callbacks are not saved.

    /// JSON text.
    std::string Save() const;
    /// Throws for an incomplete record, and leaves the log as it was.
    void Load(const Snapshot& source);

private:
    struct PendingNotification {
        int Version;
        ResponseCallback OnSuccess;
    };

    int _baseVersion = 0;
    int _baseHash = 0;
    Snapshot _baseProgress;
    Operations _operations;
    /// One for each operation.
    Support::List<Snapshot> _snapshots;
    std::deque<PendingNotification> _notifications;
};

} // namespace Client
