/*
 * Checks how tower definitions follow from their configuration, level and merge rank, and which
 * pairings of tower and weapon the battle configuration refuses. The tests register weapons and
 * towers in the fixture's configuration, adjust them, and then build a definition, which takes its
 * values from the configuration at that moment. A changed configuration therefore needs a new
 * definition, while a merge alters an existing one. Validation works on the configuration as a
 * whole, so a faulty tower added earlier in a test still counts later.
 */
#include "../Battle/BattleFixture.h"
#include "GameLogic/Battle/DeckData.h"
#include "GameLogic/Spells/SpellHelper.h"
#include "GameLogic/Weapons/ArrowLikeWeapon.h"
#include "GameLogic/Weapons/BeamLikeWeapon.h"
#include "GameLogic/Weapons/BeeWeapon.h"
#include "GameLogic/Weapons/BottleLikeWeapon.h"
#include "GameLogic/Weapons/HailstormLikeWeapon.h"

using namespace GameLogic;

namespace {

class Towers : public BattleFixture {
protected:
    Ref<ArrowLikeWeaponConfiguration> AddArrow()
    {
        const auto arrow = AddWeapon<ArrowLikeWeaponConfiguration>("arrow");
        // One value for each merge rank. Ranks past the end go on by the last step: 10, 12, 14,
        // 16.
        arrow->Damage = Stat({10, 12});
        return arrow;
    }

    Ref<HailstormLikeWeaponConfiguration> AddHail(List<int> attackingTicks)
    {
        const auto hail = AddWeapon<HailstormLikeWeaponConfiguration>("hail");
        hail->AttackingTicks = {std::move(attackingTicks)};
        hail->Collider = New<CircleColliderConfiguration>();
        return hail;
    }

    // Gives the message of the first failure, or an empty text if the configuration is valid.
    // Exceptions of other types pass through and fail the test.
    std::string ValidationFailure()
    {
        try {
            Battle().Validate(*Config);
        } catch (const GameLogicException& exception) {
            return exception.Message();
        }
        return "";
    }
};

} // namespace

TEST_F(Towers, GiveSpellsTheirAverageDamage)
{
    const auto arrow = AddArrow();
    const auto balm = AddWeapon<ArrowLikeWeaponConfiguration>("balm");
    balm->Damage = Stat({-5});
    DeckData deck;
    // An empty deck gives the neutral factor of one, not zero, which would wipe out the damage of
    // spells.
    EXPECT_EQ(SpellHelper::CalculateSpellDamageMultiplier(deck, Config), Fix::One);
    Fix sum;
    for (const auto& tower : {AddTower("archer", *arrow), AddTower("healer", *balm)}) {
        deck.Cards.Add({tower->Id, 1});
        sum += Define(*tower, 1)->DamagePerTickEstimate();
    }
    // Were the healer part of the divisor, the result would be half of this sum.
    EXPECT_EQ(SpellHelper::CalculateSpellDamageMultiplier(deck, Config), sum) << "A healer is added, but not counted";
}

TEST_F(Towers, GrowWithLevelAndRank)
{
    const auto config = AddTower("archer", *AddArrow());
    config->MaxActiveWeapons = Stat({0});
    config->MaxLifetimeWeapons = Stat({5});
    // This raises the lifetime limit from 5 to 7 below, but leaves the active limit alone, since
    // zero there means unlimited and adding to it would create a limit.
    AddLevelIncrease("amount", StatType::WeaponAmount, {Fix::Two});
    config->LevelStatIncreases.Add(LevelStatIncreaseConfigId("amount"));

    const auto tower = Define(*config, 2);
    EXPECT_EQ(tower->BaseDamage(), 15);
    EXPECT_EQ(tower->LoadingTicks, 5);
    EXPECT_EQ(tower->MaxActiveWeapons, 0) << "No limit stays none";
    EXPECT_EQ(tower->MaxLifetimeWeapons, 7);
    EXPECT_EQ(tower->WeaponAmountAtCurrentRank(), 7);
    EXPECT_EQ(tower->DamagePerTickEstimate(), 15 / Fix::FromInt(5));
    tower->Merge(1);
    EXPECT_EQ(tower->BaseDamage(), 18);
    // Nine more merges go past the last rank, so the index stops at 3. The damage there is the
    // continued value of 16.
    tower->Merge(9);
    EXPECT_EQ(tower->MergeRankIndex, 3);
    EXPECT_EQ(tower->BaseDamage(), 24) << "16 times 1.5";

    config->LevelStatIncreases.Clear();
    EXPECT_EQ(Define(*config)->BaseDamage(), 0) << "Damage is nothing but what the level makes of it";
}

TEST_F(Towers, TakeTheLastPropertyOfAKind)
{
    const auto config = AddTower("archer", *AddArrow());
    EXPECT_EQ(Define(*config)->Range, Fix::FromInt(3));
    // The assignment replaces the whole list. Both ranges stay in the definition, but the later
    // one, 5, sets the trigger's radius.
    config->Properties = {AddRange("short", 2), AddRange("long", 5)};
    EXPECT_EQ(Define(*config)->RangeTriggerCollider.Radius, Fix::FromInt(5));
    EXPECT_EQ(Define(*config)->Properties.Count(), 2);
}

TEST_F(Towers, KeepTheRhythmOfTheOldRankAfterAMerge)
{
    const auto config = AddTower<PassiveWeaponSpawningTowerConfiguration>("cloud", *AddHail({6, 8}));
    config->FireRateTicks = Stat({20});
    const auto tower = Define(*config);
    tower->Merge(1);
    // The fire rate of 20 was split into 6 ticks of shooting and 14 of loading at the first rank.
    // The merge raises the weapon's own attacking ticks to 8 at once, while the tower keeps its
    // split.
    EXPECT_EQ(tower->ShootingTicks, 6);
    EXPECT_EQ(tower->LoadingTicks, 14);
    EXPECT_EQ(static_cast<const HailstormLikeWeaponDefinition&>(*tower->SpawningWeaponDefinition).AttackingTicks, 8);
}

TEST_F(Towers, BlastStrongerWithEachRank)
{
    const auto skill = New<TowerSkillConfiguration>();
    skill->TowerBlastDamageMultiplier = Fix::Ratio10(15);
    skill->TowerBlastPushSpeedBase = Fix::One;
    skill->TowerBlastPushSpeedAdditionPerRank = Fix::Half;
    Battle().TowerSkillConfiguration = skill;
    const HitData blast = Define(*AddTower("archer", *AddArrow()), 1, 2)->GetTowerSkillDamageData();
    EXPECT_EQ(blast.BaseAmount, 41) << "1.5 times 27, rounded up";
    // The base of 1 plus two additions of a half.
    EXPECT_EQ(blast.PushSpeed, Fix::Two);
}

TEST_F(Towers, MustFitTheirWeapons)
{
    const auto arrow = AddArrow();
    AddTower("archer", *arrow);
    EXPECT_EQ(ValidationFailure(), "");
    // The same arrow passed with the archer above, so it is the pairing with this type of tower
    // that fails, not the weapon.
    AddTower<ProactiveWeaponSpawningTowerConfiguration>("hive", *arrow);
    EXPECT_EQ(ValidationFailure(),
        "The tower with id 'hive' and weapon id 'arrow' is misconfigured. Towers of type ProactiveWeaponSpawning are "
        "not "
        "compatible with weapons of type ArrowLike.");
}

TEST_F(Towers, MustLoadLongerThanTheirWeaponsAttack)
{
    // The first two ranks attack for 6 and 8 ticks, which fits into a fire rate of 10. The step
    // after them reaches 10, and equal is already too long, so validation has to look beyond the
    // listed values.
    AddTower("cloud", *AddHail({6, 8}));
    EXPECT_EQ(
        ValidationFailure().find("Assertion failed: The fire rate ticks of a tower that spawns HailstormLike weapons "
                                 "must be higher than the weapon's attacking ticks. (Tower id: cloud, Weapon id: "
                                 "hail, Fire rate ticks: 10, Attacking ticks: 10"),
        0);
    const auto beam = AddWeapon<BeamLikeWeaponConfiguration>("beam");
    beam->LingerTicks = 4;
    beam->Collider = New<RayColliderConfiguration>();
    const auto tower = Define(*AddTower("lighthouse", *beam));
    // Lingering counts as shooting: of the 10 ticks between shots 4 go to the beam and 6 remain
    // for loading.
    EXPECT_EQ(tower->LoadingTicks, 6);
    EXPECT_EQ(tower->ShootingTicks, 4);
}

TEST_F(Towers, BottlesOnlyHoldWhatStaysInItsPlace)
{
    const auto bottle = AddWeapon<BottleLikeWeaponConfiguration>("bottle");
    const auto tower = AddTower("alchemist", *bottle);
    bottle->SpawnInterval = 3;
    bottle->SpawnedWeaponConfigId = bottle->Id;
    // A definition includes that of the weapon it spawns, so a bottle that names itself would be
    // built without end. Both Define and validation have to stop it.
    EXPECT_THROW(Define(*tower), GameLogicException) << "A bottle within itself has no end";
    EXPECT_EQ(ValidationFailure(),
        "The bottle like weapon with id 'bottle' cannot spawn weapon with id 'bottle'. BottleLike weapons are not "
        "compatible with weapons of type BottleLike.");

    const auto hail = AddHail({2});
    hail->Damage = Stat({9});
    bottle->SpawnedWeaponConfigId = hail->Id;
    // A bottle is rated by its content: 9 damage from the hail, once in every spawn interval of 3
    // ticks.
    EXPECT_EQ(Define(*tower)->DamagePerTickEstimate(), 9 / Fix::FromInt(3));
    EXPECT_EQ(Battle().GetWeaponIdsFromTowerId(tower->Id).Contains(hail->Id), true);
}
