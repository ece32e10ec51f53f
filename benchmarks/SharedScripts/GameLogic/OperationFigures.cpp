#include "Figures.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Cards/CardsState.h"
#include "GameLogic/Inbox/InboxState.h"
#include "GameLogic/Inbox/Mail.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Shop/ProductDefinition.h"
#include "GameLogic/Shop/ProductPlacement.h"
#include "GameLogic/Shop/ShopConfiguration.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "SharedScripts/GameLogic/TestConfiguration.h"
#include "Support/Json/JsonHandler.h"

using namespace GameLogic;

namespace {

constexpr int OwnedCards = 300;
constexpr int Mails = 200;
constexpr int BoughtProducts = 100;
constexpr int PurchasesOfEach = 5;

void FillCollection(GameProgress& progress)
{
    const Ref<const BattleConfiguration::TowerTable> towers = progress.GetConfig()->Battle->GetOwnableTowers(0);
    while (progress.CardsState->OwnedCards.Count() < OwnedCards)
        progress.CardsState->AddCard(towers->Keys()[progress.CardsState->OwnedCards.Count() % towers->Count()], 1);
}

void FillInbox(GameProgress& progress)
{
    for (int i = 0; i < Mails; ++i) {
        const auto mail = New<DonationMail>();
        mail->Id = "5f0c1a9be4b0" + std::to_string(100000000000 + i);
        mail->ServerTime = progress.Time - i;
        mail->Title = "A gift for you";
        mail->Body = "Thank you for playing. Here is something for your next battles.";
        mail->Donations = Bag(CurrencyType::Gold, 100).Add(CurrencyType::Gems, 5);
        progress.InboxState->AddMail(mail);
    }
}

void FillPurchases(GameProgress& progress)
{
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

struct Times {
    double Apply;
    double Hash;
    double Snapshot;
};

/// What a tap of a player with a long history costs: the operation, the hash that goes with it and the copy that the
/// client keeps until the server has agreed.
const Times& MeasureTap()
{
    static const Times times = [] {
        GameProgress progress(ReadTestConfiguration(), 1'700'000'000, DeterministicRandom::WithSeed(1));
        FillCollection(progress);
        FillInbox(progress);
        FillPurchases(progress);
        UpdateTowerDeckOperation operation(progress.CardsState->TowerDeck);
        const std::vector<double> seconds = SecondsPerCall({
            [&] {
                progress.Apply(operation);
                progress.PollPendingEvents();
            },
            [&] { Keep(JsonHandler::Hash(progress)); },
            [&] { Keep(JsonHandler::Write(progress).MemberCount()); },
        });
        return Times {seconds[0], seconds[1], seconds[2]};
    }();
    return times;
}

const AddFigure OperationTime("rules.operation-ms", "ms", [] {
    const Times& times = MeasureTap();
    return (times.Apply + times.Hash + times.Snapshot) * 1e3;
});
const AddFigure HashTime("rules.hash-us", "us", [] { return MeasureTap().Hash * 1e6; });
const AddFigure SnapshotTime("rules.snapshot-us", "us", [] { return MeasureTap().Snapshot * 1e6; });

} // namespace
