#pragma once

#include "StartedGame.h"

namespace Client {

/// A game with its player.
class TouchedGame : public StartedGame {
public:
    using StartedGame::StartedGame;

    GameProgressManager& Player() { return Get<GameProgressManager>(); }
    const GameLogic::GameProgress& Progress() { return Player().CurrentProgress(); }
    /// For states that take long to reach. The server doesn't know of the change, so no operation may follow.
    GameLogic::GameProgress& EditProgress() { return const_cast<GameLogic::GameProgress&>(Progress()); }

    /// As soon as the game accepts it.
    void PressBackKey()
    {
        RunFor(0.5);
        for (const auto kind : {Engine::InputEvent::Kind::KeyDown, Engine::InputEvent::Kind::KeyUp}) {
            World.Part<Engine::Input>().Post({.What = kind, .Key = Engine::Key::Escape});
            RunFrame();
        }
    }

    /// Taps through the pages of a story.
    void Listen(int pages)
    {
        for (int page = 0; page < pages; ++page) {
            RunUntil([&] { return Find("Story"); });
            Touch("Touch");
        }
        EXPECT_FALSE(Find("Story"));
    }
    /// Does what a lesson asks for: touches the only element that accepts touches, or turns the page of a story, which
    /// returns true.
    bool Obey()
    {
        const auto findTarget = [this]() -> Engine::Rectangle* {
            const auto* const mask = World.Scenes().Find<ForcedInputMask>();
            Engine::SceneObject* const target = mask ? mask->WhatMayBeTouched() : nullptr;
            return target ? Engine::Rectangle::Of(*target) : nullptr;
        };
        RunUntil([&] { return findTarget() || Find("Story"); });
        const bool isTold = !findTarget();
        if (isTold)
            Touch("Touch");
        else
            Touch(findTarget);
        return isTold;
    }
};

} // namespace Client
