/*
 * Repeats the clients' operations on the server's copy of the progress and compares the hashes.
 * Update loads the player and lets Repeat walk through the request; each new operation goes
 * through Apply, which checks it, completes it with the server's input, applies it, saves the
 * player and informs the duels and hordes. Any disagreement ends in Conflict, which sends the
 * server's copy instead. The player is changed in memory first, so it has to be loaded again after
 * a refusal.
 */
#include "GameServer/Players/Referee.h"

#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Profile/ProfileOperations.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "GameServer/Players/Accounts.h"
#include "GameServer/Players/Seeds.h"
#include "GameServer/Social/Alliances.h"
#include "GameServer/TestSwitches.h"
#include "Support/GLH.h"
#include "Support/QorLog.h"

namespace GameServer {

namespace {

// Does nothing when the operation doesn't ask for a T, so Complete can call it for each kind of
// input.
template <typename T> void Provide(Operation& operation, const Ref<OperationResponse>& input)
{
    if (auto* const asking = dynamic_cast<IOperationWithServerInput<T>*>(&operation))
        asking->ServerInput = input.As<T>();
}

bool TakesSeed(const Operation& operation)
{
    return dynamic_cast<const IOperationWithServerInput<ServerRandom>*>(&operation);
}

/// Removes the operations with these ids from the list and returns them in the order of the ids.
List<Ref<PendingOperation>> TakeOut(List<Ref<PendingOperation>>& operations, const List<std::string>& ids)
{
    // For the operations a, b, c and the ids c, a this returns c, a and leaves b. An id given
    // twice throws, as its operation is already taken out.
    List<Ref<PendingOperation>> taken;
    for (const std::string& id : ids) {
        const auto found = std::find_if(
            operations.begin(), operations.end(), [&](const auto& operation) { return operation->Id == id; });
        if (found == operations.end())
            throw GameLogicException("There is no pending operation " + id);
        taken.Add(*found);
        operations.erase(found);
    }
    return taken;
}

/// The path to the first member that differs; empty when the trees are equal.
std::string FirstDifference(const JsonValue& a, const JsonValue& b)
{
    // For {"b":{"c":[1,2]}} and {"b":{"c":[1,3]}} the result is ".b.c[1] (value)".
    if (a == b)
        return "";
    // Only the members of a are walked. One that b lacks ends the path at its name. If b merely
    // has additional ones, the path ends in "(size)" below.
    if (a.IsObject() && b.IsObject()) {
        for (const auto& member : a.GetObject()) {
            const std::string name(member.name.GetString(), member.name.GetStringLength());
            const JsonValue* const other = FindMember(b, name);
            if (!other || *other != member.value)
                return "." + name + (other ? FirstDifference(member.value, *other) : "");
        }
    }
    if (a.IsArray() && b.IsArray()) {
        for (rapidjson::SizeType i = 0; i < std::min(a.Size(), b.Size()); ++i) {
            if (a[i] != b[i])
                return "[" + std::to_string(i) + "]" + FirstDifference(a[i], b[i]);
        }
    }
    return " (" + std::string(a.IsObject() || a.IsArray() ? "size" : "value") + ")";
}

} // namespace

Ref<GetProgressResponse> Referee::GetProgress(const BsonObjectId& id)
{
    Player player = _world.Load(id);
    ApplyPendingOperations(player);
    const auto answer = New<GetProgressResponse>();
    answer->Version = player.Version;
    answer->Progress = player.Progress;
    answer->ServerTime = _world.Clock.TimeOf(player);
    return answer;
}

Ref<ServerToClientMessage> Referee::Update(const BsonObjectId& id, const UpdateProgressRequest& request)
{
    Player player = _world.Load(id);
    return TestSwitches::Take(_switches.Conflicting) ? Conflict(player, UpdateProgressReason::StateConflict)
                                                     : Repeat(player, request);
}

void Referee::Compare(const BsonObjectId& id, const ConflictDetailsRequest& request)
{
    const std::string difference
        = FirstDifference(JsonHandler::Write(*_world.Players.Get(id).Progress), JsonHandler::Write(*request.Progress));
    QorLog::Warn("Conflict " + request.Id.ToString() + ": the copies differ at progress" + difference);
}

// Operations are numbered from BaseVersion + 1. With base 5, the server at 7 and four operations,
// 6 and 7 are only compared by hash, while 8 and 9 are applied. So operations that are sent again
// are not applied twice.
Ref<ServerToClientMessage> Referee::Repeat(Player& player, const UpdateProgressRequest& request)
{
    // No hash means that the server never reached this version; a different one means that the
    // same version has other content.
    const std::optional<int> baseHash = _world.Players.HashOf(player, request.BaseVersion);
    if (!baseHash)
        return Conflict(player, UpdateProgressReason::HistoryConflict);
    if (*baseHash != request.BaseHash)
        return Conflict(player, UpdateProgressReason::StateConflict, request.BaseVersion);

    const auto answer = New<UpdateProgressOkResponse>();
    int version = request.BaseVersion;
    for (const Ref<Operation>& operation : request.Operations) {
        // A request changes nothing, so it has no version. The operation itself follows with the server's input.
        if (operation->IsRequest) {
            answer->Results.Add(InputFor(player, *operation));
            continue;
        }
        ++version;
        const bool isNew = version > player.Version;
        if (isNew && !Apply(player, *operation)) {
            // Apply may have failed halfway and left the player partly changed, so the stored
            // state is loaded for the answer.
            player = _world.Load(player.Id);
            return Conflict(player, UpdateProgressReason::Error);
        }
        // For a new operation, Apply has just saved this version. On a mismatch the operation
        // stays saved, and the client gets the server's copy.
        if (_world.Players.HashOf(player, version) != operation->Hash) {
            return Conflict(
                player, isNew ? UpdateProgressReason::StateConflict : UpdateProgressReason::HistoryConflict, version);
        }
        answer->Results.Add(New<AckResponse>());
    }
    // The client is behind: base 5 with one operation ends at 6, and if the server is at 9, the
    // client gets version 9.
    if (version < player.Version)
        return Conflict(player, UpdateProgressReason::FastForward);
    return answer;
}

Ref<ServerToClientMessage> Referee::Conflict(
    Player& player, UpdateProgressReason reason, std::optional<int> conflictVersion)
{
    // This can raise the version and change the progress, so it comes before the answer is filled.
    ApplyPendingOperations(player);
    const auto answer = New<UpdateProgressConflictResponse>();
    answer->Reason = reason;
    answer->Version = player.Version;
    answer->Progress = player.Progress;
    answer->ServerTime = _world.Clock.TimeOf(player);
    if (conflictVersion) {
        answer->ConflictId = BsonObjectId::GenerateRandom();
        answer->ConflictVersion = *conflictVersion;
    }
    return answer;
}

// Applies the operations that trigger no UI, all in one, so the version rises by at most one. The
// others stay pending.
void Referee::ApplyPendingOperations(Player& player)
{
    ApplyPendingOperationsOperation unseen;
    for (const Ref<PendingOperation>& operation : _world.Players.PendingOperationsOf(player.Id)) {
        if (!operation->TriggersUI())
            unseen.OperationIds.Add(operation->Id);
    }
    unseen.Time = _world.Clock.TimeOf(player);
    // After a refusal all of them stay pending, and the reload drops what Apply changed in memory.
    if (!unseen.OperationIds.IsEmpty() && !Apply(player, unseen))
        player = _world.Load(player.Id);
}

// Serves a request and later the operation itself. With 4 seeds used, both get the chance behind
// number 5; only UseSeed, after a successful Apply, moves on.
Ref<OperationResponse> Referee::InputFor(const Player& player, const Operation& operation)
{
    // The same seed until an operation has used it. Otherwise a client could ask again until it gets a good one.
    if (TakesSeed(operation))
        return New<ServerRandom>(SeedOf(player, _world.Players.UsedSeedsOf(player.Id) + 1));
    if (const auto* const search = dynamic_cast<const RequestOpponentOperation*>(&operation))
        return _duels.FindOpponent(player, *search);
    return New<AckResponse>();
}

void Referee::CheckRights(const Player& player, const Operation& operation) const
{
    const OperationType type = operation.GetOperationType();
    const bool isForMakers = type == OperationType::Donate || type == OperationType::ForceTowerDeck
        || type == OperationType::StartAutomaticTesting;
    if (isForMakers && !_switches.Makers)
        throw GameLogicException("This operation needs the server's option \"makers\"");
    // Otherwise a client could repeat a lesson and collect its gifts each time.
    if (type == OperationType::AbortTutorial)
        GLH::Assert(player.Progress->TutorialsState->ShouldAbortTutorial());
    if (const auto* const naming = dynamic_cast<const UpdateProfileNameOperation*>(&operation))
        GLH::AssertEqual(_accounts.FaultOf(naming->Name), std::string());
}

void Referee::CheckDebts(const Player& player, const Operation& operation, int gemsBefore)
{
    // Checked after the operation, when its cost is known. With 100 gems and a debt of 30,
    // spending 60 leaves 40 and passes, while spending 80 leaves 20 and throws. An operation that
    // takes no gems passes even below the debt.
    const int gems = player.Progress->Gems();
    if (gems < gemsBefore && operation.GetOperationType() != OperationType::ApplyPendingOperations)
        GLH::Assert(gems >= _world.Players.GemsOwedBy(player.Id));
}

// Returns false for a refused operation. Nothing is saved then, but the player in memory may be
// changed, so callers must load it again.
bool Referee::Apply(Player& player, Operation& operation)
{
    const int trophiesBefore = player.Progress->Trophies;
    const int gemsBefore = player.Progress->Gems();
    try {
        CheckRights(player, operation);
        // Times ahead of the player's clock pass up to this margin; earlier ones have no limit
        // here.
        GLH::Assert(operation.Time <= _world.Clock.TimeOf(player) + Clock::MaxSecondsAhead);
        // The input, the version and the caught-up time must be in place before the progress
        // applies the operation.
        Complete(player, operation);
        player.Progress->Apply(operation);
        CheckDebts(player, operation, gemsBefore);
    } catch (const Exception&) {
        QorLog::Exception("Refused " + operation.ToString(), std::current_exception());
        return false;
    }
    _world.Players.Save(player);
    // Only after the save, so a refused operation doesn't use up its seed and meets the same one
    // next time.
    if (TakesSeed(operation))
        _world.Players.UseSeed(player.Id);
    TakeConsequences(player, operation, trophiesBefore);
    return true;
}

void Referee::Complete(Player& player, Operation& operation)
{
    const Ref<OperationResponse> input = InputFor(player, operation);
    Provide<ServerRandom>(operation, input);
    Provide<OpponentDataResponse>(operation, input);
    // Raised before the battle below takes it as its ProgressVersion.
    ++player.Version;
    if (auto* const battle = dynamic_cast<StartBattleOperation*>(&operation))
        battle->ProgressVersion = player.Version;
    if (auto* const battle = dynamic_cast<StartHordeBattleOperation*>(&operation))
        battle->Horde = _hordes.ForBattle(battle->HordeInstanceId);
    // An operation dated before the progress doesn't turn the time back.
    if (player.Progress->Time < operation.Time)
        player.Progress->CatchUp(operation.Time);
    if (const auto* const update = dynamic_cast<ConfigUpdatedOperation*>(&operation))
        player.Progress->Init(_world.RulesOf(update->ConfigId), false);
    if (auto* const pending = dynamic_cast<ApplyPendingOperationsOperation*>(&operation)) {
        List<Ref<PendingOperation>> all = _world.Players.PendingOperationsOf(player.Id);
        // The server's own copies replace whatever came with the request. An unknown id throws and
        // so refuses the operation. The stored list is cut only in TakeConsequences, after the
        // save.
        pending->Operations = TakeOut(all, pending->OperationIds);
    }
}

void Referee::TakeConsequences(const Player& player, const Operation& operation, int trophiesBefore)
{
    if (const auto* const pending = dynamic_cast<const ApplyPendingOperationsOperation*>(&operation)) {
        List<Ref<PendingOperation>> left = _world.Players.PendingOperationsOf(player.Id);
        TakeOut(left, pending->OperationIds);
        _world.Players.SetPendingOperations(player.Id, left);
        for (const Ref<PendingOperation>& applied : pending->Operations) {
            if (const auto attack = applied.As<ApplyAsyncPvpResultOperation>())
                _duels.OnAttackApplied(player, attack->Result);
        }
    }
    // The progress already includes the battle, so the duels are given the trophies from before
    // it.
    if (const auto* const battle = dynamic_cast<const FinishBattleOperation*>(&operation)) {
        if (battle->BattleData.As<PvpBattleData>())
            _duels.OnFinished(player, *battle, trophiesBefore);
        if (const auto horde = battle->BattleData.As<HordeBattleData>())
            _hordes.OnBattleFinished(player.Id, horde->HordeInstanceId, battle->BattleResult->MonstersKilled);
    }
    if (const auto* const battle = dynamic_cast<const StartHordeBattleOperation*>(&operation))
        _hordes.OnBattleStarted(player.Id, _alliances.AllianceOf(player.Id), battle->HordeInstanceId);
}

} // namespace GameServer
