#include "Audio/AudioDevice.h"

#include "Audio/AudioOutput.h"

#include <SDL2/SDL.h>
#include <fcntl.h>
#include <unistd.h>

namespace Engine {

namespace {

// Discards what is written to stderr while it exists.
class MutedStandardError {
public:
    MutedStandardError() {
        const int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
        dup2(nowhere, STDERR_FILENO);
        close(nowhere);
    }
    ~MutedStandardError() {
        dup2(_original, STDERR_FILENO);
        close(_original);
    }

private:
    int _original = dup(STDERR_FILENO);
};

} // namespace

// Returns 0 when there is no sound device.
static SDL_AudioDeviceID OpenSoundDevice() {
    const MutedStandardError muted; // the drivers print several lines for each device that they miss
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return 0;
    SDL_AudioSpec wanted{};
    wanted.freq = AudioOutput::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;
    wanted.callback = [](void*, uint8_t* bytes, int size) {
        AudioOutput::Render({reinterpret_cast<float*>(bytes), size / sizeof(float)});
    };
    return SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
}

AudioDevice::AudioDevice() : _device(OpenSoundDevice()) {
    if (_device)
        SDL_PauseAudioDevice(_device, 0);
    else
        fputs("There is no sound device. Playing without sound.\n", stderr);
}

// The device and SDL's audio subsystem stay open until the program ends. To close the device, SDL waits until the sound
// system has taken the last samples, which a suspended one never does; to quit the subsystem, up to a tenth of a second
// for its thread that looks for new devices.
AudioDevice::~AudioDevice() {
    if (_device) SDL_PauseAudioDevice(_device, 1);
}

void AudioDevice::Update(float seconds) {
    if (_device) return;
    constexpr float longest = 1;
    std::vector<float> unheard(2 * static_cast<size_t>(std::clamp(seconds, 0.0f, longest) * AudioOutput::Rate));
    AudioOutput::Render(unheard);
}

} // namespace Engine
