#pragma once

#include <cstdint>

union SDL_Event;

namespace Engine {

class Mixer;

/// Plays the mixer's output through SDL, which calls it on its own thread. It follows when the audio device changes;
/// without one the mixer goes on by itself.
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
