#pragma once

#include "StartedGame.h"

namespace Client {

/// A game with its player.
class TouchedGame : public StartedGame {
public:
    using StartedGame::StartedGame;

    GameProgressManager& Player() { return Get<GameProgressManager>(); }
    const GameLogic::GameProgress& Progress() { return Player().CurrentProgress(); }
    /// For what takes long to reach. The server doesn't know of it, so nothing may follow that it is told.
    GameLogic::GameProgress& EditProgress() { return const_cast<GameLogic::GameProgress&>(Progress()); }

    /// Once that counts.
    void PressBackKey()
    {
        RunFor(0.5);
        for (const auto kind : {Engine::InputEvent::Kind::KeyDown, Engine::InputEvent::Kind::KeyUp}) {
            World.Part<Engine::Input>().Post({.What = kind, .Key = Engine::Key::Escape});
            RunFrame();
        }
    }

    /// To the king and the witch.
    void Listen(int pages)
    {
        for (int page = 0; page < pages; ++page) {
            RunUntil([&] { return Find("Story"); });
            Touch("Touch");
        }
        EXPECT_FALSE(Find("Story"));
    }
    /// Does what a lesson asks for: touches the only thing that takes touches, or reads on, which gives true.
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
