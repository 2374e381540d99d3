#pragma once
#include "Timeline/Track.h"
#include "Timeline/VideoPlayer.h"

namespace Kvd::Features::Gameplay::Cutscenes::Timeline {

struct VideoClipAsset final : TimelineClip {
    VideoClip videoClip;
    bool loop = false;
    double preloadTime = 0.3; // seconds before its start in which the player prepares it
};
DESCRIBED(VideoClipAsset)

// Plays videos in step with the timeline. A clip's weight is its opacity and its volume. Not used by the game.
class VideoTrack final : public ClipTrack<VideoClipAsset, VideoPlayer> {
    void Begin() override { _isPlaying.assign(size_t(clips.Count()), false); }
    void Evaluate(double time, std::span<const float> weights) override;
    void End() override;

    std::vector<bool> _isPlaying;
};
DESCRIBED(VideoTrack)

} // namespace Kvd::Features::Gameplay::Cutscenes::Timeline
