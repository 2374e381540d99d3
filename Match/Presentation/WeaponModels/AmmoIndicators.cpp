/*
 * Turns the ammunition, charge and kill counts of a weapon into motion, digits, colour and sound
 * on its model. WeaponScript::LateUpdate hands the current WeaponIndicators to Show once a frame,
 * and Show writes the result straight to the animator, objects, renderers or sounds. The digit,
 * wheel and needle scripts keep no earlier count and simply write again. The plasma colour and the
 * power-up sounds depend on a change instead, so they remember what they last saw, and their
 * OnEnable resets that memory.
 */
#include "Presentation/WeaponModels/WeaponScript.h"
#include "Types/Describe.h"

// Counters and gauges that are built into weapons.
namespace Gameplay {

struct WeaponAmmoCountToAnimationParameter final : WeaponScript {
    String parameterName;

    void Show(const WeaponIndicators& weapon) override { animator().Set(parameterName, weapon.ammoCount); }
};
DESCRIBED(WeaponAmmoCountToAnimationParameter)
DESCRIBE(WeaponAmmoCountToAnimationParameter, BASE(WeaponScript) FIELDS(parameterName))

// Two digits, each one of ten objects.
struct WeaponGoldenEagleAmmoIndicator final : WeaponScript {
    List<Handle<SceneObject>> tens, ones;

    void Show(const WeaponIndicators& weapon) override { ShowDigits(tens, ones, weapon.ammoCount); }
};
DESCRIBED(WeaponGoldenEagleAmmoIndicator)
DESCRIBE(WeaponGoldenEagleAmmoIndicator, BASE(WeaponScript) FIELDS(tens, ones))

struct DigitWheel {
    Handle<SceneObject> transform;
    // Subtracted from the wanted digit, so wheels modelled with different digits at the front can
    // share one formula.
    int32_t initialValue = 0; // the digit that it shows when it is not turned
};
DESCRIBED(DigitWheel)
DESCRIBE(DigitWheel, FIELDS(transform, initialValue))

// Wheels of ten digits, the least significant one first.
struct WeaponMinigunAmmoIndicator final : WeaponScript {
    List<DigitWheel> digits;
    Vector3 localRotationAxis = {1, 0, 0};

    void Show(const WeaponIndicators& weapon) override {
        // Each pass takes the lowest digit of what is left of the count and then drops it, so the
        // order of the list decides which wheel gets which digit. Digits beyond the last wheel are
        // not shown.
        for (int32_t count = weapon.ammoCount; const auto& [wheel, initialValue] : digits) {
            // Ten digits share a full turn, hence 36 degrees for each. With a count of 47 and
            // initial values of 0, the first wheel turns to 7 * 36 = 252 degrees and the second to
            // 4 * 36 = 144. If the first wheel had an initial value of 3, it would turn to (7 - 3)
            // * 36 = 144. The angle is absolute, so nothing adds up over the frames.
            wheel->transform.localRotation(
                Quaternion::AngleAxis((count % 10 - initialValue) * 36.0f, localRotationAxis));
            count /= 10;
        }
    }
};
DESCRIBED(WeaponMinigunAmmoIndicator)
DESCRIBE(WeaponMinigunAmmoIndicator, BASE(WeaponScript) FIELDS(digits, localRotationAxis))

// Colours a cell by how full the clip is. A clip of the model may set another colour until the count changes.
class WeaponPlasmaAccumColor final : public WeaponScript {
public:
    Handle<Renderer> accumRenderer;
    Color colorFull, colorMedium, colorEmpty;

    void SetMaterialColor(Color color) const { SetColor(*accumRenderer, color); }

private:
    // Matches no count of zero or more, so the first Show after enabling sets the colour even if
    // the ammunition is the same as before.
    void OnEnable() override { _shown = {-1, -1}; }
    void Show(const WeaponIndicators& weapon) override {
        const Vector2Int now{weapon.ammoCount, weapon.clipSize};
        // The exchange stores the new pair and returns the former one. Leaving early on equal
        // pairs is what lets a colour set through the SetMaterialColor action stay. The clip size
        // is part of the pair because the thresholds below depend on it.
        if (std::exchange(_shown, now) == now) return;
        // The half is an integer division. For a clip of 5 it is 2, so 3 rounds still give
        // colorFull, while 2 and 1 give colorMedium. The test for an empty clip comes first, so a
        // clip size of 0 with no rounds gives colorEmpty.
        SetMaterialColor(weapon.ammoCount <= 0                    ? colorEmpty
                         : weapon.ammoCount > weapon.clipSize / 2 ? colorFull
                                                                  : colorMedium);
    }

    Vector2Int _shown;
};
DESCRIBED(WeaponPlasmaAccumColor)
DESCRIBE(WeaponPlasmaAccumColor,
    BASE(WeaponScript) FIELDS(accumRenderer, colorFull, colorMedium, colorEmpty) ACTIONS(SetMaterialColor))

// A needle that turns about its Z axis with how full the clip is.
class WeaponPlasmaAccumIndicator : public WeaponScript {
public:
    Handle<SceneObject> arrow;
    float angleMin = 0, angleMax = 0; // degrees

private:
    // The fraction that the needle shows. An override may return values outside 0 to 1, because
    // Show clamps the result.
    virtual float Fill(const WeaponIndicators& weapon) const {
        // A clip size below 1 counts as empty, which avoids a division by zero. The cast comes
        // before the division, as two integers would give 0 for any partly filled clip.
        return weapon.clipSize < 1 ? 0 : float(weapon.ammoCount) / weapon.clipSize;
    }

    // Keeps the authored X and Y angles, since Show writes all three and means to change only Z.
    void Awake() override { _angles = arrow->transform.localEulerAngles(); }
    void Show(const WeaponIndicators& weapon) override {
        // With angles from -60 to 60 and 10 rounds in a clip of 40, the fill is 0.25 and the
        // needle stands at -30 degrees. angleMin may be the larger one, in which case the needle
        // turns the other way.
        arrow->transform.localEulerAngles(
            {_angles.x, _angles.y, std::lerp(angleMin, angleMax, std::clamp(Fill(weapon), 0.0f, 1.0f))});
    }

    Vector3 _angles;
};
DESCRIBED(WeaponPlasmaAccumIndicator)
DESCRIBE(WeaponPlasmaAccumIndicator, BASE(WeaponScript) FIELDS(arrow, angleMin, angleMax))

// The same needle for the charge of the weapon's exotic perk.
struct WeaponPlasmaExoticChargeIndicator final : WeaponPlasmaAccumIndicator {
    float Fill(const WeaponIndicators& weapon) const override { return weapon.exoticChargeProgress; }
};
DESCRIBED(WeaponPlasmaExoticChargeIndicator)
DESCRIBE(WeaponPlasmaExoticChargeIndicator, BASE(WeaponPlasmaAccumIndicator))

// Counts the kills until the weapon powers up, and then the powered shots that are left.
struct WeaponPowerUpIndicator final : WeaponScript {
    List<Handle<SceneObject>> tens, ones, powerUppedObjects, killCountingObjects;
    List<Handle<Renderer>> coloringRenderers;
    Color colorPowerUpped{1, 0, 0, 1}, colorKillCounting{0, 1, 1, 1};

    void Show(const WeaponIndicators& weapon) override {
        // Powered shots take precedence: while at least one is left, the digits show these and the
        // kill count is hidden.
        const bool isPowered = weapon.poweredShotsAmountLeft >= 1;
        ShowDigits(tens, ones, isPowered ? weapon.poweredShotsAmountLeft : weapon.killAmountLeft);
        for (const auto& renderer : coloringRenderers)
            SetColor(*renderer, isPowered ? colorPowerUpped : colorKillCounting);
        SetActive(powerUppedObjects, isPowered);
        SetActive(killCountingObjects, !isPowered);
    }
};
DESCRIBED(WeaponPowerUpIndicator)
DESCRIBE(WeaponPowerUpIndicator, BASE(WeaponScript) FIELDS(tens, ones, powerUppedObjects, killCountingObjects,
                                     coloringRenderers, colorPowerUpped, colorKillCounting))

class WeaponPowerUpSoundIndicator final : public SoundingWeaponScript {
public:
    String killCountLeftDecreasedSfx, powerUpModeActivatedSfx, powerUpShotFireSfx;

private:
    // With -1 as the last seen values, no count of zero or more is a decrease, and the test for a
    // former count above 0 fails too. So the first Show after enabling only records the counts and
    // stays silent.
    void OnEnable() override { _killAmountLeft = _poweredShotsAmountLeft = -1; }
    void Show(const WeaponIndicators& weapon) override {
        // The three sounds use separate slots because they can start in the same frame. When the
        // kills left go from 1 to 0, both this sound and the activation sound play. A rising count
        // plays nothing.
        if (weapon.killAmountLeft < _killAmountLeft) Play(killCountLeftDecreasedSfx, 0);
        if (weapon.killAmountLeft == 0 && _killAmountLeft > 0) Play(powerUpModeActivatedSfx, 1);
        if (weapon.poweredShotsAmountLeft < _poweredShotsAmountLeft) Play(powerUpShotFireSfx, 2);
        // Must follow the comparisons above, which need the counts of the previous frame.
        _killAmountLeft = weapon.killAmountLeft;
        _poweredShotsAmountLeft = weapon.poweredShotsAmountLeft;
    }

    int32_t _killAmountLeft = -1, _poweredShotsAmountLeft = -1; // as last seen
};
DESCRIBED(WeaponPowerUpSoundIndicator)
DESCRIBE(WeaponPowerUpSoundIndicator,
    BASE(WeaponScript) FIELDS(killCountLeftDecreasedSfx, powerUpModeActivatedSfx, powerUpShotFireSfx))

} // namespace Gameplay
