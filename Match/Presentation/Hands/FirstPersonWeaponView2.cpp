#include "Presentation/Hands/FirstPersonWeaponView2.h"

#include "Core/Configurations/WeaponConfiguration.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay::Views {

DESCRIBE(WeaponAnchors, FIELDS(fireTransform, muzzleTransforms, shellExtractorTransforms, tracerTransforms))
DESCRIBE(FirstPersonWeaponView2, BASE(FirstPersonActionHandsView) FIELDS(anchors))

void FirstPersonWeaponView2::Init(SfxContext& sfx, const WeaponConfiguration& config) {
    _effectAnchors.muzzleFxNames = config.assets().muzzleFPFXs.Clone();
    _effectAnchors.shellFxName = config.assets().shellcaseFX;
    _weaponSfx = &Object().AddComponent<WeaponSFX>();
    _weaponSfx->Init(sfx, config);
    CalculateAnimationDurations();
    for (auto* script : Object().GetComponentsInChildren<IWeaponContextInitializer>(true)) script->Init(sfx);
}

void FirstPersonWeaponView2::CalculateAnimationDurations() {
    const auto of = [&](std::string_view clip) { return FindClipLength(animator(), clip); };
    _durations = {
        .fire = of("Shot01"),
        .reload = of("Reload"),
        .reloadIn = of("ReloadIn"),
        .reloadCycle = of("ReloadCycle"),
        .reloadOut = of("ReloadOut"),
        .leftHandDown = of("LeftFreeIn"),
        .leftHandIdle = of("LeftFreeIdle"),
        .leftHandUp = of("LeftFreeEnd"),
        .throwGrenade = of("Throw"),
    };
}

const WeaponEffectAnchors& FirstPersonWeaponView2::effectAnchors() {
    const WeaponAnchors& active = activeAnchors();
    if (std::exchange(_anchorsOfEffects, &active) != &active) {
        _effectAnchors.muzzleTransforms = active.muzzleTransforms.Clone();
        _effectAnchors.shellExtractorTransforms = active.shellExtractorTransforms.Clone();
    }
    return _effectAnchors;
}

} // namespace Gameplay::Views
