#include "Mixer.h"

#include "AudioClip.h"
#include "Engine/Core/World.h"
#include "Engine/Host/Host.h"
#include "Support/Exception.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <array>
#include <cmath>
#include <cstdlib>

namespace Engine {

namespace {

/// Frames mixed in one step. Sounds are refilled, started and ended between steps.
constexpr size_t StepFrames = 1024;
/// Frames of a sound in one buffer. Four buffers last a step even at the highest pitch.
constexpr size_t BufferFrames = 2048;
constexpr size_t BufferCount = 4;
constexpr float LowestPitch = 0.01f;
constexpr float HighestPitch = 4;

/// OpenAL's upper limit for the gain.
constexpr float LargestGain = 10;
/// At this loudness or less a group is silent.
constexpr float SilentDecibels = -80;

/// Seconds by which a frame without a device advances the sounds at most. Only loops would still play after that.
constexpr float LongestStep = 10;

template <typename Function> Function LoopbackFunction(const char* name)
{
    return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}

} // namespace

/// The mixing thread's part of a voice: its OpenAL source and the buffers that were read ahead.
class Mixer::Channel {
public:
    explicit Channel(std::shared_ptr<Voice> voice)
        : _voice(std::move(voice)), _reader(_voice->Sound->Open()), _first(_voice->Position)
    {
        _reader->Seek(_first);
    }
    ~Channel()
    {
        if (!_source)
            return;
        alDeleteSources(1, &_source);
        alDeleteBuffers(BufferCount, _buffers.data());
    }
    Channel(const Channel&) = delete;
    Channel& operator=(const Channel&) = delete;

    bool IsPlaying() const { return _voice->IsPlaying; }

    /// Called before a step: queues the next buffers.
    void Prepare()
    {
        if (!_source && !Open())
            return;
        alSourcef(_source, AL_GAIN, std::clamp(_voice->Volume * *_voice->GroupGain, 0.0f, LargestGain));
        alSourcef(_source, AL_PITCH, std::clamp(_voice->Pitch.load(), LowestPitch, HighestPitch));

        for (int done = Ask(AL_BUFFERS_PROCESSED); done > 0; --done) {
            ALuint buffer = 0;
            alSourceUnqueueBuffers(_source, 1, &buffer);
            _first += _lengths[_oldest];
            _oldest = (_oldest + 1) % BufferCount;
            Fill(buffer);
        }
        if (Ask(AL_SOURCE_STATE) != AL_PLAYING && Ask(AL_BUFFERS_QUEUED) > 0)
            alSourcePlay(_source);
    }

    /// Called after a step: updates the voice's position.
    void Tell()
    {
        if (!_source)
            return;
        const int64_t length = std::max<int64_t>(_voice->Sound->FrameCount(), 1);
        const int64_t position = _first + Ask(AL_SAMPLE_OFFSET);
        if (_hasEnded && Ask(AL_SOURCE_STATE) != AL_PLAYING)
            _voice->IsPlaying = false;
        _voice->Position = _voice->IsPlaying ? position % length : 0;
    }

private:
    int Ask(ALenum what) const
    {
        ALint value = 0;
        alGetSourcei(_source, what, &value);
        return value;
    }

    /// False when OpenAL has no free source; the voice waits for one.
    bool Open()
    {
        alGetError();
        alGenSources(1, &_source);
        if (alGetError() != AL_NO_ERROR) {
            _source = 0;
            return false;
        }
        // Left and right go straight to the speakers instead of being placed in a room.
        alSourcei(_source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);
        alSourcef(_source, AL_MAX_GAIN, LargestGain);
        alGenBuffers(BufferCount, _buffers.data());
        for (const ALuint buffer : _buffers)
            Fill(buffer);
        return true;
    }

    void Fill(ALuint buffer)
    {
        std::array<int16_t, BufferFrames * 2> samples;
        size_t count = 0;
        while (count < BufferFrames && !_hasEnded) {
            const int read = _reader->Read(std::span(samples).subspan(count * 2));
            count += size_t(read);
            if (count == BufferFrames)
                break;
            // A loop that gives no frames even from its start is damaged.
            _hasEnded = !_voice->IsLooping || (read == 0 && _isAtStart);
            _reader->Seek(0);
            _isAtStart = true;
        }
        if (count == 0)
            return;
        _isAtStart = false;
        alBufferData(
            buffer, AL_FORMAT_STEREO16, samples.data(), ALsizei(count * 2 * sizeof(int16_t)), _voice->Sound->Rate());
        alSourceQueueBuffers(_source, 1, &buffer);
        _lengths[_newest] = int64_t(count);
        _newest = (_newest + 1) % BufferCount;
    }

    std::shared_ptr<Voice> _voice;
    std::unique_ptr<SoundReader> _reader;
    ALuint _source = 0;
    std::array<ALuint, BufferCount> _buffers {};
    /// The frames in each queued buffer, as a ring.
    std::array<int64_t, BufferCount> _lengths {};
    size_t _oldest = 0;
    size_t _newest = 0;
    /// The first frame of the oldest queued buffer, counted on through repetitions.
    int64_t _first;
    bool _isAtStart = false;
    bool _hasEnded = false;
};

/// A loopback device: it returns its samples to the program.
struct Mixer::OpenAl {
    OpenAl()
    {
        // Otherwise OpenAL would connect to sound servers and start their threads, though the samples come to us.
        setenv("ALSOFT_DRIVERS", "null", true);
        Device = LoopbackFunction<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT")(nullptr);
        const ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT,
            ALC_FREQUENCY, Rate, ALC_HRTF_SOFT, ALC_FALSE, ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
        Context = Device ? alcCreateContext(Device, attributes) : nullptr;
        if (!Context || !alcMakeContextCurrent(Context))
            throw Support::InvalidOperationException("The mixer did not start");
    }
    ~OpenAl()
    {
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(Context);
        alcCloseDevice(Device);
    }

    ALCdevice* Device = nullptr;
    ALCcontext* Context = nullptr;
};

Mixer::Mixer(World& world) : _openAl(std::make_unique<OpenAl>())
{
    world.Resources().AddLoader(std::make_unique<ClipLoader>());
    world.Part<Host>().Paused.Subscribe([this](bool isPaused) { SetPaused(isPaused); });
    world.OnPhase(FramePhase::Arrivals, [this, &world] { FollowClock(world.Clock().UnscaledDeltaTime()); });
}

Mixer::~Mixer() = default;

std::optional<float> Mixer::Loudness(const std::string& group) const
{
    const auto found = _groups.find(group);
    return found != _groups.end() && found->second.IsSet ? std::optional(found->second.Decibels) : std::nullopt;
}

void Mixer::SetLoudness(const std::string& group, float decibels)
{
    Group& changed = _groups[group];
    changed.Decibels = decibels;
    changed.IsSet = true;
    *changed.Gain = decibels > SilentDecibels ? std::pow(10.0f, decibels / 20) : 0;
}

void Mixer::Play(std::shared_ptr<Voice> voice)
{
    auto channel = std::make_unique<Channel>(std::move(voice));
    std::lock_guard guard(_lock);
    _channels.push_back(std::move(channel));
}

void Mixer::SetPaused(bool isPaused)
{
    std::lock_guard guard(_lock);
    _isPaused = isPaused;
    // The next frame's time includes the pause.
    _skipsNextFrame = true;
}

void Mixer::Render(std::span<float> samples)
{
    static const auto renderSamples = LoopbackFunction<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");

    std::lock_guard guard(_lock);
    std::erase_if(_channels, [](const auto& channel) { return !channel->IsPlaying(); });
    if (_isPaused) {
        std::fill(samples.begin(), samples.end(), 0.0f);
        return;
    }
    while (!samples.empty()) {
        const size_t frames = std::min(samples.size() / 2, StepFrames);
        for (const auto& channel : _channels)
            channel->Prepare();
        renderSamples(_openAl->Device, samples.data(), ALCsizei(frames));
        for (const auto& channel : _channels)
            channel->Tell();
        samples = samples.subspan(frames * 2);
    }
}

void Mixer::FollowClock(float seconds)
{
    if (_hasDevice || std::exchange(_skipsNextFrame, false))
        return;
    _framesOwed += double(std::min(seconds, LongestStep)) * Rate;
    const auto frames = size_t(_framesOwed);
    _framesOwed -= double(frames);
    if (!_keepsSamples && _channels.empty())
        return;

    const size_t kept = _kept.size();
    _kept.resize(kept + frames * 2);
    Render(std::span(_kept).subspan(kept));
    if (!_keepsSamples)
        _kept.clear();
}

} // namespace Engine
