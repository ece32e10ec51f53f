#include "FuseActivity.h"

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Styles/ColorStyles.h"
#include "CommonUI/Texts/Language.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "Engine/Math/Random.h"
#include "FuseViewController.h"
#include "Game/CardReceiving/CardReceivingActivity.h"
#include "Game/Common/MainMenu/OverlayMainMenu.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Fusion/FuseCardsOperation.h"
#include "GameLogic/Fusion/FusionState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Tutorials/TutorialsConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Tasks/TaskManager.h"

#include <limits>

namespace Client {

using namespace GameLogic;
using Engine::Handle;
using Engine::Routine;
using Engine::WhileAlive;
using QorCore::TextKey;

DESCRIBE_CLASS(FuseActivity)
{
    describe.Inject("gameProgressManager", &FuseActivity::_gameProgressManager);
}

const GameProgress& FuseActivity::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

const CardsState& FuseActivity::Cards() const
{
    return *Progress().CardsState;
}

FuseViewController& FuseActivity::FuseView() const
{
    return static_cast<FuseViewController&>(*View());
}

OverlayLayoutMode FuseActivity::OverlayLayoutMode() const
{
    const ViewMode mode = View() ? View()->CurrentViewMode() : ViewMode::Default;
    return mode == ViewMode::Default || mode == ViewMode::Locked ? OverlayLayoutMode::MainMenu
                                                                 : OverlayLayoutMode::Hidden;
}

void FuseActivity::ShowMenu()
{
    ActivityManager->SetOverlayLayoutMode(OverlayLayoutMode());
}

// ---- Its life ------------------------------------------------------------------------------------------------------

void FuseActivity::OnBeforeOpen()
{
    // The lesson begins in the menu, which is hidden while the player chooses cards.
    if (OverlayLayoutMode() == OverlayLayoutMode::MainMenu)
        _gameProgressManager->StartTutorialIfNeeded(TutorialId::AddToDeck);
}

void FuseActivity::PrepareActivity()
{
    PrepareSelection();
}

/// Drops cards that were used elsewhere since the last visit.
void FuseActivity::PrepareSelection()
{
    CardList selected;
    for (int i = 0; i < Progress().GetConfig()->FusionConfiguration->GetRequiredCardCount(_selectedFusionType); ++i) {
        const Ref<const CardInstance> before = i < _selectedCards.Count() ? _selectedCards[i] : nullptr;
        const bool isUsable = Cards().CanDestroyCard(before) == OperationResult::Ok;
        selected.Add(isUsable ? Cards().OwnedCards[before->Id] : nullptr);
    }
    _selectedCards = std::move(selected);
}

void FuseActivity::EnterActivity()
{
    MainMenuOverlay().SetLayout(MainMenuLayout::Fuse);
}

void FuseActivity::LeaveActivity()
{
    QorCore::TaskManager::KillAllWithTag(_resultsTag);
    _heldBonus.reset();
}

// ---- The selection -------------------------------------------------------------------------------------------------

bool FuseActivity::HasSelectedAllCards() const
{
    return std::all_of(_selectedCards.begin(), _selectedCards.end(), [](const auto& card) { return bool(card); });
}

FuseActivity::CardList FuseActivity::GetSelectableCards(TabType tab) const
{
    CardList cards = FakeCards();
    const auto& owned = tab == TabType::CollectionTowers ? Cards().OwnedTowers() : Cards().OwnedMonsters();
    for (const auto& card : owned.Values())
        cards.Add(card);
    return cards;
}

static auto IsThis(const CardInstance& card)
{
    return [&card](const Ref<const CardInstance>& other) { return other && other->Id == card.Id; };
}

bool FuseActivity::IsSelected(const CardInstance& card) const
{
    return std::any_of(_selectedCards.begin(), _selectedCards.end(), IsThis(card));
}

CardStatus FuseActivity::GetCardFusabilityStatus(const CardInstance& card) const
{
    if (IsSelected(card))
        return CardStatus::SelectedToFuse;
    const Ref<const CardInstance>* const owned = Cards().OwnedCards.TryGetValue(card.Id);
    if (!owned) {
        const CardList fakes = FakeCards();
        return std::any_of(fakes.begin(), fakes.end(), IsThis(card)) ? CardStatus::OkRecommended : CardStatus::Error;
    }
    if (Cards().IsCardInDeck(**owned))
        return CardStatus::NotAllowedBecauseInDeck;
    CardList destroyed {*owned};
    for (const auto& selected : _selectedCards) {
        if (selected)
            destroyed.Add(selected);
    }
    return Cards().HasEnoughCardsAfterDestroying(destroyed) == OperationResult::Ok
        ? CardStatus::Ok
        : CardStatus::NotEnoughCardsInCollection;
}

bool FuseActivity::CouldFuseButNotEnoughFuseCoins() const
{
    return HasSelectedAllCards() && CanFuseSelectedCards() == OperationResult::NotEnoughFuseCoins;
}

std::string FuseActivity::GetRefusalKey(OperationResult result)
{
    using enum OperationResult;
    static const IndexedDictionary<OperationResult, std::string> keys {
        {NotEnoughGems, "fuse.op_not_ok.not_enough_gems"},
        {NotEnoughGold, "fuse.op_not_ok.not_enough_gold"},
        {InvalidNumberOfCardsSelected, "fuse.op_not_ok.invalid_number_of_cards"},
        {DeckCardSelected, "fuse.op_not_ok.deck_card_selected"},
        {NoPossibleFuseResultsForSelectedCards, "fuse.op_not_ok.no_possible_results"},
        {NotEnoughCardsInCollection, "fuse.op_not_ok.not_enough_cards_in_collection"},
    };
    const std::string* const key = keys.TryGetValue(result);
    return key ? *key : "";
}

// ---- The fusion of the lesson, and all others -----------------------------------------------------------------------

bool FuseActivity::IsFakeFusion() const
{
    return Progress().TutorialsState->CurrentCheckpoint == TutorialCheckpointId::FusionUnlocked;
}

/// Their ids stay the same, and no other card's, whatever the player gets meanwhile.
FuseActivity::CardList FuseActivity::FakeCards() const
{
    CardList cards;
    if (!IsFakeFusion())
        return cards;
    int64_t id = std::numeric_limits<int64_t>::max();
    for (const CardDefinition& card : Progress().GetConfig()->Tutorials->FusionTutorialConfig.CardsToFuse)
        cards.Add(New<CardInstance>(CardInstanceId(--id), CardDefinition(card.ConfigId, 1)));
    return cards;
}

/// A wrong selection is reported before a missing coin.
OperationResult FuseActivity::CanFuseSelectedCards() const
{
    if (IsFakeFusion())
        return OperationResult::Ok;
    const FusionState& fusion = *Progress().FusionState;
    const OperationResult result = fusion.SelectedCardsValidForFusion(_selectedCards, _selectedFusionType);
    return result == OperationResult::Ok ? fusion.CanFuse(_selectedCards, _selectedFusionType) : result;
}

TextKey FuseActivity::GetFusionCost() const
{
    if (IsFakeFusion()) {
        return Language::GetTextSpriteAndText(
            TextSpriteType::FuseCoin, TextKey::Color(Language::Literal("1"), Language::GetCostColor(true)));
    }
    return Language::GetFriendlyCost(FusionConfiguration::GetFusionCost(), Progress());
}

void FuseActivity::ActionButtonClicked()
{
    if (IsFakeFusion())
        FakeFuse();
    else
        TryFuse();
}

void FuseActivity::FakeFuse()
{
    ActivityManager->BlockPlayerInput(Shade::None);
    const auto operation = New<FuseCardsOperation>(_selectedCards, _selectedFusionType);
    const CardConfigId& result = Progress().GetConfig()->Tutorials->FusionTutorialConfig.FusionResult;
    operation->Results.Add(New<CardInstance>(CardInstanceId(), CardDefinition(result, 1)));
    operation->IsSuccess = true;
    BeginResults(true);
    ClaimFusedCards(operation);
}

// ---- Choosing cards ------------------------------------------------------------------------------------------------

void FuseActivity::OnSelectionChanged()
{
    _isLossConfirmed = false;
    FuseView().RefreshSelectedCards();
    FuseView().RefreshFuseStatus();
    FuseView().RefreshPreview();
    FuseView().RefreshCardStatuses();
}

void FuseActivity::CardSlotButtonClicked()
{
    HandlePlayerActionDuringTutorialIfNeeded();
    FuseView().SetFuseViewMode(ViewMode::Select, true);
}

void FuseActivity::CardInCardSelectScrollClicked(const CardInstance& card)
{
    if (IsSelected(card))
        UnselectCard(card);
    else
        SelectCard(New<CardInstance>(card));
}

void FuseActivity::SelectCard(const Ref<const CardInstance>& card)
{
    const auto free = std::find(_selectedCards.begin(), _selectedCards.end(), nullptr);
    if (free == _selectedCards.end())
        return;
    *free = card;
    OnSelectionChanged();
    HandlePlayerActionDuringTutorialIfNeeded();
}

void FuseActivity::UnselectCard(const CardInstance& card)
{
    *std::find_if(_selectedCards.begin(), _selectedCards.end(), IsThis(card)) = nullptr;
    OnSelectionChanged();
}

void FuseActivity::SelectedCardClicked(const CardInstance& card)
{
    if (View()->CurrentViewMode() == ViewMode::Select)
        UnselectCard(card);
    else
        FuseView().SetFuseViewMode(ViewMode::Select, true);
}

void FuseActivity::CardLongClicked(const CardInstance& card)
{
    if (!_gameProgressManager->IsInLesson())
        ActivityManager->ShowCardInformationDialog(card.Definition, card.Id);
}

void FuseActivity::AutoFillButtonClicked()
{
    CardList candidates;
    for (const auto& card : Cards().OwnedCards.Values()) {
        if (!Cards().IsCardInDeck(*card) && !IsSelected(*card))
            candidates.Add(card);
    }
    for (auto& selected : _selectedCards) {
        if (selected || candidates.IsEmpty())
            continue;
        const int index = Engine::Random::Index(candidates.Count());
        selected = candidates[index];
        candidates.RemoveAt(index);
    }
    _isLossConfirmed = false;
    FuseView().RefreshView();
}

bool FuseActivity::IsRareLastCopySelected() const
{
    const BattleConfiguration& battle = *Progress().GetConfig()->Battle;
    const RarityType lowest = std::max(Cards().GetMaxOwnedRarity(), RarityType::Uncommon);
    return std::any_of(_selectedCards.begin(), _selectedCards.end(), [&](const Ref<const CardInstance>& card) {
        const CardConfigId& id = card->Definition.ConfigId;
        const auto copies = std::count_if(_selectedCards.begin(), _selectedCards.end(),
            [&](const auto& other) { return other->Definition.ConfigId == id; });
        return Cards().OwnedCards.ContainsKey(card->Id) && Cards().GetOwnedCopyCount(id) <= copies
            && battle.GetCardRarity(id) >= lowest;
    });
}

void FuseActivity::CardSelectionOkButtonClicked()
{
    if (!HasSelectedAllCards() || !IsRareLastCopySelected()) {
        HandlePlayerActionDuringTutorialIfNeeded();
        return CloseSelection();
    }
    ConfirmLoss([this] {
        CloseSelection();
        ResumeParentActivity();
    });
}

void FuseActivity::ConfirmLoss(std::function<void()> onConfirmed)
{
    const auto confirm = WhileAlive(this, [this, onConfirmed = std::move(onConfirmed)] {
        _isLossConfirmed = true;
        onConfirmed();
    });
    ActivityManager->ShowSimpleDialog(
        {"ConfirmFuse", "fuse.confirm_fuse.title", "fuse.confirm_fuse.message.high_rarity_last_copy",
            {{"common.button.cancel", WhileAlive(this, [this] { ResumeParentActivity(); })},
                {"common.button.continue", confirm}}});
}

void FuseActivity::CloseSelection()
{
    FuseView().SetFuseViewMode(ViewMode::Default, true);
    FuseView().RefreshFuseStatus();
}

// ---- What may come out ---------------------------------------------------------------------------------------------

List<FusionBucketData> FuseActivity::GetBuckets() const
{
    List<FusionBucketData> buckets;
    if (!HasSelectedAllCards())
        return buckets;
    for (const FusionCardPair& pair : Progress().FusionState->GetCardPairs(_selectedCards))
        buckets.Add(FusionBucketData(pair, *Progress().GetConfig(), Progress().Time));
    return buckets;
}

CardRollOdds FuseActivity::GetIndividualCardProbabilities(const List<FusionBucketData>& buckets)
{
    CardRollOdds odds(1);
    const auto share = [&](const List<CardDefinition>& cards, Fix chance) {
        for (const CardDefinition& card : cards)
            odds.Probabilities.Add({card, chance / cards.Count()});
    };
    for (const FusionBucketData& bucket : buckets) {
        share(bucket.SuccessBucket(), bucket.SuccessChance);
        share(bucket.FailureBucket(), Fix::One - bucket.SuccessChance);
    }
    return odds;
}

TextKey FuseActivity::GetPreviewOddsHighlightText(bool isDetailed) const
{
    const List<FusionBucketData> buckets = GetBuckets();
    if (buckets.IsEmpty())
        return {};
    const FusionBucketData& bucket = buckets.First();
    const std::string chance = Language::FormattedPercentage(bucket.SuccessChance.Float(), 2);
    const std::string ending = isDetailed ? ".details" : "";
    if (!bucket.HigherRarityOnSuccess)
        return {"fuse.odds_highlight.chance_for_different_card" + ending, chance};
    const RarityType rarity = _selectedCards[0]->Definition.GetRarity(*Progress().GetConfig());
    // The details have a light background.
    const ColorVariant variant = isDetailed ? ColorVariant::Darker : ColorVariant::Main;
    return TextKey::Color(TextKey::Format("fuse.odds_highlight.chance_for_higher_rarity" + ending,
                              {chance, Language::GetFriendlyRarity(int(rarity) + 1)}),
        ColorStyles::Instance().GetColor(ColorStyle::Positive, variant));
}

void FuseActivity::ShowFuseOddsDialog(const Engine::Rectangle& anchor)
{
    if (!HasSelectedAllCards()) {
        return ActivityManager->ShowInformationBox(
            "fuse.odds.dialog.title", "fuse.odds.dialog.message.no_selected_cards", anchor);
    }
    ActivityManager->ShowCardOddsFusionDialog("fuse.odds.dialog.title", "fuse.odds.dialog.message",
        GetIndividualCardProbabilities(GetBuckets()), _selectedCards, GetPreviewOddsHighlightText(true));
}

// ---- Fusing --------------------------------------------------------------------------------------------------------

void FuseActivity::TryFuse()
{
    // An update may have disabled fusion since the screen opened.
    if (!Progress().FusionUnlocked())
        return ActivityManager->ShowLightweightNotification("common.coming_soon");
    const OperationResult result = CanFuseSelectedCards();
    if (result != OperationResult::Ok) {
        if (const std::string refusal = GetRefusalKey(result); !refusal.empty())
            ActivityManager->ShowLightweightNotification(refusal);
        return;
    }
    // Another operation may still wait for the server.
    if (!_gameProgressManager->CanModifyProgress())
        return;
    // Auto-fill chooses without asking.
    if (!_isLossConfirmed && IsRareLastCopySelected())
        return ConfirmLoss([this] { ResumeParentActivity([this] { TryFuse(); }); });
    const CardList cards = _selectedCards;
    BeginResults(false);
    _gameProgressManager->FuseCards(cards, _selectedFusionType,
        WhileAlive(this, [this](const Ref<FuseCardsOperation>& operation) { ClaimFusedCards(operation); }));
}

void FuseActivity::ClaimFusedCards(const Ref<const FuseCardsOperation>& operation)
{
    _fusedCards = operation;
    if (Status != ActivityStatus::Inactive && !operation->Bonuses.IsEmpty())
        _heldBonus = _gameProgressManager->VisibleProgress().HoldBack(operation->Bonuses.First());
}

void FuseActivity::BeginResults(bool animate)
{
    const CardList cards = std::exchange(_selectedCards, {});
    _fusedCards = nullptr;
    PrepareSelection();
    FuseView().SetFuseViewMode(ViewMode::Results, animate);
    FuseView().Results().ShowFuseResultsAnimation(cards);
    QorCore::StartTask(*this, ShowWaiting(this), {_resultsTag});
    QorCore::StartTask(*this, AwaitResults(this), {_resultsTag});
}

Routine FuseActivity::ShowWaiting(Handle<FuseActivity> self)
{
    FuseResults& results = self->FuseView().Results();
    co_yield QorCore::Task::WaitForSeconds(results.WaitingDelay());
    if (self->_fusedCards)
        co_return;
    results.ShowWaiting(true);
    while (!self->_fusedCards)
        co_yield Engine::NextFrame();
    co_yield QorCore::Task::WaitForSeconds(0.2f);
    results.ShowWaiting(false);
}

Routine FuseActivity::AwaitResults(Handle<FuseActivity> self)
{
    co_yield QorCore::Task::WaitForSeconds(self->FuseView().Results().Duration());
    while (!self->_fusedCards)
        co_yield Engine::NextFrame();
    self->ShowResults();
    // A pack that was delivered meanwhile may lie above.
    while (self->Status != ActivityStatus::Active || self->ActivityManager->IsScreenOpening())
        co_yield Engine::NextFrame();
    self->StartCardReceiving();
}

void FuseActivity::ShowResults()
{
    const LogicConfiguration& rules = *Progress().GetConfig();
    const FusionCardPair pair = Progress().FusionState->GetCardPairs(_fusedCards->CardsToFuse).First();
    FuseView().Results().ShowFuseResultFeedback(*_fusedCards, FusionBucketData(pair, rules, Progress().Time), rules);
}

void FuseActivity::StartCardReceiving()
{
    HandlePlayerActionDuringTutorialIfNeeded();
    const auto showBonus = WhileAlive(this, [this] { FuseView().SetFuseViewMode(ViewMode::Bonus, true); });
    const auto conclude = WhileAlive(this, [this] {
        _heldBonus.reset();
        FuseView().SetFuseViewMode(ViewMode::Default, false);
        FuseView().RefreshPreview();
    });
    ActivityManager->StartCardReceivingActivity([=, fused = _fusedCards](CardReceivingActivity& receiving) {
        receiving.ConfigureForCardFusionResults(fused, showBonus, conclude);
    });
}

// ---- Lessons -------------------------------------------------------------------------------------------------------

void FuseActivity::HandleTutorialStepIfNeeded()
{
    const auto leadToCard = [this](int index) {
        const CardInScroll& card = FuseView().ScrollTo(FakeCards()[index]->Id);
        ActivityManager->ForcePlayerTap(card.Card().Button()->Rectangle(), PointerDirection::Up, Shade::Dark);
    };
    using enum TutorialStepId;
    switch (_gameProgressManager->CurrentTutorialStep()) {
    case FusionUnlockedGoToFusion:
        // The lesson needs all places.
        _selectedCards.Clear();
        PrepareSelection();
        FuseView().RefreshView();
        ActivityManager->EndStory();
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    case FusionOpenCardSelector:
        ActivityManager->ShowCurrentTutorialStepStory();
        return ActivityManager->ForcePlayerTap(
            FuseView().FirstSlotButton().Rectangle(), PointerDirection::Up, Shade::Dark);
    case FusionPickFirstCard:
        FuseView().SetFuseViewMode(ViewMode::Select, true);
        return leadToCard(0);
    case FusionPickSecondCard:
        return leadToCard(1);
    case FusionPressSelectionOkButton:
        return ActivityManager->ForcePlayerTap(FuseView().OkButton().Rectangle(), PointerDirection::Down, Shade::Dark);
    case FusionFuse:
        return ActivityManager->ForcePlayerTap(
            FuseView().ActionButton().Rectangle(), PointerDirection::Up, Shade::Dark, {FuseView().Witch()});
    case FusionDone:
        return ActivityManager->ShowCurrentTutorialStepStory(WhileAlive(this, [this] { EndLesson(); }));
    case AddToDeckGoTo:
        return MainMenuOverlay().LeadPlayerTo(MainMenuLayout::Collection);
    default:
        return;
    }
}

/// An update may have disabled fusion during the lesson.
void FuseActivity::OnTutorialStepReset()
{
    if (!Progress().FusionUnlocked())
        ActivityManager->StartHomeActivity();
}

/// The lesson about decks may follow at once.
void FuseActivity::EndLesson()
{
    _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    _gameProgressManager->StartTutorialIfNeeded(TutorialId::AddToDeck);
    HandleTutorialStepIfNeeded();
}

void FuseActivity::HandlePlayerActionDuringTutorialIfNeeded()
{
    using enum TutorialStepId;
    switch (_gameProgressManager->CurrentTutorialStep()) {
    case FusionOpenCardSelector:
        ActivityManager->EndStory();
        [[fallthrough]];
    case FusionPickFirstCard:
    case FusionPickSecondCard:
    case FusionPressSelectionOkButton:
    case FusionFuse:
        return _gameProgressManager->AdvanceOrCompleteCurrentTutorial();
    default:
        return;
    }
}

} // namespace Client
