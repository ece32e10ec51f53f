/*
 * Turns reward settings into a bag of gold, emblems, cards and card pack tokens. Each kind has an
 * optional pool with amounts and weights, and a plain draw runs the kinds one after another on a
 * shared random generator before it merges the results. The mixed variant puts a fixed bag on top,
 * while the weighted variant first draws which single pool pays out. The emptiness check and the
 * preview read the same pools without using the generator. Cards also depend on the player's
 * progress, which decides whether monsters are allowed and at what time a card must be ownable.
 */
#include "GameLogic/Rewards/RewardConfiguration.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Items/InventoryConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/Rewards/RewardsConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "Support/GLH.h"
#include "Support/Picker.h"

namespace GameLogic {

/// The rarity at a position of the weights. Position 0 is the weight of drawing nothing.
static RarityType RarityAt(int position)
{
    // Position 1 is enum value 0, so a drawn position 3 becomes RarityType(2). Callers must deal
    // with position 0 first, because it has no rarity.
    return RarityType(position - 1);
}

/// The rarities that can be drawn, or the highest of them.
static List<RarityType> PossibleRarities(const List<Fix>& weights, bool onlyHighest)
{
    List<RarityType> rarities;
    for (int i = 1; i < weights.Count(); ++i) {
        if (weights[i] <= 0)
            continue;
        // Positions rise with rarity, so clearing at each hit leaves the last one. Weights {5, 3,
        // 0, 1} give RarityType(0) and RarityType(2), or just RarityType(2) when only the highest
        // is wanted.
        if (onlyHighest)
            rarities.Clear();
        rarities.Add(RarityAt(i));
    }
    return rarities;
}

static EntityConfigId GetEmblem(RarityType rarity, DamageType element, const LogicConfiguration& root)
{
    return ItemConfigId(root.Inventory->GetEmblemByRarityAndElement(rarity, element)->Id);
}

bool RewardConfiguration::IsEmpty(const LogicConfiguration& logicConfig, const GameProgress& progress) const
{
    // A gold or emblem pool counts by its id alone. Cards and tokens need an amount above zero,
    // and cards also need a kind of card that may be given.
    if (GoldPoolId || EmblemPoolId)
        return false;
    if (CardPoolId && GetPool(CardPoolId, logicConfig)->CardAmount > 0 && CanGiveCards(progress))
        return false;
    return !CardPackTokenPoolId || GetPool(CardPackTokenPoolId, logicConfig)->CardPackTokenAmount <= 0;
}

Bag RewardConfiguration::Draw(IRandom& random, const LogicConfiguration& root, const GameProgress& progress) const
{
    // A kind without a pool returns before it uses the generator, so adding or removing a pool
    // shifts the random numbers that the later kinds receive.
    Bag bag = DrawGold(random, root);
    bag.Add(DrawEmblems(random, root));
    bag.Add(DrawCards(random, root, progress));
    bag.Add(DrawCardPackTokens(random, root));
    bag.Normalize();
    return bag;
}

Bag RewardConfiguration::DrawGold(IRandom& random, const LogicConfiguration& root) const
{
    const Ref<RewardPoolConfiguration> pool = GetPool(GoldPoolId, root);
    if (!pool)
        return {};
    int gold = pool->Gold;
    // A zero margin uses no random number. Otherwise the margin is a fraction of the base amount:
    // 200 gold with a margin of 0.1 gives 180 to 220, and a drawn factor of 0.05 adds 10.
    if (pool->GoldMargin != 0)
        gold += Fix::RoundToInt(Fix::RandomInclusive(random, -pool->GoldMargin, pool->GoldMargin) * pool->Gold);
    return {CurrencyType::Gold, gold};
}

Bag RewardConfiguration::DrawEmblems(IRandom& random, const LogicConfiguration& root) const
{
    const Ref<RewardPoolConfiguration> pool = GetPool(EmblemPoolId, root);
    Bag bag;
    // The amount is a number of rolls, not of emblems: three rolls give between zero and three.
    // The pool test in the condition lets a missing pool fall through to the empty bag.
    for (int i = 0; pool && i < pool->EmblemAmount; ++i) {
        const int position = Picker::GetFixWeightedRandomIndex(random, pool->EmblemRarityWeights);
        // A roll for nothing skips the element draw too, so it takes fewer random numbers than a
        // successful one.
        if (position == 0)
            continue;
        const DamageType element = Picker::PickRandom(EffectiveEmblemElements(), random);
        bag.Add(GetEmblem(RarityAt(position), element, root), 1);
    }
    return bag;
}

Bag RewardConfiguration::DrawCards(IRandom& random, const LogicConfiguration& root, const GameProgress& progress) const
{
    const Ref<RewardPoolConfiguration> pool = GetPool(CardPoolId, root);
    Bag bag;
    // Without towers or monsters there would be no candidates to pick from, so this must come
    // before the first roll.
    if (!pool || !CanGiveCards(progress))
        return bag;
    for (int i = 0; i < pool->CardAmount; ++i) {
        const int position = Picker::GetFixWeightedRandomIndex(random, pool->CardRarityWeights);
        if (position == 0)
            continue;
        const DamageType element = Picker::PickRandom(EffectiveCardElements(), random);
        // Candidates are collected anew for each roll because rarity and element change. The pick
        // needs at least one ownable card for each rarity and element that can come up together.
        bag.Add(Picker::PickRandom(GetCardCandidates(RarityAt(position), element, root, progress), random), 1);
    }
    return bag;
}

Bag RewardConfiguration::DrawCardPackTokens(IRandom& random, const LogicConfiguration& root) const
{
    const Ref<RewardPoolConfiguration> pool = GetPool(CardPackTokenPoolId, root);
    Bag bag;
    for (int i = 0; pool && i < pool->CardPackTokenAmount; ++i) {
        const int position = Picker::GetFixWeightedRandomIndex(random, pool->CardPackTokenRarityWeights);
        // Position 1 is the first currency, at index 0. With three currencies the weights may have
        // at most four entries, counting the one for nothing.
        if (position > 0)
            bag.Add(RewardPoolConfiguration::CardPackTokenCurrencyTypes()[position - 1], 1);
    }
    return bag;
}

Bag RewardConfiguration::GetPossibleRandomItems(
    const LogicConfiguration& root, const GameProgress& progress, bool onlyHighestRarity) const
{
    Bag bag;
    const Ref<RewardPoolConfiguration> emblemPool = GetPool(EmblemPoolId, root);
    if (emblemPool && emblemPool->EmblemAmount > 0) {
        // The highest rarity is found for each pool separately, so emblems and cards in one
        // preview can differ in rarity. Gold and tokens are not part of it.
        for (const RarityType rarity : PossibleRarities(emblemPool->EmblemRarityWeights, onlyHighestRarity)) {
            for (const DamageType element : EffectiveEmblemElements())
                bag.Add(GetEmblem(rarity, element, root), 1);
        }
    }
    const Ref<RewardPoolConfiguration> cardPool = GetPool(CardPoolId, root);
    if (cardPool && cardPool->CardAmount > 0 && CanGiveCards(progress)) {
        for (const RarityType rarity : PossibleRarities(cardPool->CardRarityWeights, onlyHighestRarity)) {
            for (const DamageType element : EffectiveCardElements()) {
                for (const CardConfigId& card : GetCardCandidates(rarity, element, root, progress))
                    bag.Add(card, 1);
            }
        }
    }
    return bag;
}

// An empty list means the same as an absent one. The result can refer to the list inside the
// configuration, so it must not outlive that object.
static const List<DamageType>& ElementsOrAll(const std::optional<List<DamageType>>& elements)
{
    return elements && !elements->IsEmpty() ? *elements : LogicConfiguration::AllDamageTypes();
}

const List<DamageType>& RewardConfiguration::EffectiveEmblemElements() const
{
    return ElementsOrAll(EmblemElements);
}

const List<DamageType>& RewardConfiguration::EffectiveCardElements() const
{
    return ElementsOrAll(CardElements);
}

bool RewardConfiguration::CanGiveMonsters(const GameProgress& progress) const
{
    // The setting alone is not enough: monsters stay out until PvP is both enabled and unlocked
    // for the player.
    return GiveMonsters && progress.PvpEnabledAndUnlocked();
}

bool RewardConfiguration::CanGiveCards(const GameProgress& progress) const
{
    // The emptiness check, the draw and the preview share this test, which keeps them in agreement
    // about whether cards can come.
    return GiveTowers || CanGiveMonsters(progress);
}

Ref<RewardPoolConfiguration> RewardConfiguration::GetPool(
    const RewardPoolConfigId& poolId, const LogicConfiguration& root)
{
    // Callers take a null result as a kind that this reward does not have.
    return GLH::ResolveOptional(poolId, root.Rewards->RewardPools);
}

List<CardConfigId> RewardConfiguration::GetCardCandidates(
    RarityType rarity, DamageType element, const LogicConfiguration& root, const GameProgress& progress) const
{
    List<CardConfigId> candidates;
    // Generic because towers and monsters are held in collections of different types.
    const auto addMatching = [&](const auto& cards) {
        for (const auto& [id, card] : cards) {
            if (card->Rarity == rarity && card->MonsterDamageType == element)
                candidates.Add(id);
        }
    };
    // Towers come before monsters. The random pick works on this list, so another order would give
    // a different card for the same random number.
    if (GiveTowers)
        addMatching(*root.Battle->GetOwnableTowers(progress.Time));
    if (CanGiveMonsters(progress))
        addMatching(*root.Battle->GetOwnableMonsters(progress.Time));
    return candidates;
}

JsonInfo RewardConfiguration::GetJsonInfo()
{
    using Self = RewardConfiguration;
    return Describe<Self>("RewardConfiguration")
        .Member("goldPoolId", &Self::GoldPoolId, Optional)
        .Member("emblemPoolId", &Self::EmblemPoolId, Optional)
        .Member("cardPoolId", &Self::CardPoolId, Optional)
        .Member("cardPackTokenPoolId", &Self::CardPackTokenPoolId, Optional)
        .Member("emblemElements", &Self::EmblemElements, Optional)
        .Member("cardElements", &Self::CardElements, Optional)
        .Member("giveTowers", &Self::GiveTowers, Optional)
        .Member("giveMonsters", &Self::GiveMonsters, Optional);
}

bool MixedRewardConfiguration::IsEmpty(const LogicConfiguration& logicConfig, const GameProgress& progress) const
{
    // The fixed part alone is enough to make the reward count as non-empty.
    return RewardConfiguration::IsEmpty(logicConfig, progress) && FixedRewards.IsEmpty();
}

Bag MixedRewardConfiguration::Draw(IRandom& random, const LogicConfiguration& root, const GameProgress& progress) const
{
    // Works on a copy, since the configuration is shared and must not collect the drawn loot.
    Bag bag = FixedRewards;
    bag.Add(DrawRandomLootOnly(random, root, progress));
    bag.Normalize();
    return bag;
}

Bag MixedRewardConfiguration::DrawRandomLootOnly(
    IRandom& random, const LogicConfiguration& root, const GameProgress& progress) const
{
    // The class name is needed here. A plain Draw call would go to the override above, which calls
    // this method again without end.
    return RewardConfiguration::Draw(random, root, progress);
}

JsonInfo MixedRewardConfiguration::GetJsonInfo()
{
    return Describe<MixedRewardConfiguration, RewardConfiguration>("MixedRewardConfiguration")
        .Member("fixedRewards", &MixedRewardConfiguration::FixedRewards);
}

Bag WeightedRewardConfiguration::Draw(
    IRandom& random, const LogicConfiguration& root, const GameProgress& progress) const
{
    // The weights form consecutive ranges. With 50, 30, 20 and 0 the total is 100: a drawn 65 is
    // past 50 but below 80 and gives emblems, 85 gives cards, and tokens have an empty range.
    // Without a positive total nothing is drawn from the generator. If the chosen pool is not set,
    // the result is an empty bag.
    const int total = GoldPoolWeight + EmblemPoolWeight + CardPoolWeight + CardPackTokenPoolWeight;
    if (total <= 0)
        return {};
    const int drawn = random.NextInt(total);
    if (drawn < GoldPoolWeight)
        return DrawGold(random, root);
    if (drawn < GoldPoolWeight + EmblemPoolWeight)
        return DrawEmblems(random, root);
    if (drawn < GoldPoolWeight + EmblemPoolWeight + CardPoolWeight)
        return DrawCards(random, root, progress);
    return DrawCardPackTokens(random, root);
}

JsonInfo WeightedRewardConfiguration::GetJsonInfo()
{
    using Self = WeightedRewardConfiguration;
    return Describe<Self, RewardConfiguration>("WeightedRewardConfiguration")
        .Member("goldPoolWeight", &Self::GoldPoolWeight, Optional)
        .Member("emblemPoolWeight", &Self::EmblemPoolWeight, Optional)
        .Member("cardPoolWeight", &Self::CardPoolWeight, Optional)
        .Member("cardPackTokenPoolWeight", &Self::CardPackTokenPoolWeight, Optional);
}

} // namespace GameLogic
