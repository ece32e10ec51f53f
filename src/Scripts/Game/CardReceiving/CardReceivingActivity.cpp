/*
 * Holds the data for a round of revealing cards, which come from a card pack or from a fusion, and
 * answers the view's questions about them. One of the two Configure methods has to run before the
 * view is prepared, since the view reads the cards, the type and the bonus from here. The view
 * reports reveals and the final claim back, and these advance the tutorial and run the fusion's
 * callbacks.
 */
#include "CardReceivingActivity.h"

#include "CardReceivingViewController.h"
#include "Configuration/ConfigurationManager.h"
#include "Configuration/ShopClientConfiguration.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "QorCore/Components/ActionExtension.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(CardReceivingActivity)
{
    describe.Inject("gameProgressManager", &CardReceivingActivity::_gameProgressManager)
        .Inject("configurationManager", &CardReceivingActivity::_configurationManager);
}

void CardReceivingActivity::ConfigureForCardPackOpening(
    const Ref<const CardPackProductDefinition>& pack, const CardList& cards)
{
    _cardPack = pack;
    // Each Configure method clears what the other one sets. CardReceivingType looks only at the
    // pack, and a leftover operation would bring its bonus and fused cards into a pack opening.
    _fuseCardsOperation = nullptr;
    // The order is fixed once here, so the view and IsNew work on the same list throughout.
    _cards = QorCore::UiTools::Randomize(cards);
    _onBonusRevealed = nullptr;
    _onConcluded = nullptr;
}

void CardReceivingActivity::ConfigureForCardFusionResults(const Ref<const FuseCardsOperation>& operation,
    std::function<void()> onBonusRevealed, std::function<void()> onConcluded)
{
    _cardPack = nullptr;
    _fuseCardsOperation = operation;
    _cards = operation->Results;
    _onBonusRevealed = std::move(onBonusRevealed);
    _onConcluded = std::move(onConcluded);
}

CardReceivingViewController& CardReceivingActivity::ReceivingView() const
{
    // The cast is unchecked, so the view of this activity must be a CardReceivingViewController.
    return static_cast<CardReceivingViewController&>(*View());
}

Engine::Sprite* CardReceivingActivity::CardPackIcon() const
{
    // Needs the pack, so this may be called only when the activity is configured for a pack
    // opening.
    return _configurationManager->ShopClientConfiguration().GetShopProductClientData(_cardPack->Id).GetIcon();
}

const LogicConfiguration& CardReceivingActivity::LogicConfig() const
{
    return *_configurationManager->LogicConfiguration();
}

const Bag* CardReceivingActivity::BonusRewards() const
{
    // Packs, fusions without a bonus and an empty first bag all give null, so callers need only
    // one test. The pointer refers into the operation, which this activity keeps hold of.
    if (!_fuseCardsOperation || _fuseCardsOperation->Bonuses.IsEmpty())
        return nullptr;
    const Bag& bonus = _fuseCardsOperation->Bonuses.First();
    return bonus.Contents.IsEmpty() ? nullptr : &bonus;
}

/// The owned copies include all cards shown here.
bool CardReceivingActivity::IsNew(const CardInstance& card, const CardList& revealedCards) const
{
    // Cards count as the same by their configuration id, whatever their level.
    const auto isSameKind
        = [&](const Ref<const CardInstance>& other) { return other->Definition.ConfigId == card.Definition.ConfigId; };
    const auto contains = [&](const CardList& cards) { return std::any_of(cards.begin(), cards.end(), isSameKind); };
    // A card fused away is no longer among the owned copies but was known to the player, so it is
    // checked separately.
    if (contains(revealedCards) || (_fuseCardsOperation && contains(_fuseCardsOperation->CardsToFuse)))
        return false;
    const int owned = _gameProgressManager->CurrentProgress().CardsState->GetOwnedCopyCount(card.Definition.ConfigId);
    // If two copies are shown and the player owns 2, none was there before, so the card is new.
    // Owning 3 means that one was.
    return owned == std::count_if(_cards.begin(), _cards.end(), isSameKind);
}

// ---- What the player does ------------------------------------------------------------------------------------------

void CardReceivingActivity::OnBonusRevealed()
{
    QorCore::Fire(_onBonusRevealed);
}

void CardReceivingActivity::ConcludeCardReceiving()
{
    // The lesson moves on before the callback runs and the parent activity resumes.
    HandlePlayerActionDuringTutorialIfNeeded();
    QorCore::Fire(_onConcluded);
    ResumeParentActivity();
}

void CardReceivingActivity::ShowCardInfoDialog(const CardInstance& card)
{
    ActivityManager->ShowCardInformationDialog(card.Definition, card.Id);
}

// ---- The lesson about fusion ---------------------------------------------------------------------------------------

void CardReceivingActivity::HandleTutorialStepIfNeeded()
{
    const auto lead = [this](const Engine::Rectangle& target) {
        ActivityManager->ForcePlayerTap(target, PointerDirection::Down, Shade::None);
    };
    switch (_gameProgressManager->CurrentTutorialStep()) {
    case TutorialStepId::FusionResultsRevealCard:
        return lead(ReceivingView().FirstCardRevealButton().Rectangle());
    case TutorialStepId::FusionResultsClaimCard:
        return lead(ReceivingView().ClaimButton().Rectangle());
    default:
        return;
    }
}

void CardReceivingActivity::HandlePlayerActionDuringTutorialIfNeeded()
{
    // Both the reveal and the claim end up here; in other steps, or outside this lesson, the call
    // changes nothing.
    const TutorialStepId step = _gameProgressManager->CurrentTutorialStep();
    if (step == TutorialStepId::FusionResultsRevealCard || step == TutorialStepId::FusionResultsClaimCard)
        _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
}

} // namespace Client
