#pragma once
#include "Records/Forward.h"
#include "Types/Vector.h"

namespace Gameplay {

// The player's hands and weapon, as he sees them.
struct IFirstPersonView {
    virtual ~IFirstPersonView() = default;

    // Lays this material over them, or none; a regular one takes the place of their own.
    virtual void SetVfxMaterial(const String& name, bool isRegular) = 0;

    // Shows this weapon; how it is looked at for the first time, too, if it is new.
    virtual void SwitchWeapon(const EntityRefId& weaponId, bool isNew) = 0;
    // Something hits the player in this direction.
    virtual void Hit(Vector3 direction) = 0;

    // Where shots leave the weapon.
    virtual Vector3 FirePosition() const = 0;
    // Shows these hands instead of the weapon, and says where they strike from; nothing when it has no such hands.
    virtual std::optional<Vector3> SwitchToActionHands(Ref<ActionHandsRef> hands) = 0;
};

} // namespace Gameplay
