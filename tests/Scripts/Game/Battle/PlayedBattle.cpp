/*
 * Plays a battle by sending pointer events to a headless world and running frames until something
 * has happened. Finger movements go through Post, which runs one frame for each event, and waiting
 * goes through RunUntil. Both end in RunFrame, so a function in OnFrame gets hold of all these
 * frames. FightUntil joins the two into a simple player, and OfflineBattle builds the world in
 * which a battle can be opened without a server.
 */
#include "PlayedBattle.h"

#include "CommonUI/ActionIds.h"
#include "Configuration/ConfigurationManager.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Screens/ActivityManager.h"
#include "Core/Start/Boot.h"
#include "Engine/Host/Screen.h"
#include "Game/Battle/BattleActivity.h"
#include "Game/Battle/BattleController.h"
#include "Game/Battle/HordeBattleResultDialog.h"
#include "Game/Battle/LevelBattleResultDialog.h"
#include "Game/Battle/Objects/Towers/TowerSlotObject.h"
#include "Game/Battle/PvpBattleResultDialog.h"
#include "GameLogic/Battle/BattlingState.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "GameLogic/GameProgress.h"
#include "QorCore/Components/Registry.h"
#include "QorCore/Language/Language.h"
#include "QorCore/UI/QorTextUI.h"
#include "Scripts/Core/TouchMoment.h"

namespace Client {

using Engine::Vector2;
using Kind = Engine::InputEvent::Kind;

ActivityManager& PlayedBattle::Screens() const
{
    return *_world.Scenes().Find<ActivityManager>();
}

// To be called only while the scene of a battle is loaded. IsOnTop looks for the controller itself
// and can be asked at other times.
BattleController& PlayedBattle::Controller() const
{
    return *_world.Scenes().Find<BattleController>();
}

bool PlayedBattle::IsOnTop() const
{
    // The cast gives null when something other than a battle is on top, and the answer is then no.
    const auto* const battle = dynamic_cast<BattleActivity*>(Screens().CurrentActivity());
    return battle && battle->Status == ActivityStatus::Active && _world.Scenes().Find<BattleController>();
}

bool PlayedBattle::IsResultShown() const
{
    return Screens().IsDialogActive<LevelBattleResultDialog>() || Screens().IsDialogActive<PvpBattleResultDialog>()
        || Screens().IsDialogActive<HordeBattleResultDialog>();
}

bool PlayedBattle::Shows(const std::string& text) const
{
    const auto texts = _world.Scenes().FindAll<QorCore::QorTextUI>();
    return std::any_of(texts.begin(), texts.end(), [&](const auto* shown) { return shown->Text() == text; });
}

// ---- The finger ----------------------------------------------------------------------------------------------------

Vector2 PlayedBattle::PlaceOf(const std::string& actionId) const
{
    const auto* const element = UniqueActionId::GetAt(actionId);
    if (!element)
        throw std::runtime_error("There is no " + actionId);
    return element->Rectangle().WorldArea().Center();
}

Vector2 PlayedBattle::PlaceOfSlot(int index) const
{
    return Controller().WorldToScreen(Controller().GetTowerSlotObject(index).Object().Position().XY());
}

// Each event gets a frame of its own, so the game sees a press, a move and a release one after the
// other and not at once.
void PlayedBattle::Post(Kind what, Vector2 place)
{
    // Release has no place of its own and lifts the finger where it was last.
    _place = place;
    _world.Part<Engine::Input>().Post({.What = what, .Pointer = _finger, .Position = place});
    RunFrame();
}

void PlayedBattle::Press(Vector2 place)
{
    // Each touch is a new pointer. Move and Release go on with it until the next press.
    _finger = _world.Part<Engine::Input>().NewPointer();
    Post(Kind::PointerDown, place);
}

void PlayedBattle::Move(Vector2 place)
{
    Post(Kind::PointerMove, place);
}

void PlayedBattle::Release()
{
    Post(Kind::PointerUp, _place);
}

void PlayedBattle::AwaitTouchable(const std::string& actionId)
{
    constexpr double Patience = 60;
    // Unscaled time goes on even when the game's time is stopped. At 60 frames a second this is
    // about 3600 frames, so this error with its reason comes long before RunUntil gives up.
    const double end = _world.Clock().UnscaledTime() + Patience;
    // Lives outside the condition, so it lasts from frame to frame and can name the obstacle when
    // time is up.
    TouchMoment moment;
    RunUntil([&] {
        if (_world.Clock().UnscaledTime() > end)
            throw std::runtime_error("Nobody can touch " + actionId + ": " + moment.Obstacle());
        // Looked up again in each frame, as the element may appear only while waiting.
        const auto* const element = UniqueActionId::GetAt(actionId);
        return moment.IsNow(element ? &element->Rectangle() : nullptr);
    });
}

void PlayedBattle::Touch(const std::string& actionId)
{
    AwaitTouchable(actionId);
    // The place is read after the wait, since the element may have moved until then.
    Press(PlaceOf(actionId));
    Release();
}

void PlayedBattle::Drag(int card, const std::function<Vector2()>& target)
{
    constexpr int Steps = 3;
    // Cards are counted from 0 here but from 1 in their ids, so card 0 is "Battle.Card1".
    const std::string cardId = "Battle.Card" + std::to_string(card + 1);
    AwaitTouchable(cardId);
    const Vector2 from = PlaceOf(cardId);
    Press(from);
    // The card is lifted, and shows where it can go.
    Move(from + Vector2(0, 100));
    // Goes to one third, two thirds and then exactly the target. The target is asked for at each
    // step, because it may move or appear only once the card is lifted.
    for (int step = 1; step <= Steps; ++step)
        Move(Vector2::Lerp(from, target(), float(step) / Steps));
    Release();
}

// ---- Time ----------------------------------------------------------------------------------------------------------

void PlayedBattle::RunFrame()
{
    // The function has to run the world's frame itself. Otherwise the clock stands still, and
    // waiting ends only with the error of RunUntil.
    if (OnFrame)
        OnFrame();
    else
        _world.Frame(SecondsPerFrame);
}

void PlayedBattle::RunUntil(const std::function<bool()>& condition)
{
    constexpr int ManyFrames = 100'000;
    // The condition is checked first, so no frame runs if it already holds. The limit is about 28
    // minutes of play at 60 frames a second.
    for (int frame = 0; !condition(); ++frame) {
        if (frame == ManyFrames) {
            const std::string top = Screens().Started() ? Screens().CurrentActivity()->ActivityName() : "nothing";
            throw std::runtime_error("The condition never came true. On top: " + top);
        }
        RunFrame();
    }
}

void PlayedBattle::RunFor(double seconds)
{
    const double end = _world.Clock().UnscaledTime() + seconds;
    RunUntil([&] { return _world.Clock().UnscaledTime() >= end; });
}

// Has no limit of frames like RunUntil, so the condition must be one that the fight brings about.
// It is checked between drags, not during them.
void PlayedBattle::FightUntil(const std::function<bool()>& condition)
{
    constexpr int TurnsBetweenDiscards = 5;
    while (!condition()) {
        const GameLogic::BattleSimulation& battle = Controller().Simulation();
        // Without full energy, or after the end, there is nothing to drag, and time just passes.
        if (!battle.EnergyFull() || battle.IsOver()) {
            RunFrame();
            continue;
        }
        ++_turns;
        // The count of turns goes on over several calls. With 4 cards and 5 slots, turn 6 would
        // drag card 2 to slot 1, while turn 5 discards the hand.
        Drag(_turns % battle.CardsInHand().Count(), [&] {
            return _turns % TurnsBetweenDiscards == 0 ? PlaceOf("Battle.Discard")
                                                      : PlaceOfSlot(_turns % battle.TowerSlots().Count());
        });
    }
}

// ---- Without a server ----------------------------------------------------------------------------------------------

OfflineBattle::OfflineBattle(Engine::HeadlessWorld& world) : PlayedBattle(world)
{
    world.Part<Engine::Screen>().SetSize({1080, 2160});
    world.UseContent();
    QorCore::Language::Load(QorCore::LanguageType::English);
    // A small scene with just the registry, a player who has won 24 levels and the canvas, in
    // place of the game's start.
    world.AddFile("Scripts/PlayedBattle.tree",
        "Registry + Registry components=[Player Screens :Configuration/ConfigurationManager]\n"
        "Player :offline-player levelsWon=24 allCards=true\n"
        "Persistent\n"
        "Canvas :overlay/main-canvas\n");
    world.Scenes().SetList({"Scripts/PlayedBattle"});
    world.Scenes().Load(0);
    RunFrame();
    // The small scene is loaded by now. From here on the game finds its own scenes in the list.
    world.Scenes().SetList(Boot::Scenes());
    Screens().InitializeOverlay();
}

const Support::Ref<GameLogic::LogicConfiguration>& OfflineBattle::Rules() const
{
    // These are the rules that the game itself uses, so a test can change them before it opens a
    // battle.
    return QorCore::Registry::Instance().Get<ConfigurationManager>().LogicConfiguration();
}

void OfflineBattle::Open(const Support::Ref<GameLogic::BattleData>& battle)
{
    // The result looks for the battle in the player's progress.
    const auto& progress = QorCore::Registry::Instance().Get<GameProgressManager>().CurrentProgress();
    // The progress hands out its state as constant, hence the cast. It must hold the battle before
    // the screen starts.
    const_cast<GameLogic::BattlingState&>(*progress.BattlingState).BattleData = battle;
    Screens().StartBattleActivity(battle);
    // The order matters: the controller may be asked only once IsOnTop has found it.
    RunUntil([&] { return IsOnTop() && Controller().Simulation().Started(); });
}

} // namespace Client
