#pragma once
#include "Audio/AudioGraph.h"
#include "Types/Handle.h"
#include "Types/Map.h"

namespace Engine {

struct AudioBus;

// Groups that sounds go through, and what is set about them by name. From the content folder:
//
//     {
//       "parameters": { "MusicVolume": 0, "WorldVolume": 0, "WorldCutoff": 22000 },
//       "groups": [
//         { "name": "Music", "volume": "MusicVolume" },
//         { "name": "World", "volume": "WorldVolume", "lowPass": "WorldCutoff" },
//         { "name": "Shots", "output": "World" }
//       ],
//       "snapshots": { "Playing": {}, "Paused": { "WorldVolume": -12, "WorldCutoff": 800 } }
//     }
//
// Volumes are in decibels, cutoffs in hertz. "Sounds/Game/Music" and "Sounds/Game/Paused" are a group and a snapshot of
// the mixer "Sounds/Game".
class AudioMixer final : public EngineObject {
public:
    explicit AudioMixer(const String& path);
    // What stands in for one that can't be read: it has no groups.
    AudioMixer();
    ~AudioMixer() override;

    // A parameter that the program has set is not changed by snapshots any more.
    float Get(const String& parameter) const;
    void Set(const String& parameter, float value);

    // What the snapshot doesn't name goes back to where it started.
    void TransitionTo(const String& snapshot, float seconds);
    bool HasSnapshot(const String& name) const;

    // Where sounds of this group go; none when there is no such group.
    std::shared_ptr<AudioBus> FindGroup(const String& name) const;

private:
    struct State;

    const std::shared_ptr<State> _state;
};
DESCRIBED(AudioMixer)

// Where a sound goes.
class AudioMixerGroup final : public EngineObject {
public:
    explicit AudioMixerGroup(const String& path);
    // What stands in for one that isn't there: straight to the output.
    AudioMixerGroup() = default;

    const std::shared_ptr<AudioBus> bus;
};
DESCRIBED(AudioMixerGroup)

// Values that the parameters of a mixer can be brought to together.
class AudioMixerSnapshot final : public EngineObject {
public:
    explicit AudioMixerSnapshot(const String& path);
    // What stands in for one that isn't there: it changes nothing.
    AudioMixerSnapshot() = default;

    void TransitionTo(float seconds) const;

private:
    Handle<AudioMixer> _mixer;
    String _name;
};
DESCRIBED(AudioMixerSnapshot)

} // namespace Engine
