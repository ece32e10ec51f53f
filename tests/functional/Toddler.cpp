/*
 * Turns random draws into input events: taps, drags, the back key and pauses of the game. Touch
 * only adds a finger to a list, and Move posts one event for each finger in it, so a touch takes
 * effect only as Move is called frame by frame. Play and TouchWayHome end with LetGo, which lifts
 * all fingers, while RestHand leaves them down.
 */
#include "Toddler.h"

#include "Core/AboveScreens/ForcedInputMask.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Input.h"
#include "Engine/Host/Screen.h"
#include "QorCore/Components/ComponentExtension.h"
#include "WalkingGame.h"

namespace Client {

using Engine::InputEvent;
using Engine::NextFrame;
using Engine::Routine;
using Engine::Vector2;
using Engine::World;

Routine Toddler::Play(double seconds)
{
    // Random touches would hardly ever hit the chest.
    const Engine::Rectangle* const chest = WalkingGame::FindElement("Home.Goal");
    if (chest && Draw(2) == 0)
        Touch(chest->WorldArea().Center());
    const double end = World::Current().Clock().UnscaledTime() + seconds;
    while (World::Current().Clock().UnscaledTime() < end) {
        if (Draw(20) == 0)
            Act();
        Move();
        co_yield NextFrame();
    }
    co_yield LetGo();
}

void Toddler::RestHand()
{
    // A single Move posts the PointerDown of the new finger. Nothing lifts it here, so it rests
    // until Play or TouchWayHome moves it on.
    Touch(Draw(2) == 0 ? AnyPlace() : AnyButton());
    Move();
}

Routine Toddler::TouchWayHome()
{
    Touch(Draw(4) == 0 ? AnyButton() : WayHome());
    co_yield LetGo();
}

static void PressBack()
{
    auto& input = World::Current().Part<Engine::Input>();
    input.Post({.What = InputEvent::Kind::KeyDown, .Key = Engine::Key::Escape});
    input.Post({.What = InputEvent::Kind::KeyUp, .Key = Engine::Key::Escape});
}

static void LeaveTheGame(double seconds)
{
    auto& host = World::Current().Part<Engine::Host>();
    // The clock advances between pause and return, so the game finds on its return that time has
    // passed. The cast below requires the world to run on a TestClock.
    host.SetPaused(true);
    static_cast<Engine::TestClock&>(World::Current().Clock().Source()).Advance(seconds);
    host.SetPaused(false);
    WalkingGame::Current().Game().TakeServerTimeAlong();
}

void Toddler::Act()
{
    // Of 20 equally likely draws, 0 presses back, 1 leaves the game, 2 to 5 drag between places, 6
    // and 7 drag from a button, and the other 12 tap one.
    const int act = Draw(20);
    if (act == 0)
        PressBack();
    else if (act == 1)
        LeaveTheGame(Draw(10) == 0 ? 1000 : Draw(100));
    else if (act <= 5)
        Touch(AnyPlace(), AnyPlace());
    else if (act <= 7)
        Touch(AnyButton(), AnyPlace());
    else
        Touch(AnyButton());
}

Vector2 Toddler::AnyPlace()
{
    const Vector2 size = World::Current().Part<Engine::Screen>().Size();
    const int x = Draw(int(size.X));
    return {float(x), float(Draw(int(size.Y)))};
}

Vector2 Toddler::AnyButton()
{
    const auto* const lesson = World::Current().Scenes().Find<ForcedInputMask>();
    if (lesson && lesson->WhatMayBeTouched())
        return Engine::Rectangle::Of(*lesson->WhatMayBeTouched())->WorldArea().Center();
    std::vector<Vector2> places;
    for (const QorButton* button : World::Current().Scenes().FindAll<QorButton>()) {
        if (button->IsInteractable() && TouchMoment::IsInFront(button->Rectangle()))
            places.push_back(button->Rectangle().WorldArea().Center());
    }
    // Draw divides by its count, so it must not be called with an empty list.
    return places.empty() ? AnyPlace() : places[size_t(Draw(int(places.size())))];
}

Vector2 Toddler::WayHome()
{
    // Touches just the first way that is in front, so getting home through several screens takes
    // several calls.
    for (const char* id : {"Menu.Home", "BattlePause.Flee", "Dialog.Close", "Activity.Close", "Battle.Pause"}) {
        const Engine::Rectangle* const way = WalkingGame::FindElement(id);
        if (way && TouchMoment::IsInFront(*way))
            return way->WorldArea().Center();
    }
    return AnyButton();
}

void Toddler::Touch(Vector2 from, Vector2 to)
{
    // Nine of ten fingers get 2 to 11 frames, the tenth 2 to 201. At least 2 leaves room for a
    // move between down and up, and keeps the division in Move away from zero.
    const int frames = 2 + Draw(Draw(10) == 0 ? 200 : 10);
    _fingers.push_back({World::Current().Part<Engine::Input>().NewPointer(), from, to, frames});
}

void Toddler::Move()
{
    auto& input = World::Current().Part<Engine::Input>();
    for (Finger& finger : _fingers) {
        const auto what = finger.Frame == 0 ? InputEvent::Kind::PointerDown
            : finger.Frame == finger.Frames ? InputEvent::Kind::PointerUp
                                            : InputEvent::Kind::PointerMove;
        const Vector2 place = finger.From + (finger.To - finger.From) * (float(finger.Frame) / float(finger.Frames));
        input.Post({.What = what, .Pointer = finger.Number, .Position = place});
        ++finger.Frame;
    }
    // Frame runs from 0 to Frames inclusive, so a finger with 2 frames posts down, a move at half
    // way, and up, and is then dropped.
    std::erase_if(_fingers, [](const Finger& finger) { return finger.Frame > finger.Frames; });
}

Routine Toddler::LetGo()
{
    while (!_fingers.empty()) {
        Move();
        co_yield NextFrame();
    }
}

} // namespace Client
