#include "Game/Shop/OfferButton.h"

#include "Commerce/InAppPurchasesManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/LogicConfiguration.h"

namespace Client {

DESCRIBE_CLASS(OfferButton)
{
    describe.Field("badge", &OfferButton::_highlightIndicator).Inject("iapManager", &OfferButton::_iapManager);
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
    const int64_t secondsLeft = _offerTimer ? _offerTimer() : 0;
    const bool isOffered = secondsLeft > 0 && _iapManager->CanMakePurchases();
    Object().SetActive(isOffered);
    if (isOffered)
        ButtonText()->SetFriendlyTime(secondsLeft, 2);
}

} // namespace Client
