/*
 * Plays battles on a headless screen and compares what is shown with what the simulation says, or
 * with known colours and limits. For the closest comparison a Witness runs a second simulation on
 * the same data and rules, repeats the player's actions at their ticks and notes where everything
 * is. The fixture ShownBattle opens the battles and helps with measuring, while OfflineBattle
 * moves the finger and lets time pass.
 */
#include "Engine/Drawing/Camera.h"
#include "Engine/Drawing/PaintedWorld.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/Objects/Monsters/MonsterObject.h"
#include "Game/Battle/Objects/SpellObject.h"
#include "Game/Battle/Objects/Towers/TowerObject.h"
#include "Game/Battle/Objects/Towers/TowerSlotObject.h"
#include "Game/Battle/Objects/Weapons/WeaponObject.h"
#include "Game/Battle/OutOfTimeReaper.h"
#include "GameLogic/Battle/BattleConfiguration.h"
#include "GameLogic/Battle/Simulation/Battles.h"
#include "GameLogic/Battle/Simulation/DataRecorders.h"
#include "GameLogic/Battle/Simulation/PlayerAction.h"
#include "GameLogic/Levels/LevelConfiguration.h"
#include "GameLogic/LogicConfiguration.h"
#include "GameLogic/ProgressionConfiguration.h"
#include "GameLogic/Weapons/WeaponDefinition.h"
#include "PlayedBattle.h"
#include "PreparedBattle.h"
#include "Scripts/Game/ScreenChecks.h"

#include <map>

using namespace Client;
using namespace GameLogic;
using Engine::Vector2;

namespace {

/// Replays the shown battle beside it, and records where everything is.
class Witness final : IBattleSimulationView {
public:
    // Keeps the last two places, because the screen shows monsters on their way from one tick to
    // the next. The dead stay in the map, so that the test can check that they vanish.
    struct Monster final : IMonsterView {
        explicit Monster(Vector2 place) : Before(place), Now(place) { }
        // The old place moves to Before while the new one is stored: going from 2 to 3 leaves
        // Before at 2 and Now at 3.
        void UpdatePosition(FixVector2 place) override { Before = std::exchange(Now, place.ToVector2<Vector2>()); }
        void Die(CauseOfDeath, bool) override { IsAlive = false; }

        Vector2 Before;
        Vector2 Now;
        bool IsAlive = true;
    };
    struct Tower final : ITowerView {
        void UpdateTarget(Suid target, int) override { Target = target; }
        void Shoot() override
        {
            ++Shots;
            // Noted at the moment of the shot, since the tower may get its next target before the
            // test looks.
            LastShotAt = Target;
        }

        Suid Target = NoSuid;
        Suid LastShotAt = NoSuid;
        int Shots = 0;
    };

    // Shares the data with the shown battle, so the actions that the player adds there appear here
    // for the replay.
    Witness(const Ref<BattleData>& data, const Ref<LogicConfiguration>& rules)
        : _data(data), _battle(CreateBattleSimulation(*this, New<IBattleDataRecorder>(), data, rules))
    {
        _battle->Start();
    }

    // Brings the replay to the given tick. From 10 to 12 it performs the actions of tick 10,
    // ticks, performs those of 11, ticks and performs those of 12.
    void CatchUp(int tick)
    {
        // The player may have acted since the last call without a new tick, and that action has to
        // be repeated before the simulation moves on.
        RepeatActions();
        while (_battle->CurrentTick() < tick) {
            _battle->Tick();
            RepeatActions();
        }
    }

    // The simulation holds references to these views. Entries of a std::map stay in place when
    // others are added, and the maps are declared before the simulation, so they outlive it.
    std::map<Suid, Monster> Monsters;
    std::map<Suid, Tower> Towers;
    /// All weapons so far.
    std::vector<Suid> Weapons;

private:
    void RepeatActions()
    {
        // Stops at the first action of another tick, so the actions have to be in the order of
        // their ticks. An action whose tick was missed would hold up the ones after it.
        while (_next < _data->PlayerActions.Count() && _data->PlayerActions[_next]->Tick == _battle->CurrentTick())
            _battle->PerformAction(*_data->PlayerActions[_next++]);
    }
    IMonsterView& CreateMonster(Suid suid, const MonsterDefinition&, FixVector2 place) override
    {
        return Monsters.try_emplace(suid, place.ToVector2<Vector2>()).first->second;
    }
    ITowerView& CreateTower(Suid suid, int, const Ref<const TowerDefinition>&, FixVector2) override
    {
        return Towers[suid];
    }
    IWeaponView& CreateWeapon(Suid suid, const WeaponDefinition& weapon, FixVector2 from, FixVector2 to) override
    {
        Weapons.push_back(suid);
        // Only the id is of interest here, so the view comes from the base class.
        return IBattleSimulationView::CreateWeapon(suid, weapon, from, to);
    }

    const Ref<BattleData> _data;
    const std::unique_ptr<BattleSimulation> _battle;
    int _next = 0;
};

/// Compares what is shown with the simulation.
class ShownBattle : public testing::Test {
protected:
    /// Opens a battle against weak monsters, in which every card of the hand is this one.
    Ref<BattleData> Open(const CardConfigId& card)
    {
        // Changes the game's own rules, which has to happen before the battle is opened. The
        // witness gets the same rules, so both simulations agree.
        for (const auto& [id, level] : Played.Rules()->Progression->MainLevels)
            level->MonsterHealthMultiplier = Fix::Ratio10(2);
        const Ref<BattleData> data = MakeBattle(BattleType::MainLevel, *Played.Rules());
        data->JokerData.JokersEnabled = false;
        // A deck with a single card fills the whole hand with it, so tests can drag any position.
        data->Deck.Cards = {{card, 1}};
        Played.Open(data);
        return data;
    }
    BattleController& Battle() { return Played.Controller(); }
    Vector2 OnScreen(const Engine::Component& thing)
    {
        return Battle().BattleCamera().WorldToScreen(thing.Object().Position()).XY();
    }
    // The angle in degrees, whichever way round: (1, 0) and (0, 2) give 90. Neither vector may
    // have length zero, as the lengths are divided by.
    static float AngleBetween(Vector2 one, Vector2 other)
    {
        const float cosine = (one.X * other.X + one.Y * other.Y) / (one.Length() * other.Length());
        // Rounding can push the cosine of nearly parallel vectors slightly past 1, for which acos
        // has no result.
        return std::acos(std::clamp(cosine, -1.f, 1.f)) * 180 / std::numbers::pi_v<float>;
    }
    static int CountStars(const Engine::SceneObject& thing)
    {
        int count = 0;
        for (const RankStarsUI* stars : thing.GetAllInChildren<RankStarsUI>()) {
            // Stars that are switched off stay in the scene, so only the active ones count.
            for (const auto* star : stars->Object().GetAllInChildren<Engine::SpriteRenderer>())
                count += star->IsActiveAndEnabled();
        }
        return count;
    }

    // Declared before Played, which keeps a reference to it and already loads scenes into it while
    // being constructed.
    Engine::TestWorld World;
    OfflineBattle Played {World};
};

} // namespace

TEST_F(ShownBattle, IsTheOneThatIsFought)
{
    constexpr float SecondsOfDeath = 3;
    const auto data = Open(CardConfigId(TowerConfigId("bow")));
    Witness witness(data, Played.Rules());
    // When each monster was first seen dead but still shown.
    std::map<Suid, float> deaths;
    std::map<Suid, int> shots;
    std::map<Suid, Vector2> arrows;
    int monstersSeen = 0, monstersAhead = 0, shotsSeen = 0, shotsAimed = 0, arrowsSeen = 0, arrowsAhead = 0;
    const auto compare = [&] {
        // This function replaces the frame, so it has to run it. The witness follows afterwards,
        // up to the tick that the screen has reached.
        World.Frame(Played.SecondsPerFrame);
        witness.CatchUp(Battle().Simulation().CurrentTick());
        // Nothing moves while the battle's time stands still, so there is nothing to compare.
        if (!Battle().Time().Ticking() || Battle().Time().DeltaTimeSeconds() <= 0)
            return;
        const float now = Battle().Time().Seconds(), phase = Battle().Time().TickPhase();
        for (const auto& [suid, monster] : witness.Monsters) {
            const auto* const shown = dynamic_cast<MonsterObject*>(Battle().GetObjectBySuid(suid));
            if (!monster.IsAlive) {
                // The first time stays in the map, since try_emplace leaves an existing entry
                // alone. A monster first seen dead at second 12 may be shown until second 15.
                EXPECT_FALSE(shown && now > deaths.try_emplace(suid, now).first->second + SecondsOfDeath);
                continue;
            }
            ASSERT_TRUE(shown && shown->IsActiveAndEnabled());
            // The phase says how far the time is between two ticks, so the figure belongs just as
            // far between the two places.
            const Vector2 place = Vector2::Lerp(monster.Before, monster.Now, phase);
            ASSERT_LT(Vector2::Distance(shown->Object().Position().XY(), place), 0.01f);
            const Engine::SceneObject& figure = shown->MonsterInstance().Object();
            if (const float step = monster.Now.X - monster.Before.X; std::abs(step) > 0.05f) {
                // Figures are drawn facing left.
                monstersAhead += (step > 0) == (figure.Scale().X < 0);
                ++monstersSeen;
            }
        }
        for (const auto& [suid, tower] : witness.Towers) {
            const BattleObject* const target = Battle().GetObjectBySuid(tower.LastShotAt);
            // Goes on only if the tower has shot since the last frame. The new count is stored
            // even if the target is gone, so such a shot is left out and not compared later.
            if (std::exchange(shots[suid], tower.Shots) == tower.Shots || !target)
                continue;
            const auto& shown = *Battle().GetObjectBySuid(suid);
            const Engine::SceneObject& weapon
                = *shown.Object().GetInChildren<Client::Tower>()->RotateTowardsTargetTransforms.at(0);
            // Leads from the weapon to the middle of the target, not to its origin. The weapon
            // points along its own upward axis.
            const Vector2 way = target->Object().Position().XY() + target->CenterOffset - weapon.Position().XY();
            shotsAimed += AngleBetween((weapon.Rotation() * Engine::Vector3(0, 1, 0)).XY(), way) < 10;
            ++shotsSeen;
        }
        for (const Suid suid : witness.Weapons) {
            const auto* const arrow = dynamic_cast<WeaponObject*>(Battle().GetObjectBySuid(suid));
            if (!arrow)
                continue;
            const Vector2 place = arrow->WeaponTransform().Position().XY();
            // A new arrow is entered with its present place, so its first way has length zero and
            // is skipped below.
            const auto [before, isNew] = arrows.try_emplace(suid, place);
            const Vector2 way = place - std::exchange(before->second, place);
            // Very short ways say little about the direction, and AngleBetween cannot take a
            // length of zero.
            if (way.Length() < 0.1f)
                continue;
            // Arrows point along their own x axis. The wide tolerance leaves room for curved
            // flight.
            arrowsAhead
                += AngleBetween((arrow->WeaponTransform().Rotation() * Engine::Vector3(1, 0, 0)).XY(), way) < 50;
            ++arrowsSeen;
        }
    };
    Played.SecondsPerFrame = 1.0 / 30;
    // Set after the battle has opened, so only the fight is compared.
    Played.OnFrame = compare;
    // A failed ASSERT in the comparison leaves just that function, so the fight has to be stopped
    // here.
    Played.FightUntil([&] { return HasFatalFailure() || Battle().Simulation().KillCount() >= 8; });
    // Without enough samples the comparisons of the counts would hold even if nothing had been
    // seen.
    EXPECT_GT(monstersSeen, 200);
    EXPECT_EQ(monstersAhead, monstersSeen) << "Some walk backwards.";
    EXPECT_GT(shotsSeen, 20);
    // Some turn to the next target at once.
    EXPECT_GT(shotsAimed, shotsSeen * 9 / 10);
    EXPECT_GT(arrowsSeen, 50);
    EXPECT_EQ(arrowsAhead, arrowsSeen);
}

TEST_F(ShownBattle, LooksAsItWasDrawn)
{
    // The places below are pixels of a picture of this size.
    World.Part<Engine::Screen>().SetSize({1080, 1920});
    Played.Open(MakeBattle(BattleType::MainLevel, *Played.Rules()));
    // Once the fourth card can be touched, the hand has been dealt. The wait after it lets
    // movements come to rest.
    Played.AwaitTouchable("Battle.Card4");
    Played.RunFor(0.5);
    const Engine::PixelImage picture = Engine::OffscreenWindow(World).Draw();
    KeepPicture(picture, "battle-screen");
    const Place places[] = {
        {"the ground", 329, 923, "#8F6046"},
        {"the upper edge, without a notch", 329, 10, "#A8734D"},
        {"the road", 593, 1450, "#F8E4C2"},
        {"light before the portal", 973, 316, "#A4739B"},
        {"a dangerous place", 619, 722, "#3E2850"},
        {"a heart", 539, 1193, "#F44336"},
        {"energy", 857, 1529, "#36C7F3"},
        {"light between two cards", 539, 1714, "#F7C5A6"},
        {"the level on a card that leans", 224, 1599, "#FFFFFF"},
        {"the edge of a card, in the colour of its damage", 230, 1846, "#45A547"},
    };
    ExpectColors(picture, places);
    ExpectRoomOnEveryDevice(World);
}

// Draws the same scene before a black and a white background. Where tiles leave a gap the
// background shines through, and the two pictures differ.
TEST_F(ShownBattle, LeavesNoGapsBetweenTiles)
{
    auto& screen = World.Part<Engine::Screen>();
    screen.SetSize({1536, 2560});
    Played.Open(MakeBattle(BattleType::MainLevel, *Played.Rules()));
    // The castle and its hearts come first.
    Played.RunFor(3);
    Engine::OffscreenWindow window(World);
    // Allows a difference of up to 2 in each byte.
    const auto isClose = [](int one, int other) { return std::abs(one - other) < 3; };
    for (const Vector2 size : {Vector2(1440, 2560), {1170, 2532}, {1536, 2048}}) {
        screen.SetSize(size);
        // Gives the scene a moment to follow the new size before the two pictures are taken.
        window.Draw(0.1);
        Battle().BattleCamera().SetBackground(Engine::Color::Black);
        const Engine::PixelImage picture = window.Draw();
        Battle().BattleCamera().SetBackground(Engine::Color::White);
        EXPECT_TRUE(std::ranges::equal(window.Draw().Bytes, picture.Bytes, isClose)) << size.X / size.Y;
    }
}

TEST_F(ShownBattle, TakesFewDrawCalls)
{
    Played.Open(MakeBattle(BattleType::MainLevel, *Played.Rules()));
    Played.FightUntil([&] { return Battle().Simulation().KillCount() >= 3; });
    // Draws before the calls are counted, since the count comes from drawing.
    KeepPicture(Engine::OffscreenWindow(World).Draw(), "fight");
    // About 200 pictures and texts. The number of draw calls depends on which of them share a sheet.
    EXPECT_LE(World.Part<Engine::Painter>().DrawCallCount(), 70);
}

TEST_F(ShownBattle, CastsSpellsWhereTheyAreDropped)
{
    const auto data = Open(CardConfigId(SpellConfigId("firecracker")));
    // About 81 pixels from the middle of the slot, so a spell that snapped to the slot would miss
    // the tolerance of 2 pixels.
    const Vector2 place = Played.PlaceOfSlot(0) + Vector2(70, -40);
    Played.AwaitTouchable("Battle.Card1");
    Played.Press(Played.PlaceOf("Battle.Card1"));
    // The detour over another slot shows that the preview follows the finger and does not stay
    // where it first appeared.
    Played.Move(Played.PlaceOfSlot(1));
    Played.Move(place);
    const auto previews = World.Scenes().FindAll<CardRangePreview>();
    EXPECT_TRUE(std::ranges::any_of(
        previews, [&](const auto* preview) { return Vector2::Distance(OnScreen(*preview), place) < 2; }));
    Played.Release();
    // The action is read below, so the test stops here if there is none.
    ASSERT_EQ(data->PlayerActions.Count(), 1);
    Played.RunUntil([&] { return World.Scenes().Find<SpellObject>(); });
    const auto& spell = *World.Scenes().Find<SpellObject>();
    EXPECT_LT(Vector2::Distance(OnScreen(spell), place), 2);
    // The recorded position is in the world and not on the screen, hence the other unit and the
    // smaller tolerance.
    const Vector2 cast = data->PlayerActions[0].As<UseSpellAction>()->Position.ToVector2<Vector2>();
    EXPECT_LT(Vector2::Distance(spell.Object().Position().XY(), cast), 0.01f);
}

TEST_F(ShownBattle, PreviewsWhatAMergeBrings)
{
    Open(CardConfigId(TowerConfigId("bow")));
    TowerSlotObject& slot = Battle().GetTowerSlotObject(0);
    // Drops the same card on the same slot three times: the first builds a tower with one star,
    // and the next two raise it to two and three.
    for (int stars = 1; stars <= 3; ++stars) {
        Played.AwaitTouchable("Battle.Card1");
        Played.Press(Played.PlaceOf("Battle.Card1"));
        // Passes over another slot first, so that the preview has to move on to this one.
        Played.Move(Played.PlaceOfSlot(1));
        Played.Move(Played.PlaceOfSlot(0));
        EXPECT_EQ(CountStars(slot.Object()), stars);
        EXPECT_TRUE(Played.Shows(stars == 1 ? "Build" : "Merge"));
        Played.Release();
        Played.RunFrame();
        // After the drop the stars of the preview must be gone from the slot, and the tower itself
        // carries them.
        EXPECT_EQ(CountStars(slot.Object()), 0);
        EXPECT_EQ(CountStars(slot.Tower()->Object()), stars);
    }
}

TEST_F(ShownBattle, LetsTheReaperComeNearer)
{
    constexpr int Seconds = 10;
    // The battle lasts 15 seconds, of which the reaper gets 10. Both are set before opening, so
    // that the battle starts with them.
    Played.Rules()->Battle->MaxLevelBattleDurationSeconds = Seconds + 5;
    Played.Rules()->Battle->OutOfTimeReaperDurationSeconds = Seconds;
    Open(CardConfigId(TowerConfigId("bow")));
    const auto& reaper = *World.Scenes().Find<OutOfTimeReaper>();
    const auto fightUntilSecond = [&](int second) {
        // Seconds are turned into ticks, so the test follows the simulation's time and not that of
        // the screen.
        const int tick = second * BattleSimulation::TicksPerSecond;
        Played.FightUntil([&] { return Battle().Simulation().CurrentTick() >= tick; });
    };
    fightUntilSecond(6);
    // The castle is the middle of the world.
    const auto distance = [&] { return reaper.Object().Position().XY().Length(); };
    // Compares the seconds 7 to 14 and so stops before the battle's time is up. With at least half
    // a unit each, the reaper comes more than 4 units nearer in these 8 steps.
    for (int second = 7; second < Seconds + 5; ++second) {
        const float before = distance();
        fightUntilSecond(second);
        EXPECT_LT(distance(), before - 0.5f);
    }
    EXPECT_LT(distance(), 12);
    // Coming nearer is not enough, as the reaper must also be clearly visible by then.
    EXPECT_GT(reaper.Object().GetInChildren<Engine::SpriteRenderer>()->GetColor().A, 0.5f);
}
