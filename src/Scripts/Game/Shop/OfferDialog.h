#pragma once

#include "BuyButton.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "QorCore/UI/QorTextUIWithTimer.h"

namespace Client {

class Card;
class ConfigurationManager;
class MiniCard;

/// The one offer that every player gets: some cards, the best one in front, for as long as the clock runs.
class OfferDialog final : public AbstractDialog {
    DESCRIBED_CLASS(OfferDialog, AbstractDialog);

public:
    using Product = Support::Ref<const GameLogic::ProductDefinition>;

    void Configure(const Product& product) { _productDefinition = product; }

    std::string TrackingId() const override { return "OfferDialog"; }
    void PrepareDialog() override;
    void PrepareButtons() override { _buyButton->Configure(_productDefinition); }
    void EnterDialog() override;
    void LeaveDialog() override { _heard.Clear(); }

private:
    void ShowCards();

    Engine::Handle<QorCore::QorTextUI> _titleText;
    Engine::Handle<QorCore::QorTextUIWithTimer> _timerText;
    Engine::Handle<BuyButton> _buyButton;
    Engine::Handle<Card> _highlightedCard;
    Support::List<Engine::Handle<MiniCard>> _cards;

    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<ActivityManager> _activityManager;

    Product _productDefinition;
    Subscriptions _heard;
};

} // namespace Client
