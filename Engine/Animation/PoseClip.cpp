#include "Animation/PoseClip.h"

#include "Animation/Bone.h"
#include "Scene/BlockLibrary.h"
#include "Types/Set.h"

namespace Engine {

namespace {

constexpr int32_t AnyCount = StatementForm::Any;
constexpr StatementForm ClipHeading[] = {{"clip", 1, 1, 1, "loop mirrored speed yaw"}};
constexpr StatementForm ClipForms[] = {{"key", 0, 1, 1, "*"}, {"hold", 0, 0, 0, "*"}, {"lag", 0, 0, 0, "*"},
    {"event", 1, 1, 2, "*"}, {"curve", 1, 2, AnyCount}, {"root", 1, 2, AnyCount}, {"track", 3, 2, AnyCount},
    {"like", 1}};

// One of the numbers that a pose gives a bone.
struct PoseChannel {
    const char *component, *member;
    float rest, mirrorSign;
};
constexpr PoseChannel PoseChannels[] = {{"Transform", "localEulerAngles.x", 0, 1},
    {"Transform", "localEulerAngles.y", 0, -1}, {"Transform", "localEulerAngles.z", 0, -1}, {"Bone", "offset.x", 0, -1},
    {"Bone", "offset.y", 0, 1}, {"Bone", "offset.z", 0, 1}, {"Bone", "size", 1, 1}};
constexpr size_t FirstOffsetChannel = 3;

// Joins the keys by a Catmull-Rom spline. A loop gets copies of its keys before and after, so that it can be shifted.
Curve SplineThrough(const std::vector<Vector2>& keys, bool loops, float lag, float length) {
    const int32_t count = keys.size();
    const auto at = [&](int32_t i) {
        if (!loops) return keys[std::clamp(i, 0, count - 1)];
        const int32_t pass = (i + 2 * count) / count - 2;
        return keys[i - pass * count] + Vector2{float(pass), 0};
    };
    Curve curve;
    for (int32_t i = loops ? -count : 0; i < (loops ? 2 * count : count); i++) {
        const Vector2 before = at(i - 1), key = at(i), after = at(i + 1);
        if (loops && (after.x + lag <= 0 || before.x + lag >= 1)) continue;
        const float rise = (after.y - before.y) / 2;
        const auto slope = [&](float span) { return span > 0 ? rise / (span * length) : 0; };
        curve.keys.Add({(key.x + lag) * length, key.y, slope(key.x - before.x), slope(after.x - key.x)});
    }
    return curve;
}

class PoseClipReader {
public:
    PoseClipReader(const Block& block, AnimationClip& clip) : _heading(block.heading, ClipHeading), _clip(clip) {
        clip.length = _heading.numbers[0];
        clip.loops = _heading.Has("loop");
        if (clip.length <= 0) _heading.Fail("A clip must last longer than 0 seconds.");
        ReadSteadyMotion();
        ReadLines(block, 0);
        for (const String& bone : _bones)
            for (size_t channel = 0; channel < std::size(PoseChannels); channel++) AddBoneTrack(bone, channel);
    }

private:
    void ReadSteadyMotion() {
        const auto set = [&](Curve& curve, float speed) {
            if (speed != 0) curve.keys = {{0, 0, speed, speed}, {_clip.length, speed * _clip.length, speed, speed}};
        };
        const bool hasDirection = !std::isnan(_heading.Number("speed", NAN, 2));
        const Vector3 speed = hasDirection ? _heading.Vector("speed", 0) : Vector3{0, 0, _heading.Number("speed", 0)};
        set(_clip.root.x, speed.x);
        set(_clip.root.y, speed.y);
        set(_clip.root.z, speed.z);
        set(_clip.root.yaw, _heading.Number("yaw", 0) / _clip.length);
    }

    void ReadLines(const Block& block, int32_t depth) {
        for (const SourceLine& source : block.lines) {
            const Statement line(source, ClipForms);
            if (line.verb == "like") {
                if (depth > 8) line.Fail("A clip can't be like itself.");
                ReadLines(BlockLibrary::Models().Get("clip", line.names[0], line), depth + 1);
            } else if (line.verb == "event") {
                AddEvent(line);
            } else if (line.verb == "curve") {
                AddTrack(line, {.member = line.names[0]});
            } else if (line.verb == "track") {
                const String path = line.names[0] == "." ? "" : "**/" + line.names[0];
                AddTrack(line, {.path = path, .component = line.names[1], .member = line.names[2]});
            } else if (line.verb == "root") {
                RootCurve(line) = ReadCurve(line, true);
            } else {
                AddPose(line);
            }
        }
    }

    void AddEvent(const Statement& line) {
        const Any argument = !line.options.empty()     ? Any(line.options[0].name)
                             : line.numbers.size() > 1 ? Any(line.numbers[1])
                                                       : Any();
        _clip.events.Add({line.numbers[0] * _clip.length, line.names[0], argument});
    }

    Curve& RootCurve(const Statement& line) const {
        const String& name = line.names[0];
        if (name == "x") return _clip.root.x;
        if (name == "y") return _clip.root.y;
        if (name == "z") return _clip.root.z;
        if (name != "yaw") line.Fail("Root motion is x, y, z or yaw.");
        return _clip.root.yaw;
    }

    // Pairs of time and value, joined straight or eased in and out.
    Curve ReadCurve(const Statement& line, bool isStraight) const {
        if (line.numbers.size() % 2) line.Fail("A curve needs pairs of time and value.");
        Curve curve;
        for (size_t i = 0; i < line.numbers.size(); i += 2) {
            CurveKey key{line.numbers[i] * _clip.length, line.numbers[i + 1]};
            if (i > 0) {
                CurveKey& before = curve.keys.Last();
                if (key.time <= before.time) line.Fail("The times of a curve must rise.");
                if (isStraight) before.outSlope = key.inSlope = (key.value - before.value) / (key.time - before.time);
            }
            curve.keys.Add(key);
        }
        return curve;
    }

    void AddTrack(const Statement& line, AnimationTrack track) {
        track.curve = ReadCurve(line, false);
        try {
            track.FindMember();
        } catch (const FormatException& error) {
            line.Fail(error.Message());
        }
        _clip.tracks.RemoveIf([&](const AnimationTrack& other) { return other.DrivesSameAs(track); });
        _clip.tracks.Add(std::move(track));
    }

    void AddPose(const Statement& line) {
        if (line.verb == "lag") return _lags.push_back(line);
        for (const auto& [name, numbers] : line.options) {
            if (numbers.size() != 3 && (name == "shift" || (numbers.size() != 6 && numbers.size() != 7)))
                line.Fail("\"" + name + "\" needs three angles; an offset and a size may follow.");
            _bones.Add(name == "shift" ? "root" : name);
            if (_heading.Has("mirrored") && name != "shift") _bones.Add(MirroredBoneName(name));
        }
        if (line.verb == "hold") return _holds.push_back(line);
        const float time = line.numbers[0], end = _heading.Has("mirrored") ? 0.5f : 1;
        if (time < 0 || time > end || (time == end && _clip.loops) ||
            (!_keys.empty() && time <= _keys.back().numbers[0]))
            line.Fail("The times of keys must rise from 0 to 1; a loop ends before 1, a mirrored clip before 0.5.");
        _keys.push_back(line);
    }

    // Relative to the rest pose.
    static float ValueIn(const Statement& pose, const String& bone, size_t channel) {
        const float rest = PoseChannels[channel].rest;
        const bool isShift = bone == "root" && channel >= FirstOffsetChannel;
        return pose.Number(bone, rest, channel) - rest +
               (isShift ? pose.Number("shift", 0, channel - FirstOffsetChannel) : 0);
    }

    void AddBoneTrack(const String& bone, size_t index) {
        const PoseChannel& channel = PoseChannels[index];
        float held = channel.rest, lag = 0;
        for (const Statement& pose : _holds) held += ValueIn(pose, bone, index);
        for (const Statement& line : _lags) lag += line.Number(bone, line.Number(MirroredBoneName(bone), 0));

        std::vector<Vector2> keys;
        for (const Statement& pose : _keys) keys.push_back({pose.numbers[0], held + ValueIn(pose, bone, index)});
        if (_heading.Has("mirrored"))
            for (const Statement& pose : _keys)
                keys.push_back(
                    {pose.numbers[0] + 0.5f, held + ValueIn(pose, MirroredBoneName(bone), index) * channel.mirrorSign});
        if (keys.empty()) keys.push_back({0, held});
        if (std::ranges::all_of(keys, [&](Vector2 key) { return key.y == channel.rest; })) return;

        AnimationTrack& track = _clip.tracks.Add({.path = "**/" + bone,
            .component = channel.component,
            .member = channel.member,
            .curve = SplineThrough(keys, _clip.loops, lag, _clip.length)});
        track.FindMember();
    }

    const Statement _heading;
    AnimationClip& _clip;
    std::vector<Statement> _keys, _holds, _lags;
    Set<String> _bones;
};

} // namespace

void ReadPoseClip(const String& name, AnimationClip& clip) {
    PoseClipReader(BlockLibrary::Models().Get("clip", name), clip);
}

} // namespace Engine
