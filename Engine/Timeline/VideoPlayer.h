#pragma once
#include "Scene/Component.h"

namespace Engine {

// What a timeline knows of a video.
struct VideoClip {
    String path;
    double length = 0; // in seconds
    int32_t audioTrackCount = 0;

    friend bool operator==(const VideoClip&, const VideoClip&) = default;
};
DESCRIBED(VideoClip)

// The base of components that show a video over the camera of their object. The engine has no decoder of its own.
class VideoPlayer : public Component {
public:
    enum class TimeReference { Freerun, ExternalTime };

    std::optional<VideoClip> clip;
    bool isLooping = false;
    double time = 0; // in seconds; writing it seeks
    float playbackSpeed = 1;
    TimeReference timeReference = TimeReference::Freerun;
    double externalReferenceTime = 0; // the clock that it follows with ExternalTime
    float targetCameraAlpha = 1;
    bool hasDirectAudioOutput = true;

    // Starts loading the clip, so that Play needn't wait.
    virtual void Prepare() = 0;
    virtual void Play() = 0;
    virtual void Pause() = 0;
    virtual void Stop() = 0;
    virtual bool isPrepared() const = 0;
    virtual bool isPlaying() const = 0;
    virtual bool isPaused() const = 0;
    virtual void SetDirectAudioVolume(int32_t audioTrack, float volume) = 0;
};
DESCRIBED(VideoPlayer)

} // namespace Engine
