#pragma once

#include "CommonUI/Buttons/QorButton.h"
#include "Game/Common/Badges/HighlightIndicator.h"

namespace Client {

/// Opens a timed offer and shows the remaining time.
class OfferButton final : public QorButton {
    DESCRIBED_CLASS(OfferButton, QorButton);

public:
    /// The timer returns the seconds left. At 0 the button hides.
    void Configure(const std::string& offerId, std::function<int64_t()> offerTimer, std::function<void()> onClick);
    void Refresh();

private:
    Engine::Handle<HighlightIndicator> _highlightIndicator;
    std::function<int64_t()> _offerTimer;
};

} // namespace Client
