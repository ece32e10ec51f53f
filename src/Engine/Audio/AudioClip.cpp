#include "AudioClip.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(AudioClip) { }

std::unique_ptr<EngineObject> ClipLoader::Load(const std::string& path)
{
    std::optional<std::string> file = World::Current().Resources().ReadFile(path + ".ogg");
    if (!file)
        return nullptr;
    try {
        return std::make_unique<AudioClip>(Sound::FromOgg(std::move(*file)));
    } catch (const Support::ProtocolException& exception) {
        Log::Error("Cannot load the sound " + path + ": " + exception.Message());
        return nullptr;
    }
}

} // namespace Engine
