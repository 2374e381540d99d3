#pragma once
#include "Types/Handle.h"

namespace Engine {

// Decoded samples: mono or interleaved stereo frames.
struct AudioSamples {
    int32_t rate = 48000; // frames a second
    int32_t channels = 1;
    std::vector<int16_t> values;

    int64_t Frames() const { return values.size() / channels; }
};

// A sound that can be played.
class AudioClip final : public EngineObject {
public:
    explicit AudioClip(AudioSamples samples) : _samples(std::make_shared<AudioSamples>(std::move(samples))) {}
    // Loads a recording from the content folder: "Recordings/Click" is Recordings/Click.ogg, .flac or .wav.
    explicit AudioClip(const String& path);
    // The fallback for a clip that can't be read: a short silence.
    AudioClip();

    // Returns the length in seconds.
    float Length() const { return static_cast<float>(samples()->Frames()) / samples()->rate; }

    // Writes a WAV file, or throws an IOException.
    void SaveWave(const String& file) const;

    // Reads them again after Unload.
    const std::shared_ptr<const AudioSamples>& samples() const;
    // Frees the samples of a file, unless they are being played.
    void Unload();

private:
    String _path; // of the content; absent for samples from elsewhere
    mutable std::shared_ptr<const AudioSamples> _samples;
};
DESCRIBED(AudioClip)

} // namespace Engine
