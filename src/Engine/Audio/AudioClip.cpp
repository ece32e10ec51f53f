#include "AudioClip.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(AudioClip) { }

std::unique_ptr<EngineObject> ClipLoader::Load(const std::string& path)
{
    std::optional<std::string> file = World::Current().Resources().ReadFile(path + ".ogg");
    return file ? std::make_unique<AudioClip>(Sound::FromOgg(std::move(*file))) : nullptr;
}

} // namespace Engine
