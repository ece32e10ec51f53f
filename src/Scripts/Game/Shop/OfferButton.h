#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "Game/Common/Badges/HighlightIndicator.h"

namespace Client {

/// Leads to an offer for as long as there is one, and says how long that is.
class OfferButton final : public QorButton {
    DESCRIBED_CLASS(OfferButton, QorButton);

public:
    /// The timer gives the seconds that are left; the button hides without any.
    void Configure(const std::string& offerId, std::function<int64_t()> offerTimer, std::function<void()> onClick);
    void Refresh();

private:
    Engine::Handle<HighlightIndicator> _highlightIndicator;
    std::function<int64_t()> _offerTimer;
};

} // namespace Client
