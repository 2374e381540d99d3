#include "Audio/AudioVoice.h"

#include "Audio/AudioOutput.h"

namespace Engine {

std::shared_ptr<AudioVoice> AudioVoice::Start(const AudioClip& clip, VoiceSettings settings) {
    const std::shared_ptr<AudioVoice> voice(new AudioVoice(clip.samples()));
    voice->_gain = settings.gain; // it begins as its recording does
    voice->_reverbGain = {settings.reverb, settings.reverb};
    voice->_filterSettings = settings.filters;
    voice->_filters.resize(settings.filters.size());
    voice->_settings = std::move(settings);
    AddAudioPart(AudioStage::Voices, voice);
    return voice;
}

void AudioVoice::Change(VoiceSettings settings) {
    const auto locked = LockAudio();
    _settings = std::move(settings);
}

AudioVoice::State AudioVoice::state() const {
    const auto locked = LockAudio();
    return _state;
}

void AudioVoice::state(State value) {
    const auto locked = LockAudio();
    if (_state != State::Over) _state = value;
}

float AudioVoice::time() const {
    const auto locked = LockAudio();
    return _position / _samples->rate;
}

void AudioVoice::time(float seconds) {
    const auto locked = LockAudio();
    _position = std::min<double>(std::max(0.0f, seconds) * _samples->rate, _samples->Frames()); // 0 for no number
}

bool AudioVoice::Render(std::span<float> output) {
    // What is paused or stopped fades out in this block.
    const bool isHeard = _state == State::Playing;
    if (!isHeard && _gain.IsSilent()) return _state != State::Over;

    AudioBlock block;
    const std::span<float> samples = std::span(block).first(output.size());
    const double position = _position;
    if (!Read(samples) && isHeard) _state = State::Over;
    if (_state == State::Paused) _position = position;

    Filter(samples);
    const std::shared_ptr<AudioBus> bus = _settings.bus.lock();
    const float reverb = isHeard ? _settings.reverb : 0;
    if (bus && bus->hasReverb && (reverb > 0 || !_reverbGain.IsSilent()))
        _reverbGain.MoveTo({reverb, reverb}, samples, bus->reverb);
    _gain.MoveTo(isHeard ? _settings.gain : AudioGain(), samples, bus ? std::span(bus->block) : output);
    return _state != State::Over;
}

void AudioVoice::Filter(std::span<float> samples) {
    const auto apply = [this](std::span<float> to) {
        for (size_t i = 0; i < _filters.size(); i++) _filters[i].Apply(_filterSettings[i], to);
    };
    constexpr auto kind = &AudioFilterSettings::isHighPass;
    if (std::ranges::equal(_filterSettings, _settings.filters, {}, kind, kind)) {
        _filterSettings = _settings.filters;
        return apply(samples);
    }
    // A filter that is added or removed fades in or out, or it would click.
    AudioBlock last;
    std::ranges::copy(samples, last.begin());
    apply(std::span(last).first(samples.size()));
    _filterSettings = _settings.filters;
    _filters.assign(_filterSettings.size(), {});
    apply(samples);
    for (size_t i = 0; i < samples.size(); i++) samples[i] = std::lerp(last[i], samples[i], float(i) / samples.size());
}

bool AudioVoice::Read(std::span<float> samples) {
    const double step = static_cast<double>(_settings.speed) * _samples->rate / AudioOutput::Rate;
    const int64_t frames = _samples->Frames();
    const std::span<const int16_t> values = _samples->All();
    const auto value = [&](int64_t frame, int32_t side) -> float {
        if (frame == frames) frame = _settings.loops ? 0 : frames - 1;
        return values[frame * _samples->channels + std::min(side, _samples->channels - 1)];
    };
    for (size_t i = 0; i < samples.size(); i += 2) {
        if (_position >= frames) {
            if (!_settings.loops || frames == 0) {
                std::fill(samples.begin() + i, samples.end(), 0);
                return false;
            }
            _position = std::fmod(_position, frames);
        }
        const int64_t frame = _position;
        const float t = _position - frame;
        for (int32_t side = 0; side < 2; side++) {
            const float from = value(frame, side), to = value(frame + 1, side);
            samples[i + side] = (from + (to - from) * t) / 32768;
        }
        _position += step;
    }
    return true;
}

} // namespace Engine
