/*
 * Runs one walk against one game in this process and tells how it went. Play alternates between
 * frames of the game and the walk's own code, and gathers log errors, ordered pictures and
 * unreadable texts on the way. The steps of Walk become conditions, actions and routines for the
 * main thread, where Player and its helpers post input events over several frames. They find the
 * running game through WalkingGame::Current. Requests about the server, the link or a second
 * player go out as lines on standard output, with answers on standard input.
 */
#include "WalkingGame.h"

#include "CommonUI/ActionIds.h"
#include "Core/Conductor.h"
#include "Core/Dialogs/SimpleDialog.h"
#include "Core/Logging/Logging.h"
#include "Core/Progress/GameProgressManager.h"
#include "Core/Start/LocalPlatform.h"
#include "DeafSpots.h"
#include "Game/Battle/BattleController.h"
#include "GameLogic/Battle/Simulation/BattleSimulation.h"
#include "Scripts/CommonUI/SpokenLanguage.h"
#include "Scripts/CommonUI/UnreadableTexts.h"

#include <algorithm>
#include <csignal>
#include <dlfcn.h>
#include <iostream>
#include <unistd.h>

/// Known to the sanitizers; absent in builds without them.
extern "C" void __sanitizer_symbolize_pc(void* place, const char* format, char* text, size_t size)
    __attribute__((weak));

namespace Client {

using Engine::NextFrame;
using Engine::Routine;
using Engine::Vector2;
using Support::QorLogLevel;

// ---- The options ---------------------------------------------------------------------------------------------------

std::vector<std::string> WalkOptions::ToArguments() const
{
    // The constructor below reads these by position, so both must change together. It throws if an
    // argument is missing or a number can't be read.
    return {Name, DataFolder, std::to_string(ServerPort), ServerPin, std::to_string(ScreenSize.X),
        std::to_string(ScreenSize.Y), std::to_string(Margins.X), std::to_string(Margins.Y), PictureFolder};
}

WalkOptions::WalkOptions(const std::vector<std::string>& arguments)
    : Name(arguments.at(0)),
      DataFolder(arguments.at(1)),
      ServerPort(std::stoi(arguments.at(2))),
      ServerPin(arguments.at(3)),
      ScreenSize {std::stof(arguments.at(4)), std::stof(arguments.at(5))},
      Margins {std::stof(arguments.at(6)), std::stof(arguments.at(7))},
      PictureFolder(arguments.at(8))
{
}

// ---- The game ------------------------------------------------------------------------------------------------------

WalkingGame* WalkingGame::_current = nullptr;

// The parameter is moved from at once, so everything else reads _options, which must be declared
// before _walk and _game to be initialized first.
WalkingGame::WalkingGame(WalkOptions options)
    : _options(std::move(options)),
      _walk(AutomaticTests::Make(_options.Name)),
      _game(Engine::DataFolder(_options.DataFolder), _options.ServerPort, _options.ServerPin, _options.ScreenSize)
{
    _current = this;
    if (dynamic_cast<const Walk&>(*_walk->Test).HasStore())
        UseLocalPlatform(_game.World);
    const Vector2 margins = _options.Margins;
    // Both margins are vertical, not a horizontal and a vertical one. With a screen of 1000 by
    // 2000 and margins of 100 and 50, the area starts at 50 and is 1850 high.
    _game.World.Part<Engine::Screen>().SetSafeArea(
        Engine::Rect {{0, margins.Y}, _options.ScreenSize - Vector2 {0, margins.X + margins.Y}});
    // Without pictures, the texts take as much room as in other languages.
    const char* const language = getenv("TEXTS");
    SpeakLanguage(_game.World, language ? language : _options.PictureFolder.empty() ? "Longer" : "English");
}

WalkingGame::~WalkingGame()
{
    _current = nullptr;
}

/// Stack traces only count the bytes of the program: "at FunctionalTests+49604675".
static std::string NameLinesOfCode(std::string text)
{
    constexpr std::string_view Program = "FunctionalTests+";
    Dl_info program {};
    // The weak function is null in builds without sanitizers, and the trace then keeps its plain
    // numbers. Otherwise dladdr tells where the program was loaded, to which the counts are
    // relative.
    if (!__sanitizer_symbolize_pc || !dladdr(reinterpret_cast<void*>(&NameLinesOfCode), &program))
        return text;
    for (size_t place = text.find(Program); place != std::string::npos; place = text.find(Program, place + 1)) {
        const size_t end = text.find('\n', place);
        const long long count = std::atoll(text.c_str() + place + Program.size());
        // The names come one after another, each with its own zero at the end. Two bytes of the
        // zeroed buffer are held back, so even a cut-off list ends with an empty text and the loop
        // below stops.
        char lines[4096] {};
        // The return address is behind the call.
        __sanitizer_symbolize_pc(static_cast<char*>(program.dli_fbase) + count - 1, "%f %S", lines, sizeof lines - 2);
        std::string names = lines;
        // The functions into which it was inlined follow, up to an empty line.
        for (const char* next = lines + names.size() + 1; *next; next += strlen(next) + 1)
            names += std::string("\n  at ") + next;
        text.replace(place, end - place, names);
    }
    return text;
}

std::string WalkingGame::Play()
{
    _game.RunUntil([&] { return _game.World.Scenes().Find<Conductor>(); });
    Listen(dynamic_cast<Walk&>(*_walk->Test));
    // The set-up has no progress to prepare yet.
    AutomaticTestManager::StartAutomaticTesting(
        _walk, [this](const TestResult& told) { _result = told; }, nullptr, true);
    auto& manager = AutomaticTestManager::InitializeForEditor();
    while (!_result) {
        // The listener only stores the message, and it is logged here between frames. An error
        // from before the test runs waits until then, and the exchange empties the store so that
        // it is logged once.
        if (!_unexpectedError.empty() && manager.TestRunning())
            Engine::Log::Error(std::exchange(_unexpectedError, ""));
        // No frame runs while the walk's own code is busy, so the game stands still between two
        // steps of the walk.
        if (manager.IsTestThinking())
            usleep(100);
        else
            _game.RunFrame();
        // A step of the walk only orders a picture, in the middle of a frame. It is taken here,
        // once that frame is complete, and the texts are read in the same state.
        if (!_orderedPicture.empty()) {
            SavePicture(_orderedPicture);
            ReadTexts(std::exchange(_orderedPicture, ""));
        }
    }
    // An empty answer means success, so unreadable texts turn even a walk that reached its end
    // into a failure.
    if (_result->TestStatus == TestStatus::Success) {
        std::string faults;
        for (const auto& [fault, place] : _unreadable)
            faults += "\n" + place + ": " + fault;
        return faults.empty() ? "" : "Texts that nobody can read:" + faults;
    }
    // The place in the walk that made the last call. This is why the steps of Walk pass their
    // Where on: without it, the report would point into this code.
    const Walk::Where place = manager.LastCall().Test;
    const std::string failure = NameLinesOfCode(Support::FailureText(_result->Exception)) + "\nAt " + place.file_name()
        + ":" + std::to_string(place.line()) + ", with " + _game.Top() + " on top";
    SavePicture("failure");
    // The errors were reported already.
    _game.World.TakeErrors();
    return failure;
}

void WalkingGame::Listen(const Walk& walk)
{
    // The walk is captured by reference and its list is read anew for each message, so
    // ExpectErrors also works in the middle of a walk. A message is expected if it contains one of
    // the parts anywhere.
    _game.Get<Logging>().OnQorLogProcessed.Subscribe(
        [this, &walk](const std::string& message, const std::string&, QorLogLevel level) {
            const bool isExpected = std::any_of(walk._expectedErrors.begin(), walk._expectedErrors.end(),
                [&](const std::string& part) { return message.find(part) != std::string::npos; });
            if ((level == QorLogLevel::Error || level == QorLogLevel::Exception) && !isExpected)
                _unexpectedError = "The log has an unexpected error: " + message;
        });
}

void WalkingGame::SavePicture(const std::string& name)
{
    // Draws even if no file is wanted, so the texts are read after a drawing in both cases.
    if (_options.PictureFolder.empty())
        return _game.Draw();
    // Numbers below 10 get a leading zero, as in "07" before "12", so that the files sort in the
    // order of the walk.
    const std::string number = std::to_string(++_pictureCount);
    _game.SavePicture(_options.PictureFolder + "/" + (number.size() < 2 ? "0" : "") + number + " " + name + ".png");
}

void WalkingGame::ReadTexts(const std::string& place)
{
    for (const std::string& fault : FindUnreadableTexts(_game.World))
        _unreadable.emplace(fault, place);
}

const Engine::Rectangle* WalkingGame::FindElement(const std::string& id, int number)
{
    // A unique element is returned even if it is covered, and the number is ignored. Callers who
    // care check with TouchMoment.
    if (const UniqueActionId* const found = UniqueActionId::GetAt(id))
        return &found->Rectangle();
    // Entries of long lists can be out of sight, and a dialog can cover another one's close button.
    for (int i = 0; const DynamicActionId* const found = DynamicActionId::GetAt(id, i); ++i) {
        // Counts only the entries in front, as the number is not lowered for the others. If entry
        // 0 is covered and 1 and 2 are in front, number 0 finds entry 1 and number 1 finds entry
        // 2.
        if (TouchMoment::IsInFront(found->Rectangle()) && number-- == 0)
            return &found->Rectangle();
    }
    return nullptr;
}

// ---- The finger ----------------------------------------------------------------------------------------------------

namespace {

/// Touches the screen as a player does.
class Player final : public GameWrapper {
public:
    using GameWrapper::GameWrapper;
    using Finder = std::function<const Engine::Rectangle*()>;

    // Takes its parameters by value, since a routine goes on after its caller's arguments are
    // gone. If the battle ends before the card can be touched, it returns without a drag and
    // without an error.
    static Routine DragRoutine(std::string id, std::function<Vector2()> target)
    {
        constexpr double Seconds = 0.3;
        // Rounds down: frames of 0.04 seconds give 0.3 / 0.04 = 7.5, so 7 steps. With frames
        // longer than 0.3 seconds there are none, and the finger goes straight from down to up.
        const int frames = int(Seconds / WalkingGame::Current().Game().FrameLength);
        Vector2 place;
        const Finder find = [id] { return WalkingGame::FindElement(id, 0); };
        co_yield Reach(id, find, &place, IsBattleOver);
        if (IsBattleOver())
            co_return;
        const int finger = Press(place);
        co_yield NextFrame();
        for (int frame = 1; frame <= frames; ++frame) {
            // The target is computed anew in each frame, so the finger follows one that moves and
            // is exactly on it in the last step.
            Post(InputEvent::Kind::PointerMove, finger, place + (target() - place) * (float(frame) / float(frames)));
            co_yield NextFrame();
        }
        // The finger stays down while it moves.
        for (int frame = 0; frame < frames; ++frame)
            co_yield NextFrame();
        Post(InputEvent::Kind::PointerUp, finger, target());
        co_yield NextFrame();
    }

    static Routine ObeyRoutine()
    {
        // Without a mask the finder returns null, so the tap waits for a lesson to appear until
        // the patience of Reach ends.
        return TapRoutine("what the lesson is about", []() -> const Engine::Rectangle* {
            const auto* const mask = Engine::World::Current().Scenes().Find<ForcedInputMask>();
            const Engine::SceneObject* const target = mask ? mask->WhatMayBeTouched() : nullptr;
            return target ? Engine::Rectangle::Of(*target) : nullptr;
        });
    }

private:
    using InputEvent = Engine::InputEvent;

    Routine TouchRoutine(std::string id, std::optional<int> number) override
    {
        return TapRoutine(id + (number ? " " + std::to_string(*number) : ""),
            [id, number] { return WalkingGame::FindElement(id, number.value_or(0)); });
    }

    static Routine TapRoutine(std::string name, Finder find)
    {
        Vector2 place;
        co_yield Reach(name, find, &place);
        const int finger = Press(place);
        co_yield NextFrame();
        // Down and up are a frame apart, so the game sees the finger resting on the element before
        // it lifts.
        Post(InputEvent::Kind::PointerUp, finger, place);
        co_yield NextFrame();
    }

    /// Whether the battle ended before a card could be touched.
    static bool IsBattleOver()
    {
        const auto* const battle = Engine::World::Current().Scenes().Find<BattleController>();
        return battle && battle->Simulation().IsOver();
    }

    // Asks the finder again in each frame, as the element may appear, move or vanish meanwhile.
    // The deadline is in real time, so the length of a frame doesn't change it. When it gives up
    // as pointless, the place stays unset, and the caller has to check the same condition before
    // using it.
    static Routine Reach(std::string name, Finder find, Vector2* place, bool (*isPointless)() = nullptr)
    {
        const double deadline = Engine::World::Current().Clock().RealTime() + Patience;
        TouchMoment moment;
        while (!moment.IsNow(find())) {
            if (isPointless && isPointless())
                co_return;
            if (Engine::World::Current().Clock().RealTime() > deadline)
                throw TestException("Nobody can touch " + name + ": " + moment.Obstacle());
            co_yield NextFrame();
        }
        *place = moment.Place();
    }

    static int Press(Vector2 place)
    {
        const int finger = Engine::World::Current().Part<Engine::Input>().NewPointer();
        Post(InputEvent::Kind::PointerDown, finger, place);
        return finger;
    }
    static void Post(InputEvent::Kind what, int finger, Vector2 place)
    {
        Engine::World::Current().Part<Engine::Input>().Post({.What = what, .Pointer = finger, .Position = place});
    }
};

Routine TouchCorner()
{
    auto& input = Engine::World::Current().Part<Engine::Input>();
    // One event serves for down and up, so both have the same pointer and place. A dialog that
    // covers this corner can't be closed this way.
    Engine::InputEvent event {
        .What = Engine::InputEvent::Kind::PointerDown, .Pointer = input.NewPointer(), .Position = {5, 5}};
    input.Post(event);
    co_yield NextFrame();
    event.What = Engine::InputEvent::Kind::PointerUp;
    input.Post(event);
    co_yield NextFrame();
}

Routine TypeText(std::string text)
{
    auto& input = Engine::World::Current().Part<Engine::Input>();
    input.Post({.What = Engine::InputEvent::Kind::Text, .Text = std::move(text)});
    co_yield NextFrame();
}

Routine PressBack()
{
    auto& input = Engine::World::Current().Part<Engine::Input>();
    input.Post({.What = Engine::InputEvent::Kind::KeyDown, .Key = Engine::Key::Escape});
    co_yield NextFrame();
    input.Post({.What = Engine::InputEvent::Kind::KeyUp, .Key = Engine::Key::Escape});
    co_yield NextFrame();
}

} // namespace

// ---- The walk ------------------------------------------------------------------------------------------------------

std::unique_ptr<GameWrapper> Walk::MakeGame(AutomaticTestManager& testManager)
{
    // Makes Game a Player, so that its touches go through TouchRoutine and thus through input
    // events.
    return std::make_unique<Player>(testManager);
}

void Walk::WaitUntilOnTop(bool (*isOnTop)(), const std::string& name, Where where)
{
    Game->WaitForCondition(isOnTop, name + " to be on top", where);
    SavePicture(name, where);
    // Runs after SavePicture, which waits a second, so the screen has had time to settle. The
    // exception is thrown on the main thread.
    const auto check = [] {
        if (const std::string spot = FindDeafSpot(); !spot.empty())
            throw TestException(spot);
    };
    Do(check, where);
}

void Walk::SavePicture(const std::string& name, Where where)
{
    // Rewards have arrived by then.
    Game->WaitForSeconds(1, where);
    Game->RunOnMainThread([name] { WalkingGame::Current().OrderPicture(name); }, where);
}

void Walk::Do(std::function<void()> action, Where where)
{
    Game->RunOnMainThread(std::move(action), where);
}

void Walk::Do(Routine routine, Where where)
{
    Game->RunTaskOnMainThread(std::move(routine), where);
}

void Walk::Drag(const std::string& id, std::function<Vector2()> target, Where where)
{
    Game->RunTaskOnMainThread(Player::DragRoutine(id, std::move(target)), where);
}

void Walk::TouchBeside(Where where)
{
    Game->RunTaskOnMainThread(TouchCorner(), where);
}

void Walk::Type(const std::string& text, Where where)
{
    Game->RunTaskOnMainThread(TypeText(text), where);
}

void Walk::PressBackKey(Where where)
{
    // While an action waits for the server, the back key leaves the game.
    const auto isFree = [] { return WalkingGame::Current().Game().Get<GameProgressManager>().CanModifyProgress(); };
    Game->WaitForCondition(isFree, "the back key to lead back", where);
    Game->RunTaskOnMainThread(PressBack(), where);
}

void Walk::Listen(int pages, Where where)
{
    for (int page = 0; page < pages; ++page)
        Game->DismissForcedInput(where);
}

void Walk::Obey(Where where)
{
    Game->RunTaskOnMainThread(Player::ObeyRoutine(), where);
}

void Walk::SetFrameLength(double seconds, Where where)
{
    // Also changes how many steps a later drag takes, as DragRoutine derives them from this
    // length.
    Game->RunOnMainThread([seconds] { WalkingGame::Current().Game().FrameLength = seconds; }, where);
}

static std::string AskOutside(const std::string& what)
{
    // One line out and one line back. The flush by endl matters, as the other side must see the
    // request before it can answer, and this call blocks until it does.
    std::cout << what << std::endl;
    std::string answer;
    std::getline(std::cin, answer);
    return answer;
}

void Walk::Ask(const std::string& what, Where where)
{
    // Any answer but "ok" is the reason for the failure and becomes its message.
    if (const std::string answer = AskOutside(what); answer != "ok")
        Game->Fail(answer, where);
}

void Walk::Meet(Where where)
{
    // The count goes along, as in "meet 2" for the second call, so both walks have to call Meet in
    // the same places.
    ++_meetingCount;
    // The game runs on meanwhile, or the server would close the idle connection.
    while (AskOutside("meet " + std::to_string(_meetingCount)) == "wait")
        Game->WaitForSeconds(0.5f, where);
}

void Walk::LoseLink(Where where)
{
    CutLink(where);
    Reach<SimpleDialog>(where);
    // The link must be back before the answer is touched, or the new try would run into the same
    // dialog.
    MendLink(where);
    Game->Touch("SimpleDialog.Answer", where);
}

void Walk::Die(Where where)
{
    // The kill below leaves no time to report anything, so earlier failed expectations have to
    // stop the walk here, before "done" is sent.
    Game->Assert(!testing::UnitTest::GetInstance()->Failed(), where);
    Ask("done", where);
    kill(getpid(), SIGKILL);
    // kill may return as far as the compiler knows, and a [[noreturn]] function must not.
    std::abort();
}

} // namespace Client
