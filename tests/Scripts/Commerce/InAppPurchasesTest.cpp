/*
 * Tests purchases for real money from the store's report of a payment to its confirmation, with a
 * server process and a local store whose delay and answers the tests set. One group of tests plays
 * a Customer and compares gems, cards, sales and recorded calls; the other taps through the
 * dialogs of a TouchedGame and checks what the player sees. Payments start with a purchase in the
 * game or are pushed in by firing the store's Completed event. Cut links, refusals, restarts and
 * changed configurations come in between, and the amounts at the end show whether each payment was
 * delivered exactly once.
 */
#include "Configuration/ConfigurationManager.h"
#include "Core/Conductor.h"
#include "Core/Counters/ResourceBar.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Start/LocalPlatform.h"
#include "Core/UserSettings.h"
#include "Customer.h"
#include "Game/Cards/MiniCard.h"
#include "Game/Chest/ChestOpeningActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "Game/Shop/OfferDialog.h"
#include "Game/Shop/ShopEntryDetailsDialog.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "GameServer/ServerProcess.h"
#include "QorCore/Components/Registry.h"
#include "QorCore/Language/Language.h"
#include "Scripts/Core/KilledPlayers.h"
#include "Scripts/Core/ScriptedPlayer.h"
#include "Scripts/Core/TouchedGame.h"
#include "Support/Json/JsonHandler.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace Client;
using namespace GameLogic;
using Engine::DataFolder;
using Networking::UpdateProgressReason;
using Outcome = Engine::LocalServices::Outcome;

namespace {

// The server and the data folder belong to the fixture and not to the game. A test can therefore
// drop a game halfway and start another one that finds the same device and the same account data.
class InAppPurchasesTest : public testing::Test {
protected:
    static inline const ProductDefinitionId& Gems = Customer::Gems;
    static inline const ProductDefinitionId& Pack = Customer::Pack;

    std::unique_ptr<Customer> StartGame() { return std::make_unique<Customer>(Device, Server.Port(), Server.Pin()); }

    // Counts the recorded calls that contain the text anywhere. "store.confirm" thus matches the
    // confirmation of every payment, and "store.confirm again" only those of the payment named
    // "again".
    static int CountCalls(const Customer& game, const std::string& text)
    {
        const auto& calls = game.Services.Calls;
        return int(std::count_if(
            calls.begin(), calls.end(), [&](const std::string& call) { return call.find(text) != std::string::npos; }));
    }

    // MakeShop gives this configuration the id 5. Tests that change the shop later pass 6 or 7, so
    // that the new id differs from the one in use.
    GameServer::ServerProcess Server {*Customer::MakeShop(), {"--seasoned", "1"}};
    const DataFolder Device {""};
};

} // namespace

TEST(InAppPurchasesManager, TellsProductsFromTheirNamesInTheStore)
{
    // The id itself starts with the prefix here, to show that exactly one prefix is added and
    // removed: "lark_lark_gems" must lead back to "lark_gems" and not to "gems". A name without
    // the prefix is refused with an exception.
    const ProductDefinitionId product("lark_gems");
    EXPECT_EQ(InAppPurchasesManager::GetStoreProductId(product), "lark_lark_gems");
    EXPECT_EQ(InAppPurchasesManager::GetProductDefinitionId("lark_lark_gems"), product);
    EXPECT_THROW(InAppPurchasesManager::GetProductDefinitionId("gems"), GameLogicException);
}

/// The store may report a payment again after its confirmation, and an unconfirmed one years later.
TEST(DeliveryJournal, RemembersWhatTheStoreMayTellAgain)
{
    Engine::TestWorld world;
    DeliveryJournal journal;
    const auto nameOf = [](int number) {
        return InAppPurchaseData {Customer::Gems, TransactionId("payment " + std::to_string(number))};
    };
    // Payment 0 is delivered but never confirmed, so it must outlast all the confirmed payments
    // that follow.
    journal.Get(nameOf(0)).State = DeliveryState::Done;
    for (int i = 1; i <= 500; ++i) {
        journal.Confirm(journal.Get(nameOf(i)));
        // Payment 1 is confirmed anew in each round and so stays recent. Payment 2 is confirmed in
        // its own round only, and 498 others come after it.
        journal.Confirm(journal.Get(nameOf(1)));
    }
    // A new journal reads what the first one has stored, though the test never asks for saving.
    // The names run from 0 to 500, so fewer than 300 records prove that old ones were dropped.
    const DeliveryJournal reopened;
    EXPECT_LT(reopened.Records.Count(), 300);
    journal = reopened;
    EXPECT_EQ(journal.Get(nameOf(0)).State, DeliveryState::Done);
    EXPECT_TRUE(journal.Get(nameOf(1)).IsConfirmed);
    // The record of payment 2 was dropped, so Get hands out a fresh one that knows of no
    // confirmation.
    EXPECT_FALSE(journal.Get(nameOf(2)).IsConfirmed);
}

TEST(InAppPurchasesManager, WaitsForASlowStore)
{
    const ShippedServer server {{"--seasoned", "1"}};
    const DataFolder device("");
    TouchedGame game(device, server);
    UseLocalPlatform(game.World);
    game.World.Part<Engine::LocalServices>().Delay = 40;
    game.Await<HomeActivity>();
    const auto& shop = game.Get<InAppPurchasesManager>();
    // Longer frames keep the test short: 65 seconds take about 650 of them.
    game.FrameLength = 0.1;
    game.RunFor(65);
    // The shop is still waiting after 65 seconds, which is longer than one delay of 40. The last
    // step only asks that it becomes ready at some time, not when.
    EXPECT_EQ(shop.PurchasingStatus(), PurchasingStatus::Uninitialized);
    game.RunUntil([&] { return shop.CanMakePurchases(); });
}

TEST_F(InAppPurchasesTest, AsksAgainForWhatTheStoreLeavesOut)
{
    const auto game = StartGame();
    bool isComplete = false;
    // The store knows each product, but offers only the starter until isComplete is set. The flag
    // is captured by reference, so setting it later changes the answers without a new function.
    game->Services.Describe = [&](const std::string& id) {
        return Engine::StoreProduct {.Id = id, .IsAvailable = isComplete || id == "lark_starter"};
    };
    game->AwaitStore();
    EXPECT_FALSE(game->Shop.ProductAvailableForPurchase(Gems));
    // The game asks again after 5, 10 and 15 seconds, then no more.
    for (const auto& [seconds, questions] : {std::pair(4, 0), {2, 1}, {8, 1}, {2, 2}, {30, 3}}) {
        // The waits add up, and the counts are totals: 0 questions after 4 seconds, 1 after 6,
        // still 1 after 14, 2 after 16 and 3 after 46. Each interval starts at the question
        // before, so they fall at about 5, 15 and 30 seconds.
        game->PlayFor(seconds);
        EXPECT_EQ(CountCalls(*game, "store.fetch 3"), questions);
    }
    EXPECT_NE(game->Log.Take().find("Remaining unavailable products after all 3 retries"), std::string::npos);

    // A configuration update adds a product, and the store offers all by now.
    isComplete = true;
    const auto news = Customer::MakeShop(6);
    // Gold normally costs gems and is no product of the store. The dollar value makes it one,
    // which gives the shop something new to ask for after it has used up its retries.
    news->OtherConfig->Logic->Shop->Products[ProductDefinitionId("gold")]->DollarValue = 99;
    Server.Configure(*news);
    game->PlayUntil([&] { return game->Shop.ProductAvailableForPurchase(ProductDefinitionId("gold")); });
    // Gems had been given up before. It must come back along with the new product, though nothing
    // about it has changed in the configuration.
    EXPECT_TRUE(game->Shop.ProductAvailableForPurchase(Gems));
}

TEST_F(InAppPurchasesTest, GivesWhatWasPaidFor)
{
    const auto game = StartGame();
    game->AwaitStore();
    EXPECT_EQ(game->Shop.GetInAppPurchase(Gems)->FormattedPrice, "$0.99");
    EXPECT_FALSE(game->Shop.ProductAvailableForPurchase(ProductDefinitionId("gold"))) << "It costs gems";
    const int gems = game->CountGems();
    const int cards = game->CountCards();

    game->Buy(Gems);
    // No frame is played between the purchase and this check, so Purchase itself must set the id
    // at once.
    ASSERT_TRUE(game->Shop.PurchaseInProgressConfigId());
    EXPECT_EQ(*game->Shop.PurchaseInProgressConfigId(), Gems);
    game->PlayUntilDelivered();
    game->Buy(Gems);
    game->PlayUntilDelivered();
    game->Buy(Pack);
    game->PlayUntilDelivered();
    // Two purchases of gems and one pack, from three sales.
    EXPECT_EQ(game->CountGems(), gems + 200);
    EXPECT_EQ(game->CountCards(), cards + 3);
    EXPECT_EQ(game->Store.SoldCount(), 3);
    EXPECT_EQ(CountCalls(*game, "af_purchase"), 3);

    // The confirmation may get lost.
    for (const int answers : {1, 2}) {
        // The same payment is reported twice. Both reports must be confirmed, or the store would
        // keep telling of it, but only the first may deliver: the gems rise once, from 200 to 300
        // above the start, and af_purchase goes from 3 to 4.
        game->Store.Completed.Fire({"lark_gems", "again"});
        game->PlayUntil([&] { return CountCalls(*game, "store.confirm again") == answers; });
    }
    EXPECT_EQ(game->CountGems(), gems + 300);
    EXPECT_EQ(CountCalls(*game, "af_purchase"), 4);
    EXPECT_EQ(game->Reasons.size(), 1u) << "No rejection";
}

TEST_F(InAppPurchasesTest, FreesTheButtonWhenNobodyPays)
{
    const auto game = StartGame();
    const int gems = game->CountGems();
    // Each outcome must end the purchase without giving gems. Defer comes last and leaves a
    // payment open, which is completed at the end of the test.
    for (const Outcome outcome : {Outcome::Cancel, Outcome::Fail, Outcome::Defer}) {
        game->AwaitStore();
        game->Services.Answers = outcome;
        game->Buy(Gems);
        game->PlayUntil([&] { return !game->Shop.PurchaseInProgress(); });
    }
    // The store doesn't answer, or without a product. Events of another product don't count.
    game->Services.Answers = Outcome::Succeed;
    // With this delay the store gives no answer within the roughly 31 seconds played below, so
    // only the game's own time limit can end the purchase.
    game->Services.Delay = 1000;
    game->Buy(Gems);
    game->Store.Failed.Fire("lark_starter", Engine::PurchaseFailure::UserCancelled);
    // The purchase must still be open after 25 seconds and be given up by 31, so the limit has to
    // lie between the two.
    game->PlayFor(25);
    EXPECT_TRUE(game->Shop.PurchaseInProgress());
    game->PlayFor(6);
    EXPECT_FALSE(game->Shop.PurchaseInProgress());
    game->Buy(Gems);
    // A failure that names no product counts for the purchase in progress. It must take effect
    // within Fire, as no frame is played before the check.
    game->Store.Failed.Fire("", Engine::PurchaseFailure::Unknown);
    EXPECT_FALSE(game->Shop.PurchaseInProgress());
    EXPECT_EQ(game->CountGems(), gems);

    // The deferred payment is completed.
    game->Services.Delay = 0;
    // One sale and 100 gems are expected. The two purchases given up above must add nothing to
    // them.
    game->Store.CompleteDeferred();
    game->PlayUntil([&] { return game->Store.SoldCount() == 1; });
    game->PlayUntilDelivered();
    EXPECT_EQ(game->CountGems(), gems + 100);
}

TEST_F(InAppPurchasesTest, DeliversOnceThoughTheGameDiesOnTheWay)
{
    // A negative amount means that no game has been looked at yet. The first call of expectAll
    // stores the amounts before any sale, and the later ones calculate from these.
    int gems = -1;
    int cards = -1;
    const auto expectAll = [&](Customer& game) {
        game.PlayUntilDelivered();
        // Gems and packs are bought in turn, gems first, so half of the sales, rounded down, are
        // packs. After 3 sales that is 1 pack and 2 times gems: 3 cards and 200 gems more than at
        // the start. This relies on SoldCount carrying over from one game to the next.
        const int paidPacks = game.Store.SoldCount() / 2;
        if (gems < 0) {
            gems = game.CountGems();
            cards = game.CountCards();
        }
        EXPECT_EQ(game.CountGems(), gems + 100 * (game.Store.SoldCount() - paidPacks));
        EXPECT_EQ(game.CountCards(), cards + 3 * paidPacks);
    };
    for (const bool doesServerHear : {false, true}) {
        for (const bool isLogLost : {false, true}) {
            for (const ProductDefinitionId& product : {Gems, Pack}) {
                SCOPED_TRACE(product.ToString() + (doesServerHear ? " heard" : "") + (isLogLost ? " lost" : ""));
                {
                    const auto game = StartGame();
                    // This checks the purchase of the round before, whose game was destroyed in
                    // the middle of the delivery.
                    expectAll(*game);
                    game->Buy(product);
                    game->PlayUntil([&] { return game->Shop.IsDelivering(); });
                    // If the server is to hear of the purchase, only the way back to the client is
                    // cut: the server can carry it out, but the game gets no answer and has to try
                    // again. Otherwise the link is cut as a whole.
                    if (doesServerHear)
                        Server.Link.CutAfter(0, GameServer::CuttingRelay::ToClient);
                    else
                        Server.Link.Cut();
                    game->PlayUntil([&] { return !game->Connector->MainServiceConnected(); });
                }
                // The game was destroyed at the end of the block above and can't write the file
                // again. The next one has to start without its stored progress.
                if (isLogLost)
                    Device.Delete("Progress");
                // The limit of 0 must be lifted before the link is mended, or the next game's
                // connection would be cut at the first answer.
                Server.Link.CutAfter(INT32_MAX, GameServer::CuttingRelay::ToClient);
                Server.Link.Mend();
            }
        }
    }
    // No round follows the last purchase, so it is checked here. By now there are 8 sales, 4 of
    // them packs, which makes 400 gems and 12 cards.
    expectAll(*StartGame());
}

TEST_F(InAppPurchasesTest, DeliversAgainWhatTheServerRefused)
{
    const auto game = StartGame();
    const int gems = game->CountGems();
    // Each refusal takes three steps: wait until the purchase is among the unsent operations, make
    // the server report a conflict, and wait until the game has noted it. The loop can go on only
    // because the game queues the purchase again after a refusal.
    const auto buyWithRefusals = [&](int refusals) {
        game->Buy(Gems);
        while (refusals-- > 0) {
            game->PlayUntil([&] {
                return std::ranges::any_of(game->Player.GetUnsentOperations(), [](const auto& operation) {
                    return operation->GetOperationType() == OperationType::PurchaseProduct;
                });
            });
            Server.Tell("conflicting 1");
            const auto refused = [&] { return std::ranges::count(game->Reasons, UpdateProgressReason::StateConflict); };
            // The count is captured when the lambda is made, before another frame is played, so
            // conflicts of earlier rounds don't end the wait.
            game->PlayUntil([&, before = refused()] { return refused() > before; });
        }
    };
    buyWithRefusals(2);
    game->PlayUntilDelivered();
    EXPECT_EQ(game->CountGems(), gems + 100);

    // After the third rejection the next try is an hour later.
    buyWithRefusals(3);
    // The purchase flow ends here although the payment is not delivered yet. From now on only the
    // store's list of unconfirmed payments shows that it waits.
    game->PlayUntil([&] { return !game->Shop.PurchaseInProgress(); });
    EXPECT_FALSE(UserSettings::PurchaseFlowData().Id) << "The failure was reported";
    // After 3000 seconds the payment still waits. Another 700 make 3700, which is past the hour of
    // 3600 seconds, and it is delivered.
    for (const auto& [seconds, waiting] : {std::pair(3000, 1), {700, 0}}) {
        auto& host = game->World.Part<Engine::Host>();
        // The game is paused while its clock jumps, as if it were in the background. The server is
        // told the same number of seconds, so that both clocks stay together.
        host.SetPaused(true);
        static_cast<Engine::TestClock&>(game->World.Clock().Source()).Sleep(seconds);
        Server.Tell("time " + std::to_string(seconds));
        host.SetPaused(false);
        game->PlayFor(5);
        game->PlayUntilSynced();
        EXPECT_EQ(game->Store.Unconfirmed().Count(), waiting);
    }
    EXPECT_EQ(game->CountGems(), gems + 200);
}

TEST_F(InAppPurchasesTest, KeepsWhatCantBeDeliveredYet)
{
    // Without sellsGems the product costs 20 gems and no dollars, so a payment for it has nothing
    // to be delivered as. The two variants have different ids, which lets the test switch back and
    // forth.
    const auto configure = [&](bool sellsGems) {
        const auto configuration = Customer::MakeShop(sellsGems ? 7 : 6);
        if (!sellsGems) {
            ProductDefinition& gems = *configuration->OtherConfig->Logic->Shop->Products[Gems];
            gems.DollarValue = 0;
            gems.GemPrice = 20;
        }
        Server.Configure(*configuration);
    };
    int gems = 0;
    {
        // The store reports purchases before the game is ready, or while the link is lost.
        const auto game = StartGame();
        gems = game->CountGems();
        game->AwaitStore();
        game->Services.Delay = 0.1f;
        game->Buy(Gems);
        // The store's answer is still 0.1 seconds away, so the payment arrives when the server
        // can't be reached. The block then ends and drops the game with the payment undelivered.
        Server.Link.Cut();
        game->PlayUntil([&] { return game->Store.SoldCount() == 1; });
    }
    Server.Link.Mend();
    // The configuration changes while the server is down, so the next game meets the changed shop
    // from its first connection on.
    Server.Kill();
    configure(false);
    Server.Start();
    const auto game = StartGame();
    game->AwaitStore();
    EXPECT_FALSE(game->Shop.GetInAppPurchase(Gems));
    const int energy = game->Progress().PveEnergy().GetCurrentAmount();
    // Neither payment can be delivered: the energy is full, and the other name lacks the store
    // prefix. Together with the gems from the first game, three payments are waiting now, and none
    // may be confirmed.
    game->World.Part<Engine::Services>().Store->Completed.Fire({"lark_energy.Pve", "refill"});
    game->World.Part<Engine::Services>().Store->Completed.Fire({"a stranger's", "unknown"});
    game->PlayFor(5);
    EXPECT_EQ(game->Progress().PveEnergy().GetCurrentAmount(), energy) << "It is full";
    EXPECT_EQ(CountCalls(*game, "store.confirm"), 0);

    // Purchases that can't be delivered don't hold up others.
    game->Buy(Pack);
    game->PlayUntil([&] { return CountCalls(*game, "store.confirm") == 1; });
    configure(true);
    // The second confirmation belongs to the gems paid for in the first game. They are delivered
    // once the product is sold for money again.
    game->PlayUntil([&] { return CountCalls(*game, "store.confirm") == 2; });
    EXPECT_EQ(game->CountGems(), gems + 100);
    // The battle uses energy and so makes room for the refill. Afterwards the amount is back at
    // the full value read before.
    game->Player.StartMainLevelBattle(nullptr);
    game->PlayUntil([&] { return bool(game->Progress().BattlingState->BattleData); });
    ScriptedPlayer(game->Player, 1).Flee();
    game->PlayUntil([&] { return CountCalls(*game, "store.confirm refill") == 1; });
    EXPECT_EQ(game->Progress().PveEnergy().GetCurrentAmount(), energy);

    // A purchase for gems carries no price of the store, even if the store still offers the product.
    configure(false);
    // The new configuration must have reached the game first. Until then Gems would still count as
    // a product for real money.
    game->PlayUntil([&] { return !game->Progress().GetConfig()->Shop->Products[Gems]->IsRealMoneyProduct(); });
    game->Player.PurchaseProduct(Gems);
    EXPECT_FALSE(game->Player.GetUnsentOperations().Last().As<PurchaseProductOperation>()->LocalPrice);
    EXPECT_EQ(game->Reasons.size(), 1u);
}

TEST_F(InAppPurchasesTest, DeliversOnceWheneverTheGameIsKilled)
{
    ExpectToSurviveKills(Server, "buys");
}

namespace {

// Leaves each test at home, with the store ready and the starter offer dismissed. The local
// platform is set before the constructor waits for the first dialog. Game is built from Device and
// Server, so it must stay declared after them.
class ShoppingTest : public testing::Test {
protected:
    ShoppingTest()
    {
        UseLocalPlatform(Game.World);
        // The starter offer opens as soon as the store is ready.
        Game.AwaitDialog<OfferDialog>();
        Game.TapBeside();
        Game.Await<HomeActivity>();
    }

    InAppPurchasesManager& Shop() { return Game.Get<InAppPurchasesManager>(); }
    Engine::LocalStore& Store() { return static_cast<Engine::LocalStore&>(*Game.World.Part<Engine::Services>().Store); }
    // The name is the last part of a text key: "error" stands for "purchasing.dialog.error".
    bool Says(const std::string& name) { return Game.Shows(QorCore::Language::GetText("purchasing.dialog." + name)); }
    /// The gems that the bar at home shows, or `last` while it is hidden.
    int ReadGems(int last)
    {
        // There may be several bars, so the one for gems is picked. std::stoi reads only the
        // leading digits and throws if there are none, so the label must begin with a plain
        // number.
        for (const ResourceBar* bar : Game.World.Scenes().FindAll<ResourceBar>()) {
            if (bar->Entity().Is(CurrencyType::Gems))
                return std::stoi(Engine::FindInside(bar->Object(), "Number")->Require<QorCore::QorTextUI>().Text());
        }
        return last;
    }

    ShippedServer Server {{"--seasoned", "1"}};
    const DataFolder Device {""};
    TouchedGame Game {Device, Server};
    const ProductDefinitionId Gems {"gems_pouch"};
};

} // namespace

TEST_F(ShoppingTest, TellsWhatBecameOfAPayment)
{
    EXPECT_EQ(Shop().GetInAppPurchase(Gems)->ProductName, "Pouch of Gems");
    EXPECT_EQ(Shop().GetInAppPurchase(Gems)->FormattedPrice, "$0.99");
    const int gems = Game.Progress().Gems();
    // This is a reference, so each assignment below changes how the store answers the next
    // purchase.
    auto& outcome = Game.World.Part<Engine::LocalServices>().Answers;
    outcome = Outcome::Fail;
    Shop().Purchase(Gems);
    Game.AwaitDialog<SimpleDialog>();
    EXPECT_TRUE(Says("error"));
    Game.TapText("OK");
    outcome = Outcome::Defer;
    Shop().Purchase(Gems);
    Game.AwaitDialog<SimpleDialog>();
    EXPECT_TRUE(Says("deferred"));
    // The payment is completed while the message is open.
    Store().CompleteDeferred();
    // The message about the deferred payment must give way by itself; nobody taps it away.
    Game.AwaitDialog<ClaimBagDialog>();
    EXPECT_FALSE(Says("deferred"));
    Game.TapText("Claim");
    Game.RunUntil([&] { return Game.Screens().IsAtHome(); });
    EXPECT_EQ(Game.Progress().Gems(), gems + 100);

    // The message about full energy is shown once.
    Game.RunFor(0.5);
    // An unrelated dialog is open when the refill is reported. Both texts must be visible
    // afterwards, so the message may neither replace the dialog nor wait for it to close.
    Game.Screens().ShowSimpleDialog({"Other", "shop.title", "shop.unavailable"});
    Game.AwaitDialog<SimpleDialog>();
    Store().Completed.Fire({"lark_horde_energy", "refill"});
    Game.RunFor(3);
    EXPECT_TRUE(Game.Shows("Not for sale"));
    EXPECT_TRUE(Says("waits"));
    Store().Completed.Fire({"lark_gems_pouch", "other"});
    // The gems arrive while the message is still open: 100 from the deferred payment and 100 from
    // this one. The dialog to claim them comes only after the tap on OK.
    Game.RunUntil([&] { return !Shop().IsDelivering() && Game.Progress().Gems() == gems + 200; });
    Game.RunFor(1);
    EXPECT_TRUE(Says("waits")) << "Another delivery doesn't close it";
    Game.TapText("OK");
    Game.AwaitDialog<ClaimBagDialog>();
    Game.TapText("Claim");
    Game.RunFor(3);
    // Three seconds pass after the claim, and the message must not come back.
    EXPECT_FALSE(Says("waits"));
    // A payment for a product that now costs gems can't be delivered either, but leads to another
    // message than full energy does.
    Store().Completed.Fire({"lark_gold_pouch", "before it cost gems"});
    Game.RunUntil([&] { return Says("retrying"); });
}

TEST_F(ShoppingTest, ShowsTheOfferAsItIsSold)
{
    Game.Touch("Offer");
    Game.AwaitDialog<OfferDialog>();
    const auto countCards = [&] {
        // Only active cards count, as the dialog may keep unused ones when its contents shrink.
        const auto cards = Game.Find("OfferDialog")->GetAllInChildren<MiniCard>();
        return std::ranges::count_if(cards, [](const MiniCard* card) { return card->Object().IsActive(); });
    };
    EXPECT_EQ(countCards(), 4);
    EXPECT_TRUE(Game.Shows("$2.99"));
    auto& products = Game.EditProgress().GetConfig()->Shop->Products;
    // The offer is replaced in the game's own progress, not on the server, so the event fired
    // below is what tells the open dialog. The new one has a gem price and no dollar value, so the
    // store's price must vanish.
    products[ProductDefinitionId("starter_offer")] = JsonHandler::Read<Ref<ProductDefinition>>(
        ParseJson(R"({"productType":"Bag","id":"starter_offer","gemPrice":50,"contents":[
            {"id":{"cid":{"tid":"hive"}},"n":1},{"id":{"cid":{"tid":"hail"}},"n":1}]})"));
    QorCore::Registry::Instance().Get<ConfigurationManager>().OnConfigurationUpdated.Fire();
    // No frame is run after the event, so the dialog has to rebuild itself within Fire.
    EXPECT_EQ(countCards(), 1);
    EXPECT_FALSE(Game.Shows("$2.99"));

    Game.TapBeside();
    EXPECT_TRUE(Game.Find("Offer"));
    // No event is fired this time. The button at home has to notice by itself within two seconds.
    products[ProductDefinitionId("starter_offer")]->Disabled = true;
    Game.RunFor(2);
    EXPECT_FALSE(Game.Find("Offer"));
}

/// Other purchases may be delivered meanwhile.
TEST_F(ShoppingTest, ClosesWhatIsLookedAtOnceItIsBought)
{
    // The extra second lets the screens settle after the claim, before a test looks at what is on
    // top.
    const auto claim = [&] {
        Game.AwaitDialog<ClaimBagDialog>();
        Game.TapText("Claim");
        Game.RunUntil([&] { return !Game.Screens().IsDialogActive<ClaimBagDialog>(); });
        Game.RunFor(1);
    };
    Game.Touch("Offer");
    Game.AwaitDialog<OfferDialog>();
    // The details now lie over the offer, which lies over the home screen. The steps below take
    // these layers off one by one.
    Game.Screens().ShowPurchaseDetailsDialog(Game.Progress().GetConfig()->Shop->Products[Gems]);
    Game.AwaitDialog<ShopEntryDetailsDialog>();
    // This payment is for another product than the one looked at, so claiming it must leave the
    // details open.
    Store().Completed.Fire({"lark_gems_satchel", "other"});
    claim();
    EXPECT_TRUE(Game.Screens().IsDialogActive<ShopEntryDetailsDialog>()) << Game.Top();
    // The delay keeps the purchase open long enough for the busy sign to be found.
    Game.World.Part<Engine::LocalServices>().Delay = 1;
    Game.Touch("Buy");
    EXPECT_TRUE(Game.Find("Busy"));
    // The product whose details were open is bought now, so they close and the offer beneath
    // appears. Buying the offer closes it in the same way.
    claim();
    EXPECT_TRUE(Game.Screens().IsDialogActive<OfferDialog>()) << Game.Top();
    Game.Touch("Buy");
    claim();
    EXPECT_TRUE(Game.Screens().IsAtHome()) << Game.Top();
}

/// Acknowledged by the server, but never shown.
TEST(Shopping, TellsOfWhatCameBeforeTheGameDied)
{
    ShippedServer server {{"--seasoned", "1"}};
    const DataFolder device {""};
    {
        TouchedGame game(device, server);
        UseLocalPlatform(game.World);
        game.AwaitDialog<OfferDialog>();
        // The purchase can reach the server, but its answer can't come back. The game is destroyed
        // before it has shown anything.
        server.Link.CutAfter(0, GameServer::CuttingRelay::ToClient);
        game.Get<InAppPurchasesManager>().Purchase(Customer::ProductId("gems_pouch"));
        game.RunUntil([&] { return !game.Get<ServerConnector>().MainServiceConnected(); });
    }
    server.Link.CutAfter(INT32_MAX, GameServer::CuttingRelay::ToClient);
    server.Link.Mend();
    TouchedGame game(device, server);
    UseLocalPlatform(game.World);
    // This game buys nothing, so the message can only be about the payment of the one before.
    game.RunUntil([&] { return game.Shows(QorCore::Language::GetText("shop.successful")); });
}

/// The bar rises only when a purchase is claimed, and never falls, whatever happens in between.
TEST_F(ShoppingTest, CountsGemsOnceAsTheyLand)
{
    const int gems = Game.Progress().Gems();
    int lowest = gems, highest = gems;
    const auto awaitDialog = [&] {
        Game.RunUntil([&] {
            if (Game.IsPlaying()) {
                // The previous extreme is passed as the fallback, so a hidden bar changes neither
                // of the two.
                lowest = std::min(lowest, ReadGems(lowest));
                highest = std::max(highest, ReadGems(highest));
            }
            return Game.Screens().IsDialogActive<ClaimBagDialog>();
        });
        Game.RunFor(1.5);
    };
    Shop().Purchase(Gems);
    awaitDialog();
    EXPECT_EQ(Game.Progress().Gems(), gems + 100);
    // The shop replaces the dialog before anything is claimed, so the dialog must open again
    // there. The wait for it to vanish comes first, or awaitDialog would be content with the old
    // one.
    Game.Screens().StartShopActivity();
    Game.RunUntil([&] { return !Game.Screens().IsDialogActive<ClaimBagDialog>(); });
    awaitDialog();
    // The payment is confirmed before the error, so the dialog after the reconnect doesn't depend
    // on the store reporting it again.
    Game.RunUntil([&] { return Store().Unconfirmed().IsEmpty(); });
    Conductor::ErrorOccurred("network");
    Game.RunUntil([&] { return Game.Screens().ExistsInStack<ReconnectActivity>(); });
    Game.TapText("OK");
    awaitDialog();
    // The dialog was shown three times but never claimed. The bar must still show the old amount,
    // though the progress has held 100 more since the first time.
    EXPECT_EQ(highest, gems);

    Game.TapText("Claim");
    int last = gems;
    Game.RunUntil([&] {
        const int shown = ReadGems(last);
        // std::exchange returns the amount seen before and stores the new one, so each reading is
        // compared with its predecessor.
        EXPECT_GE(shown, std::exchange(last, shown));
        return Game.Screens().IsAtHome();
    });
    Game.RunFor(1);
    // With 0 as the fallback, a bar that is hidden fails the check.
    EXPECT_EQ(ReadGems(0), gems + 100);
    EXPECT_EQ(lowest, gems);
}

TEST_F(ShoppingTest, ShowsNothingAgainThatWasClaimed)
{
    Shop().Purchase(Gems);
    Game.AwaitDialog<ClaimBagDialog>();
    Game.RunUntil([&] { return Store().Unconfirmed().IsEmpty(); });
    Game.TapText("Claim");
    // The error follows a tenth of a second after the claim, so the claim has to be remembered at
    // once for the restart not to show the purchase again.
    Game.RunFor(0.1);
    Conductor::ErrorOccurred("network");
    Game.RunUntil([&] { return Game.Screens().ExistsInStack<ReconnectActivity>(); });
    Game.TapText("OK");
    Game.RunUntil([&] { return Game.Screens().ExistsInStack<HomeActivity>(); });
    // This gives a dialog that is wrongly repeated the time to open.
    Game.RunFor(3);
    EXPECT_TRUE(Game.Screens().IsAtHome()) << Game.Top();
}

/// The offer dialog closes while the next delivery's dialog opens.
TEST_F(ShoppingTest, KeepsWhatComesWithTheOffer)
{
    const int gems = Game.Progress().Gems();
    Game.Touch("Offer");
    Game.AwaitDialog<OfferDialog>();
    Game.Touch("Buy");
    Game.AwaitDialog<ClaimBagDialog>();
    // The second payment arrives while the dialog for the offer is still open. The offer brings no
    // gems, so the 100 that the test waits for are those of the pouch.
    Store().Completed.Fire({"lark_gems_pouch", "older"});
    Game.RunUntil([&] { return Game.Progress().Gems() == gems + 100; });
    Game.TapText("Claim");
    Game.RunFor(5);
    Conductor::ErrorOccurred("network");
    Game.RunUntil([&] { return Game.Screens().ExistsInStack<ReconnectActivity>(); });
    Game.TapText("OK");
    // Only the offer's dialog was certainly claimed before the restart. The pouch must be shown
    // after it and not be taken for claimed as well.
    Game.AwaitDialog<ClaimBagDialog>();
    Game.TapText("Claim");
    Game.RunUntil([&] { return Game.Screens().IsAtHome(); });
    Game.RunFor(1);
    EXPECT_EQ(ReadGems(0), gems + 100);
}

TEST_F(ShoppingTest, WaitsForTheRewardsOfAChest)
{
    const int gems = Game.Progress().Gems();
    Game.Screens().StartChestOpeningActivity(Bag(CurrencyType::Gold, 10));
    Game.Await<ChestOpeningActivity>();
    Store().Completed.Fire({"lark_gems_pouch", "late"});
    // The delivery doesn't wait for the chest: the gems are in the progress while the chest is
    // still open.
    Game.RunUntil([&] { return Game.Progress().Gems() == gems + 100; });
    Game.Touch("Touch");
    Game.AwaitDialog<ClaimBagDialog>();
    Game.RunFor(2);
    // Two seconds later there must still be just one dialog, not a second one for the same
    // purchase.
    EXPECT_EQ(Game.World.Scenes().FindAll<ClaimBagDialog>().size(), 1u);
    // The chest is left without claiming, so the dialog must appear again on the screen below.
    Game.Screens().ResumeParentActivity();
    Game.AwaitDialog<ClaimBagDialog>();
}

TEST_F(ShoppingTest, ShowsWhatARestartHasHidden)
{
    const int gems = Game.Progress().Gems();
    // The server is told before the purchase, so its first attempt is refused and the game has to
    // reconnect. The payment must be delivered and shown all the same, without another purchase.
    Server.Tell("conflicting 1");
    Shop().Purchase(Gems);
    Game.RunUntil([&] { return Game.Screens().ExistsInStack<ReconnectActivity>(); });
    Game.TapText("OK");
    Game.AwaitDialog<ClaimBagDialog>();
    EXPECT_EQ(Game.Progress().Gems(), gems + 100);
    EXPECT_TRUE(Game.Screens().ExistsInStack<HomeActivity>());

    // This time the delivery is acknowledged, and only the screens restart.
    Game.RunUntil([&] { return Store().Unconfirmed().IsEmpty(); });
    Conductor::ErrorOccurred("network");
    Game.RunUntil([&] { return Game.Screens().ExistsInStack<ReconnectActivity>(); });
    Game.TapText("OK");
    Game.AwaitDialog<ClaimBagDialog>();
    Game.TapText("Claim");
    Game.RunUntil([&] { return Game.Screens().IsAtHome(); });
    // The claimed purchase gets two seconds in which it must not appear a third time.
    Game.RunFor(2);
    EXPECT_TRUE(Game.Screens().IsAtHome()) << Game.Top();
}
