/*
 * Checks the rules of a battle with a fixture that plays it and watches it at the same time. The
 * fixture is the view that the simulation reports to, and its callbacks note the ticks, ids and
 * cards that the tests compare afterwards. A test usually changes Settings, Level or Data first,
 * then calls Start(), which builds a fresh battle from them, and goes on with Place() and Tick().
 * A tick at full energy throws, so several tests set the gain per tick to zero. The combo test
 * needs no battle and feeds a ComboCounter directly.
 */
#include "../../TestConfiguration.h"
#include "BattlePlayer.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/BattlefieldConfiguration.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/TowerEntity.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Levels/MonsterWaveConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Spells/SpellConfiguration.h"
#include "GameLogic/Spells/SpellsConfiguration.h"
#include "GameLogic/Towers/TowerConfiguration.h"
#include "GameLogic/Weapons/WeaponConfiguration.h"

#include <gmock/gmock.h>

using namespace GameLogic;

namespace {

/// A battle on the first main level, and the ticks in which monsters appeared.
class Battles : public testing::Test, protected IBattleSimulationView {
protected:
    Battles()
    {
        // Two towers and a spell are always in the hand.
        PrepareBattle(*Data, *Config, 0, 6, 2);
        Data->LevelId = Level.Id;
        // Takes back the jokers that PrepareBattle() enabled, so that the hand holds nothing but
        // cards of the deck.
        Data->JokerData = {};
        // With full energy from the start, a test can place a tower before the first tick.
        Settings.StartingEnergy = Settings.MaxEnergy;
    }

    BattleSimulation& Start()
    {
        // Runs here and not in the constructor because the tests change the waves before they
        // start.
        Level.Init(*Config);
        // Battle must be assigned before Start() is called on it, since the callbacks below read
        // the current tick through it.
        Battle = CreateBattleSimulation(*this, New<IBattleDataRecorder>(), Data, Config);
        Battle->Start();
        return *Battle;
    }

    WeaponSpawningTowerConfiguration& Tower(int card)
    {
        // The 6 has to match the first tower given to PrepareBattle(), so that cards 0 and 1 mean
        // the same towers here and in the deck. Higher numbers give towers that are not in the
        // deck.
        return *Settings.Towers.GetAt(6 + card).Value.As<WeaponSpawningTowerConfiguration>();
    }
    PlayerActionResult Place(int card, int slot)
    {
        return Battle->PerformAction(*New<PlaceTowerAction>(slot, Data->Deck.Cards[card]));
    }

    IMonsterView& CreateMonster(Suid suid, const MonsterDefinition& definition, FixVector2 position) override
    {
        MonsterTicks.push_back(Battle->CurrentTick());
        LastSuid = suid;
        return IBattleSimulationView::CreateMonster(suid, definition, position);
    }
    IWeaponView& CreateWeapon(
        Suid suid, const WeaponDefinition& definition, FixVector2 position, FixVector2 targetPosition) override
    {
        WeaponTicks.push_back(Battle->CurrentTick());
        return IBattleSimulationView::CreateWeapon(suid, definition, position, targetPosition);
    }

    ITowerView& CreateTower(
        Suid suid, int slot, const Ref<const TowerDefinition>& definition, FixVector2 position) override
    {
        PlacedTower = definition;
        return IBattleSimulationView::CreateTower(suid, slot, definition, position);
    }
    void CardPlayed(const CardDefinition* card) override { PlayedCard = card; }
    // Monsters still on the screen from earlier waves are subtracted, which leaves those that have
    // yet to appear.
    void NewWave() override { MonstersToCome.push_back(Battle->MonstersLeft() - Battle->MonstersOnScreen()); }
    void GameOver() override { OverTicksAtTheEnd = Battle->BattleOverTicks(); }

    // Settings and Level refer into Config, so it has to be declared, and thereby initialized,
    // before them.
    const Ref<LogicConfiguration> Config = ReadTestConfiguration();
    BattleConfiguration& Settings = *Config->Battle;
    LevelConfiguration& Level = *Config->Progression->MainLevels.GetAt(0).Value;
    const Ref<MainLevelBattleData> Data = New<MainLevelBattleData>();
    std::unique_ptr<BattleSimulation> Battle;
    std::vector<int> MonsterTicks;
    std::vector<int> WeaponTicks;
    /// At the beginning of each wave.
    std::vector<int> MonstersToCome;
    Suid LastSuid;
    Ref<const TowerDefinition> PlacedTower;
    const CardDefinition* PlayedCard = nullptr;
    // Stays at -1 if GameOver() is never called, which no battle could report as its ticks.
    int OverTicksAtTheEnd = -1;
};

void Tick(BattleSimulation& battle, int ticks)
{
    for (int i = 0; i < ticks; ++i)
        battle.Tick();
}

} // namespace

TEST_F(Battles, BringWavesByPaths)
{
    Settings.Battlefields.GetAt(0).Value->Paths.Add({FixVector2::FromInt(-5, 10), FixVector2::Zero});
    // The battlefield got a second path after the configuration was read, so the settings are
    // initialized again.
    Settings.Init(*Config);
    // Without energy the battle never waits for the player, and plain ticks can follow one
    // another.
    Settings.EnergyPerTick = Settings.StartingEnergy = Fix::Zero;
    Level.Waves.resize(1);
    auto& paths = Level.Waves.First()->GroupsByPath;
    paths.resize(1);
    paths[0].resize(1);
    paths[0][0].Formation = New<MonsterGroupFormation>();
    paths[0][0].Formation->SpawnIntervalSubTicks = Fix::FromInt(5);
    paths[0][0].MonsterAmountMultiplier = Fix::Half;
    // The copy takes over formation and interval. Delay and amount are set afterwards, so they
    // differ between the paths.
    paths.Add(paths[0]);
    paths[1][0].DelaySubTicks = Fix::FromInt(8);
    paths[1][0].MonsterAmountMultiplier = Fix::One;

    // A path that is due makes the other one spawn, too, and once it is finished, everything that is left appears.
    Tick(Start(), 10);
    EXPECT_EQ(MonsterTicks, (std::vector {0, 0, 5, 5, 5, 5}));
    // The 5 is the index of the sixth monster, counted from zero; the rest is the id of the first
    // one.
    EXPECT_EQ(LastSuid, Suid(1 + Battle->TowerSlots().Count() + 5)) << "Ids follow the order of creation";

    // A count that is larger than the groups must not stop the battle.
    MonsterTicks.clear();
    Start();
    // Changed after Start(), because Start() initializes the level again and could set the count
    // anew.
    Level.Waves.First()->MonstersCount = 100;
    Tick(*Battle, 10);
    EXPECT_EQ(MonsterTicks.size(), 6u);
}

TEST_F(Battles, LetTowersShootInTheirRhythm)
{
    WeaponSpawningTowerConfiguration& tower = Tower(0);
    tower.FireRateTicks = {List<int> {5}};
    tower.WeaponsPerBatchBeforeCooldown = {List<int> {2}};
    tower.CooldownTicks = {List<int> {6}};
    tower.MaxLifetimeWeapons = {List<int> {4}};
    tower.MaxActiveWeapons = {};
    Start();
    EXPECT_EQ(Place(0, 1), PlayerActionResult::Success);
    Tick(*Battle, 29);
    // Shots of a batch are 5 ticks apart, as in 1 and 6. The next batch waits for the fire rate
    // and the cooldown: 6 + 5 + 6 = 17.
    EXPECT_EQ(WeaponTicks, (std::vector {1, 6, 17, 22}))
        << "Two ticks load, three shoot, and every two shots cool down";
}

TEST_F(Battles, GrowCactusesWhereOthersBurst)
{
    const TowerConfigId id("t.Nature.Legendary");
    // Replaces the first card before the battle is created, so Place(0, 1) builds this tower and
    // not the one that Tower(0) returns.
    Data->Deck.Cards[0] = {id, 1};
    const auto tower = Settings.GetTowerConfiguration(id).As<WeaponSpawningTowerConfiguration>();
    // Without these limits, a missing second weapon can only be due to the lack of a free place.
    tower->MaxActiveWeapons = tower->MaxLifetimeWeapons = {};
    tower->WeaponsPerShot = {List<int> {1}};
    // Placing the tower uses up the full energy, and with no gain the 200 ticks run through
    // without an action.
    Settings.EnergyPerTick = Fix::Zero;
    Start();
    EXPECT_EQ(Place(0, 1), PlayerActionResult::Success);
    Tick(*Battle, 200);
    EXPECT_GT(WeaponTicks.size(), 1u) << "There is one place only, but it becomes free again";
}

TEST_F(Battles, RefuseWeaponsThatLackTheirTarget)
{
    // A tower of sawblades.
    Tower(0).WeaponId = WeaponConfigId("w.ArrowLike");
    Settings.Init(*Config);
    Start();
    // Placing still succeeds. The exception comes from the ticks, in which the tower would shoot.
    EXPECT_EQ(Place(0, 1), PlayerActionResult::Success);
    EXPECT_THROW(Tick(*Battle, 30), GameLogicException);
}

TEST_F(Battles, RefuseSpellsThatCouldStopThem)
{
    struct Case {
        FixVector2 Position;
        const char* Weapon = "w.HailstormLike";
        int TicksToTarget = 0;
        bool IsRefused = true;
    };
    // The corners themselves are still allowed, in both directions. The cases after them go beyond
    // that range on one axis and are refused.
    const FixVector2 corner = FixVector2::FromInt(-16384, 16384);
    const Fix bit(1);
    for (const Case& c : std::initializer_list<Case> {
             {.Position = corner, .IsRefused = false},
             {.Position = -corner, .IsRefused = false},
             {.Position = {corner.GetX() - bit, Fix::Zero}},
             {.Position = {Fix::Zero, corner.GetY() + bit}},
             {.Position = FixVector2::FromInt(46341, 0)},
             {.Position = {Fix::Zero, Fix::MinValue}},
             {.Weapon = "w.LightningLike", .IsRefused = false},
             {.Weapon = "w.LightningLike", .TicksToTarget = 1},
             {.Weapon = "w.TomatoLike"},
         }) {
        SCOPED_TRACE(c.Weapon + (" at " + c.Position.ToString()));
        const auto spell = Settings.Spells->Cards.GetAt(0).Value.As<WeaponSpellConfiguration>();
        spell->WeaponId = WeaponConfigId(c.Weapon);
        // For weapons of another kind the cast gives null, and the ticks of the case are not used.
        if (const auto weapon = Settings.Weapons[spell->WeaponId].As<AbstractCheckTargetInRangeWeaponConfiguration>())
            weapon->TicksToTargetPosition = c.TicksToTarget;
        // A new battle for each case brings back the full energy that a successful cast has spent.
        Start();
        const auto cast = [&] { return Battle->PerformAction(*New<UseSpellAction>(spell->Id, c.Position)); };
        if (c.IsRefused) {
            EXPECT_THROW(cast(), GameLogicException);
            continue;
        }
        EXPECT_EQ(cast(), PlayerActionResult::Success);
        // An accepted spell must also get through the following ticks without an exception.
        Tick(*Battle, 20);
    }
}

TEST_F(Battles, TellTheScreenWhatItHolds)
{
    Start();
    EXPECT_EQ(Place(1, 2), PlayerActionResult::Success);
    // Compares addresses, not values: the view has to receive the very card that lies in the hand
    // of the battle.
    EXPECT_EQ(PlayedCard, &Battle->CardsInHand()[Battle->CardsInHand().IndexOf(Data->Deck.Cards[1])]);
    EXPECT_EQ(PlacedTower, Battle->TowerSlots()[2]->Tower->Definition);
    // Set after the tower is placed. From here on the energy cannot fill up, so the loop reaches
    // the end by ticks alone.
    Settings.EnergyPerTick = Fix::Zero;
    while (!Battle->IsOver())
        Battle->Tick();
    // The view hears of the end before any tick after it is counted.
    EXPECT_EQ(OverTicksAtTheEnd, 0);
}

TEST_F(Battles, MergeATowerWithItsLikeAndReplaceAnother)
{
    // A single tick refills the energy, so one tower can be placed per tick.
    Settings.EnergyPerTick = Settings.MaxEnergy;
    const TowerSlotEntity& slot = *Start().TowerSlots()[2];
    // Neither of the two refusals costs energy, or the first placement in the loop would fail.
    EXPECT_THROW(Place(0, 99), IndexOutOfRangeException);
    EXPECT_THROW(Battle->PerformAction(*New<PlaceTowerAction>(2, CardDefinition(Tower(5).Id, 1))), GameLogicException)
        << "It is not in the hand";
    // The first placement gives rank 0 and each further one merges to the next rank. The second
    // try within a tick finds the energy spent.
    for (int rank = 0; rank < Settings.MaxTowerMergeRank; ++rank) {
        EXPECT_EQ(Place(0, 2), PlayerActionResult::Success);
        EXPECT_EQ(Place(0, 2), PlayerActionResult::EnergyNotFull);
        EXPECT_EQ(slot.Tower->Definition->MergeRankIndex, rank);
        Battle->Tick();
    }
    // Refused without a cost, which is why the other tower can be placed in the same tick.
    EXPECT_EQ(Place(0, 2), PlayerActionResult::MaxMergeRankReached);
    // Taken before the replacement, because slot.Tower refers to the new tower afterwards. No tick
    // may come before old.Done is read.
    const TowerEntity& old = *slot.Tower;
    EXPECT_EQ(Place(1, 2), PlayerActionResult::Success);
    EXPECT_TRUE(old.Done);
    EXPECT_EQ(slot.Tower->Definition->Id(), Tower(1).Id);
}

TEST_F(Battles, WaitForThePlayerWhenTheEnergyIsFull)
{
    Start();
    EXPECT_THROW(Battle->Tick(), GameLogicException);
    // Discarding costs half of the energy and leaves one card. The next tick adds another.
    EXPECT_EQ(Battle->PerformAction(*New<DiscardHandAction>()), PlayerActionResult::Success);
    EXPECT_EQ(Battle->Energy(), Settings.MaxEnergy / 2);
    EXPECT_EQ(Battle->HandCount(), 1);
    Battle->Tick();
    EXPECT_EQ(Battle->HandCount(), 2);
}

TEST_F(Battles, ForgetTheRestOfAWaveThatAComboSkips)
{
    const Ref<HordeConfiguration>& horde = Config->Alliances->Hordes.GetAt(0).Value;
    horde->LevelConfig->Waves.resize(1);
    // A single kill is enough for the first combo, so waves are skipped early.
    Config->Alliances->HordeSettings->ComboKillRequirementSequence = {1};
    const auto data = New<HordeBattleData>();
    PrepareBattle(*data, *Config, 0, 6, 2);
    data->HordeConfigId = horde->Id;
    data->HordeLevel = 1;
    data->HordeHp = 50;
    // The horde cannot escape within the battle, however long it takes.
    data->HordeEscapeTime = INT64_MAX;
    Battle = CreateBattleSimulation(*this, New<IBattleDataRecorder>(), data, Config);
    // Play() starts the battle itself, so it must not be started here.
    BattlePlayer(1).Play(*Battle, *data);
    const int size = horde->LevelConfig->Waves.First()->MonstersCount;
    EXPECT_THAT(MonstersToCome, testing::Each(size));
    // The last wave may be cut short by the end, so it is left out. With 5 waves of 10 monsters,
    // fewer than 40 may have appeared.
    EXPECT_LT(MonsterTicks.size(), size * (MonstersToCome.size() - 1)) << "Some waves were skipped";
}

TEST(Combos, NeedQuickKills)
{
    ComboCounter counter(10, 3, {2, 3});
    std::vector<int> combos;
    counter.OnComboReached = [&](int count) { combos.push_back(count); };
    // Each digit is the number of kills in a tick.
    const std::string kills = "2104100113030012";
    int tick = 0;
    std::vector<int> comboTicks;
    for (const char kill : kills) {
        for (int i = 0; i < kill - '0'; ++i)
            counter.MonsterKilled(tick);
        // Only new entries get the current tick, and older ones keep theirs. When the first combo
        // comes in tick 3, the list grows from empty to {3}.
        comboTicks.resize(combos.size(), tick++);
        counter.SimulationTicked();
    }
    // The kills in these ticks are 4, 3, 3 and 2, whereas the 2 in tick 0 bring no combo.
    EXPECT_EQ(comboTicks, (std::vector {3, 9, 11, 15}));
    EXPECT_EQ(combos, (std::vector {1, 2, 3, 4}));
}
