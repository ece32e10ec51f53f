#include "Engine/Services/LocalServices.h"
#include "Engine/TestWorld.h"

#include <gmock/gmock.h>

using namespace Engine;
using testing::ElementsAre;

TEST(Services, AnswerInALaterFrameThatTheyAreNotThere)
{
    TestWorld world;
    const auto& none = world.Part<Services>();
    std::vector<std::string> failedPurchases;
    none.Store->Failed.Subscribe([&](const std::string& id, PurchaseFailure) { failedPurchases.push_back(id); });
    none.Store->Buy("gems");
    const auto games = none.GamesService->Start("production");
    const auto signIn = none.GamesService->SignIn();
    const auto store = none.Store->Start({"gems"});
    const auto token = none.PushMessages->RequestToken();
    EXPECT_FALSE(games->IsDone() || signIn->IsDone() || store->IsDone() || token->IsDone());
    EXPECT_TRUE(failedPurchases.empty());

    world.Frame();
    EXPECT_TRUE(games->HasFailed());
    EXPECT_EQ(signIn->Result(), SignInStatus::Cancelled);
    EXPECT_EQ(store->Result().Status, StoreStatus::PurchasingUnavailable);
    EXPECT_THROW(token->Result(), ServiceMissingException);
    EXPECT_THAT(failedPurchases, ElementsAre("gems"));
}

TEST(LocalServices, AnswerInALaterFrameAsTheyAreTold)
{
    TestWorld world;
    auto& local = world.Part<LocalServices>();
    const auto& services = world.Part<Services>();

    const auto first = services.GamesService->SignIn();
    local.Answers = LocalServices::Outcome::Cancel;
    local.Delay = 1;
    const auto second = services.GamesService->SignIn();
    EXPECT_FALSE(first->IsDone());
    world.Frame();
    EXPECT_EQ(first->Result(), SignInStatus::Ok);
    EXPECT_EQ(services.GamesService->PlayerId(), "local-player");
    world.Frame(0.5);
    EXPECT_FALSE(second->IsDone());
    world.Frame(0.5);
    EXPECT_EQ(second->Result(), SignInStatus::Cancelled);
    EXPECT_THAT(local.Calls, ElementsAre("games.signIn", "games.signIn"));
}

TEST(LocalServices, ReportAPurchaseUntilItIsConfirmed)
{
    TestWorld world;
    auto& local = world.Part<LocalServices>();
    Store& store = *world.Part<Services>().Store;
    std::vector<std::string> heard;
    store.Completed.Subscribe([&](const StorePurchase& purchase) { heard.push_back(purchase.TransactionId); });
    store.Failed.Subscribe(
        [&](const std::string& id, PurchaseFailure failure) { heard.push_back(id + " " + Support::ToText(failure)); });

    const auto start = store.Start({"gems", "chest"});
    world.Frame();
    ASSERT_EQ(start->Result().Products.Count(), 2);
    EXPECT_EQ(start->Result().Products[1].Id, "chest");

    store.Buy("gems");
    EXPECT_TRUE(heard.empty());
    world.Frame();
    local.Answers = LocalServices::Outcome::Cancel;
    store.Buy("chest");
    world.Frame();
    local.Answers = LocalServices::Outcome::Succeed;
    store.Start({"gems"});
    world.Frame();
    store.Confirm("local-1");
    store.Start({"gems"});
    world.Frame();
    EXPECT_THAT(heard, ElementsAre("local-1", "chest UserCancelled", "local-1"));
}

TEST(LocalServices, LetHooksChangeAndDropCrashReports)
{
    TestWorld world;
    auto& local = world.Part<LocalServices>();
    CrashReports& reports = *world.Part<Services>().CrashReports;
    reports.SetHook([](CrashReport& report) {
        report.GroupingHash = "H";
        return Support::FailureText(report.Failure) != "Exception: noise";
    });
    const auto addContext = [](CrashReport& report) {
        report.Context = "Home";
        return true;
    };
    reports.Report(std::make_exception_ptr(Support::Exception("noise")), addContext);
    reports.Report(std::make_exception_ptr(Support::Exception("fault")), addContext);
    EXPECT_THAT(local.Calls, ElementsAre("crash.report Exception: fault Home H"));
}
