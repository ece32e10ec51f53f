/*
 * Exercises the progress object as the entry point for costs, events, feature unlocks, consent and
 * operations. Costs come as bags, which can be checked, removed strictly, or taken as far as the
 * balance goes. Changes leave events behind that wait until they are polled, so a test that looks
 * at events empties the queue first.
 */
#include "GameLogic/GameProgress.h"

#include "GameLogic/GdprConsentState.h"
#include "GameLogic/Items/InventoryState.h"
#include "GameLogic/LegalConfiguration.h"
#include "GameLogic/Levels/MainLevelsState.h"
#include "GameLogic/Operations/PendingOperation.h"
#include "GameLogic/Operations/RootOperations.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/Shop/ShopOperations.h"
#include "TestConfiguration.h"

#include <gtest/gtest.h>

using namespace GameLogic;
using enum CurrencyType;

namespace {

// Unlike the tests built on ProgressFixture, these hold their own progress, made from the
// configuration that ReadTestConfiguration returns.
class GameProgressTest : public testing::Test {
protected:
    // Declared before Progress, whose initializer uses it; members are built in the order of their
    // declaration.
    const Ref<LogicConfiguration> Config = ReadTestConfiguration();
    GameProgress Progress {Config, 3 * 86400, DeterministicRandom::WithSeed(1)};
};

} // namespace

TEST_F(GameProgressTest, RefusesWhatCannotBePaid)
{
    // Together with what a new progress holds, the player now has 8 gold, 2 emblems, 100 gems and
    // 3 horde energy, and the cases below probe just these limits.
    Progress.AddBag(Bag(Gold, 8).Add(Trophies, 0).Add(ItemConfigId(EmblemConfigId("e.Fire.Rare")), 2));
    const ItemConfigId emblem = EmblemConfigId("e.Fire.Rare");
    const CardConfigId card = TowerConfigId("t.Fire.Common");
    struct Case {
        Bag Cost;
        OperationResult Result;
    };
    // Entries of the same currency are added up before the check: 5 + 5 gold exceeds 8, while 5 +
    // 3 just fits. Cards can't be paid with at all, so the last case fails although its energy
    // would suffice.
    for (const Case& c : std::initializer_list<Case> {
             {Bag(), OperationResult::Ok},
             {Bag(Gold, 5).Add(Gold, 5), OperationResult::NotEnoughGold},
             {Bag(Gold, 5).Add(Gold, 3).Add(Gems, 100), OperationResult::Ok},
             {Bag(Gems, 101), OperationResult::NotEnoughGems},
             {Bag(FuseCoin, 1), OperationResult::NotEnoughFuseCoins},
             {Bag(JokerBonusToken, 1), OperationResult::NotEnoughCurrency},
             {Bag(Trophies, 1), OperationResult::NotEnoughCurrency},
             {Bag(emblem, 3), OperationResult::NotEnoughItems},
             {Bag(EnergyType::HordeEnergy, 4), OperationResult::NotEnoughEnergy},
             {Bag(EnergyType::HordeEnergy, 3).Add(card, 1), OperationResult::NotSupported},
         })
        EXPECT_EQ(ToText(Progress.CanRemoveBag(c.Cost)), ToText(c.Result));
    EXPECT_THROW(Progress.CanRemoveBag(Bag(EnergyType(77), 1)), GameLogicException)
        << "Any number may come from outside";

    // Only gems can be owed, after a refund.
    Progress.InventoryState->ChangeGemBalance(-200, true);
    // A negative cost is a gain, so it passes even with a debt.
    EXPECT_EQ(Progress.CanRemoveBag(Bag(Gems, -1)), OperationResult::Ok);
    EXPECT_EQ(Progress.CanRemoveBag(Bag(Gems, 1)), OperationResult::NotEnoughGems);
}

TEST_F(GameProgressTest, TakesWhatIsThereForACostThatWasOwed)
{
    // Asks for more than there is: 100 of the 1000 gems are taken and the balance stops at 0,
    // while the energy goes from 3 to 1.
    ApplyCostPendingOperation("", Bag(Gems, 1000).Add(EnergyType::HordeEnergy, 2)).Apply(Progress);
    EXPECT_EQ(Progress.Gems(), 0);
    EXPECT_EQ(Progress.HordeEnergy().GetCurrentAmount(), 1);
    // A negative cost gives something back.
    ApplyCostPendingOperation("", Bag(EnergyType::HordeEnergy, -1)).Apply(Progress);
    EXPECT_EQ(Progress.HordeEnergy().GetCurrentAmount(), 2);
    Progress.InventoryState->ChangeGemBalance(-20, true);
    ApplyCostPendingOperation("", Bag(Gems, 5)).Apply(Progress);
    // Taking the smaller of cost and balance would be -20 here and would turn the cost into a
    // gift, so a balance below zero has to stay as it is.
    EXPECT_EQ(Progress.Gems(), -20) << "Who owes gems gets none";
}

TEST_F(GameProgressTest, TellsWhatChangedOnce)
{
    // Drops the events from building the progress, which would otherwise stand in front of the
    // expected ones.
    Progress.PollPendingEvents();
    Progress.AddBag(Bag(Gold, 8).Add(EnergyType::PveEnergy, -2).Add(CardConfigId(TowerConfigId("t.Cold.Rare")), 2));
    Progress.RemoveBag(Bag(Gold, 3).Add(Gold, 1));
    // The costs are kept as they were passed, and the check compares them with a bag built from
    // the same two entries.
    EXPECT_EQ(Progress.GetLastEntityCosts(), Bag(Gold, 3).Add(Gold, 1));
    List<std::string> types;
    for (const auto& event : Progress.PollPendingEvents())
        types.Add(ToText(event->Type()));
    // There is one event per card and one per cost entry, in bag order: two cards give two
    // TowerAdded, and 3 and 1 gold give two balance changes.
    EXPECT_EQ(types,
        (List<std::string> {"CurrencyBalanceChanged", "PveEnergyChanged", "TowerAdded", "TowerAdded",
            "CurrencyBalanceChanged", "CurrencyBalanceChanged"}));
    EXPECT_FALSE(Progress.HasPendingEvents());
    // CanRemoveBag answers NotSupported for cards, but RemoveBag throws.
    EXPECT_THROW(Progress.RemoveBag(Bag(CardConfigId(TowerConfigId("t.Cold.Rare")), 1)), GameLogicException);
}

TEST_F(GameProgressTest, UnlocksFeaturesWithTheMainLevels)
{
    EXPECT_FALSE(Progress.FusionUnlocked() || Progress.PvpUnlocked() || Progress.JokerRetryUnlocked());
    Progress.CompleteMainLevel();
    EXPECT_TRUE(Progress.FusionUnlocked() && Progress.UpgradingUnlocked() && Progress.DiscardHandUnlocked());
    EXPECT_FALSE(Progress.PvpUnlocked() || Progress.QuestsUnlocked() || Progress.AlliancesUnlocked());
    Progress.CompleteMainLevel();
    EXPECT_TRUE(Progress.PvpEnabledAndUnlocked() && Progress.QuestsUnlocked() && Progress.AlliancesUnlocked()
        && Progress.SpellsUnlocked() && Progress.JokerRetryUnlocked());
    // Unlocking depends on the levels and enabling on the configuration, so switching PvP off
    // leaves it unlocked.
    Config->Pvp->Enabled = false;
    EXPECT_TRUE(Progress.PvpUnlocked());
    EXPECT_FALSE(Progress.PvpEnabledAndUnlocked());
}

TEST_F(GameProgressTest, AsksAgainForNewerTerms)
{
    LegalConfiguration& legal = *Config->Legal;
    legal.TermsOfServicePopupEnabled = true;
    // Both current versions are 2, so accepting version 1 in the loop counts as outdated and the
    // question comes back.
    legal.TermsOfServiceCurrentVersion = legal.GdprTermsCurrentVersion = 2;
    // A reference into the progress, so the checks see what each applied operation changed.
    const GdprConsentState& consent = *Progress.GdprConsentState;
    for (const int version : {1, 2}) {
        AcceptTermsOfServiceOperation terms(version);
        UpdateGdprConsentOperation agreement(true, version);
        Progress.Apply(terms);
        Progress.Apply(agreement);
        EXPECT_EQ(Progress.HasAcceptedCurrentTerms(), version == 2);
        EXPECT_EQ(consent.HasAcceptedCurrentTerms(), version == 2);
        EXPECT_EQ(consent.ShouldAskForConsent(), version == 1);
    }
    // Refusing the current version is an answer too: nothing is accepted, but the player isn't
    // asked again.
    UpdateGdprConsentOperation refusal(false, 2);
    Progress.Apply(refusal);
    EXPECT_FALSE(consent.HasAcceptedCurrentTerms() || consent.ShouldAskForConsent());
}

TEST_F(GameProgressTest, CountsTheFirstDayInFours)
{
    // The value steps up by four exactly at 1024: 1023 still gives 3, and one more gives 3 + 4 =
    // 7.
    EXPECT_EQ(Progress.GetConversionValue(1024), 7);
    EXPECT_EQ(Progress.GetConversionValue(1023), 3);
}

TEST_F(GameProgressTest, RefusesOperationsThatOnlyTheServerKnows)
{
    CustomerCareOperation customerCare;
    AddPendingPurchasePayloadOperation payload;
    ViewVideoAdOperation videoAd;
    for (Operation* const operation : std::initializer_list<Operation*> {&customerCare, &payload, &videoAd}) {
        try {
            Progress.Apply(*operation);
            // Reached if Apply returns without throwing, and names the operation that slipped
            // through.
            ADD_FAILURE() << operation->ToString();
        } catch (const GameLogicException& failure) {
            EXPECT_EQ(failure.Message(), "Unsupported operation type " + operation->ToString());
        }
    }
}
