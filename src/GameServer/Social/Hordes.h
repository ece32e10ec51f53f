#pragma once

#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/AllianceData.h"
#include "GameLogic/Alliance/AllianceEvent.h"
#include "GameServer/World.h"

namespace GameServer {

/// The monsters that an alliance fights together. It has one horde at a time, the first at once, each next one some
/// hours after the escape time of the last, also when that was killed earlier.
///
/// A horde that is dead or has escaped is settled once the battles are over that began before its end, or have taken
/// too long. Then each attacker gets his share. Whoever began or ended a battle too late gets its energy back, and so
/// does who is no member.
class Hordes {
public:
    Hordes(World& world, Database& database);

    /// Called with the alliance and the type of what happened, or an empty one when only numbers have changed.
    std::function<void(int allianceId, std::string_view event)> OnChanged;

    /// Brings an alliance the next one.
    void Appear(int allianceId);
    /// Does what time brings.
    void Tick();

    /// The alliance's horde as the player sees it, or none.
    Ref<HordeState> StateFor(int allianceId, const BsonObjectId& player);
    /// What the alliance has earned by its hordes.
    int ScoreOf(int allianceId);
    /// Everybody who has attacked, the most damage first.
    List<DamageByPlayerData> AttackersOf(const HordeInstanceId& id);

    // Battles.

    /// What a battle starts from. The horde may be dead or gone by now, but it has health.
    Ref<HordeState> ForBattle(const HordeInstanceId& id);
    /// The alliance is the player's.
    void OnBattleStarted(const BsonObjectId& player, int allianceId, const HordeInstanceId& id);
    void OnBattleFinished(const BsonObjectId& player, const HordeInstanceId& id, int kills);
    /// Counts without a battle.
    void TakeDamage(const BsonObjectId& player, const HordeInstanceId& id, int damage);

private:
    struct Horde {
        int AllianceId = 0;
        /// Seconds; 0 while it lives.
        int64_t KilledAt = 0;
        /// None when there is no horde. Without what is counted for each player.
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
