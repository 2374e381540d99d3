#pragma once
#include "Core/Views/IFirstPersonView.h"
#include "Presentation/Hands/FirstPersonActionHandsView.h"
#include "Presentation/Hands/WeaponSFX.h"

namespace Gameplay {

// The live numbers of a weapon, for the scripts on the root of its model.
struct IWeaponParameters {
    virtual ~IWeaponParameters() = default;
    virtual const WeaponIndicators& parameters() const = 0;
};

// A script of a weapon's model that plays sounds.
struct IWeaponContextInitializer {
    virtual ~IWeaponContextInitializer() = default;
    virtual void Init(SfxContext& sfx) = 0;
};

} // namespace Gameplay

namespace Gameplay::Views {

// The places of one gun at which effects appear.
struct WeaponAnchors {
    Handle<SceneObject> fireTransform;
    List<Handle<SceneObject>> muzzleTransforms, shellExtractorTransforms, tracerTransforms;
};
DESCRIBED(WeaponAnchors)

// Hands that hold a weapon.
class FirstPersonWeaponView2 : public FirstPersonActionHandsView, public IWeaponParameters {
public:
    // Lengths of the weapon's clips in seconds; 0 for a clip that the animator lacks.
    struct ClipDurations {
        float fire = 0, reload = 0, reloadIn = 0, reloadCycle = 0, reloadOut = 0;
        float leftHandDown = 0, leftHandIdle = 0, leftHandUp = 0, throwGrenade = 0;
    };

    WeaponAnchors anchors;
    WeaponIndicators indicators;

    // Called once, right after the view is created.
    void Init(SfxContext& sfx, const WeaponConfiguration& config);

    // Anchors of the gun that fires next.
    virtual const WeaponAnchors& activeAnchors() const { return anchors; }
    const WeaponEffectAnchors& effectAnchors();
    const WeaponIndicators& parameters() const final { return indicators; }
    const ClipDurations& durations() const { return _durations; }
    WeaponSFX& weaponSfx() const { return *_weaponSfx; }

private:
    void CalculateAnimationDurations();

    Handle<WeaponSFX> _weaponSfx;
    ClipDurations _durations;
    WeaponEffectAnchors _effectAnchors;
    const WeaponAnchors* _anchorsOfEffects = nullptr;
};
DESCRIBED(FirstPersonWeaponView2)

} // namespace Gameplay::Views
