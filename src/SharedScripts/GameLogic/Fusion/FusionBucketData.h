#pragma once

#include "GameLogic/Fusion/FusionCardPair.h"

namespace GameLogic {

class FusionConfiguration;
class ICardConfiguration;

/// The possible results of a pair, at a time in seconds of server time.
///
/// Two cards of one rarity are upgraded: success gives a card of the next rarity, failure one of the same. Any other
/// pair is a reroll at its higher rarity: success gives another card of it, failure gives the higher card back.
class FusionBucketData {
public:
    FusionBucketData(const FusionCardPair& pair, const LogicConfiguration& config, int64_t time);

    Fix SuccessChance;
    /// The lower rarity of the pair.
    RarityType BaseRarity {};
    /// Whether the pair is an upgrade.
    bool HigherRarityOnSuccess = false;
    /// The card of the higher rarity, or the first.
    CardDefinition ReferenceCard;

    // What the cards have in common.

    bool HasEntityTypeSynergy = false;
    bool HasRarityTypeSynergy = false;
    bool HasDamageTypeSynergy = false;
    Fix PairLevelPercentage;
    /// The sum, for display.
    int PairTotalSynergy = 0;
    int CardPairLevelBonusThumbsUpCount() const { return Fix::RoundToInt(PairLevelPercentage * 3); }

    /// The cards from which one is drawn: those of the pair's damage type, if there are any.
    const List<CardDefinition>& SuccessBucket() const { return _success.Cards(); }
    const List<CardDefinition>& FailureBucket() const { return _failure.Cards(); }

    bool IsValid() const
    {
        return !SuccessBucket().IsEmpty() && !FailureBucket().IsEmpty() && SuccessChance > Fix::Zero;
    }

private:
    class Bucket {
    public:
        void Add(CardDefinition card, bool isPreferred);
        const List<CardDefinition>& Cards() const { return _preferred.IsEmpty() ? _all : _preferred; }

    private:
        List<CardDefinition> _preferred;
        List<CardDefinition> _all;
    };

    Fix GetSuccessChance(int rarityDelta, const FusionConfiguration& fusion) const;
    void AddCandidates(const LogicConfiguration& config, int64_t time);
    void AddToBucketIfNeeded(const ICardConfiguration& card, const CardConfigId& id);

    FusionCardPair _pair;
    RarityType _fusionRarity {};
    DamageType _referenceDamageType {};
    /// The level of a new card that is no rarer than the pair.
    int _sameRarityLevel = 0;
    Bucket _success;
    Bucket _failure;
};

} // namespace GameLogic
