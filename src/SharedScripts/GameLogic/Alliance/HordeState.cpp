/*
 * Maps the state of a horde to JSON and adds a battle's damage to it. One call updates the horde's
 * total, the player's own total and the short ranking together, so that the three stay in step.
 */
#include "GameLogic/Alliance/HordeState.h"

#include "Support/IntSharedUtils.h"
#include "Support/Json/JsonInfo.h"

namespace GameLogic {

JsonInfo DamageByPlayerId::GetJsonInfo()
{
    return Describe<DamageByPlayerId>("DamageByPlayerId")
        .Member("playerId", &DamageByPlayerId::PlayerId)
        .Member("damage", &DamageByPlayerId::Damage);
}

JsonInfo HordeState::GetJsonInfo()
{
    return Describe<HordeState>("HordeState")
        .Member("instanceId", &HordeState::InstanceId)
        .Member("configId", &HordeState::ConfigId)
        .Member("stars", &HordeState::Stars)
        .Member("level", &HordeState::Level)
        .Member("maxHealth", &HordeState::MaxHealth)
        .Member("damageReceived", &HordeState::DamageReceived)
        .Member("escapeTime", &HordeState::EscapeTime)
        .Member("topPlayers", &HordeState::TopPlayers)
        .Member("playerDamage", &HordeState::PlayerDamage)
        .Member("processed", &HordeState::Processed);
}

void HordeState::UpdatePlayerDamage(int newDamage, const BsonObjectId& playerId)
{
    // The total may pass MaxHealth; CurrentHealth then stops at 0.
    DamageReceived = IntSharedUtils::Add(DamageReceived, newDamage);
    PlayerDamage = IntSharedUtils::Add(PlayerDamage, newDamage);

    // The player is placed before others with the same damage. The old entry can only be further down; it is removed.
    int place = 0;
    // Compares the player's new total, not this battle's damage. With A 50, B 40, C 30 and 15 more
    // for C, C's 45 goes in at place 1 and the old C 30 is removed, which leaves A 50, C 45, B 40.
    while (place < TopPlayers.Count() && TopPlayers[place].Damage > PlayerDamage) {
        // The list already credits the player with more than the local total, so it stays as it
        // is.
        if (TopPlayers[place].PlayerId == playerId)
            return;
        ++place;
    }
    TopPlayers.Insert(place, {playerId, PlayerDamage});
    for (int i = place + 1; i < TopPlayers.Count(); ++i) {
        if (TopPlayers[i].PlayerId == playerId) {
            TopPlayers.RemoveAt(i);
            break;
        }
    }
    // A newcomer can make the list one too long; if he was placed last, his own entry is the one
    // dropped.
    if (TopPlayers.Count() > MaxTopPlayers)
        TopPlayers.resize(MaxTopPlayers);
}

} // namespace GameLogic
