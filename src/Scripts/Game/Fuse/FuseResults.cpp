/*
 * Plays the fusion animation and then reveals its outcome. ShowFuseResultsAnimation fills the
 * cards, hides what an earlier result left visible and restarts the object; ShowFuseResultFeedback
 * then picks trigger, sound and glow from the operation and ends with either the rarity stars or
 * the card info, not both.
 */
#include "FuseResults.h"

#include "CommonUI/Styles/UiStyles.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Fusion/FusionBucketData.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(FuseResults)
{
    describe.Field("cards", &FuseResults::_cards)
        .Field("animator", &FuseResults::_animator)
        .Field("waiting", &FuseResults::_waitingAnimation)
        .Field("duration", &FuseResults::_duration)
        .Field("waitingDelay", &FuseResults::_waitingDelay)
        .Field("rarity", &FuseResults::_rarity)
        .Field("stars", &FuseResults::_rarityStars)
        .Field("info", &FuseResults::_cardInfo)
        .Field("infoText", &FuseResults::_cardInfoText)
        .Field("infoSecondLine", &FuseResults::_cardInfoSecondLine)
        .Field("glows", &FuseResults::_glows)
        .Field("successSound", &FuseResults::_successSound)
        .Field("failureSound", &FuseResults::_failureSound);
}

void FuseResults::ShowFuseResultsAnimation(const List<Ref<const CardInstance>>& cards)
{
    // The shorter list sets the bound: surplus cards are skipped, and surplus places keep their
    // former card.
    for (int i = 0; i < std::min(_cards.Count(), cards.Count()); ++i)
        _cards[i]->Init(*cards[i]);
    _rarity->SetActive(false);
    _cardInfo->SetActive(false);
    ShowWaiting(false);
    // Restarts its animation.
    Object().SetActive(false);
    Object().SetActive(true);
}

void FuseResults::ShowFuseResultFeedback(
    const FuseCardsOperation& operation, const FusionBucketData& bucket, const LogicConfiguration& rules)
{
    static const int FuseResultsAnimatorTriggerSuccess = Engine::Animator::IdOf("Success"),
                     FuseResultsAnimatorTriggerFail = Engine::Animator::IdOf("Fail");
    // The operation must hold at least one result; the first sets the glow and the level
    // comparison.
    const CardDefinition& result = operation.Results.First()->Definition;
    _animator->SetTrigger(operation.IsSuccess ? FuseResultsAnimatorTriggerSuccess : FuseResultsAnimatorTriggerFail);
    (operation.IsSuccess ? _successSound : _failureSound).LoadAndPlay();
    for (const auto& glow : _glows)
        glow->SetMaterial(UiStyles::Instance().GetDamageTypeMaterial(result.GetDamageType(rules)));
    if (bucket.HigherRarityOnSuccess && operation.IsSuccess) {
        RarityType rarity {};
        for (const auto& card : operation.Results)
            rarity = std::max(rarity, card->Definition.GetRarity(rules));
        // Row i stands for rarity value i + 1, so value 2 lights only the row at index 1.
        for (int i = 0; i < _rarityStars.Count(); ++i)
            _rarityStars[i]->SetActive(i + 1 == int(rarity));
        _rarity->SetActive(true);
    } else {
        // Levels count for a failed fusion only: a result of level 7 against a reference card of
        // level 5 gives 2, while level 4 gives -1, raised to 0 below.
        const int levelsWon = operation.IsSuccess ? 0 : result.Level - bucket.ReferenceCard.Level;
        ShowCardInfo(bucket.HigherRarityOnSuccess || operation.IsSuccess, std::max(levelsWon, 0));
    }
}

void FuseResults::ShowCardInfo(bool isDifferent, int levelsWon)
{
    const QorCore::TextKey levelUp("fuse.result.level_up", std::to_string(levelsWon));
    // A different card with 2 levels won fills both lines; the same card with 2 levels puts the
    // level text on the first line alone; the same card with none hides the panel.
    _cardInfoText->SetKey(isDifferent ? "fuse.result.different_card" : levelUp);
    _cardInfoSecondLine->SetKey(levelUp);
    _cardInfoSecondLine->Object().SetActive(isDifferent && levelsWon > 0);
    _cardInfo->SetActive(isDifferent || levelsWon > 0);
}

} // namespace Client
