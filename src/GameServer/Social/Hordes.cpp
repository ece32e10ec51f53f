/*
 * Runs the life of the alliances' hordes on three tables: the hordes, the summed damage of each
 * attacker, and the battles still open. Appear creates a horde, finished battles feed TakeDamage,
 * and Tick settles an ended horde and later calls Appear for the next. Tick finds alliances
 * through their hordes, so the first Appear must come from outside. OnChanged must be set before
 * any of this happens.
 */
#include "GameServer/Social/Hordes.h"

#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Alliance/HordeResultPendingOperation.h"
#include "GameServer/Players/Seeds.h"

namespace GameServer {

Hordes::Hordes(World& world, Database& database) : _world(world), _database(database)
{
    _database.Define("hordes (id INTEGER PRIMARY KEY AUTOINCREMENT, alliance INTEGER, "
                     "killed INTEGER, state JSON)");
    _database.Define("attackers (horde INTEGER, player TEXT, damage INTEGER, "
                     "PRIMARY KEY (horde, player))");
    _database.Define("horde_battles (player TEXT PRIMARY KEY, horde INTEGER, began INTEGER)");
}

// ---- Stored data ----------------------------------------------------------------------------------------------------

Hordes::Horde Hordes::Get(const HordeInstanceId& id)
{
    const auto row = _database.First<int, int64_t, Ref<HordeState>>(
        "SELECT alliance, killed, state FROM hordes WHERE id = ?", id.ToLong());
    if (!row)
        return {};
    // The columns must be selected in the order of Horde's members.
    auto horde = std::make_from_tuple<Horde>(*row);
    horde.State->InstanceId = id;
    return horde;
}

Hordes::Horde Hordes::Latest(int allianceId)
{
    const auto id
        = _database.First<int64_t>("SELECT id FROM hordes WHERE alliance = ? ORDER BY id DESC LIMIT 1", allianceId);
    return id ? Get(HordeInstanceId(*id)) : Horde();
}

void Hordes::Save(const Horde& horde)
{
    _database.Run("UPDATE hordes SET killed = ?, state = ? WHERE id = ?", horde.KilledAt, ToJson(*horde.State),
        horde.State->InstanceId.ToLong());
}

int Hordes::ScoreOf(int allianceId)
{
    // Escaped and living hordes have killed = 0 and earn nothing. The sum over no rows is NULL,
    // hence ifnull. Two killed hordes with 2 and 3 stars give 50.
    static constexpr char Sum[]
        = "SELECT ifnull(sum(state ->> 'stars'), 0) FROM hordes WHERE alliance = ? AND killed > 0";
    static constexpr int ScorePerStar = 10;
    return ScorePerStar * *_database.First<int>(Sum, allianceId);
}

List<DamageByPlayerData> Hordes::AttackersOf(const HordeInstanceId& id)
{
    List<DamageByPlayerData> attackers;
    for (const auto& [player, damage] : _database.Rows<BsonObjectId, int>(
             "SELECT player, damage FROM attackers WHERE horde = ? ORDER BY damage DESC, rowid", id.ToLong())) {
        DamageByPlayerData& attacker = attackers.emplace_back();
        attacker.PlayerData = _world.Players.ProfileOf(player);
        attacker.Damage = damage;
    }
    return attackers;
}

/// The attackers that a horde's state lists.
static List<DamageByPlayerId> BestOf(const List<DamageByPlayerData>& attackers)
{
    List<DamageByPlayerId> best;
    for (const DamageByPlayerData& attacker : attackers) {
        // AttackersOf has sorted the list, so the first entries are the best.
        if (best.Count() < HordeState::MaxTopPlayers)
            best.Add({attacker.PlayerData->Id, attacker.Damage});
    }
    return best;
}

Ref<HordeState> Hordes::StateFor(int allianceId, const BsonObjectId& player)
{
    const Ref<HordeState> state = Latest(allianceId).State;
    if (!state)
        return nullptr;
    const List<DamageByPlayerData> attackers = AttackersOf(state->InstanceId);
    state->TopPlayers = BestOf(attackers);
    for (const DamageByPlayerData& attacker : attackers) {
        if (attacker.PlayerData->Id == player)
            state->PlayerDamage = attacker.Damage;
    }
    return state;
}

/// The grade for a share of the damage; 0 is the best.
static int GradeOf(int damage, int totalDamage)
{
    static constexpr int LeastPercents[] = {30, 20, 10, 5};
    int grade = 0;
    // With 25 of 100 damage, 2500 is below 3000 but not below 2000, so the grade is 1; less than 5
    // percent gives 4. The products are 64-bit because an int would overflow above about 21
    // million damage.
    while (grade < int(std::size(LeastPercents)) && int64_t(damage) * 100 < int64_t(totalDamage) * LeastPercents[grade])
        ++grade;
    return grade;
}

// ---- A horde's life ------------------------------------------------------------------------------------------------

void Hordes::Appear(int allianceId)
{
    if (Rules().Hordes.IsEmpty())
        return;
    // The level rises after a victory and falls after an escape.
    const Horde last = Latest(allianceId);
    const int level = last.State ? std::max(1, last.State->Level + (last.KilledAt != 0 ? 1 : -1)) : 1;
    // The row comes first because its id selects the kind, and Save can only update.
    const int64_t id
        = *_database.First<int64_t>("INSERT INTO hordes (alliance, killed) VALUES (?, 0) RETURNING id", allianceId);
    const HordeConfiguration& kind = *Rules().Hordes.Values()[int(id % Rules().Hordes.Count())];
    const HordeSettingsConfiguration& settings = *Rules().HordeSettings;

    Horde horde {allianceId, 0, New<HordeState>()};
    horde.State->InstanceId = HordeInstanceId(id);
    horde.State->ConfigId = kind.Id;
    horde.State->Level = level;
    // One more star every second level: with MinStars 1, level 5 gives 1 + 4 / 2 = 3, unless
    // MaxStars is lower.
    horde.State->Stars = std::min(kind.MinStars + (level - 1) / 2, kind.MaxStars);
    horde.State->MaxHealth = settings.GetHordeMaxHealth(kind.BaseHealth, level - 1);
    horde.State->EscapeTime = _world.Clock.Now() + settings.EscapeHours * 3600;
    Save(horde);
    OnChanged(allianceId, AllianceEventType::HordeAppeared);
}

void Hordes::Tick()
{
    const int64_t now = _world.Clock.Now();
    for (const int64_t id : _database.Rows<int64_t>("SELECT max(h.id) FROM hordes h "
                                                    "JOIN alliances a ON a.id = h.alliance GROUP BY h.alliance")) {
        Horde horde = Get(HordeInstanceId(id));
        if (horde.State->Processed) {
            if (now >= Rules().HordeSettings->GetNextHordeTime(horde.State->EscapeTime))
                Appear(horde.AllianceId);
        } else if (horde.State->IsProcessing(now) && !IsFought(horde)) {
            // IsProcessing also makes OnBattleStarted refuse battles, so no new one can delay this
            // step. The next horde comes in a later tick at the earliest.
            Settle(horde);
        }
    }
}

bool Hordes::IsFought(const Horde& horde)
{
    // Battles that are never finished must not block the loot: with an end at 1000 and a limit of
    // 180 seconds, they are ignored from 1180 on.
    if (_world.Clock.Now() >= horde.End() + Rules().HordeSettings->MaxBattleDurationSeconds)
        return false;
    return _database.Any("SELECT 1 FROM horde_battles WHERE horde = ?", horde.State->InstanceId.ToLong());
}

void Hordes::Settle(Horde& horde)
{
    HordeState& state = *horde.State;
    // Saved before the loot is pushed. From here on Tick does not settle the horde again, and
    // OnBattleFinished returns energy instead of adding damage.
    state.Processed = true;
    Save(horde);
    // A kill was already announced by TakeDamage, so only an escape gets an event here.
    OnChanged(horde.AllianceId, state.Alive() ? AllianceEventType::HordeEscaped : std::string_view());

    const List<DamageByPlayerData> attackers = AttackersOf(state.InstanceId);
    int totalDamage = 0;
    for (const DamageByPlayerData& attacker : attackers)
        totalDamage += attacker.Damage;
    const auto tiers = Rules().HordeLootByTier.Keys();
    for (const DamageByPlayerData& attacker : attackers) {
        if (!_world.Players.Exists(attacker.PlayerData->Id))
            continue;
        const auto result = New<HordeResultPendingOperation>();
        result->HordeInstanceId = state.InstanceId;
        result->HordeConfigId = state.ConfigId;
        result->Stars = state.Stars;
        result->MaxHealth = state.MaxHealth;
        result->DamageReceived = state.DamageReceived;
        result->TopPlayers = BestOf(attackers);
        result->PlayerDamage = attacker.Damage;
        result->Contribution = GradeOf(attacker.Damage, totalDamage);
        // The tier falls by one for each grade, and is halved when the horde escaped.
        const int tier = std::max(0, tiers.Count() - 1 - result->Contribution);
        // With 6 tiers, grade 1 gives index 4, and 2 after an escape. The value before reductions
        // already includes the grade and leaves out only the halving.
        result->OriginalRewardTierBeforeReductions = tiers[tier];
        result->RewardTier = tiers[state.Alive() ? tier / 2 : tier];
        result->KilledAt = horde.KilledAt;
        result->RandomSeed = MakeSeed();
        _world.Push(attacker.PlayerData->Id, {result});
    }
}

// ---- Battles -------------------------------------------------------------------------------------------------------

Ref<HordeState> Hordes::ForBattle(const HordeInstanceId& id)
{
    const Ref<HordeState> state = Get(id).State;
    // Changes the loaded copy alone; the stored horde stays dead. With 500 health and 520 damage
    // the battle sees 499, so 1 health is left.
    if (state)
        state->DamageReceived = std::min(state->DamageReceived, state->MaxHealth - 1);
    return state;
}

void Hordes::OnBattleStarted(const BsonObjectId& player, int allianceId, const HordeInstanceId& id)
{
    const int64_t now = _world.Clock.Now();
    // A player has one open battle at most. Dropping an abandoned one also stops it from holding
    // up its horde.
    _database.Run("DELETE FROM horde_battles WHERE player = ?", player);
    const Horde horde = Get(id);
    // An unknown id gives alliance 0 and no state, so the alliance must be compared first.
    if (horde.AllianceId != allianceId || horde.State->Processed || horde.State->IsProcessing(now))
        return GiveEnergyBack(player);
    _database.Run("INSERT INTO horde_battles VALUES (?, ?, ?)", player, id.ToLong(), now);
}

// The delete both checks and removes the open battle, so a second report for it does nothing. Each
// kill counts as one damage.
void Hordes::OnBattleFinished(const BsonObjectId& player, const HordeInstanceId& id, int kills)
{
    // For a battle that began too late the energy was already returned.
    if (!_database.Any("DELETE FROM horde_battles WHERE player = ? RETURNING horde", player))
        return;
    if (Get(id).State->Processed)
        GiveEnergyBack(player);
    else
        TakeDamage(player, id, kills);
}

void Hordes::TakeDamage(const BsonObjectId& player, const HordeInstanceId& id, int damage)
{
    Horde horde = Get(id);
    HordeState& state = *horde.State;
    const bool wasAlive = state.Alive();
    state.DamageReceived += damage;
    const bool isKilled = wasAlive && !state.Alive();
    // A battle begun in time can end after the escape and still kill: with EscapeTime 1000, a kill
    // at 1050 is stored as 1000. Later damage to a dead horde adds to the player's share but
    // leaves KilledAt alone.
    if (isKilled)
        horde.KilledAt = std::min(_world.Clock.Now(), state.EscapeTime);
    Save(horde);
    // The first hit inserts, later ones add up: 30 and then 12 give 42.
    _database.Run("INSERT INTO attackers VALUES (?, ?, ?) "
                  "ON CONFLICT (horde, player) DO UPDATE SET damage = damage + excluded.damage",
        id.ToLong(), player, damage);
    OnChanged(horde.AllianceId, isKilled ? AllianceEventType::HordeKilled : std::string_view());
}

void Hordes::GiveEnergyBack(const BsonObjectId& player)
{
    // A negative cost gives one energy back.
    _world.Push(player, {New<ApplyCostPendingOperation>("", Bag(EnergyType::HordeEnergy, -1))});
}

} // namespace GameServer
