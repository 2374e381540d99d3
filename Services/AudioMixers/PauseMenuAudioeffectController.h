#pragma once
#include "Audio/AudioMixer.h"
#include "Scene/Component.h"

// Makes the game sound different while the pause menu, or another window with this component, is there.
class PauseMenuAudioeffectController : public Component {
public:
    Handle<AudioMixerSnapshot> snapshotPauseMenuActive, snapshotPauseMenuInactive;
    float transitionTime = 0.2f; // in seconds

protected:
    void Awake() override {
        _count++;
        snapshotPauseMenuActive->TransitionTo(transitionTime);
    }
    void OnDestroy() override {
        if (--_count == 0) snapshotPauseMenuInactive->TransitionTo(transitionTime);
    }

private:
    inline static int32_t _count = 0; // of windows, as one may open over another
};
DESCRIBED(PauseMenuAudioeffectController)
