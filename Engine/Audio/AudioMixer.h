#pragma once
#include "Audio/AudioGraph.h"
#include "Types/Handle.h"
#include "Types/Map.h"

namespace Engine {

struct AudioBus;

// Groups that sounds are routed through, with named parameters and snapshots. From the content folder:
//
//     {
//       "parameters": { "MusicVolume": 0, "WorldVolume": 0, "WorldCutoff": 22000 },
//       "groups": [
//         { "name": "Music", "volume": "MusicVolume" },
//         { "name": "World", "volume": "WorldVolume", "lowPass": "WorldCutoff", "reverb": true },
//         { "name": "Shots", "output": "World" }
//       ],
//       "snapshots": { "Playing": {}, "Paused": { "WorldVolume": -12, "WorldCutoff": 800 } }
//     }
//
// Volumes are in decibels, cutoffs in hertz. The sounds of a group with "reverb" are heard in the current
// AudioReverbZone. "Sounds/Game/Music" and "Sounds/Game/Paused" are a group and a snapshot of the mixer "Sounds/Game".
class AudioMixer final : public EngineObject {
public:
    explicit AudioMixer(const String& path);
    // The fallback for a mixer that can't be read: it has no groups.
    AudioMixer();
    ~AudioMixer() override;

    // A parameter that the program has set is not changed by snapshots any more.
    float Get(const String& parameter) const;
    void Set(const String& parameter, float value);

    // Parameters that the snapshot doesn't name return to their defaults.
    void TransitionTo(const String& snapshot, float seconds);
    bool HasSnapshot(const String& name) const;

    // Returns the bus of a group, or nullptr.
    std::shared_ptr<AudioBus> FindGroup(const String& name) const;
    // Returns whether the volume of the group, or of one that it goes to, lets nothing through.
    bool IsSilent(const String& group) const;

private:
    struct State;

    const std::shared_ptr<State> _state;
};
DESCRIBED(AudioMixer)

// A group of a mixer, to which a source sends its sound.
class AudioMixerGroup final : public EngineObject {
public:
    explicit AudioMixerGroup(const String& path);
    // The fallback for a missing group: sound goes straight to the output.
    AudioMixerGroup() = default;

    const std::shared_ptr<AudioBus> bus;
    // Returns whether nothing that is sent here can be heard.
    bool IsSilent() const { return _mixer && _mixer->IsSilent(_name); }

private:
    Handle<AudioMixer> _mixer;
    String _name;
};
DESCRIBED(AudioMixerGroup)

// A named set of values for the parameters of a mixer.
class AudioMixerSnapshot final : public EngineObject {
public:
    explicit AudioMixerSnapshot(const String& path);
    // The fallback for a missing snapshot: it changes nothing.
    AudioMixerSnapshot() = default;

    void TransitionTo(float seconds) const;

private:
    Handle<AudioMixer> _mixer;
    String _name;
};
DESCRIBED(AudioMixerSnapshot)

} // namespace Engine
