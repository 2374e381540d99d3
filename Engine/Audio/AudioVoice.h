#pragma once
#include "Audio/AudioClip.h"
#include "Audio/AudioGraph.h"

namespace Engine {

// The sum of the voices of one mixer group, which the mixer reads after each block.
struct AudioBus {
    AudioBlock block{};
    AudioBlock reverb{}; // what the room throws back, if the group has reverberation
    bool hasReverb = false;
};

// The playback settings of a voice.
struct VoiceSettings {
    AudioGain gain;
    float reverb = 0; // the gain of what its group's reverberation gets
    float speed = 1;  // of its recording
    bool loops = false;
    std::vector<AudioFilterSettings> filters;
    std::weak_ptr<AudioBus> bus; // without one it goes straight to the output
};

// One playing instance of a clip.
class AudioVoice final : public AudioPart {
public:
    static std::shared_ptr<AudioVoice> Start(const AudioClip& clip, VoiceSettings settings);

    bool Plays(const AudioClip& clip) const { return clip.samples() == _samples; }
    void Change(VoiceSettings settings);

    enum class State { Playing, Paused, Over };
    State state() const;
    // A voice that is over can't be restarted.
    void state(State value);

    // The playback position in seconds of the clip.
    float time() const;
    void time(float seconds);

private:
    explicit AudioVoice(std::shared_ptr<const AudioSamples> samples) : _samples(std::move(samples)) {}

    bool Render(std::span<float> output) override;
    // Reads the next frames of the clip; returns false when they are the last.
    bool Read(std::span<float> samples);
    void Filter(std::span<float> samples);

    const std::shared_ptr<const AudioSamples> _samples;
    VoiceSettings _settings;
    double _position = 0; // in frames of the recording
    AudioGain _gain, _reverbGain;
    std::vector<AudioFilterSettings> _filterSettings; // of the last block
    std::vector<AudioFilterState> _filters;
    State _state = State::Playing;
};

} // namespace Engine
