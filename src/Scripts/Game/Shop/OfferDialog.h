#pragma once

#include "ProductDialog.h"
#include "QorCore/UI/QorTextUIWithTimer.h"

namespace Client {

class Card;
class MiniCard;

/// The starter offer: a bag of cards that is sold once, for a limited time.
class OfferDialog final : public ProductDialog {
    DESCRIBED_CLASS(OfferDialog, ProductDialog);

public:
    std::string TrackingId() const override { return "OfferDialog"; }
    void PrepareDialog() override;

protected:
    bool CloseOnProductClaimed(const GameLogic::ProductDefinition& claimed) const override;

private:
    void ShowCards();

    Engine::Handle<QorCore::QorTextUIWithTimer> _timerText;
    Engine::Handle<Card> _highlightedCard;
    Support::List<Engine::Handle<MiniCard>> _cards;
};

} // namespace Client
