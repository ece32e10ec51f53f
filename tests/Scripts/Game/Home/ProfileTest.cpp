/*
 * Renames a player through the profile dialog, against a server that can refuse a name or have its
 * link held, cut and mended. The fixture waits for home and opens the dialog, so a test starts
 * with the old name in the field. Confirm types and touches Rename without waiting for an answer;
 * the tests wait for the name or a message themselves.
 */
#include "CommonUI/Buttons/GenericButton.h"
#include "CommonUI/Texts/QorInputField.h"
#include "Core/Dialogs/GemSpendConfirmationDialog.h"
#include "Game/Home/HomeActivity.h"
#include "Game/Profile/EditProfileDialog.h"
#include "GameLogic/GameProgress.h"
#include "GameLogic/Profile/ProfileState.h"
#include "Scripts/Core/TouchedGame.h"

using namespace Client;

namespace {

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
    /// Replaces the first name; later it adds to the text.
    void Confirm(const std::string& text)
    {
        Game.Touch("Name");
        Game.World.Part<Engine::Input>().Post({.What = Engine::InputEvent::Kind::Text, .Text = text});
        // At 0.05 a frame this is about two frames, in which the text reaches the field and the
        // button can react.
        Game.RunFor(0.1);
        Game.Touch("Rename");
    }
    std::string Name() { return Game.Progress().ProfileState->Name.Unwrap(); }

    ShippedServer Server {{"--seasoned", "1"}};
    const Engine::DataFolder Device {""};
    // Declared last because it is built from the two members above; it is also destroyed before
    // them.
    TouchedGame Game {Device, Server};
};

} // namespace

TEST_F(ProfileTest, AsksAgainOnceAnotherNameIsWritten)
{
    const std::string before = Name();
    EXPECT_EQ(Game.Get<QorInputField>().Text(), before);
    EXPECT_FALSE(Game.Find("Rename")->Require<GenericButton>().IsInteractable()) << "Nothing has changed";
    Server.Tell("refusing 1");
    Confirm("Mir");
    Game.RunUntil([&] { return Game.Shows("This name won't do. Try another one."); });
    EXPECT_EQ(Name(), before);
    // The button is enabled as soon as the name differs.
    Confirm("a<i>");
    Game.RunUntil([&] { return Name() == "Mira"; });
    EXPECT_EQ(Game.Get<QorInputField>().Text(), "Mira");
    EXPECT_EQ(Game.Log.Take(), "");
}

TEST_F(ProfileTest, DropsANameWhenItsDialogIsClosed)
{
    const std::string before = Name();
    // The answer is held back until the dialog has been closed, so it arrives when nobody waits
    // for it.
    Server.Link.Hold();
    Confirm("Leo");
    Game.TapBeside();
    Game.Await<HomeActivity>();
    Server.Link.Hold(false);
    Game.RunFor(5);
    EXPECT_EQ(Name(), before);
    EXPECT_TRUE(Game.IsOnTop<HomeActivity>());
    Open();
    Confirm("Mira Who Wandered Far");
    // The name is cut after 16 characters.
    Game.RunUntil([&] { return Name() == "Mira Who Wandere"; });
    EXPECT_EQ(Game.Log.Take(), "");
}

TEST_F(ProfileTest, CanBeEditedAfterTheLinkWasLost)
{
    Server.Link.Cut();
    Confirm("Leo");
    Game.RunUntil([&] { return Game.Shows("Connection lost"); });
    Server.Link.Mend();
    Game.TapText("OK");
    Game.Await<HomeActivity>();
    Open();
    Confirm("Mira");
    Game.RunUntil([&] { return Name() == "Mira"; });

    // A lost answer does not keep the dialog waiting.
    Server.Link.Hold();
    // Added to "Mira", this asks for "Mirabel". The link is cut before the hold ends, so the
    // answer cannot slip through.
    Confirm("bel");
    Server.Link.Cut();
    Server.Link.Hold(false);
    // The loss must be noticed before the link is mended, or the next wait could pass on the old
    // connection.
    Game.RunUntil([&] { return !Game.Get<ServerConnector>().MainServiceConnected(); });
    Server.Link.Mend();
    Game.RunUntil([&] { return Game.Get<ServerConnector>().MainServiceConnected(); });
    Confirm("la");
    Game.AwaitDialog<GemSpendConfirmationDialog>();
}
