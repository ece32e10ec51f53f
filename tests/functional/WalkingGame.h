#pragma once

#include "Debug/AutomaticTesting/AutomaticTestManager.h"
#include "Scripts/Core/StartedGame.h"
#include "Walk.h"

#include <map>

namespace Client {

/// What a game program is told about a walk.
struct WalkOptions {
    std::string Name;
    std::string DataFolder;
    int ServerPort = 0;
    std::string ServerPin;
    Engine::Vector2 ScreenSize;
    /// What holes and round corners take at the upper and the lower edge.
    Engine::Vector2 Margins;
    /// Where to leave pictures, or empty.
    std::string PictureFolder;

    explicit WalkOptions(const std::vector<std::string>& arguments);
    WalkOptions() = default;
    std::vector<std::string> ToArguments() const;
};

/// The game of a program that plays one walk. Time passes only while the walk waits for the game.
class WalkingGame {
public:
    explicit WalkingGame(WalkOptions options);
    ~WalkingGame();

    /// Nothing for a success, else what went wrong.
    std::string Play();

    static WalkingGame& Current() { return *_current; }
    StartedGame& Game() { return _game; }

    /// What a finger can reach under that name, counted from 0; null when there is none.
    static const Engine::Rectangle* FindElement(const std::string& id, int number = 0);

    /// Once this frame is over.
    void OrderPicture(const std::string& name) { _orderedPicture = name; }

private:
    void Listen(const Walk& walk);
    void SavePicture(const std::string& name);
    void ReadTexts(const std::string& place);

    static WalkingGame* _current;

    WalkOptions _options;
    std::string _orderedPicture;
    int _pictureCount = 0;

    // The game tells these what happens, also while it ends after a failure. So it goes first.

    Support::Ref<TestMethodDefinition> _walk;
    std::optional<TestResult> _result;
    std::string _unexpectedError;
    /// Texts that players can't read well, and the picture that shows each.
    std::map<std::string, std::string> _unreadable;
    StartedGame _game;
};

} // namespace Client
