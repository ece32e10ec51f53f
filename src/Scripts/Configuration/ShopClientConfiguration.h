#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Drawing/Sprite.h"
#include "GameLogic/Ids.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// What a product of the shop looks like.
class ShopProductClientData {
public:
    std::string Id;
    Engine::Handle<Engine::Sprite> ProductIcon;

    Engine::Sprite* GetIcon() const;
};

/// What is sold, from "Configuration/ShopClientConfiguration".
class ShopClientConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(ShopClientConfiguration, Engine::DataAsset);

public:
    /// The server may sell what this version doesn't know: that has the icon for missing graphics, and one warning.
    ShopProductClientData GetShopProductClientData(const GameLogic::ProductDefinitionId& id);

private:
    /// By the products' ids.
    Support::IndexedDictionary<std::string, Engine::Handle<Engine::Sprite>> _productIcons;
};

} // namespace Client
