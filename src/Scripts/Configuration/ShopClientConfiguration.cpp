/*
 * Loads the shop's looks of products and looks them up by product id. Ids come from the dictionary
 * keys after loading.
 */
#include "Configuration/ShopClientConfiguration.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_RECORD(ShopProductClientData)
{
    describe.Field("icon", &ShopProductClientData::ProductIcon)
        .Field("stage", &ShopProductClientData::Stage)
        .Field("cards", &ShopProductClientData::Cards);
}

DESCRIBE_CLASS(ShopClientConfiguration)
{
    describe.Field("products", &ShopClientConfiguration::_products);
}

Engine::Sprite* ShopProductClientData::GetIcon() const
{
    return ProductIcon ? ProductIcon.Get()
                       : IconsConfiguration::GetMissingGraphicsIcon("No product image set for " + Id);
}

void ShopClientConfiguration::OnRestored()
{
    // Id is not a described field; GetIcon needs it for its message.
    for (auto [id, product] : _products)
        product.Id = id;
}

ShopProductClientData ShopClientConfiguration::GetShopProductClientData(const GameLogic::ProductDefinitionId& id)
{
    const std::string& key = id.ToString();
    // An unknown product gets an entry with the missing-graphics icon, so a second request for the
    // same id finds it and skips this block.
    if (!_products.ContainsKey(key)) {
        ShopProductClientData unknown;
        unknown.Id = key;
        unknown.ProductIcon = IconsConfiguration::GetMissingGraphicsIcon("No data for product " + key);
        _products.Add(key, unknown);
    }
    // Returned by value, so changes by the caller do not reach the stored entry.
    return _products[key];
}

} // namespace Client
