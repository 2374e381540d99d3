#pragma once

// The data of the audio thread. The main thread changes it only under the lock.
namespace Engine {

// The frames that are rendered at once; volume changes are ramped over them to avoid clicks.
constexpr int32_t BlockFrames = 256;
using AudioBlock = std::array<float, 2 * BlockFrames>;

std::unique_lock<std::mutex> LockAudio();

// A voice or mixer that adds samples to the output until it has finished.
class AudioPart {
public:
    virtual ~AudioPart() = default;

    // Mixes in its next frames, at most one block. Returns false after the last ones.
    virtual bool Render(std::span<float> output) = 0;
};

// The order of rendering: mixers read what voices have rendered.
enum class AudioStage { Voices, Mixers };
void AddAudioPart(AudioStage stage, std::shared_ptr<AudioPart> part);

// A low-pass or high-pass filter.
struct AudioFilterSettings {
    bool isHighPass = false;
    float cutoff = 5000; // in hertz
    float resonance = 1; // how much it lifts the tones at the cutoff
};

class AudioFilterState {
public:
    void Apply(const AudioFilterSettings& settings, std::span<float> samples);

private:
    struct Channel {
        float first = 0, second = 0;
    };
    std::array<Channel, 2> _channels;
    float _cutoff = 0; // at the end of the last block
};

// The gain of each channel, which ramps to its next value.
struct AudioGain {
    float left = 0, right = 0;

    // Adds the samples to the output.
    void MoveTo(const AudioGain& next, std::span<const float> samples, std::span<float> output);
    bool IsSilent() const { return left == 0 && right == 0; }
};

} // namespace Engine
