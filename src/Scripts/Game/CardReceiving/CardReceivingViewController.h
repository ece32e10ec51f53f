#pragma once

#include "CardInCardReceiving.h"
#include "CardReceivingActivity.h"
#include "CommonUI/Buttons/GenericButton.h"
#include "Core/Screens/ActivityView.h"
#include "Game/Common/CostsAndRewards/RewardSummary.h"

namespace Client {

/// First the pack, which bursts at a touch, then its cards, face down; those of a fusion lie there at once, and what it
/// brought besides comes last.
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
    /// Once there is nothing left to discover.
    void RefreshClaimButton();

    Engine::Handle<Engine::SceneObject> _background;
    Engine::Handle<GenericButton> _claimButton;
    /// The way to it.
    Engine::Handle<Engine::SceneObject> _claimTrail;
    Engine::Handle<Engine::SceneObject> _cardHoldersContainer;
    Support::List<Engine::Handle<CardInCardReceiving>> _cardHolders;
    /// Shines behind the pack, then behind its rarest card.
    Engine::Handle<Engine::Rectangle> _light;

    Engine::Handle<Engine::SceneObject> _packContainer;
    Engine::Handle<Engine::SceneObject> _tapToOpen;
    Engine::Handle<QorButton> _packButton;
    Engine::Handle<Engine::Image> _packImage;
    /// What flies out of it.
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
