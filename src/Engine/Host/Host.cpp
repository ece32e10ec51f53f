#include "Host.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/World.h"
#include "Input.h"
#include "Settings.h"
#include "Support/Text.h"

#include <algorithm>
#include <cstring>

namespace Engine {

namespace {

/// Whether the address has an allowed scheme and only characters that need no escaping.
bool IsAddress(std::string_view address)
{
    const size_t colon = address.find(':');
    if (colon == address.npos || colon == 0 || colon + 1 == address.size())
        return false;
    const std::string scheme = Support::ToLowerAscii(address.substr(0, colon));
    const std::string_view rest = address.substr(colon + 1);
    const bool isWeb = scheme == "https" || scheme == "http";
    if (isWeb ? !rest.starts_with("//") || rest.size() == 2 : scheme != "mailto")
        return false;
    return std::none_of(rest.begin(), rest.end(), [](unsigned char character) {
        return character <= ' ' || character == 0x7f || std::strchr("\"<>\\^`{|}", character);
    });
}

} // namespace

Host::Host(World& world) : _world(world) { }

void Host::Exit(int code)
{
    if (!_exitCode)
        _exitCode = code;
}

void Host::OpenAddress(const std::string& address)
{
    if (IsAddress(address))
        _platform->OpenAddress(address);
    else
        Log::Warning("Not an address to open: " + address);
}

void Host::OpenStorePage()
{
    _platform->OpenAddress(_world.Part<Settings>().StorePage);
}

void Host::SetFocus(bool hasFocus)
{
    // SetPaused restores the focus after a pause.
    if (hasFocus == _hasFocus || (hasFocus && _isPaused))
        return;
    _hasFocus = hasFocus;
    if (!hasFocus)
        _world.Part<Input>().Post({.What = InputEvent::Kind::AllLost});
    _world.SendFocus(hasFocus);
}

void Host::SetPaused(bool isPaused)
{
    if (isPaused == _isPaused)
        return;
    _isPaused = isPaused;
    if (isPaused)
        SetFocus(false);
    _world.SendPause(isPaused);
    Paused.Fire(isPaused);
    if (!isPaused)
        SetFocus(true);
}

void Host::Close()
{
    SetPaused(true);
    Exit(0);
}

void Host::End()
{
    if (_hasEnded)
        return;
    _hasEnded = true;
    _world.SendQuit();
    Ended.Fire();
}

} // namespace Engine
