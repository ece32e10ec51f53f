#pragma once

#include "CommonUI/Buttons/TabType.h"
#include "Core/Screens/Activity.h"
#include "Engine/Interface/Rectangle.h"
#include "Game/CardOdds/CardRollOdds.h"
#include "Game/Cards/CardStatus.h"
#include "GameLogic/Fusion/FusionBucketData.h"
#include "GameLogic/Fusion/FusionConfiguration.h"
#include "GameLogic/OperationResult.h"

namespace GameLogic {

class Bag;
class CardsState;
class FuseCardsOperation;
class GameProgress;

} // namespace GameLogic

namespace Client {

class FuseViewController;
class GameProgressManager;

/// The witch's cauldron, which makes one new card of two. The selection is kept between visits.
class FuseActivity final : public Activity {
    DESCRIBED_CLASS(FuseActivity, Activity);

public:
    using CardList = Support::List<Support::Ref<const GameLogic::CardInstance>>;

    bool IsRootActivity() const override { return true; }
    QorCore::PlaylistType PlaylistType() const override { return QorCore::PlaylistType::Menu; }
    bool HandlesServerWait() const override { return true; }
    Client::OverlayLayoutMode OverlayLayoutMode() const override;
    void HandleTutorialStepIfNeeded() override;
    void OnTutorialStepReset() override;
    /// Or hides it, depending on the view mode.
    void ShowMenu();

    const GameLogic::GameProgress& Progress() const;

    // The selection.

    /// One for each place; free ones are null.
    const CardList& SelectedCards() const { return _selectedCards; }
    bool HasSelectedAllCards() const;
    /// The owned ones of the tab; in the lesson also two that the player doesn't own.
    CardList GetSelectableCards(TabType tab) const;
    CardStatus GetCardFusabilityStatus(const GameLogic::CardInstance& card) const;
    /// Why the selected cards can't be fused.
    GameLogic::OperationResult CanFuseSelectedCards() const;
    bool CouldFuseButNotEnoughFuseCoins() const;
    /// The text that says so, or an empty one.
    static std::string GetRefusalKey(GameLogic::OperationResult result);
    QorCore::TextKey GetFusionCost() const;

    // What may become of it.

    Support::List<GameLogic::FusionBucketData> GetBuckets() const;
    static CardRollOdds GetIndividualCardProbabilities(const Support::List<GameLogic::FusionBucketData>& buckets);
    /// Empty until all places are taken.
    QorCore::TextKey GetPreviewOddsHighlightText(bool isDetailed) const;
    void ShowFuseOddsDialog(const Engine::Rectangle& anchor);

    // What the player touches.

    void CardSlotButtonClicked();
    void CardInCardSelectScrollClicked(const GameLogic::CardInstance& card);
    void SelectedCardClicked(const GameLogic::CardInstance& card);
    void CardLongClicked(const GameLogic::CardInstance& card);
    void CardSelectionOkButtonClicked();
    void AutoFillButtonClicked();
    void ActionButtonClicked();

protected:
    void PrepareActivity() override;
    void OnBeforeOpen() override;
    void EnterActivity() override;
    void LeaveActivity() override;

private:
    FuseViewController& FuseView() const;
    const GameLogic::CardsState& Cards() const;

    bool IsSelected(const GameLogic::CardInstance& card) const;
    void PrepareSelection();
    void SelectCard(const Support::Ref<const GameLogic::CardInstance>& card);
    void UnselectCard(const GameLogic::CardInstance& card);
    void OnSelectionChanged();
    /// Whether the fusion would destroy the last copy of one of the rarest cards.
    bool IsRareLastCopySelected() const;
    /// Asks the player first.
    void ConfirmLoss(std::function<void()> onConfirmed);
    void CloseSelection();

    void TryFuse();
    void BeginResults(bool animate);
    void ClaimFusedCards(const Support::Ref<const GameLogic::FuseCardsOperation>& operation);
    /// Shown while the server has not answered.
    static Engine::Routine ShowWaiting(Engine::Handle<FuseActivity> self);
    /// Once the cauldron is ready and the server has answered.
    static Engine::Routine AwaitResults(Engine::Handle<FuseActivity> self);
    void ShowResults();
    void StartCardReceiving();

    /// Whether this is the lesson's fusion, in which nothing is lost and nothing won.
    bool IsFakeFusion() const;
    /// Two cards that the player doesn't own; none outside the lesson.
    CardList FakeCards() const;
    void FakeFuse();

    void HandlePlayerActionDuringTutorialIfNeeded();
    void EndLesson();

    GameLogic::FusionType _selectedFusionType = GameLogic::FusionType::Single;
    CardList _selectedCards;
    bool _isLossConfirmed = false;
    /// Null until the server has answered.
    Support::Ref<const GameLogic::FuseCardsOperation> _fusedCards;
    /// The bonus, kept out of the counters until the player has seen it.
    std::shared_ptr<const GameLogic::Bag> _heldBonus;
    const QorCore::TaskTag _resultsTag {"FuseResults"};

    Engine::Handle<GameProgressManager> _gameProgressManager;
};

} // namespace Client
