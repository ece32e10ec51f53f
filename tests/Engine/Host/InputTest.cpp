/*
 * Posts input events and checks what the input and the touch keyboard make of them. Post only
 * queues an event; the next world.Frame() takes it and settles what Touches, WentDown and the like
 * answer until the frame after. A press and its release are both kept visible when they fall into
 * one frame, so quick taps aren't missed. Losing all input is an event of its own and doesn't
 * count as a release.
 */
#include "Engine/Host/Input.h"

#include "Engine/Host/TouchKeyboard.h"
#include "Engine/TestWorld.h"

using namespace Engine;
using Kind = InputEvent::Kind;

TEST(Input, ShowsWhatHappenedSinceTheLastFrame)
{
    TestWorld world;
    auto& input = world.Part<Input>();
    const int finger = input.NewPointer();
    input.Post({.What = Kind::PointerDown, .Pointer = finger, .Position = {10, 20}});
    EXPECT_TRUE(input.Touches().IsEmpty());
    world.Frame();
    ASSERT_EQ(input.Touches().Count(), 1);
    EXPECT_EQ(input.Touches()[0].Phase, TouchPhase::Began);
    EXPECT_TRUE(input.PrimaryPointerWentDown());
    EXPECT_EQ(input.Events().Count(), 1);

    // A second finger that comes and goes between two frames is reported, too.
    const int brief = input.NewPointer();
    input.Post({.What = Kind::PointerMove, .Pointer = finger, .Position = {15, 20}});
    input.Post({.What = Kind::PointerDown, .Pointer = brief});
    input.Post({.What = Kind::PointerUp, .Pointer = brief});
    world.Frame();
    // The brief finger is already up again, but shows as Began in this frame and as Ended in the
    // next.
    ASSERT_EQ(input.Touches().Count(), 2);
    EXPECT_EQ(input.Touches()[0].Phase, TouchPhase::Moved);
    EXPECT_EQ(input.Touches()[0].Position, Vector2(15, 20));
    EXPECT_EQ(input.Touches()[1].Phase, TouchPhase::Began);
    // The second finger's press doesn't count here, as the first is still down and stays the
    // primary one.
    EXPECT_FALSE(input.PrimaryPointerWentDown());
    world.Frame();
    EXPECT_EQ(input.Touches()[0].Phase, TouchPhase::Stationary);
    EXPECT_EQ(input.Touches()[1].Phase, TouchPhase::Ended);
    // Ended shows in a frame without events: the up event was taken a frame earlier and its phase
    // held back.
    EXPECT_TRUE(input.Events().IsEmpty());

    input.Post({.What = Kind::AllLost});
    world.Frame();
    // The brief finger left after its one frame as Ended, so only the first remains to be
    // canceled. It is listed for one last frame, too.
    ASSERT_EQ(input.Touches().Count(), 1);
    EXPECT_EQ(input.Touches()[0].Phase, TouchPhase::Canceled);
    world.Frame();
    EXPECT_TRUE(input.Touches().IsEmpty());
}

TEST(Input, TellsKeysAndMouseAlsoWhenTheyAreHeldForLessThanAFrame)
{
    TestWorld world;
    auto& input = world.Part<Input>();
    input.Post({.What = Kind::KeyDown, .Key = Key::Escape});
    input.Post({.What = Kind::KeyUp, .Key = Key::Escape});
    input.Post({.What = Kind::KeyDown, .Key = Key::S});
    // An event without a pointer number belongs to the mouse.
    input.Post({.What = Kind::PointerDown, .Position = {3, 4}});
    input.Post({.What = Kind::PointerUp, .Position = {3, 4}});
    world.Frame();
    EXPECT_TRUE(input.WentDown(Key::Escape) && input.WasReleased(Key::Escape) && !input.IsHeld(Key::Escape));
    EXPECT_TRUE(input.WentDown(Key::S) && !input.WasReleased(Key::S) && input.IsHeld(Key::S));
    // The mouse is up again, but counts as held for this frame, so code that polls it still sees
    // the click.
    EXPECT_TRUE(input.IsMouseHeld() && input.PrimaryPointerWentDown());
    EXPECT_EQ(input.MousePosition(), Vector2(3, 4));

    // Keys held when the focus is lost don't count as released, or the back key would act.
    input.Post({.What = Kind::AllLost});
    world.Frame();
    EXPECT_FALSE(input.WasReleased(Key::Escape) || input.WentDown(Key::S) || input.WasReleased(Key::S));
    EXPECT_FALSE(input.IsHeld(Key::S) || input.IsMouseHeld());
}

TEST(TouchKeyboard, EditsItsTextUntilThePlayerIsDone)
{
    TestWorld world;
    auto& keyboard = world.Part<TouchKeyboard>();
    // Each event gets a frame of its own, so the keyboard has handled it before the next check.
    const auto type = [&](InputEvent event) {
        world.Part<Input>().Post(event);
        world.Frame();
    };
    // The keyboard isn't open yet, so this text must not turn up later.
    type({.What = Kind::Text, .Text = "ignored"});
    keyboard.Open("Zo", false);
    type({.What = Kind::Text, .Text = "ë"});
    EXPECT_EQ(keyboard.Text(), "Zoë");
    type({.What = Kind::KeyDown, .Key = Key::Backspace});
    // Backspace takes away the whole letter: ë is two bytes in UTF-8, and leaving one of them
    // would break the text.
    EXPECT_EQ(keyboard.Text(), "Zo");
    type({.What = Kind::KeyDown, .Key = Key::Enter});
    EXPECT_FALSE(keyboard.IsActive() || keyboard.WasCancelled());

    // The flag decides what Enter does: with false, as above, it finishes the text, with true it
    // adds a line break. Escape then cancels, but the edited text can still be read.
    keyboard.Open("a", true);
    type({.What = Kind::KeyDown, .Key = Key::Enter});
    type({.What = Kind::KeyDown, .Key = Key::Escape});
    EXPECT_EQ(keyboard.Text(), "a\n");
    EXPECT_TRUE(!keyboard.IsActive() && keyboard.WasCancelled());
}
