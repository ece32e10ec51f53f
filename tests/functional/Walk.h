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
    /// Waits until the screen or dialog is on top, and leaves a picture of it.
    template <typename T> void Reach(Where where = Where::current())
    {
        WaitUntilOnTop(IsOnTop<T>, T::Class().Name, where);
    }
    /// What the player sees now, unless nobody wants to look.
    void SavePicture(const std::string& name, Where where = Where::current());

    /// Moves a finger from the element to a point of the screen, which the main thread asks for.
    void Drag(const std::string& id, std::function<Engine::Vector2()> target, Where where = Where::current());
    /// Waves a dialog away. It must have come to rest.
    void TouchBeside(Where where = Where::current());
    /// Into the field that the finger touched last.
    void Type(const std::string& text, Where where = Where::current());
    void PressBackKey(Where where = Where::current());

    /// Lets the main thread do what no player can.
    void Do(std::function<void()> action, Where where = Where::current());
    void Do(Engine::Routine routine, Where where = Where::current());

    /// Of a frame. Long ones save time where nobody looks closely.
    void SetFrameLength(double seconds, Where where = Where::current());

    /// Lets the log hold errors with that text from now on.
    void ExpectErrors(const std::string& part) { _expectedErrors.push_back(part); }

    /// Reads so many pages of what the king and the witch say.
    void Listen(int pages, Where where = Where::current());
    /// Touches the only thing that a lesson leaves to touch.
    void Obey(Where where = Where::current());

    // In a battle.

    /// Drags a card of the hand, counted from 0, to a tower slot.
    void PlayCard(int card, int slot, Where where = Where::current());
    /// For a new one.
    void DiscardHand(Where where = Where::current());
    /// Plays one card after another until the battle is over or that tick has come. Without skill all towers take the
    /// same slot.
    enum class Skill { None, Some };
    void Fight(Skill skill = Skill::Some, int lastTick = INT_MAX, Where where = Where::current());

    // The world outside.

    /// A line as the server's usage lists them: "slow 500".
    void TellServer(const std::string& line, Where where = Where::current()) { Ask("server " + line, where); }
    void KillServer(Where where = Where::current()) { Ask("kill", where); }
    void StartServer(Where where = Where::current()) { Ask("start", where); }
    void CutLink(Where where = Where::current()) { Ask("cut", where); }
    void MendLink(Where where = Where::current()) { Ask("mend", where); }
    /// Waits until the other of two players has come as far.
    void Meet(Where where = Where::current());
    /// Until the game tells the player, who asks for another try as soon as there is a link again.
    void LoseLink(Where where = Where::current());
    /// The game ends here and now, as when its process is killed. The walk was a success.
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

/// Plays the walks one after another on one device, each in a game of its own, and fails when one of them does.
void PlayWalks(const std::vector<std::string>& names, const GameServer::ServerProcess::Options& serverOptions,
    std::source_location where = std::source_location::current());

/// Plays two walks side by side, each on a device of its own, with one server. Where they Meet they wait for each
/// other.
void PlayTogether(const std::string& first, const std::string& second,
    const GameServer::ServerProcess::Options& serverOptions,
    std::source_location where = std::source_location::current());

/// A part of a way that leads through several games. Whoever plays it says so: PlayWalks({"Battle.Begins", ...}).
#define WALK_PART(Group, Name) WALK_PART_OF(::Client::Walk, Group, Name)

/// A way through one game, as a test.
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
