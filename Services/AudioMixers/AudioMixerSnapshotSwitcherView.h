#pragma once
#include "Audio/AudioMixer.h"
#include "Scene/Component.h"

namespace Kvd {

// Brings mixers to their snapshots at once when it is switched on, switched off or called. Not used by the game.
class AudioMixerSnapshotSwitcherView : public Component {
public:
    using Snapshots = List<Handle<AudioMixerSnapshot>>;
    Snapshots _onEnableAudioMixerSnapshots, _onDisableAudioMixerSnapshots, _onCallbackAudioMixerSnapshots;

    // Switches the snapshots; called by events of animations and controls.
    void OnCallback() { Switch(_onCallbackAudioMixerSnapshots); }

protected:
    void OnEnable() override { Switch(_onEnableAudioMixerSnapshots); }
    void OnDisable() override { Switch(_onDisableAudioMixerSnapshots); }

private:
    static void Switch(const Snapshots& snapshots) {
        for (const auto& snapshot : snapshots) snapshot->TransitionTo(0);
    }
};
DESCRIBED(AudioMixerSnapshotSwitcherView)

} // namespace Kvd
