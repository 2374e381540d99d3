#pragma once
#include "Core/Sfx/PlaySfx.h"
#include "Scene/Component.h"

namespace Gameplay {

// Plays the sounds of a first-person weapon. Each shot restarts the one-shot sounds and leaves looping ones running;
// all stop once the weapon has been silent for one shot interval.
class WeaponSFX final : public Component, public IUpdate {
public:
    void Init(SfxContext& context, const WeaponConfiguration& config);

    // Keeps the fire sounds alive for this many seconds.
    void PlayShotSFX(float time);
    void StopShotSFX();
    // Cuts off the sound of the reload before.
    void PlayReloadSFX();
    void StopReloadSFX();
    // The phase is the clip of the reload sound.
    void PlayReloadPhaseSFX(int32_t phase);
    void PlaySFX(const String& id) const;

private:
    using SfxEntityId = Kvd::Features::Gameplay::SFX::Context::SfxEntityId;

    struct ShotSound {
        String id;
        SfxEntityId playing;
    };

    void Update() override;
    void OnDisable() override {
        StopShotSFX();
        StopReloadSFX();
    }
    Vector3 SourcePoint() const;
    bool GoesOn(SfxEntityId id) const;

    SfxContext* _ctx = nullptr;
    std::vector<ShotSound> _shotSounds;
    std::vector<String> _reloadSFX;
    SfxEntityId _currentReloadSfxEntityId;
    float _shotSfxTime = 0;
    bool _needToStop = false;
};
DESCRIBED(WeaponSFX)

} // namespace Gameplay
