#include "AudioMixers/PauseMenuAudioeffectController.h"

#include "Types/Describe.h"

DESCRIBE(PauseMenuAudioeffectController,
    BASE(Component) FIELDS(snapshotPauseMenuActive, snapshotPauseMenuInactive, transitionTime))
