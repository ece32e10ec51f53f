/*
 * Describes a finished horde fight in JSON and pays out its loot. The data brings a reward tier
 * and a seed; Apply finds the loot of that tier, draws from it and puts the result in the player's
 * bag. Rewards has no JSON entry and is filled by Apply, so it is empty until then.
 */
#include "GameLogic/Alliance/HordeResultPendingOperation.h"

#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "Support/GLH.h"

namespace GameLogic {

JsonInfo HordeResultPendingOperation::GetJsonInfo()
{
    using Result = HordeResultPendingOperation;
    return Describe<Result, PendingOperation>("HordeResultPendingOperation")
        .Member("hordeInstanceId", &Result::HordeInstanceId, Optional)
        .Member("hordeConfigId", &Result::HordeConfigId)
        .Member("stars", &Result::Stars)
        .Member("maxHealth", &Result::MaxHealth)
        .Member("damageReceived", &Result::DamageReceived)
        .Member("topPlayers", &Result::TopPlayers)
        .Member("playerDamage", &Result::PlayerDamage)
        .Member("contribution", &Result::Contribution)
        .Member("rewardTier", &Result::RewardTier)
        .Member("originalRewardTierBeforeReductions", &Result::OriginalRewardTierBeforeReductions, Optional)
        .Member("killedAt", &Result::KilledAt, Optional)
        .Member("randomSeed", &Result::RandomSeed);
}

// Every call draws and adds a bag, so an operation must be applied once.
void HordeResultPendingOperation::Apply(GameProgress& progress)
{
    const LogicConfiguration& config = *progress.GetConfig();
    // RewardTier already includes any reductions; the original tier plays no part in the payout.
    const Ref<HordeLootConfiguration>& loot = GLH::Resolve(RewardTier, config.Alliances->HordeLootByTier);
    DeterministicRandom random = DeterministicRandom::WithSeed(RandomSeed);
    // Kept in the field as well as granted, so that the drawn rewards can be read afterwards.
    Rewards = loot->Rewards->Draw(random, config, progress);
    progress.AddBag(Rewards);
}

} // namespace GameLogic
