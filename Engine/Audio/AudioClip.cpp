#include "Audio/AudioClip.h"

#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Scene/Assets.h"
#include "Tasks/Workers.h"
#include "Types/Describe.h"

#include <fcntl.h>
#include <sndfile.h>
#include <sys/mman.h>
#include <unistd.h>

namespace Engine {

DESCRIBE(AudioClip)
static const AssetKind audioClipKind{Tag<AudioClip>()};

namespace {

// An open sound file.
class Recording {
public:
    explicit Recording(const String& path) : _path(path) {
        if (!_file) Fail(sf_strerror(nullptr));
        constexpr int32_t mostChannels = 8, highestRate = 384000;
        if (_info.channels < 1 || _info.channels > mostChannels || _info.samplerate < 1 ||
            _info.samplerate > highestRate)
            Fail("It has a form that no device plays.");
    }

    // As it says itself, which need not be true.
    float Seconds() const { return float(_info.frames) / _info.samplerate; }

    // Uses a plain WAV file where it lies, so that it takes only the memory of what has been played. Reads others.
    AudioSamples MapOrRead() {
        const size_t size = Files::Size(_path), length = size_t(_info.frames) * _info.channels * sizeof(int16_t);
        constexpr std::string_view heading = "data????"; // with the length
        const bool isPlain = (_info.format & ~SF_FORMAT_ENDMASK) == (SF_FORMAT_WAV | SF_FORMAT_PCM_16) &&
                             _info.channels <= 2 && size > length + heading.size() && (size - length) % 2 == 0;
        const int file = isPlain ? open(_path.CString(), O_RDONLY | O_CLOEXEC) : -1;
        if (file < 0) return Read();
        void* const start = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
        close(file);
        if (start == MAP_FAILED) return Read();

        const char* const data = static_cast<const char*>(start) + size - length;
        const std::shared_ptr<const std::span<const int16_t>> mapped(
            new std::span(reinterpret_cast<const int16_t*>(data), length / sizeof(int16_t)),
            [start, size](const std::span<const int16_t>* samples) {
            munmap(start, size);
            delete samples;
        });
        if (!std::string_view(data - heading.size(), heading.size()).starts_with("data")) return Read();
        madvise(start, size, MADV_WILLNEED);
        return {.rate = _info.samplerate, .channels = _info.channels, .mapped = mapped};
    }

    AudioSamples Read() {
        const int32_t channels = _info.channels;
        AudioSamples samples{.rate = _info.samplerate, .channels = std::min(channels, 2)};
        constexpr size_t mostValues = 1 << 27; // about half an hour
        // As integers, values that are too loud would wrap around.
        std::vector<float> part(channels * 4096);
        constexpr int64_t usualValues = 1 << 24; // of music
        samples.values.reserve(std::clamp<int64_t>(_info.frames, 0, usualValues / 2) * samples.channels);
        while (const sf_count_t frames = sf_readf_float(_file.get(), part.data(), part.size() / channels)) {
            if (samples.values.size() > mostValues) Fail("It is too long.");
            for (sf_count_t i = 0; channels > 2 && i < frames * 2; i++) part[i] = part[i / 2 * channels + i % 2];
            const size_t start = samples.values.size(), count = frames * samples.channels;
            samples.values.resize(start + count);
            std::ranges::transform(std::span(part).first(count), samples.values.begin() + start,
                [](float value) { return int16_t(std::min(std::max(-32768.0f, value * 32768), 32767.0f)); });
        }
        if (samples.values.empty()) Fail("There is nothing in it.");
        return samples;
    }

private:
    [[noreturn]] void Fail(const String& reason) const {
        throw InvalidDataException("The sound " + _path + " can't be read: " + reason);
    }

    const String _path;
    SF_INFO _info{};
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> _file{sf_open(_path.CString(), SFM_READ, &_info), sf_close};
};

String FindFile(const String& path) {
    for (const char* ending : {".ogg", ".flac"})
        if (String file = ContentFile(path + ending); Files::Exists(file)) return file;
    return ContentFile(path + ".wav");
}

} // namespace

AudioClip::AudioClip(const String& path) : _path(path) {
    constexpr float longSeconds = 60;
    Recording recording(FindFile(path));
    if (recording.Seconds() < longSeconds) _samples = std::make_shared<AudioSamples>(recording.Read());
}

AudioClip::AudioClip() : AudioClip(AudioSamples{.values = std::vector<int16_t>(4800)}) {}

std::shared_ptr<const AudioSamples> AudioClip::samples() const {
    if (_samples) return _samples;
    if (auto played = _unloaded.lock()) return played;
    Guard([&] { _samples = std::make_shared<AudioSamples>(Recording(FindFile(_path)).MapOrRead()); });
    if (!_samples) _samples = AudioClip()._samples;
    return _samples;
}

Async<> AudioClip::ReadAhead() {
    if (!_samples) _samples = _unloaded.lock();
    if (_samples) co_return;
    const Handle<AudioClip> clip(this);
    std::shared_ptr<const AudioSamples> read;
    try {
        read = co_await Workers::Run([file = FindFile(_path)] {
            return std::shared_ptr<const AudioSamples>(std::make_shared<AudioSamples>(Recording(file).MapOrRead()));
        });
    } catch (const Exception&) {
        co_return; // samples() reports it
    }
    if (clip && !_samples) _samples = std::move(read);
}

void AudioClip::Unload() {
    if (!_path.IsNull() && _samples) _unloaded = std::exchange(_samples, nullptr);
}

void AudioClip::SaveWave(const String& path) const {
    const auto played = samples();
    SF_INFO info{.samplerate = played->rate, .channels = played->channels, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
    const String unfinished = path + ".new"; // a running game may have mapped the old file
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(sf_open(unfinished.CString(), SFM_WRITE, &info), sf_close);
    if (!file || sf_writef_short(file.get(), played->All().data(), played->Frames()) != played->Frames())
        throw IOException("The sound " + path + " can't be written: " + sf_strerror(file.get()));
    file.reset();
    Files::Move(unfinished, path);
}

} // namespace Engine
