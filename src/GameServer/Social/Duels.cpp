/*
 * Finds opponents for duels, moves the trophies and keeps the histories. A search goes from
 * FindOpponent to Search, which takes a real rival or an invented person, and the answer is stored
 * so that a following operation can read it again. A finished duel goes into the attacker's
 * history and, mirrored, to Suffer, which changes the defender's profile and pushes an operation.
 * Simulated attacks enter at Suffer too.
 */
#include "GameServer/Social/Duels.h"

#include "GameLogic/Battle/BattleData.h"
#include "GameLogic/Battle/BattleOperations.h"
#include "GameLogic/Battle/BattleResult.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Profile/ProfileConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameServer/Players/Seeds.h"
#include "GameServer/Social/InventedDeck.h"
#include "GameServer/Social/InventedPeople.h"
#include "GameServer/TestSwitches.h"
#include "Support/GLH.h"
#include "Support/IntSharedUtils.h"
#include "Support/Picker.h"

namespace GameServer {

static constexpr int TrophiesAtStake = 25;

Duels::Duels(World& world, Database& database, TestSwitches& switches)
    : _world(world), _database(database), _switches(switches)
{
    _database.Define("histories (player TEXT PRIMARY KEY, history JSON)");
    _database.Define("opponents (player TEXT PRIMARY KEY, version INTEGER, answer JSON)");
}

// ---- Opponents -----------------------------------------------------------------------------------------------------

Ref<OpponentDataResponse> Duels::FindOpponent(const Player& player, const RequestOpponentOperation& search)
{
    // A player who asked for another opponent but did not pay keeps the current one.
    const bool wantsAnother = search.Reroll || !HasUnfoughtOpponent(player);
    const auto found = _database.First<Ref<OperationResponse>>(
        "SELECT answer FROM opponents WHERE player = ? AND version = ?", player.Id, player.Version);
    // Only the operation itself reads the stored answer; a request searches afresh and overwrites
    // it below. When the player keeps the current opponent, the stored answer is passed over and
    // Search returns that opponent.
    if (found && !search.IsRequest && wantsAnother)
        return found->As<OpponentDataResponse>();
    const Ref<OpponentDataResponse> answer = Search(player, wantsAnother);
    _database.Run(
        "REPLACE INTO opponents VALUES (?, ?, ?)", player.Id, player.Version, ToJson<Ref<OperationResponse>>(answer));
    return answer;
}

Ref<OpponentDataResponse> Duels::Search(const Player& player, bool wantsAnother)
{
    const auto status = OpponentStatus(_switches.Opponents.load());
    // With VersionMismatch the answer still carries an opponent; any other status besides Ok comes
    // with none.
    if (status != OpponentStatus::Ok && status != OpponentStatus::VersionMismatch)
        return New<OpponentDataResponse>(nullptr, status);
    const Ref<const OpponentData>& current = player.Progress->BattlingState->PvpOpponent;
    // The current opponent is not null here, as wantsAnother is false only if HasUnfoughtOpponent
    // returned true.
    if (!wantsAnother)
        return New<OpponentDataResponse>(current, status);

    // The seed only changes with the current opponent, so repeated requests give the same next one.
    auto random = DeterministicRandom::WithSeed(SeedOf(player, current ? current->RewardSeed : 0));
    // One draw in two looks for a rival. FindRival can still come back empty, so inventing an
    // opponent covers both cases.
    Ref<OpponentData> opponent = random.NextInt(2) == 0 ? FindRival(player, random) : nullptr;
    if (!opponent)
        opponent = InventOpponent(player, random);
    opponent->Tier = player.Progress->PvpTier()->Id;
    opponent->RankingPosition = _world.Players.RankOf(opponent->Trophies);
    opponent->TrophiesOnWin = opponent->TrophiesOnDefeat = TrophiesAtStake;
    // This seed goes into SeedOf once the opponent is the current one, which lets the next search
    // end differently.
    opponent->RewardSeed = random.NextInt();
    return New<OpponentDataResponse>(opponent, status);
}

bool Duels::HasUnfoughtOpponent(const Player& player)
{
    const BattlingState& battles = *player.Progress->BattlingState;
    const Ref<const OpponentData>& opponent = battles.PvpOpponent;
    if (!opponent)
        return false;
    // An aborted duel counts as fought.
    const auto left = battles.BattleData.As<PvpBattleData>();
    if (left && left->OpponentData && left->OpponentData->MonsterDeck == opponent->MonsterDeck)
        return false;
    const Ref<PvpHistory> history = HistoryOf(player.Id);
    // The second argument is the lifetime of results, which AddToHistory takes from the settings.
    // The greatest value is passed here so that an old duel still counts as fought.
    history->Init(player.Progress->GetConfig()->Pvp->MaxHistoryResults, std::numeric_limits<int64_t>::max());
    // Async results are attacks that this player suffered, so they say nothing about the current
    // opponent.
    return !GLH::Any(history->GetAllResults(player.Progress->Time),
        [&](const Ref<PvpResult>& duel) { return !duel->IsAsync && duel->MonsterDeck == opponent->MonsterDeck; });
}

// One owned card that reaches the deck's highest rarity is enough; the other cards and their
// levels are not compared.
static bool HasCardsAsRare(const GameProgress& progress, const List<CardDefinition>& deck)
{
    const LogicConfiguration& config = *progress.GetConfig();
    const RarityType rarest = DeckData {.Cards = deck}.GetHighestRarityInDeck(config);
    return GLH::Any(progress.CardsState->OwnedCards.Values(),
        [&](const auto& card) { return card->Definition.GetRarity(config) >= rarest; });
}

Ref<OpponentData> Duels::FindRival(const Player& player, IRandom& random)
{
    // The limit is inclusive: with 1000 trophies, rivals from 800 to 1200 qualify.
    static constexpr int MaxTrophyDifference = 200;
    // The join leaves out invented people, who have a profile but no row in players. The fixed
    // order matters because the seeded pick could differ if the rows came in another order.
    const List<BsonObjectId> rivals
        = _database.Rows<BsonObjectId>("SELECT player FROM players JOIN profiles USING (player) "
                                       "WHERE player != ? AND abs(trophies - ?) <= ? ORDER BY player",
            player.Id, player.Progress->Trophies, MaxTrophyDifference);
    if (rivals.IsEmpty())
        return nullptr;
    // Just one rival is tried. If it does not qualify, the null result makes Search invent an
    // opponent.
    const Player rival = _world.Load(Picker::PickRandom(rivals, random));
    if (!rival.Progress->PvpUnlocked() || !rival.Progress->CardsState->MonsterDeckFull())
        return nullptr;
    const auto opponent = New<OpponentData>();
    static_cast<PlayerData&>(*opponent) = *_world.Players.ProfileOf(rival.Id);
    opponent->MonsterDeck = rival.Progress->CardsState->GetMonsterDeckAsCardDefinitions();
    return HasCardsAsRare(*player.Progress, opponent->MonsterDeck) ? opponent : nullptr;
}

Ref<PlayerData> Duels::PickInventedPlayer(int trophies, IRandom& random) const
{
    static constexpr int Choice = 8;
    // Takes the eight profiles nearest in trophies that belong to no real player. Ties are ordered
    // by player to keep the seeded pick repeatable.
    const List<Ref<PlayerData>> known = _database.Rows<Ref<PlayerData>>(
        "SELECT profile FROM profiles WHERE player NOT IN (SELECT player FROM players) "
        "ORDER BY abs(trophies - ?), player LIMIT ?",
        trophies, Choice);
    if (!known.IsEmpty())
        return Picker::PickRandom(known, random);
    // There are no invented players yet.
    const int index = random.NextInt(InventedNames().Count());
    // The index fixes name, id and avatar together, so one name keeps one id. Avatars repeat when
    // they run out: with 6 of them, index 7 gets avatars[1].
    const auto avatars = _world.Rules().Profile->Avatars.Keys();
    return New<PlayerData>(
        InventedId(index), GameLogic::PlayerName(InventedNames()[index]), avatars[index % avatars.Count()], trophies);
}

static List<CardDefinition> InventDeckLike(
    const List<CardDefinition>& cards, const GameProgress& progress, IRandom& random)
{
    const DeckData towers {.Cards = progress.CardsState->GetTowerDeckAsCardDefinitions(false)};
    return InventDeck(cards, towers, *progress.GetConfig(), progress.Time, random);
}

Ref<OpponentData> Duels::InventOpponent(const Player& player, IRandom& random) const
{
    const GameProgress& progress = *player.Progress;
    const auto opponent = New<OpponentData>();
    static_cast<PlayerData&>(*opponent) = *PickInventedPlayer(progress.Trophies, random);
    opponent->MonsterDeck = InventDeckLike(progress.CardsState->GetMonsterDeckAsCardDefinitions(), progress, random);
    return opponent;
}

// ---- Results -------------------------------------------------------------------------------------------------------

void Duels::OnFinished(const Player& player, const FinishBattleOperation& battle, int trophiesBefore)
{
    // Must be called for duels only, as the result and the battle data are used as their Pvp types
    // without a check.
    const Ref<PvpResult> own = PvpResult::OfOwnBattle(
        *battle.BattleResult.As<PvpBattleResult>(), *battle.BattleData, battle.Time, trophiesBefore);
    AddToHistory(player, own);
    // A copy is needed because own->Opponent still names the defender for the call to Suffer,
    // while here the opponent becomes the attacker.
    const auto suffered = New<PvpResult>(*own);
    suffered->Opponent = _world.Players.ProfileOf(player.Id);
    suffered->TrophyDelta = -own->TrophyDelta;
    suffered->IsAsync = true;
    // A tutorial duel stays in the player's own history but costs its opponent nothing.
    if (!battle.BattleData.As<PvpBattleData>()->IsTutorial)
        Suffer(own->Opponent->Id, suffered);
}

void Duels::Suffer(const BsonObjectId& defender, const Ref<PvpResult>& result)
{
    const Ref<PlayerData> profile = _world.Players.ProfileOf(defender);
    if (!profile)
        return;
    // The loss is limited to what the defender has: with 10 trophies, a loss of 25 becomes 10. The
    // result is corrected before it is sent, so the history shows the real loss.
    result->TrophyDelta = std::max(result->TrophyDelta, -profile->Trophies);
    profile->Trophies = IntSharedUtils::Add(profile->Trophies, result->TrophyDelta);
    _world.Players.SetProfile(*profile);
    // Invented people end here: their trophies have changed, but there is nobody to apply an
    // operation.
    if (!_world.Players.Exists(defender))
        return;
    const auto attack = New<ApplyAsyncPvpResultOperation>();
    attack->Trophies = profile->Trophies;
    attack->Result = result;
    _world.Push(defender, {attack});
}

void Duels::Attack(const Player& defender, int64_t time)
{
    const GameProgress& progress = *defender.Progress;
    if (!progress.PvpUnlocked())
        return;
    auto random = DeterministicRandom::WithSeed(MakeSeed());
    const auto result = New<PvpResult>();
    result->ServerTime = time;
    result->Opponent = New<PlayerData>(*InventOpponent(defender, random));
    // Seen from the defender, so a positive value means that the attacker lost.
    result->TrophyDelta = random.NextInt(2) == 0 ? TrophiesAtStake : -TrophiesAtStake;
    result->IsAsync = true;
    result->MonsterDeck = progress.CardsState->GetMonsterDeckAsCardDefinitions();
    result->TowerDeck = InventDeckLike(progress.CardsState->GetTowerDeckAsCardDefinitions(false), progress, random);
    Suffer(defender.Id, result);
}

Ref<PvpHistory> Duels::HistoryOf(const BsonObjectId& player)
{
    return _database.First<Ref<PvpHistory>>("SELECT history FROM histories WHERE player = ?", player)
        .value_or(New<PvpHistory>());
}

void Duels::AddToHistory(const Player& player, const Ref<PvpResult>& result)
{
    const PvpConfiguration& settings = *player.Progress->GetConfig()->Pvp;
    const Ref<PvpHistory> history = HistoryOf(player.Id);
    history->Init(settings.MaxHistoryResults, settings.HistoryTTL);
    history->AddResult(result);
    _database.Run("REPLACE INTO histories VALUES (?, ?)", player.Id, ToJson(*history));
}

Ref<LeaderboardResponse> Duels::GetLeaderboard(const BsonObjectId& player)
{
    static constexpr int Places = 100;
    static constexpr int SecondsToKeep = 60;
    const auto answer = New<LeaderboardResponse>();
    answer->TopPlayers = _world.Players.BestPlayers(Places);
    // The player must have a profile. The rank is given even when it lies beyond the listed
    // places.
    answer->MyRankingPosition = _world.Players.RankOf(_world.Players.ProfileOf(player)->Trophies);
    answer->CacheExpirationTimestamp = _world.Clock.Now() + SecondsToKeep;
    return answer;
}

} // namespace GameServer
