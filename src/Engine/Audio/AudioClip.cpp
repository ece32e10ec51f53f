/*
 * Turns a content path into a maker of clips, decoding a sound when it is first asked for and
 * sharing it afterwards.
 */
#include "AudioClip.h"

#include "Engine/Core/World.h"
#include "Engine/Data/Describe.h"

namespace Engine {

DESCRIBE_CLASS(AudioClip) { }

AssetMaker ClipLoader::Read(const std::string& path, std::vector<std::string>*)
{
    std::unique_lock guard(_lock);
    auto known = _sounds.find(path);
    if (known == _sounds.end()) {
        guard.unlock();
        std::optional<std::string> file = World::Current().Resources().ReadFile(path + ".ogg");
        if (!file)
            return nullptr;
        std::shared_ptr<const Sound> sound = Sound::FromOgg(std::move(*file));
        guard.lock();
        // Reading and decoding run unlocked, so two threads may decode the same path; emplace
        // keeps the first sound and both clips share it.
        known = _sounds.emplace(path, std::move(sound)).first;
    }
    return MakeAtOnce([sound = known->second] { return std::make_unique<AudioClip>(sound); });
}

} // namespace Engine
