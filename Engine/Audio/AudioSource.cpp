#include "Audio/AudioSource.h"

#include "Audio/AudioFilter.h"
#include "Audio/AudioListener.h"
#include "Audio/AudioVoice.h"
#include "Scene/Application.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Types/Numbers.h"

#include <complex>
#include <numbers>

namespace Engine {

DESCRIBE(Rolloff, VALUES(Logarithmic, Linear, Custom))
DESCRIBE(AudioSource, BASE(Component) FIELDS(clip, output, volume, pitch, pan, loops, isMuted, playOnAwake,
                          bypassesFilters, spatialBlend, rolloff, minDistance, maxDistance, customRolloff, spread,
                          dopplerLevel, reverbZoneMix) ACTIONS(Play, Pause, Stop))

void AudioSource::OnEnable() {
    if (playOnAwake) Play();
}

void AudioSource::Play() {
    if (!clip || !IsActive()) return;
    if (_voice && _voice->Plays(*clip) && _voice->state() == AudioVoice::State::Paused) {
        _voice->state(AudioVoice::State::Playing);
        return;
    }
    if (_voice) _voice->state(AudioVoice::State::Over);
    _distance = {};
    _recession = 0;
    _voice = AudioVoice::Start(*clip, Settings());
}

void AudioSource::Pause() {
    if (_voice) _voice->state(AudioVoice::State::Paused);
}

void AudioSource::Stop() {
    if (_voice) _voice->state(AudioVoice::State::Over);
    for (const OneShot& shot : _oneShots) shot.voice->state(AudioVoice::State::Over);
}

bool AudioSource::IsPlaying() const {
    return _voice && clip && _voice->Plays(*clip) && _voice->state() == AudioVoice::State::Playing;
}

void AudioSource::PlayOneShot(const AudioClip& sound, float loudness) {
    if (IsActive()) _oneShots.push_back({AudioVoice::Start(sound, Settings(loudness)), loudness});
}

float AudioSource::time() const { return _voice ? _voice->time() : 0; }

void AudioSource::time(float seconds) {
    if (_voice) _voice->time(seconds);
}

void AudioSource::GetOutputData(std::span<float> samples, int32_t channel) const {
    std::ranges::fill(samples, 0);
    if (!IsPlaying() || isMuted) return;
    const std::shared_ptr<const AudioSamples> samplesOfClip = clip->samples();
    const AudioSamples& recording = *samplesOfClip;
    const int64_t end = std::min<int64_t>(timeSamples(), recording.Frames()), first = end - std::ssize(samples);
    channel = std::clamp(channel, 0, recording.channels - 1);
    for (int64_t frame = std::max<int64_t>(first, 0); frame < end; frame++)
        samples[frame - first] = recording.All()[frame * recording.channels + channel] / 32768.0f * Clamp01(volume);
}

void AudioSource::GetSpectrumData(std::span<float> bins, int32_t channel, FFTWindow window) const {
    std::vector<float> samples(bins.size() * 2);
    GetOutputData(samples, channel);
    const double step = 2 * std::numbers::pi / samples.size();
    if (window == FFTWindow::Hanning)
        for (size_t i = 0; i < samples.size(); i++) samples[i] *= 1 - std::cos(step * i);
    for (size_t bin = 0; bin < bins.size(); bin++) {
        const std::complex<double> turn = std::polar(1.0, -step * bin);
        std::complex<double> sum;
        for (const float sample : samples) sum = sum * turn + double(sample);
        bins[bin] = std::abs(sum) / bins.size();
    }
}

void AudioSource::LateUpdate() {
    if (_voice && _voice->state() == AudioVoice::State::Over) _voice = nullptr; // idle sources take no lock
    if (_voice && !(clip && _voice->Plays(*clip))) _voice->state(AudioVoice::State::Over);
    if (_voice || !_oneShots.empty()) FollowDistance();
    if (_voice && _voice->state() == AudioVoice::State::Playing) _voice->Change(Settings());
    std::erase_if(_oneShots, [](const OneShot& shot) { return shot.voice->state() == AudioVoice::State::Over; });
    for (const OneShot& shot : _oneShots) shot.voice->Change(Settings(shot.loudness));
}

// What jumps has no speed.
void AudioSource::FollowDistance() {
    const AudioListener* listener = AudioListener::Current();
    const float seconds = Application::Get().GetTime().delta;
    if (!listener || seconds <= 0 || spatialBlend <= 0 || dopplerLevel <= 0) return;
    constexpr float fastest = 80, smoothing = 0.04f; // in m/s; in seconds, for the steps of a frame
    const float distance = Distance(Object().transform.position(), listener->Object().transform.position());
    const float speed = (distance - _distance.value_or(distance)) / seconds;
    if (std::abs(speed) <= fastest) _recession += (speed - _recession) * seconds / (seconds + smoothing);
    _distance = distance;
}

VoiceSettings AudioSource::Settings(float loudness) const {
    float heard = isMuted ? 0 : Clamp01(volume) * loudness, side = pan;
    float thrownBack = heard, reverbMix = reverbZoneMix;
    if (const AudioListener* listener = AudioListener::Current(); listener && spatialBlend > 0) {
        const Transform& ear = listener->Object().transform;
        const Vector3 position = Object().transform.position();
        const float distance = Distance(position, ear.position());
        const float blend = spatialBlendCurve.keys.IsEmpty() ? spatialBlend : spatialBlendCurve.Evaluate(distance);
        const float width = spreadCurve.keys.IsEmpty() ? spread : spreadCurve.Evaluate(distance);
        const float near = VolumeAt(distance);
        heard *= std::lerp(1.0f, near, blend);
        thrownBack *= std::lerp(1.0f, std::sqrt(std::max(near, 0.0f)), blend); // it fills the room more evenly
        if (!reverbZoneMixCurve.keys.IsEmpty()) reverbMix = reverbZoneMixCurve.Evaluate(distance);
        side += blend * Clamp01(1 - width / 180) * Normalize(ear.WorldToLocal().TransformPoint(position)).x;
    }

    if (!std::isfinite(heard)) heard = 0;
    constexpr float speedOfSound = 343; // in m/s
    const float shift = speedOfSound / std::max(speedOfSound + _recession * dopplerLevel, speedOfSound / 2);
    VoiceSettings settings{.reverb = bypassReverbZones || heard == 0 ? 0 : thrownBack * Clamp01(reverbMix),
        .speed = pitch > 0 ? std::min(pitch * shift, 100.0f) : 0,
        .loops = loops};
    settings.gain = {heard * Clamp01(1 - side), heard * Clamp01(1 + side)};
    if (output || defaultOutput) settings.bus = (output ? output : defaultOutput)->bus;
    if (bypassesFilters) return settings;
    for (const auto& component : Object().Components())
        if (const AudioFilter* filter = component->As<AudioFilter>(); filter && filter->IsActive())
            settings.filters.push_back({filter->kind == AudioFilterKind::HighPass, filter->cutoff, filter->resonance});
    return settings;
}

float AudioSource::VolumeAt(float distance) const {
    const float near = std::max(minDistance, 0.01f), far = std::max(maxDistance, near + 0.01f);
    const float clamped = std::clamp(distance, near, far);
    switch (rolloff) {
    case Rolloff::Logarithmic: return near / clamped;
    case Rolloff::Linear: return (far - clamped) / (far - near);
    case Rolloff::Custom: return customRolloff.Evaluate(distance);
    }
    return 1;
}

} // namespace Engine
