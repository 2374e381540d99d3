#include "Cutscenes/Tracks/VideoTrack.h"

#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Cutscenes::Timeline {

DESCRIBE(VideoClipAsset, BASE(TimelineClip) FIELDS(videoClip, loop, preloadTime))
DESCRIBE(VideoTrack, BASE(Track) FIELDS(clips))

namespace {

void SyncVideo(VideoPlayer& player, double localTime) {
    const double length = player.clip->length;
    player.time = player.isLooping && length > 0 ? std::fmod(localTime, length) : std::min(localTime, length);
}

void PreloadVideo(VideoPlayer& player, const VideoClipAsset& clip, double time) {
    if (time <= clip.start - std::max(0.0, clip.preloadTime) || time > clip.start) return;
    player.clip = clip.videoClip;
    player.time = clip.clipIn;
    player.Prepare();
}

void StartVideo(VideoPlayer& player, const VideoClipAsset& clip, double time) {
    player.clip = clip.videoClip;
    player.isLooping = clip.loop;
    player.playbackSpeed = float(std::clamp(clip.speed, 0.1, 10.0));
    player.Play();
    SyncVideo(player, clip.LocalTime(time));
}

void FollowVideo(VideoPlayer& player, double localTime, float weight) {
    if (!player.clip) return;
    if (player.isLooping || localTime < player.clip->length) {
        player.timeReference = VideoPlayer::TimeReference::ExternalTime;
        if (!player.isPlaying()) player.Play();
        player.externalReferenceTime = localTime / player.playbackSpeed;
    } else {
        player.timeReference = VideoPlayer::TimeReference::Freerun;
        if (!player.isPaused()) player.Pause();
        SyncVideo(player, localTime);
    }
    player.targetCameraAlpha = weight;
    if (!player.hasDirectAudioOutput) return;
    for (int32_t track = 0; track < player.clip->audioTrackCount; track++) player.SetDirectAudioVolume(track, weight);
}

} // namespace

void VideoTrack::Evaluate(double time, std::span<const float> weights) {
    VideoPlayer* player = output();
    if (!player) return;
    for (int32_t i = 0; i < clips.Count(); i++) {
        if (weights[i] > 0 || !_isPlaying[i]) continue;
        _isPlaying[i] = false;
        player->Stop();
    }
    if (!player->isPrepared())
        for (int32_t i = 0; i < clips.Count(); i++)
            if (weights[i] <= 0) PreloadVideo(*player, clips[i], time);
    for (int32_t i = 0; i < clips.Count(); i++) {
        if (weights[i] <= 0) continue;
        if (!_isPlaying[i]) StartVideo(*player, clips[i], time);
        _isPlaying[i] = true;
        FollowVideo(*player, clips[i].LocalTime(time), weights[i]);
    }
}

// A paused video would cover the camera for the rest of the match.
void VideoTrack::End() {
    if (output() && std::ranges::count(_isPlaying, true) > 0) output()->Stop();
}

} // namespace Kvd::Features::Gameplay::Cutscenes::Timeline
