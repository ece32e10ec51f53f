#include "Game/Home/HomeActivity.h"
#include "Game/Profile/EditProfileDialog.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Profile/ProfileState.h"
#include "Scripts/Core/TouchedGame.h"

using namespace Client;

namespace {

/// Somebody wants another name.
class ProfileTest : public testing::Test {
protected:
    ProfileTest()
    {
        Game.FrameLength = 0.05;
        Game.Await<HomeActivity>();
        Open();
    }

    void Open()
    {
        Game.Touch("Face");
        Game.AwaitDialog<EditProfileDialog>();
    }
    /// Adds it to the name that stands there.
    void Confirm(const std::string& addition)
    {
        Game.Touch("Name");
        Game.World.Part<Engine::Input>().Post({.What = Engine::InputEvent::Kind::Text, .Text = addition});
        Game.RunFor(0.1);
        Game.Touch("Rename");
    }
    std::string Name() { return Game.Progress().ProfileState->Name.Unwrap(); }

    ShippedServer Server {{"--seasoned", "1"}};
    const Engine::DataFolder Device {""};
    TouchedGame Game {Device, Server};
};

} // namespace

TEST_F(ProfileTest, AsksAgainOnceAnotherNameIsWritten)
{
    const std::string before = Name();
    Server.Tell("refusing 1");
    Confirm("x");
    Game.RunUntil([&] { return Game.Shows("This name won't do. Try another one."); });
    EXPECT_EQ(Name(), before);
    // The button answers as soon as the name is another one.
    Confirm("y");
    Game.RunUntil([&] { return Name() == before + "xy"; });
    EXPECT_EQ(Game.Log.Take(), "");
}

TEST_F(ProfileTest, ForgetsTheNameOfWhoeverLeft)
{
    const std::string before = Name();
    Server.Link.Hold();
    Confirm("x");
    Game.TapBeside();
    Game.Await<HomeActivity>();
    Server.Link.Hold(false);
    Game.RunFor(5);
    EXPECT_EQ(Name(), before);
    EXPECT_TRUE(Game.IsOnTop<HomeActivity>());
    Open();
    Confirm("y");
    Game.RunUntil([&] { return Name() == before + "y"; });
    EXPECT_EQ(Game.Log.Take(), "");
}

TEST_F(ProfileTest, CanBeEditedAfterTheLinkWasLost)
{
    const std::string before = Name();
    Server.Link.Cut();
    Confirm("x");
    Game.RunUntil([&] { return Game.Shows("Connection lost"); });
    Server.Link.Mend();
    Game.TapText("OK");
    Game.Await<HomeActivity>();
    Open();
    Confirm("y");
    Game.RunUntil([&] { return Name() == before + "y"; });
}
