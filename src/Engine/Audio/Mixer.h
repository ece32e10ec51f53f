#pragma once

#include "Engine/Core/Event.h"
#include "Sound.h"

#include <atomic>
#include <map>
#include <mutex>
#include <optional>
#include <utility>

struct ALCcontext_struct;
struct ALCdevice_struct;

namespace Engine {

class World;

/// One playing of a sound. The main thread changes it while another one mixes.
struct Voice {
    std::shared_ptr<const Engine::Sound> Sound;
    /// From the mixer.
    std::shared_ptr<const std::atomic<float>> GroupGain;
    std::atomic<float> Volume = 1;
    std::atomic<float> Pitch = 1;
    std::atomic<bool> IsLooping = false;
    /// Becomes false when a sound that doesn't loop has ended; whoever sets it to false stops the sound.
    std::atomic<bool> IsPlaying = true;
    /// In frames of the sound. Moves on by itself.
    std::atomic<int64_t> Position = 0;
};

/// Mixes everything that plays into one stream of samples. An audio device takes them from a thread of its own. Without
/// a device the frames do, by the game's clock, so that sounds end in time and tests can listen.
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

    /// The group's loudness as a factor; it follows every change.
    std::shared_ptr<const std::atomic<float>> GainOf(const std::string& group) { return _groups[group].Gain; }
    /// Begins to play, at the position that the voice has.
    void Play(std::shared_ptr<Voice> voice);

    /// The sound comes from another device now, or from none.
    Event<> OutputChanged;

    /// Keeps what is mixed without a device.
    void KeepSamples(bool keep) { _keepsSamples = keep; }
    /// What was kept, since it was last taken.
    std::vector<float> TakeSamples() { return std::exchange(_kept, {}); }

    // For the device.

    /// Whether a device takes the samples.
    void SetHasDevice(bool has) { _hasDevice = has; }
    /// Mixes the next frames; from any thread.
    void Render(std::span<float> samples);

private:
    class Channel;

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
    /// What part of a frame the clock is ahead of the samples.
    double _framesOwed = 0;
    bool _skipsNextFrame = false;

    /// Guards what follows.
    std::mutex _lock;
    std::vector<std::unique_ptr<Channel>> _channels;
    /// In the background nothing sounds and no position moves.
    bool _isPaused = false;
    /// OpenAL's device and context; a device of this kind gives its samples to us.
    ALCdevice_struct* _device = nullptr;
    ALCcontext_struct* _context = nullptr;
};

} // namespace Engine
