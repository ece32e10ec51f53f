#include "Support/DeviceInfo.h"

#include "Engine/Core/World.h"
#include "Engine/Host/Host.h"
#include "Support/Digest.h"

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

} // namespace Client
