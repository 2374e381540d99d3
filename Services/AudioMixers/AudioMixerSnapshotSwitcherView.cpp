#include "AudioMixers/AudioMixerSnapshotSwitcherView.h"

#include "Types/Describe.h"

namespace Kvd {

DESCRIBE(AudioMixerSnapshotSwitcherView,
    BASE(Component) FIELDS(_onEnableAudioMixerSnapshots, _onDisableAudioMixerSnapshots, _onCallbackAudioMixerSnapshots)
        ACTIONS(OnCallback))

} // namespace Kvd
