/*
 * Checks the rules of alliances without a running game: who may promote or demote whom, which
 * attackers a horde remembers, how its health grows and what its loot brings. The ranks and the
 * attackers are tested from tables, in which each row holds a situation and its full result.
 */
#include "../TestConfiguration.h"
#include "GameLogic/Alliance/AllianceRank.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Alliance/HordeResultPendingOperation.h"
#include "GameLogic/Alliance/HordeState.h"
#include "Support/Text.h"

#include <gtest/gtest.h>

using namespace GameLogic;

TEST(AllianceRank, NobodyActsOnEqualsOrStrangers)
{
    using enum AllianceRank;
    using Ranks = List<AllianceRank>;
    // The lists name the targets an actor may act on; every other rank, including the actor's own
    // and None, has to be refused.
    struct Case {
        AllianceRank Actor;
        Ranks Promotes;
        Ranks Demotes;
        bool RepliesToRequests;
    };
    for (const Case& c : std::initializer_list<Case> {
             {Leader, {Coleader, Elder, Member}, {Coleader, Elder, Member}, true},
             {Coleader, {Member}, {Elder, Member}, true},
             {Elder, {}, {Member}, true},
             {Member, {}, {}, false},
             {None, {}, {}, false},
         }) {
        SCOPED_TRACE(ToText(c.Actor));
        for (const AllianceRank target : {Leader, Coleader, Elder, Member, None}) {
            EXPECT_EQ(AllianceRankHelper::CanPlayerPromoteAnother(c.Actor, target), c.Promotes.Contains(target));
            EXPECT_EQ(AllianceRankHelper::CanPlayerDemoteAnother(c.Actor, target), c.Demotes.Contains(target));
        }
        EXPECT_EQ(AllianceRankHelper::CanReplyJoinRequests(c.Actor), c.RepliesToRequests);
    }
    // The steps end at both sides: below Member comes None, and beyond Leader or None there is
    // only an exception.
    EXPECT_EQ(AllianceRankHelper::Demote(Member), None);
    EXPECT_EQ(AllianceRankHelper::Promote(Coleader), Leader);
    EXPECT_THROW(AllianceRankHelper::Promote(Leader), GameLogicException);
    EXPECT_THROW(AllianceRankHelper::Demote(None), GameLogicException);
}

TEST(HordeState, KeepsTheThreeBestAttackers)
{
    // Before and After list the attackers with their damage, highest first. PlayerDamage is what
    // "me" had done already, and NewDamage is added to it: 80 and 30 make 110, which overtakes
    // a100. A fourth attacker enters only by beating the last, so 50 fails against c60 and 70
    // replaces it.
    struct Case {
        std::string Before;
        int PlayerDamage;
        int NewDamage;
        std::string After;
    };
    for (const Case& c : std::initializer_list<Case> {
             {"a100 b50", 0, 50, "a100 me50 b50"},
             {"a100 me80 c60", 80, 30, "me110 a100 c60"},
             {"a100 b80 c60", 0, 50, "a100 b80 c60"},
             {"a100 b80 c60", 0, 70, "a100 b80 me70"},
             {"a100 b80", 0, 50, "a100 b80 me50"},
             {"a100 me50", 50, 10, "a100 me60"},
         }) {
        HordeState horde;
        horde.PlayerDamage = c.PlayerDamage;
        for (const std::string& entry : Split(c.Before, ' ')) {
            // Splits an entry at its first digit: "a100" is player "a" with 100 damage.
            const size_t digits = entry.find_first_of("0123456789");
            horde.TopPlayers.Add({BsonObjectId(entry.substr(0, digits)), std::stoi(entry.substr(digits))});
        }
        horde.UpdatePlayerDamage(c.NewDamage, BsonObjectId("me"));

        std::vector<std::string> after;
        for (const DamageByPlayerId& player : horde.TopPlayers)
            after.push_back(player.PlayerId.ToString() + std::to_string(player.Damage));
        EXPECT_EQ(Join(after, " "), c.After) << c.Before;
        // The horde starts without damage, and only the new damage is added, not the player's
        // total.
        EXPECT_EQ(horde.DamageReceived, c.NewDamage);
    }
}

TEST(HordeSettings, HealthGrowsWithTheLevelsAndIsCutToWholePoints)
{
    HordeSettingsConfiguration settings;
    settings.HealthMultiplierPerLevel = Fix::Half;
    // Each level adds its share of the base: 100 and twice its half make 200. Below, 3 and a
    // quarter of it make 3.75, which is cut to 3.
    EXPECT_EQ(settings.GetHordeMaxHealth(100, 2), 200);
    settings.HealthMultiplierPerLevel = Fix::Ratio(1, 4);
    EXPECT_EQ(settings.GetHordeMaxHealth(3, 1), 3);
}

TEST(HordeResult, GrantsTheLootOfItsTier)
{
    GameProgress progress(ReadTestConfiguration(), 1, DeterministicRandom::WithSeed(1));
    HordeResultPendingOperation result;
    result.RewardTier = 2;
    // A fixed seed makes the loot the same in each run.
    result.RandomSeed = 5;
    result.Apply(progress);
    // Apply fills the rewards and grants them in one go, so the player's gold must equal what the
    // result reports.
    EXPECT_GE(result.Rewards.TotalGoldAmount(), 80);
    EXPECT_EQ(progress.Gold(), result.Rewards.TotalGoldAmount());
    result.RewardTier = 9;
    EXPECT_THROW(result.Apply(progress), Exception);
}
