/*
 * Works out, for two cards to be fused, the chance of success and the cards that success or
 * failure can give. The constructor first compares the pair by rarity, entity type, damage type
 * and level. GetSuccessChance and AddCandidates read the fields set by this, so they have to come
 * last. The candidates are the towers and monsters ownable at the given time, sorted into a
 * success and a failure bucket, each with a preferred subset.
 */
#include "GameLogic/Fusion/FusionBucketData.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardLevelUpConfiguration.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"

#include <algorithm>

namespace GameLogic {

FusionBucketData::FusionBucketData(const FusionCardPair& pair, const LogicConfiguration& config, int64_t time)
    : _pair(pair)
{
    const RarityType rarity1 = pair.Card1.GetRarity(config);
    const RarityType rarity2 = pair.Card2.GetRarity(config);
    BaseRarity = std::min(rarity1, rarity2);
    _fusionRarity = std::max(rarity1, rarity2);
    // With equal rarities the first card is the reference.
    ReferenceCard = rarity1 < rarity2 ? pair.Card2 : pair.Card1;
    _referenceDamageType = ReferenceCard.GetDamageType(config);

    HasEntityTypeSynergy = pair.Card1.GetEntityType() == pair.Card2.GetEntityType();
    HasRarityTypeSynergy = rarity1 == rarity2;
    HasDamageTypeSynergy = pair.Card1.GetDamageType(config) == pair.Card2.GetDamageType(config);
    HigherRarityOnSuccess = HasRarityTypeSynergy && rarity1 != RarityType::Legendary;
    PairLevelPercentage = pair.GetLevelPercentage(config);
    PairTotalSynergy = int(HasEntityTypeSynergy) + int(HasDamageTypeSynergy) + int(HasRarityTypeSynergy)
        + CardPairLevelBonusThumbsUpCount();

    const int maxLevel = config.Progression->CardLevelUp->GetMaxLevel(_fusionRarity);
    _sameRarityLevel = std::min(pair.AverageLevelWithBonus(config), maxLevel);
    // Done after the cap, so the reference card keeps its level even above the maximum. An average
    // of 4 and a reference level of 6 give 6.
    if (!HigherRarityOnSuccess)
        _sameRarityLevel = std::max(_sameRarityLevel, ReferenceCard.Level);

    // The difference is never negative, as the two values are the maximum and the minimum of the
    // pair: Common with Rare gives 2.
    SuccessChance = GetSuccessChance(int(_fusionRarity) - int(BaseRarity), *config.FusionConfiguration);
    AddCandidates(config, time);
}

Fix FusionBucketData::GetSuccessChance(int rarityDelta, const FusionConfiguration& fusion) const
{
    const auto& probabilities
        = HigherRarityOnSuccess ? fusion.UpgradeProbabilityByRarity : fusion.RerollProbabilityByRarity;
    // Each product is rounded, so their order matters.
    Fix chance = probabilities[int(_fusionRarity)];
    chance *= HasDamageTypeSynergy ? Fix::One : fusion.DifferentDamageTypeModifier;
    chance *= HasEntityTypeSynergy ? Fix::One : fusion.DifferentCardTypeModifier;
    // A percentage of 0 gives MinLevelModifier, and 1 leaves the chance as it is.
    chance *= Fix::Lerp(fusion.MinLevelModifier, Fix::One, PairLevelPercentage);
    chance *= fusion.RarityDeltaModifier[rarityDelta];
    return chance;
}

void FusionBucketData::AddCandidates(const LogicConfiguration& config, int64_t time)
{
    const EntityType type1 = _pair.Card1.GetEntityType();
    const EntityType type2 = _pair.Card2.GetEntityType();
    // A mixed pair draws candidates from both towers and monsters.
    if (type1 == EntityType::Tower || type2 == EntityType::Tower) {
        const auto towers = config.Battle->GetOwnableTowers(time);
        for (const auto& [id, tower] : *towers)
            AddToBucketIfNeeded(*tower, id);
    }
    if (type1 == EntityType::Monster || type2 == EntityType::Monster) {
        const auto monsters = config.Battle->GetOwnableMonsters(time);
        for (const auto& [id, monster] : *monsters)
            AddToBucketIfNeeded(*monster, id);
    }
}

void FusionBucketData::AddToBucketIfNeeded(const ICardConfiguration& card, const CardConfigId& id)
{
    const bool isDamageTypeRight = !HasDamageTypeSynergy || card.MonsterDamageType == _referenceDamageType;
    // Two Common cards can give any ownable Uncommon card of the types gathered, at level 1.
    if (HigherRarityOnSuccess && int(card.Rarity) == int(_fusionRarity) + 1)
        _success.Add({id, 1}, isDamageTypeRight);
    if (card.Rarity != _fusionRarity)
        return;

    const CardDefinition result(id, _sameRarityLevel);
    if (HigherRarityOnSuccess) {
        // The two cards given up can come back after a failure, but they are not preferred.
        const bool isGivenUp = id == _pair.Card1.ConfigId || id == _pair.Card2.ConfigId;
        if (isDamageTypeRight)
            _failure.Add(result, !isGivenUp);
    } else if (id == ReferenceCard.ConfigId) {
        // When the rarity cannot rise, failure returns only the reference card, and the other
        // cards of its rarity count as success.
        _failure.Add(result, true);
    } else {
        _success.Add(result, isDamageTypeRight);
    }
}

void FusionBucketData::Bucket::Add(CardDefinition card, bool isPreferred)
{
    // Takes its copy before the move below gives the card away.
    if (isPreferred)
        _preferred.Add(card);
    _all.Add(std::move(card));
}

} // namespace GameLogic
