#pragma once

#include "GameLogic/Enums.h"
#include "Generated/OneOfN/CardConfigId.h"
#include "Support/IRandom.h"
#include "Support/IndexedDictionary.h"

namespace GameLogic {

class GameProgress;
class LogicConfiguration;

class CardTypeWeight {
public:
    GameLogic::CardType CardType {};
    int Weight = 0;

    static JsonInfo GetJsonInfo();
};

class RarityWeight {
public:
    RarityType Rarity {};
    int Weight = 0;

    static JsonInfo GetJsonInfo();
};

class DamageTypeWeight {
public:
    GameLogic::DamageType DamageType {};
    int Weight = 0;

    static JsonInfo GetJsonInfo();
};

/// The common properties of the cards in a bucket. Properties without weights in the roll are absent.
class CardPackBucketConfiguration {
public:
    std::optional<GameLogic::CardType> CardType;
    std::optional<GameLogic::RarityType> RarityType;
    std::optional<GameLogic::DamageType> DamageType;

    /// Such as "Tower-Rare-Fire", or "Monster--".
    std::string BucketKey() const;
};

/// Cards with the same chance.
class CardPackBucket {
public:
    CardPackBucketConfiguration Configuration;
    int Weight = 0;
    List<CardConfigId> Cards;
};

/// Some cards of a pack that are drawn alike: first a bucket by its weight, then one of its cards.
class CardPackRollConfiguration {
public:
    using BucketTable = IndexedDictionary<std::string, CardPackBucket>;

    int NumberOfCards = 0;
    std::optional<IndexedDictionary<CardType, CardTypeWeight>> CardTypeWeights;
    std::optional<IndexedDictionary<RarityType, RarityWeight>> RarityWeights;
    std::optional<IndexedDictionary<DamageType, DamageTypeWeight>> DamageTypeWeights;

    bool HasCardTypeWeights() const { return CardTypeWeights && !CardTypeWeights->IsEmpty(); }
    bool HasRarityWeights() const { return RarityWeights && !RarityWeights->IsEmpty(); }
    bool HasDamageTypeWeights() const { return DamageTypeWeights && !DamageTypeWeights->IsEmpty(); }

    /// The product of the weights of the bucket's properties.
    int GetBucketWeight(const CardPackBucketConfiguration& bucket) const;

    /// New buckets without cards, for all combinations that have a weight, in the order of drawing.
    BucketTable GetBuckets() const;

    static JsonInfo GetJsonInfo();
};

/// The buckets of a roll with all cards that the player can own now.
class CardPackBuckets {
public:
    CardPackBuckets(
        const CardPackRollConfiguration& roll, const LogicConfiguration& config, const GameProgress& progress);

    /// Draws twice: the bucket, then one of its cards.
    CardConfigId PickCard(IRandom& random) const;

    /// Empty buckets are left out.
    CardPackRollConfiguration::BucketTable Buckets;
    int TotalWeights = 0;
};

} // namespace GameLogic
