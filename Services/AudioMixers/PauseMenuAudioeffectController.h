#pragma once
#include "Audio/AudioMixer.h"
#include "Scene/Component.h"

// Makes the game sound different while the pause menu is there.
class PauseMenuAudioeffectController : public Component {
public:
    Handle<AudioMixerSnapshot> snapshotPauseMenuActive, snapshotPauseMenuInactive;
    float transitionTime = 0.2f; // in seconds

protected:
    void Awake() override { snapshotPauseMenuActive->TransitionTo(transitionTime); }
    void OnDestroy() override { snapshotPauseMenuInactive->TransitionTo(transitionTime); }
};
DESCRIBED(PauseMenuAudioeffectController)
