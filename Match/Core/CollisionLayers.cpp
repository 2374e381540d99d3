#include "Physics/Layers.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

// Declares which layers collide, when the program starts.
[[maybe_unused]] static const bool areCollisionLayersDeclared = [] {
    using Layers = Common::LayerConsts;
    Physics::Meets(Layers::PlayerLayer, Layers::MoveMask | Layers::MovementBanMask | Layers::PlayerMask);
    Physics::Meets(Layers::PlayerIntangibleLayer, Layers::MoveMask | Layers::MovementBanMask);
    Physics::Meets(Layers::DropLayer, Layers::MoveMask);
    Physics::Meets(Layers::IgnoreRaycastLayer, Layers::MoveMask);
    Physics::Meets(Layers::RagdollLayer, Layers::MoveMask | Layers::RagdollMask);
    Physics::Meets(Layers::ProjectileLayer, Layers::WeaponShootMask | Layers::ProjectileColliderMask);
    // Triggers lie on the default layer. Only characters meet it, so that no drop or grenade sets one off.
    Physics::Meets(Layers::DefaultLayer, Layers::PlayerMask | Layers::PlayerIntangibleMask);
    return true;
}();

} // namespace Gameplay
