#pragma once

#include "CardInCardReceiving.h"
#include "CardReceivingActivity.h"
#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Screens/ActivityView.h"
#include "Game/Common/CostsAndRewards/RewardSummary.h"

namespace Client {

/// Shows the pack, which a tap opens, and then its cards, face down. The card of a fusion is there at once; its bonus
/// comes last.
class CardReceivingViewController final : public ActivityView<CardReceivingActivity> {
    DESCRIBED_CLASS(CardReceivingViewController, ActivityView<CardReceivingActivity>);

public:
    void PrepareView() override;
    void EnterView() override;
    void LeaveView() override;

    // What lessons point to.

    GenericButton& ClaimButton() const { return *_claimButton; }
    QorButton& FirstCardRevealButton() const { return _cardHolders.First()->RevealCardButton(); }

private:
    void PrepareHolders();
    void PreparePack();
    void StartCardPackOpening();
    static Engine::Routine OpenCardPack(Engine::Handle<CardReceivingViewController> self);
    static Engine::Routine ShowTapToOpen(Engine::Handle<CardReceivingViewController> self);
    void ShowCards();
    void ShineOnRarestCard();
    void RevealCard(CardInCardReceiving& holder);
    void OpenBonusRewardsBox();
    CardReceivingActivity::CardList RevealedCards() const;
    bool AreAllRevealed() const { return RevealedCards().Count() == _shownCount; }
    /// Shows it once all cards are revealed and the bonus is opened.
    void RefreshClaimButton();

    Engine::Handle<Engine::SceneObject> _background;
    Engine::Handle<GenericButton> _claimButton;
    /// The trail that leads to it.
    Engine::Handle<Engine::SceneObject> _claimTrail;
    Engine::Handle<Engine::SceneObject> _cardHoldersContainer;
    Support::List<Engine::Handle<CardInCardReceiving>> _cardHolders;
    /// Shines behind the pack, then behind its rarest card.
    Engine::Handle<Engine::Rectangle> _light;

    Engine::Handle<Engine::SceneObject> _packContainer;
    Engine::Handle<Engine::SceneObject> _tapToOpen;
    Engine::Handle<QorButton> _packButton;
    Engine::Handle<Engine::Image> _packImage;
    /// Those that fly out of it.
    Support::List<Engine::Handle<Engine::SceneObject>> _cardsInPack;
    Engine::Handle<Engine::Animator> _packAnimator;
    /// In seconds.
    float _singleCardOpeningDuration = 1;
    float _multiCardOpeningDuration = 1;
    QorCore::RequiredUiSfxVariantReference _openSound;

    Engine::Handle<Engine::SceneObject> _bonusBoxContainer;
    Engine::Handle<QorButton> _bonusBoxButton;
    Engine::Handle<RewardSummary> _bonusRewards;
    Engine::Handle<Engine::SceneObject> _bonusBoxOpenAnimation;

    int _shownCount = 0;
    bool _isBonusOpened = false;
    const QorCore::TaskTag _showTapToOpenTag {"ShowTapToOpenText"};
};

} // namespace Client
