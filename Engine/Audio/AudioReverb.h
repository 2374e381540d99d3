#pragma once
#include "Audio/AudioGraph.h"
#include "Scene/Component.h"

namespace Engine {

// How a room reverberates.
struct AudioReverbSettings {
    float decay = 0;         // in seconds, until a sound has lost 60 dB
    float size = 10;         // the average distance that sound travels between two walls, in metres, up to 24
    float brightness = 5000; // in hertz; higher tones fade sooner
    float loudness = 1;      // 0 for a room without reverberation
};
DESCRIBED(AudioReverbSettings)

// The room in which the sounds of mixer groups with "reverb" are heard. The last active one counts.
class AudioReverbZone : public Component {
public:
    AudioReverbSettings reverb;

protected:
    void OnEnable() override;
    void OnDisable() override;
};
DESCRIBED(AudioReverbZone)

// The reverberation of the sounds of one mixer group.
class AudioReverb {
public:
    // Adds the reverberation of the samples, and of earlier ones, to the output.
    void Render(std::span<const float> samples, std::span<float> output);

private:
    static constexpr int32_t Lines = 8, LineFrames = 1 << 13;

    void Resize(const AudioReverbSettings& settings);
    float Diffuse(int32_t side, float sample);

    // Delay lines that feed each other. Even ones are heard at the left, odd ones at the right.
    struct Line {
        std::array<float, LineFrames> samples;
        int32_t length;
        float feedback, damped;
    };
    std::array<Line, Lines> _lines{};
    std::array<std::array<std::array<float, 1024>, 3>, 2> _diffusers{}; // of each side, one after another
    uint32_t _at = 0;                                                   // where all of them are written
    float _size = 0, _decay = 0;
    int64_t _unfed = 0; // the frames since the last sound
    AudioGain _gain;
};

} // namespace Engine
