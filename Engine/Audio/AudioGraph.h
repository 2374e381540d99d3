#pragma once

// What the thread of the sound device works with. The main thread changes it under the lock alone.
namespace Engine {

// So many frames are rendered at once; changes spread over them, or they would click.
constexpr int32_t BlockFrames = 256;
using AudioBlock = std::array<float, 2 * BlockFrames>;

std::unique_lock<std::mutex> LockAudio();

// Takes part in the output as long as it has something to add.
class AudioPart {
public:
    virtual ~AudioPart() = default;

    // Adds its next frames, a block at most. False when it was the last time.
    virtual bool Render(std::span<float> output) = 0;
};

// What reads the others' sounds comes after them.
enum class AudioStage { Voices, Mixers };
void AddAudioPart(AudioStage stage, std::shared_ptr<AudioPart> part);

// Lets through what lies below the cutoff, or above it.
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
};

// A volume for each side that reaches its next value without a jump.
struct AudioGain {
    float left = 0, right = 0;

    // Adds the samples to the output.
    void MoveTo(const AudioGain& next, std::span<const float> samples, std::span<float> output);
    bool IsSilent() const { return left == 0 && right == 0; }
};

} // namespace Engine
