#pragma once
#include "Streams/CompositeDisposable.h"
#include "Streams/Subject.h"
#include "Timeline/Track.h"

namespace Engine {

// Plays its own copy of a timeline on unscaled time. A timeline is a content file with a list of tracks, in which
// a path stands for all tracks of another timeline:
//
//     [ "Timelines/Parts/Letterbox",
//       { "@type": "ActivationTrack", "target": "Lamp", "clips": [ { "start": 1, "duration": 2 } ] },
//       { "@type": "CameraTrack", "clips": [ { "camera": "Wide", "duration": 3, "blendOut": 0.5 } ] } ]
//
// A timeline that can't be read or that fails is reported to Assets::onError with its name. The director then has no
// tracks, so each play ends in its first frame.
class Director final : public Component {
public:
    String timeline;
    double initialTime = 0; // where each play starts, in seconds
    // Whether the last frame stays when the end is reached, until the director is disabled or plays again.
    bool holdsEnd = false;
    // The time stands still while this returns true.
    std::function<bool()> isHeld;

    // Starts playing at once, and evaluates in Phase::Timelines. Playing again changes nothing. An inactive director
    // doesn't play, and emits `stopped`.
    void Play();
    // Ends all tracks and emits `stopped`. Reaching the end and being disabled stop it too.
    void Stop();
    bool IsPlaying() const { return _isPlaying; }
    const Subject<> stopped;

    // Current time of the timeline, in seconds. A new time takes effect in the next evaluation.
    double time() const { return _time; }
    void time(double value) { _time = value; }
    double duration() const;

    std::span<const std::unique_ptr<Track>> Tracks() const { return {_tracks.begin(), _tracks.end()}; }
    // Adds a track that was built in code, and binds its target. Throws when it is faulty.
    void AddTrack(std::unique_ptr<Track> track);

private:
    void Awake() override;
    void OnDisable() override {
        Stop();
        EndTracks();
    }
    void ReadTracks(const String& path, int32_t depth);
    void Advance();
    void EndTracks();
    void Fail(const std::exception& error);

    List<std::unique_ptr<Track>> _tracks;
    std::vector<float> _weights;
    double _time = 0;
    bool _isPlaying = false, _hasEvaluated = false;
    bool _isShown = false; // its tracks have begun
    Disposable _evaluations, _poses;
};
DESCRIBED(Director)

} // namespace Engine
