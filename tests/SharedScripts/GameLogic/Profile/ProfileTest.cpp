/*
 * Checks what renaming costs and how blocking other players is limited. The constructor sets the
 * configuration before Profile() starts the progress, and the tests call the profile state
 * directly instead of applying operations to the progress.
 */
#include "../ProgressFixture.h"
#include "GameLogic/Profile/ProfileOperations.h"
#include "GameLogic/Profile/ProfileState.h"

using namespace GameLogic;

class ProfileTest : public ProgressFixture {
protected:
    ProfileTest()
    {
        Config->Profile->RenameCosts = {Bag(), {CurrencyType::Gold, 10}};
        Config->Profile->MaxBlockedPlayers = 2;
        Config->Profile->UnblockPlayerCooldown = 60;
    }

    ProfileState& Profile() { return *Progress().ProfileState; }

    void Rename(const std::string& name)
    {
        UpdateProfileNameOperation operation;
        operation.Name = PlayerName(name);
        Profile().UpdateName(operation);
    }
};

// The first name is free and later ones cost 10, so 25 gold fall to 15 and then 5. That is too
// little for a fourth name, and the old one stays.
TEST_F(ProfileTest, TheLastPriceHoldsForAllLaterNames)
{
    Progress().AddBag({CurrencyType::Gold, 25});
    Rename("  Ann  Lee ");
    EXPECT_EQ(Profile().Name.Unwrap(), "Ann Lee");
    EXPECT_EQ(Progress().Gold(), 25);
    Rename("Bea");
    Rename("Cleo");
    EXPECT_EQ(Progress().Gold(), 5);
    EXPECT_THROW(Rename("Dora"), GameLogicException);
    EXPECT_EQ(Profile().Name.Unwrap(), "Cleo");
}

// With a limit of 2, three stay blocked: d pushes out a, the oldest. Blocking d again throws, and
// so does an empty id.
TEST_F(ProfileTest, OnePlayerMoreThanConfiguredStaysBlocked)
{
    BlockPlayerOperation block;
    for (const char* id : {"a", "b", "c", "d"}) {
        block.PlayerId = BsonObjectId(id);
        Profile().BlockPlayer(block);
    }
    EXPECT_THROW(Profile().BlockPlayer(block), GameLogicException);
    EXPECT_THROW(Profile().BlockPlayer(BlockPlayerOperation()), ArgumentNullException);
    EXPECT_FALSE(Profile().IsPlayerBlocked(BsonObjectId("a")));
    EXPECT_EQ(Profile().BlockedPlayers.Count(), 3);

    UnblockPlayerOperation unblock;
    unblock.PlayerId = block.PlayerId;
    // The cooldown is 60 seconds, so 59 are too few and one more is enough.
    Progress().Time += 59;
    EXPECT_THROW(Profile().UnblockPlayer(unblock), GameLogicException);
    ++Progress().Time;
    Profile().UnblockPlayer(unblock);
    EXPECT_FALSE(Profile().CanUnblockPlayer(block.PlayerId));
}
