/*
 * Sets up local services with a product description callback and a configured account. The account
 * is copied once during setup, while a product is looked up at each call of the callback.
 */
#include "Core/Start/LocalPlatform.h"

#include "Commerce/InAppPurchasesManager.h"
#include "Configuration/ConfigurationManager.h"
#include "Engine/Core/World.h"
#include "Engine/Services/LocalServices.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "QorCore/Components/Registry.h"
#include "QorCore/Language/Language.h"
#include "Social/SocialLoginSettings.h"
#include "Support/Text.h"

namespace Client {

// Turns a store id into a product id and reads its price from the configuration, so the
// configuration must be loaded and contain the product by then. A DollarValue of 499 becomes the
// price 4.99 and the text "$4.99".
static Engine::StoreProduct DescribeLocalProduct(const std::string& storeId)
{
    const GameLogic::ProductDefinitionId id = InAppPurchasesManager::GetProductDefinitionId(storeId);
    const auto& shop = QorCore::Registry::GetOnlyIfNoOtherWay<ConfigurationManager>().LogicConfiguration()->Shop;
    // DollarValue is in cents.
    const double price = shop->Products[id]->DollarValue / 100.0;
    return {storeId, true, QorCore::Language::GetText("shop.product.name." + id.ToString()), "",
        "$" + Support::FormatFixed(price, 2), price, "USD"};
}

void UseLocalPlatform(Engine::World& world)
{
    auto& local = world.Part<Engine::LocalServices>();
    local.Describe = DescribeLocalProduct;
    const auto* const settings = world.Resources().Load<SocialLoginSettings>("Configuration/SocialLoginSettings");
    const PlatformCredentials& account = settings->ActivePlatformCredentials;
    local.Account = {account.Id, account.Name};
}

} // namespace Client
