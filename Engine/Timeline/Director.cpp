#include "Timeline/Director.h"

#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Director, BASE(Component) FIELDS(timeline, initialTime, holdsEnd))

void Director::Awake() {
    if (timeline.IsNullOrEmpty()) return;
    try {
        ReadTracks(timeline, 0);
    } catch (const std::exception& error) {
        Fail(error);
    }
}

void Director::ReadTracks(const String& path, int32_t depth) {
    constexpr int32_t maxDepth = 8;
    const AuthoredFile file = ReadContent(path);
    if (file.Root().kind != AuthoredValue::Kind::List) file.Fail(file.Root(), "A timeline is a list of tracks.");
    if (depth > maxDepth) file.Fail(file.Root(), "The timeline includes itself.");
    for (const AuthoredValue& item : file.Root().items) {
        if (item.kind == AuthoredValue::Kind::Text)
            ReadTracks(item.text, depth + 1);
        else
            AddTrack(AssetReader(file).Read<std::unique_ptr<Track>>(item));
    }
}

void Director::AddTrack(std::unique_ptr<Track> track) {
    if (!track) throw InvalidDataException("A track is missing.");
    track->_director = this;
    for (int32_t i = 0; i < track->ClipCount(); i++)
        if (const TimelineClip& clip = track->ClipAt(i); clip.start < 0 || clip.duration < 0)
            throw InvalidDataException("A clip has a negative start or duration.");
    if (!track->target.IsNull()) {
        track->bound = track->FindOutput(track->Resolve(track->target));
        if (!track->bound)
            throw InvalidDataException("The object " + track->target + " has no " + track->OutputType().name + ".");
    }
    track->Prepare();
    _tracks.Add(std::move(track));
}

double Director::duration() const {
    double longest = 0;
    for (const auto& track : _tracks)
        for (int32_t i = 0; i < track->ClipCount(); i++) longest = std::max(longest, track->ClipAt(i).end());
    return longest;
}

void Director::Play() {
    if (_isPlaying) return;
    if (!IsActive()) return stopped.OnNext();
    EndTracks();
    _isPlaying = _isShown = true;
    _hasEvaluated = false;
    _time = initialTime;
    for (const auto& track : _tracks) track->Begin();
    _evaluations = Application::Get().Frames(Phase::Timelines).Subscribe([this] { Advance(); });
    _poses = Application::Get().Frames(Phase::LateUpdate).Subscribe([this] {
        for (const auto& track : _tracks) track->Pose();
    });
}

void Director::Stop() {
    if (!std::exchange(_isPlaying, false)) return;
    EndTracks();
    stopped.OnNext();
}

void Director::EndTracks() {
    if (!std::exchange(_isShown, false)) return;
    _evaluations.Dispose();
    _poses.Dispose();
    for (const auto& track : _tracks) track->End();
}

void Director::Advance() {
    if (isHeld && isHeld()) return;
    const Time& clock = Application::Get().GetTime();
    if (std::exchange(_hasEvaluated, true)) _time += std::min<double>(clock.unscaledDelta, clock.longestDelta);
    const double length = duration();
    _time = std::clamp(_time, 0.0, length);
    const bool isOver = _time >= length;
    const double shown = isOver && holdsEnd ? std::nextafter(length, 0.0) : _time; // at its end a clip has no weight
    try {
        for (const auto& track : _tracks) {
            _weights.clear();
            for (int32_t i = 0; i < track->ClipCount(); i++) _weights.push_back(track->ClipAt(i).WeightAt(shown));
            if (_isPlaying) track->Evaluate(_time, _weights); // a track may stop its director
        }
    } catch (const std::exception& error) {
        return Fail(error);
    }
    if (!isOver) return;
    if (!holdsEnd) return Stop();
    _evaluations.Dispose();
    if (std::exchange(_isPlaying, false)) stopped.OnNext();
}

void Director::Fail(const std::exception& error) {
    Stop();
    _tracks.Clear();
    Application::Get().GetAssets().onError(
        std::make_exception_ptr(InvalidDataException("The timeline " + timeline + " has failed: " + error.what())));
}

} // namespace Engine
