#pragma once
#include "Core/Forward.h"

FORWARD(Kvd::SoundManager, ISoundEffectInstance)

// A sound while it plays.

namespace Kvd::Features::Gameplay::SFX::Components {

struct SfxSoundIdComponent {
    String id;
};

// One clip of the sound instead of any.
struct SfxClipIndexComponent {
    int32_t index = 0;
};

// The sound is there and plays.
struct SfxInstanceComponent {
    std::shared_ptr<ISoundEffectInstance> instance;
};

struct SfxLifeTimeComponent {
    float lifeTimeLeft = 0; // until it is stopped
};

struct SfxServiceLocatorComponent {
    static constexpr bool IsUnique = true;

    std::shared_ptr<EntityIdFactory> entityIdFactory;
    std::shared_ptr<ISoundManager> soundManager;
};

} // namespace Kvd::Features::Gameplay::SFX::Components
