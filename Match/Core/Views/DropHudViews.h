#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

// The elements of the HUD that drops talk to.
namespace Gameplay {

// A line on the floor that leads from one object to another.
struct INavigationLineView {
    virtual ~INavigationLineView() = default;

    virtual void Init(Handle<SceneObject> from, Handle<SceneObject> to) = 0;
    virtual void SetVisibility(bool isVisible) = 0;
    virtual Handle<SceneObject> GetTarget() const = 0;
};

} // namespace Gameplay

namespace Gameplay::Tmp::HUD {

struct IHUDAmmoFull {
    virtual ~IHUDAmmoFull() = default;

    // Shows that this ammunition cannot be picked up; none hides the notice.
    virtual void SetAmmoRef(Ref<AmmoRef> ammo) = 0;
};

struct IEquippedWeaponFanfareView {
    virtual ~IEquippedWeaponFanfareView() = default;

    virtual bool Visible() const = 0;
};

} // namespace Gameplay::Tmp::HUD
