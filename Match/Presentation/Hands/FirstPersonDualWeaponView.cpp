#include "Presentation/Hands/FirstPersonWeaponView2.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Gameplay::Weapon {

using ::Gameplay::Views::FirstPersonWeaponView2;
using ::Gameplay::Views::WeaponAnchors;

// Two guns that fire in turn. `anchors` are those of the right one.
class FirstPersonDualWeaponView final : public FirstPersonWeaponView2 {
public:
    WeaponAnchors leftAnchors;

    const WeaponAnchors& activeAnchors() const override { return _isLeft ? leftAnchors : anchors; }

    void SetActiveHand(bool isLeft) {
        _isLeft = isLeft;
        animator().Set("isLeftHand", isLeft);
        SetLayerWeight("ReloadLeft", 1);
        SetLayerWeight("ReloadRight", 1);
    }
    // The left hand is busy with the grenade.
    void ThrowGrenade() { SetLayerWeight("ReloadLeft", 0); }

private:
    void OnEnable() override { SetActiveHand(_isLeft); }
    void SetLayerWeight(std::string_view name, float weight) {
        if (const int32_t layer = animator().LayerIndex(name); layer >= 0) animator().LayerWeight(layer, weight);
    }

    bool _isLeft = false;
};
DESCRIBED(FirstPersonDualWeaponView)
DESCRIBE(FirstPersonDualWeaponView, BASE(FirstPersonWeaponView2) FIELDS(leftAnchors))

static FirstPersonDualWeaponView& DualViewOf(const Animator& animator) {
    return animator.Object().RequireComponent<FirstPersonDualWeaponView>();
}

// On a state of the animator: chooses the gun that fires next.
struct TwinRevolverReloadCallback final : StateBehaviour {
    bool switchToLeft = false;

    void StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) override {
        DualViewOf(animator).SetActiveHand(switchToLeft);
    }
};
DESCRIBED(TwinRevolverReloadCallback)
DESCRIBE(TwinRevolverReloadCallback, BASE(StateBehaviour) FIELDS(switchToLeft))

// Not used by the game.
struct TwinRevolverThrowGrenadeCallback final : StateBehaviour {
    void StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) override {
        DualViewOf(animator).ThrowGrenade();
    }
};
DESCRIBED(TwinRevolverThrowGrenadeCallback)
DESCRIBE(TwinRevolverThrowGrenadeCallback, BASE(StateBehaviour))

} // namespace Kvd::Gameplay::Weapon
