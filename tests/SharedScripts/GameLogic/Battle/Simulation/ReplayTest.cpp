/*
 * Plays seeded battles of levels, players and hordes twice: live by a BattlePlayer, then again
 * from the recorded actions after a trip through JSON. PlayTwice compares the tick logs, the
 * random state, the statistics and the result of both runs. Meanwhile the Witness gathers weapons
 * and events from the live run, and a BattleSum condenses the replays into one number. Both
 * collect over all seeds of a test, so ExpectThatEverythingHappened has to come after the last
 * battle.
 */
#include "../../TestConfiguration.h"
#include "BattlePlayer.h"
#include "BattleSum.h"
#include "GameLogic/Alliance/AllianceConfiguration.h"
#include "GameLogic/Alliance/HordeConfiguration.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/BattleDataRecorder.h"
#include "GameLogic/Battle/Simulation/ServerBattleDataRecorder.h"
#include "GameLogic/Battle/Simulation/Views.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/Monsters/MonsterConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Pvp/OpponentData.h"
#include "GameLogic/Pvp/PvpConfiguration.h"
#include "GameLogic/StatusEffects/StatusEffectConfiguration.h"
#include "GameLogic/Weapons/WeaponDefinition.h"
#include "Support/GLH.h"
#include "Support/Json/JsonHandler.h"

#include <deque>
#include <gtest/gtest.h>
#include <set>

using namespace GameLogic;

namespace {

/// Records what happened in the battles.
class Witness final : public IBattleSimulationView {
public:
    // ExpectThatEverythingHappened counts from 0 up to the last value, so
    // ResurrectionUnderDamageOverTime must stay at the end and the values must have no gaps.
    enum class Event { Merge, TowerSkill, Joker, Spell, Discard, ResurrectionUnderDamageOverTime };

    std::set<WeaponType> Weapons;
    std::set<Event> Events;

    IMonsterView& CreateMonster(Suid, const MonsterDefinition&, FixVector2) override
    {
        // Each monster needs its own view, because the view remembers the last hit. The deque
        // keeps earlier views in place while new ones are added.
        return _monsters.emplace_back(Events);
    }
    // All towers can share one view, since it holds nothing about a single tower.
    ITowerView& CreateTower(Suid, int, const Ref<const TowerDefinition>&, FixVector2) override { return _tower; }
    IWeaponView& CreateWeapon(
        Suid suid, const WeaponDefinition& definition, FixVector2 position, FixVector2 targetPosition) override
    {
        Weapons.insert(definition.Type());
        return IBattleSimulationView::CreateWeapon(suid, definition, position, targetPosition);
    }
    // A negative index means a hand without a joker. The empty definition then replaces the joker
    // of the hand before, which would otherwise still be recognised.
    void NewHand(const List<CardDefinition>& cards, int jokerIndex, int) override
    {
        _joker = jokerIndex >= 0 ? cards[jokerIndex] : CardDefinition();
    }
    // No card means a discarded hand. Spells are tested before the joker, so a joker that is a
    // spell counts as a spell only.
    void CardPlayed(const CardDefinition* card) override
    {
        if (!card)
            Events.insert(Event::Discard);
        else if (card->ConfigId.AsSpellConfigId())
            Events.insert(Event::Spell);
        else if (*card == _joker)
            Events.insert(Event::Joker);
    }

private:
    class MonsterView final : public IMonsterView {
    public:
        explicit MonsterView(std::set<Event>& events) : _events(events) { }

        void Hit(int, DamageType, HitSourceType source, FixVector2, int health, int, const HitModifiers&) override
        {
            // Every hit overwrites the flag, so only the last one before the death counts: a burn
            // that takes the health to 0 sets it, an arrow that does so clears it.
            _diesOfEffect = health == 0 && source == HitSourceType::StatusEffect;
        }
        void Die(CauseOfDeath, bool isDone) override
        {
            // A death that is not done is one from which the monster comes back.
            if (_diesOfEffect && !isDone)
                _events.insert(Event::ResurrectionUnderDamageOverTime);
        }

    private:
        std::set<Event>& _events;
        bool _diesOfEffect = false;
    };

    class TowerView final : public ITowerView {
    public:
        explicit TowerView(std::set<Event>& events) : _events(events) { }

        void Merge() override { _events.insert(Event::Merge); }
        void ActivateTowerSkill() override { _events.insert(Event::TowerSkill); }

    private:
        std::set<Event>& _events;
    };

    std::deque<MonsterView> _monsters;
    // Refers to the set above, which is declared earlier and therefore exists by now.
    TowerView _tower {Events};
    CardDefinition _joker;
};

/// Each battle is played live, its actions are written and read, and their replay must give exactly the same battle.
class Replays : public testing::Test {
protected:
    /// All monsters are resurrected once, and burning ones do not get far.
    Replays()
    {
        // Both kinds of details must already have a property list, as none is created here.
        for (const auto& monster : Config->Battle->Monsters.Values()) {
            for (const auto& details : {monster->PveDetails, monster->PvpDetails})
                details->Properties->Add(MonsterPropertyConfigId("p.Resurrection"));
        }
        // The first attribute of "burning" has to be damage over time. Its high damage lets
        // monsters die of the effect, which the resurrection event of the Witness depends on.
        const auto& burning = Config->Battle->StatusEffects[StatusEffectConfigId("burning")]->Attributes.First();
        burning.As<DamageOverTimeStatusEffectAttributeConfiguration>()->Damage = {List<int> {40}};
    }

    // Only the reference is const: the constructor and the tests change the configuration behind
    // it before they play.
    const Ref<LogicConfiguration> Config = ReadTestConfiguration();
    Witness Live;

    template <typename Data> Ref<Data> MakeBattle(int seed)
    {
        const auto data = New<Data>();
        PrepareBattle(*data, *Config, seed, seed * 4, 4);
        return data;
    }

    // The live run must come first, because the replay is fed with the actions that it leaves in
    // the data. Both simulations are created from the same data and configuration.
    Ref<BattleResult> PlayTwice(const Ref<BattleData>& data, BattlePlayer player)
    {
        const auto liveRecorder = New<BattleDataRecorder>();
        const auto live = CreateBattleSimulation(Live, liveRecorder, data, Config);
        // Without logging in both runs there would be no tick data to compare.
        live->EnableDebugDataLogging();
        player.Play(*live, *data);

        const auto replayRecorder = New<ServerBattleDataRecorder>();
        const auto replay = CreateBattleSimulation(_sum, replayRecorder, data, Config);
        replay->EnableDebugDataLogging();
        // Writing and reading the actions makes anything lost in the JSON show up as a battle that
        // goes another way.
        const std::string actions = ToJsonText(JsonHandler::Write(data->PlayerActions));
        replay->Replay(JsonHandler::Read<List<Ref<PlayerAction>>>(ParseJson(actions)));

        // The assertions inside leave only the helper when they fail, so the checks below still
        // run.
        ExpectEqualLogs(live->DebugData()->TickData, replay->DebugData()->TickData);
        // Also catches a replay that drew other random numbers without any trace in the logs.
        EXPECT_EQ(live->Random.GetState(), replay->Random.GetState());
        // The sum covers the actions, the result and the hash of each tick, so a change in the
        // middle of a battle alters it even if the outcome stays the same.
        _sum.Add(actions + replay->GetResult()->ToString(), replay->GetResult()->Outcome());
        for (const BattleTickDebugData& tick : replay->DebugData()->TickData)
            _sum.Add("Log", tick.GetHash());
        ExpectEqualStatistics(*liveRecorder, *replayRecorder);
        // The live battle runs on after its end, and its result must not change. This comes after
        // the other comparisons, as the extra ticks could disturb the logs and statistics of the
        // live side.
        for (int i = 0; i < 50; ++i)
            live->Tick();
        EXPECT_EQ(live->GetResult()->ToString(), replay->GetResult()->ToString()) << "What comes later counts no more";
        _flights += live->Fled();
        return live->GetResult();
    }

    /// Every sixth player flees.
    static BattlePlayer MakePlayer(int seed)
    {
        BattlePlayer player(seed);
        // Of the seeds 1 to 8 this is only 6, of 1 to 12 it is 6 and 12. Each series thus has a
        // player who flees, as the check for flights demands.
        if (seed % 6 == 0)
            player.FleesAt = 50;
        return player;
    }

    /// Checks that the battles covered everything, and that they went as before. Update the sum when the rules change
    /// on purpose.
    void ExpectThatEverythingHappened(uint32_t sum) const
    {
        EXPECT_EQ(_sum.Get(), sum) << "Battles go another way than before";
        // The list comes from the enum itself, so a weapon type added later fails here until some
        // battle uses it.
        for (const EnumInfo::Member& weapon : EnumInfoOf(WeaponType()).Members())
            EXPECT_TRUE(Live.Weapons.contains(WeaponType(weapon.Value))) << weapon.Name;
        for (int event = 0; event <= int(Witness::Event::ResurrectionUnderDamageOverTime); ++event)
            EXPECT_TRUE(Live.Events.contains(Witness::Event(event))) << "Event " << event;
        EXPECT_GT(_flights, 0);
    }

private:
    int _flights = 0;
    BattleSum _sum;

    // The counts are compared first, so that the index fits both lists. The first tick that
    // differs ends the check, since the ticks after it would mostly repeat the same difference.
    static void ExpectEqualLogs(const List<BattleTickDebugData>& live, const List<BattleTickDebugData>& replay)
    {
        ASSERT_EQ(live.Count(), replay.Count());
        for (int i = 0; i < live.Count(); ++i)
            ASSERT_EQ(live[i].GetHash(), replay[i].GetHash()) << "Tick " << i << "\n" << live[i].Diff(replay[i]);
    }

    /// One recorder counts by weapons, the other by placements.
    static void ExpectEqualStatistics(const BattleDataRecorder& live, const ServerBattleDataRecorder& replay)
    {
        // Only totals can be compared. A tower with 3 shots at one merge rank and 5 at the next
        // adds 8, and the shots of all placements must come to the same total. The record serves
        // merely as a pair of counters.
        MergeRankTowerRecord sum;
        int damage = 0;
        for (const auto& [suid, tower] : live.TowerDataRecorders) {
            for (const MergeRankTowerRecord& record : tower->MergeRankTowerRecords) {
                damage += record.TotalAppliedDamage();
                sum.ShotCount += record.ShotCount;
                sum.ActiveTickCount += record.ActiveTickCount;
            }
        }
        EXPECT_EQ(damage, replay.AppliedDamage());
        EXPECT_EQ(sum.ShotCount, GLH::SumInt(replay.PlacementStatsRecorders, [](const auto& p) { return p->Shots; }));
        EXPECT_EQ(sum.ActiveTickCount,
            GLH::SumInt(replay.PlacementStatsRecorders, [](const auto& p) { return p->ActiveTicks; }));
    }
};

} // namespace

TEST_F(Replays, OfLevelsGoAsTheBattleWent)
{
    const auto level = Config->Progression->MainLevels.GetAt(0).Value;
    level->DangerAreaId = DangerAreaConfigId("lava");
    AddAllMonsters(*level, *Config);
    // Two hundredths of the health let some battles be won. The test wants between 1 and 7
    // victories out of 8, so that both outcomes are replayed.
    level->MonsterHealthMultiplier = Fix::Ratio100(2);
    int victories = 0;
    for (int seed = 1; seed <= 8; ++seed) {
        SCOPED_TRACE(seed);
        const auto data = MakeBattle<MainLevelBattleData>(seed);
        data->LevelId = level->Id;
        // A victory adds 1, a defeat 0.
        victories += PlayTwice(data, MakePlayer(seed))->IsVictory;
    }
    EXPECT_GT(victories, 0);
    EXPECT_LT(victories, 8);
    ExpectThatEverythingHappened(2273931543);
}

TEST_F(Replays, OfPlayersGoAsTheBattleWent)
{
    // There are few monsters, so the castle must last for some hands.
    Config->Battle->StartingLives = 50;
    // Tougher monsters make up for their small number. The loop needs the reference to change the
    // configuration and not a copy.
    for (Fix& multiplier : Config->Pvp->WaveMonsterHealthMultiplier)
        multiplier *= 3;
    const auto monsters = Config->Battle->Monsters.Keys();
    for (int seed = 1; seed <= 12; ++seed) {
        SCOPED_TRACE(seed);
        const auto data = MakeBattle<PvpBattleData>(seed);
        const auto opponent = New<OpponentData>();
        opponent->TrophiesOnWin = 9;
        opponent->TrophiesOnDefeat = 4;
        data->OpponentData = opponent;
        // The seeds 4, 8 and 12 are played as tutorials.
        data->IsTutorial = seed % 4 == 0;
        // Takes three neighbours from the list and wraps around at its end: with ten monsters,
        // seed 2 gives the indices 8, 9 and 0. Other seeds thus bring other monsters into play.
        for (int i = 0; i < 3; ++i)
            opponent->MonsterDeck.Add({monsters[(seed * 4 + i) % monsters.Count()], 1});
        PlayTwice(data, MakePlayer(seed));
    }
    ExpectThatEverythingHappened(556767950);
}

TEST_F(Replays, OfHordesGoAsTheBattleWent)
{
    const auto horde = Config->Alliances->Hordes.GetAt(0).Value;
    AddAllMonsters(*horde->LevelConfig, *Config);
    // Monsters that come out of a dead one do not belong to the horde.
    Config->Battle->Monsters.GetAt(1).Value->PveDetails->Properties->Add(MonsterPropertyConfigId("p.Splitting"));
    // The points of the horde grow with the seed, from 5 to 60, so both weak and strong hordes
    // occur. The escape time is the largest possible, which keeps the clock from ending a battle.
    for (int seed = 1; seed <= 12; ++seed) {
        SCOPED_TRACE(seed);
        const auto data = MakeBattle<HordeBattleData>(seed);
        data->HordeConfigId = horde->Id;
        data->HordeLevel = 2;
        data->HordeHp = seed * 5;
        data->HordeEscapeTime = INT64_MAX;
        PlayTwice(data, MakePlayer(seed));
    }
    ExpectThatEverythingHappened(1853988214);
}

// MakePlayer would not let seed 1 flee, so the flight is set here. The result is taken after the
// 50 extra ticks of PlayTwice and must still say 50. The sum is not checked, as one battle cannot
// cover everything.
TEST_F(Replays, EndWithAFlight)
{
    const auto data = MakeBattle<MainLevelBattleData>(1);
    data->LevelId = Config->Progression->MainLevels.GetAt(0).Key;
    BattlePlayer player(1);
    player.FleesAt = 50;
    const Ref<BattleResult> result = PlayTwice(data, std::move(player));
    EXPECT_TRUE(result->Fled);
    EXPECT_FALSE(result->IsVictory);
    EXPECT_EQ(result->Ticks, 50);
}
