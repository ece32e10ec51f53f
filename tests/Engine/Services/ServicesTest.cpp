#include "Engine/Files/DataFolder.h"
#include "Engine/Host/Settings.h"
#include "Engine/Services/LocalServices.h"
#include "Engine/Services/LocalStore.h"
#include "Engine/TestWorld.h"

#include <gmock/gmock.h>
#include <set>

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
    // Nothing may be answered within the calls, so that callers can rely on the same order with
    // every service.
    EXPECT_FALSE(games->IsDone() || signIn->IsDone() || store->IsDone() || token->IsDone());
    EXPECT_TRUE(failedPurchases.empty());

    world.Frame();
    // Each service says in its own way that it isn't there: a failure, a cancelled sign-in, a
    // status or an exception.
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
    // No account is set yet, so signing in counts as cancelled.
    const auto nobody = services.GamesService->SignIn();
    world.Frame();
    EXPECT_EQ(nobody->Result(), SignInStatus::Cancelled);

    local.Account = {"mira", "Mira"};
    const auto first = services.GamesService->SignIn();
    // Changed after the first request, which must still succeed at once: a request keeps the
    // outcome and delay it was made with.
    local.Answers = LocalServices::Outcome::Cancel;
    local.Delay = 1;
    const auto second = services.GamesService->SignIn();
    EXPECT_FALSE(first->IsDone());
    world.Frame();
    EXPECT_EQ(first->Result(), SignInStatus::Ok);
    EXPECT_EQ(services.GamesService->PlayerId(), "mira");
    // The delay of 1 is counted in frame time, and half of it isn't enough.
    world.Frame(0.5);
    EXPECT_FALSE(second->IsDone());
    world.Frame(0.5);
    EXPECT_EQ(second->Result(), SignInStatus::Cancelled);
    EXPECT_THAT(local.Calls, ElementsAre("games.signIn", "games.signIn", "games.signIn"));
}

namespace {

/// A run of a program that sells gems and chests.
class SellingWorld : public TestWorld {
public:
    explicit SellingWorld(const DataFolder& device)
    {
        // The parts exist already, as members are initialized before this body runs. The path only
        // has to be set before the store starts.
        Part<Settings>().DataPath = device.Path();
        Local.Describe = [](const std::string& id) { return StoreProduct {.Id = id, .IsAvailable = id != "sold out"}; };
        const auto hear = [this](const char* what) {
            return [this, what](const StorePurchase& purchase) {
                Heard.push_back(purchase.ProductId + what);
                Ids.push_back(purchase.TransactionId);
            };
        };
        Store.Completed.Subscribe(hear(""));
        Store.Deferred.Subscribe(hear(" deferred"));
        // Failures have no transaction, so Heard can grow longer than Ids and their indexes need
        // not match.
        Store.Failed.Subscribe([this](const std::string& id, PurchaseFailure failure) {
            Heard.push_back(id + " " + Support::ToText(failure));
        });
        const auto start = Store.Start({"gems", "chest", "sold out"});
        // What an earlier run left unconfirmed is told in this frame, so Heard may already have
        // entries when the constructor is done.
        Frame();
        EXPECT_EQ(start->Result().Products[1].Id, "chest");
    }

    void Buy(const std::string& id, LocalServices::Outcome outcome)
    {
        Local.Answers = outcome;
        Store.Buy(id);
        Frame();
    }

    LocalServices& Local = Part<LocalServices>();
    // Must come after Local: asking for LocalServices is what makes the store a LocalStore, which
    // the cast relies on.
    LocalStore& Store = static_cast<LocalStore&>(*Part<Services>().Store);
    std::vector<std::string> Heard;
    std::vector<std::string> Ids;
};

} // namespace

TEST(LocalStore, ReportsAPurchaseAtEachStartUntilItIsConfirmed)
{
    using enum LocalServices::Outcome;
    const DataFolder device("");
    std::set<std::string> ids;
    {
        // Each block is one run of the program; only the device folder lasts from one to the next.
        SellingWorld world(device);
        world.Store.Buy("gems");
        EXPECT_TRUE(world.Heard.empty()) << "Never within the call";
        world.Frame();
        world.Buy("chest", Cancel);
        world.Buy("chest", Fail);
        world.Buy("sold out", Succeed);
        world.Buy("chest", Defer);
        EXPECT_THAT(world.Heard,
            ElementsAre("gems", "chest UserCancelled", "chest PaymentDeclined", "sold out ProductUnavailable",
                "chest deferred"));
        ids.insert(world.Ids.begin(), world.Ids.end());
    }
    {
        SellingWorld world(device);
        // The gems of the first run were never confirmed, so they are told again, while the
        // deferred chest waits for its completion.
        EXPECT_THAT(world.Heard, ElementsAre("gems"));
        world.Store.CompleteDeferred();
        world.Frame();
        world.Store.Confirm(world.Ids[0]);
        world.Buy("gems", Succeed);
        // Two gems and a chest; confirmed purchases count, too.
        EXPECT_EQ(world.Store.SoldCount(), 3);
        ids.insert(world.Ids.begin(), world.Ids.end());
    }
    // Gems told again keep their id, and so does the chest from its deferral to its completion,
    // which leaves three ids.
    EXPECT_EQ(ids.size(), 3u) << "Ids are unique";
    EXPECT_THAT(SellingWorld(device).Heard, ElementsAre("chest", "gems"));
}

TEST(LocalServices, LetHooksChangeAndDropCrashReports)
{
    TestWorld world;
    auto& local = world.Part<LocalServices>();
    CrashReports& reports = *world.Part<Services>().CrashReports;
    // Returning false drops the report, so only the fault reaches the calls, with what both
    // functions added.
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
