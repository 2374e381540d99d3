#include "Audio/AudioGraph.h"

#include "Audio/AudioOutput.h"

#include <numbers>

namespace Engine {

namespace {

std::mutex lock;
std::array<std::vector<std::shared_ptr<AudioPart>>, 2> stages;

// The least also for what is no number.
float Between(float least, float value, float most) { return std::min(std::max(least, value), most); }

// Bends what lies above the knee towards 1, so that many loud sounds at once don't crackle.
float SoftClip(float sample) {
    constexpr float knee = 0.8f;
    const float excess = std::abs(sample) - knee;
    return excess > 0 ? std::copysign(knee + (1 - knee) * std::tanh(excess / (1 - knee)), sample) : sample;
}

} // namespace

std::unique_lock<std::mutex> LockAudio() { return std::unique_lock(lock); }

void AddAudioPart(AudioStage stage, std::shared_ptr<AudioPart> part) {
    const auto locked = LockAudio();
    stages[static_cast<size_t>(stage)].push_back(std::move(part));
}

void AudioOutput::Render(std::span<float> samples) {
    const auto locked = LockAudio();
    std::ranges::fill(samples, 0);
    for (size_t start = 0; start < samples.size(); start += AudioBlock().size()) {
        const std::span<float> block = samples.subspan(start, std::min(AudioBlock().size(), samples.size() - start));
        for (auto& parts : stages) std::erase_if(parts, [&](const auto& part) { return !part->Render(block); });
        for (float& sample : block) sample = SoftClip(sample);
    }
}

void AudioFilterState::Apply(const AudioFilterSettings& settings, std::span<float> samples) {
    // The usual filter of second order.
    const float cutoff = Between(10, settings.cutoff, 0.45f * AudioOutput::Rate);
    const float angle = 2 * std::numbers::pi_v<float> * cutoff / AudioOutput::Rate, cosine = std::cos(angle);
    const float alpha = std::sin(angle) / (2 * Between(0.1f, settings.resonance, 10));
    const float sign = settings.isHighPass ? -1 : 1, scale = 1 / (1 + alpha);
    const float b1 = sign * (1 - sign * cosine) * scale, b0 = sign * b1 / 2, a1 = -2 * cosine * scale,
                a2 = (1 - alpha) * scale;
    for (size_t i = 0; i < samples.size(); i++) {
        auto& [first, second] = _channels[i % 2];
        const float in = samples[i], out = b0 * in + first;
        first = b1 * in - a1 * out + second;
        second = b0 * in - a2 * out;
        samples[i] = out;
    }
    for (auto& [first, second] : _channels) {
        constexpr float inaudible = 1e-15f; // numbers near to zero are slow
        if (std::abs(first) + std::abs(second) < inaudible) first = second = 0;
    }
}

void AudioGain::MoveTo(const AudioGain& next, std::span<const float> samples, std::span<float> output) {
    const float frames = samples.size() / 2;
    const float leftStep = (next.left - left) / frames, rightStep = (next.right - right) / frames;
    if (!std::isfinite(leftStep + rightStep)) return;
    for (size_t i = 0; i < samples.size(); i += 2) {
        left += leftStep;
        right += rightStep;
        output[i] += samples[i] * left;
        output[i + 1] += samples[i + 1] * right;
    }
    *this = next;
}

} // namespace Engine
