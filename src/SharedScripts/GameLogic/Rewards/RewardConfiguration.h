#pragma once

#include "GameLogic/Bag.h"
#include "Support/IRandom.h"

namespace GameLogic {

class GameProgress;
class LogicConfiguration;
class RewardPoolConfiguration;

/// A random reward, with a pool for each kind of content.
///
/// Client and server draw with the same generator, so the order of the draws is fixed: gold, emblems, cards and tokens,
/// and within each roll the rarity, the element and the card.
class RewardConfiguration {
public:
    virtual ~RewardConfiguration() = default;

    RewardPoolConfigId GoldPoolId;
    RewardPoolConfigId EmblemPoolId;
    RewardPoolConfigId CardPoolId;
    RewardPoolConfigId CardPackTokenPoolId;
    /// All elements when the list is absent.
    std::optional<List<DamageType>> EmblemElements;
    std::optional<List<DamageType>> CardElements;
    bool GiveTowers = false;
    bool GiveMonsters = false;

    /// Whether it can never give anything.
    virtual bool IsEmpty(const LogicConfiguration& logicConfig, const GameProgress& progress) const;
    virtual Bag Draw(IRandom& random, const LogicConfiguration& root, const GameProgress& progress) const;

    // The steps of a draw.

    Bag DrawGold(IRandom& random, const LogicConfiguration& root) const;
    Bag DrawEmblems(IRandom& random, const LogicConfiguration& root) const;
    Bag DrawCards(IRandom& random, const LogicConfiguration& root, const GameProgress& progress) const;
    Bag DrawCardPackTokens(IRandom& random, const LogicConfiguration& root) const;

    /// One of each emblem and card that it could give, for a preview.
    Bag GetPossibleRandomItems(
        const LogicConfiguration& root, const GameProgress& progress, bool onlyHighestRarity) const;

    const List<DamageType>& EffectiveEmblemElements() const;
    const List<DamageType>& EffectiveCardElements() const;
    bool CanGiveMonsters(const GameProgress& progress) const;

    static JsonInfo GetJsonInfo();

private:
    static Ref<RewardPoolConfiguration> GetPool(const RewardPoolConfigId& poolId, const LogicConfiguration& root);
    bool CanGiveCards(const GameProgress& progress) const;
    /// The cards of the rarity and element that the player can own now.
    List<CardConfigId> GetCardCandidates(
        RarityType rarity, DamageType element, const LogicConfiguration& root, const GameProgress& progress) const;
};

/// A reward with an additional fixed part.
class MixedRewardConfiguration final : public RewardConfiguration {
public:
    Bag FixedRewards;

    bool IsEmpty(const LogicConfiguration& logicConfig, const GameProgress& progress) const override;
    Bag Draw(IRandom& random, const LogicConfiguration& root, const GameProgress& progress) const override;
    Bag DrawRandomLootOnly(IRandom& random, const LogicConfiguration& root, const GameProgress& progress) const;

    static JsonInfo GetJsonInfo();
};

/// A reward from only one of its pools, which is drawn.
class WeightedRewardConfiguration : public RewardConfiguration {
public:
    int GoldPoolWeight = 0;
    int EmblemPoolWeight = 0;
    int CardPoolWeight = 0;
    int CardPackTokenPoolWeight = 0;

    Bag Draw(IRandom& random, const LogicConfiguration& root, const GameProgress& progress) const override;

    static JsonInfo GetJsonInfo();
};

} // namespace GameLogic
