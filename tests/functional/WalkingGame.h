#pragma once

#include "Debug/AutomaticTesting/AutomaticTestManager.h"
#include "Scripts/Core/StartedGame.h"
#include "Walk.h"

#include <map>

namespace Client {

/// The options with which a game program plays a walk.
struct WalkOptions {
    std::string Name;
    std::string DataFolder;
    int ServerPort = 0;
    std::string ServerPin;
    Engine::Vector2 ScreenSize;
    /// The unsafe areas at the upper and the lower edge.
    Engine::Vector2 Margins;
    /// The folder for pictures, or empty.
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

    /// Returns the failure, or an empty text.
    std::string Play();

    static WalkingGame& Current() { return *_current; }
    StartedGame& Game() { return _game; }

    /// The reachable element of that name, counted from 0; null when there is none.
    static const Engine::Rectangle* FindElement(const std::string& id, int number = 0);

    /// Saves a picture at the end of this frame.
    void OrderPicture(const std::string& name) { _orderedPicture = name; }

private:
    void Listen(const Walk& walk);
    void SavePicture(const std::string& name);
    void ReadTexts(const std::string& place);

    static WalkingGame* _current;

    WalkOptions _options;
    std::string _orderedPicture;
    int _pictureCount = 0;

    // The game uses these until its end, so it must be destroyed first.

    Support::Ref<TestMethodDefinition> _walk;
    std::optional<TestResult> _result;
    std::string _unexpectedError;
    /// Texts that are hard to read, each with its picture.
    std::map<std::string, std::string> _unreadable;
    StartedGame _game;
};

} // namespace Client
