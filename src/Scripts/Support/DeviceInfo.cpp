/*
 * Answers questions about the device from the engine's host and screen, and puts text on the
 * clipboard.
 */
#include "Support/DeviceInfo.h"

#include "Engine/Core/World.h"
#include "Engine/Host/Host.h"
#include "Engine/Host/Screen.h"
#include "Support/Digest.h"

#include <algorithm>
#include <cmath>

namespace Client {

static const Engine::Device& Device()
{
    return Engine::World::Current().Part<Engine::Host>().Device();
}

std::string DeviceInfo::UniqueId()
{
    const std::string id = Device().Id;
    return Support::MD5Core::GetHashString(id.empty() ? std::string(32, '0') : id);
}

bool DeviceInfo::IsEmulator()
{
    return Device().IsEmulator;
}

bool DeviceInfo::IsTablet()
{
    constexpr float UsualDpi = 96;
    constexpr float SmallestDiagonal = 6.5f;
    const auto& screen = Engine::World::Current().Part<Engine::Screen>();
    const auto [width, height] = screen.Size();
    // A density of zero or less counts as unknown and would spoil the division below.
    const float dpi = screen.Dpi() > 0 ? screen.Dpi() : UsualDpi;
    // 1200 x 1920 pixels at 224 dpi give about 10.1 inches, and 1920 < 2400, so it is a tablet.
    // 1080 x 2400 never is, as 2400 exceeds 2160.
    return std::hypot(width, height) / dpi >= SmallestDiagonal && std::max(width, height) < 2 * std::min(width, height);
}

void ClipboardManager::ExportString(const std::string& data)
{
    Engine::World::Current().Part<Engine::Host>().SetClipboardText(data);
}

} // namespace Client
