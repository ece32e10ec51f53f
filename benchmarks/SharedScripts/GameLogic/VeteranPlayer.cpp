/*
 * Fills a GameProgress with cards, mails and purchases, so that benchmarks run on a large state.
 * The player starts with a fixed time and random seed, and the three fill functions then work on
 * it in turn. Purchases go through the ordinary operation, which is why their products are first
 * added to the configuration of the same progress.
 */
#include "VeteranPlayer.h"

#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/Inbox/Mail.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ProductPlacement.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"

namespace GameLogic {

constexpr int OwnedCards = 300;
constexpr int Mails = 200;
constexpr int BoughtProducts = 100;
constexpr int PurchasesOfEach = 5;

static void FillCollection(GameProgress& progress)
{
    const Ref<const BattleConfiguration::TowerTable> towers = progress.GetConfig()->Battle->GetOwnableTowers(0);
    // The count of owned cards picks the next key and wraps round at the table's end, so the table
    // must not be empty and each AddCard has to raise the count.
    while (progress.CardsState->OwnedCards.Count() < OwnedCards)
        progress.CardsState->AddCard(towers->Keys()[progress.CardsState->OwnedCards.Count() % towers->Count()], 1);
}

static void FillInbox(GameProgress& progress)
{
    for (int i = 0; i < Mails; ++i) {
        const auto mail = New<DonationMail>();
        // Twelve digits follow the prefix for each mail, from 100000000000 to 100000000199, so the
        // ids differ but are equally long.
        mail->Id = "5f0c1a9be4b0" + std::to_string(100000000000 + i);
        mail->ServerTime = progress.Time - i;
        mail->Title = "A gift for you";
        mail->Body = "Thank you for playing. Here is something for your next battles.";
        mail->Donations = Bag(CurrencyType::Gold, 100).Add(CurrencyType::Gems, 5);
        progress.InboxState->AddMail(mail);
    }
}

static void FillPurchases(GameProgress& progress)
{
    // Anything else that shares this configuration sees the added products too.
    ShopConfiguration& shop = *progress.GetConfig()->Shop;
    for (int i = 0; i < BoughtProducts; ++i) {
        const auto product = New<ResourcesProductDefinition>();
        product->Id = ProductDefinitionId("resources." + std::to_string(i));
        const auto placement = New<ShopProductPlacementConfiguration>();
        placement->ProductId = product->Id;
        shop.Products.Add(product->Id, product);
        shop.ShopProductPlacements.Add(product->Id, placement);
        PurchaseProductOperation purchase;
        purchase.ProductId = product->Id;
        for (int n = 0; n < PurchasesOfEach; ++n)
            progress.Apply(purchase);
    }
}

Ref<GameProgress> MakeVeteranPlayer()
{
    const auto progress = New<GameProgress>(ReadTestConfiguration(), 1'700'000'000, DeterministicRandom::WithSeed(1));
    FillCollection(*progress);
    FillInbox(*progress);
    FillPurchases(*progress);
    return progress;
}

} // namespace GameLogic
