#pragma once
#include "Tasks/Async.h"
#include "Types/Handle.h"

namespace Engine {

// Decoded samples: mono or interleaved stereo frames.
struct AudioSamples {
    int32_t rate = 48000; // frames a second
    int32_t channels = 1;
    std::vector<int16_t> values;
    std::shared_ptr<const std::span<const int16_t>> mapped; // those of a long file, which stay on the disk until played

    std::span<const int16_t> All() const { return mapped ? *mapped : std::span(values); }
    int64_t Frames() const { return All().size() / channels; }
};

// A sound that can be played.
class AudioClip final : public EngineObject {
public:
    explicit AudioClip(AudioSamples samples) : _samples(std::make_shared<AudioSamples>(std::move(samples))) {}
    // Loads a recording from the content folder: "Recordings/Click" is Recordings/Click.ogg, .flac or .wav. The samples
    // of a long one are read when they are needed.
    explicit AudioClip(const String& path);
    // The fallback for a clip that can't be read: a short silence.
    AudioClip();

    // Returns the length in seconds.
    float Length() const { return static_cast<float>(samples()->Frames()) / samples()->rate; }

    // Writes a WAV file, or throws an IOException.
    void SaveWave(const String& file) const;

    // Reads them from the file unless they are loaded.
    std::shared_ptr<const AudioSamples> samples() const;
    // Reads them on a worker, so that samples() returns at once.
    Async<> ReadAhead();
    // Frees the samples of a file once no source plays them.
    void Unload();

private:
    String _path; // of the content; absent for samples from elsewhere
    mutable std::shared_ptr<const AudioSamples> _samples;
    std::weak_ptr<const AudioSamples> _unloaded; // which may still be played
};
DESCRIBED(AudioClip)

} // namespace Engine
