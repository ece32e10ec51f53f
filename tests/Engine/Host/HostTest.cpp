/*
 * Drives the host and the program's main loop and checks the order in which components hear of
 * focus, pause and end. A Listener collects these notifications as words, and its two hooks let a
 * test act from inside a pause or a frame. The Host tests call the host directly, while the
 * Program tests push SDL events during a frame and look for their effects later. SDL's drivers
 * have to be chosen before it starts, so WithoutDisplay comes first, then the world, then the
 * program.
 */
#include "Engine/Host/Host.h"

#include "Engine/Audio/Mixer.h"
#include "Engine/Data/Describe.h"
#include "Engine/Files/PreferenceStore.h"
#include "Engine/Host/Input.h"
#include "Engine/Host/Program.h"
#include "Engine/Host/Screen.h"
#include "Engine/Host/Settings.h"
#include "Engine/TestWorld.h"
#include "GraphicsDriver.h"

#include <gmock/gmock.h>

using namespace Engine;
using testing::ElementsAre;

namespace {

/// Records the notifications that it gets.
class Listener final : public Component {
    DESCRIBED_CLASS(Listener, Component);

public:
    std::vector<std::string> Heard;
    // Empty functions as defaults, since calling an unset std::function throws.
    std::function<void()> AtPause = [] {};
    std::function<void()> AtFrame = [] {};

protected:
    void OnFocus(bool hasFocus) override { Heard.push_back(hasFocus ? "focus" : "no focus"); }
    void OnPause(bool isPaused) override
    {
        // The word is recorded before the hook runs, so whatever the hook causes comes after it in
        // Heard. The hook runs on resume as well as on pause.
        Heard.push_back(isPaused ? "pause" : "resume");
        AtPause();
    }
    void OnQuit() override { Heard.push_back("quit"); }
    void OnFrame() override { AtFrame(); }
};

DESCRIBE_CLASS(Listener) { }

void Push(SDL_Event event)
{
    // SDL copies the event into its queue, so the parameter may go out of scope at once.
    SDL_PushEvent(&event);
}

void PushWindowEvent(SDL_WindowEventID id)
{
    SDL_Event event {};
    event.type = SDL_WINDOWEVENT;
    // Finds the window through the GL context that is current on this thread, so it needs a
    // program with an open window, as inside a frame.
    event.window.windowID = SDL_GetWindowID(SDL_GL_GetCurrentWindow());
    event.window.event = uint8_t(id);
    Push(event);
}

void WithoutDisplay()
{
    // SDL reads these variables when it starts its audio and video, so they must be set earlier.
    setenv("SDL_AUDIODRIVER", "dummy", true);
    DrawOffscreen();
}

} // namespace

TEST(Host, TellsThePauseBeforeTheEndAndSavesThePreferences)
{
    TestWorld world;
    auto& host = world.Part<Host>();
    auto& listener = SceneObject::Create("Listener").Add<Listener>();
    auto& preferences = world.Part<PreferenceStore>();
    // Counts during the pause itself, so the count is stored only if saving follows the
    // notification.
    listener.AtPause = [&] { preferences.SetInt("pauses", preferences.GetInt("pauses") + 1); };

    host.SetFocus(false);
    host.SetFocus(true);
    host.SetPaused(true);
    // A second store reads the data folder anew, so it shows what was saved and not what the first
    // one holds in memory. The count is still 1 here; resuming runs the hook again.
    EXPECT_EQ(PreferenceStore(world.Part<DataFolder>()).GetInt("pauses"), 1);
    // Focus gained during the pause isn't told at once: Heard has it only after "resume".
    host.SetFocus(true);
    host.SetPaused(false);
    EXPECT_EQ(host.ExitCode(), std::nullopt);
    host.Close();
    host.End();
    // A second end changes nothing, so "quit" is heard once.
    host.End();
    EXPECT_THAT(listener.Heard,
        ElementsAre("no focus", "focus", "no focus", "pause", "resume", "focus", "no focus", "pause", "quit"));
    EXPECT_EQ(host.ExitCode(), 0);
}

TEST(Host, OpensOnlyAddressesThatPlayersMayFollow)
{
    TestWorld world;
    // The same address is refused by OpenAddress below and opened by OpenStorePage, so it is
    // expected once, at the end.
    world.Part<Settings>().StorePage = "store://details?id=x";
    auto& host = world.Part<Host>();
    std::vector<std::string> good {"https://a.example/b?c=d#e", "HTTP://a.example", "mailto:a@b.example?subject=A%20b"};
    for (const std::string& address : good)
        host.OpenAddress(address);
    // None of these may reach the platform: they lack a scheme or a target, use a scheme that
    // isn't allowed, or contain a space or a line break.
    for (const char* address : {"", ":a", "https:", "https://", "https:/a", "file:///etc/passwd", "javascript:alert(1)",
             "//a.example", "a.example", "-https://a", "https://a.example/ --option", "https://a.example/\n",
             "mailto:", "store://details?id=x"})
        host.OpenAddress(address);
    host.OpenStorePage();
    good.push_back("store://details?id=x");
    EXPECT_THAT(host.Platform().OpenedAddresses, testing::ElementsAreArray(good));
}

TEST(Program, RunsUntilItsWindowCloses)
{
    WithoutDisplay();
    TestWorld world;
    Program program(world);
    auto& input = world.Part<Input>();
    auto& listener = SceneObject::Create("Listener").Add<Listener>();
    int outputChanges = 0;
    world.Part<Mixer>().OutputChanged.Subscribe([&] { ++outputChanges; });
    int frames = 0;
    listener.AtFrame = [&] {
        ++frames;
        if (frames == 1) {
            EXPECT_NE(world.Part<Host>().Device().GraphicsName, "");
            world.Part<Host>().SetClipboardText("copied");
            SDL_Event press {};
            press.type = SDL_MOUSEBUTTONDOWN;
            press.button.button = SDL_BUTTON_LEFT;
            press.button.x = 20;
            press.button.y = 0;
            Push(press);
            SDL_Event finger {};
            finger.type = SDL_FINGERDOWN;
            finger.tfinger.fingerId = 77;
            finger.tfinger.x = 0.5f;
            finger.tfinger.y = 1;
            Push(finger);
            SDL_Event unplugged {};
            unplugged.type = SDL_AUDIODEVICEREMOVED;
            // SDL's number of the first device that was opened.
            unplugged.adevice.which = 2;
            Push(unplugged);
        }
        if (frames == 2) {
            const Vector2 size = world.Part<Screen>().Size();
            // SDL counts from the top left, Input from the lower left. The mouse at column 20 and
            // row 0 becomes the middle of that pixel, half a pixel below the top. The finger's
            // fractions 0.5 and 1 become half the width and the bottom edge, 0.
            EXPECT_EQ(input.MousePosition(), Vector2(20.5f, size.Y - 0.5f));
            EXPECT_EQ(input.Touches()[0].Position, Vector2(size.X / 2, 0));
            EXPECT_EQ(world.Part<Host>().ClipboardText(), "copied");
            // No frames run in the background, so the window has to be restored.
            PushWindowEvent(SDL_WINDOWEVENT_MINIMIZED);
            PushWindowEvent(SDL_WINDOWEVENT_RESTORED);
        }
        // Minimizing the window canceled the finger, though no event lifted it. Sleep then moves
        // the boot clock on by 60 seconds but not the monotonic one, and this gap brings the
        // second round of pause and resume in Heard.
        if (frames == 3) {
            EXPECT_EQ(input.Touches()[0].Phase, TouchPhase::Canceled);
            // The device sleeps, and no event tells of it.
            static_cast<TestClock&>(world.Clock().Source()).Sleep(60);
        }
        if (frames == 4) {
            SDL_Event quit {};
            quit.type = SDL_QUIT;
            Push(quit);
        }
    };
    EXPECT_EQ(program.Run(), 0);
    EXPECT_EQ(frames, 4);
    EXPECT_EQ(outputChanges, 1);
    // The first four words come from the minimized window, the next four from the sleep and the
    // last three from the quit.
    EXPECT_THAT(listener.Heard,
        ElementsAre("no focus", "pause", "resume", "focus", "no focus", "pause", "resume", "focus", "no focus", "pause",
            "quit"));
}

TEST(Program, CanEndFromAPause)
{
    WithoutDisplay();
    TestWorld world;
    Program program(world);
    auto& listener = SceneObject::Create("Listener").Add<Listener>();
    // Hides the window in the first frame, and the pause that follows already ends the run,
    // without a resume.
    listener.AtFrame = [] { PushWindowEvent(SDL_WINDOWEVENT_HIDDEN); };
    listener.AtPause = [&] { world.Part<Host>().Exit(7); };
    EXPECT_EQ(program.Run(), 7);
    EXPECT_THAT(listener.Heard, ElementsAre("no focus", "pause", "quit"));
}
