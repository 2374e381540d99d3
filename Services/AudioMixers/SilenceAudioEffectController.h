#pragma once
#include "Audio/AudioMixer.h"
#include "Scene/Component.h"

namespace Kvd::Ibo::Game::Audio {

// Switches the silence of the mixers on and off; it is off when this comes and when it goes. Not used by the game.
class SilenceAudioEffectController : public Component {
public:
    Handle<AudioMixerSnapshot> snapshotSilenceEnabled, snapshotSilenceDisaled;
    float transitionTime = 0.2f; // in seconds

    void SetSilenceEffectState(bool isSilence) {
        (isSilence ? snapshotSilenceEnabled : snapshotSilenceDisaled)->TransitionTo(transitionTime);
    }

protected:
    void Awake() override { SetSilenceEffectState(false); }
    void OnDestroy() override { SetSilenceEffectState(false); }
};
DESCRIBED(SilenceAudioEffectController)

} // namespace Kvd::Ibo::Game::Audio
