#include "AudioOutput.h"

#include "Engine/Audio/Mixer.h"
#include "Engine/Core/Log.h"

#include <SDL.h>

namespace Engine {

namespace {

void FillBuffer(void* mixer, uint8_t* buffer, int size)
{
    static_cast<Mixer*>(mixer)->Render({reinterpret_cast<float*>(buffer), size_t(size) / sizeof(float)});
}

} // namespace

AudioOutput::AudioOutput(Mixer& mixer) : _mixer(mixer)
{
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        Open();
}

AudioOutput::~AudioOutput()
{
    Close();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void AudioOutput::Open()
{
    SDL_AudioSpec wanted {};
    wanted.freq = Mixer::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    // A fiftieth of a second.
    wanted.samples = 1024;
    wanted.callback = FillBuffer;
    wanted.userdata = &_mixer;
    _device = SDL_OpenAudioDevice(nullptr, false, &wanted, nullptr, 0);
    if (!_device) {
        Log::Message(std::string("No sound comes out: ") + SDL_GetError());
        return;
    }
    _mixer.SetHasDevice(true);
    SDL_PauseAudioDevice(_device, false);
}

void AudioOutput::Close()
{
    if (!_device)
        return;
    SDL_CloseAudioDevice(_device);
    _device = 0;
    _mixer.SetHasDevice(false);
}

void AudioOutput::Handle(const SDL_Event& event)
{
    const bool isLost = event.type == SDL_AUDIODEVICEREMOVED && event.adevice.which == _device;
    const bool isFound = event.type == SDL_AUDIODEVICEADDED && !_device;
    if (event.adevice.iscapture || (!isLost && !isFound))
        return;
    Close();
    Open();
    _mixer.OutputChanged.Fire();
}

} // namespace Engine
