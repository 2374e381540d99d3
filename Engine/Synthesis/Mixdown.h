#pragma once
#include "Audio/AudioClip.h"

namespace Engine::Synthesis {

// The channels of a sound while it is put together.
class Mixdown {
public:
    // What sounds beyond the length of a loop is added to its start. A length of 0 is no loop.
    Mixdown(int32_t rate, int32_t channels, float loopSeconds);

    // The pan is from -1 at the left to 1 at the right.
    void Add(std::span<const float> samples, float seconds, float gain, float pan);
    // Adds the echo of a hall; an amount of 1 is about as loud as the sound itself.
    void AddReverb(float amount);
    // Scales it to the peak, or lower if it would be louder than sounds with that peak usually are.
    AudioSamples Finish(float peak);

private:
    void WrapOrTrim();

    const int32_t _rate;
    const size_t _loopFrames;
    std::vector<std::vector<float>> _channels;
};

// What a listener would notice. Levels are parts of full scale.
struct SoundFigures {
    float seconds = 0, peak = 0;
    float loudness = 0;   // the root mean square of its loudest tenth of a second
    float brightness = 0; // the root mean square frequency in hertz
    float edge = 0;       // the step at its start or end, or for a loop between the two, which would click

    static SoundFigures Measure(const AudioSamples& samples, bool loops);
};

} // namespace Engine::Synthesis
