/*
 * Runs what product dialogs share: the title, the buy button and the two events that can close or
 * renew them. Derived classes add their contents in PrepareDialog and decide through two virtual
 * methods when to close. Both ways of closing go through CloseOnceOnTop.
 */
#include "ProductDialog.h"

#include "CommonUI/Texts/Language.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Engine/Data/Describe.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"

namespace Client {

DESCRIBE_CLASS(ProductDialog)
{
    describe.Field("title", &ProductDialog::_titleText)
        .Field("buy", &ProductDialog::_buyButton)
        .Inject("gameProgressManager", &ProductDialog::_gameProgressManager)
        .Inject("activityManager", &ProductDialog::_activityManager)
        .Inject("configurationManager", &ProductDialog::_configurationManager);
}

const GameLogic::GameProgress& ProductDialog::Progress() const
{
    return _gameProgressManager->CurrentProgress();
}

void ProductDialog::PrepareDialog()
{
    _titleText->SetKey(Language::GetShopProductNameKey(_product->Id));
}

void ProductDialog::PrepareButtons()
{
    _buyButton->Configure(_product, [this] {
        if (ClosesWhenBought())
            Screens().CloseOnceOnTop(*this);
    });
}

void ProductDialog::EnterDialog()
{
    // Any claimed product arrives here, not just the shown one, so the derived class has to
    // compare.
    Heard.Add(
        _activityManager, &ActivityManager::OnProductBagCollected, [this](const GameLogic::ProductDefinition& claimed) {
            if (CloseOnProductClaimed(claimed))
                Screens().CloseOnceOnTop(*this);
        });
    Heard.Add(_configurationManager, &ConfigurationManager::OnConfigurationUpdated, [this] { ShowUpdatedProduct(); });
}

/// A withdrawn product stays on the screen with its button disabled.
void ProductDialog::ShowUpdatedProduct()
{
    // Looked up by id, since the new configuration has its own definition of the product.
    if (const auto* const product = Progress().GetConfig()->Shop->Products.TryGetValue(_product->Id)) {
        // Replaced before preparing again, because the title, the contents and the buy button all
        // read _product.
        _product = *product;
        PrepareDialog();
        PrepareButtons();
    }
}

} // namespace Client
