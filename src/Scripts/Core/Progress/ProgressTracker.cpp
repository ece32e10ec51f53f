/*
 * Keeps the unconfirmed operations and the snapshot after each in two parallel lists, counted from
 * a confirmed base. Version v lies at index v - base - 1 in both, and the base itself lies outside
 * them. AppendOperation adds at the end, Ack cuts the front and moves the base forward, and
 * DropLastRequest cuts the end. Callbacks wait in a queue of their own, each with its version.
 * Save and Load carry everything except the callbacks.
 */
#include "Core/Progress/ProgressTracker.h"

#include "Support/Json/JsonHandler.h"

namespace Client {

using GameLogic::GameProgress;
using GameLogic::Operation;
using GameLogic::OperationResponse;
using Support::FindMember;
using Support::JsonDocument;
using Support::JsonHandler;
using Support::List;
using Support::Ref;

static constexpr const char* BaseProgressField = "baseProgress";
static constexpr const char* BaseVersionField = "baseVersion";
static constexpr const char* BaseHashField = "baseHash";
static constexpr const char* OperationsField = "operations";
static constexpr const char* SnapshotsField = "snapshots";

static ProgressTracker::Snapshot TakeSnapshot(const GameProgress& progress)
{
    // Written out as JSON because the live progress goes on changing after this.
    return std::make_shared<const JsonDocument>(JsonHandler::Write(progress));
}

int ProgressTracker::GetHashFor(int version) const
{
    // With base 10, version 12 is at index 12 - 10 - 1 = 1, the second operation. The range isn't
    // checked here, so callers with a version from elsewhere ask HasVersion first.
    return version == _baseVersion ? _baseHash : Operation::ExtractHash(*_operations[version - _baseVersion - 1]);
}

JsonDocument ProgressTracker::GetOperationFor(int version) const
{
    return version == _baseVersion ? Support::ParseJson("{}")
                                   : JsonHandler::Write(_operations[version - _baseVersion - 1]);
}

Ref<GameProgress> ProgressTracker::GetProgressFor(int version) const
{
    const Snapshot& snapshot = version == _baseVersion ? _baseProgress : _snapshots[version - _baseVersion - 1];
    return JsonHandler::Read<Ref<GameProgress>>(*snapshot);
}

void ProgressTracker::AppendOperation(
    Ref<Operation> operation, const GameProgress& progressAfter, ResponseCallback onSuccess)
{
    // Taken before either list changes: if writing it throws, both still have the same length.
    Snapshot snapshot = TakeSnapshot(progressAfter);
    _operations.Add(std::move(operation));
    _snapshots.Add(std::move(snapshot));
    // The operation is already in the list, so CurrentVersion is its own version.
    if (onSuccess)
        _notifications.push_back({CurrentVersion(), std::move(onSuccess)});
}

void ProgressTracker::Ack(const List<Ref<OperationResponse>>& results)
{
    const int count = results.Count();
    // Checked before anything changes, so the log is intact when this throws.
    if (count > _operations.Count()) {
        throw Support::Exception("Asked to skip " + std::to_string(count) + " operations while only "
            + std::to_string(_operations.Count()) + " in queue");
    }
    // The version that results[0] answers. Kept in a local, as the base moves below and callbacks
    // may move it again.
    const int firstVersion = _baseVersion + 1;
    if (count > 0) {
        // The hash must be read while the old base and the operations are in place. With base 10
        // and two results, hash and snapshot come from index 1, the base becomes 12, and two
        // entries leave the front of each list.
        _baseHash = GetHashFor(_baseVersion + count);
        _baseProgress = _snapshots[count - 1];
        _baseVersion += count;
        _operations.erase(_operations.begin(), _operations.begin() + count);
        _snapshots.erase(_snapshots.begin(), _snapshots.begin() + count);
    }
    while (!_notifications.empty()) {
        // With two results from version 11 on, a callback for 12 gets index 1, and one for 13 gets
        // 2 and goes on waiting. One for 10 gets -1: its answer came earlier, so it is called with
        // null.
        const int index = _notifications.front().Version - firstVersion;
        if (index >= count)
            break;
        // Removed first: the callback may append operations, move the base or drop all others.
        const ResponseCallback onSuccess = std::move(_notifications.front().OnSuccess);
        _notifications.pop_front();
        onSuccess(index >= 0 ? results[index] : nullptr);
    }
}

void ProgressTracker::DropLastRequest()
{
    _operations.RemoveAt(_operations.Count() - 1);
    _snapshots.RemoveAt(_snapshots.Count() - 1);
    // The current version is now one lower, so a callback of the dropped request lies above it: 13
    // after a fall to 12.
    while (!_notifications.empty() && _notifications.back().Version > CurrentVersion())
        _notifications.pop_back();
}

void ProgressTracker::SetVersionAndHash(int version, int hash)
{
    // The lists stay, but their entries are renumbered, since versions are counted from the base.
    _baseVersion = version;
    _baseHash = hash;
}

void ProgressTracker::Reset(int version, int hash, const GameProgress& progress)
{
    // Taken first, so a failure to write the progress leaves the old log complete.
    _baseProgress = TakeSnapshot(progress);
    SetVersionAndHash(version, hash);
    _operations.Clear();
    _snapshots.Clear();
    _notifications.clear();
}

// ---- Storage -------------------------------------------------------------------------------------------------------

std::string ProgressTracker::Save() const
{
    // Written as text at once, since one tree for all would need copies of the others.
    std::string text;
    const auto add = [&](const char* name, const std::string& value) {
        // Empty text means the first field, which opens the object. Values must already be JSON.
        text += (text.empty() ? "{\"" : ",\"") + std::string(name) + "\":";
        text += value;
    };
    // Needs a base, so a Reset or Load must have come before. PersistState makes sure of it by
    // checking _gameProgress.
    add(BaseProgressField, Support::ToJsonText(*_baseProgress));
    add(BaseVersionField, std::to_string(_baseVersion));
    add(BaseHashField, std::to_string(_baseHash));
    add(OperationsField, Support::ToJsonText(JsonHandler::Write(_operations)));
    // Only opens the array; the return below closes both it and the object.
    add(SnapshotsField, "[");
    for (size_t i = 0; i < _snapshots.size(); ++i) {
        text += i == 0 ? "" : ",";
        text += Support::ToJsonText(*_snapshots[int64_t(i)]);
    }
    return text + "]}";
}

void ProgressTracker::Load(const Snapshot& source)
{
    if (!source || source->IsNull())
        throw Support::Exception("No stored progress track. This should not happen anymore!");
    // A missing number, or one that isn't an integer, counts as 0.
    const auto findNumber = [&](const char* name) {
        const auto* const value = FindMember(*source, name);
        return value && value->IsInt64() ? int(value->GetInt64()) : 0;
    };
    const auto* const baseProgress = FindMember(*source, BaseProgressField);
    const auto* const operations = FindMember(*source, OperationsField);
    const auto* const snapshots = FindMember(*source, SnapshotsField);

    // Filled apart from this object and moved over at the end, so an exception on the way changes
    // nothing here.
    ProgressTracker loaded;
    loaded.SetVersionAndHash(findNumber(BaseVersionField), findNumber(BaseHashField));
    // Snapshots point into the record and keep it alive.
    if (baseProgress)
        loaded._baseProgress = Snapshot(source, baseProgress);
    if (operations) {
        loaded._operations = JsonHandler::Read<Operations>(*operations);
        // Throws for a damaged operation that can't be sent. It would stop the game at each start.
        JsonHandler::Write(loaded._operations);
    }
    if (snapshots && snapshots->IsArray()) {
        for (const auto& snapshot : snapshots->GetArray())
            loaded._snapshots.Add(Snapshot(source, &snapshot));
    }
    // Both lists are read with the same index, so their lengths must match.
    if (!baseProgress || loaded._operations.Contains(nullptr)
        || loaded._snapshots.Count() != loaded._operations.Count())
        throw Support::ProtocolException("The stored progress track is incomplete");
    // The record has no callbacks, so those still waiting are taken over. This comes after the
    // last check, or a refused record would lose them.
    loaded._notifications = std::move(_notifications);
    *this = std::move(loaded);
}

} // namespace Client
