/*
 * Buys with gems, tokens and money, and compares the balances with those noted before. With a
 * store, an offer opens at the start of the game, so the walks either close it through EnterShop
 * or use it. Payments are answered by the local services, whose outcome or delay is set before the
 * touch that buys. Commands to the server cause the rarer cases, such as gems that vanish during a
 * question or a delivery that is rejected.
 */
#include "CommonUI/ActionIds.h"
#include "Core/Dialogs/GemSpendConfirmationDialog.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Progress/GameProgressManager.h"
#include "Engine/Services/LocalServices.h"
#include "Engine/Services/LocalStore.h"
#include "Game/CardInformation/CardInformationDialog.h"
#include "Game/CardOdds/CardOddsCardPackDialog.h"
#include "Game/CardReceiving/CardReceivingActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Shop/ClaimBagDialog.h"
#include "Game/Shop/OfferDialog.h"
#include "Game/Shop/ShopActivity.h"
#include "Game/Shop/ShopEntryDetailsDialog.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "Support/Json/JsonHandler.h"
#include "Walk.h"

using namespace Client;

namespace {

/// A walk with a store.
class ShopWalk : public Walk {
public:
    bool HasStore() const override { return true; }

protected:
    // Fits only at the start of a walk, because it waits for the offer that opens by itself before
    // home is reached.
    void EnterShop()
    {
        Reach<OfferDialog>();
        Game->Touch("Dialog.Close");
        Reach<HomeActivity>();
        Game->Touch("Menu.Shop");
        Reach<ShopActivity>();
    }
    // The progress is read on the main thread through Do. The lambda writes to a local variable by
    // reference, so Do must have run it before the balance is returned.
    int GetBalance(GameLogic::CurrencyType currency)
    {
        int balance = 0;
        Do([&] {
            const auto* const player = Engine::World::Current().Scenes().Find<GameProgressManager>();
            balance = player->CurrentProgress().GetBalance(currency);
        });
        return balance;
    }
};

} // namespace

WALK_OF(ShopWalk, Shop, SellsGoldForGems, "--seasoned", "1")
{
    EnterShop();
    const int gold = GetBalance(GameLogic::CurrencyType::Gold), gems = GetBalance(GameLogic::CurrencyType::Gems);
    Game->Touch("Shop.Resources");
    SavePicture("Resources");
    Game->Touch("Shop.Buy.gold_pouch");
    Reach<GemSpendConfirmationDialog>();
    // The first attempt is turned down and must cost nothing. The sums at the end allow for a
    // single purchase: 500 gold more and 20 gems less.
    Game->Touch("Dialog.Close");
    Game->Touch("Shop.Product.gold_pouch");
    Reach<ShopEntryDetailsDialog>();
    Game->Touch("ShopDetails.Buy");
    Reach<GemSpendConfirmationDialog>();
    Game->Touch("GemSpendConfirmation.Confirm");
    Reach<ClaimBagDialog>();
    Game->Touch("ClaimBag.Claim");
    // The product's dialog closes with the claim dialog.
    Reach<ShopActivity>();
    EXPECT_EQ(GetBalance(GameLogic::CurrencyType::Gold), gold + 500);
    EXPECT_EQ(GetBalance(GameLogic::CurrencyType::Gems), gems - 20);
}

WALK_OF(ShopWalk, Shop, OpensPacks, "--seasoned", "1")
{
    EnterShop();
    Game->Touch("Shop.Product.common_pack");
    Reach<ShopEntryDetailsDialog>();
    Game->Touch("ShopDetails.Odds");
    Reach<CardOddsCardPackDialog>();
    PressBackKey();
    const int tokens = GetBalance(GameLogic::CurrencyType::BasicCommonCardToken);
    Game->Touch("ShopDetails.Buy");
    Reach<CardReceivingActivity>();
    // The token is spent when the pack is bought, so it is already missing before the pack is
    // opened or its cards are claimed.
    EXPECT_EQ(GetBalance(GameLogic::CurrencyType::BasicCommonCardToken), tokens - 1);
    Game->Touch("CardReceiving.Pack");
    // The first token gives an extra card.
    for (int card = 0; card < 4; ++card)
        Game->TouchOne("CardReceiving.Card", 0);
    Game->Touch("CardReceiving.Claim");
    Reach<ShopActivity>();
}

WALK_OF(ShopWalk, Shop, LeadsWhoeverLacksGemsToThem, "--seasoned", "1")
{
    using namespace GameLogic;
    EnterShop();
    Game->Touch("Shop.Resources");
    Game->Touch("Shop.Buy.gold_pouch");
    Reach<GemSpendConfirmationDialog>();
    // The gems are spent while the question is open.
    const List<Ref<PendingOperation>> costs {
        New<ApplyCostPendingOperation>("cost", Bag(CurrencyType::Gems, GetBalance(CurrencyType::Gems)))};
    // The pushed cost equals the whole balance, read just before, so exactly 0 gems are left.
    TellServer("push " + ToJsonText(JsonHandler::Write(costs)));
    // The confirmation must not be touched before the game has applied the cost, or the gems would
    // still be there to pay with.
    Game->WaitForCondition(
        [this] { return Game->Progress.GameProgress().GetBalance(CurrencyType::Gems) == 0; }, "an empty purse");
    Game->Touch("GemSpendConfirmation.Confirm");
    Reach<SimpleDialog>();
    SavePicture("Too few gems");
    Game->TouchOne("SimpleDialog.Answer", 0);
    Reach<ShopActivity>();
    EXPECT_EQ(GetBalance(CurrencyType::Gems), 0);
}

WALK_OF(ShopWalk, Shop, SellsForMoney, "--seasoned", "1")
{
    using enum Engine::LocalServices::Outcome;
    // Has to be called before the touch that starts the payment, since the answer is looked up
    // from the services and not passed along.
    const auto nextPaymentWill = [this](Engine::LocalServices::Outcome outcome) {
        Do([=] { Engine::World::Current().Part<Engine::LocalServices>().Answers = outcome; });
    };
    EnterShop();
    Game->Touch("Shop.Product.epic_pack");
    Reach<ShopEntryDetailsDialog>();
    Game->Touch("ShopDetails.Buy");
    Reach<CardReceivingActivity>();
    Game->Touch("CardReceiving.Pack");
    for (int card = 0; card < 4; ++card)
        Game->TouchOne("CardReceiving.Card", 0);
    Game->Touch("CardReceiving.Claim");
    Reach<ShopActivity>();

    // Noted after the pack, so that only the gem purchases below count.
    const int gems = GetBalance(GameLogic::CurrencyType::Gems);
    Game->Touch("Shop.Resources");
    nextPaymentWill(Cancel);
    Game->Touch("Shop.Buy.gems_pouch");
    nextPaymentWill(Defer);
    Game->Touch("Shop.Buy.gems_pouch");
    Reach<SimpleDialog>();
    Game->TouchOne("SimpleDialog.Answer", 0);
    // Neither the cancelled nor the deferred payment may have brought gems at this point.
    EXPECT_EQ(GetBalance(GameLogic::CurrencyType::Gems), gems);
    // Completes the payment that was deferred above. Its bag opens without another touch on a
    // price.
    Do([] { static_cast<Engine::LocalStore&>(*Engine::Services::Current().Store).CompleteDeferred(); });
    Reach<ClaimBagDialog>();
    Game->Touch("ClaimBag.Claim");
    Reach<ShopActivity>();

    // The server rejects the delivery, and the game restarts.
    nextPaymentWill(Succeed);
    TellServer("conflicting 1");
    Game->Touch("Shop.Buy.gems_satchel");
    Reach<SimpleDialog>();
    Game->Touch("SimpleDialog.Answer");
    Reach<ClaimBagDialog>();
    Game->Touch("ClaimBag.Claim");
    Reach<HomeActivity>();
    // The 650 gems are the deferred pouch and the satchel together. The cancelled pouch adds
    // nothing, and the satchel counts once although its first delivery was rejected.
    EXPECT_EQ(GetBalance(GameLogic::CurrencyType::Gems), gems + 650);
}

WALK_OF(ShopWalk, Shop, OffersTheFirstBagAtHome, "--seasoned", "1")
{
    Reach<OfferDialog>();
    Game->Touch("Dialog.Close");
    Reach<HomeActivity>();
    Game->Touch("Home.Offer");
    Reach<OfferDialog>();
    // The delay keeps the payment open long enough for the picture to show the game while it
    // waits.
    Do([] { Engine::World::Current().Part<Engine::LocalServices>().Delay = 3; });
    Game->Touch("Offer.Buy");
    SavePicture("Paying");
    Reach<ClaimBagDialog>();
    Game->Touch("ClaimBag.Claim");
    // The starter offer is sold once.
    Reach<HomeActivity>();
    // The home screen can appear before the button is removed, so its end is awaited and not
    // checked at once.
    Game->WaitForCondition([] { return !UniqueActionId::GetAt("Home.Offer"); }, "the end of the offer");
}
