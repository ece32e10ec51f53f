/*
 * Keeps the state of a chest that fills with time and pays out according to the player's strongest
 * monsters. Collecting grants the current rewards and then starts a new round with a new time,
 * seed and reference power. The seed is stored and each draw starts its own generator from it, so
 * asking for the rewards does not advance the shared generator. The current monster power is not
 * stored, so it is calculated again on Init.
 */
#include "GameLogic/Pvp/MonsterLootChestState.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Pvp/MonsterLootChestConfiguration.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Pvp/PvpOperations.h"
#include "GameLogic/Rewards/RewardConfiguration.h"
#include "Support/GLH.h"

#include <algorithm>

namespace GameLogic {

JsonInfo MonsterLootChestState::GetJsonInfo()
{
    using Chest = MonsterLootChestState;
    return Describe<Chest>("MonsterLootChestState")
        .Member("lastCollectTime", &Chest::_lastCollectTime)
        .Member("rewardSeed", &Chest::_rewardSeed)
        .Member("referenceMonsterPower", &Chest::_referenceMonsterPower);
}

void MonsterLootChestState::Init(GameProgress& progress, Ref<DeterministicRandom> random, bool firstTime)
{
    _progress = progress;
    _random = std::move(random);
    // Only a new chest starts a round here; a loaded one keeps its stored time, seed and reference
    // power.
    if (firstTime)
        Reset();
    UpdateMonsterPower();
}

void MonsterLootChestState::Reset()
{
    _lastCollectTime = _progress->Time;
    // Takes one number from the shared generator, which fixes the random loot of the whole round.
    _rewardSeed = _random->NextInt();
    _referenceMonsterPower = CalculateMonsterPower();
}

const MonsterLootChestConfiguration& MonsterLootChestState::Config() const
{
    return *_progress->GetConfig()->Pvp->MonsterLoot;
}

int MonsterLootChestState::SecondsPassed() const
{
    return int(_progress->Time - _lastCollectTime);
}

// Falls below 0 once the chest is full: with a maximum of 3600 seconds and 4000 passed it gives
// -400.
int MonsterLootChestState::SecondsUntilFull() const
{
    return Config().MaxCollectSeconds - SecondsPassed();
}

int MonsterLootChestState::SecondsUntilCollect() const
{
    return Config().MinCollectSeconds - SecondsPassed();
}

bool MonsterLootChestState::CanCollect() const
{
    return SecondsPassed() >= Config().MinCollectSeconds && _progress->PvpEnabledAndUnlocked();
}

bool MonsterLootChestState::IsFull() const
{
    return SecondsPassed() >= Config().MaxCollectSeconds;
}

int MonsterLootChestState::CurrentTier() const
{
    return Config().GetTierIndex(_currentMonsterPower);
}

LevelTheme MonsterLootChestState::CurrentTierTheme() const
{
    return Config().GetTier(_currentMonsterPower)->Background;
}

Bag MonsterLootChestState::CurrentFullRewards() const
{
    // A fresh generator with the stored seed starts the same sequence on each call, so the display
    // does not change between calls in a round.
    DeterministicRandom random = DeterministicRandom::WithSeed(_rewardSeed);
    return Config().GetTier(_currentMonsterPower)->FullRewards->Draw(random, *_progress->GetConfig(), *_progress);
}

Bag MonsterLootChestState::GetCurrentRewards() const
{
    const int maxSeconds = Config().MaxCollectSeconds;
    // The filled share of the chest, at most 1: after 900 of 3600 seconds it is 0.25, and waiting
    // beyond the maximum adds nothing.
    const Fix fillFactor = SecondsPassed() > maxSeconds ? Fix::One : Fix(SecondsPassed()) / Fix(maxSeconds);

    DeterministicRandom random = DeterministicRandom::WithSeed(_rewardSeed);
    // The two parts may come from different tiers: stronger monsters raise the fixed part at once,
    // but the random part only after the next Reset.
    Bag rewards = Config().GetTier(_currentMonsterPower)->FullRewards->FixedRewards;
    rewards.Add(Config()
                    .GetTier(_referenceMonsterPower)
                    ->FullRewards->DrawRandomLootOnly(random, *_progress->GetConfig(), *_progress));
    rewards = rewards.TimesFloor(fillFactor);
    rewards.Normalize();
    return rewards;
}

List<MonsterLootMember> MonsterLootChestState::GetTopMonsters() const
{
    const BattleConfiguration& battle = *_progress->GetConfig()->Battle;
    List<MonsterLootMember> monsters;
    for (const Ref<const CardInstance>& card : _progress->CardsState->OwnedMonsters().Values()) {
        const RarityType rarity = battle.GetCardRarity(card->Definition.ConfigId);
        // One step of rarity weighs as much as 50 levels. Level 3 at rarity value 1 gives 3 + 50 +
        // 50 = 103, level 20 at value 0 only 70.
        monsters.Add({card, rarity, card->Definition.Level + 50 * int(rarity) + 50});
    }
    // The player may own fewer monsters than a deck holds, and the sort must not reach past the
    // end of the list.
    const int count = std::min(battle.MonsterDeckSize, monsters.Count());
    // Equally strong monsters are ordered by the text of their ids, where "10" is before "9". No two are equal, so a
    // partial sort gives the same result on every machine in a fraction of the time.
    std::partial_sort(monsters.begin(), monsters.begin() + count, monsters.end(),
        [](const MonsterLootMember& a, const MonsterLootMember& b) {
            return a.Power != b.Power ? a.Power > b.Power : a.Card->Id.ToString() < b.Card->Id.ToString();
        });
    // Behind the first count entries the partial sort leaves no useful order, so they are cut off.
    monsters.resize(size_t(count));
    return monsters;
}

int MonsterLootChestState::CalculateMonsterPower() const
{
    int power = 0;
    for (const MonsterLootMember& monster : GetTopMonsters())
        power += monster.Power;
    return power;
}

void MonsterLootChestState::Collect(CollectMonsterLootOperation& operation)
{
    GLH::Assert(CanCollect());
    // The rewards must be taken before Reset, which sets the passed time to 0 and replaces the
    // seed. The operation carries them back to its sender.
    operation.Rewards = GetCurrentRewards();
    _progress->AddBag(operation.Rewards);
    Reset();
}

} // namespace GameLogic
