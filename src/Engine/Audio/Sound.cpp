/*
 * Makes immutable sounds from Ogg Vorbis files or float samples, and the readers that deliver them
 * as interleaved 16-bit stereo. FromOgg opens a decoder to learn rate and length, then either
 * keeps all decoded samples or only the compressed bytes. A compressed sound starts a new decoder
 * at each Open, while a decoded one copies out of its vector. Every reader has its own position
 * and shares ownership of the data, so several can play one sound at once. Mono input is doubled
 * to two channels on both ways in.
 */
#include "Sound.h"

#include "Support/Exception.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <vorbis/vorbisfile.h>

namespace Engine {

namespace {

/// Sounds up to this length are decoded when they are loaded, to about two megabytes.
constexpr int SecondsInMemory = 10;

class DecodedSound final : public Sound {
public:
    // The base is initialized before the member, so the size is read before the vector is moved
    // away.
    DecodedSound(std::vector<int16_t> samples, int rate)
        : Sound(rate, int64_t(samples.size() / 2)), _samples(std::move(samples))
    {
    }

    std::unique_ptr<SoundReader> Open() const override;

private:
    class Reader;

    std::vector<int16_t> _samples;
};

class DecodedSound::Reader final : public SoundReader {
public:
    // _sound is declared first and so initialized first; the reference in _samples stays valid
    // because _sound keeps its owner alive.
    explicit Reader(std::shared_ptr<const Sound> sound)
        : _sound(std::move(sound)), _samples(static_cast<const DecodedSound&>(*_sound)._samples)
    {
    }

    int Read(std::span<int16_t> samples) override
    {
        // Position and count are in single samples, two a frame. At the end the count is 0.
        const size_t count = std::min(samples.size(), _samples.size() - _position);
        std::copy_n(_samples.begin() + ptrdiff_t(_position), count, samples.begin());
        _position += count;
        return int(count / 2);
    }
    void Seek(int64_t frame) override { _position = size_t(frame) * 2; }

private:
    std::shared_ptr<const Sound> _sound;
    const std::vector<int16_t>& _samples;
    size_t _position = 0;
};

std::unique_ptr<SoundReader> DecodedSound::Open() const
{
    // shared_from_this needs a sound that a shared_ptr owns, which both factories see to.
    return std::make_unique<Reader>(shared_from_this());
}

/// A Vorbis decoder over a file in memory.
class OggReader final : public SoundReader {
public:
    explicit OggReader(std::shared_ptr<const std::string> file) : _file(std::move(file))
    {
        // The decoder keeps this address for its callbacks, so the reader can't be copied. There
        // is no close callback, since _file owns the bytes.
        if (ov_open_callbacks(this, &_decoder, nullptr, 0, {ReadFile, SeekFile, nullptr, TellFile}) != 0)
            throw Support::ProtocolException("The sound is no Ogg Vorbis file");
        _channels = ov_info(&_decoder, -1)->channels;
        if (_channels > 2) {
            // The destructor doesn't run when a constructor throws, so the decoder is cleared
            // here.
            ov_clear(&_decoder);
            throw Support::ProtocolException("The sound has more than two channels");
        }
    }
    ~OggReader() override { ov_clear(&_decoder); }
    OggReader(const OggReader&) = delete;
    OggReader& operator=(const OggReader&) = delete;

    int Rate() { return int(ov_info(&_decoder, -1)->rate); }
    int64_t FrameCount() { return ov_pcm_total(&_decoder, -1); }

    int Read(std::span<int16_t> samples) override
    {
        const size_t wanted = samples.size() / 2;
        size_t count = 0;
        // ov_read may return less than was asked for, so it is called until the span is full or
        // the stream ends.
        while (count < wanted) {
            // In bytes of the file's own channels: 1000 mono frames ask for 2000 bytes, half of
            // the space left, and DoubleChannels then fills the other half.
            const int room = int((wanted - count) * size_t(_channels) * sizeof(int16_t));
            int stream = 0;
            const long size = ov_read(&_decoder, reinterpret_cast<char*>(&samples[count * 2]), room, 0, 2, 1, &stream);
            // A hole is a gap in the data after which decoding can go on. The code is negative, so
            // it must be tested before the check that ends the loop.
            if (size == OV_HOLE)
                continue;
            if (size <= 0)
                break;
            const size_t frames = size_t(size) / sizeof(int16_t) / size_t(_channels);
            if (_channels == 1)
                DoubleChannels(samples.subspan(count * 2, frames * 2));
            count += frames;
        }
        return int(count);
    }
    void Seek(int64_t frame) override { ov_pcm_seek(&_decoder, frame); }

private:
    /// Duplicates each sample in place, from the end.
    static void DoubleChannels(std::span<int16_t> samples)
    {
        // Going down, a source at i / 2 is read before it is overwritten: a b _ _ becomes a a b b.
        // Upwards, b would be lost at index 1.
        for (size_t i = samples.size(); i-- > 0;)
            samples[i] = samples[i / 2];
    }

    static size_t ReadFile(void* to, size_t size, size_t count, void* self)
    {
        auto& reader = *static_cast<OggReader*>(self);
        const size_t bytes = std::min(size * count, reader._file->size() - reader._position);
        std::memcpy(to, reader._file->data() + reader._position, bytes);
        reader._position += bytes;
        // Like fread, this returns whole items, not bytes, and 0 at the end.
        return size ? bytes / size : 0;
    }
    static int SeekFile(void* self, ogg_int64_t offset, int origin)
    {
        auto& reader = *static_cast<OggReader*>(self);
        const auto size = int64_t(reader._file->size());
        const int64_t from = origin == SEEK_SET ? 0 : origin == SEEK_CUR ? int64_t(reader._position) : size;
        // A target outside of the file is refused and leaves the position as it was; the end
        // itself is allowed.
        if (from + offset < 0 || from + offset > size)
            return -1;
        reader._position = size_t(from + offset);
        return 0;
    }
    static long TellFile(void* self) { return long(static_cast<OggReader*>(self)->_position); }

    std::shared_ptr<const std::string> _file;
    size_t _position = 0;
    OggVorbis_File _decoder {};
    int _channels = 0;
};

class CompressedSound final : public Sound {
public:
    CompressedSound(std::shared_ptr<const std::string> file, int rate, int64_t frameCount)
        : Sound(rate, frameCount), _file(std::move(file))
    {
    }

    std::unique_ptr<SoundReader> Open() const override { return std::make_unique<OggReader>(_file); }

private:
    std::shared_ptr<const std::string> _file;
};

} // namespace

std::shared_ptr<const Sound> Sound::FromOgg(std::string file)
{
    const auto shared = std::make_shared<const std::string>(std::move(file));
    OggReader reader(shared);
    const int rate = reader.Rate();
    const int64_t frameCount = reader.FrameCount();
    if (rate <= 0 || frameCount <= 0)
        throw Support::ProtocolException("The sound is empty");
    // At 44,100 frames per second the limit is 441,000 frames; a sound of just that length is
    // still decoded here.
    if (frameCount > int64_t(rate) * SecondsInMemory)
        return std::make_shared<CompressedSound>(shared, rate, frameCount);

    std::vector<int16_t> samples(size_t(frameCount) * 2);
    // The decoder may deliver fewer frames than it announced. The vector is cut to what was read,
    // since DecodedSound takes its frame count from it.
    samples.resize(size_t(reader.Read(samples)) * 2);
    return std::make_shared<DecodedSound>(std::move(samples), rate);
}

std::shared_ptr<const Sound> Sound::FromSamples(std::span<const float> samples, int channels, int rate)
{
    std::vector<int16_t> converted;
    for (const float sample : samples) {
        // Clamping keeps the product within 16 bits: 1 gives 32767, -1 gives -32767 and 0.5 gives
        // 16384.
        const auto value = int16_t(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767));
        converted.insert(converted.end(), channels == 1 ? 2 : 1, value);
    }
    return std::make_shared<DecodedSound>(std::move(converted), rate);
}

} // namespace Engine
