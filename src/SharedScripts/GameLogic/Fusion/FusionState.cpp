/*
 * Checks a selection of cards and fuses it pair by pair, each pair giving one new card and perhaps
 * a bonus. Both the check and the fusion look the cards up by id in CardsState, group them with
 * FusionCardPair and build a FusionBucketData for each pair, so they judge the same pairs. Fuse
 * then draws from the buckets, writes the outcome into the operation and changes the player's
 * progress.
 */
#include "GameLogic/Fusion/FusionState.h"

#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Fusion/FusionBucketData.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "Support/Division.h"
#include "Support/GLH.h"

namespace GameLogic {

OperationResult FusionState::CanFuse(const CardList& cards, FusionType type) const
{
    const OperationResult result = _progress->CanRemoveBag(FusionConfiguration::GetFusionCost());
    return result == OperationResult::Ok ? SelectedCardsValidForFusion(cards, type) : result;
}

/// Whether the cards fall into pairs and none is selected twice.
static bool CanBePaired(const FusionState::CardList& cards)
{
    IndexedSet<CardInstanceId> ids;
    for (const Ref<const CardInstance>& card : cards) {
        if (card && !ids.Add(card->Id))
            return false;
    }
    return cards.Count() % 2 == 0;
}

OperationResult FusionState::SelectedCardsValidForFusion(const CardList& cards, FusionType type) const
{
    const LogicConfiguration& config = *_progress->GetConfig();
    if (cards.Count() != config.FusionConfiguration->GetRequiredCardCount(type) || !CanBePaired(cards))
        return OperationResult::InvalidNumberOfCardsSelected;
    const OperationResult result = _progress->CardsState->CanDestroyCards(cards);
    if (result != OperationResult::Ok)
        return result;
    // The pairs are built from the owned instances, so the definitions in the caller's cards have
    // no influence on them.
    for (const FusionCardPair& pair : GetCardPairs(GetOwnedCards(cards))) {
        if (!FusionBucketData(pair, config, _progress->Time).IsValid())
            return OperationResult::NoPossibleFuseResultsForSelectedCards;
    }
    return OperationResult::Ok;
}

List<FusionCardPair> FusionState::GetCardPairs(const CardList& cards) const
{
    return FusionCardPair::GroupCardPile(cards, *_progress->GetConfig());
}

FusionState::CardList FusionState::GetOwnedCards(const CardList& cards) const
{
    CardList owned;
    for (const Ref<const CardInstance>& card : cards)
        owned.Add(GLH::Resolve(card->Id, _progress->CardsState->OwnedCards));
    return owned;
}

void FusionState::Fuse(FuseCardsOperation& operation)
{
    // Both checks come before the first change, because nothing below is undone on a failure.
    GLH::AssertEqual(CanFuse(operation.CardsToFuse, operation.Type), OperationResult::Ok);
    GLH::Assert(_progress->FusionUnlocked());
    CardsState& collection = *_progress->CardsState;
    IRandom& random = Operation::GetServerRandom(operation);

    // The cards are looked up before they are removed; afterwards their ids would no longer be
    // found among the owned cards.
    const CardList cards = GetOwnedCards(operation.CardsToFuse);
    for (const Ref<const CardInstance>& card : cards)
        collection.RemoveCard(card->Id);

    operation.IsSuccess = false;
    operation.Results.Clear();
    operation.Bonuses.Clear();
    for (const FusionCardPair& pair : GetCardPairs(cards)) {
        const FusionBucketData bucketData(pair, *_progress->GetConfig(), _progress->Time);
        const DrawnCard drawn = DrawCard(bucketData, random);
        operation.Results.Add(collection.AddCard(drawn.Card.ConfigId, drawn.Card.Level));
        // One success among the pairs is enough to mark the whole operation as a success.
        operation.IsSuccess = operation.IsSuccess || drawn.IsSuccess;

        Bag bonus = DrawBonusRewardIfNeeded(random, bucketData.BaseRarity, drawn.IsSuccess);
        _progress->AddBag(bonus);
        operation.Bonuses.Add(std::move(bonus));
    }
    _progress->RemoveBag(FusionConfiguration::GetFusionCost());
}

FusionState::DrawnCard FusionState::DrawCard(const FusionBucketData& bucketData, IRandom& random)
{
    // A chance of 0.35 succeeds for a roll of 0.34 and fails for one of 0.35. CanFuse has accepted
    // only pairs with two filled buckets, so the count below isn't zero.
    const bool isSuccess = Fix::Random(random, Fix::Zero, Fix::One) < bucketData.SuccessChance;
    const auto& bucket = isSuccess ? bucketData.SuccessBucket() : bucketData.FailureBucket();
    const int index = Remainder(random.NextInt(), bucket.Count());
    return {bucket[index], isSuccess};
}

Bag FusionState::DrawBonusRewardIfNeeded(IRandom& random, RarityType bonusRarity, bool success) const
{
    const LogicConfiguration& config = *_progress->GetConfig();
    const FusionConfiguration& fusion = *config.FusionConfiguration;
    const Fix chance = success ? fusion.BonusRewardProbabilityOnSuccess : fusion.BonusRewardProbabilityOnFailure;
    // The roll is made even when the chance is zero. The rewards are optional in the configuration
    // and are needed only past this point, so a configuration without them must keep both chances
    // at zero.
    if (Fix::Random(random, Fix::Zero, Fix::One) >= chance)
        return Bag();
    GLH::AssertNotNull(fusion.BonusRewardsByRarity);
    return GLH::Resolve(bonusRarity, *fusion.BonusRewardsByRarity)->Draw(random, config, *_progress);
}

} // namespace GameLogic
