/*
 * Lets a test buy things in a played game and supplies the shop configuration that its server
 * needs. MakeShop builds that configuration, Buy and PlayUntilDelivered drive the purchase
 * manager, and the counters read the player's current progress, so that a test can compare amounts
 * before and after. Both Buy and PlayUntilDelivered first play until the store can sell, so
 * neither needs a call of AwaitStore before it.
 */
#pragma once

#include "Commerce/InAppPurchasesManager.h"
#include "Engine/Services/LocalStore.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameServer/TestClient.h"
#include "Scripts/Core/PlayedGame.h"

namespace Client {

/// A game with a store, and a server with the shop below.
class Customer : public PlayedGame {
public:
    using ProductId = GameLogic::ProductDefinitionId;

    /// 100 gems.
    static inline const ProductId Gems {"gems"};
    /// A pack of three cards.
    static inline const ProductId Pack {"pack.Common"};
    static inline const ProductId Energy {"energy.Pve"};

    /// The test configuration, with these three products for real money.
    static Support::Ref<Networking::ClientConfigAndId> MakeShop(int configurationId = 5)
    {
        const auto configuration = GameServer::MakeConfiguration();
        configuration->OtherConfigId = configurationId;
        auto& products = configuration->OtherConfig->Logic->Shop->Products;
        // Only the pack and the energy are changed, so Gems must already be sold for money in what
        // MakeConfiguration returns.
        for (const ProductId& id : {Pack, Energy}) {
            products[id]->GemPrice = 0;
            products[id]->DollarValue = 199;
        }
        products[Pack].As<GameLogic::CardPackProductDefinition>()->Token = GameLogic::CurrencyType::None;
        return configuration;
    }

    using PlayedGame::PlayedGame;

    const GameLogic::GameProgress& Progress() { return Player.CurrentProgress(); }
    int CountGems() { return Progress().Gems(); }
    int CountCards() { return Progress().CardsState->OwnedCards.Count(); }

    void AwaitStore()
    {
        PlayUntil([&] { return Shop.CanMakePurchases(); });
    }
    void Buy(const ProductId& product)
    {
        AwaitStore();
        Shop.Purchase(product);
    }
    /// Until every purchase is delivered and confirmed to the store.
    void PlayUntilDelivered()
    {
        AwaitStore();
        PlayUntil([&] { return !Shop.PurchaseInProgress() && !Shop.IsDelivering() && Store.Unconfirmed().IsEmpty(); });
    }

    // These references are bound once, after the PlayedGame base is complete, and stay valid only
    // as long as this game. The cast below requires that the world's store is a LocalStore.
    InAppPurchasesManager& Shop = Get<InAppPurchasesManager>();
    Engine::LocalServices& Services = World.Part<Engine::LocalServices>();
    Engine::LocalStore& Store = static_cast<Engine::LocalStore&>(*World.Part<Engine::Services>().Store);
};

} // namespace Client
