/*
 * Keeps the server's copy of the players' progress and decides whether a client's operations agree
 * with it. Update loads the copy, Repeat walks through the operations, and Apply runs a new one
 * under the rules and saves it. When versions or hashes do not match, Conflict sends the server's
 * copy back. The entry points take the lock, and the helpers they call expect it to be held
 * already. The configuration, the clock shift, the ban and the restart time are shared by all
 * players.
 */
#include "GameServer/Referee.h"

#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Inbox/InboxOperations.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameServer/InventedPlayers.h"
#include "Support/Digest.h"
#include "Support/Json/JsonHandler.h"
#include "Support/QorLog.h"
#include "Support/RulesHost.h"
#include "Support/Text.h"

#include <openssl/rand.h>

namespace GameServer {

namespace {

/// By how much a player's clock may run before the server's. Who is further ahead would have to wait for the server.
constexpr int MaxSecondsAhead = 30;

/// 64 hexadecimal digits that nobody can guess.
std::string MakeSecret()
{
    std::array<uint8_t, 32> bytes;
    // RAND_bytes returns 1 only on success. After any other result the buffer must not be used, so
    // no secret is made from it.
    if (RAND_bytes(bytes.data(), int(bytes.size())) != 1)
        throw InvalidOperationException("The system has no chance to give");
    return ToHex(bytes);
}

/// The chance of one version of a player. It is the same however often the player asks. Never 0.
int SeedOf(const Player& player, int version)
{
    const std::string source = player.Secret + std::to_string(version);
    const auto digest = Sha256::Hash({reinterpret_cast<const uint8_t*>(source.data()), source.size()});
    // Four digest bytes make a 31-bit number. Masking the highest byte with 127 keeps the result
    // positive, and setting the last bit makes it odd and therefore never 0.
    return (digest[0] | digest[1] << 8 | digest[2] << 16 | (digest[3] & 127) << 24) | 1;
}

template <typename T> void Provide(Operation& operation, const Ref<OperationResponse>& input)
{
    // The cast fails for an operation that takes no input of type T, so Apply can call this for
    // each input type without first asking what the operation needs.
    if (auto* const asking = dynamic_cast<IOperationWithServerInput<T>*>(&operation))
        asking->ServerInput = input.As<T>();
}

/// Takes the operations with the ids out of the list, in the order of the ids.
List<Ref<PendingOperation>> TakeOut(List<Ref<PendingOperation>>& operations, const List<std::string>& ids)
{
    // From the operations a, b, c and the ids c, a this returns c, a and leaves b. An id given
    // twice throws the second time, because the first match is already erased. The list may then
    // be partly emptied, so callers should pass a copy, as Apply does.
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

/// The path to the first member in which the trees differ; empty when they are alike.
std::string FirstDifference(const JsonValue& a, const JsonValue& b)
{
    // For {"A":{"B":[1,2]}} and {"A":{"B":[1,3]}} the recursion yields ".A.B[1] (value)". A member
    // that b lacks ends the path at its name, without a suffix.
    if (a == b)
        return "";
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
    // Objects and arrays get here when everything compared above was alike, for example when b has
    // an additional member or one array is longer, or when the two values are of different kinds.
    return " (" + std::string(a.IsObject() || a.IsArray() ? "size" : "value") + ")";
}

} // namespace

Referee::Referee(PlayerStore& store, Ref<ClientConfigAndId> configuration, TestSwitches& switches)
    : _store(store), _switches(switches), _clockShift(store.ClockShift())
{
    // Registers the first rules too, so that RulesOf has a configuration to fall back on from the
    // start.
    Configure(std::move(configuration));
}

// ---- The configuration ---------------------------------------------------------------------------------------------

Ref<ClientConfigAndId> Referee::Configuration() const
{
    std::scoped_lock lock(_lock);
    return _configuration;
}

void Referee::Configure(Ref<ClientConfigAndId> configuration)
{
    std::scoped_lock lock(_lock);
    // Earlier rules stay in the map, so a progress made under an older configuration keeps its own
    // until a ConfigUpdatedOperation moves it on. Both entries must be written before the
    // configuration is moved from below.
    _rules[configuration->ConfigId()] = configuration->OtherConfig->Logic;
    _configuration = std::move(configuration);
}

const Ref<LogicConfiguration>& Referee::RulesOf(int configId) const
{
    const auto found = _rules.find(configId);
    // An unknown id gets the current rules. The reference points into shared state, so it may only
    // be used while the lock is held.
    return found != _rules.end() ? found->second : _configuration->OtherConfig->Logic;
}

// ---- The clock -----------------------------------------------------------------------------------------------------

int64_t Referee::Now() const
{
    return RulesHost::ServerTimeSeconds() + _clockShift;
}

int64_t Referee::TimeOf(const Player& player)
{
    const int64_t now = Now();
    // The map starts empty, so the first call for a device accepts the whole lead of its saved
    // progress. At 1000, a saved time of 1020 sets the lead to 20. A later progress time of 1045
    // leaves it at 20, because 1045 does not exceed 1000 + 20 + 30.
    const auto [entry, isFirst] = _secondsAhead.try_emplace(player.DeviceId, 0);
    int64_t& ahead = entry->second;
    // What a player may be ahead by does not add up.
    if (player.Progress->Time > now + ahead + (isFirst ? 0 : MaxSecondsAhead))
        ahead = player.Progress->Time - now;
    return now + ahead;
}

void Referee::SetTime(const EditServerTimeRequest& request)
{
    if (!_switches.TimeEdits)
        return QorLog::Warn("A client wants to move the clock, and may not");
    std::scoped_lock lock(_lock);
    // Now() already contains the old shift, so only the difference is added: at 1000, a request
    // for 1600 raises the shift by 600.
    _clockShift += request.TimeSeconds - Now();
    // The leads were measured against the old clock. Once they are cleared, each player counts as
    // seen for the first time, and a saved time that now lies ahead is accepted whole.
    _secondsAhead.clear();
    // Otherwise the shift lasts only as long as this object, since the constructor reads it from
    // the store.
    if (request.Persistent)
        _store.SetClockShift(_clockShift);
}

// ---- Coming in -----------------------------------------------------------------------------------------------------

Ref<RegistrationResponse> Referee::Register()
{
    std::scoped_lock lock(_lock);
    Player player;
    player.DeviceId = BsonObjectId::GenerateRandom().ToString();
    player.PlayerId = BsonObjectId::GenerateRandom().ToString();
    // Must be set before the progress is made, because SeedOf derives the first seed from it. It
    // is not copied into the answer: whoever knows it can compute the seeds of later versions.
    player.Secret = MakeSecret();
    player.Progress = New<GameProgress>(
        _configuration->OtherConfig->Logic, Now(), DeterministicRandom::WithSeed(SeedOf(player, player.Version)));
    player.Progress->ConfigId = _configuration->ConfigId();
    // The value 1 completes all lessons, and any other value except 0 only the first.
    if (_switches.Seasoned)
        MakeSeasoned(*player.Progress, _switches.Seasoned == 1);
    const std::string authToken = MakeSecret();

    PlayerStore::Transaction transaction(_store);
    _store.Add(player, authToken);
    transaction.Commit();

    static constexpr size_t PublicIdLength = 8;
    const auto answer = New<RegistrationResponse>();
    answer->DeviceId = BsonObjectId(player.DeviceId);
    answer->AuthToken = AuthenticationToken(authToken);
    answer->PublicId = ToUpperAscii(player.PlayerId.substr(0, PublicIdLength));
    answer->ServerTime = player.Progress->Time;
    answer->Progress = player.Progress;
    answer->PlayerId = BsonObjectId(player.PlayerId);
    answer->Trusted = true;
    return answer;
}

Ref<ServerToClientMessage> Referee::Login(const LoginRequest& request)
{
    std::scoped_lock lock(_lock);
    // Device and token are checked before the player is read, so a wrong token learns nothing
    // about a ban.
    if (!_store.Knows(request.DeviceId, request.AuthToken.Unwrap()))
        return New<ErrorResponse>("login.failed", request);
    // Get is enough here, without the rules that Load adds, because only the ids and the progress
    // time are read.
    const Player player = _store.Get(request.DeviceId);
    if (const Ref<PlayerBannedResponse> ban = BanOf(player))
        return ban;
    const auto answer = New<LoginResponse>();
    answer->ServerTime = TimeOf(player);
    answer->PlayerId = BsonObjectId(player.PlayerId);
    // The first login of a run does not know yet when the run began.
    answer->RestartRequested = request.AppLaunchTime != 0 && request.AppLaunchTime < _restartRequested;
    return answer;
}

void Referee::Ban(int64_t seconds, const std::string& reasonKey)
{
    std::scoped_lock lock(_lock);
    // There is one ban for all players, and a new one replaces it. Zero or negative seconds store
    // 0 as the end, which BanOf takes as a ban without end.
    _ban = {reasonKey, seconds > 0 ? Now() + seconds : 0};
}

void Referee::Pardon()
{
    std::scoped_lock lock(_lock);
    _ban.reset();
}

Ref<PlayerBannedResponse> Referee::BanOf(const std::string& deviceId)
{
    std::scoped_lock lock(_lock);
    // The overload for a player takes no lock, so that Login can call it while holding the lock
    // itself.
    return BanOf(_store.Get(deviceId));
}

Ref<PlayerBannedResponse> Referee::BanOf(const Player& player)
{
    // An expired ban is not removed but ignored from the second it ends.
    if (!_ban || (_ban->ExpiresAt != 0 && _ban->ExpiresAt <= Now()))
        return nullptr;
    const auto answer = New<PlayerBannedResponse>();
    answer->PlayerId = BsonObjectId(player.PlayerId);
    answer->ReasonKey = _ban->ReasonKey;
    answer->ExpiresAt = _ban->ExpiresAt;
    answer->ServerTime = Now();
    answer->AllowContactSupport = true;
    // They can't reach the inbox any more.
    for (const Ref<PendingOperation>& operation : _store.PendingOperationsOf(player.DeviceId)) {
        // The list is created with the first mail, so whether it exists also tells below if there
        // is anything to read.
        if (const auto mail = operation.As<IncomingMailPendingOperation>())
            (answer->IncomingMails ? *answer->IncomingMails : answer->IncomingMails.emplace()).Add(mail->NewMail);
    }
    answer->AllowReadMails = answer->IncomingMails.has_value();
    return answer;
}

ForcedAppRestartNotification Referee::RequestRestart()
{
    std::scoped_lock lock(_lock);
    _restartRequested = Now();
    ForcedAppRestartNotification notification;
    notification.Time = _restartRequested;
    return notification;
}

// ---- Changes that begin here ---------------------------------------------------------------------------------------

void Referee::Push(const List<Ref<PendingOperation>>& operations)
{
    std::scoped_lock lock(_lock);
    // The ids are set before anything is stored, because TakeOut finds operations by them. All
    // players receive the same id for the same operation, which is enough, as each has a list of
    // their own.
    for (const Ref<PendingOperation>& operation : operations)
        operation->Id = BsonObjectId::GenerateRandom().ToString();
    PlayerStore::Transaction transaction(_store);
    for (const std::string& deviceId : _store.DeviceIds()) {
        List<Ref<PendingOperation>> all = _store.PendingOperationsOf(deviceId);
        all.AddRange(operations);
        _store.SetPendingOperations(deviceId, all);
    }
    transaction.Commit();
}

List<Ref<PendingOperation>> Referee::PendingOperationsOf(const std::string& deviceId) const
{
    std::scoped_lock lock(_lock);
    return _store.PendingOperationsOf(deviceId);
}

void Referee::ApplyPendingOperations(Player& player)
{
    // The operations are bundled into one that runs through Apply like a client's, so the version
    // rises by one however many there are. With none to apply, the version stays as it is.
    ApplyPendingOperationsOperation unseen;
    for (const Ref<PendingOperation>& operation : _store.PendingOperationsOf(player.DeviceId)) {
        if (!operation->TriggersUI())
            unseen.OperationIds.Add(operation->Id);
    }
    unseen.Time = TimeOf(player);
    // A refused operation leaves the progress half changed, so the stored copy replaces it.
    if (!unseen.OperationIds.IsEmpty() && !Apply(player, unseen))
        player = Load(player.DeviceId);
}

// ---- Playing -------------------------------------------------------------------------------------------------------

Player Referee::Load(const std::string& deviceId)
{
    Player player = _store.Get(deviceId);
    player.Progress->Init(RulesOf(player.Progress->ConfigId), false);
    return player;
}

Ref<ServerToClientMessage> Referee::GetProgress(const std::string& deviceId, const IsPlaying& isPlaying)
{
    std::scoped_lock lock(_lock);
    // Asked only once the lock is held, because the answer may change during the wait for it. Null
    // means that there is nothing to send.
    if (!isPlaying())
        return nullptr;
    PlayerStore::Transaction transaction(_store);
    Player player = Load(deviceId);
    // May raise the version and change the progress, so the answer is filled in afterwards.
    ApplyPendingOperations(player);
    transaction.Commit();
    const auto answer = New<GetProgressResponse>();
    answer->Version = player.Version;
    answer->Progress = player.Progress;
    answer->ServerTime = TimeOf(player);
    return answer;
}

Ref<ServerToClientMessage> Referee::Update(
    const std::string& deviceId, const UpdateProgressRequest& request, const IsPlaying& isPlaying)
{
    std::scoped_lock lock(_lock);
    if (!isPlaying())
        return nullptr;
    PlayerStore::Transaction transaction(_store);
    Player player = Load(deviceId);
    // The switch forces a conflict, and the operations in the request are then not applied.
    const Ref<ServerToClientMessage> answer = TestSwitches::Take(_switches.Conflicting)
        ? Conflict(player, UpdateProgressReason::StateConflict)
        : Repeat(player, request);
    transaction.Commit();
    return answer;
}

Ref<PvpHistory> Referee::PvpHistoryOf(const std::string& deviceId)
{
    std::scoped_lock lock(_lock);
    return _store.PvpHistoryOf(deviceId);
}

void Referee::Compare(const std::string& deviceId, const ConflictDetailsRequest& request)
{
    std::scoped_lock lock(_lock);
    // The stored copy is the first argument, so a member that only the client has shows up as a
    // difference in size.
    const std::string difference
        = FirstDifference(JsonHandler::Write(*_store.Get(deviceId).Progress), JsonHandler::Write(*request.Progress));
    QorLog::Warn("Conflict " + request.Id.ToString() + ": the copies differ at progress" + difference);
}

Ref<ServerToClientMessage> Referee::Repeat(Player& player, const UpdateProgressRequest& request)
{
    // The client names the version it started from and its hash. Without a stored hash for that
    // version the histories cannot be compared, and with a different one the copies had parted
    // before this request.
    const std::optional<int> baseHash = _store.HashOf(player, request.BaseVersion);
    if (!baseHash)
        return Conflict(player, UpdateProgressReason::HistoryConflict);
    if (*baseHash != request.BaseHash)
        return Conflict(player, UpdateProgressReason::StateConflict, request.BaseVersion);

    const auto answer = New<UpdateProgressOkResponse>();
    int version = request.BaseVersion;
    for (const Ref<Operation>& operation : request.Operations) {
        // A request changes nothing, so it has no version. The operation itself follows with the input.
        if (operation->IsRequest) {
            answer->Results.Add(InputFor(player, *operation));
            continue;
        }
        ++version;
        // Versions up to the stored one were applied before, and only their hashes are compared.
        // With base 5, stored version 7 and three operations, 6 and 7 are checked and 8 is
        // applied.
        const bool isNew = version > player.Version;
        if (isNew && !Apply(player, *operation)) {
            // Apply has raised the version and may have changed the progress in memory, so neither
            // may reach the answer.
            player = Load(player.DeviceId);
            return Conflict(player, UpdateProgressReason::Error);
        }
        // A new operation is already saved at this point. If its hash differs, the server's result
        // stands and the client continues from it.
        if (_store.HashOf(player, version) != operation->Hash) {
            return Conflict(
                player, isNew ? UpdateProgressReason::StateConflict : UpdateProgressReason::HistoryConflict, version);
        }
        answer->Results.Add(New<AckResponse>());
    }
    // The client's operations all matched but end before the stored version: base 5 with one
    // operation reaches 6, while the server is at 7.
    if (version < player.Version)
        return Conflict(player, UpdateProgressReason::FastForward);
    return answer;
}

Ref<ServerToClientMessage> Referee::Conflict(
    Player& player, UpdateProgressReason reason, std::optional<int> conflictVersion)
{
    // Comes first, because it can raise the version and replace the player, and the answer must
    // describe the result.
    ApplyPendingOperations(player);
    const auto answer = New<UpdateProgressConflictResponse>();
    answer->Reason = reason;
    answer->Version = player.Version;
    answer->Progress = player.Progress;
    answer->ServerTime = TimeOf(player);
    // Only a conflict at a known version gets an id.
    if (conflictVersion) {
        answer->ConflictId = BsonObjectId::GenerateRandom();
        answer->ConflictVersion = *conflictVersion;
    }
    return answer;
}

/// What only the server may choose for the player's next operation.
Ref<OperationResponse> Referee::InputFor(const Player& player, const Operation& operation) const
{
    // Uses the version that the next operation will have. At version 7, a request and the
    // operation that follows it both get the seed of 8, so the client sees in advance what Apply
    // will use.
    const int seed = SeedOf(player, player.Version + 1);
    if (dynamic_cast<const IOperationWithServerInput<ServerRandom>*>(&operation))
        return New<ServerRandom>(seed);
    const auto* const search = dynamic_cast<const RequestOpponentOperation*>(&operation);
    if (!search)
        return New<AckResponse>();
    const auto status = OpponentStatus(_switches.Opponents.load());
    // A version mismatch still delivers an opponent along with its status. Other statuses come
    // with none.
    const bool isFound = status == OpponentStatus::Ok || status == OpponentStatus::VersionMismatch;
    // Searching again returns the same opponent until the player has met them, unless the search
    // is a reroll.
    if (isFound && !search->Reroll && HasUnfoughtOpponent(player))
        return New<OpponentDataResponse>(player.Progress->BattlingState->PvpOpponent, status);
    return New<OpponentDataResponse>(isFound ? MakeOpponent(*player.Progress, seed) : nullptr, status);
}

/// Such an opponent waits for the player, so that nobody gets another one for nothing.
bool Referee::HasUnfoughtOpponent(const Player& player) const
{
    const BattlingState& battles = *player.Progress->BattlingState;
    const Ref<const OpponentData>& opponent = battles.PvpOpponent;
    if (!opponent)
        return false;
    // Whoever has left a duel has met his opponent, too.
    const auto left = battles.BattleData.As<PvpBattleData>();
    // Opponents are recognised by their monster deck, here and in the history.
    if (left && left->OpponentData && left->OpponentData->MonsterDeck == opponent->MonsterDeck)
        return false;
    const Ref<PvpHistory> history = _store.PvpHistoryOf(player.DeviceId);
    // The largest possible lifetime stands where AddToHistory passes the configured one, so that a
    // duel is not overlooked because of its age. This history is only read and not stored again.
    history->Init(RulesOf(player.Progress->ConfigId)->Pvp->MaxHistoryResults, std::numeric_limits<int64_t>::max());
    return !GLH::Any(history->GetAllResults(player.Progress->Time),
        [&](const Ref<PvpResult>& duel) { return !duel->IsAsync && duel->MonsterDeck == opponent->MonsterDeck; });
}

/// False when the rules refuse the operation. The progress is damaged then.
bool Referee::Apply(Player& player, Operation& operation)
{
    GameProgress& progress = *player.Progress;
    // Must be read before the operation runs, because finishing a battle can change the trophies
    // and the history entry needs the earlier number.
    const int trophiesBefore = progress.Trophies;
    List<Ref<PvpResult>> duels;
    try {
        // With a player's time at 1020, operations up to 1050 pass.
        GLH::Assert(operation.Time <= TimeOf(player) + MaxSecondsAhead);
        // Must come before the version is raised, because InputFor adds one itself.
        const Ref<OperationResponse> input = InputFor(player, operation);
        Provide<ServerRandom>(operation, input);
        Provide<OpponentDataResponse>(operation, input);
        ++player.Version;
        if (auto* const battle = dynamic_cast<StartBattleOperation*>(&operation))
            battle->ProgressVersion = player.Version;
        // The progress is brought up to the operation's time before it runs. An earlier time never
        // turns the progress back.
        if (progress.Time < operation.Time)
            progress.CatchUp(operation.Time);
        // The new rules are set before the operation is applied, so it already runs under them.
        if (const auto* const update = dynamic_cast<ConfigUpdatedOperation*>(&operation))
            progress.Init(RulesOf(update->ConfigId), false);
        if (auto* const pending = dynamic_cast<ApplyPendingOperationsOperation*>(&operation)) {
            List<Ref<PendingOperation>> left = _store.PendingOperationsOf(player.DeviceId);
            pending->Operations = TakeOut(left, pending->OperationIds);
            progress.Apply(operation);
            // Stored only after the rules have accepted the operations, so a refusal leaves them
            // pending.
            _store.SetPendingOperations(player.DeviceId, left);
            for (const Ref<PendingOperation>& applied : pending->Operations) {
                if (const auto attack = applied.As<ApplyAsyncPvpResultOperation>())
                    duels.Add(attack->Result);
            }
        } else {
            progress.Apply(operation);
        }
        if (const auto* const battle = dynamic_cast<FinishBattleOperation*>(&operation)) {
            if (const auto duel = battle->BattleResult.As<PvpBattleResult>())
                duels.Add(PvpResult::OfOwnBattle(*duel, *battle->BattleData, operation.Time, trophiesBefore));
        }
    } catch (const Exception&) {
        QorLog::Exception("Refused " + operation.ToString(), std::current_exception());
        return false;
    }
    // Reached only when nothing was refused, so the store keeps the last good version otherwise.
    _store.Save(player);
    if (!duels.IsEmpty())
        AddToHistory(player, duels);
    return true;
}

void Referee::AddToHistory(const Player& player, const List<Ref<PvpResult>>& results)
{
    const PvpConfiguration& settings = *RulesOf(player.Progress->ConfigId)->Pvp;
    const Ref<PvpHistory> history = _store.PvpHistoryOf(player.DeviceId);
    // The limits are set before results are added. The whole history is then written back, not
    // just the new entries.
    history->Init(settings.MaxHistoryResults, settings.HistoryTTL);
    for (const Ref<PvpResult>& result : results)
        history->AddResult(result);
    _store.SetPvpHistory(player.DeviceId, *history);
}

} // namespace GameServer
