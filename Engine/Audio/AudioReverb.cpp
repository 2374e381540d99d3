#include "Audio/AudioReverb.h"

#include "Audio/AudioOutput.h"
#include "Types/Describe.h"

#include <numbers>

namespace Engine {

DESCRIBE(AudioReverbSettings, FIELDS(decay, size, brightness, loudness))
DESCRIBE(AudioReverbZone, BASE(Component) FIELDS(reverb))

namespace {

// The active zones with their settings; guarded by the lock.
std::vector<std::pair<const AudioReverbZone*, AudioReverbSettings>> rooms;

constexpr float SpeedOfSound = 343;                               // in m/s
constexpr std::array<int32_t, 3> DiffuserFrames = {601, 241, 83}; // which share no factor

} // namespace

void AudioReverbZone::OnEnable() {
    const auto locked = LockAudio();
    rooms.emplace_back(this, reverb);
}

void AudioReverbZone::OnDisable() {
    const auto locked = LockAudio();
    std::erase_if(rooms, [this](const auto& room) { return room.first == this; });
}

void AudioReverb::Resize(const AudioReverbSettings& settings) {
    if (_size != settings.size) _lines = {};
    _size = settings.size;
    _decay = settings.decay;
    for (int32_t i = 0; i < Lines; i++) {
        constexpr std::array<float, Lines> parts = {0.61f, 0.67f, 0.79f, 0.87f, 1.01f, 1.13f, 1.31f, 1.43f};
        const float seconds = parts[i] * _size / SpeedOfSound;
        _lines[i].length = std::clamp<int32_t>(seconds * AudioOutput::Rate, 1, LineFrames - 1) | 1;
        _lines[i].feedback = std::pow(0.001f, seconds / std::max(_decay, 0.05f));
    }
}

// All-pass filters turn a click into a dense burst of echoes.
float AudioReverb::Diffuse(int32_t side, float sample) {
    constexpr float gain = 0.6f;
    for (size_t i = 0; i < DiffuserFrames.size(); i++) {
        std::array<float, 1024>& line = _diffusers[side][i];
        const float late = line[(_at - DiffuserFrames[i]) % line.size()], fed = sample + gain * late;
        line[_at % line.size()] = fed;
        sample = late - gain * fed;
    }
    return sample;
}

void AudioReverb::Render(std::span<const float> samples, std::span<float> output) {
    AudioReverbSettings room = rooms.empty() ? AudioReverbSettings{.loudness = 0} : rooms.back().second;
    // Numbers near to zero are slow, so a silent room rests.
    const bool isFed = std::ranges::any_of(samples, [](float sample) { return sample != 0; });
    _unfed = isFed ? 0 : _unfed + std::ssize(samples) / 2;
    if (_unfed > 2 * (_decay + 0.2f) * AudioOutput::Rate || (room.loudness <= 0 && _gain.IsSilent())) {
        _size = 0; // begins anew
        _gain = {};
        return;
    }
    // Another room begins when the last one has faded out.
    const bool isOther = room.loudness > 0 && (_size != room.size || _decay != room.decay);
    if (isOther && _gain.IsSilent())
        Resize(room);
    else if (isOther)
        room.loudness = 0;

    const float openness = 1 - std::exp(-2 * std::numbers::pi_v<float> * room.brightness / AudioOutput::Rate);
    AudioBlock block;
    for (size_t i = 0; i < samples.size(); i += 2, _at++) {
        const std::array<float, 2> fed = {Diffuse(0, samples[i]), Diffuse(1, samples[i + 1])};
        std::array<float, 2> heard = {};
        float sum = 0;
        for (int32_t j = 0; j < Lines; j++) {
            Line& line = _lines[j];
            line.damped += (line.samples[(_at - line.length) % LineFrames] - line.damped) * openness;
            heard[j % 2] += j % 4 < 2 ? line.damped : -line.damped;
            sum += line.damped * line.feedback;
        }
        sum *= 2.0f / Lines;
        for (int32_t j = 0; j < Lines; j++)
            _lines[j].samples[_at % LineFrames] = _lines[j].damped * _lines[j].feedback - sum + fed[j % 2];
        block[i] = heard[0];
        block[i + 1] = heard[1];
    }
    const float loudness = std::max(room.loudness, 0.0f) / 4;
    _gain.MoveTo({loudness, loudness}, std::span(block).first(samples.size()), output);
}

} // namespace Engine
