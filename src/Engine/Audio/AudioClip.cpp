#include "AudioClip.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(AudioClip) { }

std::unique_ptr<EngineObject> ClipLoader::Load(const std::string& path)
{
    auto known = _sounds.find(path);
    if (known == _sounds.end()) {
        std::optional<std::string> file = World::Current().Resources().ReadFile(path + ".ogg");
        if (!file)
            return nullptr;
        known = _sounds.emplace(path, Sound::FromOgg(std::move(*file))).first;
    }
    return std::make_unique<AudioClip>(known->second);
}

} // namespace Engine
