#pragma once

#include "GameLogic/Bag.h"
#include "GameLogic/Cards/CardInstance.h"
#include "GameLogic/Fusion/FusionCardPair.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/OperationResult.h"
#include "GameLogic/ProgressPointer.h"

namespace GameLogic {

class FuseCardsOperation;
class FusionBucketData;

/// Turns owned cards into new ones, in pairs. It stores nothing of its own.
class FusionState {
public:
    using CardList = List<Ref<const CardInstance>>;

    void Init(GameProgress& progress) { _progress = progress; }

    // The cards are known by their instance ids; their definitions are looked up.

    OperationResult CanFuse(const CardList& cards, FusionType type) const;
    /// The same check without the fuse coins.
    OperationResult SelectedCardsValidForFusion(const CardList& cards, FusionType type) const;
    List<FusionCardPair> GetCardPairs(const CardList& cards) const;

    void Fuse(FuseCardsOperation& operation);

private:
    class DrawnCard {
    public:
        CardDefinition Card;
        bool IsSuccess = false;
    };

    CardList GetOwnedCards(const CardList& cards) const;
    static DrawnCard DrawCard(const FusionBucketData& bucketData, IRandom& random);
    Bag DrawBonusRewardIfNeeded(IRandom& random, RarityType bonusRarity, bool success) const;

    ProgressPointer _progress;
};

} // namespace GameLogic
