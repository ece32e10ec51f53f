#include "GameServer/Referee.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/DeckData.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "Support/Digest.h"
#include "Support/Json/JsonHandler.h"
#include "Support/Picker.h"
#include "Support/QorLog.h"
#include "Support/RulesHost.h"
#include "Support/Text.h"

#include <openssl/rand.h>

namespace GameServer {

namespace {

/// By how much a player's clock may run before the server's. Time that has not come yet would leave him waiting for it.
constexpr int MaxSecondsAhead = 30;

/// 64 hexadecimal digits that nobody can guess.
std::string MakeSecret()
{
    std::array<uint8_t, 32> bytes;
    if (RAND_bytes(bytes.data(), int(bytes.size())) != 1)
        throw InvalidOperationException("The system has no chance to give");
    return ToHex(bytes);
}

/// The chance of one version of a player. It is the same however often the player asks. Never 0.
int SeedOf(const Player& player, int version)
{
    const std::string source = player.Secret + std::to_string(version);
    const auto digest = Sha256::Hash({reinterpret_cast<const uint8_t*>(source.data()), source.size()});
    return (digest[0] | digest[1] << 8 | digest[2] << 16 | (digest[3] & 127) << 24) | 1;
}

/// Nobody else may play on this server, so there is always somebody made up to fight.
Ref<OpponentData> MakeOpponent(const GameProgress& progress, int seed)
{
    static const List<std::string> Names {"Bramble", "Juniper", "Marlow", "Sorrel", "Tansy", "Wren"};
    static constexpr int TrophiesAtStake = 25;

    auto random = DeterministicRandom::WithSeed(seed);
    const LogicConfiguration& config = *progress.GetConfig();
    const DeckData towers {.Cards = progress.CardsState->GetTowerDeckAsCardDefinitions(false)};
    const int level = std::max(1, towers.GetAverageCardLevelInDeck());
    const auto monsters = config.Battle->GetOwnableMonsters(progress.Time);
    const auto avatars = config.Profile->Avatars.Keys();

    List<CardDefinition> cards;
    for (const MonsterConfigId& monster : monsters->Keys())
        cards.Add(CardDefinition(CardConfigId(monster), level));
    List<CardDefinition> deck = Picker::PickRandom(std::move(cards), config.Battle->MonsterDeckSize, random);
    const PlayerName name(Picker::PickRandom(Names, random));
    const AvatarConfigId& avatar = avatars[random.NextInt(avatars.Count())];
    const auto opponent = New<OpponentData>(BsonObjectId::Debug(), name, progress.PvpTier()->Id, avatar,
        progress.Trophies, 0, std::move(deck), TrophiesAtStake, TrophiesAtStake);
    opponent->RewardSeed = random.NextInt();
    return opponent;
}

/// What only the server may choose for the player's next operation.
Ref<OperationResponse> InputFor(const Player& player, const Operation& operation)
{
    const int seed = SeedOf(player, player.Version + 1);
    if (dynamic_cast<const IOperationWithServerInput<ServerRandom>*>(&operation))
        return New<ServerRandom>(seed);
    if (dynamic_cast<const IOperationWithServerInput<OpponentDataResponse>*>(&operation))
        return New<OpponentDataResponse>(MakeOpponent(*player.Progress, seed), OpponentStatus::Ok);
    return New<AckResponse>();
}

template <typename T> void Provide(Operation& operation, const Ref<OperationResponse>& input)
{
    if (auto* const asking = dynamic_cast<IOperationWithServerInput<T>*>(&operation))
        asking->ServerInput = input.As<T>();
}

/// The path to the first member in which the trees differ; empty when they are alike.
std::string FirstDifference(const JsonValue& a, const JsonValue& b)
{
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
    return " (" + std::string(a.IsObject() || a.IsArray() ? "size" : "value") + ")";
}

} // namespace

Referee::Referee(PlayerStore& store, Ref<ClientConfigAndId> configuration)
    : _store(store), _configuration(std::move(configuration))
{
}

Ref<RegistrationResponse> Referee::Register()
{
    std::scoped_lock lock(_lock);
    Player player;
    player.DeviceId = BsonObjectId::GenerateRandom().ToString();
    player.PlayerId = BsonObjectId::GenerateRandom().ToString();
    player.Secret = MakeSecret();
    player.Progress = New<GameProgress>(_configuration->OtherConfig->Logic, RulesHost::ServerTimeSeconds(),
        DeterministicRandom::WithSeed(SeedOf(player, player.Version)));
    player.Progress->ConfigId = _configuration->ConfigId();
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

Ref<LoginResponse> Referee::Login(const LoginRequest& request)
{
    std::scoped_lock lock(_lock);
    if (!_store.Knows(request.DeviceId, request.AuthToken.Unwrap()))
        return nullptr;
    const Player player = _store.Get(request.DeviceId);
    const auto answer = New<LoginResponse>();
    answer->ServerTime = TimeOf(player);
    answer->PlayerId = BsonObjectId(player.PlayerId);
    return answer;
}

Ref<GetProgressResponse> Referee::GetProgress(const std::string& deviceId)
{
    std::scoped_lock lock(_lock);
    const Player player = _store.Get(deviceId);
    const auto answer = New<GetProgressResponse>();
    answer->Version = player.Version;
    answer->Progress = player.Progress;
    answer->ServerTime = TimeOf(player);
    return answer;
}

Ref<ServerToClientMessage> Referee::Update(const std::string& deviceId, const UpdateProgressRequest& request)
{
    std::scoped_lock lock(_lock);
    PlayerStore::Transaction transaction(_store);
    Player player = Load(deviceId);
    const Ref<ServerToClientMessage> answer = Repeat(player, request);
    transaction.Commit();
    return answer;
}

Ref<ServerToClientMessage> Referee::Dispute(const std::string& deviceId)
{
    std::scoped_lock lock(_lock);
    return Conflict(_store.Get(deviceId), UpdateProgressReason::StateConflict);
}

void Referee::Compare(const std::string& deviceId, const ConflictDetailsRequest& request)
{
    std::scoped_lock lock(_lock);
    const std::string difference
        = FirstDifference(JsonHandler::Write(*_store.Get(deviceId).Progress), JsonHandler::Write(*request.Progress));
    QorLog::Warn("Conflict " + request.Id.ToString() + ": the copies differ at progress" + difference);
}

int64_t Referee::TimeOf(const Player& player)
{
    const int64_t now = RulesHost::ServerTimeSeconds();
    const auto [entry, isFirst] = _secondsAhead.try_emplace(player.DeviceId, 0);
    int64_t& ahead = entry->second;
    // What a player is ahead by within his rights does not add up.
    if (player.Progress->Time > now + ahead + (isFirst ? 0 : MaxSecondsAhead))
        ahead = player.Progress->Time - now;
    return now + ahead;
}

Ref<ServerToClientMessage> Referee::Conflict(
    const Player& player, UpdateProgressReason reason, std::optional<int> conflictVersion)
{
    const auto answer = New<UpdateProgressConflictResponse>();
    answer->Reason = reason;
    answer->Version = player.Version;
    answer->Progress = player.Progress;
    answer->ServerTime = TimeOf(player);
    if (conflictVersion) {
        answer->ConflictId = BsonObjectId::GenerateRandom();
        answer->ConflictVersion = *conflictVersion;
    }
    return answer;
}

Player Referee::Load(const std::string& deviceId)
{
    Player player = _store.Get(deviceId);
    player.Progress->Init(_configuration->OtherConfig->Logic, false);
    return player;
}

Ref<ServerToClientMessage> Referee::Repeat(Player& player, const UpdateProgressRequest& request)
{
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
        const bool isNew = version > player.Version;
        if (isNew && !Apply(player, *operation))
            return Conflict(Load(player.DeviceId), UpdateProgressReason::Error);
        if (_store.HashOf(player, version) != operation->Hash) {
            return Conflict(
                player, isNew ? UpdateProgressReason::StateConflict : UpdateProgressReason::HistoryConflict, version);
        }
        answer->Results.Add(New<AckResponse>());
    }
    if (version < player.Version)
        return Conflict(player, UpdateProgressReason::FastForward);
    return answer;
}

/// False when the rules refuse the operation. The progress is damaged then.
bool Referee::Apply(Player& player, Operation& operation)
{
    GameProgress& progress = *player.Progress;
    try {
        GLH::Assert(operation.Time <= TimeOf(player) + MaxSecondsAhead);
        const Ref<OperationResponse> input = InputFor(player, operation);
        Provide<ServerRandom>(operation, input);
        Provide<OpponentDataResponse>(operation, input);
        ++player.Version;
        if (auto* const battle = dynamic_cast<StartBattleOperation*>(&operation))
            battle->ProgressVersion = player.Version;
        if (progress.Time < operation.Time)
            progress.CatchUp(operation.Time);
        progress.Apply(operation);
    } catch (const Exception&) {
        QorLog::Exception("Refused " + operation.ToString(), std::current_exception());
        return false;
    }
    _store.Save(player);
    return true;
}

} // namespace GameServer
