/*
 * Maps the strength of a weapon's elemental effect to particles, rotation, scale, a shader value,
 * sound or text. WeaponScript::LateUpdate calls Show each frame, and the views that work between
 * two limits pass them to ByStrength, which blends them. The humming sound view and the text use
 * the strength as it comes, while the overheat sound compares it with a threshold at intervals.
 * That interval timer is the only state kept here between frames, apart from the sounds held by
 * the base class.
 */
#include "Particles/ParticleSystem.h"
#include "Presentation/WeaponModels/WeaponScript.h"
#include "Scene/RotateLocally.h"
#include "Text/Format.h"
#include "Types/Describe.h"
#include "Ui/Label.h"

// Scripts that show how far the elemental effect of a weapon has built up.
namespace Kvd::Features::Gameplay::Elemental::Runtime::Presentation {

using ::Gameplay::WeaponIndicators;
using ::Gameplay::WeaponScript;

struct ElementalWeaponEffectView : ::Gameplay::SoundingWeaponScript {
    // Blends linearly from min to max, for floats as well as vectors. From 2 to 6, a strength of
    // 0.25 gives 2 + 4 * 0.25 = 3. The clamp keeps the result within the limits, so a strength of
    // 1.5 gives 6 and not 8. The maximum may be below the minimum, and the value then falls as the
    // strength rises.
    template<class T> static T ByStrength(T min, T max, const WeaponIndicators& weapon) {
        return min + (max - min) * std::clamp(weapon.elementalEffectStrength, 0.0f, 1.0f);
    }
};

struct ElementalWeaponEffectParticleSystemView final : ElementalWeaponEffectView {
    Handle<ParticleSystem> particleSystem;
    // Each flag guards one property. While it is off, the particle system keeps its own value and
    // the matching limits have no effect.
    bool updateEmitterLength = false, updateRateOverTime = false;
    float emitterLengthMin = 0, emitterLengthMax = 0, rateOverTimeMin = 0, rateOverTimeMax = 0;

    void Show(const WeaponIndicators& weapon) override {
        if (updateEmitterLength) particleSystem->shape.length = ByStrength(emitterLengthMin, emitterLengthMax, weapon);
        if (updateRateOverTime) particleSystem->rateOverTime = ByStrength(rateOverTimeMin, rateOverTimeMax, weapon);
    }
};
DESCRIBED(ElementalWeaponEffectParticleSystemView)
DESCRIBE(ElementalWeaponEffectParticleSystemView,
    BASE(WeaponScript) FIELDS(particleSystem, updateEmitterLength, updateRateOverTime, emitterLengthMin,
        emitterLengthMax, rateOverTimeMin, rateOverTimeMax))

struct ElementalWeaponEffectRotationView final : ElementalWeaponEffectView {
    Handle<SceneObject> targetTransform;
    Vector3 rotationSpeedMin, rotationSpeedMax; // degrees per second

    void Show(const WeaponIndicators& weapon) override {
        // The blended speed is scaled by the frame time to get the turn for this frame. At 90
        // degrees per second and a frame of 0.02 seconds, that is 1.8 degrees.
        RotateLocally(targetTransform->transform,
            Quaternion::Euler(ByStrength(rotationSpeedMin, rotationSpeedMax, weapon) * DeltaTime()));
    }
};
DESCRIBED(ElementalWeaponEffectRotationView)
DESCRIBE(
    ElementalWeaponEffectRotationView, BASE(WeaponScript) FIELDS(targetTransform, rotationSpeedMin, rotationSpeedMax))

struct ElementalWeaponEffectScaleView final : ElementalWeaponEffectView {
    Handle<SceneObject> targetTransform;
    Vector3 scaleMin, scaleMax;

    void Show(const WeaponIndicators& weapon) override {
        // Replaces the scale of the object rather than multiplying it, so the limits must already
        // include any authored scale.
        targetTransform->transform.localScale(ByStrength(scaleMin, scaleMax, weapon));
    }
};
DESCRIBED(ElementalWeaponEffectScaleView)
DESCRIBE(ElementalWeaponEffectScaleView, BASE(WeaponScript) FIELDS(targetTransform, scaleMin, scaleMax))

struct ElementalWeaponEffectShaderView final : ElementalWeaponEffectView {
    Handle<Renderer> renderer;
    String shaderParameterName;
    float parameterMin = 0, parameterMax = 0;

    void Show(const WeaponIndicators& weapon) override {
        renderer->values.Set(shaderParameterName, ByStrength(parameterMin, parameterMax, weapon));
    }
};
DESCRIBED(ElementalWeaponEffectShaderView)
DESCRIBE(ElementalWeaponEffectShaderView,
    BASE(WeaponScript) FIELDS(renderer, shaderParameterName, parameterMin, parameterMax))

struct ElementalWeaponEffectSoundView final : ElementalWeaponEffectView {
    String soundId;      // of a loop
    Curve volume, pitch; // by the strength

    void Show(const WeaponIndicators& weapon) override {
        // The curves receive the strength without the clamp of ByStrength, so their behaviour
        // outside 0 to 1 matters if the strength goes there. Hum starts the loop on the first call
        // and afterwards only adjusts it.
        Hum(soundId, volume.Evaluate(weapon.elementalEffectStrength), pitch.Evaluate(weapon.elementalEffectStrength));
    }
};
DESCRIBED(ElementalWeaponEffectSoundView)
DESCRIBE(ElementalWeaponEffectSoundView, BASE(WeaponScript) FIELDS(soundId, volume, pitch))

// Sounds while the strength is at or above a value.
class ElementalWeaponEffectOverheatSoundView final : public ElementalWeaponEffectView {
public:
    String soundId;
    float activationValue = 0, checkPeriodSeconds = 0;

private:
    // Makes the first Show after enabling check at once instead of waiting for a period.
    void OnEnable() override { _timeToCheckLeft = 0; }
    void Show(const WeaponIndicators& weapon) override {
        // The timer runs down inside the condition, so it must be evaluated each frame. Between
        // checks the sound stays as it is, and may therefore start or stop up to about one period
        // after the strength crosses the threshold. A period of 0 checks in each frame.
        if ((_timeToCheckLeft -= DeltaTime()) > 0) return;
        _timeToCheckLeft = checkPeriodSeconds;
        // A strength equal to the threshold counts as overheated. Stop does nothing if the slot is
        // empty, so it may be repeated at each check. IsPlaying prevents a second copy of a
        // running sound, and lets a sound that has ended start again while the strength stays
        // high.
        if (weapon.elementalEffectStrength < activationValue)
            Stop();
        else if (!IsPlaying())
            Play(soundId);
    }

    float _timeToCheckLeft = 0;
};
DESCRIBED(ElementalWeaponEffectOverheatSoundView)
DESCRIBE(
    ElementalWeaponEffectOverheatSoundView, BASE(WeaponScript) FIELDS(soundId, activationValue, checkPeriodSeconds))

// A readout for tuning. Not used by the game.
struct ElementalWeaponEffectValueView final : ElementalWeaponEffectView {
    Handle<Label> text;

    void Show(const WeaponIndicators& weapon) override {
        text->text(Format("{0:0.000}", weapon.elementalEffectStrength));
    }
};
DESCRIBED(ElementalWeaponEffectValueView)
DESCRIBE(ElementalWeaponEffectValueView, BASE(WeaponScript) FIELDS(text))

} // namespace Kvd::Features::Gameplay::Elemental::Runtime::Presentation
