#include "Audio/AudioDevice.h"

#include "Audio/AudioOutput.h"

#include <SDL2/SDL.h>

namespace Engine {

AudioDevice::AudioDevice() : _device(0) {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
    SDL_AudioSpec wanted{};
    wanted.freq = AudioOutput::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;
    wanted.callback = [](void*, uint8_t* bytes, int size) {
        AudioOutput::Render({reinterpret_cast<float*>(bytes), size / sizeof(float)});
    };
    _device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (_device) SDL_PauseAudioDevice(_device, 0);
}

AudioDevice::~AudioDevice() {
    if (_device) SDL_CloseAudioDevice(_device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void AudioDevice::Update(float seconds) {
    if (_device) return;
    constexpr float longest = 1;
    std::vector<float> unheard(2 * static_cast<size_t>(std::clamp(seconds, 0.0f, longest) * AudioOutput::Rate));
    AudioOutput::Render(unheard);
}

} // namespace Engine
