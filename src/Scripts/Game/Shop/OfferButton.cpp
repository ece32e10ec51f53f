/*
 * Shows a timed offer as a button: Configure stores the timer and the click action, and each
 * Refresh asks the timer again.
 */
#include "Game/Shop/OfferButton.h"

#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(OfferButton)
{
    describe.Field("badge", &OfferButton::_highlightIndicator);
}

void OfferButton::Configure(
    const std::string& offerId, std::function<int64_t()> offerTimer, std::function<void()> onClick)
{
    EnsureInjection();
    OnClick = std::move(onClick);
    _offerTimer = std::move(offerTimer);
    _highlightIndicator->Configure(offerId, {HighlightIndicator::HighlightType::NewOffer});
}

void OfferButton::Refresh()
{
    // Without a timer the offer counts as over, so the button hides.
    const int64_t secondsLeft = _offerTimer ? _offerTimer() : 0;
    Object().SetActive(secondsLeft > 0);
    if (secondsLeft > 0)
        ButtonText()->SetFriendlyTime(secondsLeft, 2);
}

} // namespace Client
