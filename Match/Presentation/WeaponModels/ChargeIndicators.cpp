#include "Presentation/WeaponModels/WeaponScript.h"
#include "Scene/RotateLocally.h"
#include "Types/Describe.h"
#include "Types/Gradient.h"

// What shows that a weapon charges or spins up.
namespace Gameplay {

class WeaponPlasmaExoticChargeColorIndicator final : public WeaponScript {
public:
    Handle<Renderer> renderer;
    Gradient colorGradient;

    // Lasts until the charge changes.
    void SetMaterialColor(Color color) const { SetColor(*renderer, color); }

private:
    void OnEnable() override { _shown = -1; }
    void Show(const WeaponIndicators& weapon) override {
        if (std::exchange(_shown, weapon.exoticChargeProgress) != weapon.exoticChargeProgress)
            SetMaterialColor(colorGradient.Evaluate(_shown));
    }

    float _shown = -1;
};
DESCRIBED(WeaponPlasmaExoticChargeColorIndicator)
DESCRIBE(WeaponPlasmaExoticChargeColorIndicator,
    BASE(WeaponScript) FIELDS(renderer, colorGradient) ACTIONS(SetMaterialColor))

struct WeaponPlasmaExoticChargeRotationIndicator final : WeaponScript {
    Handle<SceneObject> transform;
    float rotationMultiplier = 10; // degrees per second, times the curve
    Curve rotationSpeedCurve;      // by the charge
    Vector3 rotationAxis = {0, 1, 0};

    void Show(const WeaponIndicators& weapon) override {
        const float angle = DeltaTime() * rotationSpeedCurve.Evaluate(weapon.exoticChargeProgress) * rotationMultiplier;
        RotateLocally(transform->transform, Quaternion::AngleAxis(angle, rotationAxis));
    }
};
DESCRIBED(WeaponPlasmaExoticChargeRotationIndicator)
DESCRIBE(WeaponPlasmaExoticChargeRotationIndicator,
    BASE(WeaponScript) FIELDS(transform, rotationMultiplier, rotationSpeedCurve, rotationAxis))

struct WeaponPlasmaChargeSound final : SoundingWeaponScript {
    String soundId;      // of a loop
    Curve volume, pitch; // by the charge of the next shot

    void Show(const WeaponIndicators& weapon) override {
        Hum(soundId, volume.Evaluate(weapon.shotDelayProgress), pitch.Evaluate(weapon.shotDelayProgress));
    }
};
DESCRIBED(WeaponPlasmaChargeSound)
DESCRIBE(WeaponPlasmaChargeSound, BASE(WeaponScript) FIELDS(soundId, volume, pitch))

// Holds the state of an animator layer at the charge of the next shot.
struct WeaponPlasmaCondensers final : WeaponScript {
    String condensersLayerName;

    void Show(const WeaponIndicators& weapon) override {
        const int32_t layer = FindLayer(condensersLayerName);
        animator().Play(animator().CurrentState(layer).path, layer, weapon.shotDelayProgress);
    }
};
DESCRIBED(WeaponPlasmaCondensers)
DESCRIBE(WeaponPlasmaCondensers, BASE(WeaponScript) FIELDS(condensersLayerName))

// Weighs an animator layer by the charge of the next shot.
struct WeaponPlasmaShake final : WeaponScript {
    String shakeLayerName;

    void Show(const WeaponIndicators& weapon) override {
        animator().LayerWeight(FindLayer(shakeLayerName), weapon.shotDelayProgress);
    }
};
DESCRIBED(WeaponPlasmaShake)
DESCRIBE(WeaponPlasmaShake, BASE(WeaponScript) FIELDS(shakeLayerName))

// Spins the barrels, and raises the pitch of their motor, as the weapon fires faster.
class WeaponBarrelsRotation final : public SoundingWeaponScript {
public:
    Handle<SceneObject> barrels;
    float rateOfFireToBarrelRotationSpeed = 120; // degrees for each shot
    Vector3 localRotationAxis = {0, 1, 0};
    String soundId; // of a loop

private:
    void OnEnable() override { _enabledFor = 0; }
    void Show(const WeaponIndicators& weapon) override {
        constexpr float volume = 0.08f, fadeInSeconds = 1.2f;
        if (!barrels) return;
        if (weapon.shotInterval != 0) {
            _barrelsRotation = std::fmod(
                _barrelsRotation + rateOfFireToBarrelRotationSpeed / weapon.shotInterval * DeltaTime(), 360.0f);
            barrels->transform.localRotation(Quaternion::AngleAxis(_barrelsRotation, localRotationAxis));
        }
        _enabledFor += DeltaTime();
        const float slowness = std::clamp((weapon.shotInterval - 0.085f) / 0.343f, 0.0f, 1.0f);
        Hum(soundId, volume * std::min(_enabledFor / fadeInSeconds, 1.0f), 4 - 2.5f * slowness);
    }

    float _barrelsRotation = 0, _enabledFor = 0;
};
DESCRIBED(WeaponBarrelsRotation)
DESCRIBE(WeaponBarrelsRotation,
    BASE(WeaponScript) FIELDS(barrels, rateOfFireToBarrelRotationSpeed, localRotationAxis, soundId))

} // namespace Gameplay
