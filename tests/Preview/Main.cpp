/*
 * Draws one template or scene from the content files, either into a window that follows changes to
 * these files or into a picture. main reads the arguments into Options, and a file name for the
 * picture decides between SavePicture and ShowInWindow. Both fill a HeadlessWorld through Show and
 * then run its frames: in fixed steps for a picture, by the real clock in a window. After a change
 * the window is handed over to a whole new world.
 */
#include "Engine/Audio/Mixer.h"
#include "Engine/Data/TemplateFile.h"
#include "Engine/Drawing/SceneDrawer.h"
#include "Engine/HeadlessWorld.h"
#include "Engine/Host/AudioOutput.h"
#include "Engine/Host/GraphicsDriver.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Screen.h"
#include "Engine/Host/Window.h"
#include "Engine/Interface/Canvas.h"
#include "Scripts/CommonUI/SpokenLanguage.h"
#include "Scripts/CommonUI/UnreadableTexts.h"

#include <chrono>
#include <iostream>
#include <sstream>

using namespace Engine;

namespace {

constexpr auto Usage = R"(usage: Preview <template> [--size 1080x2160] [--language German]
               [--picture <file> [--seconds 1] [--moments 1x0.1] [--covered 130x90]]

Shows a template, a scene or a building block ("presets:lantern"), and shows it anew when a file changes.
With --picture it saves what is seen after so many seconds, and needs no display. 8x0.1 moments are a film strip: 8
pictures side by side, 0.1 seconds apart. So many pixels are covered at the upper and lower edge, as by camera holes and
round corners.

The language "Longer" is English with texts that are a third longer. Together with a picture come the texts in it that
players can't read well.
)";

struct Options {
    std::string Template;
    std::string Picture;
    std::string Language = "English";
    Vector2 Size;
    float Seconds = 1;
    int Moments = 1;
    float SecondsBetween = 0;
    /// The unsafe areas at the upper and the lower edge, in pixels.
    Vector2 Covered;
};

Options ReadOptions(std::span<char*> arguments)
{
    Options options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string name = arguments[i];
        if (!name.starts_with("--")) {
            options.Template = name;
            continue;
        }
        // Every option takes the next argument. If there is none, the stream is empty, reading
        // fails and the check below throws.
        std::istringstream value(i + 1 < arguments.size() ? arguments[++i] : "");
        // Stays 'x' for options without a cross, so one check serves them all. "1080x2160" gives
        // 1080, 'x' and 2160, but "1080:2160" puts ':' here and is refused.
        char cross = 'x';
        if (name == "--picture")
            std::getline(value, options.Picture);
        else if (name == "--language")
            value >> options.Language;
        else if (name == "--size")
            value >> options.Size.X >> cross >> options.Size.Y;
        else if (name == "--covered")
            value >> options.Covered.X >> cross >> options.Covered.Y;
        else if (name == "--seconds")
            value >> options.Seconds;
        else if (name == "--moments")
            value >> options.Moments >> cross >> options.SecondsBetween;
        else
            value.setstate(std::ios::failbit);
        if (!value || cross != 'x')
            throw Support::ArgumentException(Usage);
    }
    if (options.Template.empty())
        throw Support::ArgumentException(Usage);
    return options;
}

/// Changes with each file that may be shown.
size_t StateOfFiles()
{
    size_t state = 0;
    for (const std::filesystem::path& folder : HeadlessWorld::ContentFolders()) {
        // Files may disappear meanwhile, which also changes the state.
        std::error_code gone;
        // The overloads with an error code don't throw. After an error the iterator equals the
        // end, so the walk through this folder stops there.
        for (std::filesystem::recursive_directory_iterator entry(folder, gone), end; entry != end;
             entry.increment(gone))
            state = state * 31 + size_t(entry->last_write_time(gone).time_since_epoch().count());
    }
    return state;
}

/// Whether the file has several objects, which may need each other, or brings its own canvas or camera.
bool IsScene(Resources& resources, const std::string& path)
{
    const std::optional<std::string> file = resources.ReadFile(path + ".tree");
    if (!file)
        return false;
    // The text is enough to count the objects. Only a file with a single object has to be loaded,
    // to look for a canvas at its root or a camera, also among its children.
    if (TemplateFile::Parse(*file).Objects.size() > 1)
        return true;
    const auto* const root = resources.Load<SceneObject>(path);
    return root && (root->Get<Canvas>() || root->GetInChildren<Camera>());
}

/// Moves and zooms the camera to show everything.
void Approach(HeadlessWorld& world, Camera& eye)
{
    constexpr float WholeWorld = 200, Margin = 1.2f;
    eye.SetOrthographicSize(WholeWorld);
    world.Part<Painter>().KeepItems(true);
    world.Frame();
    Vector2 min {INFINITY, INFINITY}, max {-INFINITY, -INFINITY};
    for (const DrawnItem& item : world.Part<Painter>().Items()) {
        min = {std::min(min.X, item.Area.Min.X), std::min(min.Y, item.Area.Min.Y)};
        max = {std::max(max.X, item.Area.Max().X), std::max(max.Y, item.Area.Max().Y)};
    }
    // The bounds start inside out and are still so when nothing was drawn. Then the wide view
    // stays.
    if (min.X > max.X)
        return;
    // Both corners have to be converted before the camera changes, as the conversion depends on
    // its place and size.
    const Vector3 first = eye.ScreenToWorld(min), last = eye.ScreenToWorld(max);
    eye.Object().SetPosition({(first.X + last.X) / 2, (first.Y + last.Y) / 2, 0});
    // The size is half of the visible height, and the aspect turns a width into the height it
    // needs. Something 10 wide and 4 high at an aspect of 0.5 needs max(4, 20) / 2 * 1.2 = 12.
    eye.SetOrthographicSize(std::max(last.Y - first.Y, (last.X - first.X) / eye.Aspect()) / 2 * Margin);
}

void Show(HeadlessWorld& world, const Options& options)
{
    Log::SetConsoleLevel(LogKind::Log);
    world.UseContent();
    world.Part<SceneDrawer>();
    Client::SpeakLanguage(world, options.Language);
    QorCore::Language::Load(QorCore::Language::GetSystemLanguage());

    const std::string& path = options.Template;
    if (IsScene(world.Resources(), path)) {
        world.Scenes().SetList({path});
        world.Scenes().Load(0);
        return;
    }
    const SceneObject* root = world.Resources().Load<SceneObject>(path);
    if (!root)
        throw Support::KeyNotFoundException("There is no template " + path);
    auto& eye = SceneObject::Create("Eye").Add<Camera>();
    eye.SetBackground(*Color::Parse("#442A77"));
    // Without a rectangle it is an object of the world, which the eye has to find. Anything else
    // is laid out in a canvas, which it doesn't bring along, or IsScene would have caught it.
    if (!Rectangle::Of(*root)) {
        Copy(*root);
        return Approach(world, eye);
    }
    SceneObject& canvas = SceneObject::Create("Canvas");
    canvas.Add<Canvas>();
    canvas.Add<CanvasScaler>();
    canvas.Add<PointerRaycaster>();
    Copy(*root, &canvas);
}

void Pass(HeadlessWorld& world, float seconds)
{
    constexpr float FrameSeconds = 1.0f / 60;
    // Only whole steps are made, so the time is rounded up: 0.04 seconds take 3 frames, which are
    // 0.05 seconds. For 0 seconds no frame is run.
    for (float time = 0; time < seconds; time += FrameSeconds)
        world.Frame(FrameSeconds);
}

/// The second picture, to the right of the first one. Both must have the same height.
PixelImage SideBySide(const PixelImage& first, const PixelImage& second)
{
    PixelImage both {first.Width + second.Width, second.Height, {}};
    for (int row = 0; row < second.Height; ++row) {
        for (const PixelImage* picture : {&first, &second}) {
            const auto begin = picture->Bytes.begin() + ptrdiff_t(row) * picture->Width * 4;
            both.Bytes.insert(both.Bytes.end(), begin, begin + ptrdiff_t(picture->Width) * 4);
        }
    }
    return both;
}

/// False on an error, which was logged.
bool SavePicture(const Options& options)
{
    DrawOffscreen();
    HeadlessWorld world;
    const Vector2 size = options.Size == Vector2() ? Vector2(1080, 2160) : options.Size;
    world.Part<Screen>().SetSize(size);
    // The height counts from the lower edge. With 130x90 covered on 1080x2160 the safe area begins
    // at 90 and is 2160 - 220 = 1940 high, so it ends 130 below the top.
    world.Part<Screen>().SetSafeArea(
        Rect {{0, options.Covered.Y}, size - Vector2 {0, options.Covered.X + options.Covered.Y}});
    Show(world, options);
    Pass(world, options.Seconds);
    const Window window(world, size);
    // The window came after the time had passed. A frame of 0 seconds draws that moment into it
    // without moving on.
    world.Frame(0);
    PixelImage picture = world.Part<Painter>().ReadScreen();
    for (int i = 1; i < options.Moments; ++i) {
        Pass(world, options.SecondsBetween);
        picture = SideBySide(picture, world.Part<Painter>().ReadScreen());
    }
    picture.SavePng(options.Picture);
    for (const std::string& fault : Client::FindUnreadableTexts(world))
        std::cout << fault << '\n';
    // Logged errors make the result false although the picture is saved. Unreadable texts are only
    // printed.
    return world.TakeErrors().empty();
}

void ShowInWindow(const Options& options)
{
    using Clock = std::chrono::steady_clock;
    constexpr auto LookAgain = std::chrono::milliseconds(250);

    KeepGraphicsDriver();
    std::optional<HeadlessWorld> world(std::in_place);
    Window window(*world, options.Size);
    std::optional<AudioOutput> sound;
    size_t shown = 0;
    // The time of the last look starts at the clock's zero, so the first turn already loads the
    // template. The event loop relies on the sound that is made there.
    for (Clock::time_point last = Clock::now(), looked; !world->Part<Host>().ExitCode();) {
        const Clock::time_point now = Clock::now();
        if (now - looked > LookAgain) {
            looked = now;
            if (const size_t state = StateOfFiles(); state != shown) {
                // Set before loading, so a template that fails is tried again only after the next
                // change, and a file that changes during loading is noticed.
                shown = state;
                // The sound uses the old world's mixer and has to go before that world does.
                sound.reset();
                world.emplace();
                window.Serve(*world);
                sound.emplace(world->Part<Mixer>());
                Guarded(nullptr, [&] { Show(*world, options); });
            }
        }
        for (SDL_Event event; SDL_PollEvent(&event);) {
            window.Handle(event);
            sound->Handle(event);
        }
        // The real time since the last turn. What a slow reload takes is passed to the next turn's
        // frame.
        world->Frame(std::chrono::duration<double>(now - std::exchange(last, now)).count());
        window.Show();
        // The display limits the frame rate, if there is one.
        SDL_Delay(4);
    }
}

} // namespace

/// Shows what the content describes, to those who write it.
int main(int count, char** arguments)
{
    try {
        const Options options = ReadOptions({arguments + 1, arguments + count});
        // True becomes the exit status 0. Logged errors and exceptions give 1, wrong arguments 2.
        if (!options.Picture.empty())
            return !SavePicture(options);
        ShowInWindow(options);
        return 0;
    } catch (const Support::ArgumentException& failure) {
        std::cerr << failure.Message();
        return 2;
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << '\n';
        return 1;
    }
}
