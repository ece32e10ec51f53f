#include "Configuration/ShopClientConfiguration.h"

#include "CommonUI/Styles/IconsConfiguration.h"
#include "Engine/Data/Describe.h"

namespace Client {

DESCRIBE_CLASS(ShopClientConfiguration)
{
    describe.Field("products", &ShopClientConfiguration::_productIcons);
}

Engine::Sprite* ShopProductClientData::GetIcon() const
{
    return ProductIcon ? ProductIcon.Get()
                       : IconsConfiguration::GetMissingGraphicsIcon("No product image set for " + Id);
}

ShopProductClientData ShopClientConfiguration::GetShopProductClientData(const GameLogic::ProductDefinitionId& id)
{
    const std::string& key = id.ToString();
    if (!_productIcons.ContainsKey(key))
        _productIcons.Add(key, IconsConfiguration::GetMissingGraphicsIcon("No data for product " + key));
    return {key, _productIcons[key]};
}

} // namespace Client
