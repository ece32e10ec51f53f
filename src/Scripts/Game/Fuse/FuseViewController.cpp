/*
 * Binds the widgets of the fusion screen to FuseActivity. Taps are passed on to the activity,
 * which holds the selection, and the Refresh methods read selection, buckets and cost back from it
 * to redraw. SetFuseViewMode changes what is on screen and fills the card list when choosing
 * begins; the list is also refilled on a tab switch and on a refresh while choosing. RefreshView
 * leaves the preview alone, so a change of selection needs RefreshPreview as well.
 */
#include "FuseViewController.h"

#include "CommonUI/Texts/Language.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Tutorials/TutorialsState.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(FuseViewController)
{
    describe.Field("tabs", &FuseViewController::_tabs)
        .Field("locked", &FuseViewController::_lockedText)
        .Field("witch", &FuseViewController::_witch)
        .Field("witchAnimator", &FuseViewController::_witchAnimator)
        .Field("preview", &FuseViewController::_preview)
        .Field("odds", &FuseViewController::_oddsButton)
        .Field("chance", &FuseViewController::_oddsHighlightText)
        .Field("help", &FuseViewController::_helpText)
        .Field("fuse", &FuseViewController::_actionButton)
        .Field("autoFill", &FuseViewController::_autoFillButton)
        .Field("slots", &FuseViewController::_emptySlotButtons)
        .Field("chosen", &FuseViewController::_selectedCardParents)
        .Field("glows", &FuseViewController::_originGlows)
        .Field("card", &FuseViewController::_cardTemplate)
        .Field("magic", &FuseViewController::_fuseMagic)
        .Field("cards", &FuseViewController::_cardScroll)
        .Field("ok", &FuseViewController::_okButton)
        .Field("results", &FuseViewController::_results);
}

void FuseViewController::PrepareView()
{
    using enum TabType;
    const GameProgress& progress = Activity().Progress();
    for (const auto& slot : _emptySlotButtons)
        slot->OnClick = [this] { Activity().CardSlotButtonClicked(); };
    _okButton->SetOnClick([this] { Activity().CardSelectionOkButtonClicked(); });
    _actionButton->SetOnClick([this] { Activity().ActionButtonClicked(); });
    _autoFillButton->SetOnClick([this] { Activity().AutoFillButtonClicked(); });
    _oddsButton->SetOnClick([this] { Activity().ShowFuseOddsDialog(_oddsButton->Rectangle()); });

    const bool isUnlocked = progress.FusionUnlocked();
    // The configured level is shown one higher: a value of 4 reads as level 5.
    _lockedText->SetKey(
        {"unlocks.on.level", std::to_string(progress.GetConfig()->FusionConfiguration->LevelUnlocked + 1)});
    SetHeaderMode(isUnlocked ? ActivityHeaderMode::Full : ActivityHeaderMode::Hidden);
    SetFuseViewMode(isUnlocked ? ViewMode::Default : ViewMode::Locked, false);

    Tabs::TabTypes enabledTabs {CollectionTowers};
    if (progress.PvpEnabledAndUnlocked())
        enabledTabs.Add(CollectionMonsters);
    // Both tabs are set up in either case; the one for monsters is enabled only once PvP is
    // unlocked.
    _tabs->SetupTabs({CollectionTowers, CollectionMonsters}, enabledTabs);
    // A tab chosen earlier is kept, and None, meaning no choice yet, falls back to the towers.
    _tabs->SwitchTab(_tabs->CurrentTab() == None ? CollectionTowers : _tabs->CurrentTab());
}

/// The witch's greeting plays once, and not during a lesson.
void FuseViewController::RefreshView()
{
    static const int WitchFuseWelcomeTrigger = Engine::Animator::IdOf("FuseWelcome"),
                     WitchSkipEntryTrigger = Engine::Animator::IdOf("SkipEntry");
    // The exchange sets the flag while testing it, so only the first refresh gets here. A greeting
    // skipped for a lesson is not made up for later.
    if (!std::exchange(_hasWelcomed, true)) {
        _witchAnimator->SetKeepState(true);
        _witchAnimator->SetTrigger(Activity().Progress().TutorialsState->AnyTutorialInProgress()
                ? WitchSkipEntryTrigger
                : WitchFuseWelcomeTrigger);
    }
    // There may be new cards.
    if (CurrentViewMode() == ViewMode::Select)
        ShowCardsOfTab();
    RefreshSelectedCards();
    RefreshFuseStatus();
}

void FuseViewController::EnterView()
{
    Activity().Heard.Add(_tabs, &Tabs::OnTabSwitched, [this](TabType) {
        ShowCardsOfTab();
        _cardScroll->ScrollToTop();
    });
    RefreshPreview();
}

void FuseViewController::SetFuseViewMode(ViewMode mode, bool animate)
{
    const bool isShowingResults = mode == ViewMode::Results || mode == ViewMode::Bonus;
    // Must be read before SetViewMode; afterwards the current mode would already equal the new one
    // and the list would not be filled.
    const bool isChoosing = mode == ViewMode::Select && CurrentViewMode() != mode;
    SetViewMode(mode, animate ? 0.2f : 0);
    // Bonus keeps the results on screen as Results does; the other modes switch their object off.
    if (!isShowingResults)
        _results->End();
    if (Activity().Status == ActivityStatus::Active)
        Activity().ShowMenu();
    if (isChoosing)
        ShowCardsOfTab();
}

// ---- Choosing ------------------------------------------------------------------------------------------------------

void FuseViewController::ShowCardsOfTab()
{
    // The status is passed as a callback, not a value, so it reflects the selection at the moment
    // the scroll asks for it.
    _cardScroll->Configure(
        Activity().GetSelectableCards(_tabs->CurrentTab()),
        [this](const CardInstance& card) { Activity().CardInCardSelectScrollClicked(card); },
        [this](const CardInstance& card) { Activity().CardLongClicked(card); },
        {.GetCardStatus = [this](const CardInstance& card) { return Activity().GetCardFusabilityStatus(card); },
            .SortingMode = CardSortingMode::WorstFirst,
            .Padding = GridPadding {10, 10, 50, 250}});
}

void FuseViewController::RefreshCardStatuses()
{
    // Outside Select nothing is lost by skipping this, because entering that mode configures the
    // list anew.
    if (CurrentViewMode() == ViewMode::Select)
        _cardScroll->RefreshStatuses();
}

void FuseViewController::RefreshSelectedCards()
{
    const auto& selected = Activity().SelectedCards();
    for (int i = 0; i < _selectedCardParents.Count(); ++i) {
        QorCore::UiTools::DestroyAllChildrenImmediate(*_selectedCardParents[i]);
        // The index wraps because a card can have more than one place: with 3 entries, places 0
        // and 3 both show entry 0. The list must never be empty, as a remainder by zero is
        // undefined; a free place is a null entry instead.
        const Ref<const CardInstance> card = selected[i % selected.Count()];
        _originGlows[i]->Object().SetActive(bool(card));
        if (!card)
            continue;
        // The handlers hold their own Ref to the card, so a tap does not depend on the card still
        // being in the selection.
        Copy(*_cardTemplate, _selectedCardParents[i].Get())
            .Init(
                *card, [this, card] { Activity().SelectedCardClicked(*card); },
                [this, card] { Activity().CardLongClicked(*card); });
        const DamageType damageType = card->Definition.GetDamageType(*Activity().Progress().GetConfig());
        _originGlows[i]->SetMaterial(UiStyles::Instance().GetDamageTypeMaterial(damageType));
    }
}

// ---- Fusing --------------------------------------------------------------------------------------------------------

void FuseViewController::RefreshFuseStatus()
{
    static const int WitchReadyToFuseBool = Engine::Animator::IdOf("ReadyToFuse");
    const bool isFull = Activity().HasSelectedAllCards();
    // Ok is only a placeholder while places are free, which is why result is tested together with
    // isFull below.
    const OperationResult result = isFull ? Activity().CanFuseSelectedCards() : OperationResult::Ok;
    const bool isShort = Activity().CouldFuseButNotEnoughFuseCoins();

    _actionButton->SetStyle(isFull ? GenericButtonStyle::Pink : GenericButtonStyle::Blue);
    _actionButton->SetIsInteractable(isFull && result == OperationResult::Ok);
    // When coins are short the button can be visible without being interactable, so the player
    // still sees the cost.
    _actionButton->Object().SetActive((isFull && result == OperationResult::Ok) || isShort);
    _actionButton->SetKey(
        isFull ? QorCore::TextKey::Combine("fuse.button.fuse", Activity().GetFusionCost()) : "fuse.button.fuse");

    // The first matching reason wins: a free place, then missing coins, then the refusal. An empty
    // refusal key means the fusion can go ahead.
    const std::string refusal = FuseActivity::GetRefusalKey(result);
    if (!isFull)
        _helpText->SetKey("fuse.guide.tap_to_add");
    else if (isShort)
        _helpText->SetKey("fuse.guide.not_enough_fuse_coins");
    else
        _helpText->SetKey(refusal.empty() ? "fuse.guide.ready_to_fuse" : refusal);

    // Both follow the full selection and not the result, so they also show when the fusion is
    // refused.
    _witchAnimator->SetBool(WitchReadyToFuseBool, isFull);
    _fuseMagic->SetActive(isFull);
}

void FuseViewController::RefreshPreview()
{
    List<CardDefinition> candidates;
    int synergy = 0;
    // Candidates from all buckets share one list without removing duplicates, so a card found in
    // two buckets has two chances of being drawn. Synergy is the highest of the buckets, not the
    // sum: 1 and 3 give 3.
    for (const FusionBucketData& bucket : Activity().GetBuckets()) {
        for (const CardDefinition& card : bucket.SuccessBucket())
            candidates.Add(card);
        synergy = std::max(synergy, bucket.PairTotalSynergy);
    }
    // Taken before the list is moved into the preview, after which its content can no longer be
    // relied on.
    const bool hasCandidates = !candidates.IsEmpty();
    _preview->Show(std::move(candidates), synergy, Activity().Progress().GetConfig());
    _oddsHighlightText->Object().SetActive(hasCandidates);
    if (hasCandidates)
        _oddsHighlightText->SetKey(Activity().GetPreviewOddsHighlightText(false));
    // RefreshFuseStatus sets only the wording of this text; its visibility is decided here. It is
    // hidden only when there are candidates and the fusion is allowed.
    _helpText->Object().SetActive(!hasCandidates || Activity().CanFuseSelectedCards() != OperationResult::Ok);
}

} // namespace Client
