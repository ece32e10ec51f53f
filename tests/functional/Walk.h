#pragma once

#include "Core/Dialogs/AbstractDialog.h"
#include "Core/Screens/ActivityManager.h"
#include "Debug/AutomaticTesting/TestRoutine.h"
#include "GameServer/ServerProcess.h"

#include <gtest/gtest.h>

namespace Client {

/// A player's way through the running game:
///
///     WALK(Shop, SellsGems, "--seasoned", "1")
///     {
///         Reach<HomeActivity>();
///         Game->Touch("Menu.Shop");
///         Reach<ShopActivity>();
///     }
///
/// Game touches as a finger does, as soon as it can reach the element, which has its name from an action id in its
/// template. The server options are those of the program GameServer. EXPECT_EQ and its kin fail a walk as any test.
class Walk : public TestRoutine {
public:
    using Where = std::source_location;

    bool ResetProgressOnStart() const override { return false; }
    /// Whether the device has a store. Then players are offered something as soon as they come home.
    virtual bool HasStore() const { return false; }

protected:
    /// Waits until the screen or dialog is on top, and saves a picture of it.
    template <typename T> void Reach(Where where = Where::current())
    {
        WaitUntilOnTop(IsOnTop<T>, T::Class().Name, where);
    }
    /// Saves a picture of the screen, if pictures are wanted.
    void SavePicture(const std::string& name, Where where = Where::current());

    /// Drags a finger from the element to a point of the screen, which is computed on the main thread.
    void Drag(const std::string& id, std::function<Engine::Vector2()> target, Where where = Where::current());
    /// Closes a dialog by a touch beside it. The dialog must have come to rest.
    void TouchBeside(Where where = Where::current());
    /// Types into the field that was touched last.
    void Type(const std::string& text, Where where = Where::current());
    void PressBackKey(Where where = Where::current());

    /// Runs code on the main thread, for what a player can't do.
    void Do(std::function<void()> action, Where where = Where::current());
    void Do(Engine::Routine routine, Where where = Where::current());

    /// Sets the length of a frame. Long frames save time where details don't matter.
    void SetFrameLength(double seconds, Where where = Where::current());

    /// Allows logged errors with that text from now on.
    void ExpectErrors(const std::string& part) { _expectedErrors.push_back(part); }

    /// Touches through that many pages of a story.
    void Listen(int pages, Where where = Where::current());
    /// Touches the only element that a lesson allows.
    void Obey(Where where = Where::current());

    // In a battle.

    /// Drags a card of the hand, counted from 0, to a tower slot.
    void PlayCard(int card, int slot, Where where = Where::current());
    /// Exchanges the hand for a new one.
    void DiscardHand(Where where = Where::current());
    /// Plays cards until the battle is over or that tick is reached. Without skill all towers go to the same slot.
    enum class Skill { None, Some };
    void Fight(Skill skill = Skill::Some, int lastTick = INT_MAX, Where where = Where::current());

    // The outside world.

    /// Sends the server a command of its usage, like "slow 500".
    void TellServer(const std::string& line, Where where = Where::current()) { Ask("server " + line, where); }
    void KillServer(Where where = Where::current()) { Ask("kill", where); }
    void StartServer(Where where = Where::current()) { Ask("start", where); }
    void CutLink(Where where = Where::current()) { Ask("cut", where); }
    void MendLink(Where where = Where::current()) { Ask("mend", where); }
    /// Waits until the other of two players has reached the same meeting.
    void Meet(Where where = Where::current());
    /// Cuts the link until the game tells the player, then restores it and tries again.
    void LoseLink(Where where = Where::current());
    /// Ends the game at once, as if its process was killed. The walk counts as a success.
    [[noreturn]] void Die(Where where = Where::current());

private:
    friend class WalkingGame;

    std::unique_ptr<GameWrapper> MakeGame(AutomaticTestManager& testManager) override;

    template <typename T> static bool IsOnTop()
    {
        auto* const screens = Engine::World::Current().Scenes().Find<ActivityManager>();
        if constexpr (std::derived_from<T, AbstractDialog>)
            return screens && screens->IsDialogActive<T>();
        else
            return screens && dynamic_cast<T*>(screens->CurrentActivity());
    }
    void DragCard(int card, std::function<Engine::Vector2()> target, Where where);
    void WaitUntilOnTop(bool (*isOnTop)(), const std::string& name, Where where);
    void Ask(const std::string& what, Where where);

    int _meetingCount = 0;
    std::vector<std::string> _expectedErrors;
};

/// Plays walks one after another on one device, each in a new run of the game, and fails when one of them fails.
void PlayWalks(const std::vector<std::string>& names, const GameServer::ServerProcess::Options& serverOptions,
    std::source_location where = std::source_location::current());

/// Plays two walks at the same time, each on its own device, with one server. They wait for each other where they call
/// Meet.
void PlayTogether(const std::string& first, const std::string& second,
    const GameServer::ServerProcess::Options& serverOptions,
    std::source_location where = std::source_location::current());

/// A part of a test with several runs of the game, played by PlayWalks({"Battle.Begins", ...}).
#define WALK_PART(Group, Name) WALK_PART_OF(::Client::Walk, Group, Name)

/// A test with one run of the game.
#define WALK(Group, Name, ...) WALK_OF(::Client::Walk, Group, Name, __VA_ARGS__)

// The same with the steps of a class in between.

#define WALK_PART_OF(Type, Group, Name)                                                                                \
    namespace {                                                                                                        \
    class Group##Name final : public Type {                                                                            \
    public:                                                                                                            \
        void Play();                                                                                                   \
    };                                                                                                                 \
    const bool Is##Group##Name##Added = ::Client::AutomaticTests::Add(#Group, #Name, &Group##Name::Play);              \
    }                                                                                                                  \
    void Group##Name::Play()

#define WALK_OF(Type, Group, Name, ...)                                                                                \
    TEST(Group, Name)                                                                                                  \
    {                                                                                                                  \
        ::Client::PlayWalks({#Group "." #Name}, {__VA_ARGS__});                                                        \
    }                                                                                                                  \
    WALK_PART_OF(Type, Group, Name)

} // namespace Client
