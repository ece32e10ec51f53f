#pragma once

#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/AllianceData.h"
#include "GameLogic/Alliance/AllianceEvent.h"
#include "GameServer/World.h"

namespace GameServer {

/// The hordes of monsters that alliances fight. An alliance has one horde at a time: the first appears at once, each
/// next one some hours after the escape time of the last, even if that was killed earlier.
///
/// A killed or escaped horde is settled when the battles that began before its end are over or have timed out. Then
/// each attacker gets a share of the loot. The energy is returned for battles that began or ended too late, and to
/// players who are no members.
class Hordes {
public:
    Hordes(World& world, Database& database);

    /// Called with the alliance and the type of the event, which is empty when only numbers have changed.
    std::function<void(int allianceId, std::string_view event)> OnChanged;

    /// Creates the alliance's next horde.
    void Appear(int allianceId);
    /// Settles hordes and creates new ones when their time has come.
    void Tick();

    /// The alliance's horde as the player sees it, or none.
    Ref<HordeState> StateFor(int allianceId, const BsonObjectId& player);
    /// The score that the alliance has earned with its hordes.
    int ScoreOf(int allianceId);
    /// All attackers, the most damage first.
    List<DamageByPlayerData> AttackersOf(const HordeInstanceId& id);

    // Battles.

    /// The horde's state for a new battle. It may be dead by now, but gets at least 1 health for the battle.
    Ref<HordeState> ForBattle(const HordeInstanceId& id);
    /// The alliance is the player's own one.
    void OnBattleStarted(const BsonObjectId& player, int allianceId, const HordeInstanceId& id);
    void OnBattleFinished(const BsonObjectId& player, const HordeInstanceId& id, int kills);
    /// Adds damage without a battle.
    void TakeDamage(const BsonObjectId& player, const HordeInstanceId& id, int damage);

private:
    struct Horde {
        int AllianceId = 0;
        /// In seconds; 0 while it is alive.
        int64_t KilledAt = 0;
        /// None when there is no horde. The players' damage is stored separately.
        Ref<HordeState> State;

        int64_t End() const { return KilledAt != 0 ? KilledAt : State->EscapeTime; }
    };

    const AllianceConfiguration& Rules() const { return *_world.Rules().Alliances; }

    Horde Get(const HordeInstanceId& id);
    Horde Latest(int allianceId);
    void Save(const Horde& horde);
    bool IsFought(const Horde& horde);
    void Settle(Horde& horde);
    void GiveEnergyBack(const BsonObjectId& player);

    World& _world;
    Database& _database;
};

} // namespace GameServer
