/*
 * Checks the shop from the price that a player confirms to the cards that a pack gives. Three
 * tests play a game with a server and change something behind the player's back: an offer, the
 * configuration or the state of the store. The last one needs no running game. It reads the rules
 * from the content folder and compares the odds shown with thousands of draws.
 */
#include "Authoring/AuthoredConfiguration.h"
#include "Core/Dialogs/GemSpendConfirmationDialog.h"
#include "Core/Start/LocalPlatform.h"
#include "Engine/Services/LocalServices.h"
#include "Game/CardOdds/CardRollOdds.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "Game/Shop/ShopActivity.h"
#include "Game/Shop/ShopEntryDetailsDialog.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/Shop/CardPackRollConfiguration.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "GameLogic/Shop/ShopState.h"
#include "Scripts/Core/TouchedGame.h"

#include <cmath>
#include <map>

using namespace Client;
using namespace GameLogic;

/// Players pay the price that they have read, and a refusal costs nothing.
TEST(Shop, AsksAgainWhenTheOfferHasChangedMeanwhile)
{
    const ShippedServer server {{"--seasoned", "1"}};
    TouchedGame game(Engine::DataFolder(""), server);
    game.Await<HomeActivity>();
    auto& products = game.EditProgress().GetConfig()->Shop->Products;
    // Puts a changed copy in the place of the product. The open dialog was given the former one,
    // and editing that in place would also change the offer that the player has already read.
    const auto change = [&](const char* id, int gemPrice, int gold) {
        const auto changed
            = New<ResourcesProductDefinition>(*products[ProductDefinitionId(id)].As<ResourcesProductDefinition>());
        changed->GemPrice = gemPrice;
        changed->Resources = Bag(CurrencyType::Gold, gold);
        products[ProductDefinitionId(id)] = changed;
    };
    // Some energy has to be missing, or the offer to refill it would make no sense before the
    // change.
    game.EditProgress().AddEntity(EnergyType::PveEnergy, -5);
    const int gold = game.Progress().GetBalance(CurrencyType::Gold);

    // Change runs while the confirmation is open, and Answer is the end of a text that must appear
    // after confirming. For a changed price this is the new price, otherwise the reason for the
    // refusal.
    const struct {
        const char* Product;
        std::function<void()> Change;
        const char* Answer;
    } cases[] = {
        {"gold_pouch", [&] { change("gold_pouch", 25, 500); }, "25"},
        {"gold_satchel", [&] { change("gold_satchel", 90, 1); }, "90"},
        {"level_energy", [&] { game.EditProgress().RefillEnergy(EnergyType::PveEnergy); },
            "This energy is already full."},
        {"fuse_coins", [&] { products.Remove(ProductDefinitionId("fuse_coins")); }, "Not for sale"},
        {"daily_emblems",
            [&] {
                // Buys the product directly in the progress, so it is sold out by the time the
                // player confirms.
                PurchaseProductOperation purchase;
                purchase.ProductId = ProductDefinitionId("daily_emblems");
                game.EditProgress().ShopState->PurchaseProduct(purchase);
                // The player has them already.
                game.EditProgress().PollPendingEvents();
            },
            "Sold out. Look again another day."},
        {"gold_backpack",
            [&] {
                // This takes all gems and nothing brings them back, so the row has to be the last
                // one.
                game.EditProgress().RemoveBag({CurrencyType::Gems, game.Progress().Gems()});
            },
            "A few gems short"},
    };
    for (const auto& c : cases) {
        game.Screens().TryPurchasing(products[ProductDefinitionId(c.Product)]);
        game.AwaitDialog<GemSpendConfirmationDialog>();
        c.Change();
        game.Touch("Confirm");
        game.RunUntil([&] {
            const auto texts = game.World.Scenes().FindAll<QorCore::QorTextUI>();
            return std::ranges::any_of(texts, [&](const auto* text) { return text->Text().ends_with(c.Answer); });
        });
        // Some answers leave a dialog open, which would be in the way of the next product.
        if (game.Screens().IsAnyDialogActive())
            game.TapBeside();
        // A second notice would be dropped while the first one is shown.
        game.RunFor(1.5);
    }
    // Any purchase of gold that went through would show here, such as the 500 of the pouch.
    EXPECT_EQ(game.Progress().GetBalance(CurrencyType::Gold), gold);
    // The shop doesn't ask for gems for what is sold out.
    game.Screens().StartShopActivity([](ShopActivity& shop) { shop.ConfigureActivity(TabType::ShopResources); });
    game.Await<ShopActivity>();
    EXPECT_TRUE(game.Shows("Sold out"));
    EXPECT_EQ(game.Log.Take(), "");
}

/// The name and picture of such a pack come with a later version of the game.
TEST(Shop, ShowsAPackThatTheServerAdds)
{
    ShippedServer server {{"--seasoned", "1"}};
    TouchedGame game(Engine::DataFolder(""), server);
    game.Await<HomeActivity>();
    game.Screens().StartShopActivity();
    game.Await<ShopActivity>();
    // The two literals form a single command. It reaches the game while the shop is already open.
    server.Tell(
        R"(configure {"logic": {"shop": {"shopProductPlacements": [{"productId": "new_pack"}], "products": [)"
        R"({"id": "new_pack", "productType": "CardPack", "gemPrice": 30, "rolls": [{"numberOfCards": 2}]}]}}})");
    // The game has no text for this name, so the key itself appears.
    game.RunUntil([&] { return game.Shows("shop.product.name.new_pack"); });
}

/// Prices and buttons follow the store while the shop is open.
TEST(Shop, FollowsTheStore)
{
    const ShippedServer server {{"--seasoned", "1"}};
    TouchedGame game(Engine::DataFolder(""), server);
    UseLocalPlatform(game.World);
    auto& platform = game.World.Part<Engine::LocalServices>();
    // The delay keeps the store from answering at once, so that the waiting state can be seen.
    platform.Delay = 20;
    // All products are on sale except the satchel and the starter offer. Each price is "$" and the
    // id, which makes it a text that can be found and tapped.
    platform.Describe = [](const std::string& id) {
        return Engine::StoreProduct {id, id != "lark_gems_satchel" && id != "lark_starter_offer", id, "", "$" + id};
    };
    game.Await<HomeActivity>();
    game.Screens().StartShopActivity([](ShopActivity& shop) { shop.ConfigureActivity(TabType::ShopResources); });
    game.Await<ShopActivity>();
    EXPECT_TRUE(game.Shows("Unpacking…"));
    EXPECT_FALSE(game.Shows("$lark_gems_pouch"));
    game.RunUntil([&] { return game.Shows("$lark_gems_pouch") && !game.Shows("Unpacking…"); });
    EXPECT_TRUE(game.Shows("Not for sale")) << "The satchel";

    game.TapText("$lark_gems_pouch");
    // The notice shows while the purchase is under way, and has to go once it is done.
    EXPECT_TRUE(game.Shows("One at a time"));
    game.AwaitDialog<ClaimBagDialog>();
    game.RunUntil([&] { return !game.Shows("One at a time"); });
    game.TapText("Claim");
    game.Await<ShopActivity>();

    // An offer that the store doesn't sell is not shown.
    game.Touch("Home");
    game.Await<HomeActivity>();
    // An offer would need some time to appear, so its absence counts only after a while.
    game.RunFor(2);
    EXPECT_TRUE(game.IsOnTop<HomeActivity>());
    EXPECT_FALSE(game.Find("Offer"));
    EXPECT_EQ(game.Log.Take(), "");
}

/// The odds that a pack shows match what is drawn from it.
TEST(Shop, TellsTheOddsOfItsPacks)
{
    constexpr int Draws = 4000;
    const auto rules = Authoring::ReadConfiguration(Authoring::JsonFilesIn("content/rules"));
    // Both seeds are fixed, so every run draws the same cards and the result doesn't vary.
    GameProgress progress(rules, 1'800'000'000, DeterministicRandom::WithSeed(1));
    DeterministicRandom random = DeterministicRandom::WithSeed(2);
    for (const auto& product : rules->Shop->Products.Values()) {
        const auto pack = product.As<CardPackProductDefinition>();
        // As gives null for products that are not card packs, and those have no odds to check.
        if (!pack)
            continue;
        const auto odds = ShopEntryDetailsDialog::GetOdds(*pack, progress);
        ASSERT_EQ(odds.Count(), pack->Rolls.Count());
        for (int i = 0; i < odds.Count(); ++i) {
            EXPECT_EQ(odds[i].NumberOfCards, pack->Rolls[i]->NumberOfCards);
            const CardPackBuckets buckets(*pack->Rolls[i], *rules, progress);
            std::map<std::string, int> drawn;
            // A card that is drawn for the first time starts at 0 in the map. In the comparison
            // below, one that was never drawn counts as 0 too.
            for (int draw = 0; draw < Draws; ++draw)
                ++drawn[buckets.PickCard(random).ToString()];
            double sum = 0;
            for (const auto& [card, probability] : odds[i].Probabilities) {
                // The tolerance is five standard deviations of a share among 4000 draws. For a
                // chance of 0.25 the deviation is about 0.0068, so shares from 0.216 to 0.284
                // pass. A chance of exactly 1 has no deviation, and that card must come every
                // time.
                const double chance = probability.Double(), deviation = std::sqrt(chance * (1 - chance) / Draws);
                EXPECT_NEAR(drawn[card.ConfigId.ToString()] / double(Draws), chance, 5 * deviation)
                    << product->Id.ToString() << " gives " << card.ConfigId.ToString();
                sum += chance;
            }
            // The loop above looks only at cards that the odds list. If one were missing there,
            // the sum would fall short of 1.
            EXPECT_NEAR(sum, 1, 1e-6);
        }
    }
}
