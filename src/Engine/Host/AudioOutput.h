#pragma once

#include <cstdint>

union SDL_Event;

namespace Engine {

class Mixer;

/// Brings what the mixer mixes to the loudspeakers, in a thread of SDL's. When there are none, the mixer goes on
/// without; when they change, it follows.
class AudioOutput {
public:
    explicit AudioOutput(Mixer& mixer);
    ~AudioOutput();
    AudioOutput(const AudioOutput&) = delete;
    AudioOutput& operator=(const AudioOutput&) = delete;

    void Handle(const SDL_Event& event);

private:
    void Open();
    void Close();

    Mixer& _mixer;
    /// 0 when there is none.
    uint32_t _device = 0;
};

} // namespace Engine
