#pragma once

#include "Engine/Core/Asset.h"
#include "Engine/Core/Resources.h"
#include "Sound.h"

namespace Engine {

/// A sound that sources can play.
class AudioClip final : public Asset {
    DESCRIBED_CLASS(AudioClip, Asset);

public:
    explicit AudioClip(std::shared_ptr<const Sound> sound) : _sound(std::move(sound)) { }

    /// In seconds.
    float Length() const { return _sound->Length(); }
    const std::shared_ptr<const Sound>& Samples() const { return _sound; }

private:
    std::shared_ptr<const Sound> _sound;
};

/// Loads the content's Ogg Vorbis files: "sounds/click" is "sounds/click.ogg". A sound that was decoded once stays in
/// memory even when its clip goes: a late sound is worse than none, and all sounds together take less room than a few
/// pictures.
class ClipLoader final : public AssetLoader {
public:
    AssetMaker Read(const std::string& path, std::vector<std::string>* needs) override;

private:
    std::unordered_map<std::string, std::shared_ptr<const Sound>> _sounds;
    std::mutex _lock;
};

} // namespace Engine
