#include "Synthesis/Mixdown.h"

#include <numbers>

namespace Engine::Synthesis {

namespace {

template<class Samples> float PeakOf(const Samples& samples) {
    float peak = 0;
    for (const auto sample : samples) peak = std::max<float>(peak, std::abs(sample));
    return peak;
}

template<class Samples> float LoudestMean(const Samples& samples, size_t window) {
    const auto square = [&](size_t i) { return double(samples[i]) * samples[i]; };
    double sum = 0, most = 0;
    for (size_t i = 0; i < samples.size(); i++)
        most = std::max(most, sum += square(i) - (i >= window ? square(i - window) : 0));
    return std::sqrt(most / window);
}

// Schroeder's reverberator: parallel comb filters that lose their highs, then all-pass filters.
std::vector<float> Reverberate(const std::vector<float>& dry, float rate, float detune) {
    std::vector<float> wet(dry.size());
    for (const float seconds : {0.0297f, 0.0371f, 0.0411f, 0.0437f, 0.0503f, 0.0571f}) {
        std::vector<float> line((seconds + detune) * rate);
        const float feedback = std::pow(0.001f, seconds / 1.5f);
        float damped = 0;
        for (size_t i = 0, at = 0; i < dry.size(); i++, at = at + 1 == line.size() ? 0 : at + 1) {
            wet[i] += line[at] * 0.25f;
            damped += (line[at] - damped) * 0.45f;
            line[at] = dry[i] + damped * feedback + 1e-12f; // numbers nearer to zero are slow
        }
    }
    for (const float seconds : {0.0126f, 0.005f, 0.0017f}) {
        std::vector<float> line(seconds * rate);
        for (size_t i = 0, at = 0; i < wet.size(); i++, at = at + 1 == line.size() ? 0 : at + 1) {
            const float fed = wet[i] + 0.6f * line[at];
            wet[i] = std::exchange(line[at], fed) - 0.6f * fed;
        }
    }
    return wet;
}

} // namespace

Mixdown::Mixdown(int32_t rate, int32_t channels, float loopSeconds)
    : _rate(rate), _loopFrames(loopSeconds * rate), _channels(channels) {}

void Mixdown::Add(std::span<const float> samples, float seconds, float gain, float pan) {
    const size_t start = std::max(seconds, 0.0f) * _rate;
    for (size_t side = 0; side < _channels.size(); side++) {
        std::vector<float>& channel = _channels[side];
        channel.resize(std::max(channel.size(), start + samples.size()));
        const float level = _channels.size() == 1 ? gain : gain * std::min(1 + (side ? pan : -pan), 1.0f);
        for (size_t i = 0; i < samples.size(); i++) channel[start + i] += samples[i] * level;
    }
}

void Mixdown::AddReverb(float amount) {
    if (amount <= 0) return;
    for (size_t side = 0; side < _channels.size(); side++) {
        std::vector<float>& channel = _channels[side];
        channel.resize(channel.size() + _rate * 3 / 2);
        const std::vector<float> wet = Reverberate(channel, _rate, side * 0.0013f);
        for (size_t i = 0; i < channel.size(); i++) channel[i] += wet[i] * amount;
    }
}

void Mixdown::WrapOrTrim() {
    size_t length = _loopFrames;
    for (std::vector<float>& channel : _channels) {
        for (size_t i = _loopFrames; _loopFrames > 0 && i < channel.size(); i++) channel[i % _loopFrames] += channel[i];
        const float inaudible = PeakOf(channel) * 0.003f;
        const auto last =
            std::find_if(channel.rbegin(), channel.rend(), [&](float x) { return std::abs(x) > inaudible; });
        if (_loopFrames == 0) length = std::max<size_t>(length, channel.rend() - last);
    }
    const size_t fade = _loopFrames > 0 ? 0 : std::min<size_t>(length / 4, _rate / 50);
    for (std::vector<float>& channel : _channels) {
        channel.resize(length);
        for (size_t i = 0; i < fade; i++) channel[length - 1 - i] *= float(i) / fade;
    }
}

AudioSamples Mixdown::Finish(float peak) {
    constexpr float usualLoudness = 0.36f; // as a part of the peak
    WrapOrTrim();
    float level = 1e-9f;
    for (const std::vector<float>& channel : _channels)
        level = std::max({level, PeakOf(channel), LoudestMean(channel, _rate / 10) / usualLoudness});
    AudioSamples samples{_rate, int32_t(_channels.size())};
    for (size_t i = 0; i < _channels[0].size(); i++)
        for (const std::vector<float>& channel : _channels)
            samples.values.push_back(channel[i] * (peak / level * 32767));
    return samples;
}

SoundFigures SoundFigures::Measure(const AudioSamples& samples, bool loops) {
    constexpr float fullScale = 32768;
    const std::span<const int16_t> values = samples.All();
    if (values.empty()) return {};
    double energy = 1e-9, slopeEnergy = 0;
    for (size_t i = samples.channels; i < values.size(); i++) {
        energy += double(values[i]) * values[i];
        slopeEnergy += std::pow(values[i] - values[i - samples.channels], 2);
    }
    const float first = values[0], last = values[values.size() - samples.channels];
    return {float(samples.Frames()) / samples.rate, PeakOf(values) / fullScale,
        LoudestMean(values, samples.rate / 10 * samples.channels) / fullScale,
        float(std::sqrt(slopeEnergy / energy) * samples.rate / (2 * std::numbers::pi)),
        (loops ? std::abs(first - last) : std::max(std::abs(first), std::abs(last))) / fullScale};
}

} // namespace Engine::Synthesis
