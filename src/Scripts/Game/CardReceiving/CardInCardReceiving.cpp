/*
 * Takes one card holder from face down to revealed. Init fills and activates it, OnEnable plays
 * the entry animation, and Clear empties it for a round with fewer cards. A tap on the back only
 * runs the callback given to Init; the owner of the holder then calls RevealCard.
 */
#include "CardInCardReceiving.h"

#include "CommonUI/Styles/UiStyles.h"
#include "Engine/Data/Describe.h"
#include "Game/Animation/AnimationId.h"
#include "QorCore/UI/UiTools.h"

namespace Client {

using namespace GameLogic;

DESCRIBE_CLASS(CardInCardReceiving)
{
    describe.Field("card", &CardInCardReceiving::_card)
        .Field("reveal", &CardInCardReceiving::_revealButton)
        .Field("newCard", &CardInCardReceiving::_newCardTag)
        .Field("animator", &CardInCardReceiving::_cardAnimator)
        .Field("hover", &CardInCardReceiving::_hoverAnimator)
        .Field("stars", &CardInCardReceiving::_rarityStars)
        .Field("rarityGlows", &CardInCardReceiving::_rarityGlows)
        .Field("damageTypeGlows", &CardInCardReceiving::_damageTypeGlows);
}

void CardInCardReceiving::Init(const Ref<const CardInstance>& card, RarityType rarity, DamageType damageType,
    int entryAnimation, std::function<void()> onReveal, std::function<void()> showInformation)
{
    _cardInstance = card;
    _rarity = rarity;
    _entryAnimation = entryAnimation;
    // Holders are filled again for later cards, so Init takes back what RevealCard changed: this
    // flag, the tag and the button.
    _isRevealed = false;
    _card->Init(*card, std::move(showInformation));
    _newCardTag->SetActive(false);
    _revealButton->Object().SetActive(true);
    _revealButton->OnClick = std::move(onReveal);
    _revealButton->OnPointerUpAndDown
        = [this](bool isHovering) { _hoverAnimator->SetTrigger(isHovering ? AnimationId::Show : AnimationId::Hide); };
    QorCore::UiTools::SetChildrenActive(*_rarityStars, int(rarity) + 1);
    // Only the glow whose index equals the rarity is lit: value 2 lights the third.
    for (int i = 0; i < _rarityGlows.Count(); ++i)
        _rarityGlows[i]->SetActive(i == int(rarity));
    for (const auto& glow : _damageTypeGlows)
        glow->SetMaterial(UiStyles::Instance().GetDamageTypeMaterial(damageType));
    // Activation comes last, so that OnEnable finds the card, the rarity and the trigger already
    // set.
    Object().SetActive(true);
}

void CardInCardReceiving::Clear()
{
    _cardInstance = nullptr;
    Object().SetActive(false);
}

void CardInCardReceiving::OnEnable()
{
    // Before the first Init and after Clear there is no card to animate.
    if (!_cardInstance)
        return;
    // The rarity is set ahead of the trigger, so the animator knows it when the entry starts.
    _cardAnimator->SetInteger(AnimationId::Rarity, int(_rarity));
    _cardAnimator->SetTrigger(_entryAnimation);
}

/// The reveal button goes, so that the next tap reaches the card.
void CardInCardReceiving::RevealCard(bool isNew)
{
    _isRevealed = true;
    _revealButton->Object().SetActive(false);
    _newCardTag->SetActive(isNew);
    _cardAnimator->SetTrigger(AnimationId::Reveal);
}

} // namespace Client
