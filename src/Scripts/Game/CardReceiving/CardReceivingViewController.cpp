/*
 * Runs the reveal on screen. PrepareView resets the widgets and fills the holders; a pack then
 * waits for a tap and plays its opening before ShowCards, while a fusion goes to ShowCards
 * directly. Each tap on a holder comes back through RevealCard, which asks the activity whether
 * the card is new and brings up the bonus box after the last one. Progress is not counted
 * separately but derived from the holders, with _shownCount as the target, and RefreshClaimButton
 * has to follow each change to it.
 */
#include "CardReceivingViewController.h"

#include "Engine/Data/Describe.h"
#include "Game/Animation/AnimationId.h"
#include "GameLogic/LogicConfiguration.h"
#include "QorCore/Components/ComponentExtension.h"
#include "QorCore/Tasks/TaskManager.h"

namespace Client {

using namespace GameLogic;
using Engine::Handle;
using Engine::Routine;
using QorCore::StartTask;
using QorCore::Task;

DESCRIBE_CLASS(CardReceivingViewController)
{
    describe.Field("background", &CardReceivingViewController::_background)
        .Field("claim", &CardReceivingViewController::_claimButton)
        .Field("claimTrail", &CardReceivingViewController::_claimTrail)
        .Field("holders", &CardReceivingViewController::_cardHoldersContainer)
        .Field("cards", &CardReceivingViewController::_cardHolders)
        .Field("light", &CardReceivingViewController::_light)
        .Field("opening", &CardReceivingViewController::_packContainer)
        .Field("tapToOpen", &CardReceivingViewController::_tapToOpen)
        .Field("pack", &CardReceivingViewController::_packButton)
        .Field("packImage", &CardReceivingViewController::_packImage)
        .Field("cardsInPack", &CardReceivingViewController::_cardsInPack)
        .Field("packAnimator", &CardReceivingViewController::_packAnimator)
        .Field("singleCardTime", &CardReceivingViewController::_singleCardOpeningDuration)
        .Field("multiCardTime", &CardReceivingViewController::_multiCardOpeningDuration)
        .Field("openSound", &CardReceivingViewController::_openSound)
        .Field("bonusBox", &CardReceivingViewController::_bonusBoxContainer)
        .Field("bonusButton", &CardReceivingViewController::_bonusBoxButton)
        .Field("bonus", &CardReceivingViewController::_bonusRewards)
        .Field("bonusOpens", &CardReceivingViewController::_bonusBoxOpenAnimation);
}

void CardReceivingViewController::PrepareView()
{
    const bool isPack = Activity().CardReceivingType() == CardReceivingType::CardPackOpening;
    // The view can be prepared more than once, so the state and the widgets of the round before
    // are reset here.
    _isBonusOpened = false;
    SetViewMode(isPack ? ViewMode::Default : ViewMode::Results);
    _claimButton->SetOnClick([this] { Activity().ConcludeCardReceiving(); });
    _claimButton->Object().SetActive(false);
    _claimTrail->SetActive(false);
    _background->SetActive(isPack);
    _packContainer->SetActive(isPack);
    _cardHoldersContainer->SetActive(false);
    _bonusBoxContainer->SetActive(false);
    _bonusRewards->Object().SetActive(false);
    _bonusBoxButton->OnClick = [this] { OpenBonusRewardsBox(); };
    // This sets _shownCount, which ShowCards needs at once in the case of a fusion.
    PrepareHolders();
    if (isPack)
        PreparePack();
    else
        ShowCards();
}

void CardReceivingViewController::PrepareHolders()
{
    const CardReceivingActivity::CardList& cards = Activity().Cards();
    const LogicConfiguration& rules = Activity().LogicConfig();
    int entry = AnimationId::FromFuse;
    // A single card from a pack skips the entry from the pack.
    if (Activity().CardReceivingType() == CardReceivingType::CardPackOpening)
        entry = cards.Count() == 1 ? AnimationId::SkipToIdle : AnimationId::FromPack;
    // Cards beyond the number of holders are left out. AreAllRevealed compares with this count, so
    // 12 cards in 10 holders can be claimed after 10 reveals.
    _shownCount = std::min(cards.Count(), _cardHolders.Count());
    for (int i = 0; i < _cardHolders.Count(); ++i) {
        CardInCardReceiving& holder = *_cardHolders[i];
        if (i >= _shownCount) {
            // A spare holder must lose its old card, or RevealedCards would count it and the
            // totals would not match.
            holder.Clear();
            continue;
        }
        const Ref<const CardInstance>& card = cards[i];
        // The reveal handler refers to the holder itself, while the information handler keeps its
        // own reference to the card.
        holder.Init(
            card, card->Definition.GetRarity(rules), card->Definition.GetDamageType(rules), entry,
            [this, &holder] { RevealCard(holder); }, [this, card] { Activity().ShowCardInfoDialog(*card); });
    }
}

// ---- The pack ------------------------------------------------------------------------------------------------------

void CardReceivingViewController::PreparePack()
{
    _tapToOpen->SetActive(false);
    // ShineOnRarestCard later starts from this position.
    _light->Object().SetPosition(_packContainer->Position());
    _packImage->SetSprite(Activity().CardPackIcon());
    _packButton->OnClick = [this] { StartCardPackOpening(); };
    _packButton->SetIsInteractable(true);
    for (const auto& card : _cardsInPack)
        card->SetActive(false);
}

void CardReceivingViewController::EnterView()
{
    _openSound.Load();
    // The tag lets StartCardPackOpening cancel the hint.
    if (Activity().CardReceivingType() == CardReceivingType::CardPackOpening)
        StartTask(*this, ShowTapToOpen(this), {_showTapToOpenTag});
}

void CardReceivingViewController::LeaveView()
{
    _openSound.Release();
    _bonusBoxOpenAnimation->SetActive(false);
}

Routine CardReceivingViewController::ShowTapToOpen(Handle<CardReceivingViewController> self)
{
    // The handle is a parameter of the coroutine, so its frame keeps a copy across the wait.
    co_yield Task::WaitForSeconds(2);
    self->_tapToOpen->SetActive(true);
}

void CardReceivingViewController::StartCardPackOpening()
{
    // A tap within the first two seconds comes before the hint is shown. Without this the hint
    // would still appear during the opening.
    QorCore::TaskManager::KillAllWithTag(_showTapToOpenTag);
    _tapToOpen->SetActive(false);
    // A second tap would start the opening again while the first still runs.
    _packButton->SetIsInteractable(false);
    for (int i = 0; i < _cardsInPack.Count(); ++i)
        _cardsInPack[i]->SetActive(i < _shownCount);
    _openSound.Play();
    StartTask(*this, OpenCardPack(this));
}

Routine CardReceivingViewController::OpenCardPack(Handle<CardReceivingViewController> self)
{
    static const int SingleOpen = Engine::Animator::IdOf("SingleOpen");
    const bool isSingle = self->_shownCount == 1;
    // The animator has to know the parity before the trigger fires: 4 cards count as even, 5 as
    // odd.
    self->_packAnimator->SetBool(AnimationId::IsEven, self->_shownCount % 2 == 0);
    self->_packAnimator->SetTrigger(isSingle ? SingleOpen : AnimationId::Open);
    // The holders appear only when this time is over, so the durations have to fit the animations.
    co_yield Task::WaitForSeconds(isSingle ? self->_singleCardOpeningDuration : self->_multiCardOpeningDuration);
    self->_packContainer->SetActive(false);
    self->ShowCards();
}

// ---- The cards -----------------------------------------------------------------------------------------------------

void CardReceivingViewController::ShowCards()
{
    _cardHoldersContainer->SetActive(true);
    // An empty pack can be claimed at once.
    RefreshClaimButton();
    // With no cards there would be no rarest one to point at. A fusion has no pack for the light
    // to start from.
    if (_shownCount > 0 && Activity().CardReceivingType() == CardReceivingType::CardPackOpening)
        ShineOnRarestCard();
}

void CardReceivingViewController::ShineOnRarestCard()
{
    // Only filled holders are compared, since a cleared one keeps its old rarity. On a tie the
    // first wins: of the values 1, 3 and 3, the second holder gets the light.
    const auto rarest = std::max_element(_cardHolders.begin(), _cardHolders.begin() + _shownCount,
        [](const auto& a, const auto& b) { return a->Rarity() < b->Rarity(); });
    const Engine::Vector3 start = _light->Object().Position(), way = (*rarest)->Object().Position() - start;
    // The tween runs on after this method returns, so it captures copies; phase 0 is the start and
    // phase 1 the card.
    StartTask(*this, Task::SoftTween(0.5f, [light = _light, start, way](float phase) {
        light->Object().SetPosition(start + way * phase);
    }));
}

void CardReceivingViewController::RevealCard(CardInCardReceiving& holder)
{
    // IsNew is evaluated before the holder is marked as revealed. Otherwise RevealedCards would
    // contain this very card, and no card would ever be new.
    holder.RevealCard(Activity().IsNew(*holder.Shown(), RevealedCards()));
    // The bonus box waits for the last card, and for packs there is no bonus at all.
    if (AreAllRevealed() && Activity().BonusRewards()) {
        SetViewMode(ViewMode::Bonus, 0.2f);
        _bonusBoxContainer->SetActive(true);
        Activity().OnBonusRevealed();
    }
    RefreshClaimButton();
    Activity().HandlePlayerActionDuringTutorialIfNeeded();
}

void CardReceivingViewController::OpenBonusRewardsBox()
{
    // Set before RefreshClaimButton below, which otherwise would keep the claim button hidden.
    _isBonusOpened = true;
    _bonusBoxContainer->SetActive(false);
    _bonusRewards->Object().SetActive(true);
    _bonusBoxOpenAnimation->SetActive(true);
    // The box is shown only when there is a bonus, so the pointer is not null when its button is
    // tapped.
    _bonusRewards->Init(*Activity().BonusRewards(), true);
    RefreshClaimButton();
}

CardReceivingActivity::CardList CardReceivingViewController::RevealedCards() const
{
    CardReceivingActivity::CardList cards;
    for (const auto& holder : _cardHolders) {
        if (holder->Shown() && holder->IsRevealed())
            cards.Add(holder->Shown());
    }
    return cards;
}

void CardReceivingViewController::RefreshClaimButton()
{
    // A fusion with a bonus is not ready between its last reveal and the opening of the box.
    const bool isReady = AreAllRevealed() && (_isBonusOpened || !Activity().BonusRewards());
    _claimButton->Object().SetActive(isReady);
    _claimTrail->SetActive(isReady);
}

} // namespace Client
