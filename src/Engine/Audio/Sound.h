#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace Engine {

/// Reads a sound from start to end. A frame is a left and a right sample.
class SoundReader {
public:
    virtual ~SoundReader() = default;
    /// Reads the next frames and returns their number; fewer than fit only at the end.
    virtual int Read(std::span<int16_t> samples) = 0;
    virtual void Seek(int64_t frame) = 0;
};

/// A clip's audio data. It is immutable, so the mixing thread shares it.
class Sound : public std::enable_shared_from_this<Sound> {
public:
    virtual ~Sound() = default;

    /// From an Ogg Vorbis file with one or two channels; throws a ProtocolException when it is something else. Long
    /// sounds stay compressed and are decoded as they play.
    static std::shared_ptr<const Sound> FromOgg(std::string file);
    /// From samples between -1 and 1, one or two a frame.
    static std::shared_ptr<const Sound> FromSamples(std::span<const float> samples, int channels, int rate);

    /// Frames per second.
    int Rate() const { return _rate; }
    int64_t FrameCount() const { return _frameCount; }
    float Length() const { return float(double(_frameCount) / _rate); }

    /// The reader may outlive the clip.
    virtual std::unique_ptr<SoundReader> Open() const = 0;

protected:
    Sound(int rate, int64_t frameCount) : _rate(rate), _frameCount(frameCount) { }

private:
    int _rate;
    int64_t _frameCount;
};

} // namespace Engine
