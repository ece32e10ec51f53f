#pragma once

#include "GameLogic/Alliance/HordeState.h"
#include "GameLogic/Bag.h"
#include "GameLogic/Operations/PendingOperation.h"

namespace GameLogic {

/// Delivers the player's share of a horde's loot, once the horde is dead or has escaped.
class HordeResultPendingOperation final : public PendingOperation {
public:
    GameLogic::HordeInstanceId HordeInstanceId;
    GameLogic::HordeConfigId HordeConfigId;
    int Stars = 0;
    int MaxHealth = 0;
    int DamageReceived = 0;
    List<DamageByPlayerId> TopPlayers;
    int PlayerDamage = 0;
    int Contribution = 0;
    int RewardTier = 0;
    int OriginalRewardTierBeforeReductions = 0;
    int64_t KilledAt = 0;
    int RandomSeed = 0;

    // Not sent: the rules fill in the rewards, the server whether there was more.

    Bag Rewards;
    bool ExtraLootRewarded = false;

    bool Escaped() const { return DamageReceived < MaxHealth; }
    bool IsReducedLoot() const { return RewardTier < OriginalRewardTierBeforeReductions || Escaped(); }

    PendingOperationType GetOperationType() const override { return PendingOperationType::HordeResult; }
    bool TriggersUI() const override { return true; }
    void Apply(GameProgress& progress) override;
    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
