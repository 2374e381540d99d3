#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"
#include "Scene/Component.h"

struct Contexts;
FORWARD(Gameplay::Weapon, WeaponConfiguration)

namespace Gameplay {

// What the model of the weapon in hand displays.
struct WeaponIndicators {
    float shotInterval = 0; // seconds
    int32_t ammoCount = 0, clipSize = 0;
    float shotDelayProgress = 0, elementalEffectStrength = 0, exoticChargeProgress = 0; // 0 to 1
    int32_t killAmountLeft = 0, poweredShotsAmountLeft = 0;
};

// The anchors of the weapon in hand and the effects that appear there.
struct WeaponEffectAnchors {
    List<String> muzzleFxNames;
    List<Handle<SceneObject>> muzzleTransforms;
    String shellFxName;
    List<Handle<SceneObject>> shellExtractorTransforms;
};

// The player's camera rig, hands and weapon: a component on the root of the template `characterFPViewPath`. Only the
// pose and the camera are required; what concerns hands does nothing in a view without them.
struct IFirstPersonView {
    virtual ~IFirstPersonView() = default;

    // Called once, before anything else.
    virtual void Init(Contexts&) {}

    // The eyes, in world space.
    virtual Vector3 viewPosition() const = 0;
    virtual void viewPosition(Vector3 value) = 0;
    virtual Quaternion viewRotation() const = 0;
    virtual void viewRotation(const Quaternion& value) = 0;
    // Moves the drawn camera away from the eyes, for shakes.
    virtual void viewPositionOffset(Vector3 value) = 0;
    // Draws the world.
    virtual Handle<Camera> viewCamera() const = 0;

    virtual void paused(bool) {}
    virtual void grounded(bool) {}
    virtual void flashlight(bool) {}
    // The speeds of the hero, in metres per second.
    virtual void SetMove(float /*deltaForward*/, float /*deltaStrafe*/) {}
    virtual void Hit(Vector3 /*hitDirection*/) {}
    virtual void Dash() {}

    // Creates the view of a weapon or of action hands, unless it exists already.
    virtual void CreateWeaponView(const std::shared_ptr<WeaponConfiguration>&) {}
    // Returns the new hands, or nullptr.
    virtual Component* CreateActionHandsView(Ref<ActionHandsRef>) { return nullptr; }
    // Shows the weapon or the hands. Throws when their view has not been created.
    virtual void SwitchToWeapon(const EntityRefId& /*weaponId*/, bool /*useFirstDraw*/) {}
    // Returns the hands, which the caller casts with As<T>().
    virtual Component* SwitchToActionHands(Ref<ActionHandsRef>) { return nullptr; }
    virtual Component* GetCurrentActionHands() const { return nullptr; }

    // Plays an animation, stretched to the given seconds.
    virtual void Fire(float /*shotTime*/) {}
    virtual void Reload(float /*reloadTime*/, ReloadWeaponType) {}
    virtual void StartThrowGrenade(float /*throwGrenadeTime*/) {}
    // Ends the animation and the sound of a reload early, when it is cancelled or the weapon is loaded already.
    virtual void EndReload() {}

    // Where shots leave the weapon, or where action hands strike from.
    virtual Vector3 firePosition() const { return viewPosition(); }
    // Where tracers start, corrected for the weapon's field of view. Valid until the next call.
    virtual std::span<const Vector3> tracerPositions() { return {}; }
    // Anchors and indicators of the weapon that is shown; nullptr without one.
    virtual const WeaponEffectAnchors* weaponAnchors() const { return nullptr; }
    virtual WeaponIndicators* weaponIndicators() { return nullptr; }

    // Overlays a material on hands and weapon; an empty name removes it. A regular material replaces their own.
    virtual void SetVfxMaterial(const String& /*name*/, bool /*isRegular*/) {}
};

} // namespace Gameplay
