#include "Audio/AudioGraph.h"

#include "Audio/AudioOutput.h"

#include <numbers>

namespace Engine {

namespace {

std::mutex lock;
std::array<std::vector<std::shared_ptr<AudioPart>>, 2> stages;

// The least also for what is no number.
float Between(float least, float value, float most) { return std::min(std::max(least, value), most); }

// Turns the output down before it would clip, so that many loud sounds don't crackle, and up again within 0.2 s. To
// know of a peak in time, it plays everything 64 frames (1.3 ms) late.
void Limit(std::span<float> block) {
    constexpr size_t delay = 2 * 64;
    static std::array<float, delay + AudioBlock().size()> known{}; // begins with what is still to be played
    static float gain = 1;
    const auto end = std::ranges::copy(block, known.begin() + delay).out;
    float peak = 1;
    for (auto sample = known.begin(); sample != end; ++sample) peak = std::max(peak, std::abs(*sample));
    const float next = std::min(1 / peak, gain + 2.5f * block.size() / AudioOutput::Rate);
    const size_t steps = next < gain ? std::min(delay, block.size()) : block.size();
    const float step = (next - gain) / steps;
    for (size_t i = 0; i < block.size(); i++) {
        if (i < steps) gain += step;
        block[i] = std::clamp(known[i] * gain, -1.0f, 1.0f);
    }
    gain = next;
    std::copy(end - delay, end, known.begin());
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
        Limit(block);
    }
}

void AudioFilterState::Apply(const AudioFilterSettings& settings, std::span<float> samples) {
    // A state variable filter of second order: unlike the direct forms, it does not click while its cutoff moves.
    const float damping = 1 / Between(0.1f, settings.resonance, 10);
    const float cutoff = Between(10, settings.cutoff, 0.45f * AudioOutput::Rate);
    const float last = _cutoff > 0 ? _cutoff : cutoff;
    _cutoff = cutoff;
    constexpr size_t stretch = 64; // frames with the same cutoff
    for (size_t start = 0; start < samples.size(); start += 2 * stretch) {
        const size_t end = std::min(start + 2 * stretch, samples.size());
        const float now = std::lerp(last, cutoff, float(end) / samples.size());
        const float speed = std::tan(std::numbers::pi_v<float> * now / AudioOutput::Rate);
        const float a1 = 1 / (1 + speed * (speed + damping)), a2 = speed * a1, a3 = speed * a2;
        for (size_t i = start; i < end; i++) {
            auto& [first, second] = _channels[i % 2];
            const float in = samples[i], rest = in - second;
            const float band = a1 * first + a2 * rest, low = second + a2 * first + a3 * rest;
            first = 2 * band - first;
            second = 2 * low - second;
            samples[i] = settings.isHighPass ? in - damping * band - low : low;
        }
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
