#pragma once
#include "Audio/AudioClip.h"
#include "Audio/AudioGraph.h"

namespace Engine {

// Sounds that go on together: a group of a mixer takes them up after each block.
struct AudioBus {
    AudioBlock block{};
};

// How a voice sounds.
struct VoiceSettings {
    AudioGain gain;
    float speed = 1; // of its recording
    bool loops = false;
    std::vector<AudioFilterSettings> filters;
    std::weak_ptr<AudioBus> bus; // without one it goes straight to the output
};

// A clip as it is being played.
class AudioVoice final : public AudioPart {
public:
    static std::shared_ptr<AudioVoice> Start(const AudioClip& clip, VoiceSettings settings);

    bool Plays(const AudioClip& clip) const { return clip.samples == _samples; }
    void Change(VoiceSettings settings);

    enum class State { Playing, Paused, Over };
    State state() const;
    // Over is for ever.
    void state(State value);

    // In seconds of the recording.
    float time() const;
    void time(float seconds);

private:
    explicit AudioVoice(std::shared_ptr<const AudioSamples> samples) : _samples(std::move(samples)) {}

    bool Render(std::span<float> output) override;
    // The next frames of the recording; false when they are the last.
    bool Read(std::span<float> samples);

    const std::shared_ptr<const AudioSamples> _samples;
    VoiceSettings _settings;
    double _position = 0; // in frames of the recording
    AudioGain _gain;
    std::vector<AudioFilterState> _filters;
    State _state = State::Playing;
};

} // namespace Engine
