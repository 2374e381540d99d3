#pragma once
#include "Core/Forward.h"

FORWARD(Kvd::SoundManager, ISoundEffectInstance)

// Components of a playing sound.

namespace Kvd::Features::Gameplay::SFX::Components {

struct SfxSoundIdComponent {
    String id;
};

// Plays this clip of the sound instead of a random one.
struct SfxClipIndexComponent {
    int32_t index = 0;
};

// The sound's instance, once it is loaded and playing.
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
