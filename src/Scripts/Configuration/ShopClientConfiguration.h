#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Drawing/Sprite.h"
#include "GameLogic/Ids.h"
#include "Support/IndexedDictionary.h"

namespace Client {

/// What a product of the shop looks like.
class ShopProductClientData {
    DESCRIBED_RECORD(ShopProductClientData);

    std::string Id;
    Engine::Handle<Engine::Sprite> ProductIcon;
    /// The surface that it lies on in the shop.
    Engine::Handle<Engine::Sprite> Stage;
    /// Three towers that the pack can hold, for its shelf.
    Support::List<std::string> Cards;

    Engine::Sprite* GetIcon() const;
};

/// The looks of the products, from "Configuration/ShopClientConfiguration".
class ShopClientConfiguration final : public Engine::DataAsset {
    DESCRIBED_CLASS(ShopClientConfiguration, Engine::DataAsset);

public:
    /// A product that this version doesn't know gets the icon for missing graphics and causes one warning.
    ShopProductClientData GetShopProductClientData(const GameLogic::ProductDefinitionId& id);

protected:
    void OnRestored() override;

private:
    /// By their ids.
    Support::IndexedDictionary<std::string, ShopProductClientData> _products;
};

} // namespace Client
