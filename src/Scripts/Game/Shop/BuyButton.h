#pragma once

#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Subscriptions.h"
#include "QorCore/Components/QorBehaviour.h"

namespace GameLogic {

class ProductDefinition;

} // namespace GameLogic

namespace Client {

class ActivityManager;
class GameProgressManager;
class InAppPurchasesManager;

/// Makes the button on its object one that buys a product: it says the price, and follows the store.
class BuyButton final : public QorCore::QorBehaviour {
    DESCRIBED_CLASS(BuyButton, QorCore::QorBehaviour);

public:
    using Product = Support::Ref<const GameLogic::ProductDefinition>;

    /// onConcluded comes when the product is bought, or, for real money, when the store has been asked to sell it.
    void Configure(const Product& product, std::function<void()> onConcluded = nullptr);

protected:
    void OnEnable() override;
    void OnDisable() override { _heard.Clear(); }

private:
    void Refresh();

    /// Covers the button while the store handles a purchase.
    Engine::Handle<Engine::SceneObject> _purchaseInProgress;
    Engine::Handle<ActivityManager> _activityManager;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<InAppPurchasesManager> _inAppPurchasesManager;

    Product _product;
    Subscriptions _heard;
};

} // namespace Client
