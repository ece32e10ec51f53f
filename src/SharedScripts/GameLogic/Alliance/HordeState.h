#pragma once

#include "GameLogic/Ids.h"
#include "Support/BsonObjectId.h"
#include "Support/List.h"

namespace GameLogic {

/// How much damage somebody did to a horde.
class DamageByPlayerId {
public:
    BsonObjectId PlayerId;
    int Damage = 0;

    static JsonInfo GetJsonInfo();
};

/// The horde that an alliance fights. Newer data from the server replaces it as a whole.
class HordeState {
public:
    static constexpr int MaxTopPlayers = 3;

    HordeInstanceId InstanceId;
    HordeConfigId ConfigId;
    int Stars = 0;
    int Level = 0;
    int MaxHealth = 0;
    int DamageReceived = 0;
    /// Seconds of server time.
    int64_t EscapeTime = 0;
    /// The most damage first.
    List<DamageByPlayerId> TopPlayers;
    /// What the player did.
    int PlayerDamage = 0;
    /// Whether the server has settled the result.
    bool Processed = false;

    int CurrentHealth() const { return DamageReceived < MaxHealth ? MaxHealth - DamageReceived : 0; }
    bool Alive() const { return CurrentHealth() > 0; }
    /// Whether it is over and the server has yet to settle the result.
    bool IsProcessing(int64_t atTime) const { return (!Alive() || EscapeTime < atTime) && !Processed; }

    /// Counts the player's own battle in before the server tells.
    void UpdatePlayerDamage(int newDamage, const BsonObjectId& playerId);

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
