#include "Animation/Animation.h"

#include "Animation/AnimatedObject.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Animation, BASE(Component) FIELDS(clip, playsAutomatically, speed) ACTIONS(Play, Rewind, Stop, Sample))

void Animation::OnEnable() {
    if (playsAutomatically) Play();
}

// An object that was hidden in the middle of its clip would come back half-way when it is shown without playing, so the
// clip is put to its end first. A loop is put to its start.
void Animation::OnDisable() {
    if (_isPlaying && clip && Object().LivesOn()) {
        time = clip->loops || speed < 0 ? 0 : clip->length;
        Sample();
    }
    Stop();
}

void Animation::Play() {
    if (_isPlaying || !clip || !IsActive()) return;
    _isPlaying = true;
    _target = nullptr; // other objects may be below it now
    _frames = Application::Get().Frames(Phase::Animations).Subscribe([this](float delta) { Advance(delta); });
}

void Animation::Stop() {
    _isPlaying = false;
    _frames.Dispose();
    time = 0;
}

void Animation::Advance(float seconds) {
    if (!clip) return Stop();
    const double length = clip->length, before = time;
    if (const float step = seconds * speed; std::isfinite(step)) time += step;
    std::vector<const AnimationEvent*> events;
    if (length > 0) clip->FindEvents(before / length, time / length, events);
    const bool isOver = !clip->loops && (speed < 0 ? time <= 0 : time >= length);
    if (isOver) time = std::clamp(time, 0.0, length);
    Sample();
    if (isOver) Stop();

    for (const AnimationEvent* event : events) event->Call(Object());
}

void Animation::Sample() {
    if (!clip) return;
    if (!_target || _targetClip != clip.Get()) {
        std::vector<const AnimationTrack*> tracks;
        for (const AnimationTrack& track : clip->tracks) tracks.push_back(&track);
        _target = std::make_shared<AnimatedObject>(Object(), tracks);
        _targetClip = clip.Get();
    }
    const float poses = clip->posesPerSecond;
    const double posed = poses > 0 ? std::ceil(time * poses) / poses : time; // the end is a pose, too
    const float seconds = clip->length > 0 ? clip->SecondsAt(posed / clip->length) : 0;
    std::vector<float> values;
    for (const AnimationTrack& track : clip->tracks) values.push_back(track.curve.Evaluate(seconds));
    std::shared_ptr(_target)->Write(values); // which may lead to another play
}

} // namespace Engine
