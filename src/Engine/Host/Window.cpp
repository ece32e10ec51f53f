#include "Window.h"

#include "Engine/Core/World.h"
#include "Engine/Drawing/GpuContext.h"
#include "Host.h"
#include "Screen.h"
#include "Settings.h"
#include "Support/Exception.h"

#include <GLES3/gl3.h>
#include <SDL.h>

namespace Engine {

namespace {

struct KeyName {
    SDL_Keycode Code;
    Key Name;
};

constexpr KeyName KeyNames[] = {
    {SDLK_ESCAPE, Key::Escape},
    {SDLK_AC_BACK, Key::Escape},
    {SDLK_RETURN, Key::Enter},
    {SDLK_KP_ENTER, Key::Enter},
    {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_DELETE, Key::Delete},
    {SDLK_TAB, Key::Tab},
    {SDLK_SPACE, Key::Space},
    {SDLK_LEFT, Key::Left},
    {SDLK_RIGHT, Key::Right},
    {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},
    {SDLK_HOME, Key::Home},
    {SDLK_END, Key::End},
    {SDLK_LSHIFT, Key::LeftShift},
    {SDLK_RSHIFT, Key::RightShift},
    {SDLK_LCTRL, Key::Control},
    {SDLK_RCTRL, Key::Control},
};

/// Key::Count for keys that the client doesn't use.
Key FindKey(SDL_Keycode code)
{
    if (code >= SDLK_a && code <= SDLK_z)
        return Key(int(Key::A) + code - SDLK_a);
    for (const KeyName& key : KeyNames) {
        if (key.Code == code)
            return key.Name;
    }
    return Key::Count;
}

/// The operating system, through SDL.
class WindowPlatform final : public Platform {
public:
    explicit WindowPlatform(SDL_Window* window) : _window(window) { }

    /// SDL passes it as one argument, without a shell.
    void OpenAddress(const std::string& address) override { SDL_OpenURL(address.c_str()); }
    void MoveToBackground() override { SDL_MinimizeWindow(_window); }
    void SetClipboardText(const std::string& text) override { SDL_SetClipboardText(text.c_str()); }
    std::string ClipboardText() override
    {
        const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
        return text ? text.get() : "";
    }

    void ShowTouchKeyboard(bool isShown) override { isShown ? SDL_StartTextInput() : SDL_StopTextInput(); }

private:
    SDL_Window* _window;
};

/// Upright, and a little lower than the display.
Vector2 SuitableSize()
{
    constexpr float Part = 0.9f;
    constexpr float Shape = 9.0f / 16;
    SDL_Rect usable {0, 0, 0, 1920};
    SDL_GetDisplayUsableBounds(0, &usable);
    return Vector2(Shape, 1) * (float(usable.h) * Part);
}

std::string GraphicsText(GLenum name)
{
    const GLubyte* text = glGetString(name);
    return text ? reinterpret_cast<const char*>(text) : "";
}

[[noreturn]] void ThrowSdlFailure(const std::string& what)
{
    throw Support::InvalidOperationException(what + ": " + SDL_GetError());
}

} // namespace

Window::Window(World& world, Vector2 size)
{
    // Touches and the mouse are handled separately, so neither may be converted to the other.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // The game handles the back key.
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        ThrowSdlFailure("There is no display");

    if (size == Vector2())
        size = SuitableSize();
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    _window
        = SDL_CreateWindow(world.Part<Settings>().ProductName.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
            int(size.X), int(size.Y), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!_window)
        ThrowSdlFailure("The window did not open");
    _drawing = SDL_GL_CreateContext(_window);
    if (!_drawing)
        ThrowSdlFailure("Drawing did not start");
    GpuContext::Begin();
    SDL_GL_SetSwapInterval(1);
    Serve(world);
}

Window::~Window()
{
    _world->Part<Host>().SetPlatform(std::make_unique<Platform>());
    GpuContext::End();
    SDL_GL_DeleteContext(_drawing);
    SDL_DestroyWindow(_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Serve(World& world)
{
    _world = &world;
    auto& host = world.Part<Host>();
    host.SetPlatform(std::make_unique<WindowPlatform>(_window));
    Device device = host.Device();
    device.GraphicsName = GraphicsText(GL_RENDERER);
    device.GraphicsVendor = GraphicsText(GL_VENDOR);
    host.SetDevice(std::move(device));
    MeasureScreen();
}

void Window::MeasureScreen()
{
    int width = 0;
    int height = 0;
    SDL_GL_GetDrawableSize(_window, &width, &height);
    float dpi = 0;
    SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(_window), &dpi, nullptr, nullptr);
    auto& screen = _world->Part<Screen>();
    screen.SetDpi(dpi);
    screen.SetSize({float(width), float(height)});
}

void Window::Show()
{
    SDL_GL_SwapWindow(_window);
    if (_world->Part<Screen>().SleepTimeout() == Screen::NeverSleep)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}

void Window::Handle(const SDL_Event& event)
{
    auto& host = _world->Part<Host>();
    switch (event.type) {
    case SDL_WINDOWEVENT:
        // Events of an earlier window may be left.
        if (event.window.windowID == SDL_GetWindowID(_window))
            HandleWindow(event.window.event);
        return;
    case SDL_QUIT:
    case SDL_APP_TERMINATING:
        return host.Close();
    case SDL_APP_DIDENTERBACKGROUND:
        return host.SetPaused(true);
    case SDL_APP_WILLENTERFOREGROUND:
        return host.SetPaused(false);
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        return HandleFinger(event);
    case SDL_MOUSEMOTION:
        return HandleMouse(InputEvent::Kind::PointerMove, event.motion.x, event.motion.y);
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT)
            HandleMouse(InputEvent::Kind::PointerDown, event.button.x, event.button.y);
        return;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
            HandleMouse(InputEvent::Kind::PointerUp, event.button.x, event.button.y);
        return;
    case SDL_MOUSEWHEEL:
        return _world->Part<Input>().Post({.What = InputEvent::Kind::Scroll,
            .Position = _world->Part<Input>().MousePosition(),
            .Scroll = {event.wheel.preciseX, event.wheel.preciseY}});
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        if (const Key key = FindKey(event.key.keysym.sym); key != Key::Count) {
            const bool isDown = event.type == SDL_KEYDOWN;
            _world->Part<Input>().Post(
                {.What = isDown ? InputEvent::Kind::KeyDown : InputEvent::Kind::KeyUp, .Key = key});
        }
        return;
    case SDL_TEXTINPUT:
        return _world->Part<Input>().Post({.What = InputEvent::Kind::Text, .Text = event.text.text});
    default:
        return;
    }
}

void Window::HandleWindow(uint8_t event)
{
    auto& host = _world->Part<Host>();
    switch (event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
    case SDL_WINDOWEVENT_DISPLAY_CHANGED:
        return MeasureScreen();
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
        return host.SetPaused(true);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN:
        return host.SetPaused(false);
    case SDL_WINDOWEVENT_FOCUS_LOST:
        return host.SetFocus(false);
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        return host.SetFocus(true);
    default:
        return;
    }
}

void Window::HandleFinger(const SDL_Event& event)
{
    auto& input = _world->Part<Input>();
    const SDL_TouchFingerEvent& finger = event.tfinger;
    if (event.type == SDL_FINGERDOWN)
        _fingers[finger.fingerId] = input.NewPointer();
    const auto found = _fingers.find(finger.fingerId);
    if (found == _fingers.end())
        return;

    const Vector2 size = _world->Part<Screen>().Size();
    const auto kind = event.type == SDL_FINGERDOWN ? InputEvent::Kind::PointerDown
        : event.type == SDL_FINGERUP               ? InputEvent::Kind::PointerUp
                                                   : InputEvent::Kind::PointerMove;
    input.Post({.What = kind, .Pointer = found->second, .Position = ToScreen(finger.x * size.X, finger.y * size.Y)});
    if (event.type == SDL_FINGERUP)
        _fingers.erase(found);
}

void Window::HandleMouse(InputEvent::Kind kind, int x, int y)
{
    // Mouse positions are in desktop units, which may be several pixels large.
    int width = 0;
    int height = 0;
    SDL_GetWindowSize(_window, &width, &height);
    const Vector2 size = _world->Part<Screen>().Size();
    const Vector2 unit {size.X / float(std::max(width, 1)), size.Y / float(std::max(height, 1))};
    _world->Part<Input>().Post(
        {.What = kind, .Position = ToScreen((float(x) + 0.5f) * unit.X, (float(y) + 0.5f) * unit.Y)});
}

Vector2 Window::ToScreen(float fromLeft, float fromTop) const
{
    // A position on the very edge still counts as on the screen.
    const Vector2 size = _world->Part<Screen>().Size();
    return {std::clamp(fromLeft, 0.0f, std::max(size.X - 0.5f, 0.0f)),
        std::clamp(size.Y - fromTop, 0.0f, std::max(size.Y - 0.5f, 0.0f))};
}

} // namespace Engine
