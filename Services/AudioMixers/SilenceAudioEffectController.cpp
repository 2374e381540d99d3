#include "AudioMixers/SilenceAudioEffectController.h"

#include "Types/Describe.h"

namespace Kvd::Ibo::Game::Audio {

DESCRIBE(SilenceAudioEffectController,
    BASE(Component) FIELDS(snapshotSilenceEnabled, snapshotSilenceDisaled, transitionTime))

} // namespace Kvd::Ibo::Game::Audio
