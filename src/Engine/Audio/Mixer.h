#pragma once

#include "Engine/Core/Event.h"
#include "Sound.h"

#include <atomic>
#include <map>
#include <mutex>
#include <optional>
#include <utility>

namespace Engine {

class World;

/// One playback of a sound. The main thread changes it while another thread mixes.
struct Voice {
    std::shared_ptr<const Engine::Sound> Sound;
    /// From the mixer.
    std::shared_ptr<const std::atomic<float>> GroupGain;
    std::atomic<float> Volume = 1;
    std::atomic<float> Pitch = 1;
    std::atomic<bool> IsLooping = false;
    /// Turns false when a sound that doesn't loop has ended. Setting it to false stops the sound.
    std::atomic<bool> IsPlaying = true;
    /// In frames of the sound; the mixer advances it.
    std::atomic<int64_t> Position = 0;
};

/// Mixes all voices into one stream of samples. An audio device pulls them on its own thread. Without a device each
/// game frame does, by the game's clock, so that sounds still end and tests can listen.
class Mixer {
public:
    /// Frames per second; a frame is a left and a right sample between -1 and 1.
    static constexpr int Rate = 48000;

    explicit Mixer(World& world);
    ~Mixer();
    Mixer(const Mixer&) = delete;
    Mixer& operator=(const Mixer&) = delete;

    /// A group's loudness in decibels: 0 as recorded, -80 or less for silence. None when nobody has set it yet.
    std::optional<float> Loudness(const std::string& group) const;
    void SetLoudness(const std::string& group, float decibels);

    /// The group's loudness as a factor, which follows later changes.
    std::shared_ptr<const std::atomic<float>> GainOf(const std::string& group) { return _groups[group].Gain; }
    /// Starts the voice at its position.
    void Play(std::shared_ptr<Voice> voice);

    /// Another output device is in use, or none.
    Event<> OutputChanged;

    /// Keeps what is mixed without a device.
    void KeepSamples(bool keep) { _keepsSamples = keep; }
    /// The samples kept since the last call.
    std::vector<float> TakeSamples() { return std::exchange(_kept, {}); }

    // For the device.

    /// Whether a device pulls the samples.
    void SetHasDevice(bool has) { _hasDevice = has; }
    /// Mixes the next frames. Any thread may call it.
    void Render(std::span<float> samples);

private:
    class Channel;
    struct OpenAl;

    struct Group {
        float Decibels = 0;
        bool IsSet = false;
        std::shared_ptr<std::atomic<float>> Gain = std::make_shared<std::atomic<float>>(1.0f);
    };

    void FollowClock(float seconds);
    void SetPaused(bool isPaused);

    std::map<std::string, Group> _groups;
    bool _hasDevice = false;
    bool _keepsSamples = false;
    std::vector<float> _kept;
    /// The fraction of a frame by which the clock is ahead of the mixed samples.
    double _framesOwed = 0;
    bool _skipsNextFrame = false;

    /// The channels below end before it, for their sources belong to it.
    std::unique_ptr<OpenAl> _openAl;
    /// Guards what follows.
    std::mutex _lock;
    std::vector<std::unique_ptr<Channel>> _channels;
    /// In the background nothing sounds and no position moves.
    bool _isPaused = false;
};

} // namespace Engine
