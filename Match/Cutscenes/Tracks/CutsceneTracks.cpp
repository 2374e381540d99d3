#include "Cutscenes/Tracks/CutsceneTracks.h"

#include "Diagnostics/Log.h"
#include "Render/Sprite.h"
#include "Timeline/Director.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Cutscenes::Timeline {

DESCRIBE(HideFpvBindingTarget)
DESCRIBE(HudControlBindingTarget)
DESCRIBE(TimeDilationBindingTarget)
DESCRIBE(SpeechBubbleBindingTarget)
DESCRIBE(SpeechBubbleDialogPosition, VALUES(Left, Right))

DESCRIBE(AnimatorBoolClip, BASE(TimelineClip) FIELDS(paramName, paramValue))
DESCRIBE(AnimatorParametersTrack, BASE(Track) FIELDS(clips))
DESCRIBE(HideFpvTrack, BASE(Track) FIELDS(clips))
DESCRIBE(HudControlClip, BASE(TimelineClip) FIELDS(letterboxing, skippable, skipToClipEnd, resumeDelayedEventsOnSkip))
DESCRIBE(HudControlTrack, BASE(Track) FIELDS(clips))
DESCRIBE(TimeDilationClip, BASE(TimelineClip) FIELDS(timeScale))
DESCRIBE(TimeDilationTrack, BASE(Track) FIELDS(clips))
DESCRIBE(SpeechBubbleClip, BASE(TimelineClip) FIELDS(leftIsPlayer, rightIsPlayer, lidSpeakerName, lidSpeech,
                               leftPortrait, rightPortrait, speakerPosition))
DESCRIBE(SpeechBubbleTrack, BASE(Track) FIELDS(clips))

void AnimatorParametersTrack::Begin() {
    _savedValues.assign(size_t(clips.Count()), std::nullopt);
    if (!output())
        LOG(Warn, "AnimatorParametersTrack ({0}) is unbound in {1}", "AnimatorBoolClipBehaviour", director());
}

void AnimatorParametersTrack::Evaluate(double, std::span<const float> weights) {
    for (int32_t i = 0; i < clips.Count(); i++)
        if (weights[i] <= 0) RevertValue(i);
    for (int32_t i = 0; i < clips.Count() && output(); i++) {
        if (weights[i] <= 0) continue;
        if (!_savedValues[i]) _savedValues[i] = output()->Get(clips[i].paramName);
        output()->Set(clips[i].paramName, clips[i].paramValue);
    }
}

void AnimatorParametersTrack::End() {
    for (int32_t i = clips.Count() - 1; i >= 0; i--) RevertValue(i);
}

void AnimatorParametersTrack::RevertValue(int32_t index) {
    if (const auto saved = std::exchange(_savedValues[index], std::nullopt); saved && output())
        output()->Set(clips[index].paramName, *saved);
}

void HideFpvTrack::Begin() {
    if (!output()) LOG(Warn, "HideFpvTrack is unbound in {0}", director());
}

void HideFpvTrack::Evaluate(double, std::span<const float> weights) {
    if (output()) output()->requestFpvInvisibility = Heaviest(weights) != nullptr;
}

void HideFpvTrack::End() {
    if (output()) output()->requestFpvInvisibility = false;
}

void HudControlTrack::Begin() {
    if (!output()) LOG(Warn, "HudControlTrack is unbound in {0}, this mustn't have happened", director());
}

void HudControlTrack::Evaluate(double, std::span<const float> weights) {
    HudControlBindingTarget* target = output();
    if (!target) return;
    const HudControlClip* clip = Heaviest(weights);
    target->requestHudInvisibility = clip != nullptr;
    target->letterboxing = clip && clip->letterboxing;
    target->skippable = clip && clip->skippable;
    target->skipToClipEnd = clip && clip->skipToClipEnd;
    target->resumeDelayedEventsOnSkip = clip && clip->resumeDelayedEventsOnSkip;
    target->currentClipEndTime = clip ? clip->end() : 0;
}

void HudControlTrack::End() {
    if (output()) output()->requestHudInvisibility = false;
}

void TimeDilationTrack::Begin() {
    if (!output()) LOG(Warn, "TimeDilationTrack is unbound in {0}, this mustn't have happened", director());
}

// The weight of a clip that fades counts twice: in the sum, and again in the blend with the normal speed.
void TimeDilationTrack::Evaluate(double, std::span<const float> weights) {
    float totalWeight = 0, scale = 0;
    for (int32_t i = 0; i < clips.Count(); i++) {
        totalWeight += weights[i];
        scale += weights[i] * clips[i].timeScale;
    }
    if (output()) output()->timeScale = std::max(0.f, 1 + (scale - 1) * std::clamp(totalWeight, 0.f, 1.f));
}

void TimeDilationTrack::End() {
    if (output()) output()->timeScale.reset();
}

void SpeechBubbleTrack::Begin() {
    if (!output()) LOG(Warn, "SpeechBubbleTrack is unbound in {0}", director());
}

void SpeechBubbleTrack::Evaluate(double, std::span<const float> weights) {
    SpeechBubbleBindingTarget* target = output();
    if (!target) return;
    const SpeechBubbleClip* clip = Heaviest(weights);
    target->showDialog = clip != nullptr;
    target->skipTime = clip ? clip->end() : 0;
    if (clip)
        target->line = *clip;
    else
        target->line = {.lidSpeakerName = target->line.lidSpeakerName, .lidSpeech = target->line.lidSpeech};
}

void SpeechBubbleTrack::End() {
    if (output()) output()->showDialog = false;
}

} // namespace Kvd::Features::Gameplay::Cutscenes::Timeline
