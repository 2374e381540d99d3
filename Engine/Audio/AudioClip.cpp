#include "Audio/AudioClip.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"

#include <sndfile.h>

namespace Engine {

DESCRIBE(AudioClip)
static const AssetKind audioClipKind{Tag<AudioClip>()};

namespace {

AudioSamples ReadSamples(const String& path) {
    const auto fail = [&](const String& reason) {
        throw InvalidDataException("The sound " + path + " can't be read: " + reason);
    };
    SF_INFO info{};
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(sf_open(path.CString(), SFM_READ, &info), sf_close);
    if (!file) fail(sf_strerror(nullptr));
    constexpr int32_t mostChannels = 8, highestRate = 384000;
    if (info.channels < 1 || info.channels > mostChannels || info.samplerate < 1 || info.samplerate > highestRate)
        fail("It has a form that no device plays.");

    AudioSamples samples{.rate = info.samplerate, .channels = std::min(info.channels, 2)};
    constexpr size_t mostValues = 1 << 27; // about half an hour
    std::vector<int16_t> part(info.channels * 4096);
    // What it says about its length need not be true.
    constexpr int64_t usualValues = 1 << 22; // of music
    samples.values.reserve(std::clamp<int64_t>(info.frames, 0, usualValues / 2) * samples.channels);
    while (const sf_count_t frames = sf_readf_short(file.get(), part.data(), part.size() / info.channels)) {
        if (samples.values.size() > mostValues) fail("It is too long.");
        for (sf_count_t i = 0; info.channels > 2 && i < frames * 2; i++) part[i] = part[i / 2 * info.channels + i % 2];
        samples.values.insert(samples.values.end(), part.begin(), part.begin() + frames * samples.channels);
    }
    if (samples.values.empty()) fail("There is nothing in it.");
    return samples;
}

String FindFile(const String& path) {
    for (const char* ending : {".ogg", ".flac"})
        if (String file = ContentFile(path + ending); Files::Exists(file)) return file;
    return ContentFile(path + ".wav");
}

} // namespace

AudioClip::AudioClip(const String& path) : AudioClip(ReadSamples(FindFile(path))) { _path = path; }

AudioClip::AudioClip() : AudioClip(AudioSamples{.values = std::vector<int16_t>(4800)}) {}

const std::shared_ptr<const AudioSamples>& AudioClip::samples() const {
    if (!_samples) {
        Guard([&] { _samples = std::make_shared<AudioSamples>(ReadSamples(FindFile(_path))); });
        if (!_samples) _samples = AudioClip()._samples;
    }
    return _samples;
}

void AudioClip::Unload() {
    if (!_path.IsNull() && _samples.use_count() == 1) _samples = nullptr;
}

void AudioClip::SaveWave(const String& path) const {
    SF_INFO info{
        .samplerate = samples()->rate, .channels = samples()->channels, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(sf_open(path.CString(), SFM_WRITE, &info), sf_close);
    if (!file || sf_writef_short(file.get(), samples()->values.data(), samples()->Frames()) != samples()->Frames())
        throw IOException("The sound " + path + " can't be written: " + sf_strerror(file.get()));
}

} // namespace Engine
