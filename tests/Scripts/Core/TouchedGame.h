#pragma once

#include "StartedGame.h"

namespace Client {

/// A game whose player touches what he sees.
class TouchedGame : public StartedGame {
public:
    using StartedGame::StartedGame;

    GameProgressManager& Player() { return Get<GameProgressManager>(); }
    const GameLogic::GameProgress& Progress() { return Player().CurrentProgress(); }

    Engine::SceneObject* Find(const std::string& name)
    {
        Engine::SceneObject* const canvas = World.Scenes().FindObject("Canvas");
        return canvas ? FindSeen(*canvas, name) : nullptr;
    }
    /// As soon as it is there and takes touches.
    void Touch(const std::string& name)
    {
        RunUntil([&] { return Find(name); });
        RunFor(0.6);
        Engine::Finger(World).Tap(Engine::Rectangle::Of(*Find(name))->WorldArea().Center());
        RunFor(0.1);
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
    template <typename T> void Await()
    {
        RunUntil([&] { return IsOnTop<T>(); });
    }
    template <typename T> void AwaitDialog()
    {
        RunUntil([&] {
            auto* const screens = World.Scenes().Find<ActivityManager>();
            return screens && screens->IsDialogActive<T>();
        });
    }

private:
    static Engine::SceneObject* FindSeen(const Engine::SceneObject& parent, const std::string& name)
    {
        for (int i = parent.ChildCount() - 1; i >= 0; --i) {
            Engine::SceneObject& child = parent.Child(i);
            if (!child.IsActive())
                continue;
            if (child.Name() == name)
                return &child;
            if (Engine::SceneObject* const found = FindSeen(child, name))
                return found;
        }
        return nullptr;
    }
};

} // namespace Client
