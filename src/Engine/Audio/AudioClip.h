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

/// Gives the Ogg Vorbis files of the content: "sounds/click" for "sounds/click.ogg". All sounds of a game are smaller
/// than a few pictures, and late ones are worse than none: what was decoded once stays, also when its clip goes.
class ClipLoader final : public AssetLoader {
public:
    AssetMaker Read(const std::string& path, std::vector<std::string>* needs) override;

private:
    std::unordered_map<std::string, std::shared_ptr<const Sound>> _sounds;
    std::mutex _lock;
};

} // namespace Engine
