#include "Timeline/Tracks.h"

#include "Timeline/Director.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(ActivationTrack, BASE(Track) FIELDS(clips))
DESCRIBE(AnimationTimelineClip, BASE(TimelineClip) FIELDS(clip, holds))
DESCRIBE(AnimationClipTrack, BASE(Track) FIELDS(clips))
DESCRIBE(CameraShot, BASE(TimelineClip) FIELDS(camera))
DESCRIBE(CameraTrack, BASE(Track) FIELDS(clips))
DESCRIBE(Signal, BASE(TimelineClip) FIELDS(method))
DESCRIBE(SignalTrack, BASE(Track) FIELDS(clips))

void ActivationTrack::Evaluate(double, std::span<const float> weights) {
    if (output()) output()->activeSelf(Heaviest(weights) != nullptr);
}

void ActivationTrack::End() {
    if (output()) output()->activeSelf(false);
}

void AnimationClipTrack::Begin() { _playing = std::vector<Playing>(size_t(clips.Count())); }

void AnimationClipTrack::Evaluate(double time, std::span<const float> weights) {
    _time = time;
    for (int32_t i = 0; i < clips.Count(); i++) {
        _playing[i].weight = weights[i];
        if (time >= clips[i].end() && !std::exchange(_playing[i].isOver, true) && clips[i].holds) Apply(i, time, 1);
    }
}

void AnimationClipTrack::Pose() {
    for (int32_t i = 0; i < clips.Count(); i++)
        if (_playing[i].weight > 0) Apply(i, _time, _playing[i].weight);
}

void AnimationClipTrack::End() {
    for (int32_t i = 0; i < clips.Count(); i++)
        if (clips[i].holds && !_playing[i].isOver) Apply(i, clips[i].end(), 1);
    _playing.clear();
}

void AnimationClipTrack::Apply(int32_t index, double time, float weight) {
    const AnimationClip* clip = clips[index].clip.Get();
    if (!clip || !output()) return;
    std::unique_ptr<AnimatedObject>& posed = _playing[index].posed;
    if (!posed) {
        std::vector<const AnimationTrack*> tracks;
        for (const AnimationTrack& track : clip->tracks) tracks.push_back(&track);
        posed = std::make_unique<AnimatedObject>(output()->Object(), tracks);
    }
    const float seconds = clip->length > 0 ? clip->SecondsAt(clips[index].LocalTime(time) / clip->length) : 0;
    std::vector<float> values(size_t(clip->tracks.Count()));
    posed->Read(values);
    for (int32_t i = 0; i < clip->tracks.Count(); i++) {
        const float wanted = clip->tracks[i].curve.Evaluate(seconds);
        values[i] = weight < 1 ? clip->tracks[i].Mix(values[i], wanted, weight) : wanted;
    }
    posed->Write(values);
}

void CameraTrack::Prepare() {
    for (const CameraShot& shot : clips) {
        _cameras.emplace_back(Resolve(shot.camera).GetComponent<VirtualCamera>());
        if (!_cameras.back()) throw InvalidDataException("The object " + shot.camera + " has no VirtualCamera.");
    }
}

void CameraTrack::Evaluate(double, std::span<const float> weights) {
    if (!Heaviest(weights)) return End();
    if (!output()) return;
    CameraBrain::Blend blend;
    float earlier = 0;
    for (size_t i = 0; i < weights.size(); i++) {
        if (weights[i] <= 0) continue;
        blend = {blend.to, _cameras[i], earlier > 0 ? weights[i] / (earlier + weights[i]) : weights[i]};
        earlier = weights[i];
    }
    output()->blend = blend;
    _isShowing = true;
}

void CameraTrack::End() {
    if (std::exchange(_isShowing, false) && output()) output()->blend.reset();
}

void SignalTrack::Evaluate(double time, std::span<const float>) {
    const double before = std::exchange(_reached, std::max(_reached, time));
    for (const Signal& signal : clips)
        if (before < signal.start && signal.start <= time)
            AnimationEvent{0, signal.method, {}}.Call(output() ? *output() : director().Object());
}

} // namespace Engine
