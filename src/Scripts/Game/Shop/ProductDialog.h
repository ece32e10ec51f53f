/*
 * Base of the dialogs that show a single product. ConfigureDialog has to come first, as preparing
 * the dialog reads the product. Derived classes reach the product, the progress and the managers
 * through the protected accessors.
 */
#pragma once

#include "BuyButton.h"
#include "Core/Dialogs/AbstractDialog.h"
#include "QorCore/UI/QorTextUI.h"

namespace GameLogic {

class GameProgress;

} // namespace GameLogic

namespace Client {

class ConfigurationManager;

/// Shows a product with its buy button, and closes when it is bought.
class ProductDialog : public AbstractDialog {
    DESCRIBED_CLASS(ProductDialog, AbstractDialog);

public:
    using Product = Support::Ref<const GameLogic::ProductDefinition>;

    void ConfigureDialog(const Product& product) { _product = product; }

    void PrepareDialog() override;
    void PrepareButtons() override;
    void EnterDialog() override;

protected:
    // Asked when the buy button reports back. With false, only CloseOnProductClaimed closes the
    // dialog.
    virtual bool ClosesWhenBought() const { return false; }
    /// Whether to close after the player has claimed that product.
    virtual bool CloseOnProductClaimed(const GameLogic::ProductDefinition& claimed) const = 0;

    // Ask again instead of keeping the reference: a configuration update puts another definition
    // in its place.
    const GameLogic::ProductDefinition& ShownProduct() const { return *_product; }
    const GameLogic::GameProgress& Progress() const;
    Client::ActivityManager& Screens() const { return *_activityManager; }
    Client::ConfigurationManager& Configuration() const { return *_configurationManager; }

private:
    void ShowUpdatedProduct();

    Engine::Handle<QorCore::QorTextUI> _titleText;
    Engine::Handle<BuyButton> _buyButton;
    Engine::Handle<GameProgressManager> _gameProgressManager;
    Engine::Handle<Client::ActivityManager> _activityManager;
    Engine::Handle<Client::ConfigurationManager> _configurationManager;

    // Shared with the buy button, which is configured again whenever this changes.
    Product _product;
};

} // namespace Client
