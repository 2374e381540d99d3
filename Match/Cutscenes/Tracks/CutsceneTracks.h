#pragma once
#include "Animation/Animator.h"
#include "Core/Views/CutsceneBindingTargets.h"
#include "Timeline/Track.h"

// The kinds of tracks by which a cutscene acts on the match. An unbound one warns once in each play, and does nothing.
namespace Kvd::Features::Gameplay::Cutscenes::Timeline {

struct AnimatorBoolClip final : TimelineClip {
    String paramName;
    bool paramValue = false;
};
DESCRIBED(AnimatorBoolClip)

// Holds a parameter of an animator while a clip plays, and then restores its value.
class AnimatorParametersTrack final : public ClipTrack<AnimatorBoolClip, Animator> {
    void Begin() override;
    void Evaluate(double time, std::span<const float> weights) override;
    void End() override;
    void RevertValue(int32_t index);

    std::vector<std::optional<double>> _savedValues; // of the clips that are playing
};
DESCRIBED(AnimatorParametersTrack)

using HideFpvClip = TimelineClip;

// Hides the hands and the weapon while a clip plays.
class HideFpvTrack final : public ClipTrack<HideFpvClip, HideFpvBindingTarget> {
    void Begin() override;
    void Evaluate(double time, std::span<const float> weights) override;
    void End() override;
};
DESCRIBED(HideFpvTrack)

struct HudControlClip final : TimelineClip {
    bool letterboxing = true;
    bool skippable = false;
    bool skipToClipEnd = false;             // otherwise a skip ends the cutscene
    bool resumeDelayedEventsOnSkip = false; // with skipToClipEnd
};
DESCRIBED(HudControlClip)

// Takes the HUD and the controls away while a clip plays. The heaviest clip decides how.
class HudControlTrack final : public ClipTrack<HudControlClip, HudControlBindingTarget> {
    void Begin() override;
    void Evaluate(double time, std::span<const float> weights) override;
    void End() override;
};
DESCRIBED(HudControlTrack)

struct TimeDilationClip final : TimelineClip {
    float timeScale = 1;
};
DESCRIBED(TimeDilationClip)

// Scales the time of the match.
class TimeDilationTrack final : public ClipTrack<TimeDilationClip, TimeDilationBindingTarget> {
    void Begin() override;
    void Evaluate(double time, std::span<const float> weights) override;
    void End() override;
};
DESCRIBED(TimeDilationTrack)

struct SpeechBubbleClip final : TimelineClip, SpeechLine {};
DESCRIBED(SpeechBubbleClip)

// Shows the line of its heaviest clip.
class SpeechBubbleTrack final : public ClipTrack<SpeechBubbleClip, SpeechBubbleBindingTarget> {
    void Begin() override;
    void Evaluate(double time, std::span<const float> weights) override;
    void End() override;
};
DESCRIBED(SpeechBubbleTrack)

} // namespace Kvd::Features::Gameplay::Cutscenes::Timeline
